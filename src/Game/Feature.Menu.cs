using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>Adds the feature's button to the menu. Set on the returned entry what the button's badge shows.</summary>
    protected MenuEntry Menu(MenuButton button, Action open) =>
        Assets.Get<MenuEntries>().Elements[button] = new MenuEntry(open);

    /// <summary>Adds a menu button that opens a popup. "popup" is the name of the popup's variable.</summary>
    protected MenuEntry Menu(MenuButton button, string popup) =>
        Menu(button, () => Assets.Get<PopupOpener>().Open(Assets.Get<StringVariable>(popup)));

    protected MenuEntry Menu(MenuButton button, GameEvent raises) => Menu(button, raises.Raise);
}

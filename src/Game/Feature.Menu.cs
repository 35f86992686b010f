using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>Brings the feature's button into the menu. The result takes what its dot shows.</summary>
    protected MenuEntry Menu(MenuButton button, Action open) =>
        Assets.Get<MenuEntries>().Elements[button] = new MenuEntry(open);

    /// <summary>A button that opens a popup, named by its variable.</summary>
    protected MenuEntry Menu(MenuButton button, string popup) =>
        Menu(button, () => Assets.Get<PopupOpener>().Open(Assets.Get<StringVariable>(popup)));

    protected MenuEntry Menu(MenuButton button, GameEvent raises) => Menu(button, raises.Raise);
}

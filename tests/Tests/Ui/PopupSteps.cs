using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

public static class PopupSteps
{
    /// <summary>Opens the popup with this identifier, and waits until it has come to rest.</summary>
    public static void Open(this TestGame game, string id)
    {
        game.Asset<PopupOpener>().Open(game.Asset<StringVariable>(id));
        game.Advance(0.6);
    }

    public static T Popup<T>(this TestGame game) where T : PanelHandler =>
        game.Asset<IDToInstantiatorDictionary>().Get<T>();

    /// <summary>Returns all texts that are shown on an object and below it.</summary>
    public static IEnumerable<string> Words(this SceneObject root) =>
        !root.IsLive ? [] : root is Text text ? [text.Value] : root.Children.SelectMany(Words);
}

using Bistro.Engine;

namespace Bistro.Game.Framework;

/// The pages of the main screen, by their place in the strip.
public enum GamePage
{
    Chefs = -1, Slot = 0, Restaurant = 1,
}

/// What the features put on the pages.
public sealed class GamePages : Asset
{
    /// The screen that fills each page.
    public Dictionary<GamePage, Func<SceneObject>> Screens { get; } = [];

    /// What stands before the screens.
    public List<(GamePage Page, Func<SceneObject> Build)> Additions { get; } = [];

    public SceneObject Build(GamePage page)
    {
        var built = new SceneObject
        {
            Name = $"{page}Page", Size = GameHost.CanvasSize, Position = new((int)page * GameHost.CanvasSize.X, 0), StaysInBox = true,
            Children = { Screens[page]() },
        };
        foreach (var addition in Additions)
            if (addition.Page == page) built.Children.Add(addition.Build());
        return built;
    }
}

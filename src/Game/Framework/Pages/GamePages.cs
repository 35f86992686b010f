using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The pages of the main screen, by their place in the strip.</summary>
public enum GamePage
{
    Chefs = -1, Slot = 0, Restaurant = 1,
}

/// <summary>What the features put on the pages.</summary>
public sealed class GamePages : Asset
{
    /// <summary>The screen that fills each page.</summary>
    public Dictionary<GamePage, Func<SceneObject>> Screens { get; } = [];

    /// <summary>What stands before the screens.</summary>
    public List<(GamePage Page, Func<SceneObject> Build)> Additions { get; } = [];

    /// <summary>Comes as soon as its pictures are there. It shows all that it will, though it is still out of sight.</summary>
    public GamePage? Awaited { get; set; }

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

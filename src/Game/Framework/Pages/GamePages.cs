using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The pages of the main screen. Their numbers are their places from left to right.</summary>
public enum GamePage
{
    Chefs = -1, Slot = 0, Restaurant = 1,
}

/// <summary>The screens and objects that the features put on the pages.</summary>
public sealed class GamePages : Asset
{
    /// <summary>How to build the screen that fills each page.</summary>
    public Dictionary<GamePage, Func<SceneObject>> Screens { get; } = [];

    /// <summary>How to build the objects that stand in front of a page's screen.</summary>
    public List<(GamePage Page, Func<SceneObject> Build)> Additions { get; } = [];

    /// <summary>
    /// The page whose pictures are being loaded before it comes into sight, or null. It must already show all its content.
    /// </summary>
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

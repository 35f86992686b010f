using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>Sets the screen that fills a page. Dragging it turns the page, wherever nothing on it reacts to the pointer.</summary>
    protected void Page(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Screens[page] = build;

    /// <summary>Adds an object that stands on a page and moves with it.</summary>
    protected void OnPage(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Additions.Add((page, build));
}

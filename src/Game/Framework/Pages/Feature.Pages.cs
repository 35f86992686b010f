using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// <summary>The screen that fills a page. A drag turns the page wherever nothing on it takes the pointer.</summary>
    protected void Page(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Screens[page] = build;

    /// <summary>Something that stands on a page and moves with it.</summary>
    protected void OnPage(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Additions.Add((page, build));
}

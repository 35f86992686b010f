using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game;

public abstract partial class Feature
{
    /// The screen that fills a page. A drag turns the page wherever nothing on it takes the pointer.
    protected void Page(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Screens[page] = build;

    /// Something that stands on a page and moves with it.
    protected void OnPage(GamePage page, Func<SceneObject> build) => Assets.Get<GamePages>().Additions.Add((page, build));
}

using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Shows every common part of the interface, to look at them side by side: the place where shared looks are made.
public sealed partial class StyleScene : Component
{
    public static void Define(GameHost game) => game.Scenes.Define("Style", () => new StyleScene());
}

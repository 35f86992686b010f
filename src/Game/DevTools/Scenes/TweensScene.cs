/*
 * Scales a picture to a random size at each click, to try out the tweens.
 */
using Bistro.Engine;

namespace Bistro.Game.DevTools;

public sealed class TweensScene : ToolScene
{
    protected override SceneObject[] Compose()
    {
        var target = new Picture { Source = "Pizza", Size = new(150) };
        Ground.Children.Add(target);
        return [Controls.Button("Scale", Script(new TestTweens { Target = target }).RandomScaleTarget)];
    }
}

public sealed class TestTweens : Component
{
    public required SceneObject Target { get; init; }

    public void RandomScaleTarget()
    {
        // Stops a scaling still under way, so that two tweens don't work on the same scale.
        Target.KillTweens();
        // Next(5) gives 0 to 4, so the picture can also shrink to nothing.
        Target.ScaleTo(Game.Random.Next(5), 1);
    }
}

using Bistro.Engine;

namespace Bistro.Game.Ui;

/// Small answers to what happens.
public static class Reactions
{
    /// Something arrived here: the object jumps up and swings back.
    public static void Bump(this SceneObject target, float amount = 0.2f, float seconds = 0.25f)
    {
        target.CompleteTweens();
        target.PunchScale(amount, seconds, swings: 1);
    }
}

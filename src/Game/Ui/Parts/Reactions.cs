using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

/// <summary>Small animations that answer what the player does or gets.</summary>
public static class Reactions
{
    /// <summary>Lets the object jump, because something has arrived there.</summary>
    public static void Bump(this SceneObject target, float amount = 0.2f, float seconds = 0.25f)
    {
        target.CompleteTweens();
        target.PunchScale(amount, seconds, swings: 1);
    }

    /// <summary>Shakes the padlock of something locked that the player has tapped. An empty "sound" plays none.</summary>
    public static void ShakeLock(this SceneObject padlock, string sound = "LockedButtonSFX")
    {
        padlock.KillTweens();
        (padlock.Rotation, padlock.Scale) = (0, Vector2.One);
        padlock.PunchRotation(25, 0.5f, swings: 4).Ease(Ease.OutQuad);
        padlock.ScaleTo(1.3f, 0.25f).Ease(Ease.OutSine).Loop(2, LoopKind.Yoyo);
        padlock.PlaySound(sound);
    }
}

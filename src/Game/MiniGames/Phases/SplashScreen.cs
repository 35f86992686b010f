using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>
/// A picture that covers the whole screen. It drops down when it is activated or at the trigger "In", and lifts at "Out". At "Empty" it
/// disappears at once.
/// </summary>
public sealed class SplashScreen : Picture
{
    private const string SpeedMultiplier = "SpeedMultiplier";
    private static readonly Vector2 Above = new(0, -GameHost.CanvasSize.Y);

    private static readonly AnimatorController States = new()
    {
        new("In") { On = "In", SpeedParameter = SpeedMultiplier, Motion = static it => it.MoveTo(default, 0.35f).Ease(Ease.InQuad) },
        new("Out") { On = "Out", SpeedParameter = SpeedMultiplier, Motion = static screen => screen.MoveTo(Above, 0.5f).Ease(Ease.InQuad) },
        new("Empty") { On = "Empty", Motion = static screen => screen.MoveTo(Above, 0) },
    };

    private readonly Animator animator = new() { Controller = States };

    public SplashScreen()
    {
        Size = GameHost.CanvasSize;
        Position = Above;
        Layer = Layers.Curtain;
        IsActive = false;
        IsTouchable = true;
        Components.Add(animator);
    }

    public void PlayIn(float speed = 1)
    {
        if (IsActive) Play("In", speed);
        else (Position, IsActive) = (Above, true);
        animator.SetFloat(SpeedMultiplier, speed);
    }

    public void Play(string trigger, float speed = 1)
    {
        animator.SetFloat(SpeedMultiplier, speed);
        animator.SetTrigger(trigger);
    }
}

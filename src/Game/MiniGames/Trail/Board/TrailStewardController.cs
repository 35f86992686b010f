using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The steward who walks along the trail. This class shows his hops, his shadow and the sparks of his flight.</summary>
public sealed class TrailStewardController : Component
{
    private const float BaseYPos = 0.36f, JumpMaxYPos = 1.35f, StewardScaleNormal = 1.5f, StewardScaleMax = 1.7f;
    private const float ShadowScaleNormal = 1, ShadowScaleMin = 0.6f;

    private static readonly AnimatorController States =
    [
        new("Idle") { On = "Stop" },
        new("Crouch") { On = "Start" },
        new("Hop") { On = "Hop", SpeedParameter = "AnimationDurationMultiplier", Mix = 0.05f },
        new("Land") { On = "StepPressed", Animation = "Crouch", Mix = 0.05f },
        new("Fly") { On = "Fly" },
        new("Happy") { On = "Celebrate", Next = "Idle" },
    ];

    private readonly Skeleton skeleton = new("Steward") { Size = new(78, 86) };
    private readonly SceneObject figure = new() { Position = YUp.World(0, BaseYPos), Scale = new(StewardScaleNormal) };
    private readonly Picture stewardShadow = new() { Source = "trail/TrailShadow", Size = new(76, 34), Position = new(0, 4) };
    private readonly Particles particleSystemSteward = new()
    {
        Sources = ["Sparkle"], Rate = 50, Direction = 90, Spread = 40, Speed = new(400, 800), PictureSize = new(24, 54),
        Lifetime = new(0.3f, 0.6f), SizeOverLife = static life => 1 - life, Palette = [PaletteColors.Gold, PaletteColors.Coral],
        IsActive = false,
    };

    private Tween? jumpingSequence;

    public Animator Animator { get; } = new() { Controller = States };

    /// <summary>Turns the steward to the left for a direction below 0, else to the right.</summary>
    public void Face(float xDirection) => skeleton.Scale = new(xDirection < 0 ? -1 : 1, 1);

    /// <summary>Plays the steward's hop. The more steps he moves with it, the higher it is.</summary>
    public void StartJumping(float duration, int manyStepsAtTurn, float hopAnimBreakDuration)
    {
        float half = duration * 0.95f / 2, down = half + 0.01f * duration;
        float height = float.Lerp(BaseYPos, JumpMaxYPos, Math.Min(manyStepsAtTurn / 10f, 1));
        jumpingSequence?.Complete();
        Animator.ResetTrigger("StepPressed");
        Animator.SetTrigger("Hop");
        jumpingSequence = NewSequence()
            .Insert(0, figure.MoveTo(YUp.World(0, height), half).Ease(Ease.OutCubic))
            .Insert(0, figure.ScaleTo(StewardScaleMax, half).Ease(Ease.OutCubic))
            .Insert(0, stewardShadow.ScaleTo(ShadowScaleMin, half).Ease(Ease.OutCubic))
            .Insert(down, figure.MoveTo(YUp.World(0, BaseYPos), half).Ease(Ease.InCubic))
            .Insert(down, figure.ScaleTo(StewardScaleNormal, half).Ease(Ease.InCubic))
            .Insert(down, stewardShadow.ScaleTo(ShadowScaleNormal, half).Ease(Ease.InCubic))
            .Call(duration - hopAnimBreakDuration / 2, () => Animator.SetTrigger("StepPressed"));
    }

    public void Stop()
    {
        Animator.ResetTrigger("StepPressed");
        Animator.ResetTrigger("Fly");
        Animator.SetTrigger("Stop");
    }

    [Hears("TriggerTrailEnding")]
    public void StartEndingCelebrations()
    {
        Animator.ResetTrigger("Stop");
        Animator.SetTrigger("Celebrate");
    }

    /// <summary>Draws the flying steward in advance, so that his first flight doesn't stutter.</summary>
    public void PrepareFlight()
    {
        particleSystemSteward.IsActive = true;
        particleSystemSteward.Emit(1);
        skeleton.Animation = "Fly";
        Object.DrawAhead();
        skeleton.Animation = "Idle";
        particleSystemSteward.IsActive = false;
    }

    public void StartFlying()
    {
        Animator.SetTrigger("Fly");
        particleSystemSteward.IsActive = true;
        stewardShadow.ScaleTo(0, 0.2f).Ease(Ease.InCubic);
    }

    public void StopFlying()
    {
        particleSystemSteward.IsActive = false;
        stewardShadow.ScaleTo(ShadowScaleNormal, 0.2f).Ease(Ease.InCubic);
    }

    protected override void Layout()
    {
        skeleton.Components.Add(Animator);
        figure.Children.Add(skeleton);
        Object.Children.Add(stewardShadow, particleSystemSteward, figure);
    }
}

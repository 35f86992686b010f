using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The bird who leads the climb and shuffles the cups.
public sealed class EagleGameEagle : SceneObject
{
    private static readonly AnimatorController States = new()
    {
        new("Fly") { On = "Fly" },
        new("FlyOut") { On = "FlyOut", Next = "Idle" },
        new("Roll") { On = "Roll", Next = "Idle" },
        new("Okay") { On = "Okay", Next = "Idle" },
        new("Fear") { On = "Fear", Next = "Idle" },
        new("Idle"),
    };

    private readonly Animator animator = new() { Controller = States };
    private readonly Particles gust = Bursts.Sparkles();

    public EagleGameEagle() =>
        Children.Add(new Skeleton("Climber") { Name = "Eagle", Size = new(300, 270), Components = { animator } }, gust, DialogBubble);

    public SpeechBubble DialogBubble { get; } = new() { Position = new(85, -50), Tail = Place.Left, MaxWidth = 170, IsActive = false };

    public void PlayFlyAnimation() => animator.SetTrigger("Fly");
    public void PlayFlyOutAnimation() => animator.SetTrigger("FlyOut");
    public void PlayRollAnimation() => animator.SetTrigger("Roll");
    public void PlayOkayAnimation() => animator.SetTrigger("Okay");
    public void PlayFearAnimation() => animator.SetTrigger("Fear");

    /// A gust from his wing sweeps the cups together.
    public void PlayParticleAnimation()
    {
        gust.Position = new Vector2(110, 0);
        gust.Restart();
        gust.MoveTo(new Vector2(150, 260), 0.2f).Ease(Ease.Linear);
    }
}

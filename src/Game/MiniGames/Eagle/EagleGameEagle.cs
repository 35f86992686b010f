/*
 * Draws the eagle with its speech bubble and a burst of sparkles. The Play methods set triggers
 * that the animator answers by changing state, but they do not move the eagle: the controller
 * moves it and calls PlayFlyOutAnimation on arrival.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The eagle, which leads the player up the mountain and shuffles the cups.</summary>
public sealed class EagleGameEagle : SceneObject
{
    /// <summary>
    /// Fly has no Next, so the eagle keeps flying until another trigger such as FlyOut comes. The
    /// other triggered states return to Idle by themselves.
    /// </summary>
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
    private readonly Particles particleAnimation = Bursts.Sparkles();
    private readonly SpeechBubble dialogBubbleHolder = new()
    {
        Position = new(85, -50), Tail = Place.Left, MaxWidth = 170, IsActive = false,
    };

    public EagleGameEagle() => Children.Add(
        new Skeleton("Climber") { Name = "Eagle", Size = new(232, 290), Components = { animator } }, particleAnimation, dialogBubbleHolder);

    public void ShowDialogBubble(string words)
    {
        dialogBubbleHolder.Text = words;
        dialogBubbleHolder.PopIn();
    }

    public void HideDialogBubble()
    {
        // Pick calls this for each choice, though the bubble is shown only after a paid snake, so
        // often there is nothing to close.
        if (dialogBubbleHolder.IsActive) dialogBubbleHolder.PopOut();
    }

    public void PlayFlyAnimation() => animator.SetTrigger("Fly");
    public void PlayFlyOutAnimation() => animator.SetTrigger("FlyOut");
    public void PlayRollAnimation() => animator.SetTrigger("Roll");
    public void PlayOkayAnimation() => animator.SetTrigger("Okay");
    public void PlayFearAnimation() => animator.SetTrigger("Fear");

    /// <summary>Plays the gust of wind with which the eagle's wing moves the cups together.</summary>
    public void PlayParticleAnimation()
    {
        // The last gust left the particles at (150, 260), so they are put back before each new
        // one.
        particleAnimation.Position = new Vector2(110, 0);
        particleAnimation.Restart();
        particleAnimation.MoveTo(new Vector2(150, 260), 0.2f).Ease(Ease.Linear);
    }
}

using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>
/// A rewarded ad on the whole screen. The player can close it at any time, but gets the reward only once its ring is full.
/// </summary>
public sealed partial class AdScreen(AdClip clip, bool isMuted) : ServiceSheet
{
    public const int Seconds = 5;

    public AudioClip WinSmall = null!, WinBig = null!;

    private readonly AudioSource speaker = new() { Mute = isMuted };
    private Tween? countdown;

    public required Action Clicked { get; init; }
    public required Action Watched { get; init; }

    protected internal override bool IsSilent => true;

    public override void ShowPanel()
    {
        base.ShowPanel();
        Object.Components.Add(speaker);
        Sound(WinSmall);
        PlayClip();
        countdown = ring.Animate(Seconds, ShowTime).Ease(Ease.Linear).OnComplete(End);
    }

    public override void HidePanel()
    {
        countdown?.Kill();
        speaker.Stop();
        base.HidePanel();
    }

    private void ShowTime(float share)
    {
        ring.Filled = share;
        secondsLeft.Value = Digits[(int)MathF.Ceiling(Seconds * (1 - share))];
    }

    private void End()
    {
        (secondsLeft.IsActive, tick.IsActive) = (false, true);
        tick.Bump(0.5f);
        label.Value = LocalizationManager.AdRewardEarned();
        closeButton.Color = ButtonColor.Green;
        closeButton.ScaleTo(1.12f, 0.5f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);
        Sound(WinBig);
        Watched();
    }

    private void Sound(AudioClip sound)
    {
        speaker.Clip = sound;
        speaker.Play();
    }
}

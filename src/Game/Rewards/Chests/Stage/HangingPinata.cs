/*
 * Runs the piñata from its drop to its burst. PlanDrop resets it and, after 2 seconds, OfferToHit
 * lets the player hit. HitPinata then asks HasContents at each hit: without contents it plays a
 * light damage animation and soon allows the next hit, and with contents it starts the break,
 * which OpenPinata finishes. The field canHit guards this whole path, and timesHit makes the
 * particles stronger from hit to hit.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Rewards;

/// <summary>Lets a piñata drop on its rope. The player's hits shake it until its contents are known. The next hit breaks it.</summary>
public sealed class HangingPinata(ChestStage stage)
    : ChestShow(stage, new Skeleton("Pinata") { Name = "Pinata", Size = new(420) }, States)
{
    private const float SecondsBetweenHits = 0.3f, SecondsToBreak = 1;

    public AudioClip PinataDropSFX = null!, PinataHitSFX = null!, PinataPrizeSFX = null!;

    private readonly Button button = new() { Name = "ButtonChest", Size = new(560, 700) };
    private readonly Picture hand = new() { Source = "Hand", Size = new(130), Position = new(90, 75) };
    private readonly Particles coins = Fountain(["Coin"], new(34, 50)), energy = Fountain(["Energy"], new(40, 56));
    private readonly Particles confetti = NewConfetti(), smoke = NewSmoke();
    private bool canHit;
    private int timesHit;

    // Damage1 and Damage2 return to Hang by themselves. Damage3 has no Next, so the broken piñata
    // holds that pose until the "Reset" trigger leads to Burst.
    public static AnimatorController States => new()
    {
        new("Above"),
        new("Fall") { On = "Fall", Next = "Hang", Mix = 0 },
        new("Hang"),
        new("Damage1") { On = "Damage1", Next = "Hang", Mix = 0.05f },
        new("Damage2") { On = "Damage2", Next = "Hang", Mix = 0.05f },
        new("Damage3") { On = "Damage3", Mix = 0.05f },
        new("Burst") { On = "Reset", Mix = 0.05f },
    };

    protected override Vector2 Mouth => new(10, 30);

    internal static Particles NewConfetti()
    {
        var confetti = Fountain(["Confetti1", "Confetti2", "Confetti3"], new(18, 34));
        confetti.Palette = [PaletteColors.Gold, PaletteColors.Coral, PaletteColors.GreenLight, PaletteColors.BlueLight, new(0xFFFF84B0)];
        (confetti.Spread, confetti.Drag, confetti.Gravity, confetti.Lifetime) = (360, 2.5f, new Vector2(0, 700), new Between(1.2f, 2.2f));
        return confetti;
    }

    internal static Particles NewSmoke() => new()
    {
        Sources = ["Smoke"], PictureSize = new(70, 130), Size = new(160), Speed = new(30, 120), Lifetime = 0.8f,
        ColorsOverLife = [SKColors.White.WithAlpha(150), SKColors.White.WithAlpha(0)],
    };

    public override Tween Leave() => Object.FadeTo(0, 0.5f);

    protected override void Layout()
    {
        base.Layout();
        coins.BurstCycles = energy.BurstCycles = confetti.BurstCycles = 3;
        button.OnPointerDownAction = HitPinata;
        button.Children.Add(hand);
        Object.Children.Add(smoke, coins, energy, confetti, button);
    }

    // Resets what an earlier piñata left behind: the count of hits, the smoke that grew with it,
    // and the button, which stays off until OfferToHit.
    protected override void PlanDrop(Sequence drop)
    {
        Figure.IsActive = true;
        button.IsActive = false;
        timesHit = 0;
        smoke.Rate = 0;
        drop.Call(0.55, Fall).Call(2, EndDrop).Call(2, OfferToHit);
    }

    /// <summary>Does nothing, because only a hit opens a piñata.</summary>
    protected override void Open()
    {
    }

    private void Fall()
    {
        Animator.SetTrigger("Fall");
        AudioSourceHolder.PlaySFX(PinataDropSFX);
        Stage.Landed();
    }

    private void OfferToHit()
    {
        canHit = true;
        button.IsActive = true;
        hand.IsActive = true;
        // The last loop may have been stopped at any size, so the hand starts again from full
        // size.
        hand.Scale = Vector2.One;
        hand.ScaleTo(0.8f, 0.35f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);
    }

    public void HitPinata()
    {
        if (!canHit) return;
        // The hand stays hidden for the rest of this piñata. Only OfferToHit shows it again.
        canHit = hand.IsActive = false;
        hand.KillTweens();
        timesHit++;
        AudioSourceHolder.PlaySFX(PinataHitSFX);
        // canHit stays false on this branch, so taps during the second before OpenPinata can't
        // start a second opening.
        if (HasContents)
        {
            Animator.SetTrigger("Damage3");
            confetti.Emit(14);
            Invoke(OpenPinata, SecondsToBreak);
            return;
        }
        Animator.SetTrigger(Game.Random.Next(2) == 0 ? "Damage1" : "Damage2");
        SetParticlesForHit();
        Invoke(() => canHit = true, SecondsBetweenHits);
    }

    /// <summary>Lets coins, energy and confetti fall out of the piñata, more with every hit.</summary>
    private void SetParticlesForHit()
    {
        // On the third hit, for example, the smoke's rate and each burst are 3.
        smoke.Rate = timesHit;
        foreach (var particles in (ReadOnlySpan<Particles>)[coins, energy, confetti])
        {
            particles.Burst = timesHit;
            particles.Play();
        }
    }

    private void OpenPinata()
    {
        AudioSourceHolder.PlaySFX(PinataPrizeSFX);
        (button.IsActive, smoke.Rate) = (false, 0);
        Burst();
        energy.Emit(8);
        confetti.Emit(90);
        DisplayRewardsSoon();
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.DevTools;

/// <summary>Plays the opening of a piñata: it drops, breaks at the fifth hit, and shows the coins and energy that were inside.</summary>
public sealed partial class PinataController : Component
{
    private const int TimesHitToBreak = 5;

    /// <summary>How many seconds pass between the break of the piñata and its rewards.</summary>
    private const float AnimTime = 0.5f;

    public LockStateController LockStateController = null!;
    public RewardDataVariable PinataRewards = null!;
    public StringArrayVariable PendingRewardTypeListToPlayAnimation = null!;
    public GameEvent RequestOpenPinata = null!, PinataOpeningPhaseEnded = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PinataDropSFX = null!, PinataHitSFX = null!, PinataPrizeSFX = null!;

    private int timesHit;
    private bool canHit = true;

    [Hears("ResponseGetPinata")]
    public void ResponseGetPinata() => RequestOpenPinata.Raise();

    [Hears("ResponseOpenPinata")]
    public void ResponseOpenPinata()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        InitializePinata();
        DropPinata();
    }

    public void HitPinata()
    {
        if (!canHit) return;
        canHit = false;
        AudioSourceHolder.PlaySFX(PinataHitSFX);
        if (++timesHit < TimesHitToBreak)
        {
            pinataAnimator.SetTrigger($"Damage{Game.Random.Next(1, 3)}");
            PlayParticles(timesHit);
            Invoke(ResetHit, 0.3f);
        }
        else
        {
            pinataAnimator.SetTrigger("Reset");
            Invoke(OpenPinata, 0.05f);
        }
    }

    protected override void Start() => HideEverything();

    protected override void OnDestroy() => LockStateController.Unlock(this);

    private void HideEverything()
    {
        pinata.IsActive = rewardIconCoin.IsActive = rewardIconEnergy.IsActive = buttonPinata.IsActive = false;
        rewardTextCoin.Value = rewardTextEnergy.Value = "";
    }

    /// <summary>Prepares a new piñata. If one is still being opened, that ends.</summary>
    private void InitializePinata()
    {
        StopRoutines();
        Object.KillTweens();
        HideEverything();
        (timesHit, particleBase.IsActive) = (0, false);
    }

    private void DropPinata() => NewSequence()
        .Call(0, () =>
        {
            pinata.Alpha = 0;
            pinata.IsActive = true;
            leaks.IsActive = true;
            pinataAnimator.Rebind();
            PlayParticles(hit: 0);
        })
        .Insert(0.1, pinata.FadeTo(1, 0.5f))
        .Call(0.55, () =>
        {
            pinataAnimator.SetTrigger("Fall");
            AudioSourceHolder.PlaySFX(PinataDropSFX);
        })
        .Call(1, () => buttonPinata.IsActive = canHit = true)
        .Delay(0.01f);

    private void ResetHit() => canHit = true;

    /// <summary>Plays the particles that fall out of the piñata. The more hits, the more particles.</summary>
    private void PlayParticles(int hit)
    {
        smokeParticles.Rate = hit;
        foreach (var particles in (ReadOnlySpan<Particles>)[coinParticles, energyParticles, pinataParticles])
        {
            particles.Burst = hit;
            particles.Play();
        }
    }

    private void OpenPinata()
    {
        AudioSourceHolder.PlaySFX(PinataPrizeSFX);
        PlayParticles(hit: 0);
        leaks.IsActive = false;
        buttonPinata.IsActive = false;
        particleBase.IsActive = true;
        Invoke(DisplayRewards, AnimTime);
    }

    private void DisplayRewards()
    {
        var rewards = PinataRewards.Value.ContainedRewards;
        var flying = PendingRewardTypeListToPlayAnimation.Value;
        foreach (var reward in rewards)
            if (reward.Name is "coin" or "energy" && !flying.Contains(reward.Name)) flying.Add(reward.Name);

        var (coin, energy) = (rewards.FindLast(static item => item.Name == "coin"), rewards.FindLast(static item => item.Name == "energy"));
        bool hasBoth = coin != null && energy != null;
        (rewardTextCoin.Value, rewardTextEnergy.Value) = (coin?.Value.ToKMB() ?? "", $"{energy?.Value}");
        if (coin != null) FlyIcon(rewardIconCoin, x: hasBoth ? -1.2f : 0, delay: 0);
        if (energy != null) FlyIcon(rewardIconEnergy, x: hasBoth ? 1.2f : 0, delay: hasBoth ? 0.2f : 0);
        Invoke(CloseSceneElements, 1.95f);
    }

    private void FlyIcon(SceneObject icon, float x, float delay) => NewSequence()
        .Call(delay, () => (icon.Position, icon.Scale, icon.IsActive) = (YUp.World(-0.07f, -1.85f), Vector2.Zero, true))
        .Insert(delay, icon.ScaleTo(0.7f, 0.4f))
        .Insert(delay, icon.MoveTo(YUp.World(x, 1.25f), 0.4f))
        .Append(icon.ScaleTo(new Vector2(0.7f, 0.6f), 0.1f))
        .Append(icon.ScaleTo(0.7f, 0.1f));

    private void CloseSceneElements() => NewSequence()
        .Insert(0, rewardIconCoin.ScaleTo(0, 0.5f).Ease(Ease.InBack))
        .Insert(0, rewardIconEnergy.ScaleTo(0, 0.5f).Ease(Ease.InBack))
        .Insert(0, pinata.FadeTo(0, 1))
        .Call(1.5, () =>
        {
            LockStateController.Unlock(this);
            HideEverything();
            PinataOpeningPhaseEnded.Raise();
        });
}

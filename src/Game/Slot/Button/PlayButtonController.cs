using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The spin button of the main slot machine. It is purple on the arena, and golden during a coin craze.</summary>
public sealed class PlayButtonController : AutoSpinButtonController
{
    private const float DropAt = 0.5f, GoldAt = 0.75f, DropEndAt = 1.5f;

    public FeatureUnlockController FeatureUnlockController = null!;
    public BoosterConfig BoosterConfigCoinCraze = null!;
    public IntVariable PlayerEnergy = null!, BetMultiplier = null!;
    public BoolVariable AreRewardsFlying = null!, IsPriorityQueueActive = null!, InitialPendingRewardsQueueActiveFlag = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public GameEvent OutOfEnergy = null!, LoadingScreenHid = null!, AnimationEndCoinCraze = null!;

    /// <summary>Whether the spin button is golden for the coin craze. If the player sees its beginning, a coin falls on it first.</summary>
    private bool isBoosterInitializedOnButton;

    /// <summary>Whether the game is still showing what the last spin brought for the running events.</summary>
    private bool isProgressShown;

    /// <summary>Whether the last spin has won an event's reward, whose popup will open soon.</summary>
    private bool IsPrizeComing => isProgressShown
        && (PlayerPendingRewards.Has(Trigger.EventReward) || PlayerPendingRewards.Has(Trigger.TournamentMilestone));

    /// <summary>Whether another popup will open soon. The button stays grey until then, as the player can't spin.</summary>
    private bool IsAnotherPopupComing => IsPrizeComing || IsPriorityQueueActive.Value
        || (InitialPendingRewardsQueueActiveFlag.Value && !PendingRewardsStateMachine.IsIdle);

    protected override bool CanPayBet => PlayerEnergy.Value >= BetMultiplier.Value;

    protected override SurfaceColor BodyColor =>
        isBoosterInitializedOnButton && BoosterConfigCoinCraze.IsAvailable ? ButtonColor.Gold
        : IsHeldUp ? ButtonColor.Grey
        : !IsAutoSpinEnabled.Value && FeatureUnlockController.IsOnArena() ? ButtonColor.Purple
        : base.BodyColor;

    [Hears("TurnOffAutoSpin"), Hears("AutoSpinTurnOff")]
    public void StopAutoSpin() => TurnOffAutoSpin();

    /// <summary>Turns automatic spins on again, after the popup that interrupted them has closed.</summary>
    [Hears("ResumeAutoSpin")]
    public void ResumeAutoSpin()
    {
        if (CanPayBet && !IsAutoSpinEnabled.Value) TurnOnAutoSpin();
    }

    [Hears("SpinPhaseEnd")]
    public void ExpectPrizes() => isProgressShown = true;

    [Hears("LiveEventStateMachineLiveOpsProgressionCompleted")]
    public void ExpectNoPrize() => isProgressShown = false;

    [Hears("ResponseInitialConfig")]
    public void SetCoinCrazeButton()
    {
        isBoosterInitializedOnButton = BoosterConfigCoinCraze.IsAvailable;
        UpdateSpinButtonColor();
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived"), Hears("ResponseConfigBoosters")]
    public void BoosterConfigResponseReceived()
    {
        if (isBoosterInitializedOnButton) SetCoinCrazeButton();
        else UpdateSpinButtonColor();
    }

    /// <summary>Shows a coin that falls on the spin button and makes it golden. The player can't spin meanwhile.</summary>
    [Hears("StartAnimationCoinCraze", Always = true)]
    public void AnimateCoinCrazeOnButton()
    {
        LockStateController.Lock(this, LockTypes.AnimationPopup);
        var coin = new Picture { Source = "Coin", Size = new(130), Position = new(0, -300), Scale = Vector2.Zero };
        var splash = new Particles
        {
            Sources = ["Sparkle", "Coin"], PictureSize = new(18, 40), Speed = new(250, 620), Spread = 170, Gravity = new(0, 1500),
            Lifetime = new(0.45f, 0.7f), SizeOverLife = static life => 1 - life * life, PlaysWhenShown = false,
        };
        var drop = new SceneObject { Name = "CoinCrazeDrop", Layer = Layers.Flights, Children = { coin, splash } };
        Object.Children.Add(drop);
        NewSequence()
            .Insert(0, coin.ScaleTo(1, 0.35f).Ease(Ease.OutBack))
            .Insert(DropAt, coin.MoveTo(new(0, -30), GoldAt - DropAt).Ease(Ease.InQuad))
            .Insert(GoldAt, coin.ScaleTo(new Vector2(2, 0), 0.12f))
            .Insert(GoldAt, PlayButtonBase.PunchScale(0.14f, 0.5f, swings: 2))
            .Call(GoldAt, () =>
            {
                splash.Emit(28);
                Object.PlaySound("CoinBurst");
                isBoosterInitializedOnButton = true;
                UpdateSpinButtonColor();
            })
            .Call(DropEndAt, () =>
            {
                drop.Destroy();
                LockStateController.Unlock(this, LockTypes.AnimationPopup);
                AnimationEndCoinCraze.Raise();
            });
    }

    protected override void Update()
    {
        // Rewards that fly past the button take only a moment, so its look stays. An awaited spin ends when a popup opens, so it can't
        // start then.
        bool isShowOn =
            IsAnotherPopupComing || (LockStateController.IsAnyAnimationPlaying.Value && !AreRewardsFlying.Value && !IsSpinAwaited);
        if (FollowShow(isShowOn && !IsSlotSpinning.Value && !IsAutoSpinEnabled.Value)) UpdateSpinButtonColor();
        base.Update();
    }

    protected override void Awake()
    {
        Hear(OutOfEnergy, OnOutOfEnergy);
        Hear(LoadingScreenHid, Invite);
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using static Bistro.Game.Slot.CoinSlotConfig.MissionType;

namespace Bistro.Game.Slot;

/// <summary>The panels below the coin slot's reels: the mission with its progress bar and gift box, and the choice of the bet.</summary>
public sealed partial class SlotMachineInfoBarControllerCoinSlot : Component
{
    private static readonly PointPath GiftBoxWay = PointPath.Smooth(YUp.World(-1.85f, 2.15f), YUp.World(0.15f, 1.7f), Vector2.Zero);

    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public CoinSlotConfig CoinSlotConfig = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public GameEvent NewMilestoneRewardGiftBoxAnimationCompleted = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip PrizeSFX = null!;

    private readonly CoinSlotMissionInfoPanel InfoBarBase = new();
    private readonly CoinSlotProgressBarPanel progressPanel = new();
    private readonly WorldRewardHolder WorldRewardHolderMissionReward = new() { Position = new(140, -10), Size = new(132) };
    private int lastAnimatedRewardGiftBoxIndex = -1;

    /// <summary>Called when the player taps the map button to see all missions of the coin slot.</summary>
    public Action? MapClicked { get; set; }

    private WorldRewardObject WorldRewardObjectMissionReward => WorldRewardHolderMissionReward.Items[0];

    public void Initialize()
    {
        var design = DesignConfigCoinSlot.GetCurrentDesignConfig();
        InfoBarBase.ObserveResponseConfig(design);
        progressPanel.ObserveResponseConfig(design);
        betPanel.ObserveResponseConfig(design);
        ShowBet(0);
        UpdateMissionInfo();
        progressPanel.Bar.InitialProgressBarUpdate();
        ResetWorldRewardHolderRewards();
        ToggleInfoBarBaseObject(!CoinSlotConfig.IsLastMissionCompleted());
        CheckIfNewBetMultiplierAvailable();
    }

    [Hears("CoinSlotSpinPaid")]
    public void CountSpin() => progressPanel.Bar.CheckForChangeInProgress();

    /// <summary>Hides the gift box, as the popup that opens now shows a gift box of its own in the same place.</summary>
    public void ReceivedCoinSlotMilestoneRewardCollectionRequest()
    {
        if (PendingRewardsStateMachine.PendingRewardsHasCoinSlotMissionRewards() && CoinSlotConfig.CurrentMissionIndex != 0)
            Invoke(HideMilestoneReward, 0.1f);
    }

    public void ReceivedPendingRewardCollectionStepCompletion()
    {
        progressPanel.Bar.ReceivedProgressRewardCollectionEnd();
        if (CoinSlotConfig.IsLastMissionCompleted()) ToggleInfoBarBaseObject(false);
        else if (CoinSlotConfig.CurrentMissionIndex != lastAnimatedRewardGiftBoxIndex) PlayNewMilestoneRewardGiftBoxAnimation();
    }

    public void ToggleInfoBarBaseObject(bool isShown) => InfoBarBase.IsActive = isShown;

    public void HideMilestoneReward() => WorldRewardObjectMissionReward.Scale = Vector2.Zero;

    protected override void Layout()
    {
        InfoBarBase.Children.Add(
            progressPanel,
            new PushButton
            {
                Name = "SagaButton", Icon = "MenuMap", Color = ButtonColor.Gold, Position = new(243, -4), Size = new(76, 84),
                Clicked = () => MapClicked?.Invoke(),
            },
            WorldRewardHolderMissionReward);
        LayOutBet();
        Object.Children.Add(betPanel, InfoBarBase, BetMultiplierUnlockedPanel);
    }

    private void UpdateMissionInfo()
    {
        var (type, amount) = (CoinSlotConfig.CurrentMissionType, CoinSlotConfig.CurrentMissionTargetAmount.ToKMB());
        InfoBarBase.Show(type switch
        {
            SpinXTimes => LocalizationManager.CoinSlotGameMissionSpinXTimes(amount),
            WinXCoins => LocalizationManager.CoinSlotGameMissionWinXCoins(amount),
            _ => LocalizationManager.CoinSlotGameMissionWinXCoinsInBonus(amount),
        }, isBonus: type == WinXCoinsInBonus);
    }

    private void ResetWorldRewardHolderRewards()
    {
        lastAnimatedRewardGiftBoxIndex = CoinSlotConfig.CurrentMissionIndex;
        WorldRewardHolderMissionReward.SetShowRewardAsGiftbox(true, lastAnimatedRewardGiftBoxIndex);
        WorldRewardHolderMissionReward.SetRewards(null);
    }

    private void PlayNewMilestoneRewardGiftBoxAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        UpdateMissionInfo();
        ResetWorldRewardHolderRewards();
        var box = WorldRewardObjectMissionReward;
        box.ToggleHalo(false);
        (box.Position, box.Scale) = (GiftBoxWay.PointAt(0), Vector2.Zero);
        NewSequence()
            .Insert(0, box.ScaleTo(2, 0.3f).Ease(Ease.OutCubic))
            .Call(0, () => AudioSourceHolder.PlaySFX(PrizeSFX))
            .Insert(0.2, box.ShakePosition(new(0.15f * YUp.Unit), 0.3f, vibrato: 13))
            .Call(0.4, box.AnimationHaloScaleUp)
            .Insert(0.8, box.ScaleTo(WorldRewardHolderMissionReward.RewardSizeToScale, 0.5f).Ease(Ease.OutCubic))
            .Insert(0.8, box.MoveAlong(GiftBoxWay, 0.5f))
            .AppendCall(EndGiftBoxAnimation)
            .Delay(0.5f);
    }

    private void EndGiftBoxAnimation()
    {
        LockStateController.Unlock(this);
        NewMilestoneRewardGiftBoxAnimationCompleted.Raise();
        CheckIfNewBetMultiplierAvailable();
        SetBetMultiplierToNextHigherOneAvailable();
    }
}

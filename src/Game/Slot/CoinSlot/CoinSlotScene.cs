using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>
/// The screen of the coin slot. It builds its parts when the server has named the theme, and coordinates them after a mission.
/// </summary>
public sealed class CoinSlotScene : MiniGameScene
{
    private const float SplashDelay = 0.4f;

    public CoinSlotConfig CoinSlotConfig = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public AwaitedTap AwaitedTap = null!;

    private readonly Picture background = new() { Size = GameHost.CanvasSize };
    private readonly WheelGameBase wheel = new();
    private readonly CoinSlotOutcomes outcomes = new();
    private readonly BonusWheelOutcomeAnimationController bonusIcons = new();
    private readonly SlotMachineInfoBarControllerCoinSlot infoBar = new();
    private readonly CoinSlotChefAnimationController chef = new();
    private readonly CoinSlotSplashAnimationController splash = new();
    private readonly PanelHandlerCoinSlotGameInfo payTable = new();
    private readonly PanelHandlerCoinSlotGameSaga saga = new();

    /// <summary>Holds everything on the coin slot's screen. Hidden until the theme is known.</summary>
    private readonly SceneObject stage = new() { Size = GameHost.CanvasSize, IsActive = false };

    private SlotMachineControllerCoinSlot machine = null!;
    private bool isCollectingGift;

    [Hears("ResponseConfigCoinSlot")]
    public void ObserveResponseConfig()
    {
        if (stage.IsActive) return;
        machine.Initialize();
        infoBar.Initialize();
        wheel.ObserveResponseConfig();
        bonusIcons.ObserveResponseConfig();
        chef.ObserveResponseConfig();
        outcomes.Object.Position = DesignConfigCoinSlot.GetCurrentDesignConfig().OutcomeHolderLocalPosition;
        stage.IsActive = true;
    }

    [Hears(nameof(TransitionType.GoingFromAnyPlaceToCoinSlotGame) + "Covered")]
    public void Greet() => splash.ShowSplashScreenWithDelay(SplashDelay);

    /// <summary>Shows the reward of a completed mission of the coin slot.</summary>
    [Hears("RequestCoinSlotMilestoneRewardCollection")]
    public void CollectGift()
    {
        isCollectingGift = true;
        infoBar.ReceivedCoinSlotMilestoneRewardCollectionRequest();
        saga.ReceivedCoinSlotMilestoneRewardCollectionRequest();
        PendingRewardsController.CheckPendingRewardsCoinSlotMissionRewards();
    }

    /// <summary>Shows the way to the coin slot's next gift box, when the reward of a completed mission has been collected.</summary>
    [Hears("RewardBatchEnded")]
    public void ShowWayOn()
    {
        if (!isCollectingGift) return;
        isCollectingGift = false;
        saga.ReceivedPendingRewardCollectionStepCompletion();
        if (saga.IsPanelActive) saga.PanelPostCloseQueueAction = GoOn;
        else GoOn();
    }

    protected override void CreateScene()
    {
        machine = new() { SlotMachineBackground = background };
        splash.Hidden = payTable.ObserveSceneTransitionToDisplayCoinSlotGameScreenClosed;
        infoBar.MapClicked = ShowMap;
        stage.Children.Add(
            background, wheel, machine, chef,
            new PlayButtonControllerCoinSlot
            {
                ButtonActions = machine.OnButtonClickSpin, Object = { Name = "CoinSlotSpinButton", Position = new(0, 500) },
            },
            new PushButton
            {
                Name = "PayTableButton", Icon = "Info", Color = ButtonColor.Blue, Position = new(-246, 500), Size = new(80, 86),
                Clicked = payTable.ObserveOnButtonClickedCoinSlotInfo,
            },
            new TimeLeft(CoinSlotConfig.CountdownData) { Position = new(200, -640) },
            infoBar, bonusIcons, outcomes, splash);
        Object.Children.Add(stage, payTable, saga);
    }

    private void ShowMap()
    {
        if (AwaitedTap.IsDue(this, ShowMap) && machine.IsIdle) saga.ShowPanel();
    }

    private void GoOn()
    {
        machine.ReceivedPendingRewardCollectionStepCompletion();
        infoBar.ReceivedPendingRewardCollectionStepCompletion();
    }
}

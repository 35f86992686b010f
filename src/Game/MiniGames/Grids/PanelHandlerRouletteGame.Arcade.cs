using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

/// <summary>The arcade. Each play costs a token. The prizes are collected in a bag, which the player gets when he leaves.</summary>
public sealed partial class PanelHandlerRouletteGame
{
    private const int ArcadeLoopCount = 2, FlightLayer = Layers.Popups + 1;
    private const float ArcadeAnimationSpeed = 1, HoldSeconds = 0.8f, FlightSeconds = 0.4f, BarSeconds = 0.5f;

    public ArcadeConfig ArcadeConfig = null!;
    public ArcadeAnalytics ArcadeAnalytics = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public RewardDataVariable RewardDataArcade = null!;
    public IntVariable PlayerArcadeToken = null!;
    public GameObjectLocator ArcadeTokenTarget = null!;
    public StringVariable ID_Popup_OutOfArcade = null!;
    public GameEvent RequestArcadeClaim = null!, RequestConfigArcade = null!;
    public AudioClip SpinButtonSFX = null!;

    private Button playButton = null!;
    private int previousMissionIndex;

    /// <summary>Whether plays have begun because the player holds the play button. Then releasing it doesn't start another.</summary>
    private bool hasPlayedOn;

    public void PointerDown()
    {
        hasPlayedOn = false;
        Invoke(PlayOnWhileHeld, HoldSeconds);
        redButtonAnimator.SetTrigger(isBusy ? "RedButtonPressHalf" : "RedButtonPressFull");
    }

    public void OnClickArcadeToken()
    {
        if (!isBusy) PopupOpener.Open(ID_Popup_OutOfArcade);
    }

    /// <summary>
    /// Shows how many tokens the player has. The last play turns those that he has left into energy, which he gets when he leaves. Until
    /// then they stay visible, as otherwise they would seem to be lost.
    /// </summary>
    public void UpdatePlayerArcadeToken()
    {
        if (!ArcadeConfig.IsCompleted) tokenText.Value = $"{PlayerArcadeToken.Value}";
    }

    public void UpdateBagCount() => UIInventory.UpdateCountWithText();

    [Hears("ResponseArcadeClaim")]
    public void ResponseArcadeClaim()
    {
        if (!IsOpen || !isArcade || !IsClaimGranted(RequestConfigArcade)) return;
        bool isMissionCompleted = ArcadeConfig.HasMission
            && (ArcadeConfig.IsCompleted || ArcadeConfig.CurrentMissionIndex > previousMissionIndex);
        ArcadeAnalytics.ArcadeStep(missionBar.GetSliderFillAmount());
        PlayArcadeAnimation(isMissionCompleted);
    }

    /// <summary>Closes the arcade if its event has ended and no play is running.</summary>
    [Hears("CountdownTimerTicked")]
    public void CheckArcadeEventCondition()
    {
        if (isArcade && IsAtRest && !ArcadeConfig.IsAvailable) HidePanel();
    }

    private void CheckArcadeEnd()
    {
        if (!ArcadeConfig.IsAvailable) HidePanel();
        else if (ArcadeConfig.IsLastMissionCompleted()) OpenCompletedPopup();
    }

    private void ArcadeCloseAction()
    {
        ArcadeTokenTarget.GiveBack(tokenIcon);
        ArcadeAnalytics.ArcadeEnd();
        PendingRewardsController.CheckPendingRewardsArcade();
    }

    /// <summary>Plays the arcade again while the player holds the button, until a popup covers it or he has no tokens left.</summary>
    private void PlayOnWhileHeld()
    {
        if (!IsAtRest || HasShownCompletion || !playButton.IsPressed || !Game.Scenes.IsWithinReach(playButton)) return;
        if (PlayerArcadeToken.Value <= 0 || !MayClaim()) return;
        hasPlayedOn = true;
        PlayArcade();
    }

    private void SetArcadeData()
    {
        ArcadeTokenTarget.TakeOver(tokenIcon);
        UIInventory.SetRewardData(RewardDataArcade.Value);
        UIInventory.UpdateOutsideLock(false);
        RenameBag();
        UpdateBagCount();
        UpdatePlayerArcadeToken();
        previousMissionIndex = ArcadeConfig.CurrentMissionIndex;
        missionBar.Object.IsActive = levelText.IsActive = ArcadeConfig.HasMission;
        if (!ArcadeConfig.HasMission) return;
        ShowMission();
        missionBar.SetSliderValueInstantFromConfig(ArcadeConfig.CurrentPointGoalRatio);
        missionBar.SetSliderText(ArcadeConfig.CurrentRatioText);
    }

    private void ShowMission()
    {
        var config = ArcadeConfig;
        levelText.Value = LocalizationManager.PopupGeneralLevel($"{config.CurrentMissionIndex + 1}");
        missionBar.SetRewards(TieredRewardConfig.GetTieredReward(config.CurrentTieredRewardData, config.CurrentRewardData));
    }

    /// <summary>Gives the bundle in the bag a new id, because the picture of the bag is only updated when the id changes.</summary>
    private void RenameBag() => RewardDataArcade.Value.Id = $"arcade{RewardDataArcade.Value.ContainedRewards.Count}";

    private void PlayArcade()
    {
        AudioSourceHolder.PlaySFX(SpinButtonSFX);
        if (PlayerArcadeToken.Value <= 0)
        {
            OnClickArcadeToken();
            return;
        }
        isBusy = true;
        ToggleButtons(false);
        PlayerArcadeToken.ApplyChange(-1);
        UpdatePlayerArcadeToken();
        RequestArcadeClaim.Raise();
    }

    private void PlayArcadeAnimation(bool isMissionCompleted)
    {
        const float speed = ArcadeAnimationSpeed, armTime = 0.867f / speed, blinkSeconds = 1.1f / speed;
        UIInventory.CloseContentIfVisible();
        UIInventory.UpdateOutsideLock(true);
        if (ArcadeConfig.SelectedRewardName != ArcadeConfig.Token) UpdatePlayerArcadeToken();
        machineAnimator.SetTrigger("TicketSingle");

        var animation = NewSequence().Call(armTime, PlaySparkle).Call(armTime, () => machineAnimator.SetTrigger("ArmSingle"));
        double takeOff = AddRunningLight(animation, armTime, ArcadeLoopCount, speed) + blinkSeconds;
        AddPrizeFlight(animation, takeOff);
        if (isMissionCompleted) AddMissionPrizeFlight(animation, takeOff + 1.06);
        AddRefill(animation, takeOff + 1.46, speed);
        animation.AppendCall(Resume).AppendCall(PlayOnWhileHeld);
    }

    private void AddPrizeFlight(Sequence animation, double takeOff)
    {
        bool isToken = ArcadeConfig.SelectedRewardName == ArcadeConfig.Token;
        var prize = CellObjects[ArcadeConfig.PickedItemIndex].UIRewardBackground;
        var target = isToken ? tokenIcon : UIInventory.Object;
        double landing = takeOff + FlightSeconds;
        animation
            .Call(takeOff, () => prize.Layer = FlightLayer)
            .Call(takeOff, PlaySparkle)
            .Insert(takeOff, prize.MoveToCanvas(target.CanvasPosition, FlightSeconds).Ease(Ease.InQuad))
            .Call(landing, () => prize.IsActive = false)
            .Call(landing, UIInventory.PlayBounceAnimation)
            .Call(landing, AdvanceMissionBar)
            .Call(landing, isToken ? UpdatePlayerArcadeToken : RenameBag);
        if (!isToken) animation.Call(takeOff + 1.06, UpdateBagCount);
    }

    private void AdvanceMissionBar()
    {
        if (!ArcadeConfig.HasMission) return;
        missionBar.SetSliderValueWithConfig(BarSeconds);
        missionBar.SetSliderTextScramble(BarSeconds);
    }

    private void AddMissionPrizeFlight(Sequence animation, double takeOff)
    {
        var box = missionBar.GetUIRewardBackground();
        var progressBarRewardStartPosition = box.Position;
        animation
            .Call(takeOff, () => box.Layer = FlightLayer)
            .Insert(takeOff, box.MoveToCanvas(UIInventory.Object.CanvasPosition, FlightSeconds))
            .Insert(takeOff, box.ScaleTo(0.25f, FlightSeconds))
            .Call(takeOff + FlightSeconds, () =>
            {
                (box.Layer, box.Scale, box.Position) = (0, Vector2.Zero, progressBarRewardStartPosition);
                ShowMission();
                UpdateBagCount();
                RenameBag();
            })
            .Insert(takeOff + FlightSeconds, box.ScaleTo(1, FlightSeconds));
    }

    private void AddRefill(Sequence animation, double start, float speed)
    {
        int first = ArcadeConfig.SelectedRow * ArcadeConfig.ColumnCount;
        for (int column = 0; column < ArcadeConfig.ColumnCount && first + column < CellCount; column++)
        {
            var (cell, item) = (CellObjects[first + column], ArcadeConfig.Items[first + column]);
            double pop = start + CellObjectTime * column;
            animation.Call(pop, () => cell.PlayCellPopAnimation(speed)).Call(pop + 0.7 / speed, () =>
            {
                cell.SetRowData(item);
                cell.PlayCellAppearAnimation(speed);
            });
        }
    }
}

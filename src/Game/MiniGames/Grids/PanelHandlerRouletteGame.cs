using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The popup in which a light runs over a grid of prizes and stops where the server has said.
/// The identifier with which it is opened makes it the party grid or the arcade.
/// </summary>
public sealed partial class PanelHandlerRouletteGame : PanelHandlerGridGame
{
    private const float CellObjectTime = 0.1f, CellObjectTimeEnd = 0.2f, SlideDistance = 1200;

    [Asset(MiniGameIds.PartyGame)]
    public StringVariable IDMinigamePartyGame = null!;

    [Asset(MiniGameIds.Arcade)]
    public StringVariable IDMinigameArcade = null!;

    public DesignConfigHolderV2 DesignConfigHolderV2RouletteGame = null!;
    public ContentStore ContentStore = null!;
    public StringVariable CurrentFrontPopup = null!;
    public AudioClip StepSFX = null!, PlateUnlockSFX = null!;

    private DesignConfigRouletteGame defaultDesignConfig = null!, currentDesignConfig = null!;
    private bool isArcade, isCompleted;

    /// <summary>Opening, paying, waiting for the server, playing or closing: neither a claim nor the cross does anything.</summary>
    private bool isBusy;

    /// <summary>All that were ever needed. The first CellCount are shown.</summary>
    public List<RouletteGameCellObject> CellObjects { get; } = [];

    protected override RouletteGameConfig CurrentConfig => isArcade ? ArcadeConfig : PartyGameConfig;
    protected override Vector2? MoveInStartPosition => new(isArcade ? SlideDistance : -SlideDistance, 0);
    protected override float MoveInAnimationDuration => 0.35f;
    protected override float MoveEaseAmplitude => 0.8f;

    private int CellCount => Math.Min(currentDesignConfig.CellPositions.Length, CurrentConfig.Items.Count);
    private bool IsAtRest => IsOpen && !isBusy;

    public override bool CheckQueueAvailability() => PartyGameConfig.IsAvailable;

    public override void ShowPanel()
    {
        if (IsOpen || (PopupTypeID != IDMinigamePartyGame && PopupTypeID != IDMinigameArcade)) return;
        (isArcade, isBusy, HasShownCompletion) = (PopupTypeID == IDMinigameArcade, true, false);
        defaultDesignConfig = DesignConfigHolderV2RouletteGame.Get<DesignConfigRouletteGame>(PopupTypeID!)!;
        currentDesignConfig = defaultDesignConfig.GetCurrentDesignConfig();
        PanelPostCloseEvent = isArcade ? ArcadeCloseAction : PartyGameCloseAction;
        SetIsPopupDisplayedBefore();
        ShowWhenReady(SetAssets, () =>
        {
            CurrentFrontPopup.Value = isArcade ? "Arcade" : "PartyGame";
            SetLook();
            SetData();
            if (isArcade) ArcadeAnalytics.ArcadeStarted();
            else routine = StartRoutine(PlaySpatulaSounds());
        });
    }

    [Hears("ClosePartyGame"), Hears("OnArcadeCompleted")]
    public override void HidePanel()
    {
        if (IsOpen && isBusy) return;
        isBusy = true;
        RewardDataArcade.Value.ContainedRewards.Clear();
        UIInventory.CloseContentIfVisible();
        routine?.Stop();
        CurrentFrontPopup.Value = "";
        base.HidePanel();
    }

    public void OnButtonClickedClaim()
    {
        if (hasPlayedOn || !MayClaim()) hasPlayedOn = false;
        else if (isArcade) PlayArcade();
        else SendPartyClaim(RequestPartyGameClaim);
    }

    /// <summary>What the server knows now: after a tap on the icon, a refusal, or the end of a wait.</summary>
    [Hears("ResponseConfigPartyGame"), Hears("ResponseConfigArcade"), Hears("ResponseConfigShopPrices")]
    public void ObserveConfig()
    {
        if (IsAtRest) Resume();
    }

    protected override void OnRewardsCollected(bool wasAway)
    {
        UpdatePendingCollectionLock(false);
        if (IsAtRest) Resume();
    }

    private void SetAssets(PopupWait wait)
    {
        wait.For(currentDesignConfig.SkeletalData.LoadSkeletalDataFromAddressable(ContentStore));
        wait.For(background, currentDesignConfig.Background);
        if (currentDesignConfig.HasBanner) wait.For(banner, currentDesignConfig.Banner);
    }

    /// <summary>The popup has opened, or something that kept it busy is over.</summary>
    private void Resume()
    {
        isBusy = false;
        SetData();
        if (isArcade) CheckArcadeEnd();
        else if (!PartyGameConfig.IsAvailable && !IsPrizeShownElsewhere) OpenCompletedPopup();
    }

    private void SetData()
    {
        isCompleted = !CurrentConfig.HasCellLeft;
        while (CellObjects.Count < CellCount) AddCell();
        for (int i = 0; i < CellObjects.Count; i++)
        {
            CellObjects[i].IsActive = i < CellCount;
            if (i < CellCount) SetCell(i);
        }
        if (isArcade) SetArcadeData();
        else SetPartyData();
    }

    /// <summary>A tap on a grid without prizes only closes it.</summary>
    private bool MayClaim()
    {
        if (isPendingCollectionLockActive || isBusy) return false;
        if (isCompleted) HidePanel();
        return !isCompleted;
    }

    /// <summary>False for a refused claim: the grid stays as it was, and the server is asked how things stand.</summary>
    private bool IsClaimGranted(GameEvent requestConfig)
    {
        if (CurrentConfig.IsClaimSuccess && CurrentConfig.PickedItemIndex < CellCount) return true;
        Resume();
        requestConfig.Raise();
        return false;
    }

    /// <summary>Returns the second at which the light has stopped.</summary>
    private double AddRunningLight(Sequence sequence, double start, int laps, float speed)
    {
        var picked = CellObjects[CurrentConfig.PickedItemIndex];
        var light = new RunningLight(CellCount, laps, CellObjectTime, CellObjectTimeEnd);
        double stop = light.AddTo(sequence, start, CurrentConfig.PickedItemIndex, (cell, slowStep) =>
        {
            CellObjects[cell].GlowUnglowCell(speed);
            if (slowStep > 0) CellObjects[cell].Spotlight();
            AudioSourceHolder.PlaySFX(StepSFX, pitch: MathF.Pow(2, slowStep / 12f));
        });
        // The lamps go down for the slow steps, and up again with the tick.
        double slowStart = stop - CellObjectTimeEnd * CurrentConfig.PickedItemIndex;
        sequence.Call(slowStart - RouletteGameCellObject.DimSeconds, () => CellObjects.ForEach(static cell => cell.Dim(true)))
            .Call(stop, () => picked.PlaySelectedCellAnimation(speed))
            .Call(stop, () => AudioSourceHolder.PlaySFX(PlateUnlockSFX))
            .Call(stop + 1, () => CellObjects.ForEach(static cell => cell.Dim(false)));
        return stop;
    }

    private void PlaySparkle() => AudioSourceHolder.PlaySFX(SparklePopSFX);
}

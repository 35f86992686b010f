using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The popup of the party game and of the arcade; the id with which it is opened says which. A light runs over the prizes, and stops where
/// the server has decided.
/// </summary>
public sealed partial class PanelHandlerRouletteGame : PanelHandlerGridGame
{
    private const float CellObjectTime = 0.1f, CellObjectTimeEnd = 0.2f, SlideDistance = 1200;
    private const byte LampsDown = 120;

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

    /// <summary>Whether the popup is busy opening, closing, paying, waiting or playing. Then the player can't claim or close it.</summary>
    private bool isBusy;

    /// <summary>The cells of the grid. They are never removed; only the first CellCount are shown.</summary>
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
        isArcade = PopupTypeID == IDMinigameArcade;
        isBusy = true;
        HasShownCompletion = false;
        // A party that was closed while its prize was shown elsewhere has left the lock.
        UpdatePendingCollectionLock(false);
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

    /// <summary>Shows the game again after the server has sent its state or prices, unless an animation is playing.</summary>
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

    /// <summary>Shows the game's current state and lets the player go on. If the game is over, this tells him.</summary>
    private void Resume()
    {
        isBusy = false;
        ToggleButtons(true);
        SetData();
        if (isArcade) CheckArcadeEnd();
        else if (!PartyGameConfig.IsAvailable && !IsPrizeShownElsewhere) OpenCompletedPopup();
    }

    /// <summary>Greys the buttons that ignore taps while the light runs, and brings their colours back.</summary>
    private void ToggleButtons(bool isEnabled)
    {
        (closeButton.IsInteractable, redButton.IsGray) = (isEnabled, !isEnabled);
        playText.Style = (isEnabled ? ButtonColor.Red : ButtonColor.Grey).TextStyle;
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

    /// <summary>Whether the player can claim a prize now. If there are no prizes left, this closes the popup.</summary>
    private bool MayClaim()
    {
        if (isPendingCollectionLockActive || isBusy) return false;
        if (isCompleted) HidePanel();
        return !isCompleted;
    }

    /// <summary>Whether the server has accepted the claim. If not, this asks for the game's state again with requestConfig.</summary>
    private bool IsClaimGranted(GameEvent requestConfig)
    {
        if (CurrentConfig.IsClaimSuccess && CurrentConfig.PickedItemIndex < CellCount) return true;
        Resume();
        requestConfig.Raise();
        return false;
    }

    /// <summary>Adds the light that runs over the prizes to the sequence. Returns the second at which it stops at the won prize.</summary>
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
        double slowStart = stop - CellObjectTimeEnd * CurrentConfig.PickedItemIndex;
        sequence.Call(slowStart - RouletteGameCellObject.DimSeconds, PutLampsDown)
            .Call(stop, () => PresentPrize(picked, speed))
            .Call(stop + 1, PutLampsUp);
        return stop;
    }

    /// <summary>
    /// Darkens the screen while the light takes its last, slow steps. Only the prizes that can still be won stay brighter.
    /// </summary>
    private void PutLampsDown()
    {
        Lamps.DimTo(LampsDown, RouletteGameCellObject.DimSeconds);
        CellObjects.ForEach(static cell => cell.AwaitLight());
        if (!isArcade) cook.Play("Hope");
    }

    private void PutLampsUp()
    {
        Lamps.DimTo(0, RouletteGameCellObject.DimSeconds);
        CellObjects.ForEach(static cell => cell.SwitchOn());
    }

    private void PresentPrize(RouletteGameCellObject picked, float speed)
    {
        CellObjects.ForEach(static cell => cell.SwitchOff());
        picked.PlaySelectedCellAnimation(speed);
        Greet(picked.Prize, celebration, picked.Position, PlateUnlockSFX);
    }

    private void PlaySparkle() => AudioSourceHolder.PlaySFX(SparklePopSFX);
}

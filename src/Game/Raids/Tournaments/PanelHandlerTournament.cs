/*
 * Controls the popup of the tournament that the player runs in alone. It opens in three ways:
 * normally, to show fresh progress and close by itself, or with the final ranking. Each passes
 * ShowWhenReady one function that registers the waits and raises the request, and one that fills
 * the panel. Each fill goes through UpdatePanel, which undoes what an earlier opening left behind,
 * so special settings must come after it. The fields isEnded and shownId record what is displayed,
 * and CloseIfOutdated compares later replies with them.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup of the tournament: an invitation until the player has points, then the ranking.</summary>
public sealed partial class PanelHandlerTournament : PanelHandler
{
    private const float ProgressDelay = 0.2f;

    public LocalizationManager LocalizationManager = null!;
    public TournamentConfig TournamentConfig = null!;
    public DesignConfigHolder DesignConfigHolderTournament = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabase = null!, TournamentLeaderboardDatabaseOld = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable PlayerId = null!, FullName = null!, Image = null!;
    public BoolVariable IsSlotSpinning = null!;
    public GameEvent RequestTournamentConfig = null!, ResponseTournament = null!;
    public GameEvent RequestTournamentOld = null!, ResponseTournamentOld = null!;
    public GameEvent OnClosedTournament = null!, TournamentEndActionAchievementTrack = null!;

    /// <summary>
    /// The ConfigId of the running tournament that was shown last. Showing an ended one leaves it
    /// unchanged, which is why CloseIfOutdated checks isEnded as well.
    /// </summary>
    private string? shownId;
    /// <summary>
    /// Must be set before UpdatePanel, which reads it to choose the layer and to fill the player's
    /// row.
    /// </summary>
    private bool isEnded;
    private UIGenericInfoPanel info = null!;

    /// <summary>
    /// The mark is kept per ConfigId, so a tournament with a new id can be offered again. An id
    /// without an entry counts as not displayed.
    /// </summary>
    public override bool CheckQueueAvailability() => TournamentConfig.IsAvailable && FeatureUnlockController.IsTournamentEnabled()
        && !DisplayedConfigDictionary.Elements.GetValueOrDefault(TournamentConfig.ConfigId ?? "");

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(TournamentConfig.ConfigId);

    /// <summary>
    /// A request to open during a spin is dropped and not kept for later.
    /// </summary>
    public override void ShowPanel()
    {
        if (!IsSlotSpinning.Value) ShowWhenReady(AskForRanking, SetCurrentTournamentValues);
    }

    /// <summary>Shows the tournament's ranking, which the player has just entered. The popup closes by itself and calls closed.</summary>
    public void ReceivedOpenTournamentForProgression(Action closed)
    {
        // Set before the wait starts, so it is already in place if AskForRanking gives up.
        PanelPostCloseQueueAction = closed;
        ShowWhenReady(AskForRanking, () =>
        {
            // Has to come first: UpdatePanel makes the popup closable and clears
            // PanelPostOpenEvent, which would cancel the settings below.
            SetCurrentTournamentValues();
            // The popup stays open until the bar has caught up. The bar starts when it is visible, as won gifts fly first.
            SetClosable(false);
            bar.ResetTournamentProgress();
            PanelPostOpenEvent = ShowProgressAndLeave;
        });
    }

    /// <summary>Shows the tournament's final ranking. When the popup closes, or can't open, the prize is shown next.</summary>
    public void ReceivedOpenOldTournament()
    {
        PanelPostCloseQueueAction = OnClosedTournament.Raise;
        ShowWhenReady(wait =>
        {
            wait.For(ResponseTournamentOld, () =>
            {
                // With no ended tournament there is nothing to show, so the popup is hidden and
                // the achievement track event isn't raised.
                if (TournamentConfig.TypeOld == TournamentConfig.NoEndedTournament) HidePanel();
                else TournamentEndActionAchievementTrack.Raise();
            });
            RequestTournamentOld.Raise();
        }, SetOldTournamentValues);
    }

    public void OnButtonClickedTournamentInfo() => info.OnButtonClickedDisplayInfoPanel();

    public void CloseInfoPanelIfVisible() => info.CloseInfoPanelIfVisible();

    /// <summary>Closes the ranking if the server says that its tournament is over.</summary>
    [Hears("ResponseTournament")]
    public void CloseIfOutdated()
    {
        // A different id counts as over even if a tournament is available, since the ranking on
        // screen then belongs to the previous one.
        bool isOver = !TournamentConfig.IsAvailable || shownId != TournamentConfig.ConfigId;
        // A final ranking stays open, because replies about the running tournament say nothing
        // about it.
        if (IsVisible && ClosesOnBack && !isEnded && isOver) HidePanel();
    }

    /// <summary>
    /// Runs as PanelPostOpenEvent. After the delay the bar moves, and only its callback makes the
    /// popup closable again and hides it, which leads on to the action that the caller passed in.
    /// </summary>
    private void ShowProgressAndLeave() => Invoke(() => bar.UpdateProgressBarWithTournamentConfig(() =>
    {
        SetClosable(true);
        HidePanel();
    }), ProgressDelay);

    /// <summary>
    /// The frame's close action and the back button are switched together, so that neither offers a
    /// way out while the other is blocked.
    /// </summary>
    private void SetClosable(bool isClosable)
    {
        frame.Closed = isClosable ? HidePanel : null;
        ToggleBackButtonClickability(isClosable);
    }

    private void AskForRanking(PopupWait wait)
    {
        wait.For(ResponseTournament, () =>
        {
            if (!TournamentConfig.IsAvailable) wait.GiveUp();
        });
        // Raised after the wait is registered, so that even an immediate response is noticed.
        RequestTournamentConfig.Raise();
    }

    private void SetCurrentTournamentValues()
    {
        var config = TournamentConfig;
        (isEnded, shownId) = (false, config.ConfigId);
        // IsInLeaderboard decides between invitation and ranking. UpdatePanel also sets the token
        // picture that the lines below reuse as the score icon and for the bar.
        UpdatePanel(config.Type, TournamentLeaderboardDatabase, config.Rank, (int)config.CurrentPoint, config.IsInLeaderboard);
        // Follows the order of the raid names in CreatePanel, which are matched to these points by
        // index.
        int[] points = [config.PointsOnSabotageMiss, config.PointsOnSabotageHit, config.PointsOnHeistRegular, config.PointsOnHeistPerfect];
        foreach (var (i, score) in pointsPerRaid.Index()) (score.Icon, score.Value) = (preTournamentToken.Source, points[i]);
        ShowGifts();
        // Marks the tournament however the popup was opened, so after a manual opening the queue
        // doesn't offer it again.
        SetIsPopupDisplayedBefore();
    }

    private void SetOldTournamentValues()
    {
        var config = TournamentConfig;
        isEnded = true;
        // An ended tournament is always shown as ranked, so the invitation can't appear, and type,
        // rank, points and list all come from the old values.
        UpdatePanel(config.TypeOld, TournamentLeaderboardDatabaseOld, config.OldPlayerRank, config.OldPlayerTournamentPoints,
            isRanked: true);
    }

    private void UpdatePanel(int type, LeaderboardDatabase ranking, int rank, int points, bool isRanked)
    {
        // Removes a ShowProgressAndLeave left by an earlier progress showing, which would
        // otherwise make a normal opening close by itself.
        PanelPostOpenEvent = null;
        DesignConfigTournament.Of(DesignConfigHolderTournament, type).SetGeneralTitle(TitleText);
        SetClosable(true);
        TitleText.Value = LocalizationManager.PopupTournamentName(TournamentConfig.LookOf(type));
        (header.Source, preTournamentToken.Source) = (TournamentConfig.PictureOf(type, "Popup"), TournamentConfig.PictureOf(type, "Icon"));
        preTournamentInfoText.Value = LocalizationManager.PopupTournamentJoinText(TournamentConfig.LookOf(type));
        (panelPreTournamentBase.IsActive, recyclableScrollRectTournamentPlayers.IsActive) = (!isRanked, isRanked);
        info.Hide();
        (runningView.IsActive, endedView.IsActive) = (!isEnded, isEnded);
        panelRankedProfilePicturesBase.Show(type, ranking);
        tournamentRowObjectPlayer.IsRanked = isRanked;
        tournamentRowObjectPlayer.UpdateContent(new()
        {
            PlayerId = PlayerId.Value, FullName = FullName.Value, Image = Image.Value, Rank = rank, Points = points, IsEndedEvent = isEnded,
        });
        // The list is inactive during the invitation, so it is filled only for a ranked player.
        if (isRanked) recyclableScrollRectTournamentPlayers.Initialize(ranking);
    }

    private void ShowGifts()
    {
        var config = TournamentConfig;
        bool hasAll = config.IsLastMissionCompleted();
        // The index starts at zero, so it equals the number of missions before the current one.
        // With 5 missions and index 4, the text reads 4/5 while the last is open and 5/5 once it
        // is completed.
        int won = config.CurrentMissionIndex + (hasAll ? 1 : 0);
        textTournamentCollectedGifts.Value = $"{LocalizationManager.PopupTournamentGiftsCollected()} {won}/{config.Missions.Count}";
        bar.SetFrameIcon(preTournamentToken.Source);
        bar.SetGiftBoxSkinNumber(2);
        bar.SetInfoButton();
        bar.SetRewards(config.CurrentRewardData);
        // After the last mission there is no next gift, so its background is hidden, and the bar
        // is shown full with the completed text in place of a ratio.
        bar.GetUIRewardBackground().IsActive = !hasAll;
        bar.SetSliderValue(hasAll ? 1 : config.CurrentPointGoalRatio);
        bar.SetSliderText(hasAll ? LocalizationManager.ProgressBarCompletedText() : config.CurrentRatioText);
    }
}

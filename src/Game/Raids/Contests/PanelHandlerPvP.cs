/*
 * Runs the duel popup from opening to rematch, redrawing it from the contest's current state.
 * ShowPanel picks the contest and waits for a fresh config, then SetPanelData chooses one of four
 * faces: match, search, result or rest. The buttons end in Leave, which has a pending prize
 * collected before GoOn hides the popup or asks for the next opponent. For a rematch, the config
 * response draws the search, which raises PvPRematch, and the start response then shows the new
 * match. Two flags carry the wish for a rematch and the wait for a prize across these events.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>A contest as a duel of two chefs: the search for an opponent, the match, its result, and the rest before the next.</summary>
public sealed partial class PanelHandlerPvP : PanelHandler
{
    private const float EmptyBar = 0.04f;

    public LocalizationManager LocalizationManager = null!;
    public Table<StringVariable, PvPConfig> PvPConfigs = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public StringVariable FullName = null!, Image = null!;
    public IntVariable PvPGameType = null!;
    public AudioClip DuelOpponentSFX = null!;
    public GameEvent RequestPvPConfig = null!, ResponsePvPGameConfig = null!, PvPRematch = null!;

    private PvPConfig currentPvPConfig = null!;
    /// <summary>
    /// The first flag is set by Leave and must survive the prize collection, since
    /// ObservePendingRewardCollectionStep reads it to decide whether to go on searching. The second
    /// holds off the back key and config responses until the prize has been taken.
    /// </summary>
    private bool isSendingNewPvPRequest, isWaitingToCollectPendingRewards;

    private bool IsCoinRace => currentPvPConfig.GameType == PvPConfig.CoinRace;
    private bool HasWon => currentPvPConfig.IsCurrentRoundFinishedWinner();
    /// <summary>
    /// Winning is not enough: the reward must still be pending, so this turns false once it has
    /// been collected.
    /// </summary>
    private bool HasPrize => HasWon && PlayerPendingRewards.Has((EnumVariablesRewardTriggers.Enums)currentPvPConfig.RewardTrigger);
    /// <summary>
    /// A lost or drawn last match still offers a rematch; only winning it ends the contest.
    /// </summary>
    private bool OffersRematch => currentPvPConfig.IsCurrentRoundEnded() && !currentPvPConfig.IsOnLastMissionAndCompletedChallenge();

    public override void ShowPanel()
    {
        // An unknown or missing contest leaves the popup closed and the former contest in place.
        if (PopupTypeID == null || !PvPConfigs.Elements.TryGetValue(PopupTypeID, out var contest)) return;
        (currentPvPConfig, PvPGameType.Value, isSendingNewPvPRequest) = (contest, contest.GameType, false);
        // A finished contest whose result has been seen and whose prize is taken has nothing left
        // to play, so only the info popup opens.
        if (contest.IsOnLastMissionAndCompletedChallenge() && contest.GetWaitingStatus() && !HasPrize)
        {
            ShowInfo();
            return;
        }
        ShowWhenReady(wait =>
        {
            // The wait is set up before the request is raised, so that even an immediate answer is
            // caught. A contest that is no longer available cancels the opening.
            wait.For(ResponsePvPGameConfig, () =>
            {
                if (!contest.IsAvailable) wait.GiveUp();
            });
            RequestPvPConfig.Raise();
        }, SetPanelData);
    }

    public void OnButtonClickedClose()
    {
        if (currentPvPConfig.IsCurrentRoundEnded()) ForgetPiles();
        Leave(wantsRematch: false);
    }

    /// <summary>A won prize is handed over that way too.</summary>
    protected internal override void OnBackKey()
    {
        if (!isWaitingToCollectPendingRewards) OnButtonClickedClose();
    }

    public void OnButtonClickedRest()
    {
        ForgetPiles();
        Leave(wantsRematch: false);
    }

    public void OnButtonClickedConfirm()
    {
        // Clicks during a search are ignored. After a round that can be followed by another this
        // asks for a rematch; during a match or after the final win it only closes.
        if (!isSendingNewPvPRequest) Leave(OffersRematch);
    }

    /// <summary>Besides the answer before a rematch: a match may be decided, or the contest end, while the player watches.</summary>
    [Hears("ResponsePvPGameConfig")]
    public void ObservePvPConfigResponse()
    {
        if (CurrentPanelStatus != PanelStatus.Visible || isWaitingToCollectPendingRewards) return;
        // The last branch shows a result just once: SetPanelData leaves the waiting status false
        // during a match and sets it when the result is drawn, so later responses do not replay
        // the animation.
        if (!currentPvPConfig.IsAvailable) HidePanel();
        else if (isSendingNewPvPRequest) ShowNextOpponent();
        else if (currentPvPConfig.IsCurrentRoundEnded() && !currentPvPConfig.GetWaitingStatus()) SetPanelData();
    }

    /// <summary>A start that was refused leaves the contest as it was: who still waits for an opponent goes on searching.</summary>
    [Hears("ResponsePvPGameStart")]
    public void ObserveResponsePvPStart()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        // Cleared before the redraw, so that SetPanelData goes by the contest's status alone:
        // Playing shows the match, Waiting the search again.
        isSendingNewPvPRequest = false;
        ShowNextOpponent();
    }

    [Hears("PendingRewardCollectionQueueSteppedForCurrentSO")]
    public void ObservePendingRewardCollectionStep()
    {
        if (!isWaitingToCollectPendingRewards) return;
        // Cleared before the visibility check, or a popup hidden for its prize would still ignore
        // responses when it is next opened.
        isWaitingToCollectPendingRewards = false;
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        AllOpeningAnimations();
        if (isSendingNewPvPRequest) GoOn();
    }

    /// <summary>The prize comes first. The popup steps aside for it, as it may be a chest.</summary>
    private void Leave(bool wantsRematch)
    {
        // Stored first, because with a prize pending the rematch is only requested after the
        // collection.
        isSendingNewPvPRequest = wantsRematch;
        gameEndSequence?.Kill();
        HideStunnedStars();
        if (!HasPrize)
        {
            GoOn();
            return;
        }
        (isWaitingToCollectPendingRewards, PvPGameType.Value) = (true, currentPvPConfig.GameType);
        // For a rematch the panel is not hidden, only animated away, so that the collection step
        // can bring it back and continue.
        if (wantsRematch) AllClosingAnimations();
        else HidePanel();
        // Comes after the waiting flag is set, because a collection step that arrives without it
        // is dropped.
        PendingRewardsController.CheckPendingRewardsPvPEnd();
    }

    private void GoOn()
    {
        PvPGameType.Value = currentPvPConfig.GameType;
        if (isSendingNewPvPRequest) RequestPvPConfig.Raise();
        else HidePanel();
    }

    private void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerPvPInfo>().Show(currentPvPConfig);

    private void ShowNextOpponent()
    {
        SetPanelData();
        OpponentChefInfo.ShowSmokeBomb();
        // The sound belongs to a found opponent, so it stays silent while the search goes on.
        if (currentPvPConfig.Status == PlayerPvPStatus.Playing) AudioSourceHolder.PlaySFX(DuelOpponentSFX);
    }

    private void SetPanelData()
    {
        var contest = currentPvPConfig;
        // No search would end for a match that has begun meanwhile.
        isSendingNewPvPRequest &= contest.Status != PlayerPvPStatus.Playing;
        gameEndSequence?.Kill();
        ShowContest();
        if (contest.Status == PlayerPvPStatus.Playing) ShowMatch();
        else if (isSendingNewPvPRequest || contest.Status == PlayerPvPStatus.Waiting) ShowSearch();
        else if (!contest.GetWaitingStatus() || contest.IsOnLastMission()) ShowResult();
        else ShowRest();
        // Must follow the choice above, which reads the old status; set earlier, it would turn a
        // fresh result into a rest.
        contest.SetWaitingStatus(contest.Status != PlayerPvPStatus.Playing);
        starsCanBeEnabled = true;
    }

    /// <summary>What all four faces have in common.</summary>
    private void ShowContest()
    {
        var contest = currentPvPConfig;
        ReadOnlySpan<SceneObject> others =
            [TextSearch, TextMissionAmount, TextYourReward, TextPrize, PanelHandlerTimerMission, PanelHandlerTimerEvent];
        // Each face switches on just the parts it needs, so nothing is left over from the face
        // before.
        foreach (var part in others) part.IsActive = false;
        foreach (var heart in hearts) heart.IsActive = !IsCoinRace;
        SetTitle(LocalizationManager.PvPTitle(contest.GameType), isResult: false);
        SetButtons(LocalizationManager.PvPOkay(), offersRest: false);
        ConfirmButton.IsInteractable = !isSendingNewPvPRequest;
        (BackgroundImage.Source, TextNamePlayer.Value) = ($"contests/Stage{contest.GameType}", FullName.Value);
        // MissionIndex counts from zero. At index 2 the level reads 3, but 4 when that match is
        // won and the search for the next has begun.
        TextLevel.Value = LocalizationManager.PvPLevel($"{contest.MissionIndex + (HasWon && isSendingNewPvPRequest ? 2 : 1)}");
        SetMasterBar(contest.MissionIndex + (HasWon ? 1 : 0));
        // The grand prize is the last match's reward, so the contest must have at least one match.
        UIRewardBackgroundGrandPrize.SetRewards(contest.PVPMissions[^1].Rewards);
        ProfileImagePlayer.Show(Image.Value);
        PlayerChefInfo.SetChefSkeletal(ChefSkinPlayer.CurrentSkinId, ChefSkinPlayer.CurrentChefId);
    }

    private void ShowSearch()
    {
        TextSearch.IsActive = true;
        ResetCompletedAnimationState();
        ShowEmptyStage();
        PvPRematch.Raise();
    }

    private void ShowRest()
    {
        SetButtons(LocalizationManager.PvPBattleAgain(), offersRest: false);
        ShowEmptyStage();
    }

    private void ShowMatch()
    {
        SetFlag("LastMatchWon", false);
        ResetCompletedAnimationState();
        ShowCompetition(PileMoveDuration);
        TextPrize.IsActive = PanelHandlerTimerMission.IsActive = true;
        PanelHandlerTimerMission.Countdown = currentPvPConfig.CountdownDataMissionEnd;
    }

    private void ShowResult()
    {
        var contest = currentPvPConfig;
        bool isDraw = contest.Status == PlayerPvPStatus.Draw;
        contest.HasProgression = contest.HasCompletion = false;
        SetTitle(isDraw ? LocalizationManager.PvPDraw() : HasWon ? LocalizationManager.PvPWinner() : LocalizationManager.PvPLoser(), true);
        // Without a rematch the plain okay button set by ShowContest remains.
        if (OffersRematch) SetButtons(LocalizationManager.PvPBattleAgain(), offersRest: true);
        (PanelHandlerTimerEvent.IsActive, PanelHandlerTimerEvent.Countdown, TextYourReward.IsActive) =
            (true, contest.CountdownData, HasWon);
        ShowCompetition(isDraw ? PileMoveDuration : PileMoveDurationEnd);
        SetFlag("LastMatchWon", HasWon);
        SetFlag("CompletedAnimationPlayed", true);
        if (!isDraw) PlayEndAnimation(HasWon);
        if (!HasWon) return;
        // ShowContest has already counted the win, so the bar steps back to let the fill be seen.
        // At index 2 of 5 it runs from "2 / 5" and takes the text "3 / 5" only on completion.
        SetMasterBar(contest.MissionIndex);
        ProgressBarMaster.FillTo(ShareOf(contest.MissionIndex + 1), 1).Ease(Ease.Linear)
            .OnComplete(() => SetMasterBar(contest.MissionIndex + 1));
    }

    private void ShowEmptyStage()
    {
        (UIRewardBackgroundMission.IsActive, TextNameOpponent.Value) = (false, "?");
        ProfileImageOpponent.Show(null);
        OpponentChefInfo.DisableAllChefs();
        // Coin race bars start empty and fill with points; the others start full and are worn
        // down.
        foreach (var bar in new[] { ProgressBarPlayer, ProgressBarOpponent }) (bar.Value, bar.Text) = (IsCoinRace ? 0 : 1, "");
        MovePiles(0, 0, PileMoveDuration);
    }

    private void ShowCompetition(float pileSeconds)
    {
        var contest = currentPvPConfig;
        // The goal is at least 1 so that the shares below never divide by zero, and a missing
        // opponent counts as 0 points.
        long goal = Math.Max(1, contest.CurrentPointGoalPvP()), rivalPoints = contest.Opponent?.Points ?? 0;
        (UIRewardBackgroundMission.IsActive, TextMissionAmount.IsActive) = (true, IsCoinRace);
        UIRewardBackgroundMission.SetRewards(contest.CurrentMatch.Rewards);
        bool isMissed = contest.Status is PlayerPvPStatus.FinishedLoser or PlayerPvPStatus.Draw;
        // Also set when the prize is not missed, which clears the grey of an earlier result.
        foreach (var prize in UIRewardBackgroundMission.Items) prize.Figure.IsGray = isMissed;
        if (IsCoinRace) TextMissionAmount.Value = LocalizationManager.PvPGoal(contest.GameType, contest.GetMissionText());
        if (contest.Opponent is { } rival)
        {
            TextNameOpponent.Value = rival.Name;
            ProfileImageOpponent.Show(rival.Image);
            OpponentChefInfo.SetChefSkeletal(rival.Skin, rival.Chef);
        }
        ShowPoints(ProgressBarPlayer, contest.Points, rivalPoints);
        ShowPoints(ProgressBarOpponent, rivalPoints, contest.Points);
        // Piles follow a side's own points in both kinds of contest, even where the bars show what
        // is left.
        MovePiles((float)contest.Points / goal, (float)rivalPoints / goal, pileSeconds);

        // In the arena of power a bar is what the other side's points have left of it.
        void ShowPoints(ProgressBar bar, long own, long other)
        {
            // With a goal of 100, own points 30 and the other's 40, a coin race shows 30 and fills
            // 0.3, while the other kind shows 60 and fills 0.6. Points beyond the goal leave 0,
            // not a negative rest.
            long shown = IsCoinRace ? own : Math.Max(0, goal - other);
            (bar.Value, bar.Text) = ((float)shown / goal, shown.ToPrice());
        }
    }

    private void SetMasterBar(int matchesWon)
    {
        // A fill still running would overwrite the value set next.
        ProgressBarMaster.KillTweens();
        (ProgressBarMaster.Value, ProgressBarMaster.Text) = (ShareOf(matchesWon), $"{matchesWon} / {currentPvPConfig.PVPMissions.Count}");
    }

    private float ShareOf(int matchesWon) => FillShaping.BufferValue((float)matchesWon / currentPvPConfig.PVPMissions.Count, EmptyBar);

    private void ResetCompletedAnimationState() => SetFlag("CompletedAnimationPlayed", false);

    private void SetFlag(string name, bool value) => Game.Preferences.Set(KeyOf(name), value ? 1 : 0);

    /// <summary>
    /// The game type keeps contests apart: type 3 stores "PvP3_LastMatchWon".
    /// </summary>
    private string KeyOf(string name) => $"PvP{currentPvPConfig.GameType}_{name}";
}

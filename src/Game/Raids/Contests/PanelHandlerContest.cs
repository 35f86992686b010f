using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The popup of a contest: the search for an opponent, the match, its result, and the rest before the next match.</summary>
public sealed partial class PanelHandlerContest : PanelHandler
{
    private const float EmptyBar = 0.04f;

    public LocalizationManager LocalizationManager = null!;
    public Table<StringVariable, ContestConfig> ContestConfigs = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public StringVariable FullName = null!, Image = null!;
    public IntVariable ContestGameType = null!;
    public AudioClip DuelOpponentSFX = null!;
    public GameEvent RequestContestConfig = null!, ResponseContestGameConfig = null!, ContestRematch = null!;

    private ContestConfig currentContestConfig = null!;
    private bool isSendingNewContestRequest, isWaitingToCollectPendingRewards;

    private bool IsCoinRace => currentContestConfig.GameType == ContestConfig.CoinRace;
    private bool HasWon => currentContestConfig.IsCurrentRoundFinishedWinner();
    private bool HasPrize => HasWon && PlayerPendingRewards.Has((Trigger)currentContestConfig.RewardTrigger);
    private bool OffersRematch => currentContestConfig.IsCurrentRoundEnded() && !currentContestConfig.IsOnLastMissionAndCompletedChallenge();

    public override void ShowPanel()
    {
        if (PopupTypeID == null || !ContestConfigs.Elements.TryGetValue(PopupTypeID, out var contest)) return;
        currentContestConfig = contest;
        ContestGameType.Value = contest.GameType;
        isSendingNewContestRequest = false;
        if (contest.IsOnLastMissionAndCompletedChallenge() && contest.GetWaitingStatus() && !HasPrize)
        {
            ShowInfo();
            return;
        }
        ShowWhenReady(wait =>
        {
            wait.For(ResponseContestGameConfig, () =>
            {
                if (!contest.IsAvailable) wait.GiveUp();
            });
            RequestContestConfig.Raise();
        }, SetPanelData);
    }

    public void OnButtonClickedClose()
    {
        if (currentContestConfig.IsCurrentRoundEnded()) ForgetPiles();
        Leave(wantsRematch: false);
    }

    /// <summary>Closes the contest's popup as its cross does, which also hands over a prize that the player has won.</summary>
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
        if (!isSendingNewContestRequest) Leave(OffersRematch);
    }

    /// <summary>
    /// Updates the open popup when the server has sent the contest's state: shows the next opponent or the result of the match, or closes
    /// the popup if the contest is over.
    /// </summary>
    [Hears("ResponseContestGameConfig")]
    public void ObserveContestConfigResponse()
    {
        if (CurrentPanelStatus != PanelStatus.Visible || isWaitingToCollectPendingRewards) return;
        if (!currentContestConfig.IsAvailable) HidePanel();
        else if (isSendingNewContestRequest) ShowNextOpponent();
        else if (currentContestConfig.HasUnseenResult) SetPanelData();
    }

    /// <summary>Shows the next opponent after the server has answered. If it has refused to start the match, the search goes on.</summary>
    [Hears("ResponseContestGameStart")]
    public void ObserveResponseContestStart()
    {
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        isSendingNewContestRequest = false;
        ShowNextOpponent();
    }

    [Hears("RewardBatchEnded")]
    public void ObservePendingRewardCollectionStep()
    {
        if (!isWaitingToCollectPendingRewards) return;
        isWaitingToCollectPendingRewards = false;
        if (CurrentPanelStatus != PanelStatus.Visible) return;
        AllOpeningAnimations();
        if (isSendingNewContestRequest) GoOn();
    }

    /// <summary>Leaves the result of the match. A prize is handed over first, with the popup hidden, as it may be a chest.</summary>
    private void Leave(bool wantsRematch)
    {
        isSendingNewContestRequest = wantsRematch;
        gameEndSequence?.Kill();
        HideStunnedStars();
        if (!HasPrize)
        {
            GoOn();
            return;
        }
        (isWaitingToCollectPendingRewards, ContestGameType.Value) = (true, currentContestConfig.GameType);
        if (wantsRematch) AllClosingAnimations();
        else HidePanel();
        PendingRewardsController.CheckPendingRewardsContestEnd();
    }

    private void GoOn()
    {
        ContestGameType.Value = currentContestConfig.GameType;
        if (isSendingNewContestRequest) RequestContestConfig.Raise();
        else HidePanel();
    }

    private void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerContestInfo>().Show(currentContestConfig);

    private void ShowNextOpponent()
    {
        SetPanelData();
        OpponentChefInfo.ShowSmokeBomb();
        if (currentContestConfig.Status == PlayerContestStatus.Playing) AudioSourceHolder.PlaySFX(DuelOpponentSFX);
    }

    private void SetPanelData()
    {
        var contest = currentContestConfig;
        // If the next match has already begun, there is no answer to wait for.
        isSendingNewContestRequest &= contest.Status != PlayerContestStatus.Playing;
        gameEndSequence?.Kill();
        ShowContest();
        if (contest.Status == PlayerContestStatus.Playing) ShowMatch();
        else if (isSendingNewContestRequest || contest.Status == PlayerContestStatus.Waiting) ShowSearch();
        else if (!contest.GetWaitingStatus() || contest.IsOnLastMission()) ShowResult();
        else ShowRest();
        contest.SetWaitingStatus(contest.Status != PlayerContestStatus.Playing);
        starsCanBeEnabled = true;
    }

    /// <summary>Shows the parts that the search, the match, the result and the rest have in common, and hides all others.</summary>
    private void ShowContest()
    {
        var contest = currentContestConfig;
        ReadOnlySpan<SceneObject> others =
        [
            TextSearch, TextNextSpin, TextMissionAmount, TextOnlyRaids, TextYourReward, TextPrize, PanelHandlerTimerMission,
            PanelHandlerTimerEvent,
        ];
        foreach (var part in others) part.IsActive = false;
        foreach (var part in TextsOfResult) ShowAtOnce(part);
        foreach (var heart in hearts) heart.IsActive = !IsCoinRace;
        SetTitle(LocalizationManager.ContestTitle(contest.GameType), isResult: false);
        SetButtons(LocalizationManager.ContestOkay(), offersRest: false);
        ConfirmButton.IsInteractable = !isSendingNewContestRequest;
        (BackgroundImage.Source, TextNamePlayer.Value) = ($"contests/Stage{contest.GameType}", FullName.Value);
        TextLevel.Value = LocalizationManager.ContestLevel($"{contest.MissionIndex + (HasWon && isSendingNewContestRequest ? 2 : 1)}");
        SetMasterBar(contest.MissionIndex + (HasWon ? 1 : 0));
        UIRewardBackgroundGrandPrize.SetRewards(contest.ContestMissions[^1].Rewards);
        ProfileImagePlayer.Show(Image.Value);
        PlayerChefInfo.SetChefSkeletal(ChefSkinPlayer.CurrentSkinId, ChefSkinPlayer.CurrentChefId);
    }

    private void ShowSearch()
    {
        TextSearch.IsActive = true;
        ResetCompletedAnimationState();
        ShowEmptyStage();
        ContestRematch.Raise();
    }

    private void ShowRest()
    {
        SetButtons(LocalizationManager.ContestBattleAgain(), offersRest: false);
        ShowEmptyStage();
    }

    private void ShowMatch()
    {
        SetFlag("LastMatchWon", false);
        ResetCompletedAnimationState();
        ShowCompetition(PileMoveDuration);
        (TextPrize.IsActive, TextOnlyRaids.IsActive) = (true, !IsCoinRace);
        (TextNextSpin.IsActive, PanelHandlerTimerMission.IsActive) = (currentContestConfig.AwaitsSpin, !currentContestConfig.AwaitsSpin);
        PanelHandlerTimerMission.Countdown = currentContestConfig.CountdownDataMissionEnd;
    }

    private void ShowResult()
    {
        var contest = currentContestConfig;
        bool isDraw = contest.Status == PlayerContestStatus.Draw;
        contest.HasProgression = contest.HasCompletion = false;
        SetTitle(isDraw ? LocalizationManager.ContestDraw()
            : HasWon ? LocalizationManager.ContestWinner() : LocalizationManager.ContestLoser(), true);
        if (OffersRematch) SetButtons(LocalizationManager.ContestBattleAgain(), offersRest: true);
        PanelHandlerTimerEvent.IsActive = true;
        PanelHandlerTimerEvent.Countdown = contest.CountdownData;
        TextYourReward.IsActive = HasWon;
        ShowCompetition(isDraw ? PileMoveDuration : PileMoveDurationEnd);
        SetFlag("LastMatchWon", HasWon);
        SetFlag("CompletedAnimationPlayed", true);
        if (!isDraw) PlayEndAnimation(HasWon);
        if (!HasWon) return;
        SetMasterBar(contest.MissionIndex);
        ProgressBarMaster.FillTo(ShareOf(contest.MissionIndex + 1), 1).Ease(Ease.Linear)
            .OnComplete(() => SetMasterBar(contest.MissionIndex + 1));
    }

    private void ShowEmptyStage()
    {
        (UIRewardBackgroundMission.IsActive, TextNameOpponent.Value) = (false, "?");
        ProfileImageOpponent.Show(null);
        OpponentChefInfo.DisableAllChefs();
        foreach (var bar in new[] { ProgressBarPlayer, ProgressBarOpponent }) SetBar(bar, IsCoinRace ? 0 : 1, "");
        MovePiles(0, 0, PileMoveDuration);
    }

    private void ShowCompetition(float pileSeconds)
    {
        var contest = currentContestConfig;
        long goal = Math.Max(1, contest.CurrentPointGoalContest()), rivalPoints = contest.Opponent?.Points ?? 0;
        (UIRewardBackgroundMission.IsActive, TextMissionAmount.IsActive) = (true, IsCoinRace);
        UIRewardBackgroundMission.SetRewards(contest.CurrentMatch.Rewards);
        SetPrizeMissed(contest.Status == PlayerContestStatus.Draw);
        TextMissionAmount.Value = contest.Status == PlayerContestStatus.Playing
            ? LocalizationManager.ContestGoal(contest.GameType, contest.GetMissionText())
            : LocalizationManager.ContestResultGoal(contest.GetMissionText());
        if (contest.Opponent is { } rival)
        {
            TextNameOpponent.Value = rival.Name;
            ProfileImageOpponent.Show(rival.Image);
            OpponentChefInfo.SetChefSkeletal(rival.Skin, rival.Chef);
        }
        ShowPoints(ProgressBarPlayer, contest.Points, rivalPoints);
        ShowPoints(ProgressBarOpponent, rivalPoints, contest.Points);
        MovePiles((float)contest.Points / goal, (float)rivalPoints / goal, pileSeconds);

        // In the arena of power, a bar shows how much of the goal the other player's points have left.
        void ShowPoints(ProgressBar bar, long own, long other)
        {
            long shown = IsCoinRace ? own : Math.Max(0, goal - other);
            SetBar(bar, (float)shown / goal, shown.ToPrice());
        }
    }

    private void SetPrizeMissed(bool isMissed)
    {
        foreach (var prize in UIRewardBackgroundMission.Items) prize.Figure.IsGray = isMissed;
    }

    private static void SetBar(ProgressBar bar, float value, string text)
    {
        bar.KillTweens();
        bar.Label.KillTweens();
        (bar.Value, bar.Text) = (value, text);
    }

    private void SetMasterBar(int matchesWon)
    {
        ProgressBarMaster.KillTweens();
        (ProgressBarMaster.Value, ProgressBarMaster.Text) = (ShareOf(matchesWon), $"{matchesWon} / {currentContestConfig.ContestMissions.Count}");
    }

    private float ShareOf(int matchesWon) => FillShaping.BufferValue((float)matchesWon / currentContestConfig.ContestMissions.Count, EmptyBar);

    private void ResetCompletedAnimationState() => SetFlag("CompletedAnimationPlayed", false);

    private void SetFlag(string name, bool value) => Game.Preferences.Set(KeyOf(name), value ? 1 : 0);

    private string KeyOf(string name) => $"PvP{currentContestConfig.GameType}_{name}";
}

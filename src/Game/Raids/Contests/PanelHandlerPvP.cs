using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// A contest as a duel of two chefs: the search for an opponent, the match, its result, and the rest before the next.
public sealed partial class PanelHandlerPvP : PanelHandler
{
    private const float PileMoveDuration = 0.66f, PileMoveDurationEnd = 2, EmptyBar = 0.04f;

    public LocalizationManager LocalizationManager = null!;
    public Table<StringVariable, PvPConfig> PvPConfigs = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public StringVariable FullName = null!, Image = null!;
    public IntVariable PvPGameType = null!;
    public AudioClip WinPopupSFX = null!;
    public GameEvent RequestPvPConfig = null!, ResponsePvPGameConfig = null!, PvPRematchRequested = null!;

    private PvPConfig contest = null!;
    private bool isSendingNewPvPRequest, isWaitingToCollectPendingRewards;
    private Sequence? gameEndSequence;

    private bool IsCoinRace => contest.GameType == PvPConfig.CoinRace;
    private bool HasWon => contest.Status == PlayerPvPStatus.FinishedWinner;
    private bool HasPrize => HasWon && PlayerPendingRewards.Has((EnumVariablesRewardTriggers.Enums)contest.RewardTrigger);
    private bool OffersRematch => contest.IsCurrentRoundEnded() && !contest.IsOnLastMissionAndCompletedChallenge();

    public override void ShowPanel()
    {
        if (PopupTypeID == null || !PvPConfigs.Elements.TryGetValue(PopupTypeID, out var asked)) return;
        (contest, PvPGameType.Value, isSendingNewPvPRequest) = (asked, asked.GameType, false);
        if (contest.IsOnLastMissionAndCompletedChallenge() && contest.GetWaitingStatus() && !HasPrize)
        {
            ShowInfo();
            return;
        }
        ShowWhenReady(wait =>
        {
            wait.For(ResponsePvPGameConfig, () =>
            {
                if (!contest.IsAvailable) wait.GiveUp();
            });
            RequestPvPConfig.Raise();
        }, SetPanelData);
    }

    public void OnButtonClickedClose() => Leave(wantsRematch: false);

    public void OnButtonClickedConfirm()
    {
        if (!isSendingNewPvPRequest) Leave(OffersRematch);
    }

    /// A match may be decided, or the contest end, while the player watches.
    [Hears("ResponsePvPGameConfig")]
    public void ObservePvPConfigResponse()
    {
        if (!IsVisible || isWaitingToCollectPendingRewards) return;
        if (!contest.IsAvailable) HidePanel();
        else if (contest.IsCurrentRoundEnded() && !contest.GetWaitingStatus()) SetPanelData();
    }

    /// A start that was refused ends the search too.
    [Hears("ResponsePvPGameStart")]
    public void ObserveResponsePvPStart()
    {
        if (!IsVisible) return;
        isSendingNewPvPRequest = false;
        if (contest.Status == PlayerPvPStatus.Waiting) HidePanel();
        else SetPanelData();
        opponent.Bump();
    }

    [Hears("PendingRewardCollectionQueueSteppedForCurrentSO")]
    public void ObservePendingRewardCollectionStep()
    {
        if (!isWaitingToCollectPendingRewards) return;
        isWaitingToCollectPendingRewards = false;
        if (isSendingNewPvPRequest) AllOpeningAnimations();
        GoOn();
    }

    /// The prize comes first. The popup steps aside for it, as it may be a chest.
    private void Leave(bool wantsRematch)
    {
        isSendingNewPvPRequest = wantsRematch;
        if (!HasPrize)
        {
            GoOn();
            return;
        }
        (isWaitingToCollectPendingRewards, PvPGameType.Value) = (true, contest.GameType);
        if (wantsRematch) AllClosingAnimations();
        else HidePanel();
        PendingRewardsController.CheckPendingRewardsPvPEnd();
    }

    private void ShowInfo() => IDToInstantiatorDictionary.Get<PanelHandlerPvPInfo>().Show(contest);

    private void GoOn()
    {
        if (isSendingNewPvPRequest) SetPanelData();
        else if (IsVisible) HidePanel();
    }

    private void SetPanelData()
    {
        gameEndSequence?.Kill();
        bool isSearching = isSendingNewPvPRequest || contest.Status == PlayerPvPStatus.Waiting;
        bool isResult = !isSearching && contest.IsCurrentRoundEnded() && (!contest.GetWaitingStatus() || contest.IsOnLastMission());
        bool isPlaying = !isSearching && contest.Status == PlayerPvPStatus.Playing;
        ShowContest(isSearching, isPlaying);
        contest.SetWaitingStatus(!isPlaying);
        if (isPlaying || isResult) ShowMatch(isResult ? PileMoveDurationEnd : PileMoveDuration);
        else ShowEmptyStage();
        if (isResult) ShowResult();
        if (isSearching) PvPRematchRequested.Raise();
    }

    private void ShowContest(bool isSearching, bool isPlaying)
    {
        int done = contest.MissionIndex + (HasWon ? 1 : 0);
        (frame.Title, stage.Source) = (LocalizationManager.PvPTitle(contest.GameType), $"contests/Stage{contest.GameType}");
        (masterBar.Value, masterBar.Text) =
            (FillShaping.BufferValue((float)done / contest.Missions.Count, EmptyBar), $"{done} / {contest.Missions.Count}");
        grandPrize.SetRewards(contest.PrizeOf(contest.Missions.Count - 1));
        levelText.Value = LocalizationManager.PvPLevel($"{contest.MissionIndex + (HasWon && isSearching ? 2 : 1)}");
        goalText.Value = isSearching
            ? LocalizationManager.PvPSearch() : LocalizationManager.PvPGoal(contest.GameType, contest.CurrentPointGoalPvP().ToKMB());
        (timer.IsActive, timer.Countdown) = (isPlaying, contest.CountdownDataMissionEnd);
        confirm.Text = OffersRematch && !isSearching ? LocalizationManager.PvPBattleAgain() : LocalizationManager.PvPOkay();
        confirm.IsInteractable = !isSendingNewPvPRequest;
        player.Show(FullName.Value, Image.Value, ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);
    }

    private void ShowEmptyStage()
    {
        prize.IsActive = false;
        opponent.ShowNobody();
        foreach (var side in new[] { player, opponent })
        {
            side.SetBar(IsCoinRace ? 0 : 1, "");
            side.MovePile(0, PileMoveDuration);
        }
    }

    private void ShowMatch(float pileSeconds)
    {
        prize.IsActive = true;
        prize.SetRewards(contest.PrizeOf(contest.MissionIndex));
        if (contest.Opponent is { } rival) opponent.Show(rival.Name, rival.Image, rival.Chef, rival.Skin);
        long goal = Math.Max(1, contest.CurrentPointGoalPvP()), rivalPoints = contest.Opponent?.Points ?? 0;
        ShowPoints(player, contest.Points, rivalPoints);
        ShowPoints(opponent, rivalPoints, contest.Points);

        // In the arena of power a bar is what the other side's points have left of it.
        void ShowPoints(PvPSide side, long own, long other)
        {
            long shown = IsCoinRace ? own : Math.Max(0, goal - other);
            side.SetBar((float)shown / goal, shown.ToPrice());
            side.MovePile((float)own / goal, pileSeconds);
        }
    }

    private void ShowResult()
    {
        contest.HasProgression = contest.HasCompletion = false;
        bool isDraw = contest.Status == PlayerPvPStatus.Draw;
        frame.Title = isDraw ? LocalizationManager.PvPDraw() : HasWon ? LocalizationManager.PvPWinner() : LocalizationManager.PvPLoser();
        if (isDraw) return;
        var (winner, loser) = HasWon ? (player, opponent) : (opponent, player);
        if (IsCoinRace) Array.ForEach([winner, loser], static side => side.Play("CoinRaceBalance"));
        gameEndSequence = NewSequence().Call(PileMoveDurationEnd, () =>
        {
            winner.Play(IsCoinRace ? "CoinRaceWin" : "ArenaWin");
            loser.Play(IsCoinRace ? "CoinRaceLose" : "ArenaLose");
            if (!IsCoinRace) loser.StrikeWithLightning();
            if (HasWon) AudioSourceHolder.PlaySFX(WinPopupSFX);
        });
        if (!HasWon) return;
        float reached = masterBar.Value;
        masterBar.Value = FillShaping.BufferValue((float)contest.MissionIndex / contest.Missions.Count, EmptyBar);
        masterBar.FillTo(reached, 1);
    }
}

using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

/// <summary>
/// Tests in which order events show their progress after a spin. The tests themselves answer each step, in
/// place of the server and of the progress bars.
/// </summary>
public sealed class AfterSpinTests : IDisposable
{
    private const string Done = "LiveEventStateMachineLiveOpsProgressionCompleted";

    private readonly TestGame game = new();
    private readonly List<string> heard;

    public AfterSpinTests()
    {
        game.Asset<IntVariable>("PlayerLevel").Value = 12;
        game.Asset<StateVariableHolder>("CurrentGameState").Value = game.Asset<EnumVariable>("GameStateCore");
        game.Put(new LiveEventStateMachine());
        heard = game.Hear(
            Done, "PlayLiveEventParticleAnimation", "CheckLiveEventPendingReward", "RequestLiveEventConfig", "RequestPlayerState",
            "PlayTournamentEventProgressBarAnimation", "CheckTournamentEventMilestonePendingRewards", "RequestTournamentConfig",
            "PlayTeamTournamentEventParticleAnimation", "OpenOldTournamentLeaderboard", "CheckTournamentEndPendingRewards",
            "OpenPanel", "RequestContestStart");
    }

    private LiveEventConfig LiveEvent => game.Asset<LiveEventConfig>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void WithoutProgressTheChainEndsAtOnceAndAllocatesNothing()
    {
        var outcome = game.Asset<Bistro.Engine.GameEvent>("SpinResultCoin.ResultEvent");
        outcome.Raise();
        long before = GC.GetAllocatedBytesForCurrentThread();
        outcome.Raise();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Expect(Done, Done);
    }

    [Fact]
    public void AfterARaidEachFeatureHasItsTurn()
    {
        Config[] all =
            [LiveEvent, game.Asset<TournamentConfig>(), game.Asset<TeamTournamentConfig>()];
        foreach (var config in all) config.IsAvailable = config.HasProgression = true;

        After("SpinResultHeist.ResultEvent");
        After("CurtainExitTransitionAnimationEnd", "PlayLiveEventParticleAnimation");
        After("AnimationEndLiveEventProgressBar");
        After("AnimationEndLiveEventParticle", "CheckLiveEventPendingReward", "PlayTournamentEventProgressBarAnimation");
        After("AnimationEndTournamentEventParticle");
        After("UIProgressBarFilled", "CheckTournamentEventMilestonePendingRewards", "PlayTeamTournamentEventParticleAnimation");
        Assert.True(game.IsLocked);
        After("AnimationEndTeamTournamentEventParticle", Done);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AnEventThatEndsInASpinIsAskedForAfterIt()
    {
        After("SpinStartEvent");
        After("LiveEventCountdownEnded");
        After("SpinPhaseEnd");
        After("SpinResultNoReward.ResultEvent", Done, "RequestLiveEventConfig");
    }

    [Fact]
    public void AnEventThatEndsAfterItsStepIsAskedForAtTheEndOfTheChain()
    {
        var tournament = game.Asset<TournamentConfig>();
        tournament.IsAvailable = tournament.HasProgression = true;
        After("SpinResultCoin.ResultEvent", "PlayTournamentEventProgressBarAnimation");
        After("LiveEventCountdownEnded");
        After("AnimationEndTournamentEventParticle");
        After("UIProgressBarFilled", "CheckTournamentEventMilestonePendingRewards", Done, "RequestLiveEventConfig");
    }

    [Fact]
    public void WithoutAWordOfTheEventTheChainRunsAllTheSame()
    {
        LiveEvent.HasProgression = true;
        After("SpinResultEvent.ResultEvent", "RequestLiveEventConfig");
        game.Advance(10);
        Expect("CheckLiveEventPendingReward", Done);
        After("ResponseConfigLiveEvent");
    }

    [Fact]
    public void AnEndedTournamentIsPolledShownAndCollected()
    {
        After("PopupPriorityQueueManagerEnded");
        After("TournamentCountdownEnded", "RequestTournamentConfig");
        game.Advance(20);
        Expect([.. Enumerable.Repeat("RequestPlayerState", 5)]);

        AddPending(Trigger.TournamentEndReward);
        After("ResponsePlayerState", "OpenOldTournamentLeaderboard");
        After("ResponsePlayerState");
        game.Asset<PendingRewards>("PlayerPendingRewards").List.Clear();
        After("OnClosedTournament", "CheckTournamentEndPendingRewards");
    }

    [Fact]
    public void AContestIsStartedAndItsResultEndsTheChain()
    {
        var contest = game.Asset<ContestConfig>("CoinRaceConfig");
        (contest.IsAvailable, contest.GameType, contest.RewardTrigger) = (true, 1, (int)Trigger.ContestReward);
        game.Asset<Table<StringVariable, ContestConfig>>("ContestConfigs").Elements.Clear();
        game.Asset<Table<StringVariable, ContestConfig>>("ContestConfigs").Elements[game.Asset<StringVariable>("ID_Popup_Contest")] = contest;
        After("PopupPriorityQueueManagerEnded");
        game.Advance(9);
        Expect("RequestContestStart");

        (contest.Status, contest.HasCompletion) = (PlayerContestStatus.Playing, true);
        AddPending(Trigger.ContestReward);
        After("SpinResultCoin.ResultEvent", "OpenPanel", Done);
        Assert.False(game.IsLocked || contest.HasCompletion);
    }

    private void AddPending(Trigger trigger) => game.Asset<PendingRewards>("PlayerPendingRewards").List.Add(new("id", (int)trigger, []));

    private void After(string raised, params string[] expected)
    {
        game.Raise(raised);
        game.Advance(1.5);
        Expect(expected);
    }

    private void Expect(params string[] expected)
    {
        Assert.Equal(expected, heard);
        heard.Clear();
    }
}

using Bistro.Game.Analytics;

namespace Bistro.Game.MiniGames;

/// <summary>Reports the start, the picks and the end of the pearl game or the treasure game.</summary>
public abstract class PhaseGameAnalytics(string gameName, string tokenReward) : MiniGameAnalytics(gameName)
{
    protected abstract PhaseGameConfig Config { get; }
    protected abstract int Tokens { get; }

    /// <summary>How far the player is in the game, as the reports of its start and its picks say it.</summary>
    protected virtual (string Name, EventValue Value) RunningProgress => Progress(Phase, Limit);

    /// <summary>Additional data for the report of a pick, which only one of the two games has.</summary>
    protected virtual IEnumerable<(string Name, EventValue Value)> StepDetails => [];

    protected int Phase => Config.CurrentPhase;
    protected int Limit => Config.TotalPhaseCount;

    public void Started()
    {
        Remember(Phase, Limit);
        SendStarted(Phase, Limit, RunningProgress, Tokens);
    }

    public void Step(bool isPhaseWon, bool isTokenReward)
    {
        Remember(Phase, Limit);
        var found = Config.SelectedShellReward;
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", Limit), ("mission_index", Phase), RunningProgress, .. StepDetails,
            ("token", Tokens), ("is_success", isPhaseWon ? 1 : 0), .. Pending(Config.RewardDataInventory),
            ("reward_energy", found.GetEnergyReward()), ("reward_coin", found.GetCoinReward()),
            ("reward_chest", found.GetChestRewards().Count), (tokenReward, isTokenReward ? found.ContainedRewards[0].Value : 0),
        ]);
    }

    public void End(bool isCompleted)
    {
        Remember(Phase, Limit);
        SendEnd(isCompleted ? Phase + 1 : Phase, Limit, Progress(Phase, Limit), Tokens);
    }
}

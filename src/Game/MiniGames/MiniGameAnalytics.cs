using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// What all mini-games report alike: a start, steps and an end. Each game derives one class and fills in its own figures.
/// </summary>
public abstract class MiniGameAnalytics(string gameName) : AnalyticsEvents
{
    /// <summary>Shared by all games, and new with every start.</summary>
    public StringVariable MiniGameSessionId = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    protected (string Name, EventValue Value) GameName => ("name", gameName);
    protected (string Name, EventValue Value) Session => ("session_id", MiniGameSessionId.Value);

    /// <summary>Notes where the player stands in the game that he touched last. Call it before every start, step and end.</summary>
    protected void Remember(int mission, int limit) =>
        Guard(() => AnalyticsManager.SetMiniGameDataToLocal(gameName, mission, (float)mission / limit, limit));

    /// <summary>The same for a game that has no missions yet.</summary>
    protected void RememberStart() => Guard(() => AnalyticsManager.SetMiniGameDataToLocal(gameName, -1, -1, -1));

    protected void NewSession() => MiniGameSessionId.Value = Guid.NewGuid().ToString();

    /// <summary>The progress comes with its name, since one game reports a "wheel_level" in its place.</summary>
    protected void SendStarted(int mission, int limit, (string Name, EventValue Value) progress, long tokens = 0)
    {
        NewSession();
        Send("mini_game_started", () => [GameName, ("mission_start", mission), ("mission_limit", limit), progress, .. Standing(tokens)]);
    }

    protected void SendStep(Func<(string Name, EventValue Value)[]> parameters) => Send("mini_game_step", parameters);

    protected void SendEnd(int mission, int limit, (string Name, EventValue Value) progress, long tokens = 0) =>
        Send("mini_game_end", () => [GameName, ("mission_limit", limit), ("mission_end", mission), progress, .. Standing(tokens)]);

    /// <summary>A failed step was bought back, with a "coin" or an "ad".</summary>
    protected void SendPaidBy(string type, long price, int mission, int limit, RewardData atStake) => Send("paid_by", () =>
    [
        Session, Level, ("trigger", "mini_game"), GameName, ("type", type), ("required_coin", price), ("mission_limit", limit),
        ("mission_index", mission), ("pending_energy_reward", atStake.GetEnergyReward()), ("pending_coin_reward", atStake.GetCoinReward()),
        ("pending_chest_reward", atStake.GetChestRewards().Count),
    ]);

    /// <summary>How a step describes a bundle.</summary>
    protected static (string Name, EventValue Value)[] Pending(RewardData bundle) =>
    [
        ("pending_reward_energy", bundle.GetTotalEnergyReward()), ("pending_reward_coin", bundle.GetTotalCoinReward()),
        ("pending_reward_chest", bundle.GetChestRewards().Count),
    ];

    /// <summary>The progress as a fraction, in single precision.</summary>
    protected static (string Name, EventValue Value) Progress(long done, long limit) => ("progress", (double)((float)done / limit));

    /// <summary>The progress in whole numbers: 0 until the game is through.</summary>
    protected static (string Name, EventValue Value) WholeProgress(int mission, int limit) =>
        ("progress", limit == 0 ? 0 : mission / limit);

    private (string Name, EventValue Value)[] Standing(long tokens) =>
        [("token", tokens), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level, Session];
}

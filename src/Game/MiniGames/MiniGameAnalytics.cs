using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The base of what mini-games report: a start, steps and an end. Each game has a class of its own that adds its data.</summary>
public abstract class MiniGameAnalytics(string gameName) : AnalyticsEvents
{
    /// <summary>The id of the current game. All mini-games share this variable, and each start sets a new id.</summary>
    public StringVariable MiniGameSessionId = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    protected (string Name, EventValue Value) GameName => ("name", gameName);
    protected (string Name, EventValue Value) Session => ("session_id", MiniGameSessionId.Value);

    /// <summary>Stores how far the player is in this mini-game. Call this before you report a start, a step or an end.</summary>
    protected void Remember(int mission, int limit) =>
        Guard(() => AnalyticsManager.SetMiniGameDataToLocal(gameName, mission, (float)mission / limit, limit));

    /// <summary>Stores that the player has started this mini-game, and that he has no progress in it yet.</summary>
    protected void RememberStart() => Guard(() => AnalyticsManager.SetMiniGameDataToLocal(gameName, -1, -1, -1));

    protected void NewSession() => MiniGameSessionId.Value = Guid.NewGuid().ToString();

    /// <summary>Reports the start of a mini-game. The progress has its own name, because one game calls it "wheel_level".</summary>
    protected void SendStarted(int mission, int limit, (string Name, EventValue Value) progress, long tokens = 0)
    {
        NewSession();
        Send("mini_game_started", () => [GameName, ("mission_start", mission), ("mission_limit", limit), progress, .. Standing(tokens)]);
    }

    protected void SendStep(Func<(string Name, EventValue Value)[]> parameters) => Send("mini_game_step", parameters);

    protected void SendEnd(int mission, int limit, (string Name, EventValue Value) progress, long tokens = 0) =>
        Send("mini_game_end", () => [GameName, ("mission_limit", limit), ("mission_end", mission), progress, .. Standing(tokens)]);

    /// <summary>Reports that the player paid to go on after he had lost. The type is "coin" or "ad".</summary>
    protected void SendPaidBy(string type, long price, int mission, int limit, RewardData atStake) => Send("paid_by", () =>
    [
        Session, Level, ("trigger", "mini_game"), GameName, ("type", type), ("required_coin", price), ("mission_limit", limit),
        ("mission_index", mission), ("pending_energy_reward", atStake.GetEnergyReward()), ("pending_coin_reward", atStake.GetCoinReward()),
        ("pending_chest_reward", atStake.GetChestRewards().Count),
    ]);

    /// <summary>Returns the parameters that describe the rewards won so far, for the report of a step in a mini-game.</summary>
    protected static (string Name, EventValue Value)[] Pending(RewardData bundle) =>
    [
        ("pending_reward_energy", bundle.GetTotalEnergyReward()), ("pending_reward_coin", bundle.GetTotalCoinReward()),
        ("pending_reward_chest", bundle.GetChestRewards().Count),
    ];

    /// <summary>Returns the player's progress in a mini-game as a fraction, for reports.</summary>
    protected static (string Name, EventValue Value) Progress(long done, long limit) => ("progress", (double)((float)done / limit));

    /// <summary>Returns the progress in a mini-game as a whole number, for reports: 1 when the game is completed, and 0 before.</summary>
    protected static (string Name, EventValue Value) WholeProgress(int mission, int limit) =>
        ("progress", limit == 0 ? 0 : mission / limit);

    private (string Name, EventValue Value)[] Standing(long tokens) =>
        [("token", tokens), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level, Session];
}

/*
 * Reports the start, steps and end of a friends wheel game, with values read from
 * FriendsWheelConfig. The config must therefore be up to date before a report is made. Each method
 * calls Begin first, so that the new session is in place for the values it sends.
 */
namespace Bistro.Game.MiniGames;

/// <summary>Reports what happens on the friends wheel. Each of these reports gets a session id of its own.</summary>
public sealed class FriendsWheelAnalytics() : MiniGameAnalytics("collectWithFriends")
{
    public FriendsWheelConfig FriendsWheelConfig = null!;

    private FriendsWheelConfig Wheel => FriendsWheelConfig;

    public void FriendsWheelStart()
    {
        Begin();
        Send("mini_game_started", () =>
            [GameName, ("mission_limit", Wheel.CurrentLimit), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level, Session]);
    }

    public void FriendsWheelStep()
    {
        Begin();
        // Any stop that isn't at a friend is reported as "hammer", including an index outside the
        // cells.
        SendStep(() =>
        [
            GameName, ("mission_index", Wheel.CurrentSpin), ("mission_limit", Wheel.CurrentLimit),
            ("result", Wheel.IsFriendSelected ? "friend" : "hammer"), ("pending_reward_coin", Wheel.CurrentCoin), Level, Session,
        ]);
    }

    public void FriendsWheelEnd()
    {
        Begin();
        // The chest reward is the value of the first prize, and 0 if the bar isn't full or there
        // is no prize.
        Send("mini_game_end", () =>
        [
            GameName, ("mission_end", Wheel.CurrentSpin), ("mission_limit", Wheel.CurrentLimit), ("coin_reward", Wheel.CurrentCoin),
            ("chest_reward", Wheel is { IsBarFull: true, MultiplierRewardData.ContainedRewards: [var prize, ..] } ? prize.Value : 0),
            ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level, Session,
        ]);
    }

    private void Begin()
    {
        Remember(Wheel.CurrentSpin, Wheel.Cells.Count);
        NewSession();
    }
}

/*
 * Sends one "reward_collected" event for each bundle waiting in
 * PendingRewardsToBeCollectedForAnalytics. RewardCollected builds the event from three sources:
 * the contents of the bundle, the coin and energy variables, and details that depend on what
 * triggered the reward. It only reads the list and never empties it, so the bundles must still be
 * there when it is called.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Reports every bundle of rewards that the player collects.</summary>
public sealed class RewardAnalytics : AnalyticsEvents
{
    public PendingRewards PendingRewardsToBeCollectedForAnalytics = null!;
    public BoolVariable IsTutorialActive = null!;
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;
    public StringVariable MiniGameSessionId = null!;
    public LiveEventConfig LiveEventConfig = null!;
    public BoosterConfig BoosterConfigEventBlast = null!;
    public TournamentConfig TournamentConfig = null!;

    public void RewardCollected()
    {
        if (IsTutorialActive.Value) return;
        foreach (var bundle in PendingRewardsToBeCollectedForAnalytics.List)
        {
            // A bundle without a trigger becomes -1, which matches no case in Occasion, so it is
            // reported without occasion fields.
            var trigger = (Trigger)(bundle.RewardTrigger ?? -1);
            Send("reward_collected", () =>
            [
                ("reward_trigger", $"{trigger}"), .. Contents(bundle.ContainedRewards),
                ("previous_coin", PlayerCoin.PreviousValue), ("coin", PlayerCoin.Value),
                ("previous_energy", PlayerEnergy.PreviousValue), ("energy", PlayerEnergy.Value),
                Level, ("mini_game_session_id", MiniGameSessionId.Value), .. Occasion(trigger),
            ]);
        }
    }

    /// <summary>
    /// Adds up rewards of the same name but lists chests one by one. Coin 100, coin 50, chest 3 and
    /// chest 5 give coin_reward 150 and chests "[3,5]".
    /// </summary>
    private static IEnumerable<(string, EventValue)> Contents(List<RewardDataObject> items)
    {
        // The test looks for "chest" anywhere in the name, so "chest_pinata" counts too. A missing
        // name counts as no chest.
        var byIsChest = items.ToLookup(static item => item.Name?.Contains("chest") == true);
        foreach (var alike in byIsChest[false].GroupBy(static item => item.Name))
            yield return ($"{alike.Key}_reward", alike.Sum(static item => item.Value));
        if (byIsChest.Contains(true)) yield return ("chests", $"[{string.Join(',', byIsChest[true].Select(static chest => chest.Value))}]");
    }

    private (string, EventValue)[] Occasion(Trigger trigger) => trigger switch
    {
        Trigger.EventReward =>
            [("live_event_id", LiveEventConfig.ConfigId), ("booster_event", BoosterConfigEventBlast.IsAvailable ? 1 : 0)],
        Trigger.TournamentMilestone => [("tournament_id", TournamentConfig.ConfigId), ("tournament_room_id", TournamentConfig.RoomId)],
        Trigger.CardDeckComplete => [("deck_name", Game.Preferences.Get(CardNews.CompletedDeckKey, $"{Game.Random.Next(1, 20):000}"))],
        _ => [],
    };
}

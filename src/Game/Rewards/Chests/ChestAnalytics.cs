/*
 * Reports an opened chest with its rewards and the cards that came with it. ChestCollected joins
 * the chest's own values with those from CardParameters, which uses Describe to turn each card
 * into one named value.
 */
using System.Text.Json;
using Bistro.Game.Analytics;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

public sealed class ChestAnalytics : AnalyticsEvents
{
    public IntVariable PlayerTotalElo = null!;
    public StringVariable MiniGameSessionId = null!;
    public BoosterConfig BoosterConfigCardsBoom = null!;

    public void ChestCollected(ChestData chest, CardRewards cards) => Send("chest_collected", () =>
    [
        ("reward_trigger", $"{(Trigger)chest.RewardTrigger}"), ("chest_type", chest.SkinId), Level,
        .. chest.ContainedRewards.Select(reward => ($"{reward.Name}_reward", (EventValue)reward.Value)),
        ("card_count", cards.CardRewardsList.Count),
        .. CardParameters(cards.CardRewardsList),
    ]);

    /// <summary>
    /// Without cards the list is empty, so the Elo, mini-game session and booster values are left
    /// out as well.
    /// </summary>
    private (string, EventValue)[] CardParameters(List<CardData> cards) => cards.Count == 0 ? [] :
    [
        .. cards.Select(Describe), ("total_elo", PlayerTotalElo.Value),
        ("mini_game_session_id", MiniGameSessionId.Value), ("booster", BoosterConfigCardsBoom.IsAvailable),
    ];

    /// <summary>
    /// The place is the card's index in the whole list, jokers included. A card, a joker and a card
    /// give "card_0", "joker" and "card_2".
    /// </summary>
    private static (string, EventValue) Describe(CardData card, int place) => card.IsJoker
        ? ("joker", (EventValue)1)
        : ($"card_{place}",
            JsonSerializer.Serialize(new { DeckId = $"{card.NumberDeck}", CardId = $"{card.NumberCard}", card.Type, card.IsNew }));
}

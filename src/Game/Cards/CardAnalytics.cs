/*
 * Reports the use of jokers and the sending and receiving of cards, each method passing Send an
 * event name and a function that builds its parameters.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

public sealed class CardAnalytics : AnalyticsEvents
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    public void JokerCardUsed(bool isDeckCompleted) => Send("joker_card_used", () =>
        [("isDeckCompleted", isDeckCompleted), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level]);

    public void SendCard(int tradesLeft) => Send("send_card", () => [Level, ("trades_left", (double)tradesLeft)]);

    /// <summary>
    /// Newness is sent as 1 or 0, and the card's type as its number.
    /// </summary>
    public void ReceiveCard(CollectedCardDto card, string senderId) => Send("receive_card", () =>
        [Level, ("card_id", card.Name), ("is_new", card.IsNew ? 1 : 0), ("type", (int)card.Type), ("sender_id", senderId)]);
}

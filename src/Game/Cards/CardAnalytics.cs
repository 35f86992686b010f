using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.Cards;

public sealed class CardAnalytics : AnalyticsEvents
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerEnergy = null!;

    public void JokerCardUsed(bool isDeckCompleted) => Send("joker_card_used", () =>
        [("isDeckCompleted", isDeckCompleted), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value), Level]);
}

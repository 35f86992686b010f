using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Cards;

/// <summary>The rules of the star shop, in which the stars of spare cards buy chests.</summary>
public static class StarShop
{
    /// <summary>The chests of the star shop with their prices in stars, in the order of their tiers, which begin with 1.</summary>
    private static readonly (int Stars, int Chest, int FromLevel)[] Tiers =
        [(30, ChestTypes.Deluxe, OpensAt.Cards), (80, ChestTypes.Magical, OpensAt.Cards), (200, ChestTypes.Onyx, 10)];

    public static void Register(Rulebook rules) => rules.Post<RequestExtraCardUse>("cards/star-shop/use", 1, Buy);

    public static List<CardStarRewardConfigDto> Describe(Turn turn) =>
    [
        .. Tiers.Select((offer, i) => new CardStarRewardConfigDto
        {
            IsAvailable = turn.Level >= offer.FromLevel, Tier = i + 1, Star = offer.Stars, Rewards = [new("chest", offer.Chest)],
        }),
    ];

    private static UseCardExtraStarsResponse Buy(Turn turn, RequestExtraCardUse request)
    {
        var record = turn.Player.Cards;
        if (Describe(turn).Find(offer => offer.Tier == request.Tier) is { IsAvailable: true } offer && record.ExtraStars >= offer.Star)
        {
            record.ExtraStars -= offer.Star;
            PendingRewards.Grant(turn, Trigger.CardExtraStars, offer.Rewards);
        }
        return new() { Cards = CardCollections.Describe(turn), State = States.Of(turn) };
    }
}

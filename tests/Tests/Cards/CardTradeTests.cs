using Bistro.GameServer.Cards;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

/// The server's rules for jokers, the star shop and gifts.
public sealed class CardTradeTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 6 });

    public void Dispose() => player.Dispose();

    [Fact]
    public void AJokerBecomesOneMissingCardThatIsOpen()
    {
        player.Act(turn => CardGame.Give(turn, 101, 0));

        string?[] wishes = ["1_1", "4_1", "21_1", "1_0", "joker", null, "2_9", "1_2"];

        Assert.Equal(["2_9"], wishes.Where(card =>
            player.Post<SpendJokerCardResponse>("cards/joker/use", 1, new RequestSpendJokerCard { Card = card }).IsSuccess));
    }

    [Theory]
    [InlineData(1, 30, 0)]
    [InlineData(1, 29, 29)]
    [InlineData(3, 500, 500)]
    [InlineData(4, 500, 500)]
    public void TheStarShopTakesItsPriceOnceAndOnlyForWhatIsOnSale(int tier, int stars, int starsLeft)
    {
        player.Act(turn => turn.Player.Cards.ExtraStars = stars);

        Buy();
        var repeated = Buy();

        Assert.Equal(starsLeft, repeated.Cards!.Player!.TotalCardExtraStars);
        Assert.Equal(stars == starsLeft ? 0 : 1, player.State.PendingRewards!.Count);

        UseCardExtraStarsResponse Buy() =>
            player.Post<UseCardExtraStarsResponse>("cards/star-shop/use", 1, new RequestExtraCardUse { Tier = tier }, requestId: "once");
    }
}

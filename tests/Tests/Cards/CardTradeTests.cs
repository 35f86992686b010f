using Bistro.GameServer.Cards;
using Bistro.GameServer.Social;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

/// <summary>Tests the server's rules for jokers, for the shop that takes stars of spare cards, and for cards as gifts.</summary>
public sealed class CardTradeTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 6 });

    private PlayerGiftsConfig Gifts => player.Get<PlayerGiftsConfig>("gifts", 1);

    public void Dispose() => player.Dispose();

    [Fact]
    public void AJokerBecomesOneMissingCardThatIsOpen()
    {
        player.Act(turn => CardGame.Give(turn, 101, 0));

        string?[] wishes = ["1_1", "4_1", "21_1", "1_0", "joker", null, "2_9", "1_2"];

        Assert.Equal(["2_9"], wishes.Where(card =>
            player.Post<SpendJokerCardResponse>("cards/joker/use", 1, new RequestSpendJokerCard { Card = card }).IsSuccess));
    }

    [Fact]
    public void UnusedJokersBecomeCardsThatHeLacksAndCouldHavePicked()
    {
        player.Act(turn =>
        {
            foreach (var card in CardCatalogue.Decks.SelectMany(deck => deck.Cards))
                if (card.Id.Name is not ("1_5" or "2_3" or "9_1")) CardCollections.Give(turn, card);
            for (int i = 0; i < 3; i++) CardCollections.GiveJoker(turn);
        });
        player.Clock.Now += TimeSpan.FromHours(25);
        player.LogInAgain();

        var cards = player.State.PendingRewards!.Where(bundle => bundle.RewardTrigger == (int)Trigger.UnusedJoker);
        Assert.Equal([("card", 105), ("card", 203)], cards.Select(bundle => (bundle.Value![0].Name, bundle.Value[0].Value)).Order());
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

    [Fact]
    public void OnlyCommonSparesGoToFriendsFiveADay()
    {
        string friend = player.Act(CardGame.MakeFriend);
        player.Act(turn => CardGame.Give(turn, [102, 209, 209, 2101, 2101, .. Enumerable.Repeat(101, 9)]));

        (string, string)[] refused = [("1_2", friend), ("1_3", friend), ("2_9", friend), ("21_1", friend), ("1_1", "stranger")];
        Assert.DoesNotContain(refused, gift => Send(gift.Item1, gift.Item2));
        Assert.Equal(CardGifts.SendsADay, Enumerable.Range(0, 7).Count(_ => Send("1_1", friend)));
        Assert.Equal(4, player.Act(turn => CardCollections.CopiesOf(turn, new(1, 1))));

        PassDays(1);
        Assert.Equal(CardGifts.SendsADay, Gifts.CardTradesLeft);
    }

    [Fact]
    public void ARealFriendFindsTheCardAndCollectsItOnceWhenHisLevelHasOpenedIt()
    {
        var (sender, receiver) = (player.Login, player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" }));
        player.Act(turn =>
        {
            Friendships.Befriend(turn, receiver.Player!.Id!);
            CardGame.Give(turn, 101, 101, 401, 401);
        });
        Assert.True(Send("1_1", receiver.Player!.Id!) && Send("4_1", receiver.Player.Id!));

        player.Login = receiver;
        Assert.Equal(1, player.State.CardGifts);
        var gifts = Gifts.ReceivedCardGifts!;
        var replies = gifts.Concat(gifts).Select(gift =>
            player.Post<CollectCardsResponse>("gifts/collect/cards", 1, new CollectCardsRequestDto { GiftId = gift.GiftId })).ToList();

        Assert.Equal(sender.Player!.Id, gifts[0].Sender!.Id);
        Assert.Equal("1_1", Assert.Single(replies.SelectMany(reply => reply.Cards)).Name);
        Assert.Equal("4_1", Assert.Single(replies[^1].ReceivedCardGifts!).CardName);
    }

    [Fact]
    public void SimulatedFriendsSendACardOrTwoADayThatHeCanAccept()
    {
        const int days = 40;
        player.Act(CardGame.MakeFriend);
        var cards = new List<string>();

        for (int day = 0; day < days; day++)
        {
            PassDays(1);
            cards.AddRange(Gifts.ReceivedCardGifts!.Select(gift => gift.CardName));
            player.Act(turn => turn.Player.CardGifts.Waiting.Clear());
        }

        Assert.InRange(cards.Count, days, 2 * days);
        player.Act(turn => Assert.All(cards, name =>
            Assert.True(CardCatalogue.IsUnlocked(turn, CardCatalogue.Find(turn, CardId.Parse(name))!))));
    }

    private bool Send(string card, string receiver) =>
        player.Post<SendCardResponseDto>("gifts/send/cards", 1, new SendCardRequestDto { Card = card, ReceiverId = receiver }).IsSuccess;

    private void PassDays(int days)
    {
        player.Clock.Now += TimeSpan.FromDays(days);
        player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" });
    }
}

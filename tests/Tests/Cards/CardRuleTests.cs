using Bistro.GameServer.Cards;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

public sealed class CardRuleTests : IDisposable
{
    private readonly ServerPlayer player = new(new() { Level = 4 });

    private CleanDeckConfig Cards => player.Get<CleanDeckConfig>("cards/get", 1);

    public void Dispose() => player.Dispose();

    [Fact]
    public void ADeckPaysOnceAndItsSpareCardsBringStars()
    {
        var deck = CardCatalogue.Decks[0];
        int stars = deck.Cards.Sum(card => card.Star), starsBefore = player.State.Wallet!.Star;

        var first = GiveAll(deck);
        var second = GiveAll(deck);

        Assert.Equal("001", Assert.Single(first.CompletedDecks).Name);
        Assert.Empty(second.CompletedDecks);
        Assert.All(second.Cards, card => Assert.False(card.IsNew));
        Assert.Equal(1, Pending(Trigger.CardDeckComplete));
        Assert.Equal((starsBefore + stars, stars), (player.State.Wallet!.Star, Cards.Player!.TotalCardExtraStars));
        Assert.True(Cards.Player!.Decks![0] is { IsCompleted: true, Cards: [{ IsCollected: true, ExtraCount: 1 }, ..] });
    }

    [Fact]
    public void AnAlbumPaysItsGrandPrizeOnceStaysAsEndedAndStartsEmptyWhenItReturns()
    {
        player.Act(turn => { turn.Player.Restaurant.Level = OpensAt.Arena; });
        GiveAll(CardCatalogue.Albums[0].Decks);
        GiveAll(CardCatalogue.Albums[0].Decks);
        Assert.Equal((3, 1), (Pending(Trigger.CardDeckComplete), Pending(Trigger.SeasonalAlbumCompleted)));

        PassDays(28);
        Assert.Equal([2, 1], Cards.Config!.Albums!.Select(album => album.Id));
        Assert.True(Cards.Config!.Albums![1].EndAt <= player.State.ServerTime);
        Assert.All(Cards.Player!.Albums![1].Decks, deck => Assert.True(deck.IsCompleted));

        PassDays(3 * 28);
        Assert.Equal((5, 21), (Cards.Player!.Albums![0].Id, Cards.Config!.Albums![0].Decks[0].Index));
        Assert.DoesNotContain(Cards.Player!.Albums![0].Decks.SelectMany(deck => deck.Cards), card => card.IsCollected);
    }

    [Fact]
    public void ARewardValueIsACardAJokerForADayOrNothing()
    {
        foreach (long value in new long[] { 203, 42, 1203, 100, 2401 }) player.Act(turn => CardCollections.Give(turn, value));

        var owned = Cards.Player!.Decks!.Concat(Cards.Player!.Albums!.SelectMany(album => album.Decks)).SelectMany(deck => deck.Cards);
        Assert.Equal("2_3", Assert.Single(owned, card => card.IsCollected).Name);
        Assert.Single(Cards.Player!.Jokers!);
        PassDays(1);
        Assert.Empty(Cards.Player!.Jokers!);
    }

    private void PassDays(int days)
    {
        player.Clock.Now += TimeSpan.FromDays(days);
        player.Login = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "device" });
    }

    private int Pending(Trigger trigger) => player.State.PendingRewards!.Count(bundle => bundle.RewardTrigger == (int)trigger);

    private CardDelivery GiveAll(params Deck[] decks) => player.Act(turn =>
    {
        var delivery = new CardDelivery();
        foreach (var card in decks.SelectMany(deck => deck.Cards)) CardCollections.Give(turn, card, delivery);
        return delivery;
    });
}

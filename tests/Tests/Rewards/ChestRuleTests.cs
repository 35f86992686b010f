using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.Tests.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Rewards;

public class ChestRuleTests
{
    /// <summary>How many chests of each kind the tests open. With more of them, they take longer and find rarer faults.</summary>
    private static readonly int Openings = int.Parse(Environment.GetEnvironmentVariable("CHEST_OPENINGS") ?? "10");

    [Theory, InlineData(3), InlineData(4), InlineData(20), InlineData(60)]
    public void EveryChestKeepsEveryPromiseOfItsExplanation(int level)
    {
        using var player = new ServerPlayer(new() { Level = level });
        foreach (var kind in player.Get<InitV5Dto>("init", 5).Config.Chests)
        {
            for (int opening = 0; opening < Openings; opening++)
            {
                var result = Open(player, Give(player, kind.SkinId));
                int jokers = result.Cards.Count(card => card.Type == CardType.Joker);
                foreach (var line in kind.Content.Where(line => line.MaxValue > 0))
                    Assert.InRange(result.Rewards.Single(reward => reward.Name == line.Name).Value, line.MinValue, line.MaxValue);
                Assert.Equal(kind.Content.Find(line => line.Name == "card")?.Value ?? 0, result.Cards.Count - jokers);
                Assert.InRange(jokers, 0, kind.Content.Exists(line => line.Name == "joker") ? 1 : 0);
                Assert.Distinct(result.Cards.Select(card => card.Name));
            }
        }
    }

    [Fact]
    public void AChestPaysWhatItShowsAndOnlyOnce()
    {
        using var player = new ServerPlayer(new() { Level = 5 });
        foreach (var kind in player.Get<InitV5Dto>("init", 5).Config.Chests)
        {
            string id = Give(player, kind.SkinId);
            var before = player.State.Wallet!;

            var result = Open(player, id);

            long Won(string name) => result.Rewards.Single(reward => reward.Name == name).Value;
            Assert.All(result.Cards, card => Assert.InRange(CardId.Parse(card.Name).Deck, 0, 2));
            var after = result.State!.Wallet!;
            Assert.Equal((before.Coin + Won("coin"), before.Energy + Won("energy")), (after.Coin, after.Energy));
            Assert.Equal(before.Star + result.Cards.Where(card => card.IsNew).Sum(card => card.Star), after.Star);

            var again = Open(player, id);
            Assert.Empty(again.Rewards);
            Assert.Empty(again.State!.PendingChests!);
            Assert.Equal(after.Coin, again.State.Wallet!.Coin);
        }
    }

    [Theory]
    [InlineData(3, false, 0)]
    [InlineData(4, false, 1)]
    [InlineData(4, true, 1.5)]
    [InlineData(4, true, 1.5, 31)]
    public void CardsComeFromLevelFourAndTheBoomAddsHalf_AlsoWhenItEndsBeforeTheChestIsOpened(
        int level, bool hasBoom, double times, int minutesLater = 0)
    {
        using var player = new ServerPlayer(new() { Level = level });
        if (hasBoom) player.Act(turn => Prizes.Credit(turn, default, new RewardDataObject("cards_boom", 1)));

        string chest = Give(player, ChestTypes.Magical);
        player.Clock.Now += TimeSpan.FromMinutes(minutesLater);
        Assert.Equal(ChestTypes.Find(ChestTypes.Magical)!.Cards * times, Open(player, chest).Cards.Count(card => card.Type != CardType.Joker));
    }

    [Fact]
    public void NoChestHoldsMoreCardsThanTheStageCanShow()
    {
        using var player = new ServerPlayer(new() { Level = 12 });
        player.Act(turn => Prizes.Credit(turn, default, new RewardDataObject("cards_boom", 2)));
        var sizes = Enumerable.Range(0, 30).Select(_ => Open(player, Give(player, ChestTypes.Onyx)).Cards)
            .Select(cards => (cards.Count, HasJoker: cards.Exists(card => card.Type == CardType.Joker))).Distinct();
        Assert.Equal([(12, false), (12, true)], sizes.Order());
    }

    [Fact]
    public void WhoLacksNoCardIsPromisedNoJokerAndGetsNone()
    {
        using var player = new ServerPlayer(new() { Level = 60 });
        player.Act(turn =>
        {
            foreach (var card in CardCatalogue.Decks.SelectMany(deck => deck.Cards)) CardCollections.Give(turn, card);
        });
        var promises = player.Get<InitV5Dto>("init", 5).Config.Chests.SelectMany(kind => kind.Content);
        var cards = Enumerable.Range(0, 30).SelectMany(_ => Open(player, Give(player, ChestTypes.Onyx)).Cards);
        Assert.DoesNotContain("joker", promises.Select(line => line.Name).Concat(cards.Select(card => card.Name)));
    }

    [Fact]
    public void BetterChestsHoldBetterCards()
    {
        using var player = new ServerPlayer(new() { Level = 60 });
        List<CollectedCardDto> CardsOf(int type) => [.. Enumerable.Range(0, 20).SelectMany(_ => Open(player, Give(player, type)).Cards)];
        var (common, onyx) = (CardsOf(ChestTypes.Common), CardsOf(ChestTypes.Onyx));

        Assert.True(onyx.Average(card => card.Star) > common.Average(card => card.Star) + 1);
        Assert.Contains(onyx, card => card.Type == CardType.Gold);
        Assert.Contains(onyx, card => card.Type == CardType.Joker);
        Assert.DoesNotContain(common, card => card.Type == CardType.Joker);
    }

    [Theory, InlineData(true, 4), InlineData(false, 0)]
    public void ACardPackHoldsTheCardsOfTheRunningAlbumOnceTheArenaIsEntered(bool isOnArena, int albumCards)
    {
        using var player = new ServerPlayer(new() { Level = 81, IsOnArena = isOnArena });

        var cards = Open(player, Give(player, player.Act(ChestTypes.CardPackOfTheSeason))).Cards;

        Assert.Equal(albumCards, cards.Count(card => CardId.Parse(card.Name).Deck is >= 21 and <= 23));
    }

    private static string Give(ServerPlayer player, int type)
    {
        player.Act(turn => Prizes.Credit(turn, Trigger.LevelUpReward, new RewardDataObject("chest", type)));
        return player.Get<List<PlayerChestDto>>("pending-chests", 1).Single().Id!;
    }

    private static ChestOpenResultV1Dto Open(ServerPlayer player, string id) =>
        player.Get<ChestOpenResultV1Dto>($"pending-chests/{id}/open", 1);
}

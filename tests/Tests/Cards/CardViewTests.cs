using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.GameServer.Cards;
using Bistro.Wire;

namespace Bistro.Tests.Cards;

/// <summary>Tests the game's catalogue of cards, the player's collection, and the views that show both.</summary>
public sealed class CardViewTests : IDisposable
{
    private const long Day = 86_400_000;

    private readonly ClientGame game = new(new() { Level = 4 });

    public CardViewTests()
    {
        Bistro.Game.BistroGame.Prepare(game.Host);
        game.LogIn();
        game.Server.Act(turn =>
        {
            foreach (int value in new[] { 103, 103, 103, 2102, 2102 }) CardCollections.Give(turn, value);
            game.Asset<LongVariable>("ServerTime").Value = turn.Now;
        });
        Read(Sent);
    }

    private CleanDeckConfig Sent => game.Server.Act(CardCollections.Describe);
    private CollectibleCardsDeckConfig Catalogue => game.Asset<CollectibleCardsDeckConfig>();
    private CollectibleCardsPlayerConfig Collection => game.Asset<CollectibleCardsPlayerConfig>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryCardAndDeckOfTheServerHasItsPictureAndItsName()
    {
        var names = game.Asset<LocalizationManager>();
        void AssertIsDrawn(string address) =>
            Assert.True(File.Exists(Path.Combine(game.Host.Options.ContentFolder, "pictures", address + ".svg")), address);

        foreach (var deck in CardCatalogue.Decks.Concat(CardCatalogue.Albums.SelectMany(album => album.Decks)))
        {
            bool isSeasonal = CardCatalogue.IsSeasonal(deck.Cards[0].Id);
            Assert.DoesNotContain("NOT_FOUND",
                names.DeckNames($"Deck_{deck.Key}") + string.Concat(deck.Cards.Select(card => names.CardNames(card.Id.Name))));
            AssertIsDrawn(isSeasonal
                ? CardAddresses.GetCollectibleCardSeasonalDeckResourceAddress(deck.Number)
                : CardAddresses.GetCollectibleCardDeckResourceAddress(deck.Number));
            foreach (var card in deck.Cards)
                AssertIsDrawn(isSeasonal
                    ? CardAddresses.GetCollectibleCardSeasonalCardResourceAddress(card.Id)
                    : CardAddresses.GetCollectibleCardResourceAddress(card.Id));
        }
    }

    [Fact]
    public void TheCollectionAnswersForAnyCardAlsoWhenTheServerLeavesDecksOut()
    {
        ReachAlbums();
        var sent = Sent;
        sent.Player!.Decks!.RemoveRange(1, 8);
        sent.Player.Albums![0].Decks.RemoveRange(1, 2);
        sent.Config!.Decks![6].Name = "5";
        Read(sent);

        Assert.Equal([103, 2102], new long[] { 42, 103, 104, 703, 1203, 2102, 2201 }.Where(Collection.CheckPlayerHasCard));
        Assert.Equal((9, 3), (Collection.Decks["007"].Cards.Count, Collection.Albums["1"].Decks.Count));
        Assert.Equal((1, 81), (Collection.GetCollectedUniqueCardCount(), Catalogue.GetTotalUniqueCardCount()));
        Assert.Equal([-1, 1, 4, -1], new[] { 9, 23, 30, 24 }.Select(Catalogue.GetDeckAlbumId));
        Assert.Equal([false, true], Catalogue.Albums.Values.Select(album => album.IsExpired));
    }

    [Fact]
    public void AnAlbumsEndIsAnnouncedOnceOnEachOfItsLastEightDays()
    {
        bool IsAnnounced(long millisLeft)
        {
            var sent = Sent;
            sent.Config!.Albums![0].EndAt = game.Asset<LongVariable>("ServerTime").Value + millisLeft;
            Read(sent);
            return Catalogue.Albums["1"].GetQueueAvailabilitySeasonEnding();
        }

        Assert.Equal([false, true, false, true, true], new[] { 8 * Day, 8 * Day - 1000, 7 * Day, 6 * Day, 999 }.Select(IsAnnounced));
    }

    [Fact]
    public void AViewThatIsUsedAgainKeepsNothingOfTheCardBefore()
    {
        var view = game.Put(new UIPanelCollectibleCard());
        string[] Visible() =>
            [.. new[] { "ImageCard", "Back", "UnlocksAt", "Stars", "Extra", "Tick" }.Where(name => view.Object.Find(name)!.IsLive)];

        view.SetCardData(Catalogue.GetCardWithName("2_9")!, isCollected: false);
        Assert.Equal(["Back", "UnlocksAt", "Stars"], Visible());

        view.SetCardData(Catalogue.GetCardWithName("1_3")!, isCollected: true);
        view.SetCardExtraData(2, isNew: false);
        view.SelectCard();
        Assert.Equal(["ImageCard", "Stars", "Extra", "Tick"], Visible());

        view.SetCardData(42);
        Assert.Empty(Visible());

        view.SetCardData(205);
        view.ToggleClickability(true);
        var taps = game.Hear("OnButtonClickedCard");
        game.Tap(view);
        Assert.Equal(["ImageCard"], Visible());
        Assert.Equal(("2_5", 1), (game.Asset<StringVariable>("SelectedCardId").Value, taps.Count));
    }

    [Fact]
    public void AnIngredientIsGreyUntilThePlayerHasIt()
    {
        var view = game.Put(new UIPanelCollectibleIngredient());

        view.SetCardData(Catalogue.GetCardWithName("21_2")!, isCollected: false);
        Assert.Equal((false, true), (view.ImageCard.IsGray, view.Object.Find("Extra")!.IsLive));
        view.SetCardData(Catalogue.GetCardWithName("21_3")!, isCollected: false);
        Assert.Equal((true, false), (view.ImageCard.IsGray, view.Object.Find("Extra")!.IsLive));
    }

    [Theory]
    [InlineData("1", "021")]
    [InlineData("4", "")]
    public void ARecipeOpensItsPageUnlessItsAlbumHasEnded(string albumKey, string selected)
    {
        ReachAlbums();
        var row = game.Put(new UIPanelCollectibleRecipe());
        row.SetPanelData(Catalogue.Albums[albumKey], Catalogue.Albums[albumKey].Decks.GetAt(0).Value);

        game.Tap(row);

        Assert.Equal(selected, game.Asset<StringVariable>("SelectedDeckId").Value);
    }

    private void ReachAlbums()
    {
        game.Server.Act(turn => { turn.Player.Restaurant.Level = OpensAt.Arena; });
        Read(Sent);
    }

    private void Read(CleanDeckConfig cards) =>
        game.Asset<CardConfigReader>().ParseCardConfig(cards.Config, cards.Player);
}

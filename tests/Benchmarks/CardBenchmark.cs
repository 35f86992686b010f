/*
 * Times three things on one game without a server: reading a made-up catalogue from JSON, opening
 * the album panel, and scrolling two long lists. Run does them in this order because the parsed
 * catalogue must be in the game's assets before a panel is opened. The panels hang below the
 * persistent scene object, and the lists are drawn into one off-screen surface.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Benchmarks;

/// <summary>Measures the screens of the card collection with a made-up catalogue of 60 decks and 4 albums.</summary>
public static class CardBenchmark
{
    /// <summary>
    /// Decks are numbered through: 1 to 60 belong to the collection, 61 to 72 go to the albums in
    /// threes, which makes 4 albums. The printed labels repeat these counts as plain text and must
    /// change with them.
    /// </summary>
    private const int Width = 448, Height = 966, Decks = 60, Recipes = 12;

    public static void Run()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Width, Height));
        using var game = Bench.NewGame();
        // Level 90 lies beyond OpensAt.Arena (81), which also opens the season's album. The time
        // 1000 lies between the albums' end times, so album 1 (1,000,000) still runs and the
        // others (1) have ended.
        game.Assets.Get<IntVariable>("PlayerLevel").Value = 90;
        game.Assets.Get<LongVariable>("ServerTime").Value = 1000;
        string reply = WireJson.Write(LargeCatalogue());
        Measure.Run("reading 60 decks and 4 albums (under 5 ms)", () =>
        {
            var cards = WireJson.Read<CleanDeckConfig>(reply);
            game.Assets.Get<CardConfigReader>().ParseCardConfig(cards.Config, cards.Player);
        });

        // The first opening also bears costs that arise once in a process, such as JIT
        // compilation, so it's reported apart from the second.
        OpenAlbum(game, "the album screen, first of the process").Object.Destroy();
        var album = OpenAlbum(game, "  built and opened anew (under 50 ms)");
        ScrollThrough(game, surface, (Scroll)album.Object.Find("Collection")!, "scrolling it");
        album.Object.Destroy();

        var choice = new PanelHandlerCardCollectionJokerSelect();
        game.Scenes.Persistent.Children.Add(choice);
        choice.ObserveOnButtonClickedJokerCardSelection();
        ScrollThrough(game, surface, (Scroll)choice.Object.Find("Choices")!, "scrolling the joker's list");
    }

    /// <summary>
    /// Raises the reply's event by hand, since no server answers here, and plays one frame, so the
    /// time covers building, filling and that frame. The caller must destroy the returned panel.
    /// </summary>
    private static PanelHandler OpenAlbum(GameHost game, string what)
    {
        double start = Measure.Milliseconds;
        var album = new PanelHandlerCardCollection();
        game.Scenes.Persistent.Children.Add(album);
        album.ShowPanel();
        album.ResponseCardCollectionConfig.Raise();
        game.Frame(1 / 60.0);
        Measure.Print(what, $"{Measure.Milliseconds - start:0.0} ms");
        return album;
    }

    private static void ScrollThrough(GameHost game, SKSurface surface, Scroll list, string what)
    {
        List<double> moving = [], drawing = [];
        for (int frame = 0; frame < 400; frame++)
        {
            // Both times count from this start, so drawing includes moving: a frame of 1 ms and a
            // refresh of 5 ms are noted as 1 and 6.
            double start = Measure.Milliseconds;
            list.Fling(1000);
            game.Frame(1 / 60.0);
            moving.Add(Measure.Milliseconds - start);
            game.Refresh(surface, Width, Height, isLastFrameLost: false);
            drawing.Add(Measure.Milliseconds - start);
        }
        Measure.Print($"{what} (at most 4 ms a frame)", Summary(moving));
        Measure.Print("  with drawing, without graphics card", Summary(drawing));

        // Sorts the caller's list in place and picks by index: of 400 times, number 200 is the
        // median and number 396 the 99 % mark. The list mustn't be empty.
        static string Summary(List<double> times)
        {
            times.Sort();
            return $"{times[times.Count / 2]:0.000} ms, 99 of 100 under {times[times.Count * 99 / 100]:0.000} ms";
        }
    }

    /// <summary>Makes up a catalogue of cards, of which the player owns five in every deck.</summary>
    private static CleanDeckConfig LargeCatalogue()
    {
        var decks = Enumerable.Range(1, Decks + Recipes).Select(deck => new DeckDtoExternal
        {
            Index = deck, Name = CardId.CreateDeckName(deck), IsUnlocked = true, Rewards = [new("energy", 100)],
            Cards = [.. Enumerable.Range(1, 9)
                .Select(card => new CardDtoExternal { Index = card, Name = new CardId(deck, card).Name, Star = 3, IsUnlocked = true })],
        }).ToList();
        var albums = decks[Decks..].Chunk(3)
            .Select((recipes, i) => new AlbumDtoExternal { Id = i + 1, EndAt = i == 0 ? 1_000_000 : 1, Decks = [.. recipes] }).ToList();
        return new()
        {
            Config = new() { Decks = decks[..Decks], Albums = albums },
            Player = new()
            {
                Decks = Owned(decks[..Decks]),
                Albums = albums.ConvertAll(album => new PlayerAlbumDto { Id = album.Id, Decks = Owned(album.Decks) }),
            },
        };

        // Takes the names from the catalogue, so that both sides match. Cards 6 to 9 are listed
        // too, but as not collected, which leaves every deck incomplete.
        static List<PlayerDeckDto> Owned(List<DeckDtoExternal> all) => all.ConvertAll(deck => new PlayerDeckDto
        {
            Name = deck.Name, Cards = deck.Cards.ConvertAll(card => new PlayerCardDto { Name = card.Name, IsCollected = card.Index <= 5 }),
        });
    }
}

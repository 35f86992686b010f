using Bistro.GameServer.Cards;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>One kind of chest. Its coins are counted in spins, so that they grow with the level.</summary>
public sealed record ChestType(int Id, string Name, (int From, int To) Spins, (int From, int To) Energy)
{
    public DisplayType DisplayType { get; init; } = DisplayType.Default;

    /// <summary>How many cards the chest contains: 2, 4, 6 or 8. A cards boom adds half as many.</summary>
    public int Cards { get; init; }

    /// <summary>By how much each star of a card multiplies its chance. A gold card counts as if it had two more stars.</summary>
    public double Luck { get; init; }

    /// <summary>The chance that the chest also holds a joker.</summary>
    public double JokerChance { get; init; }

    /// <summary>The number of the album from which all cards of the chest come. Null if they come from several albums.</summary>
    public int? Album { get; init; }

    public int BoostedCards => Cards * 3 / 2;
}

/// <summary>The kinds of chests. The value of a reward with the name "chest" is one of these numbers.</summary>
public static class ChestTypes
{
    public const int Common = 1, Deluxe = 2, Magical = 3, Lucky = 4, Pinata = 5, GoldenPinata = 6;

    /// <summary>The ids of the coloured chests, from the plainest to the best.</summary>
    public const int Ruby = 10, Amber = 11, Lime = 12, Jade = 13, Aqua = 14, Sapphire = 15, Violet = 16, Rose = 17, Onyx = 18;

    /// <summary>How many cards fit the screen. If there are that many, a joker takes the place of one.</summary>
    public const int MostCardsOnStage = 12;

    private const int BeforeCardPacks = 20;

    public static readonly ChestType[] All =
    [
        new(Common, "CommonChest", Spins: (1, 3), Energy: (1, 3)) { Cards = 2, Luck = 0.4 },
        new(Deluxe, "DeluxeChest", Spins: (3, 6), Energy: (2, 6)) { Cards = 4, Luck = 0.65 },
        new(Magical, "MagicalChest", Spins: (6, 12), Energy: (5, 12)) { Cards = 8, Luck = 1, JokerChance = 0.03 },
        new(Lucky, "LuckyChest", Spins: (4, 20), Energy: (5, 25)) { Cards = 6, Luck = 0.9, JokerChance = 0.1 },
        new(Pinata, "Pinata", Spins: (4, 10), Energy: (5, 15)) { DisplayType = DisplayType.Pinata },
        new(GoldenPinata, "GoldenPinata", Spins: (15, 40), Energy: (20, 50)) { DisplayType = DisplayType.Pinata },
        new(Ruby, "RubyChest", Spins: (2, 4), Energy: (2, 4)) { Cards = 2, Luck = 0.5 },
        new(Amber, "AmberChest", Spins: (3, 6), Energy: (3, 6)) { Cards = 2, Luck = 0.6 },
        new(Lime, "LimeChest", Spins: (4, 8), Energy: (4, 8)) { Cards = 4, Luck = 0.7 },
        new(Jade, "JadeChest", Spins: (5, 10), Energy: (5, 10)) { Cards = 4, Luck = 0.8 },
        new(Aqua, "AquaChest", Spins: (6, 12), Energy: (6, 12)) { Cards = 4, Luck = 0.9 },
        new(Sapphire, "SapphireChest", Spins: (8, 16), Energy: (8, 16)) { Cards = 6, Luck = 1, JokerChance = 0.02 },
        new(Violet, "VioletChest", Spins: (10, 20), Energy: (10, 20)) { Cards = 6, Luck = 1.1, JokerChance = 0.05 },
        new(Rose, "RoseChest", Spins: (12, 24), Energy: (12, 24)) { Cards = 8, Luck = 1.2, JokerChance = 0.1 },
        new(Onyx, "OnyxChest", Spins: (15, 30), Energy: (15, 30)) { Cards = 8, Luck = 1.4, JokerChance = 0.25 },
        CardPack(1, "BakingPack"), CardPack(2, "ItalianPack"), CardPack(3, "HotelPack"), CardPack(4, "StreetPack"),
    ];

    /// <summary>Returns the season's card pack, or a plain chest if the player doesn't collect albums yet.</summary>
    public static int CardPackOfTheSeason(Turn turn) =>
        CardCatalogue.AreAlbumsOpen(turn) ? BeforeCardPacks + CardCatalogue.RunningAlbum(turn).Number : Common;

    public static ChestType? Find(long id) => Array.Find(All, type => type.Id == id);

    public static List<Chest> Describe(Turn turn) => [.. All.Select(type => Describe(turn, type))];

    /// <summary>Returns how many cards this chest contains for the player. It is 0 until his level opens the card collection.</summary>
    public static int CardsFor(Turn turn, ChestType type, bool isBoosted = false) =>
        turn.Level < OpensAt.Cards ? 0 : isBoosted ? type.BoostedCards : type.Cards;

    /// <summary>Returns the chance that this chest holds a joker for the player. It is 0 if one more could become no card.</summary>
    public static double JokerChanceFor(Turn turn, ChestType type) =>
        CardsFor(turn, type) > 0 && Jokers.Choices(turn).Count() > turn.Player.Cards.Jokers.Count ? type.JokerChance : 0;

    private static Chest Describe(Turn turn, ChestType type)
    {
        var chest = new Chest { SkinId = type.Id, Name = type.Name, DisplayType = type.DisplayType, AlbumId = AlbumIdOf(turn, type) };
        if (CardsFor(turn, type) > 0) chest.Content.Add(new() { Name = "card", Value = type.Cards, BoostedValue = type.BoostedCards });
        chest.Content.Add(new()
        {
            Name = "coin", MinValue = Prizes.Coins(turn, type.Spins.From).Value, MaxValue = Prizes.Coins(turn, type.Spins.To).Value,
        });
        chest.Content.Add(new() { Name = "energy", MinValue = type.Energy.From, MaxValue = type.Energy.To });
        if (JokerChanceFor(turn, type) is > 0 and var chance)
            chest.Content.Add(new() { Name = "joker", Value = 1, Percent = (int)Math.Round(100 * chance) });
        return chest;
    }

    /// <summary>Returns the id of a card pack's album, in the latest season that had it. Null for other chests.</summary>
    private static int? AlbumIdOf(Turn turn, ChestType type)
    {
        if (type.Album == null) return null;
        int season = CardCatalogue.Season(turn);
        while (CardCatalogue.AlbumOf(season).Number != type.Album) season--;
        return CardCatalogue.AlbumId(season);
    }

    private static ChestType CardPack(int album, string name) => new(BeforeCardPacks + album, name, Spins: (2, 5), Energy: (2, 5))
    {
        DisplayType = DisplayType.CardPack, Cards = 4, Luck = 0.7, Album = album,
    };
}

using Bistro.GameServer.Calendar;

namespace Bistro.GameServer;

/// A short cut to some point of the game, for tests and for trying things out: new() { Level = 12, Events = [EventKind.Trail] }.
public sealed record Scenario
{
    /// The game as players get it.
    public static readonly Scenario Real = new()
    {
        HasWholeCalendar = true,
        HasWelcomeGift = true,
        HasFriends = true, HasTutorial = true,
        HasOffers = true,
        HasTeams = true,
        HasLevelGames = true,
    };

    /// New players start on this level, past the tutorial; one above the last level is the arena's door. 0: at the beginning.
    public int Level { get; init; }

    /// Those above the last level have picked their first restaurant of the arena.
    public bool IsOnArena { get; init; }

    /// How far the server's clock is ahead. A saved world stays as far ahead as it has ever been.
    public int Days { get; init; }

    /// These events run from the start, and come back in their usual rhythm. No others do.
    public IReadOnlyList<EventKind> Events { get; init; } = [];

    /// Everything runs when the calendar says, whatever Events names.
    public bool HasWholeCalendar { get; init; }

    /// Simulated players befriend the player and send requests, and he is asked to invite more. Both can open a popup by itself.
    public bool HasFriends { get; init; }

    /// There are teams to join, and with them an icon and an offer.
    public bool HasTeams { get; init; }

    /// The starter pack, the offer after a level-up and the piggy bank exist, and packs show by themselves.
    public bool HasOffers { get; init; }

    /// The prize for a level holds a shell or an eagle game, whose start card waits for the player.
    public bool HasLevelGames { get; init; }

    /// Players may start a trail again, and win its prizes once more.
    public bool HasTestAccounts { get; init; }

    /// New players find a gift, whose popup is the first thing they see.
    public bool HasWelcomeGift { get; init; }

    /// New players at the beginning have the first play before them.
    public bool HasTutorial { get; init; }
}

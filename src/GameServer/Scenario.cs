using Bistro.GameServer.Calendar;

namespace Bistro.GameServer;

/// <summary>
/// A short cut to some point of the game, for tests and for trying things out: new() { Level = 12, Events = [EventKind.Trail] }.
/// </summary>
public sealed record Scenario
{
    /// <summary>The game as players get it.</summary>
    public static readonly Scenario Real = new()
    {
        HasWholeCalendar = true,
        HasWelcomeGift = true,
        HasFriends = true, HasTutorial = true,
        HasOffers = true,
        HasTeams = true,
        HasLevelGames = true,
    };

    /// <summary>
    /// New players start on this level, past the tutorial; one above the last level is the arena's door. 0: at the beginning.
    /// </summary>
    public int Level { get; init; }

    /// <summary>Those above the last level have picked their first restaurant of the arena.</summary>
    public bool IsOnArena { get; init; }

    /// <summary>How far the server's clock is ahead. A saved world stays as far ahead as it has ever been.</summary>
    public int Days { get; init; }

    /// <summary>These events run from the start, on any level, and come back in their usual rhythm. No others do.</summary>
    public IReadOnlyList<EventKind> Events { get; init; } = [];

    /// <summary>Everything runs when the calendar says, whatever Events names.</summary>
    public bool HasWholeCalendar { get; init; }

    /// <summary>
    /// Simulated players befriend the player and send requests, and he is asked to invite more. Both can open a popup by itself.
    /// </summary>
    public bool HasFriends { get; init; }

    /// <summary>There are teams to join, and with them an icon and an offer.</summary>
    public bool HasTeams { get; init; }

    /// <summary>The starter pack, the offer after a level-up and the piggy bank exist, and packs show by themselves.</summary>
    public bool HasOffers { get; init; }

    /// <summary>The prize for a level holds a shell or an eagle game, whose start card waits for the player.</summary>
    public bool HasLevelGames { get; init; }

    /// <summary>Players may start a trail again, and win its prizes once more.</summary>
    public bool HasTestAccounts { get; init; }

    /// <summary>New players find a gift, whose popup is the first thing they see.</summary>
    public bool HasWelcomeGift { get; init; }

    /// <summary>New players at the beginning have the first play before them.</summary>
    public bool HasTutorial { get; init; }
}

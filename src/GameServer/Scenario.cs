using Bistro.GameServer.Calendar;

namespace Bistro.GameServer;

/// <summary>Starts the game at a certain point, for tests and developers: new() { Level = 12, Events = [EventKind.Trail] }.</summary>
public sealed record Scenario
{
    /// <summary>The normal game, as players get it.</summary>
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
    /// The level on which new players start, after the tutorial. One above the last level is the entrance to the arena. 0 for a normal
    /// start.
    /// </summary>
    public int Level { get; init; }

    /// <summary>Whether new players who start above the last level have already chosen their first restaurant on the arena.</summary>
    public bool IsOnArena { get; init; }

    /// <summary>How many days the server's clock is ahead. In a saved world, this never gets less.</summary>
    public int Days { get; init; }

    /// <summary>The events that run from the start, on any level, and are repeated as usual. No other events run.</summary>
    public IReadOnlyList<EventKind> Events { get; init; } = [];

    /// <summary>Whether all events run as the calendar says. Events is then ignored.</summary>
    public bool HasWholeCalendar { get; init; }

    /// <summary>
    /// Whether simulated players become friends of the player, and whether he is asked to invite others. Both can open popups.
    /// </summary>
    public bool HasFriends { get; init; }

    /// <summary>Whether there are teams. They add an icon and an offer.</summary>
    public bool HasTeams { get; init; }

    /// <summary>Whether there are offers, such as the starter pack, the offer after a new level and the piggy bank.</summary>
    public bool HasOffers { get; init; }

    /// <summary>Whether the prize for a level may contain a shell or eagle game, whose start card waits for the player.</summary>
    public bool HasLevelGames { get; init; }

    /// <summary>Whether players may start a trail again after its end, and win its rewards once more.</summary>
    public bool HasTestAccounts { get; init; }

    /// <summary>Whether new players get a gift, whose popup is the first thing that they see.</summary>
    public bool HasWelcomeGift { get; init; }

    /// <summary>Whether new players begin with the main tutorial.</summary>
    public bool HasTutorial { get; init; }
}

using Bistro.GameServer.Calendar;
using Bistro.GameServer.Players;

namespace Bistro.GameServer;

/// <summary>One request from the view of the rules: the player, the time, the random numbers, and the world around the player.</summary>
public sealed class Turn(PlayerRecord player, GameWorld world)
{
    /// <summary>Creates a Turn in a world of its own that saves nothing, to test a single rule.</summary>
    public Turn(PlayerRecord player, long now, Random chance) : this(player, new GameWorld { Now = now, Chance = chance })
    {
    }

    /// <summary>The player's record. All changes are saved with the reply.</summary>
    public PlayerRecord Player => player;

    public GameWorld World => world;

    /// <summary>The server's time in milliseconds. It never goes back.</summary>
    public long Now => world.Now;

    /// <summary>The number of the present day. The world's first day is 0.</summary>
    public int Today => world.DayOf(Now);

    public long EndOfDay => world.StartOf(Today + 1);

    public int Level => player.Restaurant.Level;

    public Random Chance => world.Chance;

    public Rulebook Rules => world.Rules;

    /// <summary>The records that belong to no single player. Their changes are saved with the reply, too.</summary>
    public SharedRecords Shared => world.Records;

    /// <summary>The event of this kind that runs for the player. Null if there is none, or if his level is too low.</summary>
    public ScheduledEvent? Running(EventKind kind) => player.Events.Find(joined => joined.Kind == kind);

    /// <summary>Whether the player's level has opened the feature. Without the whole calendar, a scenario opens all features.</summary>
    public bool HasOpened(int opensAt) => Level >= opensAt || !World.Scenario.HasWholeCalendar;

    /// <summary>Tells missions, contests and tournaments what the player has just done.</summary>
    public void Count(PlayerAction action, long amount = 1) => Rules.OnCount?.Invoke(this, action, amount);

    /// <summary>The Turn of another real player, whose changes are saved with this request. Null if there is no such player.</summary>
    public Turn? Of(string playerId) => playerId == player.Id ? this : world.TurnOf(playerId);

    /// <summary>Brings the player up to date with everything that has become due since the last time.</summary>
    public void CatchUp()
    {
        Rules.OnTimePassed?.Invoke(this);
        EventCalendar.Settle(this);
        Rules.OnCatchUp?.Invoke(this);
    }
}

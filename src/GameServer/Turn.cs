using Bistro.GameServer.Calendar;
using Bistro.GameServer.Players;

namespace Bistro.GameServer;

/// <summary>One request as the rules see it: whose it is, when it came, the dice, and the world around the player.</summary>
public sealed class Turn(PlayerRecord player, GameWorld world)
{
    /// <summary>In a world of its own that saves nothing, for trying a rule by itself.</summary>
    public Turn(PlayerRecord player, long now, Random chance) : this(player, new GameWorld { Now = now, Chance = chance })
    {
    }

    /// <summary>What the rules change here is saved with the reply.</summary>
    public PlayerRecord Player => player;

    public GameWorld World => world;

    /// <summary>Milliseconds of the server's clock, which never goes back.</summary>
    public long Now => world.Now;

    /// <summary>The world's first day is 0.</summary>
    public int Today => world.DayOf(Now);

    public long EndOfDay => world.StartOf(Today + 1);

    public int Level => player.Restaurant.Level;

    public Random Chance => world.Chance;

    public Rulebook Rules => world.Rules;

    /// <summary>Records that belong to no single player. They too are saved with the reply.</summary>
    public SharedRecords Shared => world.Records;

    /// <summary>The event of this kind that runs for the player; null while none does, or his level is too low.</summary>
    public ScheduledEvent? Running(EventKind kind) => player.Events.Find(joined => joined.Kind == kind);

    /// <summary>Whether the player's level has brought him the feature. A scenario's features are open on any level.</summary>
    public bool HasOpened(int opensAt) => Level >= opensAt || !World.Scenario.HasWholeCalendar;

    /// <summary>Tells missions, contests and tournaments what the player has just done.</summary>
    public void Count(PlayerAction action, long amount = 1) => Rules.OnCount?.Invoke(this, action, amount);

    /// <summary>The same moment for another real player, whose changes are saved together with this one's. Null for any other id.</summary>
    public Turn? Of(string playerId) => playerId == player.Id ? this : world.TurnOf(playerId);

    /// <summary>Brings the player up to the present.</summary>
    public void CatchUp()
    {
        Rules.OnTimePassed?.Invoke(this);
        EventCalendar.Settle(this);
        Rules.OnCatchUp?.Invoke(this);
    }
}

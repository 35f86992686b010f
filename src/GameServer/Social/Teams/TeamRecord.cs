using System.Text.Json.Serialization;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>A team. Its chat is stored separately, since most requests don't need it.</summary>
public sealed class TeamRecord
{
    public string Id { get; set; } = "";
    public string Name { get; set; } = "";
    public string Description { get; set; } = "";
    public string Country { get; set; } = People.HomeCountry;
    public int Badge { get; set; }
    public bool IsOpen { get; set; }
    public int RequiredStars { get; set; }
    public List<TeamMember> Members { get; set; } = [];

    /// <summary>The planned actions of simulated members, in any order. It is empty until a real player joins or applies.</summary>
    public List<PlannedDeed> Agenda { get; set; } = [];

    /// <summary>The id of the last message in the team's chat that was about a team tournament.</summary>
    public string? LastNotice { get; set; }

    [JsonIgnore]
    public bool IsFull => Members.Count >= TeamLimits.MostMembers;

    [JsonIgnore]
    public TeamMember? Leader => Members.Find(member => member.Role == TeamRole.Leader);

    /// <summary>Whether the planned actions of simulated members are being carried out now. They aren't begun a second time then.</summary>
    internal bool IsCatchingUp { get; set; }

    public TeamMember? Find(string playerId) => Members.Find(member => member.Id == playerId);
}

public sealed class TeamMember
{
    public string Id { get; set; } = "";
    public int Role { get; set; }
    public long JoinedAt { get; set; }

    /// <summary>The points of a real player in his last team tournaments. The key is the tournament's id.</summary>
    public Dictionary<string, int>? Points { get; set; }

    [JsonIgnore]
    public bool IsSimulated => SimulatedPlayers.Include(Id);
}

/// <summary>What is stored for each player about his team.</summary>
public sealed class MembershipRecord
{
    public string? TeamId { get; set; }

    /// <summary>The id of the last team in which simulated members have told the player that they are invented.</summary>
    public string? IntroducedIn { get; set; }

    /// <summary>Whether the leaders have removed the player from his last team and he hasn't been told yet.</summary>
    public bool WasRemoved { get; set; }

    /// <summary>The ids of the teams to which the player has applied without an answer yet.</summary>
    public List<string> Applications { get; set; } = [];
    public bool HasJoinGift { get; set; }

    // These times still count after a change of team.
    public long NextEnergyRequest { get; set; }
    public long NextCardRequest { get; set; }

    /// <summary>Which team members have helped the player with energy or cards since the game was last told, the latest first.</summary>
    public List<TeamNewsDto> News { get; set; } = [];

    /// <summary>The emotes that the player has won. Those that everybody has aren't among them.</summary>
    public List<int> Emotes { get; set; } = [];
}

using System.Text.Json.Serialization;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.GameServer.Social;

/// <summary>A team. Its chat is a record of its own, which most requests needn't read.</summary>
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

    /// <summary>What the clock will bring, in any order. Empty until a real player has had to do with the team.</summary>
    public List<PlannedDeed> Agenda { get; set; } = [];

    /// <summary>Names the latest notice of the team tournament in the chat.</summary>
    public string? LastNotice { get; set; }

    [JsonIgnore]
    public bool IsFull => Members.Count >= TeamLimits.MostMembers;

    [JsonIgnore]
    public TeamMember? Leader => Members.Find(member => member.Role == TeamRole.Leader);

    /// <summary>Paying one member brings him up to the present, and with him his team: that must not start all over.</summary>
    internal bool IsCatchingUp { get; set; }

    public TeamMember? Find(string playerId) => Members.Find(member => member.Id == playerId);
}

public sealed class TeamMember
{
    public string Id { get; set; } = "";
    public int Role { get; set; }
    public long JoinedAt { get; set; }

    /// <summary>A real player's points in his last team tournaments, by their ids.</summary>
    public Dictionary<string, int>? Points { get; set; }

    [JsonIgnore]
    public bool IsSimulated => SimulatedPlayers.IndexOf(Id) != null;
}

/// <summary>A player's own side of his life in teams.</summary>
public sealed class MembershipRecord
{
    public string? TeamId { get; set; }

    /// <summary>By the leaders of his last team, and he doesn't know yet.</summary>
    public bool WasRemoved { get; set; }

    /// <summary>The teams that haven't answered yet.</summary>
    public List<string> Applications { get; set; } = [];
    public bool HasJoinGift { get; set; }

    // They outlast a change of teams.
    public long NextEnergyRequest { get; set; }
    public long NextCardRequest { get; set; }

    /// <summary>The help that he hasn't been told of on the team screen, the latest first.</summary>
    public List<TeamNewsDto> News { get; set; } = [];

    /// <summary>Those beyond the ones that everybody has.</summary>
    public List<int> Emotes { get; set; } = [];
}

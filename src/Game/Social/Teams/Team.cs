using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The cell of a team's list of members.</summary>
public interface ITeamMemberRow : ICell
{
    void UpdateContent(TeamPlayer member);
}

/// <summary>One team with its members. A new one is the empty team of a player who is in none.</summary>
public sealed class Team : IRecyclableScrollRectDataSource
{
    public string Id = "", Name = "", Description = "";
    public int Badge, Population, MaxPopulation, TotalStars, RequiredStars;

    /// <summary>Anybody may join at once. A closed team takes applications.</summary>
    public bool IsOpen = true;

    public TeamPlayer Owner = new();

    /// <summary>As the server listed them, later joins appended. Their Rank tells the order by stars.</summary>
    public List<TeamPlayer> Members { get; } = [];
    public Dictionary<string, TeamPlayer> DictionaryMembers { get; } = [];

    public void AddAndSortTeamMembers(TeamPlayer member)
    {
        if (DictionaryMembers.TryAdd(member.Id, member)) Members.Add(member);
        Population = Members.Count;
        SortTeamMembers();
    }

    public void RemoveAndSortTeamMembers(string playerId)
    {
        if (DictionaryMembers.Remove(playerId, out var member)) Members.Remove(member);
        Population = Members.Count;
        SortTeamMembers();
    }

    public void SortTeamMembers()
    {
        int rank = 0;
        foreach (var member in Members.OrderByDescending(member => member.Star)) member.Rank = ++rank;
    }

    /// <summary>Nothing happens for a stranger.</summary>
    public void SetRole(string playerId, int role)
    {
        if (!DictionaryMembers.TryGetValue(playerId, out var member)) return;
        member.Role = role;
        if (role == TeamRole.Leader) Owner = member;
    }

    public string GetPlayerRole(string playerId) => RoleOf(playerId) switch
    {
        TeamRole.Member => "Member",
        TeamRole.CoLeader => "CoLeader",
        TeamRole.Leader => "Leader",
        _ => "Unknown",
    };

    public bool IsPlayerIdLeaderOrCoLeader(string playerId) => RoleOf(playerId) is TeamRole.CoLeader or TeamRole.Leader;

    public int GetItemCount() => Members.Count;

    public void SetCell(ICell cell, int index) => (cell as ITeamMemberRow)?.UpdateContent(Members[index]);

    private int? RoleOf(string playerId) => DictionaryMembers.GetValueOrDefault(playerId)?.Role;
}

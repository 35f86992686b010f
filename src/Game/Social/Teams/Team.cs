using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>A row that shows a member of a team.</summary>
public interface ITeamMemberRow : ICell
{
    void UpdateContent(TeamPlayer member);
}

/// <summary>A team with its members. A player who is in no team has an empty one.</summary>
public sealed class Team : IRecyclableScrollRectDataSource
{
    public string Id = "", Name = "", Description = "";
    public int Badge, Population, MaxPopulation, TotalStars, RequiredStars;

    /// <summary>Whether anybody can join at once. To a closed team, players must apply.</summary>
    public bool IsOpen = true;

    public TeamPlayer Owner = new();

    /// <summary>The members in the server's order, with new ones at the end. Their Rank gives the order by stars.</summary>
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

    /// <summary>Changes the role of a member. Does nothing if the player isn't in the team.</summary>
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

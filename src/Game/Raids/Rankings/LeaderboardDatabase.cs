using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>One player in a ranking.</summary>
public sealed class LeaderboardDataObject
{
    public string PlayerId = "", FullName = "", Country = "", Image = "";
    public int Rank, Star, Crown, TotalCrown, Points;
    public bool IsOnArena;

    /// <summary>Whether this row of a ranking belongs to a tournament that is over.</summary>
    public bool IsEndedEvent;
}

/// <summary>A row in the ranking of a tournament.</summary>
public interface ITournamentRow : ICell
{
    void UpdateContent(LeaderboardDataObject item);
}

/// <summary>A ranking of players, in the order in which it is shown.</summary>
public sealed class LeaderboardDatabase : Asset, IRecyclableScrollRectDataSource
{
    public bool IsTournament { get; set; }
    public List<LeaderboardDataObject> LeaderboardList { get; } = [];

    public int GetItemCount() => LeaderboardList.Count;

    public void SetCell(ICell cell, int index)
    {
        if (IsTournament) (cell as ITournamentRow)?.UpdateContent(LeaderboardList[index]);
        else (cell as LeaderboardRowObject)?.UpdateContent(LeaderboardList[index]);
    }

    /// <summary>Replaces the ranking by the rows that the server has sent.</summary>
    public void LeaderboardParser(List<LeaderboardElementV2>? rows, bool isOnArena = false, bool isEndedEvent = false)
    {
        LeaderboardList.Clear();
        LeaderboardList.AddRange((rows ?? []).Select(row => new LeaderboardDataObject
        {
            PlayerId = (string.IsNullOrEmpty(row.Id) ? row.Name : row.Id) ?? "",
            FullName = row.Name ?? "",
            Country = row.Country ?? "",
            Image = row.Image ?? "",
            Rank = row.Rank,
            Star = row.Star ?? 0,
            Crown = row.Crown ?? 0,
            TotalCrown = row.TotalCrown ?? 0,
            Points = row.Points ?? 0,
            IsOnArena = isOnArena,
            IsEndedEvent = isEndedEvent,
        }));
    }

    /// <summary>Fills the ranking with made-up players, for the developer scenes.</summary>
    public void GenerateTestLeaderboard(int length) => LeaderboardParser([.. Enumerable.Range(0, length).Select(place =>
    {
        int score = (length - place) * 10;
        return new LeaderboardElementV2
        {
            Id = Game.Random.GetHexString(32), Name = $"Chef_{Game.Random.Next(1000, 9999)}", Country = "WR",
            Image = $"a:{Game.Random.Next(1, 6)}",
            Rank = place + 1, Star = score, Crown = score, TotalCrown = score, Points = score,
        };
    })]);
}

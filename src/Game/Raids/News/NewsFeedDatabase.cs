using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public sealed record OffensivePlayer(string OffensivePlayerFullName, string OffensivePlayerImage);

/// <summary>One row of the news.</summary>
public sealed record NewsFeedDataObject(NewsItemType NewsType, OffensivePlayer? OffensivePlayer)
{
    public string Message { get; init; } = "";

    /// <summary>How many milliseconds ago the raid or help was of which the news tells.</summary>
    public long ElapsedTime { get; init; }

    /// <summary>The number of coins that a heist took.</summary>
    public long Amount { get; init; }

    // The following properties are for help from a team mate.
    public string PlayerId { get; init; } = "";
    public int EnergyAmount { get; init; }
    public string CardName { get; init; } = "";
    public long CreatedAt { get; init; }
}

/// <summary>A list of news. NewsFeedDatabase holds the player's own news, NewsFeedDatabaseTeam that of his team.</summary>
public sealed class NewsFeedDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<NewsFeedDataObject> NewsFeedList { get; set; } = [];

    public int GetItemCount() => NewsFeedList.Count;

    public void SetCell(ICell cell, int index) => (cell as NewsFeedRowObject)?.UpdateContent(NewsFeedList[index]);
}

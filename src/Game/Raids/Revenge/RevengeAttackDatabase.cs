using Bistro.Engine;

namespace Bistro.Game.Raids;

public enum RevengePlayerType
{
    Friend, Revenge,
}

/// <summary>A player whom the attack could hit instead. Rank is the number of his stars.</summary>
public sealed record RevengeAttackDataObject(string PlayerId, string FullName, string Image, int Rank, bool CanDoSabotage)
{
    /// <summary>Whether this player is the victim that the spin has drawn.</summary>
    public bool IsRandomTarget { get; init; }
}

/// <summary>The possible victims that were requested last: either those who have raided the player, or his friends.</summary>
public sealed class RevengeAttackDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<RevengeAttackDataObject> RevengeAttackList { get; set; } = [];
    public RevengePlayerType PlayerType { get; set; }

    public int GetItemCount() => RevengeAttackList.Count;

    public void SetCell(ICell cell, int index) => (cell as RevengeAttackRowObject)?.UpdateContent(RevengeAttackList[index], PlayerType);
}

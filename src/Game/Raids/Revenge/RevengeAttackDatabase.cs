using Bistro.Engine;

namespace Bistro.Game.Raids;

public enum RevengePlayerType
{
    Friend, Revenge,
}

/// <summary>Somebody whom the attack could be turned against. Rank is his stars.</summary>
public sealed record RevengeAttackDataObject(string PlayerId, string FullName, string Image, int Rank, bool CanDoSabotage)
{
    /// <summary>He is the one whom the spin has drawn.</summary>
    public bool IsRandomTarget { get; init; }
}

/// <summary>The list that was asked for last: enemies or friends.</summary>
public sealed class RevengeAttackDatabase : Asset, IRecyclableScrollRectDataSource
{
    public List<RevengeAttackDataObject> RevengeAttackList { get; set; } = [];
    public RevengePlayerType PlayerType { get; set; }

    public int GetItemCount() => RevengeAttackList.Count;

    public void SetCell(ICell cell, int index) => (cell as RevengeAttackRowObject)?.UpdateContent(RevengeAttackList[index], PlayerType);
}

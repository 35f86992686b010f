using Bistro.Wire;

namespace Bistro.Game.MiniGames;

internal static class Bundles
{
    /// <summary>Creates a RewardData with copies of these rewards. Rewards that are null are left out.</summary>
    public static RewardData Of(string? id, params IEnumerable<RewardDataObject?> items) =>
        new(id, 0, [.. items.OfType<RewardDataObject>().Select(item => new RewardDataObject { Name = item.Name, Value = item.Value })]);
}

using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Rules that all views of rewards share: which reward is worth most, and which ones can be added up.</summary>
public static class RewardRules
{
    /// <summary>The rewards, the most valuable first. Worth is for comparing bundles, where a card counts more than an outfit.</summary>
    private static readonly (string Name, int Worth)[] Priorities =
    [
        ("skin", 99_000), ("card", 100_000), ("chest", 98_000), ("shell_game", 97_000), ("trail_item", 96_000), ("arcade_token", 95_000),
        ("energy", 94_000), ("coin", 93_000), ("chef_food", 92_000), ("chef_exp", 91_000), ("wheel_token", 90_000), ("egypt_key", 89_000),
        ("merchant_token", 88_000), ("bet_blast", 87_000), ("cards_boom", 86_000), ("coin_craze", 85_000), ("ultra_attack", 84_000),
        ("village_mania", 83_000), ("diamond", 82_000),
    ];

    /// <summary>Rewards whose value isn't an amount but names a thing, so they can't be added up.</summary>
    private static readonly HashSet<string?> NonCombinableRewards =
    [
        "chest", "shell_game", "eagle_game", "card", "skin", "emote", "bet_blast", "village_mania", "village_master", "ultra_attack",
        "cards_boom", "live_event_blast", "piggy_bank_blast", "set_blast", "coin_craze",
    ];

    /// <summary>Whether a reward is a currency, whose tokens fly to their counter when it is collected.</summary>
    public static bool IsCurrency(string? name) => name is "coin" or "energy" or "arcade_token" or "trail_item" or "chef_food"
        or "chef_exp" or "trident" or "wheel_token" or "egypt_key" or "diamond";

    public static bool IsBooster(string? name) => name is "bet_blast" or "coin_craze" or "ultra_attack" or "cards_boom" or "village_mania";

    public static bool IsMiniGame(string? name) => name is "shell_game" or "eagle_game";

    /// <summary>The most valuable reward, or the last of several equal ones. Null if none has a rank.</summary>
    public static RewardDataObject? GetMostValuableReward(IEnumerable<RewardDataObject> items)
    {
        foreach (var (name, _) in Priorities)
            if (items.LastOrDefault(item => item.Name == name) is { } found) return found;
        return null;
    }

    public static int GetRewardValue(string? name) => Array.Find(Priorities, priority => priority.Name == name).Worth;

    public static int GetMostValuableRewardValue(IEnumerable<RewardDataObject> items) => GetRewardValue(GetMostValuableReward(items)?.Name);

    /// <summary>
    /// Adds up the amounts of rewards with the same name. Returns copies, because other bundles may contain the same objects.
    /// </summary>
    public static List<RewardDataObject> CombineRewards(IEnumerable<RewardDataObject> items)
    {
        var combined = new List<RewardDataObject>();
        foreach (var item in items)
        {
            var first = NonCombinableRewards.Contains(item.Name) ? null : combined.Find(other => other.Name == item.Name);
            if (first != null) first.Value += item.Value;
            else combined.Add(new RewardDataObject { Name = item.Name, Value = item.Value });
        }
        return combined;
    }
}

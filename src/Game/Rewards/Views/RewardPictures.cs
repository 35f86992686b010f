namespace Bistro.Game.Rewards;

/// <summary>The picture of each reward, which is named "Rewards_" and the reward's name.</summary>
public static class RewardPictures
{
    private static readonly Dictionary<string, string> ByName = new[]
    {
        "skin", "card", "chest", "shell_game", "eagle_game", "trail_item", "arcade_token", "energy", "coin", "chef_food", "chef_exp",
        "wheel_token", "egypt_key", "merchant_token", "trident", "diamond", "emote", "bet_blast", "cards_boom", "coin_craze",
        "ultra_attack", "village_mania", "village_master", "live_event_blast", "piggy_bank_blast", "set_blast", "joker", "merchant",
        "shield", "crown", "collectible_001", "collectible_002", "collectible_003",
    }.ToDictionary(name => name, name => $"Rewards_{name}");

    /// <summary>The pictures for skins that don't look like the reward's usual picture.</summary>
    private static readonly Dictionary<(string?, string), string> BySkin = new (string? Name, string Skin)[]
    {
        ("energy", "Energy3"), ("diamond", "Diamond1"), ("card", "Gold"), ("card", "Deck"), ("chef_food", "Free"), ("skin", "Chef"),
        ("ultra_attack", "Gold"), ("ultra_attack", "Black"), ("trail_item", "PR_2"),
    }.ToDictionary(look => look, look => $"Rewards_{look.Name}_{look.Skin}");

    public static IEnumerable<string> Names => ByName.Keys;

    /// <summary>The picture of a reward. A reward without a picture is shown as a coin.</summary>
    public static string Of(string? rewardName, string skin = "") =>
        BySkin.GetValueOrDefault((rewardName, skin)) ?? ByName.GetValueOrDefault(rewardName ?? "") ?? ByName["coin"];
}

using Bistro.Wire;

namespace Bistro.Game.LiveOps;

public static class MissionPictures
{
    /// <summary>The pictures of the action types, in their order from 1.</summary>
    private static readonly string[] Actions =
    [
        "MenuCalendar", "MenuCards", "Rewards_chest", "restaurant/Hammer", "Rewards_energy", "Rewards_arcade_token", "Rewards_wheel_token",
        "Rewards_trident", "Rewards_egypt_key", "Rewards_trail_item", "Rewards_diamond", "MenuInvite", "MenuShop", "MenuLeaderboard",
        "Reel_Attack", "Reel_MegaAttack", "Reel_Heist", "Reel_Heist", "AdClip", "MenuDailySpin", "Rewards_eagle_game", "Rewards_eagle_game",
        "Rewards_shell_game", "Rewards_shell_game", "Reel_Coin", "Reel_CoinSack", "Rewards_energy", "Rewards_card", "Farm",
    ];

    public static string OfAction(int type) => Actions.ElementAtOrDefault(type - 1) ?? "Star";

    /// <summary>The picture of the points or tokens that missions of this game give besides their rewards.</summary>
    public static string OfPoints(int gameType) => gameType switch
    {
        AchievementGameTypes.Merchant => "Rewards_merchant_token",
        AchievementGameTypes.GoldenPass => "achievements/IconGoldenPass",
        _ => "achievements/Medal",
    };
}

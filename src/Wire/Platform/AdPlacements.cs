namespace Bistro.Wire;

/// <summary>The places where the game offers an ad, by the names that client, server and ad service share.</summary>
public static class AdPlacements
{
    public const string VideoPack = "video_pack";
    public const string VideoMania = "video_mania_v2";
    public const string DailySpin = "daily_spin";
    public const string PartyGame = "tamberly_party_v1";
    public const string IapLadder = "ladder";
    public const string DailyChefFood = "daily_chef_food";
    public const string CoinShop = "coin_shop";
    public const string HeistRecover = "heist_recover";
    public const string SabotageRecover = "sabotage_recover";
    public const string ShellGameBomb = "shell_game_bomb_v2";
    public const string EagleGameSnake = "eagle_game";
    public const string EnergyGrind = "energy_grind";
    public const string RewardCalendarDoubleReward = "reward_calendar_double";

    /// <summary>The path to which the client reports that an ad was watched to its end.</summary>
    public static string AdWatchUrlForPlacementId(string placement) => $"ad/{placement}/watch";
}

using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>Switches, groups, seasons and popup queues that the server sets without a new version of the game.</summary>
public sealed class RemoteConfig
{
    [JsonPropertyName("is_ad_active")]
    public bool IsAdActive { get; set; } = true;

    [JsonPropertyName("is_first_tutorial_skip_active")]
    public bool IsFirstTutorialSkipActive { get; set; }

    [JsonPropertyName("is_meta_button_active")]
    public bool IsMetaButtonActive { get; set; } = true;

    [JsonPropertyName("is_out_of_coin_active")]
    public bool IsOutOfCoinActive { get; set; }

    [JsonPropertyName("is_chef_tutorial_skip_active")]
    public bool IsChefTutorialSkipActive { get; set; }

    [JsonPropertyName("is_store_cache_skip_active")]
    public bool IsStoreCacheSkipActive { get; set; }

    [JsonPropertyName("is_store_cache_expire_active")]
    public bool IsStoreCacheExpireActive { get; set; } = true;

    /// <summary>The speed of the game in tenths, from 10 to 20. Any other value stands for the normal speed.</summary>
    [JsonPropertyName("game_speed")]
    public int GameSpeed { get; set; } = 1;

    [JsonPropertyName("first_tutorial_group")]
    public string FirstTutorialGroup { get; set; } = "A";

    [JsonPropertyName("shop_design_group")]
    public string ShopDesignGroup { get; set; } = "A";

    [JsonPropertyName("button_color_ad_group")]
    public string ButtonColorAdGroup { get; set; } = "A";

    [JsonPropertyName("queue_login")]
    public List<string>? QueueLogin { get; set; }

    [JsonPropertyName("queue_level_up")]
    public List<string>? QueueLevelUp { get; set; }

    [JsonPropertyName("queue_out_of_energy")]
    public List<string>? QueueOutOfEnergy { get; set; }

    [JsonPropertyName("queue_shop_return")]
    public List<string>? QueueShopReturn { get; set; }

    [JsonPropertyName("queue_extra_options")]
    public List<Popup>? QueueExtraOptions { get; set; }

    [JsonPropertyName("season")]
    public string Season { get; set; } = "Default";

    [JsonPropertyName("sub_season")]
    public string SubSeason { get; set; } = "Default";
}

/// <summary>Limits how often a popup may show by itself.</summary>
public sealed class Popup
{
    public string? Id { get; set; }

    [JsonPropertyName("should_show_once")]
    public bool ShouldShowOnce { get; set; }

    /// <summary>How often a day the popup may show by itself; 0 for never.</summary>
    [JsonPropertyName("daily_limit")]
    public int DailyLimit { get; set; }
}

using System.Text.Json.Serialization;

namespace Bistro.Wire;

public static class ChefIds
{
    public const int Corgi = 1, Eagle = 2, Monkey = 3;
}

/// <summary>The reply to "chefs": what chefs there are, and what the player has of them.</summary>
public sealed class ChefConfigFull
{
    public PlayerChefConfig? Player { get; set; }
    public ChefDataConfig? Config { get; set; }
}

/// <summary>The player's chefs. A chef that is still locked is left out.</summary>
public sealed class PlayerChefConfig
{
    public int CurrentChefId { get; set; }
    public bool FreeFoodAvailable { get; set; }

    /// <summary>When the next free food for chefs is available; 0 if the server doesn't say.</summary>
    public long FreeFoodAvailableAt { get; set; }
    public List<PlayerChefDto>? Chefs { get; set; }
}

public sealed class PlayerChefDto
{
    /// <summary>The number of the chef: 1 corgi, 2 eagle, 3 monkey.</summary>
    public int ChefId { get; set; }
    public int ChefLevel { get; set; }
    public bool IsMaxLevel { get; set; }
    public int ChefExp { get; set; }
    public int SkinBoostAmount { get; set; }
    public List<int> UnlockedSkinIds { get; set; } = [];
    public int BaseBoostAmount { get; set; }

    /// <summary>The experience that the chef needs for the next level; never 0.</summary>
    public int TotalExp { get; set; }

    /// <summary>How many stars the chef's next level gives.</summary>
    public int Star { get; set; }
    public int NextLevelBaseBoostAmount { get; set; }
    public int SelectedSkinId { get; set; }
    public bool BoostActive { get; set; }
    public long BoostEndsAt { get; set; }
}

public sealed class ChefDataConfig
{
    public List<ChefDto> Chefs { get; set; } = [];
}

public sealed class ChefDto
{
    public int ChefId { get; set; }
    public string? Name { get; set; }
    public int BoostType { get; set; }
    public List<SkinDto> Skins { get; set; } = [];
    public List<ChefWardrobeModel> Wardrobe { get; set; } = [];
}

/// <summary>An outfit. Its number is the chef's × 1000 plus its place in the wardrobe from 1.</summary>
public sealed class SkinDto
{
    public int SkinId { get; set; }
    public string? Name { get; set; }
    public int BoostAmount { get; set; }
    public int Star { get; set; }
    public int Type { get; set; }
}

/// <summary>What the player gets when he owns this number of a chef's outfits.</summary>
public sealed class ChefWardrobeModel
{
    [JsonPropertyName("chef_id")]
    public int ChefId { get; set; }

    [JsonPropertyName("outfit_count")]
    public int OutfitCount { get; set; }

    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class RequestSetChefSkin
{
    public int ChefId { get; set; }
    public int SkinId { get; set; }
}

public sealed class SetChefSkinResponse
{
    public bool IsSuccess { get; set; }
    public SetChefSkinResponseConfig? Config { get; set; }
}

public sealed class SetChefSkinResponseConfig
{
    public PlayerChefConfig? Player { get; set; }
}

public class ChefFeedResponse
{
    public bool IsSuccess { get; set; }
    public ChefConfigResponse? Player { get; set; }
    public StateDto? State { get; set; }
}

public sealed class ChefExpResponse : ChefFeedResponse;

/// <summary>The chef that was fed or trained.</summary>
public sealed class ChefConfigResponse
{
    public PlayerChefDto? Chef { get; set; }
    public bool FreeFoodAvailable { get; set; }
    public long FreeFoodAvailableAt { get; set; }
}

public sealed class ChefFeedWithAdResponse : AdWatchResponse
{
    public ChefFeedResponse? Feed { get; set; }
}

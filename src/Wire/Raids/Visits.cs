/*
 * Carries the reply to a visit, in which a target's wallet, restaurant and chef start as objects
 * full of zeros, so parts left out read as 0, not null.
 */
using System.Text.Json.Serialization;

namespace Bistro.Wire;

/// <summary>What anybody may see of another player.</summary>
public sealed class VisitPlayerResponseDto
{
    public bool IsSuccess { get; set; }
    /// <summary>
    /// Nothing here ties it to IsSuccess, so check it for null by itself.
    /// </summary>
    public TargetDto? Target { get; set; }
}

public sealed class TargetDto
{
    public string? Name { get; set; }
    public string? Image { get; set; }
    public VisitWallet Wallet { get; set; } = new();
    public VisitRestaurant Restaurant { get; set; } = new();
    public ChefVisitDto Chef { get; set; } = new();
}

public sealed class VisitWallet
{
    public long Coin { get; set; }
}

/// <summary>Another player's restaurant. Its items are numbers as in StructuresDto.</summary>
public sealed class VisitRestaurant
{
    public int Level { get; set; }
    public int Building { get; set; }
    public int Farm { get; set; }
    public int Statue { get; set; }
    public int Vehicle { get; set; }
}

public sealed class ChefVisitDto
{
    /// <summary>
    /// Fixes the JSON name, whatever the serializer's naming policy or the property's name.
    /// </summary>
    [JsonPropertyName("chef_id")]
    public int ChefId { get; set; }

    [JsonPropertyName("skin_id")]
    public int SkinId { get; set; }
}

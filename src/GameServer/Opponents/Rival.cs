using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Opponents;

/// <summary>Another player as he looks now, real or simulated. Changing it changes nobody: see Rivals.</summary>
public sealed record Rival
{
    public required string Id { get; init; }
    public required string Name { get; init; }
    public required string Image { get; init; }
    public required string Country { get; init; }
    public required int ChefId { get; init; }
    public required int SkinId { get; init; }
    public required int Level { get; init; }

    /// <summary>The level of the restaurant that he builds now. On the arena it isn't his own.</summary>
    public int RestaurantLevel { get => field > 0 ? field : Level; init; }
    public required int Stars { get; init; }

    /// <summary>From the arena's restaurants, of all seasons.</summary>
    public int Crowns { get; init; }
    public required long Coins { get; init; }
    public required int Shields { get; init; }
    public required StructuresDto Structures { get; init; }

    /// <summary>Others have harmed him enough for now.</summary>
    public bool IsSafe { get; init; }

    public bool CanBeAttacked => !IsSafe && Structures.ItemsToHit().Length > 0;
}

using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Opponents;

/// <summary>Another player as he looks now, real or simulated. This is only a copy: to harm him, see Rivals.</summary>
public sealed record Rival
{
    public required string Id { get; init; }
    public required string Name { get; init; }
    public required string Image { get; init; }
    public required string Country { get; init; }
    public required int ChefId { get; init; }
    public required int SkinId { get; init; }
    public required int Level { get; init; }

    /// <summary>The level of the restaurant that this player builds now. On the arena, it differs from his own level.</summary>
    public int RestaurantLevel { get => field > 0 ? field : Level; init; }
    public required int Stars { get; init; }

    /// <summary>How many crowns this player has won on the arena, in all seasons together.</summary>
    public int Crowns { get; init; }
    public required long Coins { get; init; }
    public required int Shields { get; init; }
    public required StructuresDto Structures { get; init; }

    /// <summary>Whether this player has been attacked so much that nobody can attack him for now.</summary>
    public bool IsSafe { get; init; }

    public bool CanBeAttacked => !IsSafe && Structures.ItemsToHit().Length > 0;
}

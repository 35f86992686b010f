namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    /// <summary>The arena's running season; null while there is none.</summary>
    public ArenaInitDto? Arena { get; set; }
}

public sealed record ArenaInitDto(EndRewards? Rewards);

public sealed record ArenaPickRequest(int PickedRestaurant);

public sealed record PickArenaResultV4Dto(bool IsSuccess, StructurePrices? Prices, StateDto? State);

public sealed record ArenaResult(bool IsSuccess, PlayerResult? Player);

public sealed record PlayerResult(int Rank);

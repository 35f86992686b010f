using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>Knows which prizes are worth confetti and the great fanfare.</summary>
public sealed class GrandPrizes : Asset
{
    private const int LastCheapLevel = 5, Statue = 3;

    public IntVariable PlayerLevelActualWhenOnArena = null!;
    public KitchenConfig KitchenConfig = null!;

    /// <summary>
    /// Whether the rewards hold at least that much energy, or coins that pay for a star. On the first levels any handful of coins pays for
    /// one, so there only energy counts.
    /// </summary>
    public bool Includes(RewardData rewards, int energy) => rewards.ContainedRewards.Exists(reward => reward.Name switch
    {
        "energy" => reward.Value >= energy,
        "coin" => PlayerLevelActualWhenOnArena.Value > LastCheapLevel && reward.Value >= PriceOfStar,
        _ => false,
    });

    private long PriceOfStar => KitchenConfig.NormalPriceListForStructureIndex(Statue).GetValueOrDefault("0", long.MaxValue);
}

/*
 * Writes a fixed player, prices and chest types into the assets that the game reads. FeatureScene
 * calls MakeUp during its layout when made-up answers are switched on, before it builds the main
 * scene, so the game's views start with these values. What a single feature needs is added later,
 * in the scene's own MakeUp. Tomorrow depends on the server time that MakeUp sets, so read it
 * afterwards.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>A made-up player, for scenes without a login.</summary>
public sealed class MockPlayerData : Asset
{
    private const int Level = 12, LevelCount = 80;
    /// <summary>
    /// One day in milliseconds: 24 × 60 × 60 × 1000.
    /// </summary>
    private const long Day = 86_400_000;

    /// <summary>
    /// The order matters, because MakeUp derives each SkinId from the position. TestChestManager
    /// relies on LuckyChest being the fourth.
    /// </summary>
    private static readonly string[] ChestNames = ["CommonChest", "DeluxeChest", "MagicalChest", "LuckyChest"];

    public LongVariable PlayerCoin = null!, ServerTime = null!;
    public IntVariable PlayerEnergy = null!, PlayerLevel = null!, PlayerShield = null!, PlayerStar = null!;
    public IntVariable BetMultiplier = null!, MaxMetaCount = null!;
    public BoolVariable IsTutorialCompleted = null!;
    public StringVariable FullName = null!, Image = null!;
    public PlayerMetaData PlayerMetaData = null!;
    public KitchenConfig KitchenConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public ChestConfig ChestConfig = null!;

    /// <summary>The time at which made-up events end, in server milliseconds.</summary>
    public long Tomorrow => ServerTime.Value + Day;

    public void MakeUp()
    {
        // Taken from the game's calendar rather than the system clock, so made-up end times follow
        // the same clock as the game.
        ServerTime.Value = Game.Time.Calendar.GetUtcNow().ToUnixTimeMilliseconds();
        FullName.Value = "Mia";
        Image.Value = "a:6";
        IsTutorialCompleted.Value = true;
        MaxMetaCount.Value = LevelCount;
        PlayerCoin.Value = 5_000_000;
        PlayerEnergy.Value = 30;
        PlayerShield.Value = 2;
        PlayerStar.Value = 220;
        BetMultiplier.Value = 1;
        // The level goes through PlayerMetaData instead of being written to PlayerLevel here.
        PlayerMetaData.SetLevel(Level);
        PlayerEnergyConfig.Set(null);
        PlayerShieldConfig.Set(null);
        // Prices runs once for each structure, so the four tables are separate objects and a
        // change to one leaves the others alone.
        KitchenConfig.SetPrices(new() { Prices = new() { Building = Prices(), Farm = Prices(), Vehicle = Prices(), Statue = Prices() } });
        // SkinId starts at 1, not 0: CommonChest gets 1 and LuckyChest gets 4.
        ChestConfig.ParseChestConfig(
            [.. ChestNames.Select((name, i) => new Chest { SkinId = i + 1, Name = name, DisplayType = DisplayType.Default })]);
    }

    /// <summary>
    /// Returns 16 prices: the key "0" and three keys for each number of stars from 1 to 5. One star
    /// gives "122" = 20,000, "121" = 5,000 and "120" = 5,000; five stars give "522" = 60,000, and
    /// 25,000 for both "521" and "520".
    /// </summary>
    private static StructureCost Prices()
    {
        var prices = new StructureCost { ["0"] = 10_000 };
        for (int stars = 1; stars <= 5; stars++)
            (prices[$"{stars}22"], prices[$"{stars}21"], prices[$"{stars}20"]) = ((stars + 1) * 10_000, stars * 5_000, stars * 5_000);
        return prices;
    }
}

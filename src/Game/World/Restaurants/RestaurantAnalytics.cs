using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;

namespace Bistro.Game.World;

/// <summary>Reports every build and every finished restaurant to analytics, also on the arena.</summary>
public sealed class RestaurantAnalytics : AnalyticsEvents
{
    public PlayerMetaData PlayerMetaData = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!;
    public LongVariable PlayerCoin = null!, RequiredCoinForUpgrade = null!;
    public BoolVariable IsTutorialActive = null!;
    public BoosterConfig BoosterConfigVillageMania = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    public void Build(string structure, bool isOnArena, bool isRepair)
    {
        if (IsTutorialActive.Value) return;
        string code = PlayerMetaData.LevelMetaAtIndex(MetaData.IndexOf(structure));
        Send(isOnArena ? "arena_build" : "build", () =>
        [
            Level, ("score", PlayerStar.Value), ("coin_spent", RequiredCoinForUpgrade.Value), ("coin", PlayerCoin.Value),
            ("id_item", structure), ("item_level", code == "" ? "unknown" : code), ("energy", PlayerEnergy.Value),
            ("is_repair", isRepair ? 1 : 0),
            ("booster", BoosterConfigVillageMania.IsAvailable ? BoosterConfigVillageMania.BoostAmount / 100f : 0f),
        ]);
    }

    /// <summary>Reports a finished restaurant. Must be called while the player is still on its level.</summary>
    public void LevelUp()
    {
        bool isOnArena = FeatureUnlockController.IsOnArena();
        Send(isOnArena ? "arena_level_up" : "level_up", () =>
            [(isOnArena ? "master_level" : "level", Level.Value), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value)]);
        Guard(() =>
        {
            int level = AnalyticsManager.CalculateLevelWithArena();
            Attribute($"level{level}_completed");
            Attribute("af_level");
            Game.Preferences.Set("PlayerLastLevelCompleted", level);
        });
    }
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>Takes over which ads the server offers. It says so in its first reply, and again after every ad.</summary>
public sealed class AdConfigReader : Asset
{
    public VideoPackConfig VideoPackConfig = null!;
    public HeistRecoverConfig HeistRecoverConfig = null!;
    public SabotageRecoverConfig SabotageRecoverConfig = null!;
    public EnergyGrindConfig EnergyGrindConfig = null!, CoinShopPlacementConfig = null!;
    public DailySpinData DailySpinData = null!;
    public ShellGameData ShellGameData = null!;
    public EagleGameConfig EagleGameConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public IntVariable TotalRewardedAds = null!;
    public BoolVariable IsAdActive = null!;
    public GameEvent ResponseAdConfig = null!;

    public void ResetAllAdsConfigAvailabilities()
    {
        VideoPackConfig.IsAvailable = HeistRecoverConfig.IsAvailable = SabotageRecoverConfig.IsAvailable = false;
        EnergyGrindConfig.IsAvailable = DailySpinData.IsAdSpinAvailable = false;
        EagleGameConfig.IsAdAvailable = ShellGameData.IsAdAvailable = false;
    }

    /// <summary>Takes over which ads are on offer. Null changes nothing. While the server has switched ads off, none is offered.</summary>
    public void CheckAndParseAdConfig(AdConfigV2Dto? ads)
    {
        if (ads == null) return;
        if (!IsAdActive.Value) ads = new() { EndOfDay = ads.EndOfDay, CountTotal = ads.CountTotal };
        VideoPackConfig.CountdownData.SetEndTime(ads.EndOfDay);
        TotalRewardedAds.Value = ads.CountTotal;
        ParseVideoPack(ads.VideoPackConfig);
        ParseHeistRecover(ads.HeistRecoverConfig);
        ParseSabotageRecover(ads.SabotageRecoverConfig);
        (DailySpinData.IsAdSpinAvailable, DailySpinData.PlacementName) = (ads.DailySpinConfig.IsAvailable, ads.DailySpinConfig.PlacementId);
        ChefSkinPlayer.IsAdAvailable = ads.DailyChefFoodConfig.IsAvailable;
        ParseEnergyGrind(ads.EnergyGrindConfig);
        ParseCoinShop(ads.CoinShopPlacementConfig);
        EagleGameConfig.IsAdAvailable = ads.EagleGameConfig.IsAvailable;
        ShellGameData.IsAdAvailable = ads.ShellGameConfig.IsAvailable;
        ResponseAdConfig.Raise();
    }

    private void ParseVideoPack(VideoPackPlacementConfigDto offer)
    {
        var pack = VideoPackConfig;
        (pack.ConfigId, pack.PlacementName, pack.IsAvailable) = ("VideoPackConfig", offer.PlacementId, offer.IsAvailable);
        (pack.HasLimitedCount, pack.Count, pack.MaxAdCount) = (true, offer.Count, offer.MaxCount);
        pack.FloatingIconOrder = offer.Order;
        pack.Rewards = new RewardData { ContainedRewards = offer.Rewards };
    }

    /// <summary>Takes over the offer to get stolen coins back. What the server leaves out stays as it was.</summary>
    private void ParseHeistRecover(HeistRecoverConfigType offer)
    {
        var heist = HeistRecoverConfig;
        heist.IsAvailable = offer.IsAvailable;
        if (!offer.IsAvailable) return;
        if (offer.Thief is { } thief)
        {
            heist.OffensivePlayerId = thief.Id ?? "";
            heist.OffensivePlayerFullName = thief.FullName ?? "";
            heist.OffensivePlayerImage = thief.Image ?? "";
        }
        (heist.ElapsedTime, heist.PlacementName) = (offer.ElapsedTime, offer.PlacementId);
        if (offer.Rewards.FindLast(reward => reward.Name == "coin") is { } coins) heist.RecoverAmount = coins.Value;
    }

    private void ParseSabotageRecover(SabotageRecoverPlacementConfigDto offer)
    {
        (SabotageRecoverConfig.IsAvailable, SabotageRecoverConfig.PlacementName) = (offer.IsAvailable, offer.PlacementId);
        if (offer.IsAvailable) SabotageRecoverConfig.Structure = offer.Structure ?? "";
    }

    /// <summary>Takes over the offer of energy for ads. It is never available, as the server has no way to say that it is.</summary>
    private void ParseEnergyGrind(EnergyGrindPlacementConfigDto offer)
    {
        var grind = EnergyGrindConfig;
        grind.IsAvailable = grind.HasLimitedCount = false;
        (grind.Count, grind.FloatingIconOrder, grind.PlacementName) = (offer.Count, offer.Order, offer.PlacementId);
        SetRewards(grind, offer.Rewards);
    }

    private void ParseCoinShop(CoinShopPlacementConfigDto offer)
    {
        var row = CoinShopPlacementConfig;
        (row.IsAvailable, row.PlacementName, row.Order) = (offer.IsAvailable, offer.PlacementId, offer.Order);
        SetRewards(row, offer.Rewards);
    }

    private static void SetRewards(EnergyGrindConfig placement, List<RewardDataObject> rewards)
    {
        placement.Rewards.Clear();
        foreach (var reward in rewards) placement.Rewards.TryAdd(reward.Name ?? "", reward.Value);
    }
}

using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// Remembers for which offer the present ad is shown. The offer sets it before the ad. When the ad has ended, each offer asks here whether
/// the ad was its own.
/// </summary>
public sealed class EnumVariableHolderAdUnitPlacement : Asset
{
    /// <summary>The offer for which the ad is shown, as one of AdPlacements. Empty before the first ad.</summary>
    public string CurrentValue { get; set; } = "";

    public bool IsCurrentVideoPack => CurrentValue == AdPlacements.VideoPack;
    public bool IsCurrentVideoMania => CurrentValue == AdPlacements.VideoMania;
    public bool IsCurrentDailySpin => CurrentValue == AdPlacements.DailySpin;
    public bool IsCurrentPartyGame => CurrentValue == AdPlacements.PartyGame;
    public bool IsCurrentIapLadder => CurrentValue == AdPlacements.IapLadder;
    public bool IsCurrentDailyChefFood => CurrentValue == AdPlacements.DailyChefFood;
    public bool IsCurrentCoinShop => CurrentValue == AdPlacements.CoinShop;
    public bool IsCurrentHeistRecover => CurrentValue == AdPlacements.HeistRecover;
    public bool IsCurrentSabotageRecover => CurrentValue == AdPlacements.SabotageRecover;
    public bool IsCurrentShellGameBomb => CurrentValue == AdPlacements.ShellGameBomb;
    public bool IsCurrentEagleGameSnake => CurrentValue == AdPlacements.EagleGameSnake;
    public bool IsCurrentEnergyGrind => CurrentValue == AdPlacements.EnergyGrind;
    public bool IsCurrentRewardCalendarDoubleReward => CurrentValue == AdPlacements.RewardCalendarDoubleReward;

    public void SetCurrentVideoPack() => CurrentValue = AdPlacements.VideoPack;
    public void SetCurrentVideoMania() => CurrentValue = AdPlacements.VideoMania;
    public void SetCurrentDailySpin() => CurrentValue = AdPlacements.DailySpin;
    public void SetCurrentPartyGame() => CurrentValue = AdPlacements.PartyGame;
    public void SetCurrentIapLadder() => CurrentValue = AdPlacements.IapLadder;
    public void SetCurrentDailyChefFood() => CurrentValue = AdPlacements.DailyChefFood;
    public void SetCurrentCoinShop() => CurrentValue = AdPlacements.CoinShop;
    public void SetCurrentHeistRecover() => CurrentValue = AdPlacements.HeistRecover;
    public void SetCurrentSabotageRecover() => CurrentValue = AdPlacements.SabotageRecover;
    public void SetCurrentShellGameBomb() => CurrentValue = AdPlacements.ShellGameBomb;
    public void SetCurrentEagleGameSnake() => CurrentValue = AdPlacements.EagleGameSnake;
    public void SetCurrentEnergyGrind() => CurrentValue = AdPlacements.EnergyGrind;
    public void SetCurrentRewardCalendarDoubleReward() => CurrentValue = AdPlacements.RewardCalendarDoubleReward;

    public string GetCurrentPlacementString() => CurrentValue;
}

using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Platform;

/// <summary>
/// The place for which the present ad is shown. Who offers an ad sets it; who hears of an ad's end asks whether it was theirs.
/// It stays set until the next offer.
/// </summary>
public sealed class EnumVariableHolderAdUnitPlacement : Asset
{
    /// <summary>One of AdPlacements; empty before the first offer.</summary>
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

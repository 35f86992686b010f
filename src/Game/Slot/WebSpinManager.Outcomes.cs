using Bistro.Game.Framework;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>Writes what a spin has brought into the variables that other classes read.</summary>
public sealed partial class WebSpinManager
{
    private const int WildSpinCount = 5;

    /// <summary>The victim of the heist. During a heist, all but HeistVictimName may change to the victim of the next one.</summary>
    public StringVariable HeistPlayerId = null!, HeistVictimName = null!, NextVictimName = null!, HeistPlayerImage = null!;
    public LongVariable HeistCoinAmount = null!, HeistPlayerCoin = null!;
    public MetaData HeistPlayerMeta = null!;

    /// <summary>For each of the victim's three safes, whether it is already open.</summary>
    public BoolArrayVariable HeistSafeStatus = null!;

    public StringVariable SabotagePlayerFullname = null!, SabotagePlayerId = null!, SabotagePlayerImage = null!;
    public LongVariable SabotageCoinAmount = null!;
    public MetaData SabotagePlayerMeta = null!;
    public IntVariable SabotageAvailableNumberOfAttacks = null!;

    public IntArrayVariable SpinWildResultReels = null!;

    /// <summary>The coins that the player has won so far, after each spin of the wild game.</summary>
    public LongListVariable SpinWildResultCoins = null!;

    public LongVariable WildCoinReward = null!, BoostWildCoinReward = null!, FinalWildCoinReward = null!;

    private void SetPrizes(SpinPrizes prizes, SpinPlayResponseV6 response)
    {
        SpinEnergyAmount.Value = 0;
        if (prizes.HasFlag(SpinPrizes.Coins)) SetCoins(response);
        if (prizes.HasFlag(SpinPrizes.Energy)) SetEnergy(response);
        if (prizes.HasFlag(SpinPrizes.Shields)) SetShields(response);
        if (prizes.HasFlag(SpinPrizes.Heist)) SetHeistTarget(response.Heist?.Target);
        if (prizes.HasFlag(SpinPrizes.Sabotage)) SetSabotageTarget(response);
        if (prizes.HasFlag(SpinPrizes.Wild)) SetWildResult(response.Wild!);
        if (prizes.HasFlag(SpinPrizes.LiveEvents)) SetEventProgress(response);
    }

    private void SetCoins(SpinPlayResponseV6 response)
    {
        foreach (var reward in response.Rewards)
            if (reward.Name == "coin") SpinCoinAmount.Value = reward.Value;
    }

    private void SetEnergy(SpinPlayResponseV6 response)
    {
        foreach (var reward in response.Rewards)
            if (reward.Name == "energy") SpinEnergyAmount.Value = (int)reward.Value;
    }

    /// <summary>Reads the shields that were won, or the energy that the player gets for shields without room.</summary>
    private void SetShields(SpinPlayResponseV6 response)
    {
        foreach (var reward in response.Rewards)
        {
            if (reward.Name is not ("energy" or "shield")) continue;
            IsShieldFull.Value = reward.Name == "energy";
            (IsShieldFull.Value ? SpinEnergyAmount : SpinShieldAmount).Value = (int)reward.Value;
        }
    }

    private void SetEventProgress(SpinPlayResponseV6 response)
    {
        if (LiveEventConfig.IsCompleted || response.Event is not { } progress) return;
        LiveEventConfig.HasProgression = true;
        LiveEventConfig.IsCompleted = progress.IsCompleted;
        LiveEventConfig.CurrentMissionIndex = progress.CurrentMissionIndex;
        LiveEventConfig.CurrentMilestoneIndex = progress.CurrentMilestoneIndex;
        LiveEventConfig.CurrentPoint = progress.CurrentPoint;
        foreach (var reward in response.Rewards)
            if (reward.Name == "event") SpinEventItemAmount.Value = (int)reward.Value;
    }

    private void SetHeistTarget(HeistTargetResponseDto? target)
    {
        if (target == null) return;
        (HeistCoinAmount.Value, HeistPlayerCoin.Value) = (target.HeistAmount, target.Coins);
        HeistPlayerImage.Value = target.Image ?? "";
        HeistPlayerId.Value = target.Id ?? "";
        HeistVictimName.Value = NextVictimName.Value = target.Name ?? "";
        SetRestaurant(HeistPlayerMeta, target.Kitchen);
        HeistSafeStatus.SetValue(target.Safes);
    }

    private void SetSabotageTarget(SpinPlayResponseV6 response)
    {
        var target = response.Sabotage ?? response.MegaSabotage ?? throw new InvalidDataException("The attack has no target");
        SabotageAvailableNumberOfAttacks.Value = response.MegaSabotage == null ? 1 : 3;
        SabotagePlayerId.Value = target.Id ?? "";
        SabotagePlayerFullname.Value = target.Name ?? "";
        SabotagePlayerImage.Value = target.Image ?? "";
        SetRestaurant(SabotagePlayerMeta, target.Kitchen);
        SabotageCoinAmount.Value = 0;
        BoosterConfigUltraAttack.CurrentStatus = response is { MegaSabotage: null, Sabotage.Hits: > 1 };
    }

    /// <summary>Reads a restaurant from the server. Levels that this version of the game doesn't know look like its last level.</summary>
    private void SetRestaurant(MetaData restaurant, Kitchen? kitchen) => restaurant.Take(kitchen, MaxMetaCount.Value);

    private void SetWildResult(WildResultDto wild)
    {
        WildCoinReward.Value = wild.MultipliedWildReward;
        FinalWildCoinReward.Value = wild.MultipliedTotalCoin;
        SpinWildResultReels.SetValue([.. wild.Reels.SelectMany(reels => reels)]);
        long coins = 0;
        SpinWildResultCoins.SetValue(wild.ReelCoins.Take(WildSpinCount).Select(won => coins += won).ToList());

        BoosterConfigCoinCraze.CurrentStatus = false;
        foreach (var booster in wild.Boosters)
        {
            if (booster.Trigger != BoostTrigger.CoinCrazeBoost) continue;
            BoostWildCoinReward.Value = booster.After - booster.Before;
            BoosterConfigCoinCraze.CurrentStatus = true;
        }
    }
}

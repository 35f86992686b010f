using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One booster: for a while it makes coins, attacks or cards worth more.</summary>
public sealed class BoosterConfig : Config
{
    /// <summary>The booster had its part in the last outcome.</summary>
    public bool CurrentStatus;

    /// <summary>CurrentStatus as it was when the last attack ended.</summary>
    public bool PreviousStatus;

    /// <summary>The ultra attack's variant, 1 to 3.</summary>
    public int Type;

    /// <summary>The ultra attack's variant and limit, written one after the other.</summary>
    public int BoosterId;

    /// <summary>In percent, or the hits of one ultra attack.</summary>
    public float BoostAmount;

    /// <summary>How many ultra attacks were granted, and how many of them are made.</summary>
    public int TotalEffectAmount, UsedEffectAmount;

    /// <summary>What the last attack hit; "shield" for a hit that was blocked.</summary>
    public List<string> UltraAttackTargets { get; set; } = [];

    /// <summary>The bundle of the village master, or of the piggy bank's booster.</summary>
    public RewardData RewardData { get; set; } = new();

    /// <summary>The last of this kind in the table of boosters that can be won.</summary>
    public BoosterData? BoosterDataObject { get; set; }

    public int RemainingEffectAmount => TotalEffectAmount - UsedEffectAmount;

    public bool UltraAttackTargetsHasItem() => GetUltraAttackTargetItemCount() > 0;

    public int GetUltraAttackTargetItemCount() => UltraAttackTargets.Count(static target => target != "shield");

    /// <summary>A booster lasts minutes: it runs to its very end.</summary>
    public override long GetCountdownBuffer() => 1000;
}

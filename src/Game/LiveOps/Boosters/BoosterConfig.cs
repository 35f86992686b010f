using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// One booster: for a while it makes coins, attacks or cards worth more.
public sealed class BoosterConfig : Config
{
    /// The booster had its part in the last outcome.
    public bool CurrentStatus;

    /// CurrentStatus as it was when the last attack ended.
    public bool PreviousStatus;

    /// The ultra attack's variant, 1 to 3.
    public int Type;

    /// The ultra attack's variant and limit, written one after the other.
    public int BoosterId;

    /// In percent, or the hits of one ultra attack.
    public float BoostAmount;

    /// How many ultra attacks were granted, and how many of them are made.
    public int TotalEffectAmount, UsedEffectAmount;

    /// What the last attack hit; "shield" for a hit that was blocked.
    public List<string> UltraAttackTargets { get; set; } = [];

    /// The bundle of the village master, or of the piggy bank's booster.
    public RewardData RewardData { get; set; } = new();

    /// The last of this kind in the table of boosters that can be won.
    public BoosterData? BoosterDataObject { get; set; }

    public int RemainingEffectAmount => TotalEffectAmount - UsedEffectAmount;

    public bool UltraAttackTargetsHasItem() => GetUltraAttackTargetItemCount() > 0;

    public int GetUltraAttackTargetItemCount() => UltraAttackTargets.Count(static target => target != "shield");

    /// A booster lasts minutes: it runs to its very end.
    public override long GetCountdownBuffer() => 1000;
}

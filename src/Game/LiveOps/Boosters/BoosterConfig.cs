using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One booster: for a while it makes coins, attacks or cards worth more.</summary>
public sealed class BoosterConfig : Config
{
    /// <summary>Whether the booster has made the outcome of the last spin better.</summary>
    public bool CurrentStatus;

    /// <summary>CurrentStatus as it was when the last attack ended.</summary>
    public bool PreviousStatus;

    /// <summary>The ultra attack's variant, 1 to 3.</summary>
    public int Type;

    /// <summary>
    /// The ultra attack's variant and its number of attacks, written as one number for analytics: 13 is variant 1 with 3.
    /// </summary>
    public int BoosterId;

    /// <summary>The booster's effect in percent; for the ultra attack, how many items one attack hits.</summary>
    public float BoostAmount;

    /// <summary>How many ultra attacks the player has got, and how many of them he has used.</summary>
    public int TotalEffectAmount, UsedEffectAmount;

    /// <summary>The items that the last ultra attack hit besides the chosen one. "shield" stands for a hit that was blocked.</summary>
    public List<string> UltraAttackTargets { get; set; } = [];

    /// <summary>The rewards that the village master or the booster of the piggy bank brings.</summary>
    public RewardData RewardData { get; set; } = new();

    /// <summary>The last booster of this kind in the list of those that can be won.</summary>
    public BoosterData? BoosterDataObject { get; set; }

    public int RemainingEffectAmount => TotalEffectAmount - UsedEffectAmount;

    public bool UltraAttackTargetsHasItem() => GetUltraAttackTargetItemCount() > 0;

    public int GetUltraAttackTargetItemCount() => UltraAttackTargets.Count(static target => target != "shield");

    /// <summary>How many milliseconds before the server's end time the booster ends for the player.</summary>
    public override long GetCountdownBuffer() => Booster.EndsEarlier;
}

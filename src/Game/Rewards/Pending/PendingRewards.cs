using Bistro.Engine;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.Game.Rewards;

/// <summary>Bundles of rewards in the order in which they came: all that wait on the server, or those that are being collected.</summary>
public sealed class PendingRewards : Asset
{
    public List<RewardData> List { get; } = [];

    public RewardData? ReturnRewardOfType(Trigger trigger) => List.Find(bundle => bundle.RewardTrigger == (int)trigger);

    public bool Has(Trigger trigger) => ReturnRewardOfType(trigger) != null;

    /// <summary>A bundle without a trigger counts as -1.</summary>
    public IEnumerable<RewardData> WithTrigger(Trigger trigger) => List.Where(bundle => (bundle.RewardTrigger ?? -1) == (int)trigger);

    /// <summary>The items of all bundles.</summary>
    public IEnumerable<RewardDataObject> Items => List.SelectMany(static bundle => bundle.ContainedRewards);

    public void Set(IEnumerable<RewardData> bundles)
    {
        var copy = bundles.ToArray();
        List.Clear();
        List.AddRange(copy);
    }

    public void RemoveItems(Predicate<RewardDataObject> match) => List.ForEach(bundle => bundle.ContainedRewards.RemoveAll(match));
}

/// <summary>What the merchant has to sell, oldest first. His popup takes the offers from the front.</summary>
public sealed class PendingMerchantRewards : Asset
{
    public List<PendingMerchantData> Elements { get; } = [];

    public sealed record PendingMerchantData(string Id, string PaymentType, long Price, RewardData RewardData);
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>A list of reward bundles in the order in which they came. One list has all that wait, another those being collected.</summary>
public sealed class PendingRewards : Asset
{
    public List<RewardData> List { get; } = [];

    public RewardData? ReturnRewardOfType(Trigger trigger) => List.Find(bundle => bundle.RewardTrigger == (int)trigger);

    public bool Has(Trigger trigger) => ReturnRewardOfType(trigger) != null;

    /// <summary>The bundles with that trigger, the reason why the player got them. A bundle without a trigger counts as -1.</summary>
    public IEnumerable<RewardData> WithTrigger(Trigger trigger) => List.Where(bundle => (bundle.RewardTrigger ?? -1) == (int)trigger);

    /// <summary>The rewards in all bundles.</summary>
    public IEnumerable<RewardDataObject> Items => List.SelectMany(static bundle => bundle.ContainedRewards);

    public void Set(IEnumerable<RewardData> bundles)
    {
        var copy = bundles.ToArray();
        List.Clear();
        List.AddRange(copy);
    }

    public void RemoveItems(Predicate<RewardDataObject> match) => List.ForEach(bundle => bundle.ContainedRewards.RemoveAll(match));
}

/// <summary>
/// What the merchant offers, the oldest first. The device keeps it until the player has answered, as the server sends it only once.
/// </summary>
public sealed class PendingMerchantRewards : Asset
{
    public StringVariable PlayerId = null!;

    public IReadOnlyList<PendingMerchantData> Elements => Offers;

    private List<PendingMerchantData> Offers =>
        field ??= WireJson.Read<List<PendingMerchantData>>(Game.Preferences.GetProtected(Key, "[]"));

    private string Key => $"MerchantOffers_{PlayerId.Value}";

    public void Add(MerchantDto offer)
    {
        Offers.Add(new(offer.Id, offer.Price.Name ?? "", offer.Price.Value, new(offer.Id, 0, [offer.Reward])));
        Keep();
    }

    public void RemoveFirst()
    {
        Offers.RemoveAt(0);
        Keep();
    }

    /// <summary>Removes the merchant's offers that the server no longer has, because they were sold before the player saw them.</summary>
    public void KeepOnly(ICollection<string> ids)
    {
        if (Offers.RemoveAll(offer => !ids.Contains(offer.Id)) > 0) Keep();
    }

    private void Keep()
    {
        if (Offers.Count == 0) Game.Preferences.Delete(Key);
        else Game.Preferences.SetProtected(Key, WireJson.Write(Offers));
        Game.Preferences.Save();
    }

    public sealed record PendingMerchantData(string Id, string PaymentType, long Price, RewardData RewardData);
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>The configs of the eight boosters. Reads from the server's replies which of them run.</summary>
public sealed class BoosterConfigs : Asset
{
    public BoosterDataDictionary BoosterDataDictionary = null!;

    private readonly Dictionary<BoosterKind, BoosterConfig> configs = [];

    public IEnumerable<BoosterConfig> All => configs.Values;

    /// <summary>The config of the booster of this kind. The name of its asset is "BoosterConfig" with the kind at the end.</summary>
    public BoosterConfig this[BoosterKind kind] => configs[kind];

    /// <summary>Reads the first reply: which boosters run, and which can be won.</summary>
    public void CheckAndParseBoosterConfig(BoosterEvents? boosters)
    {
        SwitchOff();
        if (boosters == null) return;
        ParsePlayerBoosters(boosters.PsEvents ?? []);
        if (boosters.Data != null) ParseBoosterData(boosters.Data);
    }

    public void SwitchOff(BoosterKind? except = null)
    {
        foreach (var (kind, config) in configs)
            if (kind != except) config.IsAvailable = false;
    }

    public void ParsePlayerBoosters(List<Booster> boosters)
    {
        foreach (var booster in boosters)
        {
            if (!configs.TryGetValue((BoosterKind)booster.Type, out var config)) continue;
            (config.ConfigId, config.FloatingIconOrder) = (booster.Id, booster.FloatingIconOrder);
            config.SetEndTime(booster.EndsAt);
            config.IsAvailable = config.CountdownData.RemainingTimeCountdown > 0;
            ParseDetails(config, booster);
        }
    }

    protected override void OnLoaded()
    {
        foreach (var kind in Enum.GetValues<BoosterKind>()) configs[kind] = Game.Assets.Get<BoosterConfig>($"BoosterConfig{kind}");
    }

    private void ParseDetails(BoosterConfig config, Booster booster)
    {
        switch ((BoosterKind)booster.Type)
        {
            case BoosterKind.UltraAttack when booster.UltraAttack is { } attack:
                (config.Type, config.BoostAmount) = (attack.Type, attack.Hits);
                (config.TotalEffectAmount, config.UsedEffectAmount) = (attack.Limit, attack.Used);
                config.BoosterId = int.TryParse($"{attack.Type}{attack.Limit}", out int id) ? id : 0;
                break;
            case BoosterKind.CardsBoom when booster.CardsBoom is { } boom:
                config.BoostAmount = boom.Percent;
                break;
            case BoosterKind.CoinCraze when booster.CoinCraze is { } craze:
                config.BoostAmount = craze.Percent;
                break;
            case BoosterKind.VillageMaster when booster.VillageMaster is { } bundle:
                config.RewardData = Bundle($"VillageMasterReward_{booster.Id}", bundle);
                break;
            case BoosterKind.PiggyBank when booster.PiggyBankBlast is { } bundle:
                config.RewardData = Bundle($"PiggyBankReward_{booster.Id}", bundle);
                break;
        }
    }

    private RewardData Bundle(string name, BoosterBundle bundle) =>
        new($"{name}_{Game.Random.GenerateRandomAlphaNumericStr(4)}", rewardTrigger: 0, bundle.Rewards);

    private void ParseBoosterData(BoosterDataDto data)
    {
        BoosterDataDictionary.ResetData();
        foreach (var offer in data.BetBlast ?? [])
            Add(BoosterKind.BetBlast, "bet_blast", new(offer.Id, BoosterType.BetBlast, 0, Seconds(offer), 0, 0));
        foreach (var offer in data.UltraAttack ?? [])
            Add(BoosterKind.UltraAttack, "ultra_attack",
                Timed(offer, BoosterType.UltraAttack, Seconds(offer)) with { Repeat = offer.Hits });
        foreach (var offer in data.VillageMania ?? [])
            Add(BoosterKind.VillageMania, "village_mania", Timed(offer, BoosterType.VillageMania, offer.Discount));
        foreach (var offer in data.CardsBoom ?? [])
            Add(BoosterKind.CardsBoom, "cards_boom", Timed(offer, BoosterType.CardsBoom, offer.Discount));
        foreach (var offer in data.CoinCraze ?? [])
            Add(BoosterKind.CoinCraze, "coin_craze", Timed(offer, BoosterType.CoinCraze, offer.Percent));

        static long Seconds(BoosterOfferDto offer) => offer.DurationMs / 1000;
        static BoosterData Timed(BoosterOfferDto offer, BoosterType type, long value) => new(offer.Id, type, 0, value, Seconds(offer), 0);
    }

    private void Add(BoosterKind kind, string rewardName, BoosterData entry) =>
        BoosterDataDictionary.AddBoosterDataToStaticMap(rewardName, this[kind].BoosterDataObject = entry);
}

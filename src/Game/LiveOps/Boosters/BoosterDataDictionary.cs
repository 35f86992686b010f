using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.LiveOps;

public enum BoosterType { CoinCraze = 1, BetBlast = 2, CardsBoom = 3, VillageMania = 4, UltraAttack = 5 }

/// <summary>
/// One booster that can be won. Value is a percentage, or seconds for bet blast and ultra attack; Duration is in seconds.
/// </summary>
public sealed record BoosterData(long Id, BoosterType Type, int SubType, long Value, long Duration, int Repeat);

/// <summary>The boosters that can be won, with their effects. A reward names its booster by the id.</summary>
public sealed class BoosterDataDictionary : Asset
{
    public LocalizationManager LocalizationManager = null!;

    private readonly Dictionary<(string RewardName, long Id), BoosterData> entries = [];

    /// <summary>Adds a booster that can be won. If there is one with this name and id, that one stays.</summary>
    public void AddBoosterDataToStaticMap(string rewardName, BoosterData data) => entries.TryAdd((rewardName, data.Id), data);

    public BoosterData? GetBoosterData(string rewardName, long value) => entries.GetValueOrDefault((rewardName, value));

    public void ResetData() => entries.Clear();

    public string GetBoosterRewardValueText(string rewardName, long value) => GetBoosterData(rewardName, value) switch
    {
        { Type: BoosterType.CoinCraze } data => data.Value.ToPercent(),
        { Type: BoosterType.BetBlast or BoosterType.UltraAttack } data => LocalizationManager.ToDHMS(data.Value),
        { Type: BoosterType.CardsBoom } data => $"+{data.Value.ToPercent()}",
        { Type: BoosterType.VillageMania } data => LocalizationManager.BoosterCardsBoomOff($"{data.Value}"),
        _ => "",
    };
}

/*
 * Turns a reward into the text shown with it, by sorting its name into the groups of RewardRules.
 * The static methods need only the reward, while GetValueTextForRewardType also reads
 * LocalizationManager and BoosterDataDictionary, so both must be set before it is called.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Game.Rewards;

/// <summary>Whether the amount of a reward is written below its picture.</summary>
public enum TextVisibility { RegardingRewardType, Enabled, Disabled }

/// <summary>The texts for rewards, below their pictures and within other texts.</summary>
public sealed class RewardTexts : Asset
{
    private static readonly SKColor Yellow = new(255, 235, 4);

    public LocalizationManager LocalizationManager = null!;
    public BoosterDataDictionary BoosterDataDictionary = null!;

    public static bool GetTextEnabilityForRewardType(string? name) =>
        RewardRules.IsCurrency(name) || RewardRules.IsBooster(name) || name is "card" or "merchant_token";

    /// <summary>
    /// The name matters only for RegardingRewardType. A chest then has no text, but with Enabled it
    /// has one.
    /// </summary>
    public static bool GetRewardTextEnability(TextVisibility visibility, string? name) =>
        visibility == TextVisibility.RegardingRewardType ? GetTextEnabilityForRewardType(name) : visibility == TextVisibility.Enabled;

    public static SKColor GetTextColorForRewardType(string? name) => RewardRules.IsMiniGame(name) ? Yellow : SKColors.White;

    /// <summary>
    /// For a skin or a card the value tells which one it is, so the text counts one piece instead
    /// of showing that number.
    /// </summary>
    public static string GetValueCountTextForRewardType(RewardDataObject item) =>
        item.Name is "skin" or "chest" or "card" ? "1" : $" {item.Value.ToKMB()}";

    /// <summary>The amount of a reward, followed by its picture.</summary>
    public static string GetIconTextWithValueForRewardType(RewardDataObject item) =>
        $"{GetValueCountTextForRewardType(item)}<size=35><sprite name=\"{RewardPictures.Of(item.Name)}\"></size>";

    /// <summary>
    /// Rewards of the same name stay separate terms, so two coin rewards give two amounts joined by
    /// " + ". An empty list gives an empty text.
    /// </summary>
    public static string GetIconTextWithValueForAllRewards(IEnumerable<RewardDataObject> items) =>
        string.Join(" + ", items.Select(GetIconTextWithValueForRewardType));

    public static string GetIconTextWithValueForAllRewards(RewardData bundle) => GetIconTextWithValueForAllRewards(bundle.ContainedRewards);

    /// <summary>
    /// Skins and mini-games get a general phrase without their value. A null name is neither a
    /// mini-game nor a booster, so it ends in the last case and shows the plain amount.
    /// </summary>
    public string GetValueTextForRewardType(RewardDataObject item) => item.Name switch
    {
        "skin" => LocalizationManager.PopupGeneralNewSkin(),
        var name when RewardRules.IsMiniGame(name) => LocalizationManager.PopupGeneralMiniGame(),
        { } name when RewardRules.IsBooster(name) => BoosterDataDictionary.GetBoosterRewardValueText(name, item.Value),
        _ => $" {item.Value.ToKMB()}",
    };
}

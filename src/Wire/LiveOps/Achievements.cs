using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public ConfigAchievement? AchievementGames { get; set; }
}

public sealed partial class InitPlayerV5
{
    public PlayerAchievementGame? AchievementGames { get; set; }
}

/// <summary>The numbers by which messages name the kinds of mission games.</summary>
public static class AchievementGameTypes
{
    public const int Weekly = 1, Daily = 2, Merchant = 3, ProgressPack = 4, InviteMadness = 5, Multipack = 6, Tokens = 7, GoldenPass = 11;
}

public static class EnumVariablesAchievements
{
    /// <summary>What a mission asks for. The names are also the keys of the missions' texts.</summary>
    public enum Enums
    {
        None, Login_X_Days, Collect_X_Cards, Open_X_Chests, Build_X_Times, Spend_X_Energy, Spend_X_ArcadeToken, Spend_X_WheelToken,
        Spend_X_Trident, Spend_X_EgyptKey, Spend_X_TrailItem, Spend_X_Diamond, Invite_X_Friends, Make_X_Purchase,
        TournamentTop_X_Repeat_Y, Sabotage_X_Times, Sabotage_X_TimesWithBoost, Heist_X_Times, Heist_X_TimesWithBoost, Watch_X_Ads,
        SpinDailyWheel_X_Times, EagleGameReachStep_X_Repeat_Y, CompleteEagleGame_X_Times, ShellGameReachStep_X_Repeat_Y,
        CompleteShellGame_X_Times, CoinSlotReachMission_X, CompleteCoinSlot_X_Times, TeamAskEnergy_X_Times, TeamAskCard_X_Times,
        Spend_X_PlantToken,
    }

    public const int Count = (int)Enums.Spend_X_PlantToken;

    /// <summary>
    /// Whether one tournament or mini-game counts for a mission with this goal. The value is the player's rank in the tournament, where
    /// smaller is better, or the step that he reached in the mini-game.
    /// </summary>
    public static bool IsQualifyingRun(int type, long value, long goal) =>
        type == (int)Enums.TournamentTop_X_Repeat_Y ? value <= goal : value >= goal;

    /// <summary>
    /// The mission type that starts from 0 again together with this one. Attacks have two types, with a chef's boost and without, and so
    /// have heists. For any other type, the result is the type itself.
    /// </summary>
    public static int TwinOf(int type) => (int)((Enums)type switch
    {
        Enums.Sabotage_X_Times => Enums.Sabotage_X_TimesWithBoost,
        Enums.Sabotage_X_TimesWithBoost => Enums.Sabotage_X_Times,
        Enums.Heist_X_Times => Enums.Heist_X_TimesWithBoost,
        Enums.Heist_X_TimesWithBoost => Enums.Heist_X_Times,
        var other => other,
    });
}

public sealed record AchievementGameFullConfig(ConfigAchievement? Config, PlayerAchievementGame? Player);

public sealed record ConfigAchievement(List<ConfigAchievementGame>? Games);

public sealed class ConfigAchievementGame
{
    public int GameType { get; set; }
    public int GameDataId { get; set; }
    public string EventId { get; set; } = "";
    public long StartedAt { get; set; }
    public long EndsAt { get; set; }
    public long EndOfDay { get; set; }
    public long CurrentPassRotation { get; set; }
    public long NextPassRotationAt { get; set; }
    public int FloatingIconOrder { get; set; } = 30;
    public int DaysCompleted { get; set; }
    public List<MerchantOfferDto>? MerchantOffers { get; set; }
    public List<AchievementMilestoneDto>? Milestones { get; set; }
    public List<PassMilestone>? PassMilestones { get; set; }
    public List<AchievementDto>? Achievements { get; set; }
    public List<ColumnOfferDto>? Offers { get; set; }
}

public sealed record AchievementDto
{
    public long Id { get; init; }
    public int Day { get; init; }
    public int Type { get; init; }
    public int VarX { get; init; }
    public int VarY { get; init; }
    public int? Column { get; init; }
    public int Points { get; init; }
    public int? PassPoints { get; init; }
    public List<RewardDataObject>? Rewards { get; init; }
    public List<RewardDataObject>? TieredRewards { get; init; }
}

public sealed record MerchantOfferDto(
    long Id, long Price, int Limit, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards = null);

public sealed record AchievementMilestoneDto(long PointGoal, List<RewardDataObject>? Rewards, List<RewardDataObject>? TieredRewards = null);

public sealed record PassMilestone(long Id, long PointGoal, RewardDataObject? FreeReward, RewardDataObject? IapReward);

public sealed record ColumnOfferDto(int Column, [property: JsonPropertyName("iapProductId")] string? ProductId, RewardDataObject? Reward);

public sealed class PlayerAchievementGame
{
    public List<AchievementGames>? PlayerAchievementGames { get; set; }

    [JsonPropertyName("playerAchievementGameClaimedAchievements")]
    public List<ClaimedAchievement>? PlayerClaimedAchievements { get; set; }

    public List<PurchasedMerchantOffer>? PlayerPurchasedMerchantOffers { get; set; }

    [JsonPropertyName("playerAchievementGameClaimedPassMilestones")]
    public List<ClaimedPassMilestone>? PlayerClaimedMilestones { get; set; }

    /// <summary>How many milestones of the golden pass the player has reached or can still reach. Null if the server doesn't say.</summary>
    public int? PassMilestonesInReach { get; set; }
}

/// <summary>The player's progress in one of the mission games.</summary>
public sealed class AchievementGames : IJsonOnDeserialized
{
    public int GameType { get; set; }
    public string EventId { get; set; } = "";
    public bool IsPaid { get; set; } = true;
    public int MilestonePoints { get; set; }
    public int PassMilestoneIndex { get; set; }
    public int PassMilestonePoints { get; set; }
    public List<int>? PurchasedColumns { get; set; }

    /// <summary>How often the player has done what missions ask for, by the number of the mission's type.</summary>
    [JsonIgnore]
    public long[] Counts { get; } = new long[EnumVariablesAchievements.Count + 1];

    public long LoginCount { get => Counts[1]; set => Counts[1] = value; }
    public long CardsCollected { get => Counts[2]; set => Counts[2] = value; }
    public long ChestsOpened { get => Counts[3]; set => Counts[3] = value; }
    public long BuildCount { get => Counts[4]; set => Counts[4] = value; }
    public long EnergySpent { get => Counts[5]; set => Counts[5] = value; }
    public long ArcadeTokenSpent { get => Counts[6]; set => Counts[6] = value; }
    public long WheelTokenSpent { get => Counts[7]; set => Counts[7] = value; }
    public long TridentSpent { get => Counts[8]; set => Counts[8] = value; }
    public long EgyptKeySpent { get => Counts[9]; set => Counts[9] = value; }
    public long TrailItemSpent { get => Counts[10]; set => Counts[10] = value; }
    public long DiamondSpent { get => Counts[11]; set => Counts[11] = value; }
    public long FriendsInvited { get => Counts[12]; set => Counts[12] = value; }
    public long PurchaseCount { get => Counts[13]; set => Counts[13] = value; }
    public long SabotageCount { get => Counts[15]; set => Counts[15] = value; }
    public long SabotageWithChefCount { get => Counts[16]; set => Counts[16] = value; }
    public long HeistCount { get => Counts[17]; set => Counts[17] = value; }
    public long HeistWithChefCount { get => Counts[18]; set => Counts[18] = value; }
    public long AdCount { get => Counts[19]; set => Counts[19] = value; }
    public long DailyWheelCount { get => Counts[20]; set => Counts[20] = value; }
    public long EagleGameCompletionCount { get => Counts[22]; set => Counts[22] = value; }
    public long ShellGameCompletionCount { get => Counts[24]; set => Counts[24] = value; }
    public long CoinSlotMaxMission { get => Counts[25]; set => Counts[25] = value; }
    public long CoinSlotCompletionCount { get => Counts[26]; set => Counts[26] = value; }
    public long TeamAskEnergy { get => Counts[27]; set => Counts[27] = value; }
    public long TeamAskCard { get => Counts[28]; set => Counts[28] = value; }
    public long PlantTokenSpent { get => Counts[29]; set => Counts[29] = value; }
    public List<int>? TournamentRanks { get; set; }
    public List<int>? EagleGameFinalSteps { get; set; }
    public List<int>? ShellGameFinalSteps { get; set; }

    /// <summary>
    /// All keys that this class doesn't know. The lists of ranks and steps are found here if their keys have other capitals.
    /// </summary>
    [JsonExtensionData]
    public Dictionary<string, JsonElement>? OtherKeys { get; set; }

    /// <summary>
    /// The results for this mission type: the player's rank in each tournament, or the step that he reached in each mini-game. Null for
    /// types that only count.
    /// </summary>
    public List<int>? RunsOf(int type) => (EnumVariablesAchievements.Enums)type switch
    {
        EnumVariablesAchievements.Enums.TournamentTop_X_Repeat_Y => TournamentRanks ??= [],
        EnumVariablesAchievements.Enums.EagleGameReachStep_X_Repeat_Y => EagleGameFinalSteps ??= [],
        EnumVariablesAchievements.Enums.ShellGameReachStep_X_Repeat_Y => ShellGameFinalSteps ??= [],
        _ => null,
    };

    void IJsonOnDeserialized.OnDeserialized()
    {
        if (OtherKeys == null) return;
        TournamentRanks ??= InAnyCase(nameof(TournamentRanks));
        EagleGameFinalSteps ??= InAnyCase(nameof(EagleGameFinalSteps));
        ShellGameFinalSteps ??= InAnyCase(nameof(ShellGameFinalSteps));
    }

    private List<int>? InAnyCase(string key) => OtherKeys!.Where(other => other.Key.Equals(key, StringComparison.OrdinalIgnoreCase))
        .Select(other => other.Value.Deserialize<List<int>>()).FirstOrDefault();
}

/// <summary>A mission whose reward the player has claimed. The request for the reward has the same form.</summary>
public sealed record ClaimedAchievement(long AchievementId);

public sealed record PurchasedMerchantOffer(long OfferId, int PurchaseCount);

/// <summary>A milestone of the golden pass whose reward the player has claimed. The request for the reward has the same form.</summary>
public sealed record ClaimedPassMilestone(long MilestoneId, int RewardType)
{
    public const int Free = 1, Paid = 2;
}

public sealed record RequestMerchantMadnessOfferClaim(long OfferId);

public sealed record ClaimAchievementResponse(bool IsSuccess, StateDto? State);

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Game.LiveOps;

/// <summary>
/// A game of missions and milestones, such as the golden pass. The server's replies fill this config. Between them, the GameActionsTracker
/// counts what the player does.
/// </summary>
public sealed partial class AchievementConfig : ConfigWithMissions
{
    public InGameNotification InGameNotification = null!;
    public IntVariable PlayerMerchantToken = null!;

    /// <summary>How many missions, and gifts of the golden pass, the player can claim. The badges show this number.</summary>
    [Own]
    public IntVariable CollectibleAmount = null!;

    [Own]
    public CountdownData CountdownDataEndOfTheDay = null!;

    /// <summary>The kind of mission game, a value of AchievementGameTypes.</summary>
    public int GameType;
    public int GameDataId, CompletedDay;
    public long StartedAt, CurrentPassRotation, NextPassRotationAt;

    /// <summary>The next milestone of the golden pass, counted from 0, and the player's points towards it.</summary>
    public int PassMilestoneIndex, PassMilestonePoints;

    /// <summary>How many milestones of the golden pass the player has reached, or can still reach before it ends.</summary>
    public int PassMilestonesInReach = int.MaxValue;

    /// <summary>Whether the player has bought the better rewards of this mission game.</summary>
    public bool IsPaid;

    // The last claim that was sent, and whether the server has granted it.
    public long ClaimedAchievementId, PurchasedMerchantOfferId;
    public int ClaimedColumn;
    public bool IsAchievementClaimSuccess, IsOfferClaimSuccess;

    /// <summary>Whether a mission was completed that the GameActionsTracker hasn't announced yet.</summary>
    public bool HasPendingNotification;

    public bool IsPurchasable { get; set; }

    /// <summary>Whether the mission game ends for the player as soon as he has claimed all missions.</summary>
    public bool IsCloseable { get; set; }
    public bool HasInGameNotification { get; set; }
    public PlayerProduct? AchievementProduct { get; set; }

    /// <summary>The products that open the columns of the multipack, by their ids.</summary>
    public Dictionary<string, PlayerProduct> MultiProducts { get; } = [];

    public OrderedDictionary<long, Achievement> Achievements { get; set; } = [];
    public Dictionary<ActionType, AchievementAmount> AchievementAmounts { get; set; } = [];
    public OrderedDictionary<long, MerchantOffer> MerchantOffers { get; set; } = [];
    public Dictionary<long, PlayerClaimedPassMilestone> PlayerClaimedPassMilestones { get; } = [];
    public List<MultiOffer> MultiOffers { get; set; } = [];
    public List<int> PurchasedMultiOffers { get; set; } = [];

    public int CurrentDay => CompletedDay + 1;
    public List<Milestone> Milestones => Missions.Count > 0 ? Missions[0].Milestones : [];

    /// <summary>Whether the mission game is for sale and the player hasn't bought it.</summary>
    public bool IsBuyable => IsPurchasable && !IsPaid;

    /// <summary>Whether the player must buy the mission game before it pays anything. This is never so in the golden pass.</summary>
    public bool NeedsPurchase => IsBuyable && GameType != AchievementGameTypes.GoldenPass;

    /// <summary>Whether the player gets this mission's prize without buying anything first.</summary>
    public bool IsOwned(Achievement mission) =>
        GameType == AchievementGameTypes.Multipack ? PurchasedMultiOffers.Contains(mission.Column) : !NeedsPurchase;

    public override bool GetAvailability() => IsAvailable && !(IsCloseable && IsClaimedAllAchievements());

    public bool IsClaimedAllAchievements() => Achievements.Values.All(static achievement => achievement.IsClaimed);

    /// <summary>Whether the player can claim this mission's prize now, without buying anything first.</summary>
    public bool IsClaimable(Achievement mission) => mission.IsCollectible && CheckDayCondition(mission.Day) && IsOwned(mission);

    /// <summary>Whether missions of this day count now. In the daily game only today's do, in others also those of earlier days.</summary>
    public bool CheckDayCondition(int day) => GameType == AchievementGameTypes.Daily ? day == CurrentDay : day <= CurrentDay;

    public Achievement? Find(long id) => Achievements.GetValueOrDefault(id);
    public bool HasAchievementYValue(long id) => Find(id) is { VarY: not 0 };
    public string GetAchievementName(long id) => Find(id) is { } achievement ? $"{(ActionType)achievement.Type}" : "";
    public long GetAchievementXValue(long id) => Find(id)?.VarX ?? 0;
    public long GetAchievementYValue(long id) => Find(id)?.VarY ?? 0;
    public int GetAchievementDay(long id) => Find(id)?.Day ?? 0;
    public int GetAchievementColumn(long id) => Find(id)?.Column ?? 0;
    public bool GetAchievementIsCompleted(long id) => Find(id) is { IsCompleted: true };

    /// <summary>The mission's position among the missions of its day, from 0; -1 for an unknown mission.</summary>
    public int GetAchievementOrder(long id) => Find(id) is { } achievement ? OfDay(achievement.Day).IndexOf(achievement) : -1;

    public List<Achievement> OfDay(int day) => [.. Achievements.Values.Where(achievement => achievement.Day == day)];
    public List<Achievement> OfColumn(int column) => [.. Achievements.Values.Where(achievement => achievement.Column == column)];

    public long GetXAmount(ActionType type) => AchievementAmounts.GetValueOrDefault(type)?.AmountX ?? -1;
    public long GetYAmount(ActionType type) => AchievementAmounts.GetValueOrDefault(type)?.AmountY ?? -1;

    public (float Current, float Goal) GetAchievementProgressX(long id) =>
        Find(id) is { } one ? (Math.Clamp(GetXAmount((ActionType)one.Type), 0, one.VarX), one.VarX) : (0, 0);

    public (float Current, float Goal) GetAchievementProgressY(long id) =>
        Find(id) is { } achievement ? (Math.Clamp(achievement.CurrentY, 0, achievement.VarY), achievement.VarY) : (0, 0);

    /// <summary>The progress that the mission's bar shows.</summary>
    public (float Current, float Goal) GetAchievementProgress(long id) =>
        HasAchievementYValue(id) ? GetAchievementProgressY(id) : GetAchievementProgressX(id);

    public int GetCollectibleAmount()
    {
        int count = 0;
        foreach (var achievement in Achievements.Values)
            if (achievement.IsCollectible && CheckDayCondition(achievement.Day)) count++;
        return count + GetCollectibleGiftAmount();
    }

    /// <summary>
    /// The number on the mission game's icon: how many prizes the player can claim without buying anything. It is -1, which shows no dot,
    /// when only missions of later days are left.
    /// </summary>
    public int GetClaimableAmount()
    {
        if (GameType != AchievementGameTypes.Multipack)
        {
            if (NeedsPurchase) return 0;
            return CollectibleAmount.Value == 0 && IsDoneForToday() ? -1 : CollectibleAmount.Value;
        }
        int count = 0;
        foreach (var achievement in Achievements.Values)
            if (IsClaimable(achievement)) count++;
        return count;
    }

    private bool IsDoneForToday()
    {
        foreach (var achievement in Achievements.Values)
            if (!achievement.IsClaimed && CheckDayCondition(achievement.Day)) return false;
        foreach (var offer in MerchantOffers.Values)
            if (!offer.IsSoldOut && offer.Price <= PlayerMerchantToken.Value) return false;
        return true;
    }

    /// <summary>How many prizes of reached milestones wait in the golden pass. Paid prizes count only if the player bought them.</summary>
    private int GetCollectibleGiftAmount()
    {
        int count = 0;
        for (int i = 0; i < Math.Min(PassMilestoneIndex, Milestones.Count); i++)
        {
            var claimed = PlayerClaimedPassMilestones.GetValueOrDefault(Milestones[i].Id);
            if (claimed is not { IsFreeCollected: true }) count++;
            if (IsPaid && claimed is not { IsPaidCollected: true }) count++;
        }
        return count;
    }

    public int GetCollectibleAmountOnDay(int day) => day <= CurrentDay ? OfDay(day).Count(static one => one.IsCollectible) : 0;

    public MerchantOffer? GetClaimedMerchantOffer() => MerchantOffers.GetValueOrDefault(PurchasedMerchantOfferId);

    /// <summary>The open mission in this column of the golden pass; null when all are claimed.</summary>
    public Achievement? GetOpenPassAchievement(int column) => OfColumn(column).FindAll(static one => !one.IsClaimed) is [_, ..] left
        ? left[(int)(Math.Abs(CurrentPassRotation) % left.Count)]
        : null;

    /// <summary>A mission: "do something X times" or, if VarY isn't 0, "reach X in Y runs".</summary>
    public sealed class Achievement
    {
        public long Id, VarX, VarY, CurrentX, CurrentY;
        public int Day, Type, Points, PassPoints, Column;
        public bool IsClaimed, IsCompleted, IsLocked, IsCompleteNotificationShown;
        public RewardData Rewards = new(), TieredRewards = new();

        public bool IsCollectible => IsCompleted && !IsClaimed && !IsLocked;
    }

    /// <summary>The player's total for one action type, and how each of his runs ended.</summary>
    public sealed class AchievementAmount
    {
        public long AmountX, AmountY;
        public List<int> Amounts = [];
    }

    public sealed record MerchantOffer(long Id, long Price, int Limit, RewardData Rewards, RewardData TieredRewards)
    {
        public int UsedCount { get; set; }
        public bool IsSoldOut => UsedCount >= Limit;
    }

    /// <summary>A column of the multipack, with the prize for all its missions.</summary>
    public sealed record MultiOffer(int Column, bool IsPurchased, PlayerProduct? PlayerProduct, RewardData RewardData);

    public sealed record PlayerClaimedPassMilestone(long MilestoneId)
    {
        public bool IsFreeCollected { get; set; }
        public bool IsPaidCollected { get; set; }
    }
}

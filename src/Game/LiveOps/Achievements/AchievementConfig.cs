using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.Wire;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Game.LiveOps;

/// <summary>
/// One of the games of missions and milestones, such as the golden pass. The server fills it, and between its replies
/// the GameActionsTracker counts along.
/// </summary>
public sealed partial class AchievementConfig : ConfigWithMissions
{
    public InGameNotification InGameNotification = null!;
    public IntVariable PlayerMerchantToken = null!;

    /// <summary>How many missions and gifts of the pass wait to be claimed, for the badges.</summary>
    [Own]
    public IntVariable CollectibleAmount = null!;

    [Own]
    public CountdownData CountdownDataEndOfTheDay = null!;

    /// <summary>One of AchievementGameTypes.</summary>
    public int GameType;
    public int GameDataId, CompletedDay;
    public long StartedAt, CurrentPassRotation, NextPassRotationAt;

    /// <summary>The first milestone of the pass that isn't reached, and the points towards it.</summary>
    public int PassMilestoneIndex, PassMilestonePoints;

    /// <summary>How many of the pass the player has reached, or can until its end.</summary>
    public int PassMilestonesInReach = int.MaxValue;

    /// <summary>The player has bought its better rewards.</summary>
    public bool IsPaid;

    // What is being claimed, and how that went.
    public long ClaimedAchievementId, PurchasedMerchantOfferId;
    public int ClaimedColumn;
    public bool IsAchievementClaimSuccess, IsOfferClaimSuccess;

    /// <summary>A mission was completed, and the tracker has yet to say so.</summary>
    public bool HasPendingNotification;

    public bool IsPurchasable { get; set; }

    /// <summary>Ends for the player once he has claimed everything.</summary>
    public bool IsCloseable { get; set; }
    public bool HasInGameNotification { get; set; }
    public PlayerProduct? AchievementProduct { get; set; }

    /// <summary>The products of the columns, by their ids.</summary>
    public Dictionary<string, PlayerProduct> MultiProducts { get; } = [];

    public OrderedDictionary<long, Achievement> Achievements { get; set; } = [];
    public Dictionary<ActionType, AchievementAmount> AchievementAmounts { get; set; } = [];
    public OrderedDictionary<long, MerchantOffer> MerchantOffers { get; set; } = [];
    public Dictionary<long, PlayerClaimedPassMilestone> PlayerClaimedPassMilestones { get; } = [];
    public List<MultiOffer> MultiOffers { get; set; } = [];
    public List<int> PurchasedMultiOffers { get; set; } = [];

    public int CurrentDay => CompletedDay + 1;
    public List<Milestone> Milestones => Missions.Count > 0 ? Missions[0].Milestones : [];

    /// <summary>Is sold, and the player hasn't bought it.</summary>
    public bool IsBuyable => IsPurchasable && !IsPaid;

    /// <summary>Nothing of it is paid out before. The free track of the pass is open to all.</summary>
    public bool NeedsPurchase => IsBuyable && GameType != AchievementGameTypes.GoldenPass;

    /// <summary>Its prize is the player's as soon as he has earned it.</summary>
    public bool IsOwned(Achievement mission) =>
        GameType == AchievementGameTypes.Multipack ? PurchasedMultiOffers.Contains(mission.Column) : !NeedsPurchase;

    public override bool GetAvailability() => IsAvailable && !(IsCloseable && IsClaimedAllAchievements());

    public bool IsClaimedAllAchievements() => Achievements.Values.All(static achievement => achievement.IsClaimed);

    /// <summary>In the daily game only today counts, in the others also the days before.</summary>
    public bool CheckDayCondition(int day) => GameType == AchievementGameTypes.Daily ? day == CurrentDay : day <= CurrentDay;

    public Achievement? Find(long id) => Achievements.GetValueOrDefault(id);
    public bool HasAchievementYValue(long id) => Find(id) is { VarY: not 0 };
    public string GetAchievementName(long id) => Find(id) is { } achievement ? $"{(ActionType)achievement.Type}" : "";
    public long GetAchievementXValue(long id) => Find(id)?.VarX ?? 0;
    public long GetAchievementYValue(long id) => Find(id)?.VarY ?? 0;
    public int GetAchievementDay(long id) => Find(id)?.Day ?? 0;
    public int GetAchievementColumn(long id) => Find(id)?.Column ?? 0;
    public bool GetAchievementIsCompleted(long id) => Find(id) is { IsCompleted: true };

    /// <summary>The place among the missions of its day, from 0.</summary>
    public int GetAchievementOrder(long id) => Find(id) is { } achievement ? OfDay(achievement.Day).IndexOf(achievement) : -1;

    public List<Achievement> OfDay(int day) => [.. Achievements.Values.Where(achievement => achievement.Day == day)];
    public List<Achievement> OfColumn(int column) => [.. Achievements.Values.Where(achievement => achievement.Column == column)];

    public long GetXAmount(ActionType type) => AchievementAmounts.GetValueOrDefault(type)?.AmountX ?? -1;
    public long GetYAmount(ActionType type) => AchievementAmounts.GetValueOrDefault(type)?.AmountY ?? -1;

    public (float Current, float Goal) GetAchievementProgressX(long id) =>
        Find(id) is { } one ? (Math.Clamp(GetXAmount((ActionType)one.Type), 0, one.VarX), one.VarX) : (0, 0);

    public (float Current, float Goal) GetAchievementProgressY(long id) =>
        Find(id) is { } achievement ? (Math.Clamp(achievement.CurrentY, 0, achievement.VarY), achievement.VarY) : (0, 0);

    /// <summary>What the mission's bar shows.</summary>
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
    /// For the icon, which doesn't call the player for what he would have to buy first. Below 0, and without a dot, while all that is
    /// left are missions of later days.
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
            if (achievement.IsCollectible && IsOwned(achievement)) count++;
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

    /// <summary>Those of the reached milestones of the pass, and the better ones if they are paid for.</summary>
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

    /// <summary>The mission of that column of the pass whose turn it is; null when all are claimed.</summary>
    public Achievement? GetOpenPassAchievement(int column) => OfColumn(column).FindAll(static one => !one.IsClaimed) is [_, ..] left
        ? left[(int)(Math.Abs(CurrentPassRotation) % left.Count)]
        : null;

    /// <summary>"Do that X times", or, with a Y goal, "reach X in Y runs".</summary>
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

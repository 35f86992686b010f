using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Copies what the server says of the mission games into their configs. Unknown games are left out.</summary>
public sealed class AchievementConfigReader : Asset
{
    private const int BundleIdLength = 32;

    public Table<int, AchievementConfig> AchievementConfigs = null!;

    private Dictionary<int, AchievementConfig> Games => AchievementConfigs.Elements;

    public void CheckAndParseAchievementsConfig(PlayerAchievementGame? player, ConfigAchievement? config)
    {
        foreach (var game in Games.Values) game.IsAvailable = false;
        if (player == null || config == null) return;

        // The player's totals come first, because the missions start from them.
        ParsePlayerAchievements(player);
        ParseConfigAchievements(config);
        ParseClaims(player);
        foreach (var game in Games.Values.Where(static game => game.IsAvailable))
        {
            game.SetDailyLockedAchievements();
            game.SetLockedAchievements();
            game.SetCollectibleAmount();
        }
    }

    public void ParsePlayerAchievements(PlayerAchievementGame? player)
    {
        foreach (var progress in player?.PlayerAchievementGames ?? [])
        {
            if (!Games.TryGetValue(progress.GameType, out var game)) continue;
            (game.GameType, game.ConfigId, game.IsPaid) = (progress.GameType, progress.EventId, progress.IsPaid);
            (game.PassMilestoneIndex, game.PassMilestonePoints) = (progress.PassMilestoneIndex, progress.PassMilestonePoints);
            game.PassMilestonesInReach = player!.PassMilestonesInReach ?? int.MaxValue;
            game.CurrentPoint = progress.MilestonePoints;
            game.PreviousPoint = game.CurrentPoint;
            (game.AchievementAmounts, game.PurchasedMultiOffers) = ([], [.. progress.PurchasedColumns ?? []]);
            for (int type = 1; type <= EnumVariablesAchievements.Count; type++)
                game.SetAchievementAmount((EnumVariablesAchievements.Enums)type, progress.Counts[type], 0, progress.RunsOf(type));
        }
    }

    public void ParseConfigAchievements(ConfigAchievement? config)
    {
        foreach (var dto in config?.Games ?? [])
        {
            if (!Games.TryGetValue(dto.GameType, out var game)) continue;
            (game.GameType, game.ConfigId, game.GameDataId) = (dto.GameType, dto.EventId, dto.GameDataId);
            (game.CompletedDay, game.FloatingIconOrder, game.StartedAt) = (dto.DaysCompleted, dto.FloatingIconOrder, dto.StartedAt);
            (game.CurrentPassRotation, game.NextPassRotationAt) = (dto.CurrentPassRotation, dto.NextPassRotationAt);
            SetCountdowns(game, dto);
            if (dto.Achievements != null) SetAchievements(game, dto.Achievements);
            if (dto.MerchantOffers != null) SetMerchantOffers(game, dto.MerchantOffers);
            if (dto.Milestones is [_, ..]) SetTrack(game, dto.Milestones.ConvertAll(ToMilestone));
            if (dto.PassMilestones is [_, ..]) SetTrack(game, dto.PassMilestones.ConvertAll(ToMilestone));
            if (dto.Offers != null) SetMultiOffers(game, dto.Offers);
        }
    }

    /// <summary>Reads which missions the player has claimed and what he has bought. A list that is missing changes nothing.</summary>
    public void ParseClaims(PlayerAchievementGame? player)
    {
        if (player?.PlayerClaimedAchievements is { } claims) ParsePlayerClaimedAchievements(claims);
        if (player?.PlayerClaimedMilestones is { } milestones) ParsePlayerAchievementGameClaimedPassMilestones(milestones);
        if (player?.PlayerPurchasedMerchantOffers is { } purchases) ParsePlayerMerchantOffers(purchases);
    }

    public void ParsePlayerClaimedAchievements(List<ClaimedAchievement> claims)
    {
        foreach (var claim in claims)
            foreach (var game in Games.Values) game.Find(claim.AchievementId)?.IsClaimed = true;
    }

    public void ParsePlayerAchievementGameClaimedPassMilestones(List<ClaimedPassMilestone> claims)
    {
        foreach (var game in Games.Values)
        {
            game.PlayerClaimedPassMilestones.Clear();
            claims.ForEach(game.MarkClaimed);
        }
    }

    public void ParsePlayerMerchantOffers(List<PurchasedMerchantOffer> purchases)
    {
        if (!Games.TryGetValue(AchievementGameTypes.Merchant, out var merchant)) return;
        foreach (var purchase in purchases) merchant.MerchantOffers.GetValueOrDefault(purchase.OfferId)?.UsedCount = purchase.PurchaseCount;
    }

    private static void SetCountdowns(AchievementConfig game, ConfigAchievementGame dto)
    {
        if (game.GameType == AchievementGameTypes.Daily) game.CountdownData.SetEndTime(dto.EndOfDay);
        else
        {
            game.CountdownDataEndOfTheDay.SetEndTime(dto.EndOfDay);
            game.SetEndTime(dto.EndsAt);
        }
        game.IsAvailable = game.CountdownData.RemainingTimeCountdown > 0;
    }

    private static void SetAchievements(AchievementConfig game, List<AchievementDto> achievements)
    {
        game.Achievements = [];
        foreach (var dto in achievements)
        {
            game.Achievements[dto.Id] = new()
            {
                Id = dto.Id,
                Day = dto.Day,
                Type = dto.Type,
                VarX = dto.VarX,
                VarY = dto.VarY,
                Points = dto.Points,
                PassPoints = dto.PassPoints ?? 0,
                Column = dto.Column ?? 0,
                Rewards = Bundle($"{dto.Id}", dto.Rewards),
                TieredRewards = Bundle($"{dto.Id}", dto.TieredRewards),
            };
            game.SetAchievementCurrentValue(dto.Id);
            game.SetAchievementIsCompleted(dto.Id);
        }
    }

    private static void SetMerchantOffers(AchievementConfig game, List<MerchantOfferDto> offers)
    {
        game.MerchantOffers = [];
        foreach (var (id, price, limit, rewards, tiered) in offers)
            game.MerchantOffers[id] = new(id, price, limit, Bundle($"{id}", rewards), Bundle($"{id}", tiered));
    }

    private static void SetMultiOffers(AchievementConfig game, List<ColumnOfferDto> offers) => game.MultiOffers =
    [
        .. offers.Where(offer => offer.Reward != null).Select(offer => new AchievementConfig.MultiOffer(
            offer.Column, game.PurchasedMultiOffers.Contains(offer.Column), game.MultiProducts.GetValueOrDefault(offer.ProductId ?? ""),
            Bundle($"{offer.ProductId}_{offer.Column}_GrandPrize", [offer.Reward!]))),
    ];

    private static void SetTrack(AchievementConfig game, List<Milestone> milestones)
    {
        game.HasMission = true;
        game.Missions.Clear();
        game.Missions.Add(new() { Milestones = milestones });
        (game.LastMissionIndex, game.CurrentMissionIndex, game.PreviousMissionIndex) = (0, 0, 0);
        int current = milestones.FindIndex(milestone => milestone.PointGoal >= game.CurrentPoint);
        if (current >= 0) (game.CurrentMilestoneIndex, game.PreviousMilestoneIndex) = (current, current - 1);
    }

    private static RewardData Bundle(string id, List<RewardDataObject>? rewards) => new(id, rewardTrigger: 0, rewards);

    private RewardData Bundle(List<RewardDataObject>? rewards) =>
        Bundle(Game.Random.GenerateRandomAlphaNumericStr(BundleIdLength), rewards);

    private RewardData Bundle(RewardDataObject? reward) => Bundle(reward == null ? null : new List<RewardDataObject> { reward });

    private Milestone ToMilestone(AchievementMilestoneDto dto) =>
        new() { PointGoal = dto.PointGoal, Rewards = Bundle(dto.Rewards), TieredRewards = Bundle(dto.TieredRewards) };

    private Milestone ToMilestone(PassMilestone dto) =>
        new() { Id = dto.Id, PointGoal = dto.PointGoal, Rewards = Bundle(dto.FreeReward), IAPRewards = Bundle(dto.IapReward) };
}

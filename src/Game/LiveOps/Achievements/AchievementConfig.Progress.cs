using Bistro.Game.Ui;
using Bistro.Wire;
using ActionType = Bistro.Wire.EnumVariablesAchievements.Enums;

namespace Bistro.Game.LiveOps;

/// <summary>The part of a mission game's config that opens, advances and claims the missions.</summary>
public sealed partial class AchievementConfig
{
    public void SetAchievementAmount(ActionType type, long amountX, long amountY, IEnumerable<int>? amounts = null)
    {
        if (!AchievementAmounts.TryGetValue(type, out var amount)) AchievementAmounts[type] = amount = new();
        (amount.AmountX, amount.AmountY) = (amountX, amountY);
        if (amounts != null) amount.Amounts = [.. amounts];
    }

    public void SetAchievementCurrentValue(long id)
    {
        if (Find(id) is not { } achievement) return;
        achievement.CurrentX = Math.Max(0, GetXAmount((ActionType)achievement.Type));
        if (achievement.VarY != 0) achievement.CurrentY = CountQualifyingRuns(achievement);
    }

    public void SetAchievementIsCompleted(long id)
    {
        if (Find(id) is { } one) one.IsCompleted = one.VarY != 0 ? one.CurrentY >= one.VarY : one.CurrentX >= one.VarX;
    }

    /// <summary>Computes the progress of every mission from the player's totals. Locked missions stay locked.</summary>
    public void SetAchievementValues()
    {
        foreach (long id in Achievements.Keys)
        {
            SetAchievementCurrentValue(id);
            SetAchievementIsCompleted(id);
        }
        SetCollectibleAmount();
    }

    public void SetCollectibleAmount() => CollectibleAmount.Value = GetCollectibleAmount();

    /// <summary>In the daily game, opens each mission whose predecessor is completed, and locks the others.</summary>
    public void SetDailyLockedAchievements()
    {
        if (GameType != AchievementGameTypes.Daily) return;
        foreach (var day in Achievements.Values.GroupBy(static achievement => achievement.Day))
        {
            bool isOpen = true;
            foreach (var achievement in day) (achievement.IsLocked, isOpen) = (!isOpen, achievement.IsCompleted);
        }
    }

    /// <summary>Updates the progress of all missions, the locks of the daily ones, and the number of missions to claim.</summary>
    public void OpenCompletedMissions()
    {
        SetAchievementValues();
        SetDailyLockedAchievements();
        SetCollectibleAmount();
    }

    /// <summary>In the golden pass, opens one mission of each column. The others are locked and lose their progress.</summary>
    public void SetLockedAchievements()
    {
        if (GameType != AchievementGameTypes.GoldenPass) return;
        foreach (var column in Achievements.Values.Where(static one => !one.IsClaimed).GroupBy(static one => one.Column))
        {
            var open = GetOpenPassAchievement(column.Key);
            foreach (var achievement in column)
            {
                achievement.IsLocked = achievement != open;
                if (achievement.IsLocked) (achievement.CurrentX, achievement.CurrentY, achievement.IsCompleted) = (0, 0, false);
            }
        }
    }

    /// <summary>After a claim in the golden pass, counts the actions of the claimed mission from 0 again.</summary>
    public void ResetAchievementAmountsOnColumn(long achievementId)
    {
        if (Find(achievementId) is not { } claimed) return;
        int[] types = [claimed.Type, EnumVariablesAchievements.TwinOf(claimed.Type)];
        foreach (int type in types) SetAchievementAmount((ActionType)type, 0, 0);
        foreach (var other in Achievements.Values.Where(other => other != claimed && types.Contains(other.Type)))
            (other.CurrentX, other.CurrentY, other.IsCompleted) = (0, 0, false);
    }

    public void IncrementAchievementAmountX(ActionType type, long amountX)
    {
        if (!AchievementAmounts.TryGetValue(type, out var amount)) return;
        amount.AmountX += amountX;
        foreach (var achievement in Achievements.Values)
        {
            if (!TakesProgress(achievement, type)) continue;
            achievement.CurrentX += amountX;
            if (achievement.VarY != 0 || achievement.CurrentX < achievement.VarX) continue;
            if (Complete(achievement) && GameType == AchievementGameTypes.ProgressPack)
            {
                Game.Assets.Get<AchievementAnalytics>()
                    .ProgressPackAchievementCompleted($"{type}", achievement.VarX, achievement.VarY);
            }
        }
        SetDailyLockedAchievements();
        SetLockedAchievements();
        SetCollectibleAmount();
    }

    /// <summary>Counts an ended run of this action type, such as a tournament. "amountX" is what the player has reached in it.</summary>
    public void IncrementAchievementAmountY(ActionType type, long amountX)
    {
        if (!AchievementAmounts.TryGetValue(type, out var amount)) return;
        amount.Amounts.Add((int)amountX);
        foreach (var achievement in Achievements.Values)
        {
            if (!TakesProgress(achievement, type) || achievement.VarY == 0) continue;
            achievement.CurrentY = CountQualifyingRuns(achievement);
            if (achievement.CurrentY >= achievement.VarY) Complete(achievement);
        }
        SetCollectibleAmount();
    }

    /// <summary>Marks the mission as claimed, after the server has granted it.</summary>
    public void MarkClaimed(long id)
    {
        if (Find(id) is not { IsClaimed: false } achievement) return;
        achievement.IsClaimed = true;
        if (GameType == AchievementGameTypes.GoldenPass) AdvancePass(achievement);
        CurrentPoint += achievement.Points;
        SetCollectibleAmount();
    }

    public void MarkClaimed(ClaimedPassMilestone claim)
    {
        PlayerClaimedPassMilestones.TryAdd(claim.MilestoneId, new(claim.MilestoneId));
        var claimed = PlayerClaimedPassMilestones[claim.MilestoneId];
        claimed.IsFreeCollected |= claim.RewardType == ClaimedPassMilestone.Free;
        claimed.IsPaidCollected |= claim.RewardType == ClaimedPassMilestone.Paid;
    }

    private void AdvancePass(Achievement claimed)
    {
        long points = PassMilestonePoints + claimed.PassPoints;
        while (PassMilestoneIndex < Milestones.Count && points >= Milestones[PassMilestoneIndex].PointGoal)
            points -= Milestones[PassMilestoneIndex++].PointGoal;
        PassMilestonePoints = (int)Math.Max(0, points);
        ResetAchievementAmountsOnColumn(claimed.Id);
        SetLockedAchievements();

        // The next mission starts from the total of its action, which its bar also shows.
        if (GetOpenPassAchievement(claimed.Column) is not { } next) return;
        SetAchievementCurrentValue(next.Id);
        SetAchievementIsCompleted(next.Id);
    }

    private bool TakesProgress(Achievement achievement, ActionType type) => achievement.Type == (int)type
        && achievement is { IsClaimed: false, IsCompleted: false, IsLocked: false } && CheckDayCondition(achievement.Day);

    private int CountQualifyingRuns(Achievement achievement) => AchievementAmounts.GetValueOrDefault((ActionType)achievement.Type)
        ?.Amounts.Count(run => EnumVariablesAchievements.IsQualifyingRun(achievement.Type, run, achievement.VarX)) ?? 0;

    /// <summary>Marks the mission as completed. Returns whether the player hasn't been told of this before.</summary>
    private bool Complete(Achievement achievement)
    {
        achievement.IsCompleted = true;
        if (!HasInGameNotification || achievement.IsCompleteNotificationShown) return false;
        if (InGameNotification.CheckHasAchievementNotification(achievement.Id)) return false;
        achievement.IsCompleteNotificationShown = true;
        // Banners only announce prizes that the player doesn't have to buy first.
        if (!IsOwned(achievement)) return true;
        HasPendingNotification = true;
        if (GameType == AchievementGameTypes.Multipack && IsSameMissionQueued(achievement)) return true;
        InGameNotification.NotificationQueue.Add(new(NotificationEnums.Achievement)
        {
            AchievementId = achievement.Id,
            AchievementType = achievement.Type,
            AchievementVarX = achievement.VarX,
            AchievementVarY = achievement.VarY,
            AchievementGameType = GameType,
        });
        return true;
    }

    /// <summary>Whether a banner already waits for the same mission of another column. The multipack's columns share one banner.</summary>
    private bool IsSameMissionQueued(Achievement achievement) => InGameNotification.NotificationQueue.Exists(queued =>
        queued.Type == NotificationEnums.Achievement && Find(queued.AchievementId) is { } other && other.Type == achievement.Type
        && (achievement.VarY != 0 ? other.VarY == achievement.VarY : other.VarX == achievement.VarX));
}

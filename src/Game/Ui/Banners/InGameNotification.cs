using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

public enum NotificationEnums
{
    Heist, SabotageSuccess, SabotageFail, RequestEnergy, RequestCard, Achievement, Contest,

    /// <summary>A message with words of its own, which is shown only once.</summary>
    Notice,
}

/// <summary>A message for the player that is shown in a banner.</summary>
public sealed record Notification(NotificationEnums Type, string? PlayerName = null, string? PlayerImage = null)
{
    /// <summary>The words of a Notice. The other types have their own texts.</summary>
    public string Words { get; init; } = "";
    public string Picture { get; init; } = "";

    /// <summary>How many coins another player took from this player in a heist.</summary>
    public long Data { get; init; }

    public long AmountEnergy { get; init; }
    public string CardName { get; init; } = "";
    public int AchievementGameType { get; init; }
    public long AchievementId { get; init; }
    public int AchievementType { get; init; }

    /// <summary>The amount that the completed mission asked for.</summary>
    public long AchievementVarX { get; init; }
    public long AchievementVarY { get; init; }

    /// <summary>Called when the banner has been shown and is gone again, or has been dropped without being shown.</summary>
    public Action? Told { get; init; }
}

/// <summary>The messages that wait to be shown in a banner, the oldest first.</summary>
public sealed class InGameNotification : Asset
{
    public GameEvent InGameNotificationQueued = null!;

    public List<Notification> NotificationQueue { get; } = [];

    /// <summary>The picture for each action that a mission can ask for, by the number of the action's type.</summary>
    public Dictionary<int, string> AchievementTypeSpriteDictionary { get; } = [];
    public Dictionary<int, string> AchievementGameTypeSpriteDictionary { get; } = [];

    public bool HasUntoldAttack => NotificationQueue.Exists(static waiting => waiting.Type == NotificationEnums.SabotageSuccess);

    public bool CheckHasAchievementNotification(long id) =>
        NotificationQueue.Exists(waiting => waiting.Type == NotificationEnums.Achievement && waiting.AchievementId == id);

    /// <summary>Drops the banners for completed missions of this mini-game, because the player has seen them in a popup.</summary>
    public void ForgetAchievementsOf(int gameType) => NotificationQueue.RemoveAll(
        waiting => waiting.Type == NotificationEnums.Achievement && waiting.AchievementGameType == gameType);

    public void ForgetMatches() => NotificationQueue.RemoveAll(static waiting => waiting.Type == NotificationEnums.Contest);

    /// <summary>
    /// Removes a banner from the queue and returns it. Of completed missions that ask for the same action, only the largest is told,
    /// because one action has often completed them together.
    /// </summary>
    public Notification Take(Notification next)
    {
        if (next.Type == NotificationEnums.Achievement)
        {
            var alike = NotificationQueue.FindAll(
                waiting => waiting.Type == next.Type && waiting.AchievementType == next.AchievementType);
            next = alike.MaxBy(static mission => mission.AchievementVarX)!;
            NotificationQueue.RemoveAll(alike.Contains);
        }
        else NotificationQueue.Remove(next);
        return next;
    }

    /// <summary>Shows the banner as soon as the slot machine stands still; a Notice is shown on any page.</summary>
    public void Show(Notification notification)
    {
        NotificationQueue.Add(notification);
        InGameNotificationQueued.Raise();
    }

    public void AddNews(List<NewsItemDto> news)
    {
        foreach (var item in news)
        {
            NotificationQueue.Add(new((NotificationEnums)item.Type, item.RelevantPlayer?.Name, item.RelevantPlayer?.Image)
            {
                Data = item.Data?.FirstOrDefault() ?? 0,
            });
        }
    }
}

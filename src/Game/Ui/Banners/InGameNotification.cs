using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Ui;

public enum NotificationEnums
{
    Heist, SabotageSuccess, SabotageFail, RequestEnergy, RequestCard, Achievement, Contest,

    /// <summary>Words that are said only once, and stand by themselves.</summary>
    Notice,
}

/// <summary>Something to tell the player in a banner.</summary>
public sealed record Notification(NotificationEnums Type, string? PlayerName = null, string? PlayerImage = null)
{
    /// <summary>Of a notice.</summary>
    public string Words { get; init; } = "";
    public string Picture { get; init; } = "";

    /// <summary>The coins that a heist took.</summary>
    public long Data { get; init; }

    public long AmountEnergy { get; init; }
    public string CardName { get; init; } = "";
    public int AchievementGameType { get; init; }
    public long AchievementId { get; init; }
    public int AchievementType { get; init; }

    /// <summary>What the mission has asked for.</summary>
    public long AchievementVarX { get; init; }
    public long AchievementVarY { get; init; }

    /// <summary>The banner has been shown and is out of sight again, or was dropped unseen.</summary>
    public Action? Told { get; init; }
}

/// <summary>The banners that wait for their turn, oldest first.</summary>
public sealed class InGameNotification : Asset
{
    public GameEvent InGameNotificationQueued = null!;

    public List<Notification> NotificationQueue { get; } = [];

    /// <summary>The pictures of an achievement's action and of its game, by their numbers.</summary>
    public Dictionary<int, string> AchievementTypeSpriteDictionary { get; } = [];
    public Dictionary<int, string> AchievementGameTypeSpriteDictionary { get; } = [];

    public bool HasUntoldAttack => NotificationQueue.Exists(static waiting => waiting.Type == NotificationEnums.SabotageSuccess);

    public bool CheckHasAchievementNotification(long id) =>
        NotificationQueue.Exists(waiting => waiting.Type == NotificationEnums.Achievement && waiting.AchievementId == id);

    /// <summary>What the player has seen in the missions' own popup is no news any more.</summary>
    public void ForgetAchievementsOf(int gameType) => NotificationQueue.RemoveAll(
        waiting => waiting.Type == NotificationEnums.Achievement && waiting.AchievementGameType == gameType);

    public void ForgetMatches() => NotificationQueue.RemoveAll(static waiting => waiting.Type == NotificationEnums.Contest);

    /// <summary>
    /// Takes a banner out. Of missions that ask for the same action, as those of several games do, only the longest is told:
    /// one deed has often finished them together.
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

    /// <summary>Shows the banner as soon as the slot machine is at rest; a notice on any page.</summary>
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

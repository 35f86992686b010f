using System.Text.Json;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>Requests the news, and tells the server when the player has read it.</summary>
public sealed class WebNewsFeedManager : HttpClientBase
{
    public LocalizationManager LocalizationManager = null!;
    public NewsFeedDatabase NewsFeedDatabase = null!;
    public BoolVariable IsNewsfeedShouldOpen = null!, HasUnreadNews = null!;
    public GameEvent ResponseNewsFeed = null!, ResponseNewsFeedData = null!, ResponseNewsFeedRead = null!, RequestAdConfig = null!;

    [Hears("RequestNewsFeed")]
    public void RequestNewsFeed()
    {
        // The news also offers an ad that wins stolen coins back. The game may have been open since before this offer ended.
        RequestAdConfig.Raise();
        SendGetRequest("news-feed", 3, isSequential: true,
            LockUntilTaken<NewsFeedDto>(LockTypes.WebRequest, Take, ResponseNewsFeedData));
    }

    [Hears("RequestNewsFeedRead")]
    public void RequestNewsFeedRead() => SendGetRequest("news-feed/read", 1, isSequential: true, _ => ResponseNewsFeedRead.Raise());

    /// <summary>Marks the news as unread after a raid on the player, and requests the ads that win coins back or repair damage.</summary>
    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void TakeNewRaid()
    {
        HasUnreadNews.Value = true;
        RequestAdConfig.Raise();
    }

    public void CheckAndParseNewsFeed(NewsFeedDto? feed)
    {
        Take(feed ?? new());
        ResponseNewsFeed.Raise();
    }

    private void Take(NewsFeedDto feed) => (NewsFeedDatabase.NewsFeedList, IsNewsfeedShouldOpen.Value, HasUnreadNews.Value) =
        (feed.List.ConvertAll(Row), feed.ShouldOpen, feed.HasUnread);

    private NewsFeedDataObject Row(GetNewsFeedDtoV3External news)
    {
        long? stolen = news.Data is [{ ValueKind: JsonValueKind.Number } first, ..] && first.TryGetInt64(out long coins) ? coins : null;
        return new(news.Type, news.OffensivePlayer is { } raider ? new(raider.FullName ?? "", raider.Image ?? "") : null)
        {
            ElapsedTime = news.ElapsedTime,
            Amount = stolen ?? 0,
            Message = news.Type switch
            {
                NewsItemType.Heist when stolen is { } amount => LocalizationManager.PopupNewsfeedHeist(amount.ToPrice()),
                NewsItemType.Heist when news.Data != null => LocalizationManager.PopupNewsfeedHeistFailSafe(),
                NewsItemType.Sabotage => LocalizationManager.PopupNewsfeedSabotageSuccessful(),
                NewsItemType.SabotageShield => LocalizationManager.PopupNewsfeedSabotageFail(),
                _ => "",
            },
        };
    }
}

using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The news about what other players have done to the player.</summary>
public sealed class NewsFeature : Feature
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public BoolVariable HasUnreadNews = null!;

    private PanelHandlerNewsfeed Feed => IDToInstantiatorDictionary.Get<PanelHandlerNewsfeed>();

    [Hears("OnButtonClickedNewsfeedTeam")]
    public void ShowTeamNews() => Feed.ObserveOnButtonClickedNewsfeedTeam();

    protected override void Declare()
    {
        Popup<PanelHandlerNewsfeed>("ID_Popup_Newsfeed", "newsfeed");
        InMainScene<WebNewsFeedManager>();
        Menu(MenuButton.News, () => Feed.NewsFeedOnButtonClickReceived()).HasDot = () => HasUnreadNews.Value;
        OnInit<WebNewsFeedManager>(InitStep.NewsFeed, (manager, init) => manager.CheckAndParseNewsFeed(init.Player.Newsfeed));
    }
}

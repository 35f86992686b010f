using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The popup with the raids on the player, where he can win back the last heist's coins. It also shows his team's news.</summary>
public sealed partial class PanelHandlerNewsfeed : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public NewsFeedDatabase NewsFeedDatabase = null!, NewsFeedDatabaseTeam = null!;
    public HeistRecoverConfig HeistRecoverConfig = null!;
    public BoolVariable IsNewsfeedShouldOpen = null!, HasUnreadNews = null!;
    public GameEvent RequestNewsFeed = null!, RequestNewsFeedRead = null!;

    private bool isRequestSentToOpenPanel, isWaitingForAdResponse;

    public override bool CheckQueueAvailability() => IsNewsfeedShouldOpen.Value;

    public override void ShowPanel()
    {
        isWaitingForAdResponse = IsNewsfeedShouldOpen.Value = HasUnreadNews.Value = false;
        bool hasOffer = HeistRecoverConfig.IsAvailable && NewsFeedDatabase.GetItemCount() > 0;
        if (hasOffer) TakeOfferedHeistOutOfList();
        Show(LocalizationManager.PopupNewsfeedTitle(), NewsFeedDatabase, hasOffer);
        if (hasOffer) FillOffer();
        RequestNewsFeedRead.Raise();
    }

    public void NewsFeedOnButtonClickReceived()
    {
        isRequestSentToOpenPanel = true;
        RequestNewsFeed.Raise();
    }

    [Hears("ResponseNewsFeedData")]
    public void ReceivedNewsFeedResponse()
    {
        if (!isRequestSentToOpenPanel) return;
        isRequestSentToOpenPanel = false;
        ShowPanel();
    }

    public void ObserveOnButtonClickedNewsfeedTeam() =>
        Show(LocalizationManager.PopupNewsfeedTeamTitle(), NewsFeedDatabaseTeam, hasOffer: false);

    /// <summary>
    /// Shows the news again after an ad has brought back a heist's coins. The news then offers to win back those of another heist.
    /// </summary>
    [Hears("RewardBatchEnded")]
    public void ReceivedPendingRewardCollectionStepCompleted()
    {
        if (!isWaitingForAdResponse) return;
        isWaitingForAdResponse = false;
        if (CurrentPanelStatus == PanelStatus.Visible) ShowPanel();
    }

    private void Show(string title, NewsFeedDatabase news, bool hasOffer)
    {
        frame.Title = title;
        base.ShowPanel();
        ShowList(news, hasOffer);
    }

    private void ShowList(NewsFeedDatabase news, bool hasOffer)
    {
        (panelHeistRecover.IsActive, recyclableScrollRect.IsActive) = (hasOffer, news.GetItemCount() > 0);
        emblem.IsActive = recyclableScrollRect.IsActive;
        panelNoNews.IsActive = !hasOffer && !recyclableScrollRect.IsActive;
        recyclableScrollRect.Size = recyclableScrollRect.Size with { Y = hasOffer ? ListHeight - OfferHeight : ListHeight };
        recyclableScrollRect.Initialize(news);
    }

    private void TakeOfferedHeistOutOfList()
    {
        var rows = NewsFeedDatabase.NewsFeedList;
        int index = rows.FindIndex(row =>
            row.OffensivePlayer?.OffensivePlayerFullName == HeistRecoverConfig.OffensivePlayerFullName
                && row.Amount == HeistRecoverConfig.RecoverAmount);
        if (index >= 0) rows.RemoveAt(index);
    }

    private void FillOffer()
    {
        var offer = HeistRecoverConfig;
        newsFeedRowObjectRecoverRow.UpdateContent(new(NewsItemType.Heist, new(offer.OffensivePlayerFullName, offer.OffensivePlayerImage))
        {
            PlayerId = offer.OffensivePlayerId, Message = LocalizationManager.PopupNewsfeedHeist(offer.RecoverAmount.ToPrice()),
            ElapsedTime = offer.ElapsedTime, Amount = offer.RecoverAmount,
        });
        heistRecoverRowAmount.Amount = (offer.ShownAmount = offer.RecoverAmount).ToKMB();
    }
}

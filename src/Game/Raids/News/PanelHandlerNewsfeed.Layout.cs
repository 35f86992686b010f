using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerNewsfeed
{
    private const float ListHeight = 760, OfferHeight = 256;

    private readonly PopupFrame frame = new() { Position = new(0, 70), Size = new(600, 860) };
    private readonly Picture emblem = RowLook.NewEmblem("MenuNews", y: 130);
    private readonly SceneObject panelNoNews = new() { Name = "NoNews" };
    private readonly NewsFeedRowObject newsFeedRowObjectRecoverRow = new() { Object = { Position = new(0, -52) } };
    private readonly PriceTag heistRecoverRowAmount = new() { Icon = "Coin", Position = new(-154, 76), FontSize = 36 };
    private readonly Panel panelHeistRecover = new()
    {
        Name = "HeistRecover", Color = ButtonColor.Gold, Position = new(0, -258), Size = new(576, OfferHeight - 8), Radius = 30,
        EdgeDepth = 8,
        HasShadow = false,
    };
    private readonly RecyclableScrollRect recyclableScrollRect = new()
    {
        Anchor = Place.Bottom, Pivot = Place.Bottom, Position = new(0, -44), Size = new(RowLook.Size.X, ListHeight),
        PrototypeCell = () => new NewsFeedRowObject(), SelfInitialize = false,
    };

    protected override SceneObject CreatePanel()
    {
        panelNoNews.Children.Add(
            new Skeleton("Corgi") { Animation = "Boring", Position = new(0, -90), Size = new(340, 420) },
            new Text
            {
                Value = LocalizationManager.PopupNewsfeedNoNews(), Position = new(0, 220), Size = new(440, 120), FontSize = 34,
                Style = TextStyle.Plain(PaletteColors.Night),
            });
        panelHeistRecover.Children.Add(
            newsFeedRowObjectRecoverRow, heistRecoverRowAmount,
            new Text
            {
                Value = LocalizationManager.PopupNewsfeedRecover(), Position = new(-154, 32), Size = new(240, 36), FontSize = 28,
                Style = ButtonColor.Gold.TextStyle,
            },
            new WatchAdButton
            {
                Placement = AdPlacements.HeistRecover, Position = new(124, 60), Size = new(300, 76), FontSize = 32,
                Started = () => isWaitingForAdResponse = true,
                Missed = () => isWaitingForAdResponse = false,
                Watched = () => ShowList(NewsFeedDatabase, hasOffer: false),
            });
        frame.Closed = HidePanel;
        frame.Content.Children.Add(emblem, recyclableScrollRect, panelHeistRecover, panelNoNews);
        var papers = new Picture { Source = "MenuNews", Anchor = Place.Top, Position = new(0, -152), Size = new(200) };
        frame.Children.Add(papers);
        // The papers stand behind the title.
        frame.Children.Move(papers, 0);
        return frame;
    }
}

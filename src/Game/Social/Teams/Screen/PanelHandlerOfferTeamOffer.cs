using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

/// <summary>A pack for the buyer that also puts a gift for his team mates into the chat.</summary>
public sealed class PanelHandlerOfferTeamOffer : PanelHandlerOffer
{
    public static readonly OfferLook Look = new(OfferLook.Berry, "teams/TeamOffer");

    public TeamConfig TeamConfig = null!;
    public ProductBonusGift TeamOfferBonusGift = null!;

    private readonly UIRewardBackground SelfRewards = Rewards(), TeamRewards = Rewards();
    private readonly Text textSelf = OfferFrame.Label("Self", -278), textMates = OfferFrame.Label("Mates", -48);
    private readonly Text textAvailable = OfferFrame.Label("Available", 184, 26);
    private readonly PriceButton buyButton = new() { Position = new(0, 272), Size = new(380, 116) };
    private readonly TimeLeft timer = new() { Anchor = Place.Bottom };
    private OfferFrame frame = null!;

    /// <summary>The team pack that the popup offers: the first one that is on sale now.</summary>
    protected override PlayerProduct Offer => Offers.Find(static offer => offer.GetAvailability()) ?? Offers[0];

    public override bool CheckQueueAvailability() => base.CheckQueueAvailability() && Offer.Rewards.ContainedRewards.Count > 0;

    protected override void Fill()
    {
        frame.Show(Look, LocalizationManager.TeamOfferTitle());
        (textSelf.Value, textMates.Value) = (LocalizationManager.TeamOfferSelf(), LocalizationManager.TeamOfferMates());
        (textAvailable.Value, timer.Countdown) = (AvailableText, Offer.CountdownData);
        OfferFrame.Fill(SelfRewards, Offer.Rewards);
        if (TeamOfferBonusGift.BonusRewards is { } gift) OfferFrame.Fill(TeamRewards, gift);
        buyButton.ShowPrice(Offer);
        buyButton.MayStart = () => TeamConfig.IsInTeam;
    }

    protected override SceneObject CreatePanel() => frame = new("TeamOffer", 750, HidePanel)
    {
        Content =
        {
            Children =
            {
                textSelf, OfferFrame.Tray(new(0, -164), new(530, 176), SelfRewards),
                textMates, OfferFrame.Tray(new(0, 66), new(530, 176), TeamRewards), textAvailable, buyButton, timer,
            },
        },
    };

    private static UIRewardBackground Rewards() => new()
    {
        Size = new(520, 170), Scale = new Vector2(0.9f), ColumnCount = 3, CellSize = new(150),
    };
}

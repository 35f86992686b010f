using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Shop;

/// <summary>
/// The look of a popup that sells some packs of one currency. Reward is the name of the currency, and Sprites are the packs' pictures.
/// </summary>
public sealed class DesignConfigOfferMini : DesignConfig
{
    public OfferLook Look = null!;
    public string Reward = "";
    public int TitleIndex;
    public string[] Sprites = [];

    /// <summary>How large each pack's picture is, as a share of its usual size.</summary>
    public float[] SpriteScales = [1, 1, 1];
}

/// <summary>A popup that sells up to three packs of one currency.</summary>
public sealed class PanelHandlerOfferGenericMini : PanelHandlerOffer
{
    private const float Height = 550, HeightWithWait = 600;

    public RestaurantNews RestaurantNews = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;
    public BoolVariable IsServedByShop = null!;

    private readonly ShopProductHandler[] cells =
    [
        .. Enumerable.Range(0, 3).Select(i => new ShopProductHandler(ButtonColor.Gold)
        {
            UseKMB = true, Object = { Anchor = Place.Top, Position = new(0, 156 + i * 142), Scale = new(0.92f) },
        }),
    ];
    private readonly TimeLeft textWait = OfferFrame.FreeRefill(236);
    private OfferFrame frame = null!;

    /// <summary>Whether the popup may open by itself. Coins aren't offered to a player who can build or was just in the shop.</summary>
    public override bool CheckQueueAvailability() => Offers.TrueForAll(offer => offer.IsAvailable && HasRewards(offer))
        && (Design<DesignConfigOfferMini>().Reward != "coin" || !(RestaurantNews.CanBuild || IsServedByShop.Value));

    [Hears("ResponseConfigShopPrices")]
    public void SetRewardsOnShopUpdateIfPanelIsEnabled()
    {
        if (CurrentPanelStatus == PanelStatus.Visible) Fill();
    }

    protected override void Fill()
    {
        var design = Design<DesignConfigOfferMini>();
        frame.Show(design.Look, LocalizationManager.PopupGenericOfferTitle($"offer_mini_{design.TitleIndex}"));
        (textWait.IsActive, textWait.Countdown) = (design.Reward == "energy", CountdownDataPlayerEnergy);
        frame.Size = frame.Size with { Y = textWait.IsActive ? HeightWithWait : Height };
        var shown = Offers.FindAll(HasRewards);
        foreach (var (i, cell) in cells.Index())
        {
            cell.Object.IsActive = i < shown.Count;
            if (i >= shown.Count) continue;
            cell.SetProduct(shown[i], shown[i].Rewards.GetRewardAmount(design.Reward), firstPurchaseAmount: 0);
            cell.SetSecondAmount(EnergyBeside(design.Reward, shown[i]));
            cell.SetProductImage(design.Sprites[i], design.SpriteScales[i]);
        }
    }

    protected override SceneObject CreatePanel() =>
        frame = new("Offer", HeightWithWait, HidePanel) { Content = { Children = { cells[0], cells[1], cells[2], textWait } } };

    private static bool HasRewards(PlayerProduct offer) => offer.Rewards.ContainedRewards.Count > 0;
}

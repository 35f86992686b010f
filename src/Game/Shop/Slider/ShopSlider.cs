using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Shop;

/// <summary>
/// The pages at the top of the shop: the special packs, the video pack and the free pack. The free pack's dot blinks until it is taken. Red
/// dots belong to packs that also put a mark on the shop's icon.
/// </summary>
public sealed class ShopSlider : Component
{
    private const float PageWidth = 550, BlinkSeconds = 0.75f;

    public LocalizationManager LocalizationManager = null!;
    public ShopSections ShopSections = null!;
    public VideoPackConfig VideoPackConfig = null!;
    public FreePackConfig FreePackConfig = null!;
    public GameEvent OnButtonClickedFreePack = null!;

    private readonly Scroll strip = new()
    {
        Name = "SliderPages", IsHorizontal = true, PageLength = PageWidth, Anchor = Place.Top, Pivot = Place.Top, Size = new(640, 400),
    };
    private readonly Row dotImages = new()
    {
        Name = "SliderDots", Anchor = Place.Bottom, Pivot = Place.Bottom, Size = new(640, 28),
    };
    private readonly List<UIPanelShopSliderPack> pages = [];
    private int activeSliderPackCount;

    public required Func<bool> MayStart { get; init; }

    /// <summary>Called when a purchase, a video or a claim in the shop's slider begins.</summary>
    public required Action Started { get; init; }

    private UIPanelShopSliderPack ItemVideoPack => pages[^2];
    private UIPanelShopSliderPack ItemFreePack => pages[^1];

    /// <summary>Fills all pages of the shop's slider and goes back to the first one. In the open shop it glides there.</summary>
    public void Fill(DesignConfigShop design)
    {
        foreach (var (i, offer) in ShopSections.SpecialPacks.Index())
        {
            if (!(pages[i].Object.IsActive = offer.GetAvailability())) continue;
            pages[i].SetPanelData(
                design.SliderBuy, design.Trim, offer.Rewards, offer.IsLimited ? Left(offer.Limit - offer.Bought, offer.Limit) : "");
            pages[i].Button.ShowPrice(offer);
        }
        if (ItemVideoPack.Object.IsActive = VideoPackConfig.GetAvailabilityForShop()) SetVideoPackData(design);
        if (ItemFreePack.Object.IsActive = FreePackConfig.IsAvailable) SetFreePackData(design);
        activeSliderPackCount = pages.Count(page => page.Object.IsActive);
        Object.IsActive = activeSliderPackCount > 0;
        if (IsLive) strip.ShowPage(0);
        else strip.ShowPage(0, seconds: 0);
        UpdateDotSprites();
    }

    protected override void Layout()
    {
        Object.Size = new(640, 430);
        strip.Content = new Row { Size = new(0, 400), FitsChildren = true, Padding = new((640 - PageWidth) / 2, 0) };
        strip.PageChanged = UpdateDotSprites;
        foreach (var (i, offer) in ShopSections.SpecialPacks.Index()) AddPage(offer.Name, LocalizationManager.PopupShopPack(i + 1));
        AddPage("PackVideo", LocalizationManager.PopupShopPackVideo());
        AddPage("PackFree", LocalizationManager.PopupShopPackFree());
        Object.Children.Add(strip, dotImages);
    }

    protected override void OnEnable() => UpdateDotSprites();

    private void AddPage(string name, string title)
    {
        var page = new UIPanelShopSliderPack(title, $"shop/{name}")
        {
            Object = { Name = name }, Button = { MayStart = MayStart, Started = Started },
        };
        pages.Add(page);
        strip.Content.Children.Add(page);
        int number = dotImages.Children.Count;
        // The button is larger than its dot, for a finger.
        dotImages.Children.Add(new FlatButton
        {
            Name = $"Dot{number}", Size = new(44, 60), Clicked = () => strip.ShowPage(number),
            Children = { new Picture { Source = "shop/Dot", Size = new(26) } },
        });
    }

    private string Left(int left, int limit) => LocalizationManager.PopupGeneralAvailable($"{left}/{limit}");

    private void SetVideoPackData(DesignConfigShop design)
    {
        var pack = VideoPackConfig;
        // A pack that is on offer is never shown as used up.
        int left = Math.Max(1, pack.MaxAdCount - pack.Count);
        ItemVideoPack.SetPanelData(design.SliderWatch, design.Trim, pack.Rewards, Left(left, pack.MaxAdCount));
        ItemVideoPack.Button.ShowVideo(AdPlacements.VideoPack);
    }

    private void SetFreePackData(DesignConfigShop design)
    {
        ItemFreePack.SetPanelData(design.SliderFree, design.Trim, FreePackConfig.Rewards, "");
        ItemFreePack.SetTimer(FreePackConfig.IsClaimable ? null : FreePackConfig.CountdownData);
        ItemFreePack.Button.ShowFree(() =>
        {
            Started();
            OnButtonClickedFreePack.Raise();
        });
    }

    private void UpdateDotSprites()
    {
        foreach (var page in pages) page.DeactivateSliderInfoContent();
        int videoPage = ItemVideoPack.Object.IsActive ? pages.Take(pages.Count - 2).Count(page => page.Object.IsActive) : -1;
        for (int i = 0; i < dotImages.Children.Count; i++)
        {
            var dot = (Picture)dotImages.Children[i].Children[0];
            bool blinks = i == activeSliderPackCount - 1 && i != strip.Page && FreePackConfig is { IsAvailable: true, IsClaimable: true };
            dot.KillTweens();
            dotImages.Children[i].IsActive = i < activeSliderPackCount;
            dot.Alpha = 1;
            dot.ShownLayers = i == strip.Page ? "white" : blinks || i == videoPage ? "red" : "empty";
            if (blinks && IsLive) dot.FadeTo(0, BlinkSeconds).Loop(-1, LoopKind.Yoyo);
        }
    }
}

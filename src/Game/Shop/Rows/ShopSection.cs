using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>One section of the shop: a heading, the coupon's banner, and rows.</summary>
public sealed class ShopSection : Column
{
    private const float PlainSpacing = 10, CouponSpacing = 30;

    private readonly List<ShopProductHandler> rows = [];
    private readonly Picture banner = new() { Name = "CouponBanner", Size = new(600, 110), IsActive = false };
    private readonly Text bannerText = new() { Name = "CouponWords" }, timerText = new() { MaxLines = 1 };
    private readonly PanelHandlerTimer timer;
    private readonly SurfaceColor color;

    public ShopSection(string title, SurfaceColor color)
    {
        this.color = color;
        Size = new(600, 0);
        FitsChildren = true;
        Spacing = PlainSpacing;
        banner.Children.Add(bannerText, timerText);
        banner.Components.Add(timer = new() { TextCountdown = timerText });
        Children.Add(
            new Row
            {
                Size = new(600, 76), Spacing = 18,
                Children = { Flourish(), new Title { Value = title, FontSize = 50, FitsText = true, MaxWidth = 440 }, Flourish() },
            },
            banner);

        static Picture Flourish() => new() { Source = "Sparkle", Tint = PaletteColors.Gold, Size = new(44) };
    }

    /// <summary>Shows the coupon's banner. If the design is null, there is no coupon and no banner.</summary>
    public void SetCoupon(DesignConfigCoupon? design, string words, CountdownData countdown)
    {
        (banner.IsActive, Spacing) = (design != null, design == null ? PlainSpacing : CouponSpacing);
        if (design == null) return;
        (banner.Source, timer.CountdownData) = (design.ShopBanner, countdown);
        design.ShopDescription.ApplyTo(bannerText, words);
        design.ShopTimer.ApplyTo(timerText, timerText.Value);
    }

    /// <summary>Returns a row for each item that is shown, for the caller to fill. All other rows are hidden.</summary>
    public IEnumerable<(ShopProductHandler Row, T Item)> RowsFor<T>(List<T> items, Func<T, bool> isShown)
    {
        while (rows.Count < items.Count)
        {
            rows.Add(new(color));
            Children.Add(rows[^1]);
        }
        for (int i = 0; i < rows.Count; i++)
            if (rows[i].Object.IsActive = i < items.Count && isShown(items[i])) yield return (rows[i], items[i]);
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>The coupon. While it runs, players get more for their money in the shop. It greets the player until he accepts it.</summary>
public sealed class CouponFeature : Feature
{
    public ShopConfigReader ShopConfigReader = null!;
    public CouponConfig CouponConfig = null!;
    public DesignConfigCoupon DesignConfigCouponDefault = null!;
    public GameEvent RequestConfigShopPrices = null!;

    protected override void Declare()
    {
        Popup<PanelHandlerCoupon>("ID_Popup_Coupon", "coupon").With(CouponConfig, DesignConfigCouponDefault);
        OnInit(InitStep.ShopCoupon, init => ShopConfigReader.CheckAndParseCouponConfig(init.Config.ShopCoupon));
        CouponConfig.CountdownData.CountdownEndEvents.Add(RequestConfigShopPrices);

        var (usual, ice) = (DesignConfigCouponDefault, ButtonColor.Blue.TextStyle);
        usual.SeasonalDesignConfigs["Winter"] = new()
        {
            Background = "shop/CouponWinter", ShopBanner = "shop/CouponBannerWinter", TitleKey = "Winter",
            Title = usual.Title with { Style = ice },
            Description = usual.Description! with { Style = ice },
            ShopDescription = usual.ShopDescription with { Style = ice },
        };
    }
}

public sealed class DesignConfigCoupon : SeasonalDesignConfig<DesignConfigCoupon>
{
    public string Background = "shop/Coupon", ShopBanner = "shop/CouponBanner";

    /// <summary>What the season adds to the key of the coupon's title text.</summary>
    public string TitleKey = "";

    public Vector2 GreenButtonPosition = new(0, 350), CloseButtonPosition = new(262, -410);
    public TextDesign Title = new(new(0, -318), new(560, 110), 72, Ui.Title.Golden) { Arch = 20 };

    /// <summary>The place and look of the coupon's description. Null if a design has none.</summary>
    public TextDesign? Description = new(new(0, 92), new(410, 140), 46, ButtonColor.Red.TextStyle) { Rotation = -4 };
    public TextDesign? Info = new(new(0, 254), new(540, 50), 26, PanelColor.Night.TextStyle);

    /// <summary>The place and look of the words on the coupon's banners in the shop.</summary>
    public TextDesign ShopDescription = new(new(-74, -4), new(370, 76), 38, ButtonColor.Red.TextStyle);
    public TextDesign ShopTimer = new(new(212, -3), new(128, 44), 28, PanelColor.Night.TextStyle);
}

/// <summary>Where a design puts a text, and how it looks.</summary>
public sealed record TextDesign(Vector2 Position, Vector2 Size, float FontSize, TextStyle Style)
{
    public float Arch { get; init; }
    public float Rotation { get; init; }

    public void ApplyTo(Text text, string words)
    {
        (text.Position, text.Size, text.Rotation) = (Position, Size, Rotation);
        (text.FontSize, text.Style, text.Arch, text.Value) = (FontSize, Style, Arch, words);
    }
}

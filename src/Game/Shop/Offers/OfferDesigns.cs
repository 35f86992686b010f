using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

public sealed class DesignConfigOffers : SeasonalDesignConfig<DesignConfigOffers>
{
    public OfferLook Look = null!;

    /// <summary>The name of a ribbon behind the offer's text. Empty for none.</summary>
    public string BannerAddress = "";

    public int RewardColumnCount = 3;
    public bool IsPercentTextEnabled, IsBodyTextEnabled, IsLevelTextEnabled, IsTimerEnabled = true;
}

public sealed class DesignConfigProductCell : SeasonalDesignConfig<DesignConfigProductCell>
{
    public OfferLook Look = null!;
    public SurfaceColor[] ColumnColors = [ButtonColor.Blue, ButtonColor.Purple, PanelColor.Orange];
}

/// <summary>A design that looks different for the players of a test group.</summary>
public abstract class ABDesignConfig<T> : DesignConfig where T : ABDesignConfig<T>
{
    [Asset("ShopDesignGroup")]
    public StringVariable AB_Group = null!;

    public Dictionary<string, T> AvailableDesignConfigs { get; } = [];

    public T GetCurrentDesignConfig() => AvailableDesignConfigs.GetValueOrDefault(AB_Group.Value, (T)this);
}

public sealed class DesignConfigOnePlusOne : ABDesignConfig<DesignConfigOnePlusOne>
{
    public OfferLook Look = null!;
    public bool BestValueCondition;
}

public sealed class DesignConfigPersonalizedOffer : DesignConfig
{
    public OfferLook Look = null!;
    public FontConfig.FontType FontType = FontConfig.FontType.Face_White_Outline_Red_Shadow_Purple;
    public Vector2[] CellPositions = [new(-184, -70), new(0, -70), new(184, -70)];
}

public sealed class DesignConfigOutOfOffer : DesignConfig
{
    public OfferLook Look = null!;
    public bool IsTimerEnabled;
}

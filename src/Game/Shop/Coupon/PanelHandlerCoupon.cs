using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Shop;

/// <summary>Announces the coupon. If the player accepts it, the shop opens.</summary>
public sealed class PanelHandlerCoupon : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public CouponConfig CouponConfig = null!;
    public DesignConfigCoupon DesignConfigCouponDefault = null!;
    public WayToShop WayToShop = null!;

    private readonly Picture background = new() { Size = new(620, 560), Position = new(0, -30) };
    private readonly Text textTitle = new() { MaxLines = 1 }, textDescription = new(), textInfo = new();
    private readonly PushButton acceptButton = new() { Name = "AcceptCoupon", Size = new(420, 112) };
    private readonly CrossButton closeButton = new();
    private bool isAccepted;

    protected override byte BackgroundImageMaxAlphaValue => Dark;

    public override bool CheckQueueAvailability() => CouponConfig.IsAvailable;

    public override void ShowPanel()
    {
        var design = DesignConfigCouponDefault.GetCurrentDesignConfig();
        background.Source = design.Background;
        acceptButton.Position = design.GreenButtonPosition;
        closeButton.Position = design.CloseButtonPosition;
        textDescription.IsActive = design.Description != null;
        textInfo.IsActive = design.Info != null;
        isAccepted = false;
        design.Title.ApplyTo(textTitle, LocalizationManager.PopupShopCouponTitle(design.TitleKey));
        design.Description?.ApplyTo(textDescription, LocalizationManager.PopupShopCouponInfoPopup($"{CouponConfig.Percent}"));
        design.Info?.ApplyTo(textInfo, LocalizationManager.PopupShopCouponSmallPrint());
        base.ShowPanel();
    }

    public void OpenShopOnApply()
    {
        Game.Preferences.SetProtected(CouponConfig.AcceptedKey, isAccepted = true);
        HidePanel();
    }

    protected override void OnPanelPostClose()
    {
        if (isAccepted) WayToShop.GoFrom(this);
    }

    protected override SceneObject CreatePanel()
    {
        acceptButton.Text = LocalizationManager.PopupShopToTheShop();
        acceptButton.Clicked = OpenShopOnApply;
        closeButton.Clicked = HidePanel;
        return new()
        {
            Name = "Coupon", Size = new(620, 900),
            Children = { background, textTitle, textDescription, textInfo, acceptButton, closeButton },
        };
    }
}

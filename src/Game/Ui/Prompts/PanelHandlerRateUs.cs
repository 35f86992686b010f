using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Platform;

namespace Bistro.Game.Ui;

/// <summary>The popup that asks the player to rate the game in the store.</summary>
public sealed class PanelHandlerRateUs : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public OutsideLinks OutsideLinks = null!;
    public GameEvent RatePanelClosed = null!;

    public void OnButtonClickRate()
    {
        Game.Preferences.SetProtected(PanelHandlerEnjoyingOurGame.CanShowKey, false);
        OutsideLinks.Open(OutsideLink.StorePage);
        HidePanel();
        RatePanelClosed.Raise();
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Title = LocalizationManager.RateUsTitle(), Info = LocalizationManager.RateUsInfo(), Picture = "Star", Closed = HidePanel,
        Button = { Text = LocalizationManager.RateUsTitle(), Clicked = OnButtonClickRate },
    };
}

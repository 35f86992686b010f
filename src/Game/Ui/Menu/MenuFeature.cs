namespace Bistro.Game.Ui;

public sealed class MenuFeature : Feature
{
    protected override void Declare() => Popup<PanelHandlerHamburgerMenu>("ID_Popup_HamburgerMenu", "hamburger_menu");
}

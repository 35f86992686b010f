namespace Bistro.Game.Ui;

/// <summary>Adds the popups in which the player chooses his name and face, and looks at those of others.</summary>
public sealed class ProfileFeature : Feature
{
    protected override void Declare()
    {
        Popup<PanelHandlerProfile>("ID_Popup_Profile", "profile");
        Popup<PanelHandlerProfileInspect>("ID_Popup_ProfileInspect", "profile_inspect");
        InMainScene<WebProfileManager>();
    }
}

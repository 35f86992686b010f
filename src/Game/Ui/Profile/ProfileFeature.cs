namespace Bistro.Game.Ui;

/// <summary>The player's own name and face, and a look at those of others.</summary>
public sealed class ProfileFeature : Feature
{
    protected override void Declare()
    {
        Popup<PanelHandlerProfile>("ID_Popup_Profile", "profile");
        Popup<PanelHandlerProfileInspect>("ID_Popup_ProfileInspect", "profile_inspect");
        InMainScene<WebProfileManager>();
    }
}

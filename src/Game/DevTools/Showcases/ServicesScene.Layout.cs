using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

public sealed partial class ServicesScene
{
    private readonly Text status = new() { Name = "Status", FontSize = 22, IsRich = false, MaxLines = 1, Size = new(600, 34) };
    private readonly Text events = new() { FontSize = 20, IsRich = false, Align = Place.Left, Size = new(576, 190) };
    private readonly TextField impersonatedId = Controls.Field("Player id");

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        var column = new Column { RelativeSize = Vector2.One, Spacing = 8 };
        column.Children.Add(new Title { Value = "Services", FontSize = 52, Size = new(600, 66) }, status);
        column.Children.Add(
            Controls.Cells([.. Placements.Select(AdButton)]), Controls.Cells(Actions()),
            Controls.Cells([.. Enum.GetValues<ServiceFault>().Select(FaultSwitch)]));
        column.Children.Add(new Panel
        {
            Color = PanelColor.Night, Radius = 20, EdgeDepth = 4, Size = new(604, 214), Children = { events },
        });
        Object.Children.Add(new RayBackground(), column);
    }

    private static WatchAdButton AdButton(string placement) =>
        new() { Name = placement, Placement = placement, Words = placement, Icon = "", FontSize = 20, Size = Controls.Cell };

    private SceneObject[] Actions() =>
    [
        Controls.Button("Social login", LoginFacebook.Raise),
        Controls.Button("Platform login", platformLogin.LoginApple),
        Controls.Button("Delete account", () => PopupOpener.Open(ID_Popup_DeleteAccount)),
        Controls.Framed(impersonatedId),
        Controls.Button("Developer login", Impersonate),
        Controls.Button("Support", OpenHelpshift.Raise),
        Controls.Button("Invitation link", FriendInviteLinkClicked.Raise),
        Controls.Button("Invitation dialog", () => SocialNetworkService.AppRequest("Come and cook with me!")),
        Controls.Button("Privacy page", () => OutsideLinks.Open(OutsideLink.PrivacyPolicy)),
        Controls.Button("Light jolt", HapticController.LightFeedback),
        Controls.Button("Medium jolt", HapticController.MediumFeedback),
        Controls.Button("Heavy jolt", HapticController.HeavyFeedback),
        Controls.Button("Next jolt type", () =>
            HapticController.HapticLightType = HapticController.HapticMediumType = ++HapticController.HapticHeavyType),
    ];

    private SceneObject FaultSwitch(ServiceFault fault) => new()
    {
        Size = Controls.Cell,
        Children =
        {
            new ToggleSwitch
            {
                Name = $"Fail{fault}", IsOn = ServiceFaults.Switched.Contains(fault), Clicked = () => Toggle(fault),
                Position = new(-64, 0), Size = new(66, 36),
            },
            new Text { Value = $"{fault}\nfails", FontSize = 20, Align = Place.Left, Position = new(36, 0), Size = new(124, 52) },
        },
    };
}

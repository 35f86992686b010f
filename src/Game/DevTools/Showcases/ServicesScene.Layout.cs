using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Platform;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.DevTools;

public sealed partial class ServicesScene
{
    private static readonly Vector2 Cell = new(196, 56);
    private static readonly TextStyle White = TextStyle.Plain(SKColors.White);

    private readonly Text status = new() { Name = "Status", FontSize = 22, IsRich = false, MaxLines = 1, Size = new(600, 34) };
    private readonly Text events = new() { FontSize = 20, IsRich = false, Align = Place.Left, Size = new(576, 190) };
    private readonly TextField impersonatedId = new()
    {
        Name = "ImpersonatedId", Placeholder = "Player id", FontSize = 22, Style = White, Size = Cell,
    };

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        var column = new Column { RelativeSize = Vector2.One, Spacing = 8 };
        column.Children.Add(new Title { Value = "Services", FontSize = 52, Size = new(600, 66) }, status);
        AddRows(column, Placements.Select(
            name => new WatchAdButton { Name = name, Placement = name, Words = name, Icon = "", FontSize = 20, Size = Cell }));
        AddRows(column, Actions());
        AddRows(column, Enum.GetValues<ServiceFault>().Select(FaultSwitch));
        column.Children.Add(new Panel
        {
            Color = PanelColor.Night, Radius = 20, EdgeDepth = 4, Size = new(604, 214), Children = { events },
        });
        Object.Children.Add(new RayBackground(), column);
    }

    private SceneObject[] Actions() =>
    [
        Key("Social login", LoginFacebook.Raise),
        Key("Platform login", platformLogin.LoginApple),
        Key("Delete account", () => PopupOpener.Open(ID_Popup_DeleteAccount)),
        impersonatedId,
        Key("Developer login", Impersonate),
        Key("Support", OpenHelpshift.Raise),
        Key("Invitation link", FriendInviteLinkClicked.Raise),
        Key("Invitation dialog", () => SocialNetworkService.AppRequest("Come and cook with me!")),
        Key("Privacy page", () => OutsideLinks.Open(OutsideLink.PrivacyPolicy)),
        Key("Light jolt", HapticController.LightFeedback),
        Key("Medium jolt", HapticController.MediumFeedback),
        Key("Heavy jolt", HapticController.HeavyFeedback),
        Key("Next jolt type", () =>
            HapticController.HapticLightType = HapticController.HapticMediumType = ++HapticController.HapticHeavyType),
    ];

    private SceneObject FaultSwitch(ServiceFault fault) => new()
    {
        Size = Cell,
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

    private static PushButton Key(string words, Action clicked) =>
        new() { Name = words, Text = words, FontSize = 20, Color = ButtonColor.Gold, Size = Cell, Clicked = clicked };

    private static void AddRows(Column column, IEnumerable<SceneObject> cells)
    {
        foreach (var three in cells.Chunk(3))
        {
            var row = new Row { Size = new(604, Cell.Y), Spacing = 8, Align = Place.Left };
            row.Children.Add(three);
            column.Children.Add(row);
        }
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

public sealed partial class PanelHandlerLogin
{
    private static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night);

    private readonly ToggleSwitch ToggleSkipPopupQueue = new() { Name = "SkipPopups", Position = new(-200, 44) };
    private readonly TextField ImpersonateLoginInputField = new()
    {
        Name = "ImpersonatedId", Placeholder = "Player id", FontSize = 26, Style = OnPaper, Position = new(-80, -42), Size = new(350, 56),
    };

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(panel = new Group
        {
            Name = "LoginPanel", RelativeSize = Vector2.One, IsActive = false,
            Children =
            {
                new Picture { Source = "LoginBackground", Fit = PictureFit.Cover, RelativeSize = Vector2.One },
                (emblem = new Picture { Source = "Emblem", Position = new(0, -210), Size = new(440, 440) }),
                (buttons = CreateButtons()),
            },
        });
        if (ServerConnection.Settings.ImpersonationAuthToken != "") buttons.Children.Add(CreateImpersonateLogin());
    }

    /// <summary>Creates the buttons of the login. If a guest has played here before, the large button lets him continue.</summary>
    private SceneObject CreateButtons()
    {
        bool isKnown = DeviceGuest.IsKnown;
        var facebook = new PushButton
        {
            Name = "FacebookButton", Text = LocalizationManager.LoginFacebook(), Color = ButtonColor.Blue,
            Position = new(0, isKnown ? 470 : 170), Size = isKnown ? new(420, 92) : new(520, 122), FontSize = isKnown ? 34 : 42,
            Clicked = LoginFacebook.Raise,
        };
        var guest = new PushButton
        {
            Name = "GuestButton", Text = isKnown ? LocalizationManager.KeepPlaying() : LocalizationManager.LoginGuest(),
            Position = new(0, 320), Size = isKnown ? new(520, 122) : new(420, 112), FontSize = 42, Clicked = GuestButtonClicked,
            Components = { new SpaceTap() },
        };
        var buttons = new SceneObject { Children = { facebook, guest } };
        if (isKnown) buttons.Children.Add(new PlayerCard(PlayerPictures, LocalizationManager, DeviceGuest.Player) { Position = new(0, 130) });
        return buttons;
    }

    /// <summary>Creates the login for developers. Its texts are in English only.</summary>
    private Panel CreateImpersonateLogin()
    {
        ToggleSkipPopupQueue.Clicked = ToggleSkipClicked;
        return new Panel
        {
            Position = new(0, 540), Size = new(560, 200), Radius = 28,
            Children =
            {
                ImpersonateLoginInputField,
                new PushButton
                {
                    Name = "Impersonate", Text = "Log in", Position = new(185, -42), Size = new(150, 68), Clicked = ImpersonateLoginClicked,
                },
                ToggleSkipPopupQueue,
                new Text
                {
                    Value = "Skip the greeting popups", FontSize = 26, Style = OnPaper, Position = new(50, 42), Size = new(370, 40),
                },
            },
        };
    }
}

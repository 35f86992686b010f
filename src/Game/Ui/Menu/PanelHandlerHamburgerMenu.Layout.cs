using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerHamburgerMenu
{
    private const float DrawerWidth = 540, InnerWidth = 480, HeaderHeight = 216, Gap = 15, HalfWidth = (InnerWidth - Gap) / 2;

    private static readonly Vector2 TileSize = new(150, 146), PageButtonSize = new(HalfWidth, 170);

    private readonly Avatar ProfilePicture = new() { Size = new(148, 154) };
    private readonly Text PlayerNameText = new()
    {
        Anchor = Place.Left, Pivot = Place.Left, Position = new(198, -42), Size = new(240, 52), FontSize = 38, MaxLines = 1,
        Align = Place.Left, IsRich = false, Style = PanelColor.Plum.TextStyle,
    };
    private readonly Counter PlayerStarCounter = new() { Icon = "Star", Anchor = Place.Left, Position = new(286, 32), Size = new(170, 56) };
    private readonly PushButton PlayerEditProfileButton = HeaderButton("EditProfile", "Edit");
    private readonly PushButton PlayerRefreshProfilePictureButton = HeaderButton("RefreshPicture", "Retry");
    private readonly PushButton FacebookLoginButton = new() { Name = "MenuConnect", Color = ButtonColor.Blue, Size = new(InnerWidth, 112) };
    private readonly SceneObject facebookLabel = new(), facebookReward = new() { Position = new(160, 0), Size = new(150, 100) };
    private readonly Text TextFacebookReward = new()
    {
        Position = new(-34, -7), Size = new(84, 60), FontSize = 38, MaxLines = 1, Style = Title.Golden,
    };
    private readonly Badge helpshiftNotificationDot = new() { Position = new(-16, 10) };
    private readonly Scroll buttons = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, HeaderHeight - 20), RelativeSize = Vector2.One,
        Size = new(0, 20 - HeaderHeight),
    };
    private readonly Dictionary<MenuButton, MenuTile> featureButtons = [];
    private MenuTile restaurantButton = null!;

    protected override Vector2? MoveInStartPosition => new Vector2(DrawerWidth + 30, 0);
    protected override float MoveEaseAmplitude => 0.6f;

    protected override SceneObject CreatePanel()
    {
        buttons.Content = new Column
        {
            FitsChildren = true, RelativeSize = Vector2.UnitX, Spacing = 16, Padding = new(0, 36),
            Children = { SocialOffer(), Pages(), FeatureGrid(), Service(), LogOutButton() },
        };
        return new SceneObject
        {
            Anchor = Place.Right, Pivot = Place.Right, RelativeSize = Vector2.UnitY, Size = new(DrawerWidth, 0),
            Children =
            {
                // Paper and header are larger than the screen, so that only their left edge is visible.
                new Panel { RelativeSize = Vector2.One, Size = new(80, 120), Position = new(40, 0), Radius = 32, HasHighlight = false },
                buttons,
                Header(),
            },
        };
    }

    private static PushButton HeaderButton(string name, string icon) => new()
    {
        Name = name, Icon = icon, Color = ButtonColor.Blue, Anchor = Place.Left, Position = new(420, 34), Size = new(66, 70),
    };

    private SceneObject Header()
    {
        var face = new FlatButton
        {
            Name = "OwnFace", Anchor = Place.Left, Position = new(104, -2), Size = new(148, 154), Children = { ProfilePicture },
        };
        PlayerEditProfileButton.Clicked = () => PopupOpener.Open(ID_Popup_Profile);
        face.Clicked = () => (PlayerEditProfileButton.IsActive ? PlayerEditProfileButton : PlayerRefreshProfilePictureButton).Clicked!();
        PlayerRefreshProfilePictureButton.Clicked = RefreshProfilePicture;
        return new SceneObject
        {
            Anchor = Place.Top, Pivot = Place.Top, Size = new(DrawerWidth, HeaderHeight), IsTouchable = true,
            Children =
            {
                new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Size = new(96, 60), Position = new(32, -30), Radius = 36 },
                face, PlayerNameText, PlayerStarCounter, PlayerEditProfileButton, PlayerRefreshProfilePictureButton,
                new CrossButton { Anchor = Place.TopRight, Position = new(-50, 52), Clicked = HidePanel },
            },
        };
    }

    private PushButton SocialOffer()
    {
        FacebookLoginButton.Clicked = LoginFacebookFromMain.Raise;
        facebookLabel.Children.Add(
            new Picture { Source = "MenuConnect", Position = new(-176, -8), Size = new(92) },
            new Text
            {
                Value = LocalizationManager.MenuConnect(), Position = new(-22, -7), Size = new(200, 60), FontSize = 40, MaxLines = 1,
                Style = ButtonColor.Blue.TextStyle,
            });
        facebookReward.Children.Add(TextFacebookReward, new Picture { Source = "Energy", Position = new(36, -8), Size = new(62) });
        FacebookLoginButton.Children.Add(facebookLabel, facebookReward);
        return FacebookLoginButton;
    }

    private Row Pages()
    {
        restaurantButton = new("Restaurant", LocalizationManager.MenuRestaurant(), ButtonColor.Gold, PageButtonSize)
        {
            Clicked = OnButtonClickedMeta,
        };
        var play = new MenuTile("Play", LocalizationManager.MenuPlay(), ButtonColor.Green, PageButtonSize)
        {
            Clicked = OnButtonClickedPlay,
        };
        return new Row { Size = new(InnerWidth, PageButtonSize.Y), Spacing = Gap, Children = { play, restaurantButton } };
    }

    private Grid FeatureGrid()
    {
        var grid = new Grid { Size = new(InnerWidth, 0), CellSize = TileSize, Spacing = Gap, FitsChildren = true, Align = Place.TopLeft };
        foreach (var button in Enum.GetValues<MenuButton>())
        {
            grid.Children.Add(featureButtons[button] = new(button.ToString(), LocalizationManager.MenuFeature(button), ButtonColor.Purple,
                TileSize)
            {
                Clicked = () => LeaveFor(MenuEntries.Elements[button].Open),
            });
        }
        return grid;
    }

    private Row Service() => new()
    {
        Size = new(InnerWidth, 84), Spacing = Gap,
        Children =
        {
            new PushButton
            {
                Name = "MenuSettings", Icon = "MenuSettings", Text = LocalizationManager.SettingsTitle(), Color = PanelColor.Plum,
                FontSize = 28,
                Size = new(HalfWidth, 84), Clicked = () => PopupOpener.Open(ID_Popup_Settings),
            },
            new PushButton
            {
                Name = "MenuSupport", Icon = "MenuSupport", Text = LocalizationManager.MenuSupport(), Color = PanelColor.Plum,
                FontSize = 28,
                Size = new(HalfWidth, 84), Clicked = OpenHelpshift.Raise, Children = { helpshiftNotificationDot },
            },
        },
    };

    private PushButton LogOutButton() => new()
    {
        Name = "MenuLogOut", Icon = "Logout", Text = LocalizationManager.LogOutButton(), Color = ButtonColor.Grey, FontSize = 24,
        Size = new(320, 60), Clicked = Logout,
    };
}

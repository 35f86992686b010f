using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Platform;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerSettings
{
    private const float InnerWidth = 480;

    private static readonly Vector2 LinkSize = new(234, 60);
    private static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night);

    private readonly Text TextPlayerId = new() { FontSize = 20, Style = OnPaper, Size = new(InnerWidth, 26), MaxLines = 1 };
    private readonly Text TextAppVersion = new() { FontSize = 20, Style = OnPaper, Size = new(InnerWidth, 26), MaxLines = 1 };
    private readonly Dictionary<BoolVariable, ToggleSwitch> switches = [];

    protected override SceneObject CreatePanel() => new PopupFrame
    {
        Title = LocalizationManager.SettingsTitle(), Closed = HidePanel, Position = new(0, 30), Size = new(560, 1040),
        Content =
        {
            Children =
            {
                new Column
                {
                    RelativeSize = new(1, 1), Position = new(0, 8), Spacing = 16,
                    Children =
                    {
                        Setting("Music", LocalizationManager.SettingsMusic(), IsMusicEnabled, RefreshAudioSettings),
                        Setting("Sound", LocalizationManager.SettingsSound(), IsAudioEnabled, RefreshAudioSettings),
                        Setting("Haptics", LocalizationManager.SettingsHaptics(), IsHapticEnabled, changed: null),
                        Setting("Chat", LocalizationManager.SettingsSocialNotifications(), IsSocialNotificationsEnabled,
                            RefreshNotificationSettings),
                        Setting("Bell", LocalizationManager.SettingsGeneralNotifications(), IsGeneralNotificationsEnabled,
                            RefreshNotificationSettings),
                        new PushButton
                        {
                            Name = "Language", Icon = "Globe", Text = LocalizationManager.LanguageTitle(), Color = ButtonColor.Blue,
                            Size = new(InnerWidth, 84), Clicked = OnButtonClickedLanguage,
                        },
                        Links(),
                        new PushButton
                        {
                            Name = "LogOut", Icon = "Logout", Text = LocalizationManager.LogOutButton(), Color = ButtonColor.Red,
                            Size = new(InnerWidth, 84), Clicked = OnButtonClickLogOut,
                        },
                        new Column { Size = new(InnerWidth, 56), Spacing = 4, Children = { TextPlayerId, TextAppVersion } },
                    },
                },
            },
        },
    };

    private Row Setting(string icon, string name, BoolVariable setting, GameEvent? changed) => new()
    {
        Size = new(InnerWidth, 72), Spacing = 14,
        Children =
        {
            new Panel
            {
                Color = ButtonColor.Purple, Size = new(66, 68), EdgeDepth = 6, HasShadow = false,
                Children = { new Picture { Source = icon, Position = new(0, -3), Size = new(54, 54) } },
            },
            new Text { Value = name, FontSize = 32, Style = OnPaper, Align = Place.Left, Size = new(282, 60), MaxLines = 1 },
            (switches[setting] = new ToggleSwitch { Name = icon, Variable = setting, Clicked = () => Keep(setting, changed) }),
        },
    };

    private Grid Links() => new()
    {
        Size = new(InnerWidth, 0), Columns = 2, CellSize = LinkSize, Spacing = 12, FitsChildren = true,
        Children =
        {
            Link(OutsideLink.PrivacyPolicy, LocalizationManager.SettingsPrivacy()), Link(OutsideLink.Facebook, "Facebook"),
            Link(OutsideLink.Terms, LocalizationManager.SettingsTerms()), Link(OutsideLink.Twitter, "Twitter"),
            Link(OutsideLink.Support, LocalizationManager.MenuSupport()), Link(OutsideLink.Instagram, "Instagram"),
        },
    };

    private PushButton Link(OutsideLink link, string name) => new()
    {
        Name = $"Link{link}", Text = name, Color = ButtonColor.Purple, FontSize = 24, Size = LinkSize,
        Clicked = () => OutsideLinks.Open(link),
    };
}

using Bistro.Engine;

namespace Bistro.Game.Ui;

public sealed partial class PanelHandlerSettings
{
    private static readonly TextStyle OnPaper = TextStyle.Plain(PaletteColors.Night);

    private readonly Text TextPlayerId = new() { FontSize = 20, Style = OnPaper, Size = new(400, 26), MaxLines = 1 };
    private readonly Text TextAppVersion = new() { FontSize = 20, Style = OnPaper, Size = new(400, 26), MaxLines = 1 };
    private readonly Switch ToggleMusicEnabled = new() { Name = "Music" }, ToggleAudioEnabled = new() { Name = "Sound" };

    protected override SceneObject CreatePanel()
    {
        ToggleMusicEnabled.Clicked = ToggleIsMusicEnabled;
        ToggleAudioEnabled.Clicked = ToggleIsAudioEnabled;
        return new PopupFrame
        {
            Title = LocalizationManager.SettingsTitle(), Closed = HidePanel, Size = new(500, 560),
            Content =
            {
                Children =
                {
                    new Column
                    {
                        RelativeSize = new(1, 1), Position = new(0, -4), Spacing = 16,
                        Children =
                        {
                            Row("Music", LocalizationManager.SettingsMusic(), ToggleMusicEnabled),
                            Row("Sound", LocalizationManager.SettingsSound(), ToggleAudioEnabled),
                            new PushButton
                            {
                                Name = "Language", Icon = "Globe", Text = LocalizationManager.LanguageTitle(), Color = ButtonColor.Blue,
                                Size = new(400, 88), Clicked = OnButtonClickedLanguage,
                            },
                            new PushButton
                            {
                                Name = "LogOut", Icon = "Logout", Text = LocalizationManager.LogOutButton(), Color = ButtonColor.Red,
                                Size = new(400, 88), Clicked = OnButtonClickLogOut,
                            },
                            new Column { Size = new(400, 56), Spacing = 4, Children = { TextPlayerId, TextAppVersion } },
                        },
                    },
                },
            },
        };
    }

    private static Row Row(string icon, string name, Switch toggle) => new()
    {
        Size = new(400, 72), Spacing = 14,
        Children =
        {
            new Panel
            {
                Color = ButtonColor.Purple, Size = new(66, 68), EdgeDepth = 6, HasShadow = false,
                Children = { new Picture { Source = icon, Position = new(0, -3), Size = new(54, 54) } },
            },
            new Text { Value = name, FontSize = 32, Style = OnPaper, Align = Place.Left, Size = new(204, 60), MaxLines = 1 },
            toggle,
        },
    };
}

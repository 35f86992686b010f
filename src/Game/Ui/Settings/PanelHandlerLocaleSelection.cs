using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The languages of the game, each under its own name. A choice starts the game anew in it.</summary>
public sealed class PanelHandlerLocaleSelection : PanelHandler
{
    private static readonly SurfaceColor TabDefault = ButtonColor.Blue, TabSelected = ButtonColor.Green;

    private static readonly Dictionary<string, string> LanguageDictionary = new()
    {
        ["en"] = "English", ["fr"] = "Français", ["de"] = "Deutsch", ["it"] = "Italiano", ["pl"] = "Polski",
        ["pt"] = "Português", ["es"] = "Español", ["tr"] = "Türkçe", ["ro"] = "Română",
    };

    public LocalizationManager LocalizationManager = null!;

    private PushButton[] rows = [];

    public override void ShowPanel()
    {
        MarkSelected();
        base.ShowPanel();
    }

    public void SetLocale(int index)
    {
        LocalizationManager.SelectLocale(LocalizationManager.AvailableLocales[index]);
        MarkSelected();
    }

    protected override SceneObject CreatePanel()
    {
        rows = LocalizationManager.AvailableLocales
            .Select((locale, index) => new PushButton
            {
                Name = locale, Text = LanguageDictionary[locale], FontSize = 32, Size = new(400, 74), Clicked = () => SetLocale(index),
            })
            .ToArray();
        var list = new Column { RelativeSize = new(1, 1), Position = new(0, -4), Spacing = 9 };
        list.Children.Add(rows);
        return new PopupFrame
        {
            Title = LocalizationManager.LanguageTitle(), Closed = HidePanel, Position = new(0, 30), Size = new(500, 810),
            Content = { Children = { list } },
        };
    }

    private void MarkSelected()
    {
        foreach (var row in rows)
            (row.Color, row.Icon) = row.Name == LocalizationManager.SelectedLocale ? (TabSelected, "Check") : (TabDefault, "");
    }
}

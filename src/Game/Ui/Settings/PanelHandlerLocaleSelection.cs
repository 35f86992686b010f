using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup with the game's languages, each by its own name. When the player chooses one, the game starts anew in it.</summary>
public sealed class PanelHandlerLocaleSelection : PanelHandler
{
    private static readonly SurfaceColor TabDefault = ButtonColor.Blue, TabSelected = ButtonColor.Green;

    private const float RowHeight = 74, Spacing = 9, FrameHeight = 63;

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
        rows = LocalizationManager.Languages
            .Select((language, index) => new PushButton
            {
                Name = language.Key, Text = language.Value, FontSize = 32, Size = new(400, RowHeight), Clicked = () => SetLocale(index),
            })
            .ToArray();
        var list = new Column { RelativeSize = new(1, 1), Position = new(0, -4), Spacing = Spacing };
        list.Children.Add(rows);
        return new PopupFrame
        {
            Title = LocalizationManager.LanguageTitle(), Closed = HidePanel, Position = new(0, 30), Size = new(500, FrameHeight + rows.Length * (RowHeight + Spacing)),
            Content = { Children = { list } },
        };
    }

    private void MarkSelected()
    {
        foreach (var row in rows)
            (row.Color, row.Icon) = row.Name == LocalizationManager.SelectedLocale ? (TabSelected, "Check") : (TabDefault, "");
    }
}

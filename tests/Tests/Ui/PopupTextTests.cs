using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Tests.Ui;

/// <summary>
/// Texts shrink until they fit their boxes, but in no language may they become too small to read. This checks all popups that open without
/// a reply from the server. To check the others, run all tests with the variable SMALL_PRINT, which lists every text that is too small.
/// </summary>
public sealed class PopupTextTests
{
    private const float SmallestSize = 20;

    public static TheoryData<string> Locales => [.. LocalizationManager.AvailableLocales];

    [Theory]
    [MemberData(nameof(Locales))]
    public void EveryPopupThatNeedsNoServerIsReadable(string locale)
    {
        using var game = new TestGame();
        game.Asset<LocalizationManager>().SelectLocale(locale);
        game.Asset<SceneLoader>().IsDiskFull = true;
        var layer = game.Show(new PopupLayer());
        layer.Children.Add(new PanelHandlerTechnicalProblem(), new PanelHandlerUnderMaintenance(), new PanelHandlerUpdateYourApp());
        foreach (var id in game.Asset<IDToInstantiatorDictionary>().Elements.Keys)
        {
            game.Asset<PopupOpener>().Open(id);
        }
        game.Raise("ShowUnderMaintenancePopup");

        Assert.Empty(TextsBelow(layer).Where(text => !IsReadable(text)).Select(text => text.Value));
    }

    private static bool IsReadable(Text text)
    {
        if (text.Value == "" || text.FitsText) return true;
        var smallest = new Text { Value = text.Value, Style = text.Style, FontSize = SmallestSize, MaxLines = text.MaxLines };
        var extent = smallest.Measure(text.MaxLines == 1 ? float.PositiveInfinity : text.Size.X);
        return extent.X <= text.Size.X + 1 && extent.Y <= text.Size.Y + 1;
    }

    private static IEnumerable<Text> TextsBelow(SceneObject root) =>
        root.Children.SelectMany(child => child is Text text ? [text] : TextsBelow(child));
}

/*
 * Adds a heading, three lines of text and a hint to the banner of its base class. The two public
 * methods choose the skin, the title and the source of the lines, and Show fills in the texts
 * before the base opens the panel.
 */
using Bistro.Engine;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>The popup that says that the player's level has opened the cards or the outfits, with three lines about them.</summary>
public sealed class PanelHandlerGenericInfo : PanelHandlerBanner
{
    private readonly Text textFieldTitleUnlocked = new()
    {
        Position = new(0, -450), Size = new(560, 70), FontSize = 46, Style = PanelColor.Night.TextStyle,
    };
    /// <summary>
    /// The lines are 64 high and 70 apart, which leaves a gap of 6 between them. A longer array
    /// also needs its new lines added to the panel in CreatePanel.
    /// </summary>
    private readonly Text[] textFields = [Line(-76), Line(-6), Line(64)];

    public void ShowPanelCollectibleCardsUnlocked() =>
        Show(CardsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleCards(), LocalizationManager.TutorialUnlockedCollectibleCards);

    public void ShowPanelCollectibleSkinsUnlocked() =>
        Show(OutfitsSkin, LocalizationManager.TutorialUnlockedTitleCollectibleSkins(),
            LocalizationManager.TutorialUnlockedCollectibleSkins);

    protected override SceneObject CreatePanel()
    {
        // The base has to build the panel first, because it holds the banner that everything here
        // is added to.
        var panel = base.CreatePanel();
        SkeletonGraphicBanners.Position = new(0, -140);
        panel.Children.Add(textFieldTitleUnlocked, new Panel
        {
            Position = new(0, 300), Size = new(540, 270), Radius = 32, Children = { textFields[0], textFields[1], textFields[2] },
        });
        panel.Children.Add(new Text
        {
            Value = LocalizationManager.PopupGeneralTapToContinue(), Position = new(0, 520), Size = new(560, 60), FontSize = 40,
            Style = PanelColor.Night.TextStyle, Components = { new SpaceTap() },
        });
        return panel;
    }

    private static Text Line(float y) => new()
    {
        Position = new(0, y), Size = new(480, 64), FontSize = 30, Style = TextStyle.Plain(PaletteColors.Night),
    };

    private void Show(string skin, string title, Func<int, string> line)
    {
        textFieldTitleUnlocked.Value = LocalizationManager.TutorialUnlockedTitle();
        // Asks for the texts by number, from 0 to 2, so the table of texts must have three lines
        // for both subjects.
        foreach (var (i, text) in textFields.Index()) text.Value = line(i);
        ShowBanner(skin, title);
    }
}

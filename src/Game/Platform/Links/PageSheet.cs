/*
 * Builds the page that OutsideLinks shows inside the game when it could not open an address. The
 * link given to the constructor selects the texts, the picture and the text height, and the base
 * class stacks these rows into a sheet.
 */
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>A short page of our own, for a link without an address. The page on privacy shows in which folder everything is kept.</summary>
public sealed class PageSheet(OutsideLink link) : ServiceSheet
{
    /// <summary>
    /// The page speaks for the game itself, so the note at the foot stays empty.
    /// </summary>
    protected override bool IsMakeBelieve => false;

    protected override SceneObject CreatePanel()
    {
        // The number is the paragraph's height. Sheet adds up the given heights and doesn't
        // measure the text, so a longer text needs a larger number. For Terms, the rows take 140 +
        // 280 + 88 plus two gaps of 18, which is 544.
        var (page, picture, height) = link switch
        {
            OutsideLink.PrivacyPolicy => ("Privacy", "Lock", 520),
            OutsideLink.Terms => ("Terms", "Info", 280),
            OutsideLink.Support => ("Mail", "platform/Support", 150),
            OutsideLink.StorePage => ("Store", "Emblem", 150),
            _ => ("Community", "Globe", 150),
        };
        return Sheet(LocalizationManager.PageTitle(page),
        [
            new Picture { Source = picture, Size = new(140) },
            Paragraph(LocalizationManager.PageText(page), height),
            .. link == OutsideLink.PrivacyPolicy ? FolderRows() : [],
            Answer("ClosePage", LocalizationManager.ServiceClose(), ButtonColor.Blue),
        ]);
    }

    private SceneObject[] FolderRows()
    {
        // This must be an absolute path, as the Uri constructor throws on a relative one when the
        // button is clicked.
        string folder = Game.Options.WholeFolder;
        return
        [
            new Panel
            {
                Color = RowColor, Size = new(RowWidth, 92), Radius = 28, EdgeDepth = 6, HasShadow = false,
                Children =
                {
                    new Text { Name = "Folder", Value = folder, Style = BoldInk, FontSize = 26, IsRich = false, Size = new(RowWidth - 40, 76) },
                },
            },
            new PushButton
            {
                Name = "OpenFolder", Text = LocalizationManager.PageOpenFolder(), Color = ButtonColor.Green, Size = new(400, 88), FontSize = 34,
                Clicked = () => Game.Browser(new Uri(folder)),
            },
        ];
    }
}

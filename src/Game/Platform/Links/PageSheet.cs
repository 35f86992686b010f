using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Platform;

/// <summary>A short page of our own, for a link that has no address.</summary>
public sealed class PageSheet(OutsideLink link) : ServiceSheet
{
    protected override SceneObject CreatePanel()
    {
        var (page, picture) = link switch
        {
            OutsideLink.PrivacyPolicy => ("Privacy", "Lock"),
            OutsideLink.Terms => ("Terms", "Info"),
            OutsideLink.Support => ("Mail", "platform/Support"),
            OutsideLink.StorePage => ("Store", "Emblem"),
            _ => ("Community", "Globe"),
        };
        return Sheet(
            LocalizationManager.PageTitle(page),
            new Picture { Source = picture, Size = new(140) },
            Paragraph(LocalizationManager.PageText(page), height: link is OutsideLink.PrivacyPolicy or OutsideLink.Terms ? 280 : 150),
            Answer("ClosePage", LocalizationManager.ServiceClose(), ButtonColor.Blue));
    }
}

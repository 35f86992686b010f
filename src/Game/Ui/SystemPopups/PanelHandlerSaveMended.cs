using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>Tells at the start that the save was damaged, and what the player goes on with.</summary>
public sealed class PanelHandlerSaveMended : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public SaveNews SaveNews = null!;

    protected override void Start()
    {
        Object.Layer = Layers.Trouble;
        ShowPanel();
    }

    /// <summary>Not before: a game that restarts for another reason says it once more.</summary>
    protected override void OnPanelPostClose() => SaveNews.Unread = null;

    protected override SceneObject CreatePanel() => new Notice
    {
        Name = "SaveMended",
        Title = LocalizationManager.SaveMendedTitle(), Info = InfoOf(SaveNews.Unread!), Picture = "TechnicalProblem",
        Button = { Text = LocalizationManager.SaveMendedButton(), Clicked = HidePanel },
    };

    private string InfoOf(SaveRepair repair)
    {
        var culture = CultureInfo.GetCultureInfo(LocalizationManager.SelectedLocale);
        return repair.Rest switch
        {
            SaveRest.Copy => LocalizationManager.SaveMendedCopy(
                $"{repair.CopiedAt.ToString("M", culture)}, {repair.CopiedAt.ToString("t", culture)}"),
            SaveRest.Part => LocalizationManager.SaveMendedPart(),
            SaveRest.Replaced => LocalizationManager.SaveReplaced(),
            _ => LocalizationManager.SaveMendedNothing(),
        };
    }
}

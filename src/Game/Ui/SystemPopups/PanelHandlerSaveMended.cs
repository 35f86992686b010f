using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>
/// Tells what has happened to the save, mostly at the start: that it was damaged, and what the player goes on with, or that it is another one
/// than he played last. From one that was replaced while he plays, no way leads on but out of the game.
/// </summary>
public sealed class PanelHandlerSaveMended : PanelHandler
{
    public LocalizationManager LocalizationManager = null!;
    public SaveNews SaveNews = null!;
    public DeviceGuest DeviceGuest = null!;
    public DeviceLogins DeviceLogins = null!;

    protected internal override bool IsBackButtonFunctional => !IsReplaced;

    private bool IsReplaced => SaveNews.Unread?.Rest == SaveRest.Replaced;

    protected override void Start()
    {
        Object.Layer = Layers.Trouble;
        ShowPanel();
        if (SaveNews.Unread!.Rest != SaveRest.Nothing) return;
        // He knows now that he begins anew, and needn't be asked where his game is.
        DeviceGuest.Forget();
        DeviceLogins.LogOut();
    }

    /// <summary>Not before: a game that restarts for another reason says it once more.</summary>
    protected override void OnPanelPostClose()
    {
        if (!IsReplaced) SaveNews.Unread = null;
    }

    protected override SceneObject CreatePanel() => new Notice
    {
        Name = "SaveMended",
        Title = SaveNews.Unread!.Rest switch
        {
            SaveRest.Exchanged => LocalizationManager.SaveExchangedTitle(),
            SaveRest.Uncopied => LocalizationManager.TechnicalProblemTitle(),
            _ => LocalizationManager.SaveMendedTitle(),
        },
        Info = InfoOf(SaveNews.Unread), Picture = "TechnicalProblem",
        Button =
        {
            Text = IsReplaced ? LocalizationManager.LeaveAppButton() : LocalizationManager.SaveMendedButton(),
            Clicked = IsReplaced ? Game.Leave : HidePanel,
        },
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
            SaveRest.Exchanged => LocalizationManager.SaveExchanged(repair.Copy),
            SaveRest.Uncopied => LocalizationManager.SaveUncopied(),
            _ => LocalizationManager.SaveMendedNothing(),
        };
    }
}

using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Ui;

/// <summary>
/// The popup that tells what has happened to the player's save: it was damaged, or it isn't the one that he played last. If the save was
/// replaced while he plays, he can only leave the game.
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
        // The player knows now that he begins anew. He needn't be asked whether he is the earlier guest.
        DeviceGuest.Forget();
        DeviceLogins.LogOut();
    }

    /// <summary>Forgets the message when the player has closed the popup. If the game restarts before, it is shown again.</summary>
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

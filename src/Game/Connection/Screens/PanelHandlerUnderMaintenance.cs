using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Connection;

/// <summary>The popup for a time in which the server is closed. It restarts the game after a countdown, or at the player's wish.</summary>
public sealed class PanelHandlerUnderMaintenance : PanelHandler
{
    private const string TimerKey = "MaintenanceTimer";
    private const int UsualSeconds = 900;

    public LocalizationManager LocalizationManager = null!;
    public SceneLoader SceneLoader = null!;

    private Notice notice = null!;

    protected internal override bool IsBackButtonFunctional => false;

    [Hears("ShowUnderMaintenancePopup")]
    public void StartTimerAndShowPanel()
    {
        StartRoutine(CountDown());
        ShowPanel();
    }

    protected override SceneObject CreatePanel() => notice = new Notice
    {
        Title = LocalizationManager.MaintenanceTitle(),
        Picture = "TechnicalProblem",
        Button = { Text = LocalizationManager.PopupNoInternetRetry(), Clicked = SceneLoader.LoadSplash },
    };

    /// <summary>Counts down and then restarts the game. If the player closes the program, the countdown later goes on from there.</summary>
    private IEnumerator<Wait> CountDown()
    {
        for (int seconds = Game.Preferences.Get(TimerKey, UsualSeconds); seconds > 0; Game.Preferences.Set(TimerKey, --seconds))
        {
            string time = TimeFormat.ToHMS(seconds, shouldAlwaysDisplayMinutes: true);
            notice.Info = $"{LocalizationManager.MaintenanceInfo()}\n<b>{LocalizationManager.MaintenanceCountdown(time)}</b>";
            yield return Wait.Seconds(1);
        }
        Game.Preferences.Delete(TimerKey);
        SceneLoader.LoadSplash();
    }
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>How the time left reads.</summary>
public enum TimerType
{
    Hms,

    /// <summary>As on the icons: days as long as there are two.</summary>
    Days,
    EndsIn,
    OfferEndsIn,
    NewMissions,

    /// <summary>For the energy that comes by itself.</summary>
    FreeRefill,
}

/// <summary>Writes the time that a countdown has left into a text, every second.</summary>
public sealed class PanelHandlerTimer : Component
{
    public LocalizationManager LocalizationManager = null!;

    public required Text TextCountdown { get; init; }
    public TimerType Type { get; set; }

    /// <summary>What the text stands on. It goes when the text goes, so that no empty plate is left.</summary>
    public SceneObject? Plate { get; init; }

    /// <summary>Says "Time's Up!" at the end, instead of hiding the text.</summary>
    public bool DisplayTimesUpText { get; set; }

    public CountdownData? CountdownData
    {
        get;
        set
        {
            field = value;
            if (IsLive) UpdateCountdown();
        }
    }

    // The component may sit on the very text that it hides.
    [Hears("CountdownTimerTicked", Always = true)]
    public void UpdateCountdown()
    {
        if (CountdownData == null) return;
        long seconds = CountdownData.RemainingTimeCountdown;
        TextCountdown.IsActive = seconds > 0 || DisplayTimesUpText;
        Plate?.Alpha = TextCountdown.IsActive ? 1 : 0;
        if (TextCountdown.IsActive) TextCountdown.Value = seconds > 0 ? Words(seconds) : LocalizationManager.PopupGeneralTimesUp();
    }

    protected override void OnEnable() => UpdateCountdown();

    private string Words(long seconds)
    {
        string clock = TimeFormat.ToHMS(seconds, shouldAlwaysDisplayMinutes: true);
        return Type switch
        {
            TimerType.Days => LocalizationManager.ToDH(seconds),
            TimerType.EndsIn => LocalizationManager.PopupGeneralEndsInTimer(LocalizationManager.ToDH(seconds)),
            TimerType.OfferEndsIn => LocalizationManager.PopupGeneralOfferEndsInTimer(LocalizationManager.ToDH(seconds)),
            TimerType.NewMissions => LocalizationManager.PopupGeneralMissionsRefreshInTimer(clock),
            TimerType.FreeRefill => LocalizationManager.PopupGeneralOutOfEnergyWait(clock),
            _ => clock,
        };
    }
}

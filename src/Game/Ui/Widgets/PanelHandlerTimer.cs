using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Ui;

/// <summary>How a countdown is written.</summary>
public enum TimerType
{
    Hms,

    /// <summary>The time is written in days if there are at least two left, otherwise as a clock.</summary>
    Days,
    EndsIn,
    OfferEndsIn,
    NewMissions,

    /// <summary>The text says how long the player must wait for free energy.</summary>
    FreeRefill,
}

/// <summary>Writes the remaining time of a countdown into a text, every second.</summary>
public sealed class PanelHandlerTimer : Component
{
    public LocalizationManager LocalizationManager = null!;

    public required Text TextCountdown { get; init; }
    public TimerType Type { get; set; }

    /// <summary>The plate behind the text. It disappears with the text. Null if there is none.</summary>
    public SceneObject? Plate { get; init; }

    /// <summary>Whether the text says "Time's Up!" at the end. If not, it disappears.</summary>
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

    // The component may belong to the text that it hides, so it must also hear the event while it is hidden.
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

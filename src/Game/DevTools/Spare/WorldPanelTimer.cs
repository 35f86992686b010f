using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.DevTools;

/// <summary>The time left, in days and hours, on a sign in the game's world.</summary>
public sealed class WorldPanelTimer : Component
{
    public LocalizationManager LocalizationManager = null!;

    public required Text TextCountdown { get; init; }
    public required CountdownData CountdownData { get; init; }

    [Hears("CountdownTimerTicked")]
    public void ReceivedCountdownTick() => TextCountdown.Value = LocalizationManager.ToDH(CountdownData.RemainingTimeCountdown);
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.DevTools;

/// <summary>Shows the time left on a sign in the game's world, in days and hours.</summary>
public sealed class WorldPanelTimer : Component
{
    public LocalizationManager LocalizationManager = null!;

    public required Text TextCountdown { get; init; }
    public required CountdownData CountdownData { get; init; }

    [Hears("CountdownTimerTicked")]
    public void ReceivedCountdownTick() => TextCountdown.Value = LocalizationManager.ToDH(CountdownData.RemainingTimeCountdown);
}

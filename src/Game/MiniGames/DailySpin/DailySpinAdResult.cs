using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The spin of the daily wheel that the player got for an ad. ResponseDailySpinAd is raised when it has arrived.</summary>
public sealed class DailySpinAdResult : Asset
{
    public DailySpinResponse? Value { get; set; }
}

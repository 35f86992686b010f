using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The turn of the daily wheel that an ad has paid for. ResponseDailySpinAd says when it is here.</summary>
public sealed class DailySpinAdResult : Asset
{
    public DailySpinResponse? Value { get; set; }
}

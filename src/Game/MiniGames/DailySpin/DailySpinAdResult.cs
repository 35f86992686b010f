using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// The turn of the daily wheel that an ad has paid for. ResponseDailySpinAd says when it is here.
public sealed class DailySpinAdResult : Asset
{
    public DailySpinResponse? Value { get; set; }
}

using Bistro.Game.Framework;

namespace Bistro.Game.LiveOps;

/// One booster: for a while it makes coins, attacks or cards worth more.
public sealed class BoosterConfig : Config
{
    /// The booster had its part in the last outcome.
    public bool CurrentStatus;

    /// In percent.
    public float BoostAmount;

    /// The ultra attack's variant, 1 to 3.
    public int Type;

    /// A booster lasts minutes: it runs to its very end.
    public override long GetCountdownBuffer() => 1000;
}

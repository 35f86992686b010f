using Bistro.Game.Framework;

namespace Bistro.Game.Shop;

/// The piggy bank, which every spin fills with some energy.
public sealed class PiggyBankConfig : Config
{
    public int FillAmount;

    /// What the last spin put in, and what found no room any more.
    public int NewFill, Wasted;

    public bool IsProgress => IsAvailable && (NewFill > 0 || Wasted > 0);
}

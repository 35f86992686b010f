using Bistro.Engine;

namespace Bistro.Game.Slot;

/// One kind of outcome that a spin can have.
public sealed class SpinResultData : Asset
{
    /// The outcome's name, such as "coin" or "noReward".
    public string ResultCode = "";

    /// Raised when the reels stand and this is what they bring.
    [Own]
    public GameEvent ResultEvent = null!;
}

using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>What a spin can bring, as flags.</summary>
[Flags]
public enum SpinPrizes
{
    None = 0,
    Coins = 1 << 0,
    Shields = 1 << 1,
    Energy = 1 << 2,
    Heist = 1 << 3,
    Sabotage = 1 << 4,
    Wild = 1 << 5,

    /// <summary>Progress in a live event, tournament or another event that runs now.</summary>
    LiveEvents = 1 << 6,
    PiggyBank = 1 << 7,
}

/// <summary>One possible outcome of a spin. SpinResultHolder sets its values.</summary>
public sealed class SpinResultData : Asset
{
    /// <summary>The outcome's name, such as "coin" or "noReward".</summary>
    public string ResultCode { get; set; } = "";

    public SpinPrizes Prizes { get; set; }

    /// <summary>
    /// The outcome that the game shows instead of this one, or null. A raid looks the same if it also helps in the live event.
    /// </summary>
    public SpinResultData? PresentedAs { get; set; }

    /// <summary>
    /// Raised when the reels stand still and this is their outcome. Listeners name it like this: "SpinResultCoin.ResultEvent".
    /// </summary>
    [Own]
    public GameEvent ResultEvent = null!;
}

using Bistro.Engine;

namespace Bistro.Game.Slot;

/// <summary>What a spin can bring.</summary>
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

    /// <summary>Steps of the live event, or of whatever else is on just now.</summary>
    LiveEvents = 1 << 6,
    PiggyBank = 1 << 7,
}

/// <summary>One kind of outcome that a spin can have. SpinResultHolder says what each of them brings.</summary>
public sealed class SpinResultData : Asset
{
    /// <summary>The outcome's name, such as "coin" or "noReward".</summary>
    public string ResultCode { get; set; } = "";

    public SpinPrizes Prizes { get; set; }

    /// <summary>
    /// The kind that the game shows in its place, if not itself: a raid looks the same when it also helps in the live event.
    /// </summary>
    public SpinResultData? PresentedAs { get; set; }

    /// <summary>
    /// Raised when the reels stand and this is what they bring. Who presents it hears it as "SpinResultCoin.ResultEvent".
    /// </summary>
    [Own]
    public GameEvent ResultEvent = null!;
}

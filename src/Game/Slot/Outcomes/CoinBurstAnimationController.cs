using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;

namespace Bistro.Game.Slot;

/// <summary>Lets coins burst out of a slot machine, the more the better the win. A big win is also announced in large letters.</summary>
public sealed partial class CoinBurstAnimationController : Component
{
    private const float TextAppearDuration = 0.8f, TextStaySeconds = 0.5f;

    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public IntArrayVariable SpinResultArray = null!;
    public LongVariable SpinOutcomeCoinAmount = null!, SpinBetAmount = null!;

    /// <summary>Whether the last spin was a big win. The machine sets this before the burst, and the burst clears it.</summary>
    public BoolVariable IsBigWin = null!;

    /// <summary>Raised when a big win has been announced for long enough, so that its amount can follow.</summary>
    public GameEvent PlayCoinAnimation = null!;

    private int burstCount = 15;
    private Sequence? timeline;

    /// <summary>What decides the number of coins: the symbols on the reels, or the win as a multiple of the bet.</summary>
    public enum CalculationType { ReelIcons, BetAmount }

    public CalculationType CurrentCalculationType { get; init; }

    /// <summary>For how many seconds the burst keeps the player from the next spin.</summary>
    public float CoinBurstAnimationDuration { get; init; } = 1;

    public void BurstCoins() => BurstCoins([Object.CanvasPosition]);

    /// <summary>Lets the coins burst out of these places on the canvas.</summary>
    public void BurstCoins(ReadOnlySpan<Vector2> places)
    {
        burstCount = CurrentCalculationType == CalculationType.ReelIcons ? CoinWins.BurstCount(SpinResultArray.Value) : CountByBet();
        foreach (var place in places)
        {
            rain.CanvasPosition = place;
            rain.Emit(burstCount / places.Length);
        }

        // If a big win is still being shown, its event must be raised first.
        timeline?.Complete(withCalls: true);
        LockStateController.Lock(this, LockTypes.Animation);
        timeline = IsBigWin.Value ? ShowBigWin() : NewSequence().Call(CoinBurstAnimationDuration, Unlock);
    }

    protected override void OnDestroy() => Unlock();

    private int CountByBet() => ((float)SpinOutcomeCoinAmount.Value / SpinBetAmount.Value) switch
    {
        < 1 => 5,
        < 2 => 10,
        < 5 => 20,
        < 15 => 30,
        < 20 => 40,
        < 30 => 60,
        _ => burstCount,
    };

    private Sequence ShowBigWin()
    {
        float shown = TextAppearDuration + CoinBurstAnimationDuration, end = shown + TextStaySeconds;
        (bigWinText.IsActive, bigWinText.Alpha, bigWinText.Scale) = (true, 0, Vector2.Zero);
        bigWinParticle.Restart();
        return NewSequence()
            .Insert(0, bigWinText.FadeTo(1, TextAppearDuration))
            .Insert(0, bigWinText.ScaleTo(1, TextAppearDuration).Ease(Ease.OutBounce))
            .Call(shown, PlayCoinAnimation.Raise)
            .Call(end, () => IsBigWin.Value = false)
            .Call(end, Unlock)
            .Insert(end, bigWinText.FadeTo(0, TextAppearDuration))
            .AppendCall(() => bigWinText.IsActive = false);
    }

    private void Unlock() => LockStateController.Unlock(this);
}

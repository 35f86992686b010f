using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>Shows a coin win: coins burst out of the reels. Some fly to the player's coin counter, the others fall down.</summary>
public sealed class CoinWinAnimation : Component
{
    /// <summary>How many coins can fly to the counter at a time.</summary>
    private const int MaxFlying = 22;

    public IntArrayVariable SpinResultArray = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>How many coins the player has when the flying coins have landed, without those that the next spin may have won.</summary>
    public LongVariable LandedCoinAmount = null!;
    public GameEvent CoinsLanding = null!;
    public GameObjectLocator CoinTarget = null!;

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBurst = null!, CoinLand = null!, WinSmall = null!, WinBig = null!, WinHuge = null!;

    public required SlotMachineColumn[] Reels;
    public required WinParty Party;

    /// <summary>The burst of coins. It blocks the next spin only for a moment, as most spins win coins.</summary>
    private readonly CoinBurstAnimationController burst = new() { CoinBurstAnimationDuration = 0.35f };
    private RewardFlight flight = null!;
    private long amountInTheAir;

    /// <summary>Whether coins are flying, or the light behind the slot machine still shines for them.</summary>
    public bool IsOn => flight.IsOn || Party.Rays.IsActive;

    [Hears("SpinResultCoin.ResultEvent")]
    [Hears("SpinResultCoinEvent.ResultEvent")]
    public void BurstCoins()
    {
        int[] symbols = SpinResultArray.Value;
        int burstCount = CoinWins.BurstCount(symbols);
        var size = CoinWins.SizeOf(symbols);
        Span<Vector2> places = stackalloc Vector2[Reels.Length];
        places = places[..FindCoins(symbols, places)];
        int flying = Math.Min(MaxFlying, 6 + burstCount / 3);
        flight.Finish();
        amountInTheAir = PlayerCoin.Value;
        flight.Send(flying, places);
        for (int i = 0; i < Reels.Length; i++)
            if (CoinWins.Pays(symbols[i])) Reels[i].ShowGlow();
        burst.BurstCoins(places);

        AudioSourceHolder.PlaySFXVaried(CoinBurst);
        AudioSourceHolder.PlaySFX(size switch { CoinWin.Small => WinSmall, CoinWin.Big => WinBig, _ => WinHuge });
        if (size != CoinWin.Small) Party.Play(size);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        flight = new()
        {
            Views = CoinBurstAnimationController.TurningCoin, Target = CoinTarget, LandingSound = CoinLand, Landed = CountLandingCoins,
        };
        Object.Children.Add(burst, flight);
    }

    /// <summary>Writes the middles of all reels with coins into "places", or else that of the middle reel. Returns their number.</summary>
    private int FindCoins(int[] symbols, Span<Vector2> places)
    {
        int count = 0;
        for (int i = 0; i < Reels.Length; i++)
            if (CoinWins.Pays(symbols[i])) places[count++] = MiddleOf(Reels[i]);
        if (count > 0) return count;
        places[0] = MiddleOf(Reels[1]);
        return 1;
    }

    private static Vector2 MiddleOf(SceneObject reel) => reel.ToCanvas(reel.Size / 2);

    /// <summary>Lets the coin counter run when the first coin lands.</summary>
    private void CountLandingCoins(int coin)
    {
        if (coin > 0) return;
        LandedCoinAmount.Value = amountInTheAir;
        CoinsLanding.Raise();
    }
}

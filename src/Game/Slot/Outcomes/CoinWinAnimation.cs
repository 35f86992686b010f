using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Slot;

/// <summary>A coin win: coins burst out of the reels that show them. Some fly to the player's counter, the others rain down.</summary>
public sealed class CoinWinAnimation : Component
{
    /// <summary>Most coins that fly to the counter at a time; more would be a blur.</summary>
    private const int MaxFlying = 22;

    public IntArrayVariable SpinResultArray = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>Told to the top bar: what the player has when the coins have landed. By then the next spin may have won already.</summary>
    public LongVariable LandedCoinAmount = null!;
    public GameEvent CoinsLanding = null!;
    public GameObjectLocator CoinTarget = null!;

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinBurst = null!, CoinLand = null!, WinSmall = null!, WinBig = null!, WinHuge = null!;

    public required SlotMachineColumn[] Reels;
    public required WinParty Party;

    /// <summary>Coin wins are most of the spins, so they keep the player from the next one only for a moment.</summary>
    private readonly CoinBurstAnimationController burst = new() { CoinBurstAnimationDuration = 0.35f };
    private RewardFlight flight = null!;
    private long amountInTheAir;

    /// <summary>Coins fly, or the machine still shines for them.</summary>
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

    /// <summary>Fills in the middles of the symbols that pay. Without any, the coins come from the middle reel.</summary>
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

    /// <summary>The counter begins to run with the first of them.</summary>
    private void CountLandingCoins(int coin)
    {
        if (coin > 0) return;
        LandedCoinAmount.Value = amountInTheAir;
        CoinsLanding.Raise();
    }
}

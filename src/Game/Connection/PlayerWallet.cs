using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Connection;

/// <summary>How much the player has of each of the game's fourteen currencies.</summary>
public sealed class PlayerWallet : Asset
{
    public LongVariable PlayerCoin = null!;
    public IntVariable PlayerStar = null!, PlayerEnergy = null!, PlayerShield = null!, PlayerCrown = null!, PlayerArcadeToken = null!;
    public IntVariable PlayerTrailItem = null!, PlayerDiamond = null!, PlayerChefFood = null!, PlayerChefExp = null!;
    public IntVariable PlayerTrident = null!, PlayerWheelToken = null!, PlayerEgyptKey = null!, PlayerMerchantToken = null!;
    public GameEvent PlayerCoinGained = null!, PlayerDiamondSpent = null!;

    /// <summary>The player's coins as the server last said. PlayerCoin is lower while builds haven't been sent yet.</summary>
    private long confirmedCoins;

    /// <summary>Whether the last wallet contained all currencies. A missing one keeps its old amount.</summary>
    public bool IsComplete { get; private set; }

    /// <summary>
    /// By how many coins the player's wallet differs from the one that the server sent before, without coins that were bought.
    /// </summary>
    public long CoinChange { get; private set; }

    /// <summary>Takes over the player's currencies from the server. The first wallet of a session doesn't count as a change.</summary>
    public void Set(WalletDto wallet, bool isFirst)
    {
        bool hasSpentDiamonds = wallet.Diamond >= 0 && wallet.Diamond < PlayerDiamond.Value;
        IsComplete = wallet.Coin >= 0;
        CoinChange = IsComplete ? wallet.Coin - confirmedCoins : 0;
        if (IsComplete) PlayerCoin.Value = confirmedCoins = wallet.Coin;
        Take(PlayerStar, wallet.Star);
        Take(PlayerEnergy, wallet.Energy);
        Take(PlayerShield, wallet.Shield);
        Take(PlayerCrown, wallet.Crown);
        Take(PlayerArcadeToken, wallet.ArcadeToken);
        Take(PlayerTrailItem, wallet.TrailItem);
        Take(PlayerDiamond, wallet.Diamond);
        Take(PlayerChefFood, wallet.ChefFood);
        Take(PlayerChefExp, wallet.ChefExp);
        Take(PlayerTrident, wallet.Trident);
        Take(PlayerWheelToken, wallet.WheelToken);
        Take(PlayerEgyptKey, wallet.EgyptKey);
        Take(PlayerMerchantToken, wallet.MerchantToken);
        if (!isFirst && CoinChange > 0) PlayerCoinGained.Raise();
        if (!isFirst && hasSpentDiamonds) PlayerDiamondSpent.Raise();
        if (!isFirst) return;
        PlayerCoin.PreviousValue = PlayerCoin.Value;
        foreach (var variable in new[] { PlayerStar, PlayerEnergy, PlayerShield }) variable.PreviousValue = variable.Value;
    }

    /// <summary>Announces rewards that the next wallet will include, so that coins that were bought don't count as won.</summary>
    public void Expect(int? trigger, List<RewardDataObject> rewards)
    {
        if (!Triggers.AreCoinsWon(trigger))
            confirmedCoins += rewards.Where(static reward => reward.Name == "coin").Sum(static reward => reward.Value);
    }

    private void Take(IntVariable variable, int balance)
    {
        if (balance >= 0) variable.Value = balance;
        else IsComplete = false;
    }
}

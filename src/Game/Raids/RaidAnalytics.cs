using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Slot;
using Bistro.Game.Social;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>Reports the start and the end of every heist and attack, except in the tutorial.</summary>
public sealed class RaidAnalytics : AnalyticsEvents
{
    public SpinAnalytics SpinAnalytics = null!;
    public BoolVariable IsTutorialActive = null!, IsSabotageSuccessful = null!;
    public IntVariable BetMultiplier = null!, PlayerEnergy = null!;
    public LongVariable PlayerCoin = null!, SabotageCoinAmount = null!, HeistPlayerCoin = null!;
    public LongVariable HeistPlayerTotalStolenCoinAmount = null!, FinalTotalHeistRewardAmount = null!;
    public StringVariable HeistPlayerId = null!, SabotagePlayerId = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public BoosterConfig BoosterConfigUltraAttack = null!;

    /// <summary>The victim of the heist in progress. At its end, the variables already name the next victim.</summary>
    private (string Id, long Coins) heistVictim = ("", 0);

    private (string, EventValue)[] Wallet =>
        [("previous_coin", PlayerCoin.PreviousValue), ("coin", PlayerCoin.Value), ("energy", PlayerEnergy.Value)];

    [Hears("SpinResultHeist.ResultEvent")]
    public void HeistStart()
    {
        heistVictim = (HeistPlayerId.Value, HeistPlayerCoin.Value);
        Report("heist_started", () => [Level]);
    }

    [Hears("HeistCompleted")]
    public void HeistEnd() => Report("heist_finished", () =>
    [
        Level, ("bet_multiplier", BetMultiplier.Value), ("coin_reward", HeistPlayerTotalStolenCoinAmount.Value),
        ("total_reward", FinalTotalHeistRewardAmount.Value), ("opponent_coin", heistVictim.Coins), .. Wallet,
        .. Opponent(heistVictim.Id), .. Bonuses(ChefSkinPlayer.IsCurrentChefMonkeyAndBoostActive),
    ]);

    [Hears("SpinResultSabotage.ResultEvent"), Hears("SpinResultMegaSabotage.ResultEvent")]
    public void SabotageStart() => Report("sabotage_started", () => [Level]);

    [Hears("SabotageCompleted")]
    public void SabotageEnd() => Report("sabotage_finished", () =>
    [
        Level, ("bet_multiplier", BetMultiplier.Value), ("result", IsSabotageSuccessful.Value ? "successful" : "blocked"),
        ("coin_reward", SabotageCoinAmount.Value), .. Wallet,
        .. Opponent(SabotagePlayerId.Value), .. Bonuses(ChefSkinPlayer.IsCurrentChefEagleAndBoostActive),
        ("booster_ultra", BoosterConfigUltraAttack.PreviousStatus ? BoosterConfigUltraAttack.BoosterId : 0),
    ]);

    private void Report(string name, Func<(string Name, EventValue Value)[]> parameters)
    {
        if (!IsTutorialActive.Value) Send(name, parameters);
    }

    private (string, EventValue)[] Opponent(string id) =>
        [("opponent_type", id.Contains('_') ? "bot" : IsFriend(id) ? "friend" : "player"), ("opponent_id", id)];

    private bool IsFriend(string id) => FriendshipDatabase.GetFriend(id) is { IsFriend: true };

    private (string, EventValue)[] Bonuses(bool hasChefHelped)
    {
        var chef = ChefSkinPlayer.GetCurrentChefPlayerChef;
        return
        [
            ("chef_bonus", hasChefHelped ? chef.BaseBoostAmount : 0), ("outfit_bonus", hasChefHelped ? chef.SkinBoostAmount : 0),
            SpinAnalytics.CoinBooster,
        ];
    }
}

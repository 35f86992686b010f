using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>
/// Gives the player a reward of one kind. The value is an amount, or the id of a thing such as an outfit. The trigger is the reason.
/// </summary>
public delegate void RewardKind(Turn turn, long value, Trigger trigger);

/// <summary>
/// Everything that a player gets is credited here, and all prizes grow with the level by the same scale. Rewards that he collects himself
/// go to PendingRewards first.
/// </summary>
public static class Prizes
{
    /// <summary>
    /// The names of rewards whose value is an amount, so that two can become one. All others stay apart, as each is a thing of its own.
    /// </summary>
    private static readonly HashSet<string> Amounts = ["coin", "energy", .. GameTokens.All.Select(token => token.Name)];

    /// <summary>Registers the rewards that go into the wallet. Features register all others themselves, with Rulebook.Reward.</summary>
    public static void Register(Rulebook rules)
    {
        rules.Reward("coin", (turn, value, trigger) =>
        {
            if (Triggers.AreCoinsWon((int)trigger)) AddCoins(turn, value);
            else turn.Player.Wallet.Coin += value;
        });
        rules.Reward("shield", (turn, value, _) => Slot.Shields.Win(turn, checked((int)value)));
        Balance("energy", (wallet, amount) => wallet.Energy += amount);
        Balance("star", (wallet, amount) => wallet.Star += amount);
        Balance("crown", (wallet, amount) => wallet.Crown += amount);
        Balance("diamond", (wallet, amount) => wallet.Diamond += amount);
        Balance("chef_food", (wallet, amount) => wallet.ChefFood += amount);
        Balance("chef_exp", (wallet, amount) => wallet.ChefExp += amount);
        foreach (var token in GameTokens.All)
            rules.Reward(token.Name, (turn, value, _) => GameTokens.Credit(turn, token, checked((int)value)));

        void Balance(string name, Action<WalletDto, int> add) =>
            rules.Reward(name, (turn, value, _) => add(turn.Player.Wallet, checked((int)value)));
    }

    /// <summary>
    /// Gives the rewards to the player. One with an unknown name is reported and left out, so that he still gets the rest of its bundle.
    /// </summary>
    public static void Credit(Turn turn, Trigger trigger, params IEnumerable<RewardDataObject> rewards)
    {
        foreach (var reward in rewards)
        {
            if (turn.Rules.FindReward(reward.Name) is { } credit) credit(turn, reward.Value, trigger);
            else Console.Error.WriteLine($"No rule credits the reward \"{reward.Name}\" of {trigger}.");
        }
    }

    /// <summary>
    /// Adds coins that the player has won, for example with a spin or a raid. They count for missions and contests that ask for won coins.
    /// </summary>
    public static void AddCoins(Turn turn, long coins)
    {
        turn.Player.Wallet.Coin += coins;
        if (coins > 0) turn.Count(PlayerAction.WinCoins, coins);
    }

    public static bool IsAmount(RewardDataObject prize) => Amounts.Contains(prize.Name!);

    /// <summary>Returns the prizes as one list, with a single entry for each kind of amount.</summary>
    public static List<RewardDataObject> Together(params IEnumerable<RewardDataObject> prizes)
    {
        List<RewardDataObject> all = [];
        foreach (var prize in prizes) Add(all, prize);
        return all;
    }

    /// <summary>Adds a prize to the list. Two amounts of the same kind become one.</summary>
    public static void Add(List<RewardDataObject> prizes, RewardDataObject prize)
    {
        if (IsAmount(prize) && prizes.Find(other => other.Name == prize.Name) is { } same) same.Value += prize.Value;
        else prizes.Add(new(prize.Name!, prize.Value));
    }

    /// <summary>Returns as many coins as that many spins win on the player's level.</summary>
    public static RewardDataObject Coins(Turn turn, double spins) => Coins(turn.Level, spins);

    /// <summary>
    /// Returns as many coins as that many spins win, and more above level 10, where restaurants cost more spins. So a mission or a
    /// mini-game pays for the same part of a restaurant on every level.
    /// </summary>
    public static RewardDataObject GrownCoins(int level, double spins) => Coins(level, spins * Growth(level));

    /// <summary>Returns energy that grows half as fast as GrownCoins, because it also brings raids, cards and tokens.</summary>
    public static RewardDataObject GrownEnergy(int level, double amount) =>
        new("energy", (long)Math.Round(amount * (1 + Growth(level)) / 2, MidpointRounding.AwayFromZero));

    private static double Growth(int level) => Math.Max(1, RestaurantPrices.SpinsFor(level) / (double)RestaurantPrices.SpinsOnLevel10);

    /// <summary>Returns as many coins as that many spins win on that level, rounded to two digits.</summary>
    public static RewardDataObject Coins(int level, double spins)
    {
        double coins = Restaurants.CoinsPerSpin(level) * spins;
        long unit = 1;
        while (coins / unit >= 100) unit *= 10;
        return new("coin", (long)Math.Round(coins / unit) * unit);
    }
}

using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>Credits rewards of one name. The value is an amount, or the number of the thing; the trigger says what granted it.</summary>
public delegate void RewardKind(Turn turn, long value, Trigger trigger);

/// <summary>
/// The one way in which a player gets something, and the one scale by which prizes grow.
/// What he shall collect himself goes to PendingRewards first.
/// </summary>
public static class Prizes
{
    /// <summary>
    /// Two prizes of such a name become one, with both amounts. Others stay apart: their value is the number of a thing, or each is opened.
    /// </summary>
    private static readonly HashSet<string> Amounts = ["coin", "energy", .. GameTokens.All.Select(token => token.Name)];

    /// <summary>The balances of the wallet. Everything else is brought by its feature, with Rulebook.Reward.</summary>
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
    /// A name that no feature knows is reported and left out: it must not keep the rest of its bundle from the player for ever.
    /// </summary>
    public static void Credit(Turn turn, Trigger trigger, params IEnumerable<RewardDataObject> rewards)
    {
        foreach (var reward in rewards)
        {
            if (turn.Rules.FindReward(reward.Name) is { } credit) credit(turn, reward.Value, trigger);
            else Console.Error.WriteLine($"No rule credits the reward \"{reward.Name}\" of {trigger}.");
        }
    }

    /// <summary>For coins that are won on the spot, as by a spin or a raid.</summary>
    public static void AddCoins(Turn turn, long coins)
    {
        turn.Player.Wallet.Coin += coins;
        if (coins > 0) turn.Count(PlayerAction.WinCoins, coins);
    }

    public static bool IsAmount(RewardDataObject prize) => Amounts.Contains(prize.Name!);

    /// <summary>As one list, in which each kind of amount stands once.</summary>
    public static List<RewardDataObject> Together(params IEnumerable<RewardDataObject> prizes)
    {
        List<RewardDataObject> all = [];
        foreach (var prize in prizes) Add(all, prize);
        return all;
    }

    /// <summary>Puts a prize to the others.</summary>
    public static void Add(List<RewardDataObject> prizes, RewardDataObject prize)
    {
        if (IsAmount(prize) && prizes.Find(other => other.Name == prize.Name) is { } same) same.Value += prize.Value;
        else prizes.Add(new(prize.Name!, prize.Value));
    }

    /// <summary>As many coins as that many spins win on the player's level.</summary>
    public static RewardDataObject Coins(Turn turn, double spins) => Coins(turn.Level, spins);

    /// <summary>
    /// As many coins as that many spins win on the tenth level, and ever more from there on, as the restaurants cost more spins:
    /// a mission or a mini-game pays for the same part of a restaurant on every level.
    /// </summary>
    public static RewardDataObject GrownCoins(int level, double spins) => Coins(level, spins * Growth(level));

    /// <summary>It grows half as fast as the coins, since it also brings raids, cards and tokens.</summary>
    public static RewardDataObject GrownEnergy(int level, double amount) =>
        new("energy", (long)Math.Round(amount * (1 + Growth(level)) / 2, MidpointRounding.AwayFromZero));

    private static double Growth(int level) => Math.Max(1, RestaurantPrices.SpinsFor(level) / (double)RestaurantPrices.SpinsOnLevel10);

    /// <summary>Rounded to two digits, as a prize is written.</summary>
    public static RewardDataObject Coins(int level, double spins)
    {
        double coins = Restaurants.CoinsPerSpin(level) * spins;
        long unit = 1;
        while (coins / unit >= 100) unit *= 10;
        return new("coin", (long)Math.Round(coins / unit) * unit);
    }
}

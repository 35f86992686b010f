using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Players;
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>The token with which an event is played. "Energy" is how much energy one is worth in prizes and refunds.</summary>
public sealed record GameToken(
    EventKind Game, string Name, int Energy, Trigger Refund, Func<WalletDto, int> Count, Action<WalletDto, int> Add)
{
    /// <summary>How many of these tokens a player gets when he joins their event.</summary>
    public int StartGift { get; init; }

    /// <summary>The action that missions count when the player spends this token. Null if they count none.</summary>
    public PlayerAction? Spending { get; init; }

    /// <summary>
    /// Whether the player has finished this token's mini-game before the event's end. He then gets energy instead of tokens.
    /// </summary>
    public Func<PlayerRecord, bool> IsFinished { get; init; } = static _ => false;

    /// <summary>Whether a mini-game is played with this token. The merchant's tokens instead come from missions and buy goods.</summary>
    public bool IsOfMiniGame => Spending != null;
}

/// <summary>
/// The tokens of the events: which ones can be won now, the gift at the start, and the energy for those that are left at the end.
/// </summary>
public static class GameTokens
{
    public static readonly GameToken[] All =
    [
        new(EventKind.PearlGame, "trident", 2, Trigger.TridentToEnergy, w => w.Trident, (w, n) => w.Trident += n)
            { StartGift = 10, Spending = PlayerAction.SpendTrident },
        new(EventKind.TreasureGame, "egypt_key", 2, Trigger.EgyptKeyToEnergy, w => w.EgyptKey, (w, n) => w.EgyptKey += n)
            { StartGift = 10, Spending = PlayerAction.SpendEgyptKey },
        new(EventKind.Arcade, "arcade_token", 5, Trigger.ArcadeTokenToEnergy, w => w.ArcadeToken, (w, n) => w.ArcadeToken += n)
            { StartGift = 5, Spending = PlayerAction.SpendArcadeToken, IsFinished = player => Arcade.IsCompleted(player.Arcade) },
        new(EventKind.TokenWheel, "wheel_token", 5, Trigger.WheelTokenToEnergy, w => w.WheelToken, (w, n) => w.WheelToken += n)
            { StartGift = 5, Spending = PlayerAction.SpendWheelToken },
        new(EventKind.Trail, "trail_item", 1, Trigger.TrailItemToEnergy, w => w.TrailItem, (w, n) => w.TrailItem += n)
            { StartGift = 20, Spending = PlayerAction.SpendTrailItem, IsFinished = player => Trail.IsCompleted(player.Trail) },
        new(EventKind.MerchantMadness, "merchant_token", 1, Trigger.MerchantTokenToEnergy,
            w => w.MerchantToken, (w, n) => w.MerchantToken += n),
    ];

    public static void Register(Rulebook rules) => rules.OnInit += (_, init) => init.Config.ConversionRates = new()
    {
        ArcadeToken = EnergyOf("arcade_token"), EgyptKey = EnergyOf("egypt_key"), Trident = EnergyOf("trident"),
        TrailItem = EnergyOf("trail_item"), WheelToken = EnergyOf("wheel_token"), Crown = 1,
    };

    /// <summary>Returns the tokens of the mini-games that run for the player now, and still run at the time "until".</summary>
    public static List<GameToken> Running(Turn turn, long until = 0) =>
        [.. OfEvents(turn).Where(token => turn.Running(token.Game)!.EndsAt >= until && !token.IsFinished(turn.Player))];

    /// <summary>
    /// Returns a prize that is worth about that much energy: tokens of a running mini-game, or energy if none runs. If two run, an even
    /// "place" gives tokens of the first one, and an odd one those of the second. For a prize that is won later, "until" is the time until
    /// which the mini-game must run.
    /// </summary>
    public static RewardDataObject OfRunningGame(Turn turn, int energy, int place = 0, long until = 0)
    {
        var running = Running(turn, until);
        if (running.Count == 0) return new("energy", energy);
        var token = running[place % running.Count];
        return new(token.Name, Math.Max(1, energy / token.Energy));
    }

    /// <summary>Returns tokens to add to another prize. Empty if no mini-game runs, and energy if the player has finished it.</summary>
    public static List<RewardDataObject> Bonus(Turn turn, int energy, int place = 0) =>
        OfEvents(turn).Any() ? [OfRunningGame(turn, energy, place)] : [];

    /// <summary>Returns what a prize is now. Tokens become energy if the player has finished their game since they were promised.</summary>
    public static RewardDataObject AsOfNow(Turn turn, RewardDataObject prize) =>
        OfEvents(turn).FirstOrDefault(token => token.Name == prize.Name && token.IsFinished(turn.Player)) is { } token
            ? new("energy", prize.Value * token.Energy)
            : prize;

    /// <summary>Puts won tokens into the wallet, or energy if the player has finished their game.</summary>
    public static void Credit(Turn turn, GameToken token, int count)
    {
        var prize = AsOfNow(turn, new(token.Name, count));
        if (prize.Name == token.Name) token.Add(turn.Player.Wallet, count);
        else turn.Player.Wallet.Energy += checked((int)prize.Value);
    }

    /// <summary>
    /// Takes tokens from the player for a move in their game. Returns false and takes none if he has too few, or the game doesn't run.
    /// </summary>
    public static bool TrySpend(Turn turn, EventKind game, int count = 1)
    {
        var token = Of(game)!;
        if (turn.Running(game) == null || count <= 0 || token.Count(turn.Player.Wallet) < count) return false;
        token.Add(turn.Player.Wallet, -count);
        if (token.Spending is { } action) turn.Count(action, count);
        return true;
    }

    internal static void GiveStartGift(Turn turn, EventKind begun)
    {
        if (Of(begun) is { } token) token.Add(turn.Player.Wallet, token.StartGift);
    }

    /// <summary>Turns the tokens that are left at the event's end into energy. Those collected later stay for the next event.</summary>
    public static void Refund(Turn turn, EventKind ended)
    {
        if (Of(ended) is not { } token) return;
        int left = token.Count(turn.Player.Wallet);
        if (left <= 0) return;
        token.Add(turn.Player.Wallet, -left);
        PendingRewards.Grant(turn, token.Refund, new RewardDataObject("energy", (long)left * token.Energy));
    }

    private static IEnumerable<GameToken> OfEvents(Turn turn) =>
        All.Where(token => token.IsOfMiniGame && turn.Running(token.Game) != null);

    private static int EnergyOf(string name) => All.Single(token => token.Name == name).Energy;

    public static GameToken? Of(EventKind game) => Array.Find(All, token => token.Game == game);
}

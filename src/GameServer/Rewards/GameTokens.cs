using Bistro.GameServer.Calendar;
using Bistro.Wire;
using Trigger = Bistro.Wire.EnumVariablesRewardTriggers.Enums;

namespace Bistro.GameServer.Rewards;

/// What an event is played with. One token is worth "Energy" energy, as a prize and in the refund.
public sealed record GameToken(
    EventKind Game, string Name, int Energy, Trigger Refund, Func<WalletDto, int> Count, Action<WalletDto, int> Add);

/// The tokens of the events: which one can be won now, and what becomes of those that are left at the end.
public static class GameTokens
{
    public static readonly GameToken[] All =
    [
        new(EventKind.PearlGame, "trident", 2, Trigger.TridentToEnergy, w => w.Trident, (w, n) => w.Trident += n),
        new(EventKind.TreasureGame, "egypt_key", 2, Trigger.EgyptKeyToEnergy, w => w.EgyptKey, (w, n) => w.EgyptKey += n),
        new(EventKind.Arcade, "arcade_token", 5, Trigger.ArcadeTokenToEnergy, w => w.ArcadeToken, (w, n) => w.ArcadeToken += n),
        new(EventKind.TokenWheel, "wheel_token", 5, Trigger.WheelTokenToEnergy, w => w.WheelToken, (w, n) => w.WheelToken += n),
        new(EventKind.Trail, "trail_item", 1, Trigger.TrailItemToEnergy, w => w.TrailItem, (w, n) => w.TrailItem += n),
        new(EventKind.MerchantMadness, "merchant_token", 1, Trigger.MerchantTokenToEnergy,
            w => w.MerchantToken, (w, n) => w.MerchantToken += n),
    ];

    /// The tokens of the mini-games that run for the player. The merchant's come from his own missions alone.
    public static List<GameToken> Running(Turn turn) =>
        [.. All.Where(token => token.Game != EventKind.MerchantMadness && turn.Running(token.Game) != null)];

    /// A prize worth about that much energy: tokens of a running game, or the energy itself while none runs.
    /// Where two games run, they take turns by "place", such as the number of a milestone.
    public static RewardDataObject OfRunningGame(Turn turn, int energy, int place = 0)
    {
        var running = Running(turn);
        if (running.Count == 0) return new("energy", energy);
        var token = running[place % running.Count];
        return new(token.Name, Math.Max(1, energy / token.Energy));
    }

    internal static void Refund(Turn turn, EventKind ended)
    {
        if (Array.Find(All, token => token.Game == ended) is not { } token) return;
        int left = token.Count(turn.Player.Wallet);
        if (left <= 0) return;
        token.Add(turn.Player.Wallet, -left);
        PendingRewards.Grant(turn, token.Refund, new RewardDataObject("energy", (long)left * token.Energy));
    }
}

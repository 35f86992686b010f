/*
 * Looks up a typed code in a fixed table and grants its gift as a pending reward, which is
 * credited only once the player collects it.
 */
using Bistro.Wire;

namespace Bistro.GameServer.Rewards;

/// <summary>Gift codes from links. Each works once for each player.</summary>
public static class RedeemCodes
{
    private static readonly Dictionary<string, RewardDataObject> Gifts = new(StringComparer.OrdinalIgnoreCase)
    {
        ["BONAPPETIT"] = new("energy", 25),
        ["PIGGYBANK"] = new("coin", 100_000),
    };

    public static void Register(Rulebook rules) => rules.Get("redeem-code/{code}", 1, Redeem);

    private static RedeemCodeResponse Redeem(Turn turn, string code)
    {
        var used = turn.Player.Rewards.RedeemedCodes;
        // Codes are stored as typed, so both lookups must ignore case: otherwise "piggybank" would
        // pay again after "PIGGYBANK".
        bool isGood = Gifts.TryGetValue(code, out var gift) && !used.Contains(code, StringComparer.OrdinalIgnoreCase);
        if (isGood)
        {
            used.Add(code);
            PendingRewards.Grant(turn, Trigger.RedeemCode, gift!);
        }
        return new() { IsSuccess = isGood, State = States.Of(turn) };
    }
}

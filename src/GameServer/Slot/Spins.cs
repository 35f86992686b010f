/*
 * Handles a spin request from the energy check to the reply. Play draws a row of SpinTable first
 * and makes reels to match it, then Pay changes the wallet or begins the raid that the row stands
 * for. Handlers of the rulebook run after that, and the player's state is added last.
 */
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Tutorial;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Slot;

/// <summary>Plays the spins of the slot machine: takes the energy, draws the result and pays it at once.</summary>
public static class Spins
{
    public static void Register(Rulebook rules) => rules.Post<RequestSpinData>("spin", 6, Play);

    public static SpinPlayResponseV6 Play(Turn turn, RequestSpinData request)
    {
        var reply = new SpinPlayResponseV6();
        // Spend must stay last: it takes the energy as soon as it succeeds, so a closed check
        // before it costs the player nothing. A refused spin skips the block and returns only the
        // state.
        if (!Tutorials.IsOpen(turn) && Bets.IsAllowed(turn, request.Bet) && Energy.Spend(turn, request.Bet))
        {
            turn.Player.Bets.Last = request.Bet;
            var row = SpinTable.Draw(turn.Chance);
            reply.IsSuccess = true;
            reply.Code = row.Outcome;
            // This is the row's position in SpinTable.Rows, so reordering the rows changes the
            // number sent.
            reply.ResultIndex = Array.IndexOf(SpinTable.Rows, row);
            reply.Reels = SpinTable.Reels(row, turn.Chance);
            Raid.EndBrokenOff(turn);
            long coinsBefore = turn.Player.Wallet.Coin;
            Pay(turn, row, request.Bet, reply);
            // A player who never closes the game must not be safe from raids for ever.
            if (WelcomeBack.DaysAway(turn) > 0) RealRaids.CountAnew(turn);
            turn.Rules.OnSpin?.Invoke(turn, request.Bet, reply);
            // Compared after OnSpin, so coins that its handlers add also prevent the quiet moment.
            if (turn.Player.Wallet.Coin == coinsBefore) turn.Rules.OnQuietMoment?.Invoke(turn);
        }
        reply.State = States.Of(turn);
        return reply;
    }

    /// <summary>How many coins a result with coins wins, without boosts.</summary>
    internal static long CoinsOf(Turn turn, SpinTable.Row row, int bet) => Restaurants.CoinsPerSpin(turn.Level) / 10 * row.Pays * bet;

    private static void Pay(Turn turn, SpinTable.Row row, int bet, SpinPlayResponseV6 reply)
    {
        // NoReward has no case, so such a spin adds no rewards here.
        switch (row.Outcome)
        {
            case SpinOutcome.Coin:
                long coins = CoinsOf(turn, row, bet);
                if (Chefs.CoinBoost(turn, coins) is { } boost)
                {
                    reply.Boosts = new() { Coin = [boost] };
                    coins = boost.After;
                }
                Prizes.AddCoins(turn, coins);
                reply.Rewards = [new("coin", coins)];
                break;
            case SpinOutcome.Wild:
                WildGame.Play(turn, bet, reply);
                break;
            case SpinOutcome.Shield:
                // With 1 of 3 shields, a bet of 5 adds 2 shields and 3 energy.
                reply.Rewards = Shields.Win(turn, row.Pays * bet);
                break;
            case SpinOutcome.Energy:
                // Added without a limit, so it may exceed the refill maximum: a bet of 3 wins 10 *
                // 3 = 30.
                turn.Player.Wallet.Energy += row.Pays * bet;
                reply.Rewards = [new("energy", row.Pays * bet)];
                break;
            case SpinOutcome.Heist:
                reply.Heist = Heists.Begin(turn, bet);
                break;
            case SpinOutcome.Sabotage:
                reply.Sabotage = Sabotages.Begin(turn, bet, row.Pays);
                break;
            // Differs from a plain sabotage in row.Pays, 3 instead of 1, and in the reply field.
            case SpinOutcome.MegaSabotage:
                reply.MegaSabotage = Sabotages.Begin(turn, bet, row.Pays);
                break;
        }
    }
}

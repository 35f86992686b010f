using System.Text.RegularExpressions;
using Bistro.GameServer;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Notes where a player's energy and coins come from and go to. Coins are counted in the number of spins that win as many on his level.
/// What a chest contains counts for whatever gave him the chest.
/// </summary>
internal sealed class Ledger
{
    private readonly Dictionary<string, (double Energy, double Coins)> accounts = [];
    private Holdings? before;

    public Ledger(InProcessServer server) => server.Tamper = (path, body) =>
    {
        if (before != null || path == "init") Book(path, server.Act(turn => new Holdings(turn)));
        return body;
    };

    /// <summary>Lists the energy and coins that each source gave per day, the largest first. Then it counts anew.</summary>
    public string Close(int days)
    {
        var lines = accounts.Where(account => account.Value != default)
            .OrderByDescending(account => account.Value.Energy + account.Value.Coins)
            .Select(account => $"  {account.Key,-34}{account.Value.Energy / days,7:0} energy{account.Value.Coins / days,7:0} coins");
        string report = string.Join('\n', lines);
        accounts.Clear();
        return report;
    }

    private void Book(string path, Holdings now)
    {
        if (before != null)
        {
            var collected = before.Waiting.Except(now.Waiting).Select(prize => $"{(Trigger)prize.Trigger}");
            string source = collected.FirstOrDefault() ?? Regex.Replace(path, @"[^/]*\d[^/]*", "*");
            var (energy, coins) = accounts.GetValueOrDefault(source);
            accounts[source] = (energy + now.Energy - before.Energy, coins + (now.Coins - before.Coins) / now.CoinsPerSpin);
        }
        before = now;
    }

    private sealed class Holdings(Turn turn)
    {
        public int Energy { get; } = turn.Player.Wallet.Energy;
        public long Coins { get; } = turn.Player.Wallet.Coin;
        public double CoinsPerSpin { get; } = Restaurants.CoinsPerSpin(turn.Level);

        public List<(string? Id, int Trigger)> Waiting { get; } =
        [
            .. turn.Player.Rewards.Pending.Select(bundle => (bundle.Id, bundle.RewardTrigger ?? -1)),
            .. turn.Player.Chests.Pending.Select(chest => (chest.Id, chest.RewardTrigger)),
        ];
    }
}

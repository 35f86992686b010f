using Bistro.Engine;
using Bistro.GameServer;

namespace Bistro.Tests.WholeGame;

/// <summary>Plays the whole game with nothing but the keyboard.</summary>
public class KeyboardTests
{
    /// <summary>
    /// Somebody presses keys at random, whatever comes up. This may cost him something only for building his
    /// restaurant, and must never buy anything.
    /// </summary>
    [Theory]
    [InlineData(1, 12, 0)]
    [InlineData(2, 25, 3)]
    [InlineData(3, 44, 9)]
    [InlineData(4, 62, 17)]
    public void NoKeyBuysAnything(int seed, int level, int days)
    {
        using var game = new PatientPlayer(Scenario.Real with { Level = level, Days = days });
        var spent = new HashSet<string>();
        long[]? before = null;
        game.Server.Tamper = (path, body) =>
        {
            if (before == null && path != "init") return body;
            long[] now = game.Server.Act(Valuables);
            if (before != null && now.Zip(before).Any(pair => pair.First < pair.Second)) spent.Add(path);
            before = now;
            return body;
        };
        var chance = new Random(seed);
        Key[] keys = [Key.Space, Key.Enter, Key.Space, Key.Enter, Key.Tab, Key.Tab, Key.Right, Key.Left, Key.Back];
        for (int press = 0; press < 3000; press++)
        {
            game.PressKey(keys[chance.Next(keys.Length)]);
            game.Advance(0.4);
            Assert.False(game.Shows("StorePay"), game.Describe());
        }
        // Rivals may rob him while he spins.
        Assert.Empty(spent.Except(["restaurant/build", "spin"]));
        Assert.DoesNotContain("shop/purchase", game.Server.Requests);
        Assert.True(game.Server.Requests.Count(static path => path == "spin") > 20, game.Describe());

        static long[] Valuables(Turn turn) => [turn.Player.Wallet.Coin, turn.Player.Wallet.Diamond, turn.Player.Wallet.Star];
    }
}

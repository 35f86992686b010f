using Bistro.GameServer;

namespace Bistro.Tests.WholeGame;

public class MonkeyTests
{
    private const int Deeds = 300;

    /// <summary>
    /// The seeds of the monkey, a player who acts at random. MONKEY_SEEDS=100-300 tries others. 66 is among the usual ones because it once
    /// found a fault with a team's help that came during a restart.
    /// </summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("MONKEY_SEEDS")?.Split('-').Select(int.Parse).ToArray() switch
    {
        [int first, int last] => [.. Enumerable.Range(first, last - first + 1)],
        [int only] => [only],
        _ => [1, 2, 3, 66],
    };

    /// <summary>
    /// Lets the monkey play, and after it a patient player, who must still have everything and be able to spin. The seed
    /// also determines the day, and with it the events. With most seeds everything is open, and with some the game
    /// begins with the tutorial or on the arena.
    /// </summary>
    [Theory]
    [MemberData(nameof(Seeds))]
    public void WhateverSomebodyDoesThePlayerKeepsEverythingAndPlaysOn(int seed)
    {
        int level = (seed % 10) switch { 1 => 0, 2 => 81, _ => 12 };
        using var monkey = new Monkey(seed, Scenario.Real with { Level = level, IsOnArena = seed % 20 == 12, Days = seed / 3 % 30 });
        if (level > 0) monkey.GetRich();
        monkey.Play(Deeds);
        monkey.HandOverToPlayer();
        monkey.AssertWalletIsTrue();

        monkey.WalkAway(TimeSpan.FromHours(4));
        monkey.Settle();
        int spins = CountSpins();
        monkey.SpinOnce();
        Assert.True(spins + 1 == CountSpins(), $"The slot machine doesn't spin: {monkey.Describe()}");

        monkey.RestartProgram();
        monkey.Settle();
        monkey.FetchPrizes();
        monkey.AssertWalletIsTrue();
        monkey.AssertNothingWaits();

        int CountSpins() => monkey.Server.Requests.Count(path => path == "spin");
    }
}

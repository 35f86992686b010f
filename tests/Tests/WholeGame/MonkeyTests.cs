using Bistro.GameServer;

namespace Bistro.Tests.WholeGame;

public class MonkeyTests
{
    private const int Deeds = 300;

    /// <summary>MONKEY_SEEDS=100-300 tries those in place of the usual ones. 66 found the team's help that came during a restart.</summary>
    public static TheoryData<int> Seeds => Environment.GetEnvironmentVariable("MONKEY_SEEDS")?.Split('-').Select(int.Parse).ToArray() switch
    {
        [int first, int last] => [.. Enumerable.Range(first, last - first + 1)],
        [int only] => [only],
        _ => [1, 2, 3, 66],
    };

    /// <summary>
    /// The seed also picks the day, and with it the events. Most play where everything is open, some as beginners or on the arena.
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

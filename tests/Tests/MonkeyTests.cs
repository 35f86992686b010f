using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests;

public class MonkeyTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void WhateverSomebodyDoesThePlayerKeepsEverythingAndPlaysOn(int seed)
    {
        using var monkey = new Monkey(seed);
        monkey.Play(deeds: 300);
        monkey.HandOverToPlayer();
        Assert.Equal((0, 0, 0), monkey.MissingInWallet());
        Assert.Equal(monkey.Asset<LongVariable>("PlayerCoin").Value.ToPrice(), ((Counter)monkey.Find("Coins")).Text);
        Assert.Equal($"{monkey.Asset<IntVariable>("PlayerShield").Value}/3", ((Counter)monkey.Find("Shields")).Text);

        int spins = CountSpins();
        monkey.Tap("SpinButton");
        monkey.HandOverToPlayer();
        Assert.Equal(spins + 1, CountSpins());

        int CountSpins() => monkey.Server.Requests.Count(path => path == "spin");
    }
}

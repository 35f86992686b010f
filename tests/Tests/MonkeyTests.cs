namespace Bistro.Tests;

public class MonkeyTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void WhateverSomebodyDoesTheGameGoesOn(int seed)
    {
        using var monkey = new Monkey(seed);
        monkey.Play(deeds: 300);
        monkey.HandOverToPlayer();
        Assert.Equal((0, 0, 0), monkey.MissingInWallet());
    }
}

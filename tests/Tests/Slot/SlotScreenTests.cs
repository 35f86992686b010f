using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.World;

namespace Bistro.Tests.Slot;

public sealed class SlotScreenTests
{
    [Fact]
    public void TheHeroBreathesAtRestWatchesTheReelsAndIsGladOfAWin()
    {
        using var game = new SlotGame();
        game.Answer.Reels = [1, 1, 1];
        var street = (Picture)game.Find("Street").Children[1];
        Assert.Equal("blinks breathes", PosesOf(seconds: 10));
        game.Tap("SpinButton");
        game.Advance(0.7);
        Assert.Equal("", PosesOf(seconds: 0.3));
        game.FinishSpin();
        Assert.Equal("hops", PosesOf(seconds: 0.2));
        // The figure on the street hops for joy only until the next spin.
        game.Tap("SpinButton");
        game.Advance(0.7);
        Assert.Equal("", PosesOf(seconds: 0.3));

        string PosesOf(double seconds)
        {
            var seen = new SortedSet<string>();
            for (; seconds > 0; seconds -= 0.05)
            {
                game.Advance(0.05);
                if (street.Pose.Phase > 0) seen.Add("breathes");
                if (street.Pose.Leap > 0) seen.Add("hops");
                if (street.Pose.IsBlinking) seen.Add("blinks");
            }
            return string.Join(" ", seen);
        }
    }

    [Fact]
    public void NoLampLightsUpMoreThanThreeTimesASecond()
    {
        const int framesASecond = 60;
        using var game = new SlotGame();
        game.Answer.Reels = [1, 1, 1];
        var lights = game.Screen.Object.GetAll<SlotMachineLights>().Single().Object;
        foreach (var lamp in lights.Children.OfType<Picture>().Where(lamp => lamp.Source == "MachineLampOn").Take(3))
        {
            var litAt = new List<int>();
            game.HoldSpinButton(1);
            for (int frame = 0; frame < 6 * framesASecond; frame++)
            {
                bool wasLit = lamp.IsActive;
                game.Advance(1.0 / framesASecond);
                if (lamp.IsActive && !wasLit) litAt.Add(frame);
            }
            Assert.True(litAt.Count > 6);
            Assert.All(litAt.Skip(3).Zip(litAt), pair => Assert.InRange(pair.First - pair.Second, framesASecond, int.MaxValue));
            game.Tap("SpinButton");
            game.FinishSpin();
        }
    }

    /// <summary>
    /// Something crosses the sky behind the slot machine now and then, such as a balloon. It must be gone after some 20 seconds, because
    /// the figures on the street stand still meanwhile, apart from blinking.
    /// </summary>
    [Fact]
    public void WhatFloatsPastIsGoneSoon()
    {
        using var game = new SlotGame();
        var traveller = game.Put(new SkyTraveller());
        traveller.SetLevelItemsForLevel(1);
        int seconds = 0, longest = 0;
        for (int i = 0; i < 120; i++)
        {
            game.Advance(1);
            seconds = traveller.IsOnItsWay ? seconds + 1 : 0;
            longest = Math.Max(longest, seconds);
        }
        Assert.InRange(longest, 15, 21);
    }

    [Fact]
    public void FirefliesDanceOnlyByMoonlight()
    {
        using var game = new SlotGame();
        var looks = game.Asset<MetaLevelMapDictionary>();
        foreach (int level in Enumerable.Range(1, 80))
        {
            game.Asset<IntVariable>("PlayerLevel").Value = level;
            game.Raise("ResponsePlayerState");
            Assert.Equal(looks.LightOf(level).Sky == "moonlight", game.TryFind("Fireflies") != null);
        }
    }
}

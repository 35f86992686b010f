using Bistro.Engine;
using Bistro.Game.Framework;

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
        // The next spin interrupts him.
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

/*
 * Checks that countdowns follow the server's clock and announce their end just once, whatever
 * happens around it. The constructor sets the clock to 1,000,000 milliseconds before it creates
 * and shows the CountdownController, and the tests choose end times relative to that. They then
 * let time pass, raise ResponsePlayerState or move the clock, and compare the seconds left and the
 * endings heard.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class CountdownTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly CountdownController controller;
    private readonly CountdownData countdown;
    private readonly List<string> endings;

    public CountdownTests()
    {
        game.Asset<LongVariable>("ServerTime").Value = 1_000_000;
        var ended = game.Asset<GameEvent>("OfferEnded");
        endings = game.Hear("OfferEnded");
        countdown = game.Asset<CountdownData>("CountdownDataOffer");
        // The same event is entered twice on purpose: the tests expect one ending, so duplicates
        // must not be raised twice.
        countdown.CountdownEndEvents.AddRange([ended, ended]);
        controller = new CountdownController();
        game.Show<SceneObject>(controller);
        game.Advance(0.1);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Whole seconds are rounded down, 5.5 to 5, but 0.4 still shows as 1 since time is left. A
    /// time in the past gives 0.
    /// </summary>
    [Theory]
    [InlineData(1_005_500, 5)]
    [InlineData(1_000_400, 1)]
    [InlineData(999_000, 0)]
    public void ANewEndTimeCountsAnew(long endTime, long seconds)
    {
        countdown.EndTime = endTime;
        game.Raise("ResponsePlayerState");
        Assert.Equal(seconds, countdown.RemainingTimeCountdown);
    }

    [Fact]
    public void AClockThatAReplyHasSetDoesNotRunAhead()
    {
        var clock = game.Asset<LongVariable>("ServerTime");
        game.Advance(0.7);
        clock.Value = 2_000_000;
        game.Advance(0.4);
        // Only time after the reply may be added. Adding the 0.7 seconds from before it would give
        // about 2,001,100.
        Assert.InRange(clock.Value, 2_000_100, 2_000_400);
    }

    [Fact]
    public void ACountdownEndsOnceASecondAfterItsLastTick()
    {
        countdown.SetEndTime(1_002_500);
        game.Advance(1.5);
        // The 2.5 seconds start as 2 and tick to 1 and then to 0. The end follows a second after
        // the 0, not with it.
        Assert.Equal((1, 0), (countdown.RemainingTimeCountdown, endings.Count));
        game.Advance(1);
        Assert.Equal((0, 0), (countdown.RemainingTimeCountdown, endings.Count));
        game.Advance(5);
        Assert.Single(endings);
    }

    /// <summary>
    /// A reply with the player's state makes the countdown look at the time again. If this happens in its last second, it must still
    /// announce its end only once.
    /// </summary>
    [Theory]
    [InlineData(0), InlineData(0.2), InlineData(0.6), InlineData(0.9)]
    public void AStateThatComesBeforeTheEndIsToldDoesNotEndTheCountdownAgain(double secondsAfterTick)
    {
        countdown.SetEndTime(1_002_900);
        // The countdown starts at 2, so it shows 0 after two seconds, and the state arrives within
        // the second before the end is told.
        game.Advance(2 + secondsAfterTick);
        game.Raise("ResponsePlayerState");
        game.Advance(5);
        Assert.Single(endings);
    }

    [Fact]
    public void ACountdownThatTheServersClockJumpsPastEndsOnce()
    {
        countdown.SetEndTime(1_060_000);
        controller.ServerTime.Value = 5_000_000;
        // The second round sends the state again to a countdown that has already ended, which must
        // stay silent.
        for (int state = 0; state < 2; state++)
        {
            game.Raise("ResponsePlayerState");
            game.Advance(3);
            Assert.Equal((0, 1), (countdown.RemainingTimeCountdown, endings.Count));
        }
    }

    [Fact]
    public void TimeInTheBackgroundCountsOnce()
    {
        countdown.SetEndTime(1_010_000);
        game.Host.SetInBackground(true);
        game.Host.SetInBackground(false, secondsAway: 12.7);
        // Of the 12.7 seconds away, 12 whole ones are added, which passes the end time.
        Assert.Equal((1_012_000, 0), (controller.ServerTime.Value, countdown.RemainingTimeCountdown));
        game.Advance(2);
        // Two more seconds add about two. If the absence were counted again, the clock would be
        // past 1,024,000.
        Assert.InRange(controller.ServerTime.Value, 1_013_500, 1_015_000);
    }

    [Fact]
    public void TheSessionCountsFromTheStart()
    {
        game.Advance(3);
        controller.StartCounters();
        // The time before StartCounters belongs to the session. Only after a stop does the count
        // begin at 0.
        Assert.Equal(3, controller.SessionTime.Value);
        controller.StopCountdowns();
        controller.StartCounters();
        Assert.Equal(0, controller.SessionTime.Value);
    }
}

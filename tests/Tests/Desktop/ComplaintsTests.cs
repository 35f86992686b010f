using Bistro.Desktop;
using Bistro.Tests.GameServer;

namespace Bistro.Tests.Desktop;

/// <summary>Tests the error output, which is also the log of a server.</summary>
public sealed class ComplaintsTests
{
    [Fact]
    public void AnErrorThatComesAgainAndAgainIsWrittenOnceAMinute()
    {
        var clock = new SteppedClock();
        var log = new StringWriter();
        using var errors = new Complaints(log) { Clock = clock };
        for (int second = 0; second < 120; second++, clock.Now += TimeSpan.FromSeconds(1))
        {
            errors.WriteLine("The disk is full");
            if (second == 30) errors.WriteLine("The chat is dead");
        }
        Assert.Equal(["The disk is full", "The chat is dead", "The disk is full"], log.ToString().Split(Environment.NewLine)[..^1]);
    }
}

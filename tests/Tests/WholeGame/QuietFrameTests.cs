using Bistro.Game.Framework;
using Bistro.GameServer.Calendar;
using SkiaSharp;

namespace Bistro.Tests.WholeGame;

public class QuietFrameTests
{
    [Fact]
    public void WithAllIconsTheSlotScreenAllocatesOnlyWhenItsTimersTick()
    {
        using var game = new PatientPlayer(new() { Level = 40, Events = Enum.GetValues<EventKind>(), HasTeams = true });
        using var surface = SKSurface.Create(new SKImageInfo(64, 138));
        var seconds = game.Asset<IntVariable>("SessionTime");
        game.Settle();

        // Takes the lowest of six counts. The first frames still draw pictures, and a busy machine's runtime allocates now and then.
        Assert.Equal(0, Enumerable.Range(0, 6).Min(_ => Enumerable.Range(0, 200).Count(_ => AllocatesBetweenTicks())));

        bool AllocatesBetweenTicks()
        {
            var (second, bytes) = (seconds.Value, GC.GetAllocatedBytesForCurrentThread());
            game.Host.Frame(0.1);
            game.Host.Refresh(surface, 64, 138, isLastFrameLost: false);
            return GC.GetAllocatedBytesForCurrentThread() > bytes && seconds.Value == second;
        }
    }
}

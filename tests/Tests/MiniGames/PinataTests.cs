using Bistro.Game.DevTools;
using Bistro.Game.Framework;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public class PinataTests
{
    [Theory]
    [InlineData("coin energy", "1.5M at -166", "25 at 166")]
    [InlineData("energy", null, "25 at 0")]
    [InlineData("chest", null, null)]
    public void TheFifthHitBreaksIt_AndItClosesWhateverItHeld(string content, string? coin, string? energy)
    {
        using var game = new TestGame();
        game.Put(new PinataScene());
        var ended = game.Hear("PinataOpeningPhaseEnded");
        var flying = game.Asset<StringArrayVariable>("PendingRewardTypeListToPlayAnimation").Value;
        var locks = game.Locks;
        flying.Add("coin");
        for (int round = 1; round <= 2; round++)
        {
            game.Tap("NextPinata");
            game.Asset<RewardDataVariable>("PinataRewards").Value.ContainedRewards =
                [.. content.Split(' ').Select(name => new RewardDataObject(name, name == "coin" ? 1_500_000 : 25))];
            game.Advance(1.1);
            for (int hit = 1; hit <= 5; hit++)
            {
                // The second tap comes too soon to count.
                var area = game.Find("ButtonPinata");
                game.Tap(area);
                game.Tap(area);
                game.Advance(0.35);
            }
            Assert.Null(game.TryFind("ButtonPinata"));
            game.Advance(1.5);
            Assert.Equal((coin, energy), (Shown("PinataCoin"), Shown("PinataEnergy")));
            Assert.True(locks.IsAnyAnimationPlaying.Value);
            game.Advance(2.4);
            Assert.Equal((round, false), (ended.Count, locks.IsAnyObjectIdLocking()));
        }
        Assert.Equal(energy == null ? ["coin"] : ["coin", "energy"], flying);

        string? Shown(string name) => game.TryFind(name) is { } icon ? $"{icon.Words().Single()} at {MathF.Round(icon.Position.X)}" : null;
    }
}

using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.World;

namespace Bistro.Tests.Ui;

/// <summary>How many icons stand beside the slot machine when the calendar alone decides what runs. The corners don't count.</summary>
public class CalmScreenTests
{
    private const int MostOnTheLeft = 8, MostOnTheRight = 7;

    [Theory]
    [InlineData(4)]
    [InlineData(8)]
    [InlineData(14)]
    [InlineData(25)]
    [InlineData(45)]
    [InlineData(81)]
    public void NoColumnIsEverCrowded(int level)
    {
        using var game = Start(level, day: 0);
        for (int day = 0; day < 8; day++)
        {
            if (day > 0) SkipADay(game);
            Assert.InRange(IconsOn(game, Alignment.TopLeft).Count(), 1, MostOnTheLeft);
            Assert.InRange(IconsOn(game, Alignment.TopRight).Count(), 1, MostOnTheRight);
        }
    }

    [Fact]
    public void ALevelBringsNoMoreThanOneNewIcon()
    {
        for (int day = 0; day < 18; day += 5)
        {
            HashSet<string> before = [.. Icons(level: 2)];
            for (int level = 3; level < 17; level++)
            {
                HashSet<string> now = [.. Icons(level)];
                Assert.True(now.Except(before).Count() <= 1, $"Level {level}, day {day}: {string.Join(", ", now.Except(before))}");
                before = now;
            }

            List<string> Icons(int level)
            {
                using var game = Start(level, day);
                return [.. IconsOn(game, Alignment.TopLeft), .. IconsOn(game, Alignment.TopRight)];
            }
        }
    }

    private static ClientGame Start(int level, int day)
    {
        bool isOnArena = level > Restaurants.LevelCount;
        var game = new ClientGame(Scenario.Real with { Level = level, Days = day, IsOnArena = isOnArena, HasWelcomeGift = false });
        game.Asset<BoolVariable>("SkipFirstLoginPopupQueue").Value = true;
        game.StartInMainScene();
        return game;
    }

    private static void SkipADay(ClientGame game)
    {
        game.Calendar.Advance(TimeSpan.FromDays(1));
        game.RestartProgram();
        game.Asset<BoolVariable>("SkipFirstLoginPopupQueue").Value = true;
        game.Advance(0.5);
        if (game.Shows("GuestButton")) game.Tap("GuestButton");
        game.Advance(7);
    }

    /// <summary>The piggy bank sits beside the left column.</summary>
    private static IEnumerable<string> IconsOn(ClientGame game, Alignment column)
    {
        var icons = game.Asset<FloatingIcons>();
        var names = icons.Rows.Where(row => row.Page == GamePage.Slot && row.Design.AlignmentType == column && icons.IsShown(row))
            .Select(row => row.Id.Value);
        return column == Alignment.TopLeft && game.Asset<PiggyBankConfig>().IsAvailable ? names.Append("PiggyBank") : names;
    }
}

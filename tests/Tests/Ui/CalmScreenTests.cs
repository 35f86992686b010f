using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.World;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Tests.Ui;

/// <summary>
/// Counts the icons on both sides of the slot machine, on days when the calendar alone decides which events
/// run. Buttons in the corners don't count.
/// </summary>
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

    /// <summary>
    /// A ladder of offers runs, the last level has brought an offer, and the player wins four boosters. The new icons must not move the
    /// others, and none may stand beside the event's bar or above the slot machine.
    /// </summary>
    [Theory]
    [InlineData(12)]
    [InlineData(28)]
    [InlineData(60)]
    public void OnARichEveningEveryIconHasAPlace_NoneBesideTheEventsBarOrAboveTheMachine(int level)
    {
        using var game = Start(level, day: 12);
        game.Server.Act(turn =>
            (turn.Player.Offers.StarterEndsAt, turn.Player.Offers.LevelUpOfferEndsAt) = (turn.Now, turn.Now + 2 * Millis.Day));
        SkipADay(game);
        var before = Places();
        Assert.Contains(before.Keys, name => name.StartsWith("ladder"));

        game.Server.Act(turn =>
        {
            foreach (var kind in new[] { BoosterKind.BetBlast, BoosterKind.CoinCraze, BoosterKind.CardsBoom, BoosterKind.UltraAttack })
                Prizes.Credit(turn, Trigger.EventReward, Boosters.Prize(kind));
        });
        game.Raise("BoosterCountdownEnded");
        game.Advance(3);

        var now = Places();
        Assert.Equal(before.Count + 4, now.Count);
        Assert.Equal(before, now.Where(icon => before.ContainsKey(icon.Key)));
        var bar = game.Find("LiveEventBar").CanvasBox();
        Assert.DoesNotContain(now, icon => icon.Value.Bottom > bar.Top && icon.Value.Top < bar.Bottom);
        Assert.DoesNotContain(now, icon => icon.Value.MidX is > 100 and < 540);

        game.Raise("LoadingScreenHid");
        game.Advance(1);
        var chefsWish = game.Find("PanelHungry").CanvasBox();
        Assert.DoesNotContain(now, icon => icon.Value.IntersectsWith(chefsWish));

        Dictionary<string, SKRect> Places() => game.Asset<FloatingIcons>().Rows
            .Where(row => row is { Page: GamePage.Slot, Design.IsTop: true, Icon.IsVisible: true })
            .ToDictionary(row => row.Id.Value, row => row.Icon!.Object.CanvasBox());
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

    /// <summary>
    /// Returns the names of the icons in this column. The piggy bank isn't part of it, but sits beside the left one and counts there.
    /// </summary>
    private static IEnumerable<string> IconsOn(ClientGame game, Alignment column)
    {
        var names = game.Asset<FloatingIcons>().Rows.Where(row => row.Page == GamePage.Slot && row.Design.AlignmentType == column && row.IsAvailable)
            .Select(row => row.Id.Value);
        return column == Alignment.TopLeft && game.Asset<PiggyBankConfig>().IsAvailable ? names.Append("PiggyBank") : names;
    }
}

using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Ui;
using Bistro.GameServer.World;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// What stands between a player and his first spin. He leaves his tokens unused and his friends unanswered, so much piles up.
/// </summary>
public class GreetingTests
{
    [Theory]
    [InlineData(12)]
    [InlineData(Restaurants.LevelCount + 1)]
    public void NoLoginHasMoreThanThreePopups_AndEachMorningBringsTheCalendar(int level)
    {
        bool isOnArena = level > Restaurants.LevelCount;
        using var player = new CountingPlayer(Scenario.Real with { Level = level, IsOnArena = isOnArena, HasWelcomeGift = false });
        var all = new List<Type>();
        for (int login = 0; login < 10; login++)
        {
            var greeting = player.GoThroughGreeting();
            all.AddRange(greeting);
            string names = string.Join(", ", greeting.Select(type => type.Name));
            Assert.True(greeting.Count <= PopupQueues.MostInARow, names);
            Assert.True(greeting.Contains(typeof(PanelHandlerRewardCalendar)) == (login % 2 == 0), names);
            player.WalkAway(TimeSpan.FromHours(login % 2 == 0 ? 5 : 19));
            player.RestartProgram();
        }
        Assert.Contains(typeof(PanelHandlerMiniGameRefund), all);
        // Nobody attacks him on his first days on the arena.
        Assert.Equal(!isOnArena, all.Contains(typeof(PanelHandlerNewsfeed)));
    }

    /// <summary>Once he plays a game that he has won, he is no longer being greeted.</summary>
    private sealed class CountingPlayer(Scenario scenario) : PatientPlayer(scenario)
    {
        private readonly List<Type> shown = [];
        private PanelHandler? last;

        public List<Type> GoThroughGreeting()
        {
            shown.Clear();
            Settle();
            return [.. shown];
        }

        protected override void BeforeFrame()
        {
            base.BeforeFrame();
            if (Top == last || Top is PanelHandlerWaitingCircle) return;
            // Where a prize has a look of its own, that lies over the screen on which it is taken.
            if (Top is PanelHandlerRewardCompletion) shown[^1] = Top.GetType();
            if (last is PanelHandlerRewardCompletion && Top is PanelHandlerRewardPending) return;
            last = Top;
            bool isPlaying = Host.Scenes.Loaded.Any(scene => scene.GetAll<MiniGameScene>().Any());
            if (Top is not (null or PanelHandlerAreYouSure or PanelHandlerRewardCompletion) && !isPlaying) shown.Add(Top.GetType());
        }
    }
}

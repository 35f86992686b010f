using Bistro.Game.Cards;
using Bistro.Game.LiveOps;
using Bistro.Game.MiniGames;
using Bistro.Game.Raids;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Ui;

namespace Bistro.Tests.WholeGame;

/// What stands between a player and his first spin. He leaves his tokens unused and his friends unanswered, so much piles up.
public class GreetingTests
{
    [Fact]
    public void NoLoginHasMoreThanThreePopups_AndEachMorningBringsTheCalendar()
    {
        using var player = new CountingPlayer(Scenario.Real with { Level = 12, HasWelcomeGift = false });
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
        Assert.Contains(typeof(PanelHandlerNewsfeed), all);
    }

    private sealed class CountingPlayer(Scenario scenario) : PatientPlayer(scenario)
    {
        private readonly List<PanelHandler> shown = [];

        public List<Type> GoThroughGreeting()
        {
            shown.Clear();
            Settle();
            return shown.ConvertAll(popup => popup.GetType());
        }

        /// The screen on which he takes a prize belongs to the popup that gave it.
        protected override void BeforeFrame()
        {
            base.BeforeFrame();
            if (Top is null or PanelHandlerWaitingCircle or PanelHandlerAreYouSure) return;
            if (Top is PanelHandlerRewardPending or PanelHandlerCollectibleCardDetail or PanelHandlerMiniGameQuit) return;
            if (!shown.Contains(Top)) shown.Add(Top);
        }
    }
}

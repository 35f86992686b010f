using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.Wire;
using static Bistro.GameServer.Calendar.EventKind;

namespace Bistro.Tests.WholeGame;

/// <summary>
/// Spoils the first reply to each kind of request: to those that open a mini-game or screen, those that play in it, and those that leave
/// it. The server has done its work all the same. Wherever that leaves the player, he must find back to a slot machine that spins.
/// </summary>
public sealed class SpoiledLineTests
{
    private const string Refused = """{"isSuccess":false}""", Unreadable = "[]", Lost = "";

    private static readonly EventKind[] Events = [PearlGame, Trail, TokenWheel, CoinSlot, Arcade, PartyGrid, WeeklyAchievements];
    private static readonly EventKind[] OtherEvents = [TreasureGame, RewardHunt, MerchantMadness];

    [Theory]
    [InlineData(Refused)]
    [InlineData(Unreadable)]
    [InlineData(Lost)]
    public void AfterASpoiledReplyAnywhereTheSlotMachineSpins(string reply)
    {
        foreach (var events in new[] { Events, OtherEvents })
        {
            using var player = new Victim(new() { Level = 12, Events = events, HasTeams = true }) { ForgivesFailures = true };
            player.Settle();
            player.GetTickets();
            player.SpoilFirstReplies(reply);
            player.PlayEverything();
            player.HandOver();
            player.AssertWalletIsTrue();
            player.AssertSpins();
        }
    }

    private sealed class Victim(Scenario scenario) : SensiblePlayer(scenario)
    {
        private int SpinsAsked => Server.Requests.Count(path => path == "spin");

        /// <summary>Gives the player enough energy, coins and tokens for a few moves in everything that is running.</summary>
        public void GetTickets()
        {
            Server.Act(turn =>
            {
                Prizes.Credit(turn, Trigger.WelcomeReward,
                    [Prizes.Coins(turn, spins: 30), .. GameTokens.Running(turn).Select(token => new RewardDataObject(token.Name, 6))]);
                turn.Player.Wallet.Energy = 12;
            });
            Raise("RequestPlayerState");
            Settle();
        }

        public void SpoilFirstReplies(string reply)
        {
            var spoiled = new HashSet<string>();
            Server.Api.Faults.Next = static _ => null;
            Server.Tamper = (path, body) => !spoiled.Add(path) ? body : reply == Lost ? throw new HttpRequestException("Lost") : reply;
        }

        public void PlayEverything()
        {
            foreach (string game in (string[])["shell_game", "eagle_game"])
            {
                Server.Act(turn => PendingRewards.Grant(turn, Trigger.LevelUpReward, new RewardDataObject(game, 1)));
                Raise("RequestPlayerState");
                Advance(3);
                Raise("StartLevelUpPendingRewardsQueue");
                Settle();
            }
            foreach (var occupation in Occupations) occupation();
        }

        public void HandOver()
        {
            Server.Tamper = static (_, body) => body;
            Settle();
            Server.Act(turn => { turn.Player.Wallet.Energy += 20; });
            Raise("RequestPlayerState");
            Settle();
        }

        public void AssertSpins()
        {
            int before = SpinsAsked;
            for (int glances = 0; glances < 60 && !(IsCalm && TapOneOf("SpinButton")); glances++) Settle();
            Settle();
            Assert.True(SpinsAsked == before + 1, $"The slot machine doesn't spin: {Describe()}");
        }
    }
}

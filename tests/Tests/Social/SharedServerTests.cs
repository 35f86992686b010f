using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.GameServer.Social;
using Bistro.GameServer.World;
using Bistro.Tests.Platform;
using Bistro.Tests.Raids;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Social;

/// <summary>Tests how two people play together on one server, each with a game of his own.</summary>
public sealed class SharedServerTests : IDisposable
{
    private const string TeamIcon = "Button_ID_Popup_Team";

    private readonly ServicesGame host = new(new() { Level = 20, HasTeams = true });
    private readonly RaidGame guest;

    public SharedServerTests()
    {
        host.StartAsGuest();
        guest = new(host.Server);
    }

    public void Dispose()
    {
        guest.Dispose();
        host.Dispose();
    }

    [Fact]
    public void TheyMeetInATeamBecomeFriendsAttackAndRankEachOther()
    {
        Apply(FoundClosedTeam());
        host.Choose(TeamIcon);
        host.Choose("Accept");

        // The guest's game asks only every few seconds whether he was accepted. If he applies to another team first, it must find out.
        int energy = guest.Energy;
        Apply("club1");
        Assert.Equal("Night Owls", guest.Asset<TeamConfig>().Team.Name);
        guest.Until(() => guest.Shows("Claim"));
        guest.Advance(1.2);
        guest.Tap("Claim", 4);
        Assert.Equal(energy + 25, guest.Energy);

        guest.Asset<StringVariable>("FriendshipId").Value = host.PlayerId;
        guest.Raise("RequestTeamMemberAddFriend");
        guest.Advance(0.5);
        CloseAll(guest);
        host.PassGreetings();
        host.Open("ID_Popup_HamburgerMenu");
        host.Choose("MenuFriends");
        host.Choose("Accept");

        Build(intact: 5);
        guest.Land(SpinOutcome.Sabotage);
        guest.Tap("FriendsButton", 1);
        Assert.Contains("Safe", guest.Find("AttackButton").Words());
        guest.PressKey(Key.Back);
        guest.Advance(1);

        // The host finishes building while the guest is taking aim.
        Build(intact: 4);
        guest.Tap("FriendsButton", 1);
        guest.Tap("AttackButton", 0.5);
        guest.AwaitCurtain();
        Build(intact: 5);
        guest.Tap("Crosshair1");
        guest.AwaitWin();
        Assert.NotEqual("0", guest.AmountShown);
        guest.GoHome();
        OfHost(turn => Assert.Equal(Restaurants.StarsPerLevel, turn.Player.Restaurant.Structures.CountStars()));

        OfHost(turn => turn.Player.Wallet.Star = 90_000);
        guest.Server.Act(turn => turn.Player.Wallet.Star = 80_000);
        guest.Open("ID_Popup_Leaderboard");
        string[] best = [host.PlayerId, guest.Asset<StringVariable>("PlayerId").Value];
        var rankings = guest.Asset<Leaderboards>();
        foreach (var ranking in new[] { rankings.GlobalLeaderboardDatabase, rankings.CountryLeaderboardDatabase })
            Assert.Equal(best, ranking.LeaderboardList.Take(2).Select(row => row.PlayerId));
        Assert.Equal((2, 2), (rankings.PlayerLeaderboardRankGlobal.Value, rankings.PlayerLeaderboardRankCountry.Value));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAcceptedApplicantIsToldWhenHeComesBackOrIsRefusedATeamOfHisOwn(bool comesBack)
    {
        Apply(FoundClosedTeam());
        host.Choose(TeamIcon);
        host.Choose("Accept");
        if (comesBack)
        {
            guest.Host.SetInBackground(true);
            guest.Host.SetInBackground(false, secondsAway: 20);
        }
        else guest.Raise("RequestTeamCreate");
        guest.Until(() => guest.Shows("Claim"));
        Assert.Equal("Night Owls", guest.Asset<TeamConfig>().Team.Name);
    }

    /// <summary>
    /// The game asks every few seconds whether the player was accepted. While the line is cut, only one of these requests may wait.
    /// </summary>
    [Fact]
    public void AnApplicantWhoStaysOnTheTeamScreenIsToldOfHisAcceptance()
    {
        Apply(FoundClosedTeam());
        guest.Server.IsConnected = false;
        guest.Advance(30);
        Assert.Single(guest.Asset<BaseRequestList>().SequentialRequestList);
        guest.Server.IsConnected = true;
        guest.PressKey(Key.Enter);
        host.Choose(TeamIcon);
        host.Choose("Accept");
        guest.Until(() => guest.Shows("Claim"));
        Assert.Equal("Night Owls", guest.Asset<TeamConfig>().Team.Name);
    }

    private static void CloseAll(TestGame game)
    {
        for (int pressed = 0; game.Top != null; pressed++)
        {
            Assert.True(pressed < 30, $"{game.Top.GetType().Name} doesn't close");
            game.PressKey(Key.Back);
            game.Advance(1);
        }
    }

    private string FoundClosedTeam()
    {
        OfHost(turn => turn.Player.Wallet.Coin = Teams.PriceFor(turn));
        host.Asset<TeamConfig>().Team = new() { Name = "Night Owls", IsOpen = false };
        host.Raise("RequestTeamCreate");
        host.Advance(0.5);
        return host.Asset<TeamConfig>().Team.Id;
    }

    private void Apply(string teamId)
    {
        if (!guest.Shows("TeamScreen")) guest.Tap(TeamIcon, 1);
        guest.Asset<StringVariable>("SelectedTeamId").Value = teamId;
        guest.Raise("OpenTeamInfoPopup");
        guest.Advance(0.6);
        guest.Tap("JoinTeam", 1);
    }

    private void Build(int intact) => OfHost(turn =>
    {
        foreach (string item in RestaurantItems.Names) turn.Player.Restaurant.Structures.Set(item, 10 * intact + RestaurantItems.Intact);
    });

    private void OfHost(Action<Turn> change) => host.Server.Api.Act(host.PlayerId, change);
}

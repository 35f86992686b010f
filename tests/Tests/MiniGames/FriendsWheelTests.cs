using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Tests.GameServer;
using Bistro.Tests.Shop;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.MiniGames;

public sealed class FriendsWheelTests : IDisposable
{
    private const string Icon = "Button_FriendsWheel";

    private readonly ShopGame game = new(new() { Level = 4 });

    private FriendsWheelConfig Wheel => game.Asset<FriendsWheelConfig>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void WithTooFewFriendsTheIconExplainsTheWheelAndLeadsToTheFriends()
    {
        Start(friends: 2);
        var led = game.Hear("OnButtonClickedFriendship");
        game.Press(Icon);
        game.Advance(3);
        Assert.Contains("Invite friends to your wheel.", game.Popup<Game.Ui.PanelHandlerGenericInfoPopup>().Object.Words());
        game.PressKey(Key.Back);
        game.Advance(1);
        Assert.Single(led);
    }

    [Theory]
    [InlineData(1, 2)]
    [InlineData(6, 20)]
    public void FriendsMultiplyThePotUntilAHammerOrAFullBarPaysItAndThenTheIconIsLocked(int hits, int multiplier)
    {
        Start(friends: 8);
        Enter();
        var (coins, pot) = (game.Coins, Wheel.CurrentCoin * multiplier);
        for (int hit = 0; hit < hits; hit++) Spin(hitsFriend: true);
        if (hits < 6) Spin(hitsFriend: false);
        Assert.Equal(pot.ToPrice(), game.TextOf("Pot"));
        game.ClaimRewards();
        Assert.Equal(coins + pot, game.Coins);
        game.Advance(4);
        Assert.Equal(hits == 6, game.IsOn("IsChestOpeningActive"));
        game.OpenChests();

        Assert.Equal(hits, game.Reported("mini_game_step").Count(step => step.Contains("result=friend")));
        Assert.Contains($"coin_reward={pot} chest_reward={(hits == 6 ? 3 : 0)}", Assert.Single(game.Reported("mini_game_end")));
        game.Press(Icon);
        Assert.True(game.Find(Icon).Find("Lock")?.IsLive);
        Assert.Null(game.TryFind("SpinFriends"));
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGameThatIsLeftHalfWayPaysItsPotOnce(bool isKilled)
    {
        Start(friends: 3);
        game.Raise("ChangeScreenToMetaWithoutAnim");
        game.Advance(1.5);
        Enter();
        var (coins, pot) = (game.Coins, Wheel.CurrentCoin * 2);
        Spin(hitsFriend: true);
        if (isKilled) game.Restart();
        else
        {
            game.Press("CloseFriendsWheel");
            game.Tap("ConfirmLeave");
            game.Advance(3);
        }
        game.ClaimRewards();
        game.Raise("RequestConfigFriendsWheel");
        game.Advance(0.5);
        Assert.Equal(coins + pot, game.Coins);
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ABankThatBrokeUnseenPaysOnce(bool isKilled)
    {
        Start(friends: 3);
        Enter();
        var (coins, pot) = (game.Coins, Wheel.CurrentCoin * 2);
        game.Server.Act(turn => (turn.Player.FriendsWheel.Hits, turn.Player.FriendsWheel.FriendCells) = (1, []));
        if (isKilled)
        {
            game.Press("SpinFriends");
            game.Restart();
        }
        else
        {
            game.Server.Tamper = (path, body) => path.EndsWith("wheel/spin", StringComparison.Ordinal) ? """{"isSuccess":[]}""" : body;
            Assert.Throws<AggregateException>(() => game.Press("SpinFriends"));
            game.Advance(0.5);
            game.Tap("CloseFriendsWheel");
            game.Advance(3);
        }
        game.ClaimRewards();
        Assert.Equal((coins + pot, false), (game.Coins, Wheel.IsClaimable));
        Assert.Empty(game.Server.Act(turn => turn.Player.Rewards.Pending));
    }

    [Fact]
    public void ARefusedSpinBreaksNothing()
    {
        Start(friends: 3);
        Enter();
        game.Server.Act(turn => turn.Player.FriendsWheel.FriendCells.Clear());
        game.Press("SpinFriends");
        Assert.Empty(game.Reported("mini_game_step"));
        game.PressKey(Key.Back);
        game.Advance(3);
        Assert.Null(game.TryFind("SpinFriends"));
        Assert.False(game.IsLocked);
    }

    [Theory]
    [InlineData(7, 3, 0)]
    [InlineData(8, 2, 0)]
    [InlineData(8, 3, 3)]
    [InlineData(8, 11, 8)]
    public void TheServerSeatsUpToEightFriendsAndAllowsOneGameInEightHours(int level, int friends, int seated)
    {
        using var player = new ServerPlayer(new() { Level = level, HasWholeCalendar = true });
        player.Act(turn => Befriend(turn, friends));
        var cells = Ask().FriendsWheelData!.Cells!;
        int spins = Enumerable.Range(0, 8).Count(_ => player.Post<FriendsWheelSpinDto>("community-wheel/spin", 1, "").IsSuccess);
        Assert.InRange(spins, Math.Min(1, seated), seated == 0 ? 0 : 6);
        if (seated == 0) return;

        Assert.Equal((12, seated), (cells.Count, cells.Count(cell => cell.Type == FriendsWheelCellType.Friend)));
        Assert.False(Ask().IsClaimable);
        player.Clock.Now += TimeSpan.FromHours(8);
        Assert.True(Ask().IsClaimable);

        FriendsWheelConfigDto Ask() => player.Get<FriendsWheelConfigDto>("community-wheel", 1);
    }

    [Fact]
    public void ARealFriendHasASeatHoweverManySimulatedOnesCameBefore()
    {
        using var player = new ServerPlayer(new() { Level = 8 });
        string friend = player.LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = "other" }).Player!.Id!;
        player.Act(turn =>
        {
            Befriend(turn, 11);
            Friendships.Befriend(turn, friend);
        });
        var cells = player.Get<FriendsWheelConfigDto>("community-wheel", 1).FriendsWheelData!.Cells!;
        Assert.Contains(cells, cell => cell.Friend?.Id == friend);
    }

    [Fact]
    public void WithEightFriendsAFullBarIsARealHope()
    {
        const int games = 120;
        using var player = new ServerPlayer(new() { Level = 4 });
        int fullBars = 0;
        for (int i = 0; i < games; i++)
        {
            player.Act(turn => turn.Player.FriendsWheel = new() { FriendCells = [.. Enumerable.Range(0, 8)], Stake = 1 });
            int hits = 0;
            while (player.Post<FriendsWheelSpinDto>("community-wheel/spin", 1, "") is { IsSuccess: true } spin)
                hits = spin.CurrentSpin;
            if (hits == 6) fullBars++;
            player.Act(turn => turn.Player.Rewards.Pending.Clear());
        }
        Assert.InRange(fullBars, games / 24, games / 3);
    }

    [Fact]
    public void TheFirstReplyCanComeAnewInTheMiddleOfAGame()
    {
        using var player = new ServerPlayer(new() { Level = 4 });
        player.Act(turn => Befriend(turn, 8));
        player.Get<InitV5Dto>("init", 5);
        player.Act(turn => turn.Player.FriendsWheel = new() { FriendCells = [3], Hits = 2, Stake = 1 });
        player.Get<InitV5Dto>("init", 5);
        Assert.Equal((1, 1L), player.Act(turn => (turn.Player.FriendsWheel.FriendCells.Count, turn.Player.FriendsWheel.Stake)));
    }

    private static void Befriend(Turn turn, int count)
    {
        for (int i = 0; i < count; i++) Friendships.Befriend(turn, new SimulatedPlayers(turn.World)[i].Id);
    }

    /// <summary>
    /// Starts the game, and then gives the player this many friends on the server. The game has to ask for
    /// them, because it has started without them.
    /// </summary>
    private void Start(int friends)
    {
        game.StartInMainScene();
        game.Server.Act(turn => Befriend(turn, friends));
        game.Raise("RequestFriendshipList");
        game.Advance(1.5);
    }

    private void Enter()
    {
        game.Tap(Icon);
        game.Advance(3.6);
    }

    /// <summary>
    /// Spins the wheel so that it stops at a friend, or at a hammer. The server draws a cell by chance, so the test first makes all of its
    /// cells the same. Then it changes the reply to name a cell that looks like that on the screen.
    /// </summary>
    private void Spin(bool hitsFriend)
    {
        int cell = Wheel.Cells.FindIndex(place => place.Type == FriendsWheelConfig.CellType.Friend == hitsFriend);
        game.Server.Act(turn => turn.Player.FriendsWheel.FriendCells = hitsFriend ? [.. Enumerable.Range(0, 12)] : []);
        game.Server.Tamper = (_, body) => System.Text.RegularExpressions.Regex.Replace(body, "\"cellIndex\":\\d+", $"\"cellIndex\":{cell}");
        game.PressKey(Key.Space);
        game.Advance(0.1);
        Assert.False(((Button)game.Find("CloseFriendsWheel")).IsInteractable);
        game.Advance(6.3 + 0.2 * cell);
    }
}

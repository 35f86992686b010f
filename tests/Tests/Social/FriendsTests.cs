using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Social;
using Bistro.Tests.Platform;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Social;

public sealed class FriendsTests : IDisposable
{
    private readonly ServicesGame game = new(new() { Level = 3, HasFriends = true });

    private FriendshipDatabase Friends => game.Asset<FriendshipDatabase>();
    private PanelHandlerFriends Popup => game.Popup<PanelHandlerFriends>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void AWaitingRequestGreetsThePlayerWhoThenTendsHisList()
    {
        game.StartInMainScene();
        Assert.Contains("3/100", Popup.Object.Words());
        Assert.Equal(["player_friends total_friends=3"], game.Reported("player_friends"));
        Assert.Equal(1, game.Asset<MenuEntries>().Elements[MenuButton.Friends].Count!());

        var (asking, hidden, added) =
            (Friends.AllFriends[3].PlayerId, Friends.SuggestedFriends[0].PlayerId, Friends.SuggestedFriends[1].PlayerId);
        Tap(asking, "Accept");
        Tap(hidden, "Hide");
        Tap(added, "Add");
        Assert.Contains("4/100", Popup.Object.Words());
        Assert.Equal([$"accept_friend_invite referrer_id={asking} total_friends=4"], game.Reported("accept_friend_invite"));
        Assert.Equal((3, EnumVariablesFriendshipStatus.Requested), (Friends.SuggestedFriends.Count, Friends.GetFriend(added)!.Status));

        var (first, second) = (Friends.FriendsList[5].PlayerId, Friends.FriendsList[6].PlayerId);
        Tap(first, "Name");
        Tap(second, "Name");
        Assert.DoesNotContain("Remove", RowOf(first).Words());
        Tap(second, "Remove");
        Assert.Null(Friends.GetFriend(second));
        Assert.False(game.Server.Act(turn => Friendships.AreFriends(turn, second)));

        Tap(first, "Face");
        Assert.Contains(Friends.GetFriend(first)!.FullName, game.Popup<PanelHandlerProfileInspect>().Object.Words());
        game.PassGreetings();
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheMenuFetchesTheListAndAFullOneTakesNobodyMore()
    {
        game.StartAsGuest();
        game.Server.Act(turn => Enumerable.Range(19_000, 97).All(i => Friendships.Befriend(turn, SimulatedPlayers.IdOf(i))));
        game.Open("ID_Popup_HamburgerMenu");
        game.Choose("MenuFriends");
        game.Advance(0.5);
        Assert.Contains("100/100", Popup.Object.Words());

        game.Server.Requests.Clear();
        Tap(Friends.AllFriends[3].PlayerId, "Accept");
        Tap(Friends.SuggestedFriends[0].PlayerId, "Add");
        Assert.DoesNotContain(game.Server.Requests, request => request.Contains("friend/"));
    }

    [Fact]
    public void RefusalsBrokenRepliesAndQuickTapsLeaveAUsableList()
    {
        game.StartInMainScene();
        var (asking, first, second) =
            (Friends.AllFriends[3].PlayerId, Friends.SuggestedFriends[0].PlayerId, Friends.SuggestedFriends[1].PlayerId);
        game.Server.Act(turn => turn.Player.Friends.All.RemoveAt(3));
        Tap(asking, "Accept");
        Assert.Equal((3, 0), (Friends.GetFriendCount(), Friends.GetPendingCount()));

        game.Server.Tamper = (path, body) => path.Contains("friend/add") ? "[]" : body;
        Assert.Throws<AggregateException>(() => Tap(Friends.SuggestedFriends[2].PlayerId, "Add"));
        game.Advance(0.5);

        game.Tap(RowOf(first).Find("Hide")!);
        game.Asset<StringVariable>("FriendshipId").Value = second;
        game.Advance(0.5);
        Assert.Null(Friends.GetSuggestedFriend(first));
        Assert.NotNull(Friends.GetSuggestedFriend(second));

        game.Server.Requests.Clear();
        game.Asset<StringVariable>("FriendshipId").Value = "..";
        game.Raise("RequestRemoveFriend");
        game.Advance(0.5);
        Assert.DoesNotContain(game.Server.Requests, request => request.Contains("friend"));
    }

    [Fact]
    public void WhoRejectsAStrangerIsAskedNoMore()
    {
        game.StartInMainScene();
        string asking = Friends.AllFriends[3].PlayerId;
        Tap(asking, "Reject");
        Assert.Equal((3, 0), (Friends.GetFriendCount(), Friends.GetPendingCount()));
        Assert.DoesNotContain(game.Server.Act(turn => turn.Player.Friends.All), friend => friend.Id == asking);
    }

    /// <summary>
    /// Somebody has become the player's friend by his link, but the open list still offers him as a stranger. Whoever adds him there must
    /// see that they are friends already.
    /// </summary>
    [Fact]
    public void WhoAddsAFriendOfHisFindsHimAmongThem()
    {
        game.StartInMainScene();
        string newcomer = Friends.SuggestedFriends[0].PlayerId;
        game.Server.Act(turn => Friendships.Befriend(turn, newcomer));
        Tap(newcomer, "Add");
        Assert.Contains("Visit", RowOf(newcomer).Words());
        Assert.Contains("You're friends now!", game.Host.Scenes.Loaded.Append(game.Host.Scenes.Persistent).SelectMany(PopupSteps.Words));
    }

    [Fact]
    public void WhoOpensAFriendsLinkDuringPlayFindsHimInTheOpenList()
    {
        game.StartInMainScene();
        string friend = SimulatedPlayers.IdOf(12_345);
        game.Asset<StringVariable>("ReferrerId").Value = friend;
        game.Raise("RequestFriendInvite");
        game.Advance(0.5);
        Assert.Contains("4/100", Popup.Object.Words());
        Assert.Contains(Friends.FriendsList, row => row.PlayerId == friend && row.IsFriend);
    }

    [Fact]
    public void TheMapListsTheFriendsOfOneLevelAndIsThereAgainAfterAVisit()
    {
        game.StartAsGuest();
        game.Raise("OpenMapView");
        game.Advance(1);
        var friend = Friends.AllFriends[2];
        game.Asset<IntVariable>("ClickedFriendLevelOnMap").Value = friend.Level;
        game.Raise("OnButtonClickedFriendOnMap");
        game.Advance(0.5);
        Assert.Equal([friend], Friends.FriendsList);
        Assert.False(RowOf(friend.PlayerId).Find("Name")?.IsLive ?? false);

        Tap(friend.PlayerId, "Visit");
        game.Advance(5);
        Assert.Equal(friend.FullName, game.TextOf("EnemyName"));
        Assert.Null(game.TryFind("MapScroll"));
        Assert.DoesNotContain(game.Reported("screen_view"), view => view.Contains("map_visit"));
        // Presses the back key once more than needed, which must do no harm.
        for (int presses = 0; presses < 2; presses++)
        {
            game.PressKey(Key.Back);
            game.Advance(0.4);
        }
        game.Advance(4);
        Assert.Contains("Visit", RowOf(friend.PlayerId).Words());
        game.PressKey(Key.Back);
        game.Advance(1);
        Assert.NotNull(game.TryFind("MapScroll"));
        game.PressKey(Key.Back);
        game.Advance(1);
        Assert.Null(game.Top);
        Assert.Equal("GameStateCore", game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName());
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheGreetingsWaitWhileThePlayerVisitsAFriendFromTheirList()
    {
        game.StartInMainScene();
        var ends = game.Hear("PopupPriorityQueueManagerEnded");
        Tap(Friends.FriendsList.First(row => row.IsFriend).PlayerId, "Visit");
        game.Advance(5);
        Assert.Empty(ends);
        game.Tap("CloseVisitButton");
        game.Advance(4);
        game.PassGreetings();
        Assert.Single(ends);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AListThatIsClosedDuringAVisitDoesNotComeBack()
    {
        game.StartInMainScene();
        Tap(Friends.FriendsList.First(row => row.IsFriend).PlayerId, "Visit");
        game.Advance(5);
        Popup.HidePanelAndDestroyRows();
        game.Tap("CloseVisitButton");
        game.Advance(4);
        Assert.Null(game.Top);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void GroupsComeInTheirOrderAndFriendsByTheirStars()
    {
        Friends.ReplaceFriends(
            [Entry("sent", 0), Entry("a", 2, 10), Entry("b", 2, 30), Entry("gone", 4), Entry("c", 2, 30), Entry("asks", 1)]);
        Friends.ReplaceSuggestions(
            [.. "gone s1 s2 s3 s4".Split().Select(id => new FriendSuggestionDtoExternal { PlayerId = id, Player = new("", id) })]);

        Assert.Equal(
            "SeparatorSuggested s1 s2 s3 SeparatorPending asks SeparatorFriend b c a SeparatorRequest sent",
            string.Join(' ', Friends.ReOrderListForPanel().Select(row => row.IsSeparator ? $"{row.RowState}" : row.PlayerId)));
        Assert.Equal(3, Friends.GetListForGiftSelection().Count(row => row.IsGiftTarget));
        Assert.DoesNotContain(Friends.GetListForMap(0), row => row.IsGiftTarget);

        static GetFriendsDto Entry(string id, int status, int stars = 0) =>
            new() { Id = id, Status = (FriendshipStatus)status, Star = stars };
    }

    private SceneObject RowOf(string id) =>
        ((RecyclableScrollRect)game.Find("FriendsList")).GetCells().Cast<FriendshipRowObject>()
            .First(row => row.CurrentPlayerID == id).Object;

    private void Tap(string id, string button)
    {
        game.Tap(RowOf(id).Find(button)!);
        game.Advance(0.5);
    }
}

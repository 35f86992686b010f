/*
 * Fills a guest's list of friends inside the server, times the reply, and hands that same reply to
 * the popup, so that both sides are measured with the same data. The popup is shown and plays for
 * 60 frames before its own measurements begin: first replacing the whole list, then scrolling it.
 */
using Bistro.Engine;
using Bistro.Game.Social;
using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.Wire;

namespace Bistro.Benchmarks;

/// <summary>Measures what the longest possible list of friends costs the server and the popup that shows it. Nothing is drawn.</summary>
public static class FriendsBenchmark
{
    private const int Requests = 200;

    public static void Run()
    {
        using var api = new GameApi(new() { ClientAuthToken = "", Seed = 1 });
        var login = WireJson.Read<LoginResponse>(api.Answer(new("POST", "/api/v2/login/guest", """{"deviceId":"benchmark"}""")).Body);
        api.Act(login.Player!.Id!, FillList);
        Measure.Run("server: 100 friends and 200 requests (at most 5 ms)", () => Ask());
        MeasurePopup(Ask());

        string Ask() => api.Answer(new("GET", $"/api/v1/players/{login.Player.Id}/friends") { PlayerToken = login.Token }).Body;
    }

    /// <summary>
    /// Entries below MostFriends are friends and the next 200 are pending requests. Ids are taken
    /// 50 apart, so entry 3 gets IdOf(150).
    /// </summary>
    private static void FillList(Turn turn)
    {
        for (int i = 0; i < FriendLimits.MostFriends + Requests; i++)
        {
            var status = i < FriendLimits.MostFriends ? FriendshipStatus.Friends : FriendshipStatus.Pending;
            turn.Player.Friends.All.Add(new() { Id = SimulatedPlayers.IdOf(i * 50), Status = status });
        }
    }

    private static void MeasurePopup(string reply)
    {
        using var game = Bench.NewGame();
        var friends = game.Assets.Get<FriendshipDatabase>();
        var popup = new PanelHandlerFriends();
        game.Scenes.Persistent.Children.Add(popup);
        popup.ShowPanel();
        for (int i = 0; i < 60; i++) game.Frame(1 / 60.0);

        Measure.Run("reading, ordering and showing them (at most 3 ms)", () =>
        {
            // Parses the JSON again in each run, because reading it is part of the cost measured.
            friends.ReplaceFriends(WireJson.Read<GetFriendsResponseDto>(reply).Friends);
            popup.ObserveFriendActivityResponse();
            game.Frame(1 / 60.0);
        });

        var list = (RecyclableScrollRect)popup.Object.Find("FriendsList")!;
        Measure.Run("a frame of the scrolling friends (at most 4 ms)", () =>
        {
            // Moves on by 60 a frame and wraps at the end: with a MaxOffset of 1000, 960 becomes
            // 20.
            list.Offset = (list.Offset + 60) % list.MaxOffset;
            game.Frame(1 / 60.0);
        });
        Measure.Print($"rows alive for {friends.GetItemCount()} entries", $"{list.GetCells().Count()}");
    }
}

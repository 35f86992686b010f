using System.Text.Json;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Analytics;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Game.Slot;
using Bistro.Game.Tutorial;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.Tests.Platform;
using Bistro.Wire;

namespace Bistro.Tests.Analytics;

public sealed class AnalyticsTests : IDisposable
{
    private readonly TestGame game = new();

    private AnalyticsManager Sink => game.Asset<AnalyticsManager>();
    private IEnumerable<string> Lines => game.Journal.Select(entry => entry.ToString());

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(201, false, 202)]
    [InlineData(202, false, 0)]
    [InlineData(3, true, 0)]
    public void EventsWaitForTheServiceUnlessTheyAreTooManyOrItFails(int early, bool startFails, int arrived)
    {
        game.Asset<BoolVariable>("IsFirebaseInitialized").Value = false;
        if (startFails) game.Asset<ServiceFaults>().Switched.Add(ServiceFault.AnalyticsStart);
        for (int i = 0; i < early; i++) game.Asset<ScreenAnalytics>().RateGame(i);
        game.Host.Clear();
        BistroGame.Prepare(game.Host);

        game.Put(new FirebaseManager());
        game.Advance(0.1);
        game.Asset<ScreenAnalytics>().RateGame(early);
        game.Asset<LoginAnalytics>().AppsflyerCompleteRegistration();

        Assert.Equal([.. Enumerable.Range(0, arrived).Select(i => $"rate point={i}"), "af_complete_registration"], Lines);
    }

    [Theory]
    [InlineData("0 1 2 3 3", "ret_1 ret_3")]
    [InlineData("14 45", "ret_14")]
    [InlineData("30 7 60", "ret_30 ret_60")]
    public void TheDayOnWhichAPlayerCameBackCountsOnce(string days, string reported)
    {
        foreach (string day in days.Split(' '))
        {
            game.Asset<LoginAnalytics>().PlayerRetentionCount.Value = int.Parse(day);
            game.Asset<LoginAnalytics>().PlayerLogin();
        }
        Assert.Equal(reported.Split(' '), Lines.Where(line => line.StartsWith("ret_")));
    }

    [Fact]
    public void SharedValuesFollowArenaRestaurantAndQueue()
    {
        string[] codes = ["301", "200", "0", "151"];
        for (int item = 0; item < 4; item++) game.Asset<PlayerMetaData>().SetLevelAtIndex(item, codes[item]);
        Assert.Equal(0.25f, Sink.CalculateUpgradedItems());

        game.Asset<EnumVariableHolder>("CurrentArenaStatus").Value = game.Asset<EnumVariable>("ArenaStatusOnCurrentArena");
        Sink.ArenaCompletedRestaurants.SetValue([4, 5, 6]);
        Assert.Equal(10003, Sink.CalculateLevelWithArena());

        Assert.Null(Sink.CheckActiveQueue());
        Sink.IsPriorityQueueActive.Value = true;
        Assert.Equal("uncategorized", Sink.CheckActiveQueue());
        Sink.CurrentQueue.SetValue(Sink.StringVariableListOutOfEnergyQueue);
        Assert.Equal("out_of_energy", Sink.CheckActiveQueue());
    }

    [Fact]
    public void EventsSayWhatTheirCasesAskFor()
    {
        foreach (string popup in (string[])["default_empty", "PanelHandler_Shop", "settings"]) Sink.PopupOpen(popup);
        game.Asset<TutorialAnalytics>().TutorialCompleted(4);
        game.Asset<TutorialAnalytics>().TutorialCompleted(1);
        game.Asset<NetworkAnalytics>().WebNoConnection("spin", new string('x', 101));

        // Without a chef, no event of a spin is sent, and nothing fails.
        game.Asset<SpinAnalytics>().Spin();

        game.Asset<StringVariable>("AppsflyerConversionData").Value = "no JSON";
        game.Raise("AppsflyerConversionReceived");
        game.Asset<StringVariable>("AppsflyerConversionData").Value = """{"other":"x","is_first_launch":"true","campaign":7}""";
        game.Raise("AppsflyerConversionReceived");
        game.Raise("AppsflyerConversionReceived");

        Assert.Equal(
        [
            "screen_view name=PanelHandler_Shop level=1", "popup_opened name=settings level=1", "tutorial_complete name=chef_tutorial",
            "tutorial_complete name=first_tutorial", "af_tutorial_completion", "web_no_connection uri=spin body=limit_exceeded",
            "appsflyer_conversion is_first_launch=true campaign=7",
        ], Lines);
    }

    [Fact]
    public void AStartAndACoinWinAreReportedInTheWholeGame()
    {
        using var whole = new ServicesGame();
        whole.StartAsGuest();
        var (before, energy) = (whole.Asset<LongVariable>("PlayerCoin").Value, whole.Energy);
        whole.Server.Script = path => path != "spin" ? null : new(200, whole.Server.Act(turn =>
        {
            turn.Player.Wallet.Energy--;
            turn.Player.Wallet.Coin += 500;
            return WireJson.Write(new SpinPlayResponseV6
            {
                IsSuccess = true, Reels = [0, 0, 0], Code = SpinOutcome.Coin, Rewards = [new("coin", 500)], State = States.Of(turn),
            });
        }));
        whole.Tap("SpinButton");
        whole.Until(() => whole.Reported("spin").Count > 0);
        whole.Raise("DayEnded");
        whole.Until(() => whole.Server.Requests.Count(path => path == "init") == 2);
        whole.Advance(1);

        string[] road =
            ["app_open", "login_ready", "version_check", "login", "loading_started", "player_balance", "loading_finished", "spin"];
        Assert.Equal(road, whole.Journal.Select(entry => entry.Name).Where(road.Contains));
        var spin = whole.Journal.Single(entry => entry.Name == "spin");
        Assert.Equal((17, "False", $"{energy - 1}"), (spin.Parameters!.Length, $"{spin["is_auto"]}", $"{spin["energy"]}"));
        // The event names the coins that were won, and how many the player had before.
        Assert.Equal(("coin", "500", $"{before}"), ($"{spin["currency"]}", $"{spin["rewarded_currency"]}", $"{spin["previous_currency"]}"));
    }

    [Fact]
    public void AMachineOutOfMemoryGetsBackWhatIsNotOnTheScreen()
    {
        game.Show(new Picture { Source = "Coin", Size = new(100) });
        var hidden = game.Show(new Picture { Source = "Star", Size = new(100) });
        game.Host.CaptureScreen();
        hidden.IsActive = false;
        game.Advance(0.1);
        game.Host.CaptureScreen();
        int drawn = game.Host.Pictures.RasterCount;

        game.Host.SaveMemory();
        game.Host.CaptureScreen();
        Assert.Equal(drawn, game.Host.Pictures.RasterCount);

        hidden.IsActive = true;
        game.Host.CaptureScreen();
        Assert.Equal(drawn + 1, game.Host.Pictures.RasterCount);
        Assert.Equal(["low_memory"], Lines);
    }

    [Fact]
    public void TheJournalKeepsKindsHidesThePurchaseTokenAndStaysSmall()
    {
        var journal = game.Asset<EventJournal>();
        for (int i = 0; i < 12; i++) Sink.CheckSdkInitAndSendOrStoreEvent("filler", [("text", new string('x', 900_000))]);
        Sink.CheckSdkInitAndSendOrStoreEvent("purchase", [("price", 4.0), ("count", 4), ("is_new", true), ("purchase_token", "secret")]);
        journal.Write();

        Assert.Equal(
            """[{"name":"price","number":4},{"name":"count","integer":4},{"name":"is_new","integer":1},{"name":"purchase_token"}]""",
            JsonElement.Parse(File.ReadLines(journal.FilePath).Last()).GetProperty("parameters").GetRawText());
        var files = new FileInfo(journal.FilePath).Directory!.GetFiles("events*");
        Assert.Equal(2, files.Length);
        Assert.All(files, file => Assert.InRange(file.Length, 1, 5_000_000));
    }

    [Fact]
    public void AJournalThatCannotBeWrittenDisturbsNobody()
    {
        var journal = game.Asset<EventJournal>();
        Directory.CreateDirectory(journal.FilePath);
        Sink.PopupOpen("lost");
        journal.Write();

        Directory.Delete(journal.FilePath);
        Sink.PopupOpen("kept");
        journal.Write();
        Assert.Contains("kept", Assert.Single(File.ReadLines(journal.FilePath)));
    }
}

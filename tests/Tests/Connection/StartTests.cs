using System.Net;
using System.Net.Security;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Connection;

/// <summary>Plays from the first picture to the main scene, with and without trouble on the way.</summary>
public sealed class StartTests : IDisposable
{
    private readonly ClientGame game = new();

    private IEnumerable<string> SceneNamesOnScreen => game.Host.Scenes.Loaded.Select(scene => scene.Name);
    private Faults Faults => game.Server.Api.Faults;

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The save was damaged and mended, or another one was put in its place. The player reads about it once, before anything else, and then
    /// the game goes on as always.
    /// </summary>
    [Theory]
    [InlineData(SaveRest.Copy, "December 26, 2:05")]
    [InlineData(SaveRest.Part, "something may be missing")]
    [InlineData(SaveRest.Nothing, "starting over")]
    [InlineData(SaveRest.Exchanged, "as copy-00012")]
    public void WhoseSaveWasDamagedIsTold(SaveRest rest, string words)
    {
        game.Asset<SaveNews>().Unread = new(rest, new(2026, 12, 26, 14, 5, 0, TimeSpan.Zero), "copy-00012");
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(1);
        Assert.Contains(words, game.Find("SaveMended") is Notice notice ? notice.Info : "");
        game.Tap("Answer", seconds: 0.5);
        game.Tap("GuestButton", seconds: 7);
        Assert.True(game.Shows("SpinButton") && game.Asset<SaveNews>().Unread == null);
    }

    /// <summary>
    /// Somebody presses the space bar again and again while the game starts. The first press closes the news about his save, if there is
    /// any. The next must bring up exactly one question, and the game must start.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGuestWhoHammersTheSpaceBarAtHisSecondStartIsAskedOnceAndPlays(bool hasNews)
    {
        game.StartInMainScene();
        game.ConfirmsGuest = false;
        if (hasNews) game.Asset<SaveNews>().Unread = new(SaveRest.Part);
        BistroGame.StartAnew(game.Host);
        game.Advance(hasNews ? 2 : 0.1);
        var questions = game.Hear("ShowAreYouSurePopUp");
        for (int press = 0; press < 20; press++)
        {
            game.PressKey(Key.Space);
            game.Advance(0.05);
        }
        game.Advance(6);
        Assert.Single(questions);
        Assert.Equal([SceneNames.Main], SceneNamesOnScreen);
    }

    /// <summary>
    /// Somebody presses Escape while the game loads, and takes his time over the question whether he wants to leave. What greets him must
    /// not come up behind it.
    /// </summary>
    [Fact]
    public void TheLoadingScreenWaitsForTheAnswerWhetherThePlayerLeaves()
    {
        using var greeting = new ClientGame(Scenario.Real with { Level = 12 });
        BistroGame.Start(greeting.Host, greeting.Settings);
        greeting.Advance(0.5);
        greeting.Tap("GuestButton");
        greeting.Until(() => greeting.Shows("LoadingBar") && greeting.Top == null);
        greeting.PressKey(Key.Back);
        greeting.Advance(8);
        Assert.IsType<PanelHandlerLeaveApp>(Assert.Single(greeting.Asset<VisiblePanels>().Open));
        greeting.Tap("Stay");
        greeting.Until(() => greeting.Top is not (null or PanelHandlerLeaveApp));
    }

    /// <summary>
    /// Another program has replaced the save, so the server answers nothing more. Neither Escape nor a restart leads past the message,
    /// whose button leaves the game.
    /// </summary>
    [Fact]
    public void FromAReplacedSaveTheOnlyWayLeadsOutOfTheGame()
    {
        bool hasLeft = false;
        game.Host.Leave = () => hasLeft = true;
        game.StartInMainScene();
        game.Asset<SaveNews>().Tell(new(SaveRest.Replaced));
        game.Advance(1);
        game.PressKey(Key.Back);
        game.Asset<SceneLoader>().LoadTechnicalProblem();
        game.Advance(1);
        game.Asset<SceneLoader>().Restart();
        game.Advance(2);
        Assert.False(hasLeft);
        game.Tap("Answer");
        Assert.True(hasLeft);
    }

    /// <summary>
    /// The server doesn't know the player any more, because the data folder was copied without the save or a friend has lost his. The game
    /// asks before it begins anew, at each start, and also after many visits, when it no longer greets him.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void WhoseSaveIsMissingIsAskedBeforeANewGameBegins(int visits)
    {
        for (int visit = 0; visit < visits; visit++)
        {
            BistroGame.StartAnew(game.Host);
            PlayUntilMain();
        }
        string player = game.Asset<StringVariable>("PlayerId").Value;
        using var empty = game.Server.Api = new GameApi(new()
        {
            ClientAuthToken = InProcessServer.ClientAuthToken, ContentFolder = game.Host.Options.ContentFolder,
        });
        foreach (string answer in new[] { "No", "Yes" })
        {
            BistroGame.StartAnew(game.Host);
            game.Advance(1);
            TapUntil(() => game.TryFind("Yes") != null, "GuestButton");
            Assert.DoesNotContain(SceneNames.Main, SceneNamesOnScreen);
            game.Tap(answer, seconds: 1);
        }
        PlayUntilMain();
        Assert.NotEqual(player, game.Asset<StringVariable>("PlayerId").Value);
    }

    [Fact]
    public void ANewPlayerIsInTheMainSceneWithinSixSeconds()
    {
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(5.4);

        Assert.Equal([SceneNames.Main], SceneNamesOnScreen);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ATokenAmongThePreferencesMovesToTheSecrets()
    {
        game.Host.Preferences.SetProtected("RefreshTokenKey", "from an earlier version");

        Assert.Equal("from an earlier version", game.Asset<DeviceLogins>().RefreshToken);
        Assert.Equal("from an earlier version", game.Host.Secrets.Get("RefreshTokenKey"));
        Assert.False(game.Host.Preferences.Has("RefreshTokenKey"));
    }

    [Fact]
    public void TheLoadingBarOnlyFillsUp()
    {
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        game.Tap("GuestButton");
        var fills = new List<float>();
        for (int frame = 0; frame < 300; frame++)
        {
            game.Advance(1 / 60.0);
            if (game.TryFind("LoadingBar") is ProgressBar bar) fills.Add(bar.Value);
        }

        Assert.Equal(fills.Order(), fills);
        Assert.Equal(1, fills[^1]);
        Assert.InRange(fills.Prepend(0).Zip(fills, static (before, after) => after - before).Max(), 0, 0.1f);
    }

    /// <summary>
    /// Half of a download of 30 megabytes and all of one of 10 have arrived. This makes 25 of 40
    /// megabytes, so the bar must show 62 percent.
    /// </summary>
    [Fact]
    public void TheLoadingBarWeighsWhatIsDownloaded()
    {
        game.Host.Scenes.Define(SceneNames.Main, () => new SceneObject());
        game.Host.Scenes.Define(SceneNames.Loading, () => new PanelHandlerLoading());
        game.Host.Scenes.Load(SceneNames.Loading);
        game.Asset<LongVariable>("LoadingProgressAddressableSize").Value = 30_000_000;
        game.Asset<FloatVariable>("LoadingProgressAddressablesDownload").Value = 50;
        game.Asset<LongVariable>("LoadingProgressRequiredAddressableSize").Value = 10_000_000;
        game.Asset<FloatVariable>("LoadingProgressRequiredAddressablesDownload").Value = 100;
        game.Advance(3);

        Assert.Equal("62%", ((ProgressBar)game.Find("LoadingBar")).Text);
    }

    /// <summary>
    /// Each request of the start fails once in each possible way. The player must reach the main scene
    /// by tapping the buttons that he is shown.
    /// </summary>
    [Theory]
    [InlineData("version-check")]
    [InlineData("login/guest")]
    [InlineData("init")]
    public void ABadMomentOfTheServerOrTheLineIsGotOver(string path)
    {
        Fault[] faults =
        [
            new() { CutReply = true }, new() { NotJson = true }, new() { DelaySeconds = 3 },
            new() { Status = 500 }, new() { Status = 503 }, new() { Status = 401 },
        ];
        foreach (var fault in faults)
        {
            bool hasHappened = false;
            Faults.Next = request => !hasHappened && (hasHappened = request.Path.EndsWith(path)) ? fault : null;
            BistroGame.StartAnew(game.Host);
            PlayUntilMain();
            Assert.True(hasHappened);
        }
    }

    [Theory]
    [InlineData("version-check", false)]
    [InlineData("login/guest", false)]
    [InlineData("login/guest", true)]
    public void WhenTheServerIsSlowThePlayerSeesThatTheGameWaits(string path, bool isGuestKnown)
    {
        game.Asset<DeviceLogins>().IsGuestLoggedIn = isGuestKnown;
        Faults.Always = new Fault { DelaySeconds = 4, Path = path };
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        if (game.TryFind("GuestButton") is { } button) game.Tap(button);
        game.Advance(1);
        var circle = game.Host.Scenes.Persistent.GetAll<PanelHandlerWaitingCircle>().Single();
        Assert.True(circle.IsVisible);

        game.Advance(4);
        Assert.False(circle.IsVisible);
    }

    [Fact]
    public void WithoutAConnectionTheGameWaitsForThePlayer()
    {
        game.Server.IsConnected = false;
        BistroGame.StartAnew(game.Host);
        game.Advance(6);
        game.Tap("Answer");
        game.Advance(1);
        Assert.Equal([SceneNames.Initialization], SceneNamesOnScreen);

        game.Server.IsConnected = true;
        PlayUntilMain();
    }

    [Fact]
    public void WhatLiesBetweenTheGameAndItsServerIsToldAsWhatItIs()
    {
        var loss = new HttpRequestException("", new UntrustedCertificateException(SslPolicyErrors.RemoteCertificateChainErrors, null));
        game.Server.Script = _ => throw loss;
        BistroGame.StartAnew(game.Host);
        AssertTold("certificate");

        loss = new("", null, HttpStatusCode.ProxyAuthenticationRequired);
        game.Tap("Answer");
        AssertTold("proxy");

        loss = new("Nobody listens");
        game.Tap("Answer");
        AssertTold("check the address");

        void AssertTold(string word)
        {
            game.Advance(6);
            Assert.Contains(word, ((Notice)game.Find("Answer").Parent!).Info);
        }
    }

    [Theory]
    [InlineData("version-check", 500, "", "went wrong")]
    [InlineData("version-check", 401, "", "password")]
    [InlineData("version-check", 401, "<html>", "Another program")]
    [InlineData("version-check", 403, "", "Another program")]
    [InlineData("version-check", 200, "<html>", "Another program")]
    [InlineData("login/guest", 503, "", "went wrong")]
    [InlineData("init", 401, "", "went wrong")]
    [InlineData("login/guest", 507, "", "disk is full")]
    public void AServerThatRefusesEndsInTheTechnicalProblemScreenWhichStartsAnew(string path, int status, string body, string cause)
    {
        game.Server.Script = asked => asked == path ? new ApiReply(status, body) : null;
        BistroGame.StartAnew(game.Host);
        TapUntil(() => SceneNamesOnScreen.Contains(SceneNames.TechnicalProblem), "GuestButton");
        game.Advance(1);
        Assert.Contains(cause, ((Notice)game.Find("Answer").Parent!).Info);

        game.Server.Script = static _ => null;
        game.Tap("Answer");
        PlayUntilMain();
    }

    [Fact]
    public void AReplyThatMakesNoSenseEndsThereToo()
    {
        game.Server.Script = path => path == "init" ? new ApiReply(200, "{\"player\":{}}") : null;
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        game.Tap("GuestButton");
        Assert.Throws<AggregateException>(() => game.Advance(1));

        game.Server.Script = static _ => null;
        game.Advance(1);
        game.Tap("Answer");
        PlayUntilMain();
    }

    [Fact]
    public void ArtThatComesAtTheSecondTryIsShownAtOnce()
    {
        game.Server.HasContent = false;
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Advance(5);

        game.Server.HasContent = true;
        game.Tap("Answer");
        game.Advance(0.5);
        Assert.Contains(game.Find("Street").Children.OfType<Picture>(), picture => picture.Source.EndsWith(".svg"));
    }

    [Fact]
    public void MaintenanceCountsDownAndTriesAgain()
    {
        Faults.Maintenance = true;
        game.Host.Preferences.Set("MaintenanceTimer", 5);
        BistroGame.StartAnew(game.Host);
        game.Advance(4);
        Assert.Equal(2, game.Host.Preferences.Get("MaintenanceTimer", 900));

        Faults.Maintenance = false;
        game.Advance(3);
        Assert.False(game.Host.Preferences.Has("MaintenanceTimer"));
        PlayUntilMain();
    }

    [Fact]
    public void ANewcomerForWhomThereIsNoRoomIsToldToComeBackSoon()
    {
        Faults.Always = new Fault { Status = 429, Path = "login/guest" };
        game.Host.Preferences.Set("MaintenanceTimer", 5);
        BistroGame.StartAnew(game.Host);
        game.Advance(0.5);
        TapUntil(() => game.Host.Scenes.Active!.GetAll<PanelHandlerUnderMaintenance>().Any(popup => popup.IsVisible), "GuestButton");

        Faults.Always = null;
        game.Advance(6);
        PlayUntilMain();
    }

    [Fact]
    public void AnOldVersionIsAskedToUpdateEvenDuringMaintenance()
    {
        Faults.Maintenance = Faults.MustUpdate = true;
        BistroGame.StartAnew(game.Host);
        game.Advance(2);

        Assert.Single(game.Host.Scenes.Active!.GetAll<PanelHandlerUpdateYourApp>(), popup => popup.IsVisible);
        Assert.Null(game.TryFind("CloseButton"));
        Assert.DoesNotContain(game.Host.Scenes.Active!.GetAll<PanelHandlerUnderMaintenance>(), popup => popup.IsVisible);
    }

    [Fact]
    public void FromTheThirdTimeOnAGuestIsLoggedInByItself()
    {
        for (int visit = 0; visit < 3; visit++)
        {
            BistroGame.StartAnew(game.Host);
            game.Advance(0.5);
            game.Tap("GuestButton");
            game.Advance(5);
        }
        BistroGame.StartAnew(game.Host);
        game.Advance(5);
        Assert.Equal([SceneNames.Main], SceneNamesOnScreen);
    }

    private void PlayUntilMain()
    {
        game.Advance(0.1);
        TapUntil(() => SceneNamesOnScreen.SequenceEqual([SceneNames.Main]), "GuestButton", "Answer");
    }

    /// <summary>Taps these buttons whenever they are on the screen, until the condition holds.</summary>
    private void TapUntil(Func<bool> isReached, params string[] buttons)
    {
        for (int i = 0; i < 40 && !isReached(); i++)
        {
            foreach (string button in buttons)
                if (game.TryFind(button) is { } found) game.Tap(found);
            game.Advance(0.5);
        }
        Assert.True(isReached(), $"Still in {string.Join(", ", SceneNamesOnScreen)}");
    }
}

using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.GameServer;

namespace Bistro.Tests.Connection;

public sealed class ServerFoldersTests : IDisposable
{
    private readonly string whole = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(whole, recursive: true);

    [Fact]
    public void EachServerHasOneFolderHoweverItsAddressIsWritten()
    {
        // Earlier versions made a folder for each way to write an address. The one that was played last counts.
        string root = Path.Combine(whole, "servers");
        Directory.CreateDirectory(Path.Combine(root, "localhost-5000"));
        string used = Directory.CreateDirectory(Path.Combine(root, "127.0.0.1-5000")).FullName;
        Directory.SetLastWriteTimeUtc(Path.Combine(root, "localhost-5000"), DateTime.UtcNow.AddDays(-1));

        Assert.Equal(used, Enter("http://localhost:5000", "ann's"));
        Assert.Equal(used, Enter("http://127.0.0.1:5000/", "ann's"));
        string other = Enter("http://[::1]:5000", "bob's");
        Assert.NotEqual(used, other);
        Assert.Equal(other, ServerFolders.Latest(whole, At("http://localhost:5000")));
        Assert.Equal(used, Enter("http://localhost:5000", "ann's"));
        Assert.Equal(used, ServerFolders.Latest(whole, At("http://localhost:5000")));
        Assert.Equal(other, Enter("http://localhost:5000", "bob's"));
        Assert.NotEqual(Enter("http://localhost:5000", "carl's"), other);
        Assert.DoesNotContain(Enter("http://localhost:50001", "ann's"), new[] { used, other });
        Assert.DoesNotContain(Enter("https://example.org:5000", "ann's"), new[] { used, other });
        Assert.Throws<InvalidAddressException>(() => ServerFolders.Latest(whole, At("http://example.org")));
    }

    /// <summary>
    /// For one evening, another game server answers at the address of a friend's, because he has started the wrong one or a tunnel leads to
    /// somebody else. The player begins a new game there, and must find his old one when the first server is back.
    /// </summary>
    [Fact]
    public void AnEveningsGameWaitsWhileAnotherWorldAnswersAtItsAddress()
    {
        string folder = ServerFolders.Latest(whole, At(InProcessServer.BaseUrl));
        Directory.CreateDirectory(folder);
        using var server = new InProcessServer(new TestClock());
        using var game = new ClientGame(server, identity: null, folder);
        game.StartInMainScene();
        string player = game.Asset<StringVariable>("PlayerId").Value;
        var world = server.Api;
        using var other = server.Api = new GameApi(new()
        {
            ClientAuthToken = InProcessServer.ClientAuthToken, ContentFolder = game.Host.Options.ContentFolder,
        });

        // The login screen was open when the worlds changed, so the login still names the old one.
        game.LogIn();
        game.Advance(2);
        Assert.NotEqual(folder, game.Host.Options.DataFolder);
        game.Tap("GuestButton");
        game.Advance(7);
        Assert.NotEqual(player, game.Asset<StringVariable>("PlayerId").Value);

        server.Api = world;
        game.Asset<SceneLoader>().Restart();
        game.Advance(9);
        Assert.Equal((folder, player), (game.Host.Options.DataFolder, game.Asset<StringVariable>("PlayerId").Value));
    }

    /// <summary>
    /// A friend's server gets another address, and says which world it is. Any server could claim that, so the player is asked whether he
    /// knows it, and only then gets his game back.
    /// </summary>
    [Theory]
    [InlineData("Yes", false)]
    [InlineData("No", false)]
    [InlineData("Yes", true)]
    public void OnAServerThatHasMovedHisGameComesAlongIfHeKnowsIt(string answer, bool isDiskFull)
    {
        string folder = ServerFolders.Latest(whole, At(InProcessServer.BaseUrl)), player;
        Directory.CreateDirectory(folder);
        using var server = new InProcessServer(new TestClock());
        var before = new ClientGame(server, identity: null, folder);
        before.StartInMainScene();
        player = before.Asset<StringVariable>("PlayerId").Value;
        Directory.Move(before.Kill(), Path.Combine(whole, "servers", "play.example.org-443"));
        Directory.CreateDirectory(folder);
        string obstacle = $"{folder}.2.new";
        if (isDiskFull) File.WriteAllText(obstacle, "");

        using var game = new ClientGame(server, identity: null, folder) { ForgivesFailures = isDiskFull };
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(2);
        game.Tap(answer, seconds: 2);
        if (isDiskFull)
        {
            // Frees the disk and tries again.
            File.Delete(obstacle);
            game.Tap("Answer", seconds: 2);
            game.Tap(answer, seconds: 2);
        }
        // Who gets his game back is logged in by itself.
        if (answer == "No") game.Tap("GuestButton");
        game.Advance(9);
        Assert.Equal(answer == "Yes", player == game.Asset<StringVariable>("PlayerId").Value);
        Assert.NotEqual("", game.Asset<StringVariable>("PlayerId").Value);
        game.Asset<SceneLoader>().Restart();
        game.Advance(9);
        Assert.Null(game.TryFind("Yes"));
    }

    /// <summary>
    /// The disk is full when a player begins a game on a friend's server. The game refuses, because it couldn't write down the secret by
    /// which that server knows him again.
    /// </summary>
    [Fact]
    public void OnAFullDiskNobodyBeginsAGameOnAFriendsServerThatHeWouldNotFindAgain()
    {
        string folder = ServerFolders.Latest(whole, At(InProcessServer.BaseUrl));
        Directory.CreateDirectory(folder);
        using var server = new InProcessServer(new TestClock());
        using var game = new ClientGame(server, identity: null, folder);
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        var obstacle = Directory.CreateDirectory(Path.Combine(folder, "secrets.json.new"));
        game.Tap("GuestButton");
        game.Advance(2);
        Assert.Equal("", game.Asset<StringVariable>("PlayerId").Value);

        obstacle.Delete();
        game.Tap("Answer");
        game.Advance(1);
        game.Tap("GuestButton");
        game.Advance(7);
        Assert.NotEqual("", game.Asset<StringVariable>("PlayerId").Value);
        Assert.Contains("DeviceId", File.ReadAllText(Path.Combine(folder, "secrets.json")));
    }

    private static GameSettings At(string address) => new() { ApiBaseUrl = address };

    private string Enter(string address, string world) =>
        ServerFolders.Enter(new() { DataFolder = "", WholeFolder = whole, ContentFolder = "" }, At(address), world);
}

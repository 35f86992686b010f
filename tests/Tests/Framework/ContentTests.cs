/*
 * Checks how the game finds its drawings, shipped or downloaded, and how it fetches, verifies and
 * clears what it keeps in its cache. ContentStore does this work against the test server inside
 * ClientGame. UpdateServer makes the shipped drawings of levels 1 to 5 outdated, so tests that
 * need real downloads call it before Fetch. Fetch starts a label's download and lets the game run
 * until it is done, and Find then tells where a file lies, or gives an empty string.
 */
using System.Security.Cryptography;
using System.Text;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.GameServer;
using Bistro.Wire;
using SkiaSharp;

namespace Bistro.Tests.Framework;

public sealed class ContentTests : IDisposable
{
    private const string Backdrop = "levels/Level0001/Core/Core_Background.svg";

    private readonly ClientGame game = new();
    private readonly ContentStore content;
    private readonly DirectoryInfo newerContent = Directory.CreateTempSubdirectory("bistro-test-");

    public ContentTests() => content = game.Asset<ContentStore>();

    private string CacheFolder => Path.Combine(game.Host.Options.DataFolder, "content");
    /// <summary>
    /// Counts drawings only, so a request for the index does not disturb the tests.
    /// </summary>
    private IEnumerable<string> FilesAsked => game.Server.Requests.Where(path => path.EndsWith(".svg"));

    public void Dispose()
    {
        // The game goes first, as its server may be serving from the folder that is deleted next.
        game.Dispose();
        newerContent.Delete(recursive: true);
    }

    [Fact]
    public void WhatComesWithTheProgramIsNotFetched()
    {
        const string sign = "levels/Level0001/Core/LevelObject.svg";
        // A size of 0 means that nothing has to be downloaded. Level 41 uses the same drawing as
        // level 1, as the check of both addresses below shows.
        Assert.Equal((0, 0), (Fetch("Level0001").Size, Fetch("Level0041").Size));
        Assert.Equal(Path.Combine(game.Host.Options.ContentFolder, sign), content.Find(sign));
        Assert.Equal(content.Find(sign), content.Find(sign.Replace("0001", "0041")));
        Assert.Empty(FilesAsked);
    }

    [Fact]
    public void ALabelIsFetchedOnceAndFoundByAddress()
    {
        UpdateServer();
        // The shipped file still exists, but it no longer matches the server's, so it must not be
        // offered.
        Assert.Equal("", content.Find(Backdrop));
        var first = Fetch("Level0001");
        Assert.Equal(("", 1f), (first.Error, first.Progress));
        Assert.True(first.Size > 0);
        Assert.Contains("<svg", File.ReadAllText(content.Find(Backdrop)));

        // While a label is under way, a second request gets the same download instead of starting
        // another.
        Assert.Same(content.Download("Level0003"), content.Download("Level0003"));
        // Lets level 3 finish, so that its requests are not counted against the repeated fetch of
        // level 1.
        game.Advance(0.1);

        int asked = FilesAsked.Count();
        Assert.Equal(0, Fetch("Level0001").Size);
        Assert.Equal(asked, FilesAsked.Count());
    }

    [Fact]
    public void OnceTheGameHasBegunEmojiAreDrawnInColour()
    {
        game.Put(new AddressableAssetManager());
        game.Raise("FirstTimeSceneOpeningPassedTutorial");
        game.Advance(0.2);

        // The sign is a large green square. Drawn this big, it leaves pixels of its pure colour
        // even in a screenshot 64 pixels wide.
        game.Show(new Text { Value = "\U0001F7E9", FontSize = 400, Size = GameHost.CanvasSize });
        using var screen = game.Screenshot(width: 64);
        Assert.Contains(new SKColor(0xFF78B159), screen.Pixels);
    }

    [Fact]
    public void WithoutANetworkOnlyWhatIsHereCanBeHad()
    {
        UpdateServer();
        Fetch("Level0001");
        game.Server.IsConnected = false;
        Assert.NotEqual("", Fetch("Level0003").Error);
        Assert.Equal("", Fetch("Level0001").Error);

        game.Server.IsConnected = true;
        // A failed download is not kept as the answer for its label: the next request tries again.
        Assert.Equal("", Fetch("Level0003").Error);
    }

    /// <summary>
    /// With 0 bytes lost the file keeps its length and holds only zeros, so its size cannot give
    /// the damage away and its content must be checked. With 100 lost it is shorter too.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public void ADamagedFileIsFetchedAgain(int bytesLost)
    {
        UpdateServer();
        Fetch("Level0001");
        string path = content.Find(Backdrop);
        File.WriteAllBytes(path, new byte[new FileInfo(path).Length - bytesLost]);
        // The rewrite may fall in the same tick of the file system's clock as the download. The
        // later time makes sure that the file looks changed.
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddMinutes(1));
        Assert.Equal("", content.Find(Backdrop));
        Fetch("Level0001");
        Assert.NotEqual("", content.Find(Backdrop));
    }

    [Fact]
    public void OnlyListedAddressesLeadToFiles()
    {
        UpdateServer();
        Fetch("Level0001");
        // The address would lead out of the cache to another file of the game, so it must find
        // nothing.
        Assert.Equal("", content.Find("../preferences.json"));
        // Files are stored under hexadecimal names and not under their addresses, so an address
        // does not decide where a file is written.
        Assert.All(Directory.GetFiles(CacheFolder), file => Assert.Matches(@"[0-9A-F]{32}\.svg$|index\.json$", file));
    }

    [Fact]
    public void TheLoadingScreenLearnsWhenTheLevelsArtIsHere()
    {
        UpdateServer();
        // Listening has to begin before the manager is shown, or its first event would be missed.
        var events = game.Hear("RequiredAddressablesDownloadCompleted", "PlayerMetaDownloadCompleted", "AddressableDownloadFailed");
        var manager = new AddressableAssetManager();
        game.Show<SceneObject>(manager);
        game.Advance(0.1);
        manager.PlayerLevel.Value = 3;
        game.Server.IsConnected = false;
        game.Raise("ResponseInitialConfig");
        game.Advance(0.1);
        // The completion is announced even after the failure. The resent request below then brings
        // the completion alone.
        Assert.Equal(["RequiredAddressablesDownloadCompleted", "AddressableDownloadFailed", "PlayerMetaDownloadCompleted"], events);

        events.Clear();
        game.Server.IsConnected = true;
        game.Raise("ResendLastAddressableRequest");
        game.Advance(0.1);
        Assert.Equal(["PlayerMetaDownloadCompleted"], events);
        Assert.Equal(100, manager.LoadingProgressAddressablesDownload.Value);
        Assert.Equal(3, game.Asset<CoreSpriteData>("CurrentCoreSpriteData").MetaIndex);
    }

    /// <summary>
    /// An address may come with or without its extension, or as a bare name. A label is not an
    /// address, and a path that leads out of the content finds nothing.
    /// </summary>
    [Theory]
    [InlineData("bundles/Splash/SplashWinter", true)]
    [InlineData("bundles/Splash/SplashWinter.svg", true)]
    [InlineData("Coin", true)]
    [InlineData("bundles/Splash/Nothing", false)]
    [InlineData("Level0001", false)]
    [InlineData("../texts/en/TableGeneral.json", false)]
    public void OneThingIsLoadedByItsAddressAndAlwaysAnswersLater(string address, bool exists)
    {
        if (!exists) game.ScreenCheck.Expect(address);
        string? source = null;
        var load = content.LoadAssetAsync(address, loaded => source = loaded);
        // Even a file that is already here is not reported within the call, so callers can rely on
        // the callback coming later. A missing one then gives an empty string, not null.
        Assert.Null(source);
        game.Advance(0.1);

        Assert.Equal((exists, exists), (load.Error == "", source != "" && game.Host.Pictures.Has(source!)));
    }

    [Fact]
    public void ASkeletonIsReadFromItsDownload()
    {
        string chefs = Path.Combine(game.Host.Options.ContentFolder, "chefs");
        var files = new[] { "Corgi.skeleton", "Corgi.svg" }
            .ToDictionary(name => $"bundles/Guests/Dogs/{name}", name => File.ReadAllText(Path.Combine(chefs, name)));
        // The list is built before its own entry is added, so the index does not list itself.
        files["index.json"] = WireJson.Write(new ContentIndex { Files = [.. files.Select(file => Listed(file.Key, file.Value))] });
        // Cuts the leading folder off the requested path, which leaves the key of the dictionary.
        game.Server.Script = path => new ApiReply(200, files[path["content/".Length..]]);
        var (guest, view) = (new SkeletalData { Address = "bundles/Guests/Dogs/Corgi", StartingAnimationName = "Idle" }, new Skeleton());
        game.Show(view);
        // Before the download the skeleton cannot be assigned. The same call succeeds once the
        // files are here.
        Assert.Throws<FileNotFoundException>(() => guest.AssignTo(view));

        guest.LoadSkeletalDataFromAddressable(content);
        game.Advance(0.1);
        guest.AssignTo(view);
        Assert.Equal(("Idle", 0), (view.Animation, content.GetDownloadSize("Guests")));

        static ContentFile Listed(string address, string text)
        {
            byte[] bytes = Encoding.UTF8.GetBytes(text);
            // Size and hash are taken from the UTF-8 bytes, not from the characters, since a
            // download is checked against its bytes.
            return new() { Address = address, Label = "Guests", Size = bytes.Length, Hash = Convert.ToHexString(SHA256.HashData(bytes)) };
        }
    }

    [Fact]
    public void LevelsFarBehindAreClearedAwayUnlessAFriendIsThere()
    {
        UpdateServer();
        int[] levels = [1, 2, 3, 4, 5];
        foreach (int level in levels) Fetch(MetaLevelMapDictionary.LabelOf(level));
        var manager = game.Put(new AddressableAssetManager());
        (manager.PlayerLevel.Value, manager.MaxMetaCount.Value, manager.MetaLevelMapDictionary.LookCount) = (15, 30, 30);
        manager.MetaLevelMapDictionary.Elements.Clear();
        manager.FriendLevels.SetValue([2, 9]);
        manager.ClearLevelsCache();
        game.Advance(1);

        // A size of 0 means that the level is still here. The player is at 15: level 5, ten
        // behind, stays, while 4, eleven behind, goes. Level 2 is as far back but has a friend on
        // it.
        Assert.Equal([2, 5], levels.Where(level => content.GetDownloadSize(MetaLevelMapDictionary.LabelOf(level)) == 0));
    }

    /// <summary>
    /// Changes the server's drawings of the first five levels, as an update of the server would. Those that the
    /// game has brought along are then out of date.
    /// </summary>
    private void UpdateServer()
    {
        string shipped = game.Host.Options.ContentFolder;
        var levels = Enumerable.Range(1, 5).Select(level => Path.Combine(shipped, $"levels/Level000{level}/Core"));
        foreach (string drawing in levels.SelectMany(level => Directory.GetFiles(level, "*", SearchOption.AllDirectories)))
        {
            string newer = Path.Combine(newerContent.FullName, Path.GetRelativePath(shipped, drawing));
            Directory.CreateDirectory(Path.GetDirectoryName(newer)!);
            // One more line break changes size and hash but leaves the drawing valid and looking
            // the same.
            File.WriteAllText(newer, File.ReadAllText(drawing) + "\n");
        }
        game.Server.Api = new(new() { ClientAuthToken = InProcessServer.ClientAuthToken, ContentFolder = newerContent.FullName });
    }

    private ContentDownload Fetch(string label)
    {
        var download = content.Download(label);
        game.Advance(0.1);
        // A failed download is done too, so callers that care have to look at Error.
        Assert.True(download.IsDone);
        return download;
    }
}

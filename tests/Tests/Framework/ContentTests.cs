using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;

namespace Bistro.Tests.Framework;

public sealed class ContentTests : IDisposable
{
    private const string Backdrop = "levels/Level0001/Core/Core_Background.svg";

    private readonly ClientGame game = new();
    private readonly ContentStore content;

    public ContentTests() => content = game.Asset<ContentStore>("ContentStore");

    private string CacheFolder => Path.Combine(game.Host.Options.DataFolder, "content");
    private IEnumerable<string> FilesAsked => game.Server.Requests.Where(path => path.EndsWith(".svg"));

    public void Dispose() => game.Dispose();

    [Fact]
    public void ALabelIsFetchedOnceAndFoundByAddress()
    {
        Assert.Equal("", content.Find(Backdrop));
        var first = Fetch("Level0001");
        Assert.Equal(("", 1f), (first.Error, first.Progress));
        Assert.True(first.Size > 0);
        Assert.Contains("<svg", File.ReadAllText(content.Find(Backdrop)));

        Assert.Same(content.Download("Level0003"), content.Download("Level0003"));
        game.Advance(0.1);

        int asked = FilesAsked.Count();
        Assert.Equal(0, Fetch("Level0001").Size);
        Assert.Equal(asked, FilesAsked.Count());
    }

    [Fact]
    public void WithoutANetworkOnlyWhatIsHereCanBeHad()
    {
        Fetch("Level0001");
        game.Server.IsConnected = false;
        Assert.NotEqual("", Fetch("Level0003").Error);
        Assert.Equal("", Fetch("Level0001").Error);

        game.Server.IsConnected = true;
        Assert.Equal("", Fetch("Level0003").Error);
    }

    [Fact]
    public void ADamagedFileIsFetchedAgain()
    {
        Fetch("Level0001");
        File.WriteAllText(content.Find(Backdrop), "cut of");
        Assert.Equal("", content.Find(Backdrop));
        Fetch("Level0001");
        Assert.NotEqual("", content.Find(Backdrop));
    }

    [Fact]
    public void OnlyListedAddressesLeadToFiles()
    {
        Fetch("Level0001");
        Assert.Equal("", content.Find("../preferences.json"));
        Assert.All(Directory.GetFiles(CacheFolder), file => Assert.Matches(@"[0-9A-F]{32}\.svg$|index\.json$", file));
    }

    [Fact]
    public void TheLoadingScreenLearnsWhenTheLevelsArtIsHere()
    {
        var events = game.Hear("RequiredAddressablesDownloadCompleted", "PlayerMetaDownloadCompleted", "AddressableDownloadFailed");
        var manager = new AddressableAssetManager();
        game.Show<SceneObject>(manager);
        game.Advance(0.1);
        manager.PlayerLevel.Value = 3;
        game.Server.IsConnected = false;
        game.Raise("ResponseInitialConfig");
        game.Advance(0.1);
        Assert.Equal(["RequiredAddressablesDownloadCompleted", "AddressableDownloadFailed", "PlayerMetaDownloadCompleted"], events);

        events.Clear();
        game.Server.IsConnected = true;
        game.Raise("ResendLastAddressableRequest");
        game.Advance(0.1);
        Assert.Equal(["PlayerMetaDownloadCompleted"], events);
        Assert.Equal(100, manager.LoadingProgressAddressablesDownload.Value);
        Assert.Equal(3, game.Asset<CoreSpriteData>("CurrentCoreSpriteData").MetaIndex);
    }

    private ContentDownload Fetch(string label)
    {
        var download = content.Download(label);
        game.Advance(0.1);
        Assert.True(download.IsDone);
        return download;
    }
}

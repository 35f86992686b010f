using System.Net;
using System.Text;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using SkiaSharp;

namespace Bistro.Tests.Connection;

/// <summary>Tests the pictures that come from the web: each is fetched once and kept, and a broken one counts as missing.</summary>
public sealed class WebImageCacherTests : IDisposable
{
    private const string Url = "http://localhost/ana.png";

    private readonly TestGame game = new();
    private readonly PictureServer server = new();
    private readonly WebImageCacher cacher;
    private readonly List<string> loaded = [];

    public WebImageCacherTests()
    {
        game.Asset<ServerConnection>().Open(new GameSettings { ApiBaseUrl = "http://localhost", HttpHandler = server });
        cacher = game.Asset<WebImageCacher>();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void WhoWantsTheSamePictureSharesOneDownload()
    {
        cacher.Load(Url, "ana", loaded.Add);
        cacher.Load(Url, "ana", loaded.Add);
        Answer(PictureServer.Photograph);
        cacher.Load(Url, "ana", loaded.Add);

        Assert.Equal(1, server.Asked);
        Assert.Equal(3, loaded.Count(path => path.EndsWith("ana") && File.Exists(path)));
    }

    public static TheoryData<byte[]> NoPhotographs { get; } =
        new(Encoding.UTF8.GetBytes("<html>Please log in</html>"), PictureServer.Encode(width: 20_000));

    [Theory, MemberData(nameof(NoPhotographs))]
    public void WhatIsNoPhotographIsAskedForAgain(byte[] content)
    {
        cacher.Load(Url, "", loaded.Add);
        cacher.Load(Url, "", loaded.Add);
        Answer(content);
        Assert.Equal(["", ""], loaded);

        cacher.Load(Url, "", loaded.Add);
        Answer(PictureServer.Photograph);
        Assert.True(File.Exists(loaded[^1]));
    }

    [Fact]
    public void APictureThatIsFetchedAnewTakesThePlaceOfTheOldOneOnTheScreen()
    {
        var face = game.Show(new Picture { Size = GameHost.CanvasSize, Fit = PictureFit.Stretch });
        foreach (var color in new[] { SKColors.Red, SKColors.Blue })
        {
            cacher.ClearCacheWithFileName("ana");
            cacher.Load(Url, "ana", path => face.Source = path);
            Answer(PictureServer.Encode(width: 2, color));
            using var screen = game.Screenshot(width: 64);
            Assert.Equal(color, screen.GetPixel(32, 64));
        }
    }

    [Fact]
    public void ALoadTellsItsSteps_AndOneThatIsNotCachedIsFetchedAgain()
    {
        var face = game.Show(new Picture());
        var load = new WebImageLoad
        {
            IsCached = false, ErrorPlaceholder = "AvatarPlaceholder", Started = () => loaded.Add("started"),
            ProgressChanged = percent => loaded.Add($"{percent}"), Failed = loaded.Add, Ended = () => loaded.Add("ended"),
        };

        cacher.Load(Url, face, load);
        Answer(PictureServer.Photograph);
        Assert.True(File.Exists(face.Source) && face.Alpha is > 0 and < 1);

        cacher.Load(Url, face, load);
        Answer([]);
        Assert.Equal("AvatarPlaceholder", face.Source);
        Assert.Equal(["started", "100", "ended", "started", "What came is no picture", "ended"], loaded);
    }

    /// <summary>
    /// Names of picture files come from other players' profiles, so a bad one could point to a file outside
    /// the cache. That file must stay as it is.
    /// </summary>
    [Fact]
    public void NoNameLeadsOutOfTheFolder()
    {
        string preferences = Path.Combine(game.Host.Options.DataFolder, "preferences.json");
        File.WriteAllText(preferences, "{}");
        cacher.ClearCacheWithFileName("../preferences.json");
        Assert.True(File.Exists(preferences));

        cacher.Load(Url, "../preferences.json", loaded.Add);
        Answer(PictureServer.Photograph);
        Assert.Equal("{}", File.ReadAllText(preferences));
        Assert.True(File.Exists(loaded[0]));
    }

    private void Answer(byte[] content)
    {
        // Without a synchronization context, the download goes on at once, on this thread.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        server.Answer(content);
        SynchronizationContext.SetSynchronizationContext(context);
        game.Advance(0.1);
    }

    private sealed class PictureServer : HttpMessageHandler
    {
        private TaskCompletionSource<HttpResponseMessage> next = new();

        public static byte[] Photograph { get; } = Encode(width: 2);

        public int Asked { get; private set; }

        public void Answer(byte[] content)
        {
            var asked = next;
            next = new TaskCompletionSource<HttpResponseMessage>();
            asked.SetResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(content) });
        }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            Asked++;
            return next.Task;
        }

        public static byte[] Encode(int width, SKColor color = default)
        {
            using var photograph = new SKBitmap(width, 2);
            photograph.Erase(color);
            using var data = photograph.Encode(SKEncodedImageFormat.Png, 100);
            return data.ToArray();
        }
    }
}

using System.Net;
using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class PlayerPictureTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly PhotographServer server = new();
    private readonly PlayerPictures pictures;
    private readonly Picture row = new();
    private int endings;

    public PlayerPictureTests()
    {
        game.Asset<ServerConnection>().Open(new GameSettings { ApiBaseUrl = "http://localhost", HttpHandler = server });
        pictures = game.Asset<PlayerPictures>();
        pictures.CloudPPEndpoint.Value = "http://localhost/faces/";
    }

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("a:3", "Avatar3")]
    [InlineData("m:0:more", "Avatar0")]
    [InlineData("a:99", "AvatarPlaceholder")]
    [InlineData("a", "AvatarPlaceholder")]
    [InlineData("x:5", "AvatarPlaceholder")]
    [InlineData("", "AvatarPlaceholder")]
    public void EveryPlayerHasAFace(string player, string source)
    {
        pictures.SetSpriteToImage(row, player, () => endings++);
        Assert.Equal((source, 1), (row.Source, endings));
    }

    [Fact]
    public void ALatePhotographDoesNotReplaceTheNextPlayer()
    {
        pictures.SetSpriteToImage(row, "b:ana", () => endings++);
        pictures.SetSpriteToImage(row, "a:2", () => endings++);
        game.Advance(0.1);
        Assert.Equal(("Avatar2", 2), (row.Source, endings));

        pictures.SetSpriteToImage(row, "b:ana");
        game.Advance(0.1);
        Assert.EndsWith("ana", row.Source);
        Assert.Equal(["/faces/ana.jpg"], server.Asked);
    }

    private sealed class PhotographServer : HttpMessageHandler
    {
        public List<string> Asked { get; } = [];

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            Asked.Add(request.RequestUri!.AbsolutePath);
            using var photograph = new SkiaSharp.SKBitmap(2, 2);
            using var data = photograph.Encode(SkiaSharp.SKEncodedImageFormat.Png, 100);
            return Task.FromResult(new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(data.ToArray()) });
        }
    }
}

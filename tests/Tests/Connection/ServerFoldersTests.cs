using Bistro.Game;
using Bistro.Game.Connection;

namespace Bistro.Tests.Connection;

public sealed class ServerFoldersTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void EachServerHasOneFolderHoweverItsAddressIsWritten()
    {
        // As earlier versions have left them. The last one played on is taken over.
        Directory.CreateDirectory(Path.Combine(root, "localhost-5000"));
        string used = Directory.CreateDirectory(Path.Combine(root, "127.0.0.1-5000")).FullName;
        Directory.SetLastWriteTimeUtc(Path.Combine(root, "localhost-5000"), DateTime.UtcNow.AddDays(-1));

        Assert.Equal(used, Find("http://localhost:5000", "ann's"));
        Assert.Equal(used, Find("http://127.0.0.1:5000/", "ann's"));
        string other = Find("http://[::1]:5000", "bob's");
        Assert.NotEqual(used, other);
        Assert.Equal(used, Find("http://localhost:5000", "ann's"));
        Assert.Equal(other, Find("http://localhost:5000", "bob's"));
        Assert.NotEqual(Find("http://localhost:5000", "carl's"), other);
        Assert.DoesNotContain(Find("http://localhost:50001", "ann's"), new[] { used, other });
        Assert.DoesNotContain(Find("https://example.org:5000", "ann's"), new[] { used, other });
    }

    /// <summary>The question carries the key that the login needs, too.</summary>
    [Fact]
    public void AServerIsAskedForItsIdOnlyWhereTheGameWouldAlsoLogIn()
    {
        var asked = new Questions();
        GameSettings Settings(string address) => new() { ApiBaseUrl = address, ClientAuthToken = "key", HttpHandler = asked };
        Assert.Throws<InvalidSettingException>(() => ServerFolders.Find(root, Settings("http://example.org")));
        ServerFolders.Find(root, Settings("https://example.org/"));
        Assert.Equal(["https://example.org/api/v1/world"], asked.Addresses);
    }

    private string Find(string address, string? id) => ServerFolders.Find(root, new(address), id);

    private sealed class Questions : HttpMessageHandler
    {
        public List<string> Addresses { get; } = [];

        protected override HttpResponseMessage Send(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            Addresses.Add($"{request.RequestUri}");
            return new(System.Net.HttpStatusCode.NotFound);
        }

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(Send(request, cancellationToken));
    }
}

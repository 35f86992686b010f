using System.Net;
using System.Text;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// Brings the requests of a game to the server in the same program, without a network between them. All others go out by the inner handler.
/// The action runs on whichever thread is about to work out an answer.
/// </summary>
public sealed class DirectLine(GameApi api, Action beforeAnswer) : DelegatingHandler
{
    /// <summary>No server can have this port, so nobody else is ever meant.</summary>
    public const string Address = "http://localhost:0";

    private const string ContentPath = "/content/";

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
        request.RequestUri is { Port: 0, IsLoopback: true }
            ? Task.Run(() => Answer(request), cancel).WaitAsync(cancel)
            : base.SendAsync(request, cancel);

    /// <summary>A request as the server takes it.</summary>
    public static ApiRequest Read(HttpRequestMessage request)
    {
        using var body = new StreamReader(request.Content?.ReadAsStream() ?? Stream.Null);
        return new(request.Method.Method, request.RequestUri!.PathAndQuery, body.ReadToEnd())
        {
            AuthToken = Header("auth-token"), PlayerToken = Header("X-JWT-Token"), RequestId = Header("X-Request-Id"),
        };

        string? Header(string name) => request.Headers.TryGetValues(name, out var values) ? values.First() : null;
    }

    /// <summary>Its answer as the game takes it.</summary>
    public static HttpResponseMessage Write(ApiReply reply) =>
        new((HttpStatusCode)reply.Status) { Content = new StringContent(reply.Body, Encoding.UTF8, "application/json") };

    /// <summary>A file that the game downloads, or the list of all of them.</summary>
    public static HttpResponseMessage Write(ContentFiles content, string address)
    {
        if (address == "index.json") return Write(new ApiReply(200, WireJson.WriteAnswer(content.Index())));
        return content.Find(Uri.UnescapeDataString(address)) is { } file
            ? new() { Content = new ByteArrayContent(File.ReadAllBytes(file)) }
            : new(HttpStatusCode.NotFound);
    }

    private HttpResponseMessage Answer(HttpRequestMessage request)
    {
        beforeAnswer();
        string path = request.RequestUri!.AbsolutePath;
        return path.StartsWith(ContentPath, StringComparison.Ordinal)
            ? Write(api.Content, path[ContentPath.Length..])
            : Write(api.Answer(Read(request)));
    }
}

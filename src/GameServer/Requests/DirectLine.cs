using System.Net;
using System.Text;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// Gives the requests of the game to a server in the same program, without a network. Requests to other addresses are sent as usual.
/// "beforeAnswer" is called on each thread that works out an answer.
/// </summary>
public sealed class DirectLine(GameApi api, Action beforeAnswer) : DelegatingHandler
{
    /// <summary>The address of the server in this program. No real server can have port 0.</summary>
    public const string Address = "http://localhost:0";

    private const string ContentPath = "/content/";

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
        request.RequestUri is { Port: 0, IsLoopback: true }
            ? Task.Run(() => Answer(request), cancel).WaitAsync(cancel)
            : base.SendAsync(request, cancel);

    /// <summary>Converts the game's request into the form that the server uses.</summary>
    public static ApiRequest Read(HttpRequestMessage request)
    {
        using var body = new StreamReader(request.Content?.ReadAsStream() ?? Stream.Null);
        return new(request.Method.Method, request.RequestUri!.PathAndQuery, body.ReadToEnd())
        {
            AuthToken = Header("auth-token"), PlayerToken = Header("X-JWT-Token"), RequestId = Header("X-Request-Id"),
        };

        string? Header(string name) => request.Headers.TryGetValues(name, out var values) ? values.First() : null;
    }

    /// <summary>Converts the server's reply into the form that the game uses.</summary>
    public static HttpResponseMessage Write(ApiReply reply) =>
        new((HttpStatusCode)reply.Status) { Content = new StringContent(reply.Body, Encoding.UTF8, "application/json") };

    /// <summary>The answer for a file that the game downloads, or for the index of all files.</summary>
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

using System.Text.RegularExpressions;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests;

/// <summary>
/// Answers the game's requests by the rules of the local server, without a network. A reply that is to come late is handed over when the
/// game's clock has reached that time.
/// </summary>
public sealed class InProcessServer(TimeProvider clock, Scenario? scenario = null, string? dataFolder = null) : HttpMessageHandler
{
    public const string BaseUrl = "http://localhost";
    public const string ClientAuthToken = "test-client", DeveloperToken = "test-developer";

    private readonly List<(DateTimeOffset Due, Action Deliver)> onTheirWay = [];
    private string playerId = "";

    /// <summary>The server's rules with their data. A test that replaces them imitates another server at the same address.</summary>
    public GameApi Api { get; set; } = new(new GameServerOptions
    {
        ClientAuthToken = ClientAuthToken,
        ImpersonationAuthToken = DeveloperToken,
        ContentFolder = Path.Combine(AppContext.BaseDirectory, "content"),
        DataFolder = dataFolder,
        Clock = clock,
        Seed = 1,
        Scenario = scenario ?? new(),
    });

    public InProcessChat Chat => field ??= new(this, clock);

    /// <summary>Whether the connection works. If not, every request fails as if the cable were pulled.</summary>
    public bool IsConnected { get; set; } = true;

    /// <summary>Whether the part of the server that hands out pictures and other content can be reached.</summary>
    public bool HasContent { get; set; } = true;

    /// <summary>
    /// Chooses files that the game must go without: the server has newer ones, which can't be downloaded. The game learns of that when it
    /// starts.
    /// </summary>
    public Predicate<string> IsLost { get; set; } = static _ => false;

    /// <summary>
    /// Can answer a request in place of the server's rules, for tests that need a certain answer. Gets the path of the request, and returns
    /// null to leave it to the rules.
    /// </summary>
    public Func<string, ApiReply?> Script { get; set; } = static _ => null;

    /// <summary>Gets the path and the text of each reply, and returns what the game will receive in its place.</summary>
    public Func<string, string, string> Tamper { get; set; } = static (_, body) => body;

    /// <summary>The paths of all requests so far, without the server's address and the player's id.</summary>
    public List<string> Requests { get; } = [];

    /// <summary>The text that was sent with the latest request to each path.</summary>
    public Dictionary<string, string> LastBodies { get; } = [];

    /// <summary>
    /// Reads or changes what is saved of the player who logged in last. The game learns of a change
    /// when it next asks for the player's state.
    /// </summary>
    public T Act<T>(Func<Turn, T> action) => Api.Act(playerId, action);

    public void Act(Action<Turn> action) => Api.Act(playerId, action);

    /// <summary>Hands over the replies that are due. The game has dealt with them when this returns.</summary>
    public void Deliver()
    {
        Chat.Tick();
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        try
        {
            foreach (var reply in onTheirWay.Where(reply => reply.Due <= clock.GetUtcNow()).ToArray())
            {
                onTheirWay.Remove(reply);
                reply.Deliver();
            }
        }
        finally
        {
            SynchronizationContext.SetSynchronizationContext(context);
        }
    }

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
    {
        string path = request.RequestUri!.AbsolutePath;
        Requests.Add(path.Split('/', path.Contains("/players/") ? 6 : 4)[^1]);
        if (!IsConnected) throw new HttpRequestException("The cable is pulled");
        if (path.StartsWith("/content/", StringComparison.Ordinal))
        {
            if (Script(path[1..]) is { } scripted) return Task.FromResult(DirectLine.Write(scripted));
            string address = path["/content/".Length..];
            if (!HasContent || IsLost(address)) throw new HttpRequestException("No content today");
            if (address != "index.json") return Task.FromResult(DirectLine.Write(Api.Content, address));
            var index = Api.Content.Index();
            foreach (var file in index.Files.Where(file => IsLost(file.Address))) file.Hash = "changed";
            return Task.FromResult(DirectLine.Write(new ApiReply(200, WireJson.Write(index))));
        }

        var asked = DirectLine.Read(request);
        LastBodies[Requests[^1]] = asked.Body;
        var reply = Script(Requests[^1]) ?? Api.Answer(asked);
        reply = reply with { Body = Tamper(Requests[^1], reply.Body) };
        if (path.Contains("/login/") && reply.Status == 200) NotePlayer(reply);
        if (reply.IsCut && reply.DelaySeconds <= 0) throw new HttpRequestException("The reply broke off");
        if (reply.DelaySeconds <= 0) return Task.FromResult(DirectLine.Write(reply));
        var late = new TaskCompletionSource<HttpResponseMessage>();
        onTheirWay.Add((clock.GetUtcNow().AddSeconds(reply.DelaySeconds), () => late.TrySetResult(DirectLine.Write(reply))));
        cancellation.Register(() => late.TrySetCanceled(cancellation));
        return late.Task;
    }

    protected override void Dispose(bool disposing)
    {
        Api.Dispose();
        base.Dispose(disposing);
    }

    /// <summary>
    /// Remembers the id of the player who has logged in. A reply without an id changes nothing, since
    /// a test may have replaced it by anything.
    /// </summary>
    private void NotePlayer(ApiReply login) =>
        playerId = Regex.Match(login.Body, "\"id\":\"(\\w+)\"") is { Success: true } id ? id.Groups[1].Value : playerId;
}

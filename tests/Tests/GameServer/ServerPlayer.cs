using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

/// <summary>Runs a game server without a network, with a guest who is logged in to it.</summary>
internal sealed class ServerPlayer : IDisposable
{
    public const string AuthToken = "test-token";

    private readonly string device;

    /// <summary>Starts the server and logs the guest in. Only the events that the scenario names will run.</summary>
    public ServerPlayer(Scenario? scenario = null, string? dataFolder = null, string device = "device", Rulebook? rules = null,
        bool isShared = false)
    {
        Api = new(new()
        {
            ClientAuthToken = AuthToken,
            ImpersonationAuthToken = "developer",
            DataFolder = dataFolder,
            Seed = 1,
            Clock = Clock,
            Scenario = scenario ?? new(),
            Rules = rules ?? Rulebook.OfTheGame,
            IsShared = isShared,
        });
        this.device = device;
        LogInAgain();
    }

    public GameApi Api { get; }
    public LoginResponse Login { get; set; } = null!;
    public SteppedClock Clock { get; } = new();

    /// <summary>Logs the player in anew, for instance when a test has let a month pass, after which the old login has expired.</summary>
    public void LogInAgain() => Login = LogIn("login/guest", 2, new GuestLoginRequest { DeviceId = device });

    public LoginResponse LogIn(string path, int version, LoginRequest request) =>
        WireJson.Read<LoginResponse>(Before(path, version, WireJson.Write<object>(request)).Body);

    public ApiReply Before(string path, int version, string body, string token = AuthToken) =>
        Api.Answer(new("POST", $"/api/v{version}/{path}", body) { AuthToken = token });

    public ApiReply Send(string method, string path, int version, string body = "", string? requestId = null) =>
        Api.Answer(new(method, $"/api/v{version}/players/{Login.Player!.Id}/{path}", body)
        {
            PlayerToken = Login.Token,
            RequestId = requestId,
        });

    public TReply Get<TReply>(string path, int version) => Reply<TReply>(Send("GET", path, version));

    public TReply Post<TReply>(string path, int version, object body, string? requestId = null) =>
        Reply<TReply>(Send("POST", path, version, WireJson.Write(body), requestId));

    public StateDto State => Get<StateDto>("state", 2);

    /// <summary>Reads or changes what is saved of the player, as a rule of the server can.</summary>
    public T Act<T>(Func<Turn, T> action) => Api.Act(Login.Player!.Id!, action);

    public void Act(Action<Turn> action) => Api.Act(Login.Player!.Id!, action);

    public void Dispose() => Api.Dispose();

    private static TReply Reply<TReply>(ApiReply reply)
    {
        Assert.Equal(200, reply.Status);
        return WireJson.Read<TReply>(reply.Body);
    }
}

/// <summary>A clock that stands still until a test moves it.</summary>
internal sealed class SteppedClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2030, 1, 1, 12, 0, 0, TimeSpan.Zero);

    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => Now;
}

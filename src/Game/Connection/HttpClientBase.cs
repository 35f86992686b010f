using System.Net;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

/// <summary>
/// The base of all classes that send requests to the server. A request without an answer is kept and sent again. If the server refuses a
/// request, it is tried three times.
/// </summary>
public abstract class HttpClientBase : Component
{
    private const int LastRetry = 2, LongestSegment = 1000;
    private const float RetryDelay = 2, ResendDelay = 0.2f;
    private static readonly TimeSpan ShortestLogin = TimeSpan.FromHours(1);

    public StringVariable PlayerId = null!, Jwt = null!;
    public BaseRequestList BaseRequestList = null!;
    public ServerConnection ServerConnection = null!;
    public LockStateController LockStateController = null!;
    public SceneLoader SceneLoader = null!;
    public GameEvent FailedToSendLastRequest = null!;
    public NetworkAnalytics NetworkAnalytics = null!;

    public bool IsJwtAndPlayerIdAvailable => PlayerId.Value != "" && Jwt.Value != "";

    public void SendGetRequest(
        string apiPath, int apiVersion, bool isSequential, Action<ServerReply> callback, bool isDispensable = false) =>
        Send(RequestType.GetRequest, RequestAuthType.Jwt, apiPath, apiVersion, null, isSequential, callback, isDispensable: isDispensable);

    public void SendPostRequest(string apiPath, int apiVersion, string? bodyJson, bool isSequential, Action<ServerReply> callback) =>
        Send(RequestType.PostRequest, RequestAuthType.Jwt, apiPath, apiVersion, bodyJson, isSequential, callback);

    public void SendPostRequest(PostRequestRecord request) =>
        SendPostRequest(request.ApiPath, request.ApiVersion, request.Body, request.IsSequential, request.ResponseCallback);

    public void SendGetRequestWithCustomAuth(
        string apiPath, int apiVersion, bool isSequential, Action<ServerReply> callback, string authType, string authToken) =>
        Send(RequestType.GetRequest, RequestAuthType.Custom, apiPath, apiVersion, null, isSequential, callback, (authType, authToken));

    public void SendGetRequestToAuth(string apiPath, int apiVersion, bool isSequential, Action<ServerReply> callback) =>
        Send(RequestType.GetRequest, RequestAuthType.Token, apiPath, apiVersion, null, isSequential, callback);

    /// <summary>Sends a request for which no player must be logged in.</summary>
    public void SendPostRequestToAuth(string apiPath, int apiVersion, string? bodyJson, bool isSequential, Action<ServerReply> callback) =>
        Send(RequestType.PostRequest, RequestAuthType.Token, apiPath, apiVersion, bodyJson, isSequential, callback);

    /// <summary>
    /// Makes one part of a path from a text that comes from outside. Null if the text would change the path, or is too long for a name.
    /// </summary>
    protected static string? PathSegment(string text) =>
        text is not ("" or "." or "..") && Uri.EscapeDataString(text) is { Length: <= LongestSegment } segment ? segment : null;

    protected void UpdateJwtAndPlayerId(string jwt, string playerId)
    {
        (Jwt.Value, PlayerId.Value) = (jwt, playerId);
        ServerConnection.LoggedInAt = Game.Time.Calendar.GetUtcNow();
    }

    /// <summary>
    /// Reads a reply without which the game can't start, in the background as it is long. If it makes no sense, an error screen lets the
    /// player restart.
    /// </summary>
    protected void TakeEssential<T>(ServerReply reply, Action<T> take) =>
        this.RunBeside(reply.Read<T>, message => TakeEssentialStep(() => take(message)), failed: SceneLoader.LoadTechnicalProblem);

    /// <summary>Runs a step of reading a reply that the game needs to start. If it fails, the player can restart the game.</summary>
    protected void TakeEssentialStep(Action step)
    {
        try
        {
            step();
        }
        catch
        {
            SceneLoader.LoadTechnicalProblem();
            throw;
        }
    }

    /// <summary>A callback that raises "response" after "take", even if the reply makes no sense, as a screen waits for it.</summary>
    protected static Action<ServerReply> ThenRaise(Action<ServerReply> take, GameEvent response) => Finally(take, response.Raise);

    protected static Action<ServerReply> ThenRaise<T>(Action<T> take, GameEvent response) => ThenRaise(Reading(take), response);

    /// <summary>Locks the game, and returns a callback that first reads the reply, then unlocks the game and raises "response".</summary>
    protected Action<ServerReply> LockUntilTaken(LockTypes type, Action<ServerReply> take, GameEvent response, bool showsCircle = false)
    {
        LockStateController.Lock(this, type, requestWaitingCircle: showsCircle);
        return ThenRaise(Finally(take, () => LockStateController.Unlock(this, type)), response);
    }

    protected Action<ServerReply> LockUntilTaken<T>(LockTypes type, Action<T> take, GameEvent response, bool showsCircle = false) =>
        LockUntilTaken(type, Reading(take), response, showsCircle);

    /// <summary>
    /// Locks the game, and returns a callback that unlocks it before it reads the reply. Use this if what "take" starts needs the game to
    /// be free. "response" may be null.
    /// </summary>
    protected Action<ServerReply> LockUntilReply(
        LockTypes type, Action<ServerReply> take, GameEvent? response = null, bool showsCircle = false)
    {
        LockStateController.Lock(this, type, requestWaitingCircle: showsCircle);
        return Finally(reply =>
        {
            LockStateController.Unlock(this, type);
            take(reply);
        }, () => response?.Raise());
    }

    protected Action<ServerReply> LockUntilReply<T>(
        LockTypes type, Action<T> take, GameEvent? response = null, bool showsCircle = false) =>
        LockUntilReply(type, Reading(take), response, showsCircle);

    /// <summary>Sends the requests again that wait until the player wants to try again.</summary>
    protected void SendStoredSequentialRequest()
    {
        if (BaseRequestList.SequentialRequestList.Count > 1) Log.Write("WARN: SequentialRequest has more than 1 request waiting", "JSON");
        StartRoutine(Resend(BaseRequestList.SequentialRequestList));
    }

    private void SendStoredAsyncRequests() => StartRoutine(Resend(BaseRequestList.AsyncRequestList));

    private static Action<ServerReply> Reading<T>(Action<T> take) => reply => take(reply.Read<T>());

    private static Action<ServerReply> Finally(Action<ServerReply> take, Action end) => reply =>
    {
        try
        {
            take(reply);
        }
        finally
        {
            end();
        }
    };

    private void Send(
        RequestType type, RequestAuthType authType, string path, int version, string? body, bool isSequential,
        Action<ServerReply> callback, (string, string) customHeader = default, bool isDispensable = false) =>
        Send(new BaseRequest
        {
            Type = type,
            AuthType = authType,
            ApiPath = path,
            ApiVersion = version,
            BodyJson = body,
            CustomHeader = customHeader,
            IsSequential = isSequential,
            IsDispensable = isDispensable,
            Callback = callback,
            Owner = this,
            PlayerId = PlayerId.Value,
        });

    private void Send(BaseRequest request) => StartRoutine(SendRequest(request, retryCount: 0));

    private IEnumerator<Wait> SendRequest(BaseRequest request, int retryCount)
    {
        if (!ServerConnection.IsInternetReachable)
        {
            StoreSequentialAndAsyncRequests(request, ServerCallEnd.Error);
            NetworkAnalytics.WebNoConnection(AddressOf(request), BodyOf(request));
            yield break;
        }
        var call = ServerConnection.Send(request, PlayerId.Value, Jwt.Value);
        foreach (var wait in call.WaitForEnd()) yield return wait;
        var (end, reply, error) = call.Result;
        if (end != ServerCallEnd.Reply)
        {
            StoreSequentialAndAsyncRequests(request, end);
            ReportLoss(request, end, error);
        }
        else if (reply is { IsSuccess: true, IsWebPage: false })
        {
            LogSuccess(request, reply);
            Answer(request, reply);

            // After a restart, only the login shows for which player the requests were.
            if (IsJwtAndPlayerIdAvailable) SendStoredAsyncRequests();
        }
        else if (!EndsWithRefusal(request, reply, retryCount))
        {
            yield return Wait.RealSeconds(RetryDelay);
            StartRoutine(SendRequest(request, retryCount + 1));
        }
    }

    /// <summary>Handles a request that the server has refused. Returns false if the request should be sent again.</summary>
    private bool EndsWithRefusal(BaseRequest request, ServerReply reply, int retryCount)
    {
        var status = (HttpStatusCode)reply.StatusCode;
        Log.Write($"Request URI: {request.ApiPath} - Response Status Code: {(int)status}, Error Message: {status}", "WebUtil");
        NetworkAnalytics.WebFail(statusCode: 4, AddressOf(request), BodyOf(request));
        SceneLoader.IsDiskFull = status == HttpStatusCode.InsufficientStorage;
        SceneLoader.IsPasswordWrong = status == HttpStatusCode.Unauthorized && request.AuthType == RequestAuthType.Token && !reply.IsWebPage;
        // Another program doesn't know what it is asked. With these errors, the game's server is there but in trouble.
        if (status is >= HttpStatusCode.InternalServerError and not HttpStatusCode.NotImplemented) ServerConnection.HasAnswered = true;
        if (request.IsLogin) Answer(request, reply);
        else if (status == HttpStatusCode.Unauthorized && HasLoginEnded(request)) SceneLoader.LogInAgain();
        else if (retryCount < LastRetry) return false;
        else if (request.IsDispensable) Answer(request, reply);
        else SceneLoader.LoadTechnicalProblem();
        return true;
    }

    /// <summary>Whether the refusal means that the player's login has expired. A new login can't have expired yet.</summary>
    private bool HasLoginEnded(BaseRequest request) => request.AuthType == RequestAuthType.Jwt
        && Game.Time.Calendar.GetUtcNow() - ServerConnection.LoggedInAt > ShortestLogin;

    /// <summary>
    /// Calls the request's callback. If the reply makes no sense, the error is reported, the game is unlocked, and the player's state is
    /// requested, as the server may have changed it.
    /// </summary>
    private void Answer(BaseRequest request, ServerReply reply)
    {
        if (request.Owner.IsDestroyed) return;
        try
        {
            request.Callback(reply);
        }
        catch (Exception exception)
        {
            Game.Report(exception);
            LockStateController.Unlock(request.Owner);
            if (request is { AuthType: RequestAuthType.Jwt, ApiPath: not ("state" or "init") })
                Game.Assets.Get<GameEvent>("RequestPlayerState").Raise();
        }
    }

    private void StoreSequentialAndAsyncRequests(BaseRequest request, ServerCallEnd loss)
    {
        if (!request.IsSequential)
        {
            BaseRequestList.AsyncRequestList.Enqueue(request);
            if (!request.IsRepeated) Invoke(SendStoredAsyncRequests, ResendDelay);
            request.IsRepeated = true;
            return;
        }
        BaseRequestList.SequentialRequestList.Enqueue(request);
        BaseRequestList.LastLoss = loss;
        FailedToSendLastRequest.Raise();
    }

    /// <summary>Sends all requests that wait in the queue, the oldest first. Those that get lost again wait for the next time.</summary>
    private IEnumerator<Wait> Resend(Queue<BaseRequest> waiting)
    {
        for (int count = waiting.Count; count > 0 && waiting.TryDequeue(out var request); count--)
        {
            if (RetryRequest(request)) yield return Wait.Seconds(ResendDelay);
        }
    }

    /// <summary>Sends a request again, unless it was for another player or for a developer.</summary>
    private bool RetryRequest(BaseRequest request)
    {
        bool isStillWanted = request.AuthType switch
        {
            RequestAuthType.Jwt => request.PlayerId == PlayerId.Value,
            RequestAuthType.Token => true,
            _ => false,
        };
        if (isStillWanted) Send(request);
        return isStillWanted;
    }

    private static void LogSuccess(BaseRequest request, ServerReply reply)
    {
        if (Log.Sink == null) return;
        string content = request.IsSecret ? "" : $"\nRequest: {request.BodyJson}\nResponse: {reply.Text}";
        Log.Write($"Request Success Status: {reply.StatusCode}\nURI: {request.ApiPath}{content}", "WebUtil");
    }

    private void ReportLoss(BaseRequest request, ServerCallEnd end, string error)
    {
        Log.Write($"Error occured: {end} - {error}", "JSON");
        var (uri, body) = (AddressOf(request), BodyOf(request));
        switch (end)
        {
            case ServerCallEnd.Timeout: NetworkAnalytics.WebTimeout(statusCode: 2, uri, body); break;
            case ServerCallEnd.ConnectionTimeout: NetworkAnalytics.WebConnectionTimeout(statusCode: 3, uri, body); break;
            default: NetworkAnalytics.WebError(statusCode: 1, uri, error, body); break;
        }
    }

    private string AddressOf(BaseRequest request) => ServerConnection.AddressOf(request, PlayerId.Value);

    private static string? BodyOf(BaseRequest request) => request.IsSecret ? null : request.BodyJson;
}

using System.Net;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Connection;

/// <summary>
/// Base of every server manager: sends a feature's requests and decides what follows when one fails.
/// Without an answer the request is kept and sent again; an answer that says no is asked for three times.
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

    /// <summary>For calls made before a player is logged in.</summary>
    public void SendPostRequestToAuth(string apiPath, int apiVersion, string? bodyJson, bool isSequential, Action<ServerReply> callback) =>
        Send(RequestType.PostRequest, RequestAuthType.Token, apiPath, apiVersion, bodyJson, isSequential, callback);

    /// <summary>
    /// Text from outside as one part of a path. Null for what would lead to another path, however it is written, and for what is too long
    /// to be anything's name: a server refuses the whole address.
    /// </summary>
    protected static string? PathSegment(string text) =>
        text is not ("" or "." or "..") && Uri.EscapeDataString(text) is { Length: <= LongestSegment } segment ? segment : null;

    protected void UpdateJwtAndPlayerId(string jwt, string playerId)
    {
        (Jwt.Value, PlayerId.Value) = (jwt, playerId);
        ServerConnection.LoggedInAt = Game.Time.Calendar.GetUtcNow();
    }

    /// <summary>
    /// Takes a reply without which the game can't start. It is long, so it is read beside the game.
    /// After one that makes no sense, the player can only load it again.
    /// </summary>
    protected void TakeEssential<T>(ServerReply reply, Action<T> take) =>
        this.RunBeside(reply.Read<T>, message => TakeEssentialStep(() => take(message)), failed: SceneLoader.LoadTechnicalProblem);

    /// <summary>For what such a reply leads to later, as when the player is asked first.</summary>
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

    /// <summary>A callback for a reply that a screen waits for: the response is raised even when the reply makes no sense.</summary>
    protected static Action<ServerReply> ThenRaise(Action<ServerReply> take, GameEvent response) => Finally(take, response.Raise);

    protected static Action<ServerReply> ThenRaise<T>(Action<T> take, GameEvent response) => ThenRaise(Reading(take), response);

    /// <summary>The same for a request that locks the game: from now until the reply has been taken.</summary>
    protected Action<ServerReply> LockUntilTaken(LockTypes type, Action<ServerReply> take, GameEvent response, bool showsCircle = false)
    {
        LockStateController.Lock(this, type, requestWaitingCircle: showsCircle);
        return ThenRaise(Finally(take, () => LockStateController.Unlock(this, type)), response);
    }

    protected Action<ServerReply> LockUntilTaken<T>(LockTypes type, Action<T> take, GameEvent response, bool showsCircle = false) =>
        LockUntilTaken(type, Reading(take), response, showsCircle);

    /// <summary>
    /// Lets go as soon as the reply is here, so that what taking it sets off finds the game free.
    /// Without a response event, the one who takes the reply says whether there is something to tell.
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

    /// <summary>Sends the requests again that wait for the player's word.</summary>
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
        else if (reply.IsSuccess)
        {
            LogSuccess(request, reply);
            Answer(request, reply);

            // After a restart it takes the login to know whose requests these are.
            if (IsJwtAndPlayerIdAvailable) SendStoredAsyncRequests();
        }
        else if (!EndsWithRefusal(request, reply, retryCount))
        {
            yield return Wait.RealSeconds(RetryDelay);
            StartRoutine(SendRequest(request, retryCount + 1));
        }
    }

    /// <summary>False if the request is worth another try.</summary>
    private bool EndsWithRefusal(BaseRequest request, ServerReply reply, int retryCount)
    {
        var status = (HttpStatusCode)reply.StatusCode;
        Log.Write($"Request URI: {request.ApiPath} - Response Status Code: {(int)status}, Error Message: {status}", "WebUtil");
        NetworkAnalytics.WebFail(statusCode: 4, AddressOf(request), BodyOf(request));
        SceneLoader.IsDiskFull = status == HttpStatusCode.InsufficientStorage;
        SceneLoader.IsPasswordWrong = status == HttpStatusCode.Unauthorized && request.AuthType == RequestAuthType.Token;
        if (request.IsLogin) Answer(request, reply);
        else if (status == HttpStatusCode.Unauthorized && HasLoginEnded(request)) SceneLoader.LogInAgain();
        else if (retryCount < LastRetry) return false;
        else if (request.IsDispensable) Answer(request, reply);
        else SceneLoader.LoadTechnicalProblem();
        return true;
    }

    /// <summary>A new token that is refused is another trouble, and a newer one wouldn't help.</summary>
    private bool HasLoginEnded(BaseRequest request) => request.AuthType == RequestAuthType.Jwt
        && Game.Time.Calendar.GetUtcNow() - ServerConnection.LoggedInAt > ShortestLogin;

    /// <summary>
    /// A reply that makes no sense is reported, and who waited for it must not keep the player locked out.
    /// The server has done its work all the same, so the player's state is asked for.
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

    /// <summary>Sends what waits now, oldest first. What gets lost again waits for the next time.</summary>
    private IEnumerator<Wait> Resend(Queue<BaseRequest> waiting)
    {
        for (int count = waiting.Count; count > 0 && waiting.TryDequeue(out var request); count--)
        {
            if (RetryRequest(request)) yield return Wait.Seconds(ResendDelay);
        }
    }

    /// <summary>One of a player who has left isn't sent for the next, and a developer's token isn't used again.</summary>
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

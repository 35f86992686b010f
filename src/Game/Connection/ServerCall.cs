using System.Text.Json;
using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>How a request ended.</summary>
public enum ServerCallEnd
{
    Reply,
    Error,
    Timeout,
    ConnectionTimeout,

    /// <summary>Nobody has heard it: the server can't prove who it is.</summary>
    Distrust,

    /// <summary>The network lets nobody out without a name and a password, which the game doesn't know.</summary>
    ProxyRefusal,
}

public readonly record struct ServerCallResult(ServerCallEnd End, ServerReply Reply, string Error = "")
{
    /// <summary>Null without an answer, and for one that refuses or makes no sense.</summary>
    public T? ReadOrNull<T>() where T : class
    {
        try { return End == ServerCallEnd.Reply && Reply.IsSuccess ? Reply.Read<T>() : null; }
        catch (JsonException) { return null; }
    }
}

/// <summary>
/// A request on its way. When the answer to one that somebody waits for gets lost, it goes out again before he hears of it. By its id the
/// server knows that the work is done.
/// </summary>
public sealed class ServerCall(Func<Task<ServerCallResult>> send, bool isAwaited = true)
{
    private static readonly float[] PausesBeforeRepeats = [0.1f, 1, 2.5f];

    private Task<ServerCallResult> task = send();

    public ServerCallResult Result => task.Result;

    /// <summary>Who has waited for a time-out has waited long enough.</summary>
    public IEnumerable<Wait> WaitForEnd()
    {
        yield return Wait.Until(() => task.IsCompleted);
        foreach (float pause in PausesBeforeRepeats)
        {
            if (!isAwaited || Result.End != ServerCallEnd.Error) yield break;
            yield return Wait.RealSeconds(pause);
            task = send();
            yield return Wait.Until(() => task.IsCompleted);
        }
    }
}

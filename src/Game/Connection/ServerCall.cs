using System.Text.Json;
using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>How a request has ended.</summary>
public enum ServerCallEnd
{
    Reply,
    Error,
    Timeout,
    ConnectionTimeout,

    /// <summary>The server couldn't prove who it is, so nothing was sent to it.</summary>
    Distrust,

    /// <summary>The network requires a name and a password for its proxy, which the game doesn't know.</summary>
    ProxyRefusal,
}

public readonly record struct ServerCallResult(ServerCallEnd End, ServerReply Reply, string Error = "")
{
    /// <summary>Reads the reply. Null if there was none, if the server has refused, or if the reply makes no sense.</summary>
    public T? ReadOrNull<T>() where T : class
    {
        try { return End == ServerCallEnd.Reply && Reply.IsSuccess ? Reply.Read<T>() : null; }
        catch (JsonException) { return null; }
    }
}

/// <summary>
/// A request that is on its way. If its answer gets lost and somebody waits for it, it is sent again, with the same id, so that the server
/// does the work only once.
/// </summary>
public sealed class ServerCall(Func<Task<ServerCallResult>> send, bool isAwaited = true)
{
    private static readonly float[] PausesBeforeRepeats = [0.1f, 1, 2.5f];

    private Task<ServerCallResult> task = send();

    public ServerCallResult Result => task.Result;

    /// <summary>Waits for the answer, and repeats a request that got lost. After a time-out, the request isn't repeated.</summary>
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

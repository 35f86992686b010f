using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>Requests that got no answer and wait to be sent again. The list survives a restart of the game.</summary>
[Lasting]
public sealed class BaseRequestList : Asset
{
    /// <summary>Requests that wait until the player wants to try again.</summary>
    public Queue<BaseRequest> SequentialRequestList { get; } = new();

    /// <summary>Why the last request in SequentialRequestList got no answer.</summary>
    public ServerCallEnd LastLoss { get; set; }

    /// <summary>Requests that are sent again after the next successful one.</summary>
    public Queue<BaseRequest> AsyncRequestList { get; } = new();
}

using Bistro.Engine;

namespace Bistro.Game.Connection;

/// <summary>Requests that got no answer and wait to be sent again. They live as long as the program runs.</summary>
[Lasting]
public sealed class BaseRequestList : Asset
{
    /// <summary>Wait until the player asks for another try.</summary>
    public Queue<BaseRequest> SequentialRequestList { get; } = new();

    /// <summary>Why the last of them waits.</summary>
    public ServerCallEnd LastLoss { get; set; }

    /// <summary>Go out again after the next successful request.</summary>
    public Queue<BaseRequest> AsyncRequestList { get; } = new();
}

using Bistro.Engine;

namespace Bistro.Game.Connection;

/// Requests that got no answer and wait to be sent again. They live as long as the program runs.
[Lasting]
public sealed class BaseRequestList : Asset
{
    /// Wait until the player asks for another try.
    public Queue<BaseRequest> SequentialRequestList { get; } = new();

    /// Go out again after the next successful request.
    public Queue<BaseRequest> AsyncRequestList { get; } = new();
}

using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.Platform;

/// <summary>
/// Stands in for the people who would get an invitation: it tells our game server of every link made, so that a simulated
/// newcomer can follow it. Another server knows no such request, and gets none.
/// </summary>
public sealed class InviteLinkReporter : HttpClientBase
{
    [Hears("FriendInviteLinkCreated")]
    public void ReportLink()
    {
        if (!ServerConnection.IsServerOurs) return;
        ServerConnection.Send(new BaseRequest
        {
            Type = RequestType.PostRequest, AuthType = RequestAuthType.Jwt, ApiPath = "invite-link", ApiVersion = 1, IsSequential = false,
            Callback = static _ => { }, Owner = this, PlayerId = PlayerId.Value,
        }, PlayerId.Value, Jwt.Value);
    }
}

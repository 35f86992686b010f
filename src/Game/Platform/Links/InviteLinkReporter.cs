using Bistro.Engine;
using Bistro.Game.Connection;

namespace Bistro.Game.Platform;

/// <summary>
/// Stands in for the people who would get an invitation. It reports every link to our own game server, so that a simulated newcomer can
/// follow it. Other servers don't know this request, and don't get it.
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

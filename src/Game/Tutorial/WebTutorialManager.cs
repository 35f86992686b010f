using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>Tells the server that the first play is over. Its answer is the first state that counts again.</summary>
public sealed class WebTutorialManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public StringVariable ReferrerId = null!;
    public BoolVariable IsReferrerReceived = null!;
    public GameEvent ResponseTutorialDone = null!;

    [Hears("RequestTutorialDone")]
    public void RequestTutorialDone()
    {
        bool isInvited = IsReferrerReceived.Value;
        var request = new TutorialDoneRequest { IsNewPlayer = isInvited, ReferrerId = isInvited ? ReferrerId.Value : null };
        SendPostRequest("tutorial/done", 4, WireJson.Write(request), isSequential: true,
            ThenRaise(TutorialDoneResponseHandler, ResponseTutorialDone));
    }

    /// <summary>After a reply that can't be read the state is asked for anew, and the game goes on.</summary>
    private void TutorialDoneResponseHandler(ServerReply reply)
    {
        PlayerStateHandler.IgnoresStates = false;
        PlayerStateHandler.Apply(reply.Read<TutorialDoneResponse>().State);
    }
}

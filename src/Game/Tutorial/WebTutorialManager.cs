using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>Tells the server that the main tutorial is over. From its answer on, the server's states are used again.</summary>
public sealed class WebTutorialManager : HttpClientBase
{
    /// <summary>The key under which the id of the inviting player is saved, in case the game is closed during the tutorial.</summary>
    public const string ReferrerKey = "TutorialReferrer";

    public PlayerStateHandler PlayerStateHandler = null!;
    public StringVariable ReferrerId = null!;
    public BoolVariable IsReferrerReceived = null!;
    public GameEvent ResponseTutorialDone = null!, RequestPlayerState = null!;

    [Hears("RequestTutorialDone")]
    public void RequestTutorialDone()
    {
        string referrer = IsReferrerReceived.Value ? ReferrerId.Value : Game.Preferences.GetProtected(ReferrerKey, "");
        var request = new TutorialDoneRequest { IsNewPlayer = referrer != "", ReferrerId = referrer != "" ? referrer : null };
        SendPostRequest("tutorial/done", 4, WireJson.Write(request), isSequential: true,
            ThenRaise(TutorialDoneResponseHandler, ResponseTutorialDone));
    }

    /// <summary>Reads the reply. If it makes no sense, the player's state is requested, and the game goes on.</summary>
    private void TutorialDoneResponseHandler(ServerReply reply)
    {
        PlayerStateHandler.IgnoresStates = false;
        Game.Preferences.SetProtected(ReferrerKey, "");
        if (reply.Read<TutorialDoneResponse>().State is { } state) PlayerStateHandler.Apply(state);
        else RequestPlayerState.Raise();
    }
}

using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>Tells the server that the first play is over. Its answer is the first state that counts again.</summary>
public sealed class WebTutorialManager : HttpClientBase
{
    /// <summary>Who has invited the player, for one who ends the program in the middle of the tutorial.</summary>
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

    /// <summary>After a reply that can't be read the state is asked for anew, and the game goes on.</summary>
    private void TutorialDoneResponseHandler(ServerReply reply)
    {
        PlayerStateHandler.IgnoresStates = false;
        Game.Preferences.SetProtected(ReferrerKey, "");
        if (reply.Read<TutorialDoneResponse>().State is { } state) PlayerStateHandler.Apply(state);
        else RequestPlayerState.Raise();
    }
}

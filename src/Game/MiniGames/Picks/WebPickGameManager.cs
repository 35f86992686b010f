using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Platform;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>The base of the classes that send the requests of mini-games with something to pick. Each request locks the screen.</summary>
public abstract class WebPickGameManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public AdConfigReader AdConfigReader = null!;
    public EnumVariableHolderAdUnitPlacement EnumVariableHolderAdUnitPlacement = null!;
    public AdInfoVariable AdInfoInternal = null!;
    public Transitions Transitions = null!;
    public IntVariable TrackedRunResult = null!;

    protected void Ask<T>(string path, int version, Action<T> take, GameEvent response) =>
        SendGetRequest(path, version, isSequential: true, LockUntilReply(LockTypes.WebRequestUpgrade, take, response));

    protected void Post<T>(string path, int version, object body, Action<T> take, GameEvent response) => SendPostRequest(
        path, version, WireJson.Write(body), isSequential: true, LockUntilReply(LockTypes.WebRequestUpgrade, take, response));

    /// <summary>Claims the reward for the ad that the player has just watched, if this mini-game offered it by that placement.</summary>
    protected void ClaimAd(string placement, Action<AdWatchResponse> take, GameEvent response)
    {
        if (EnumVariableHolderAdUnitPlacement.CurrentValue != placement) return;
        SendPostRequest(AdInfoInternal.Claim(placement, LockUntilReply<AdWatchResponse>(LockTypes.WebRequestUpgrade, reply =>
        {
            take(reply);
            PlayerStateHandler.Apply(reply.State);
            AdConfigReader.CheckAndParseAdConfig(reply.AdConfig);
        }, response)));
    }

    /// <summary>Tells the missions at which step a run of the mini-game has ended, counted from 1, and whether it was completed.</summary>
    protected void TrackRun(int step, GameEvent reached, GameEvent? completed)
    {
        TrackedRunResult.Value = step;
        reached.Raise();
        completed?.Raise();
    }
}

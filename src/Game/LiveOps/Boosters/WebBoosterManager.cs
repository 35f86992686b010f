using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Asks which boosters run: when one was won, is used up or has run out.</summary>
public sealed class WebBoosterManager : HttpClientBase
{
    private const string ApiPath = "boosters";
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public BoosterConfigs BoosterConfigs = null!;
    public GameEvent ResponseConfigBoosters = null!, ResponseConfigEventBlast = null!;

    [Hears("RequestBoosterConfig")]
    public void RequestBoosterConfigs() => AskLocked(ResponseConfigBoosters);

    [Hears("RequestEventBlastConfig")]
    public void RequestEventBlastConfig() => AskLocked(ResponseConfigEventBlast);

    /// <summary>
    /// A booster is over when its time is, whatever the server will say: a refresh never ends the village master.
    /// That happens at any moment, also when somebody taps a button, so this question locks nothing.
    /// </summary>
    [Hears("BoosterCountdownEnded")]
    public void ObserveBoosterCountdownEnded()
    {
        foreach (var config in BoosterConfigs.All) config.IsAvailable &= config.CountdownData.RemainingTimeCountdown > 0;
        Ask(ThenRaise(BoosterConfigResponseHandler, ResponseConfigBoosters));
    }

    /// <summary>Rewards wait for the response, so it comes even after a reply that lists nothing.</summary>
    private void AskLocked(GameEvent response) =>
        Ask(LockUntilTaken(LockTypes.WebRequest, BoosterConfigResponseHandler, response));

    private void Ask(Action<ServerReply> take) => SendGetRequest(ApiPath, ApiVersion, isSequential: true, take);

    private void BoosterConfigResponseHandler(ServerReply reply)
    {
        BoosterConfigs.SwitchOff(except: BoosterKind.VillageMaster);
        if (reply.Read<BoosterEvents>() is not { PsEvents: { } running } boosters) return;
        BoosterConfigs.ParsePlayerBoosters(running);
        PlayerStateHandler.Apply(boosters.State);
    }
}

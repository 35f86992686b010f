using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Asks the server which boosters run, after one was won, was used up or has ended.</summary>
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
    /// Ends the boosters whose time is over, and asks the server which ones still run. That happens at any moment, so the player isn't made
    /// to wait for the reply.
    /// </summary>
    [Hears("BoosterCountdownEnded")]
    public void ObserveBoosterCountdownEnded()
    {
        foreach (var config in BoosterConfigs.All) config.IsAvailable &= config.CountdownData.RemainingTimeCountdown > 0;
        Ask(ThenRaise(BoosterConfigResponseHandler, ResponseConfigBoosters));
    }

    /// <summary>Asks which boosters run, while the player waits. The response is raised after any reply, as rewards wait for it.</summary>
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

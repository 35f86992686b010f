using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Reads the live event from the first reply, and asks for it again when an event ends or begins.</summary>
public sealed class WebLiveEventManager : HttpClientBase
{
    private const string ApiPath = "events";
    private const int ApiVersion = 1;
    private const float LongestWait = 10;

    /// <summary>After how many milliseconds the client asks again for an event that should have ended already.</summary>
    private const long LateEnd = 5000;

    public LiveEventConfig LiveEventConfig = null!;
    public LongVariable ServerTime = null!;
    public GameEvent ResponseConfigLiveEvent = null!;

    private Routine? timeout;

    /// <summary>Asks for the live event. The player waits 10 seconds at most, since a lost request may be repeated much later.</summary>
    [Hears("RequestLiveEventConfig")]
    public void RequestLiveEventConfig()
    {
        LockStateController.Lock(this, LockTypes.WebRequestUpgrade);
        timeout?.Stop();
        timeout = Invoke(Release, LongestWait);
        SendGetRequest(ApiPath, ApiVersion, isSequential: false, ResponseHandlerLiveEventConfig);
    }

    /// <summary>Asks for the live event's prizes again after a mini-game has ended. Prizes for this mini-game are then replaced.</summary>
    [Hears("OnArcadeCompleted"), Hears("RequestConfigTrail")]
    public void RequestPrizesAsOfNow()
    {
        if (LiveEventConfig.IsAvailable) RequestLiveEventConfig();
    }

    public void CheckAndParseLiveEventConfig(LiveEventConfigDto? config, LiveEventDto? progress)
    {
        LiveEventConfig.IsAvailable = config?.IsAvailable ?? false;
        if (config?.EndTime is { } end) LiveEventConfig.SetEndTime(end);
        if (config != null && progress == null) return;
        if (config is { IsAvailable: true })
        {
            LiveEventConfig.FloatingIconOrder = config.FloatingIconOrder ?? 0;
            LiveEventConfig.ParseLiveEventConfig(config, config.Type ?? 0, progress!);
        }
        ResponseConfigLiveEvent.Raise();
    }

    private void ResponseHandlerLiveEventConfig(ServerReply reply)
    {
        var running = reply.Read<PlayerEventDto>();
        LiveEventConfig.IsAvailable = running.IsAvailable;
        if (running.IsAvailable)
        {
            if (long.TryParse(running.ServerTime, CultureInfo.InvariantCulture, out long now)) ServerTime.Value = now;
            LiveEventConfig.ParseLiveEventConfig(
                running, running.Index,
                new(running.CurrentMissionIndex, running.CurrentMilestoneIndex, running.CurrentPoint, running.IsCompleted));
        }
        SetLiveEventCountdown(running);
        Release();
        ResponseConfigLiveEvent.Raise();
    }

    /// <summary>Starts the countdown to the end of the running live event. If there is no live event, the countdown stays at 0.</summary>
    private void SetLiveEventCountdown(PlayerEventDto running)
    {
        long end = running.EndTime ?? 0;
        bool isOver = end < ServerTime.Value + 1000;
        LiveEventConfig.SetEndTime(!isOver ? end : running.IsAvailable ? ServerTime.Value + LateEnd : 0);
    }

    private void Release()
    {
        timeout?.Stop();
        LockStateController.Unlock(this);
    }
}

using System.Globalization;
using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>Reads the live event from the first reply, and asks for it again when one ends or begins.</summary>
public sealed class WebLiveEventManager : HttpClientBase
{
    private const string ApiPath = "events";
    private const int ApiVersion = 1;
    private const float LongestWait = 10;

    /// <summary>An event whose end has passed is asked for again after so many milliseconds.</summary>
    private const long LateEnd = 5000;

    public LiveEventConfig LiveEventConfig = null!;
    public LongVariable ServerTime = null!;
    public GameEvent ResponseConfigLiveEvent = null!;

    private Routine? timeout;

    /// <summary>A lost request goes out again only after another one's success, so the player must be let spin meanwhile.</summary>
    [Hears("RequestLiveEventConfig")]
    public void RequestLiveEventConfig()
    {
        LockStateController.Lock(this, LockTypes.WebRequestUpgrade);
        timeout?.Stop();
        timeout = Invoke(Release, LongestWait);
        SendGetRequest(ApiPath, ApiVersion, isSequential: false, ResponseHandlerLiveEventConfig);
    }

    /// <summary>Who leaves a mini-game that he has finished wins energy in place of its tokens from now on.</summary>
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

    /// <summary>Without an event, an end that has passed starts no countdown: it would ask every few seconds for ever.</summary>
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

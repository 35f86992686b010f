using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Keeps the server's time up to date between two replies, and updates all countdowns once a second.</summary>
public sealed class CountdownController : Component
{
    public LongVariable ServerTime = null!;
    public CountdownDataHolder CountdownDataHolder = null!;
    public IntVariable SessionTime = null!;
    public GameEvent CountdownTimerTicked = null!;
    public CountdownData CountdownDataPlayerEnergy = null!;

    private Routine? routine;
    private bool isCountdownRoutineStarted;
    private double lastTime, pauseTime;
    private long countedTo;

    protected override void Start() => StartCounters();

    public void StartCounters()
    {
        if (isCountdownRoutineStarted) return;
        SessionTime.Value = 0;
        isCountdownRoutineStarted = true;
        lastTime = Game.Time.RealNow;
        RestartCountdowns();
    }

    /// <summary>
    /// Works out again how many seconds each countdown has left, as a reply of the server may have changed the end times.
    /// </summary>
    [Hears("ResponseInitialConfig")]
    [Hears("ResponsePlayerState")]
    [Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void RestartCountdowns()
    {
        if (routine is not { IsRunning: true })
        {
            lastTime = Game.Time.RealNow;
            routine = StartRoutine(Tick());
            return;
        }
        foreach (var countdown in CountdownDataHolder.List)
        {
            bool wasRunning = countdown.RemainingTimeCountdown > 0;
            countdown.UpdateRemainingTime();
            // Less than a second is left: the next tick ends the countdown. No tick would, if the server's clock had jumped past its end.
            if (countdown.RemainingTimeCountdown == 0 && countdown.EndTime > ServerTime.Value) countdown.RemainingTimeCountdown = 1;
            bool isRunning = countdown.RemainingTimeCountdown > 0;
            if (wasRunning && !isRunning) TriggerCountdownEvents(countdown);
            // The countdown had ended too early. It raises its events when it really ends.
            else if (isRunning && !wasRunning) Array.ForEach(countdown.EventsToRaise, static due => due.Stop());
        }
    }

    public void SetPlayerEnergyRefillCountdownAfter1Hour() => CountdownDataPlayerEnergy.SetEndTime(ServerTime.Value + 3_600_000);

    public void StopCountdowns()
    {
        isCountdownRoutineStarted = false;
        routine?.Stop();
        routine = null;
    }

    /// <summary>Updates all running countdowns, and raises the events of those that have ended.</summary>
    public void SyncCountdowns()
    {
        foreach (var countdown in CountdownDataHolder.List)
        {
            if (countdown.RemainingTimeCountdown == 0) continue;
            countdown.UpdateRemainingTime();
            if (countdown.RemainingTimeCountdown == 0) TriggerCountdownEvents(countdown);
        }
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        if (isPaused)
        {
            pauseTime = Game.Time.RealNow;
            return;
        }
        // RealNow also counts in the background: the seconds that are added here must not be added again by the next tick.
        long secondsAway = (long)(Game.Time.RealNow - pauseTime);
        Count(secondsAway * 1000);
        if (routine is { IsRunning: true }) SyncCountdowns();
    }

    protected override void LateUpdate() => FollowServer();

    /// <summary>
    /// Notices when a reply has set the clock to the server's time. The time since the last tick then isn't added again. Otherwise, the
    /// clock would be ahead, and a countdown would send its request before the server is ready for it.
    /// </summary>
    private void FollowServer()
    {
        if (ServerTime.Value != countedTo) (countedTo, lastTime) = (ServerTime.Value, Game.Time.RealNow);
    }

    private void Count(long milliseconds)
    {
        lastTime += milliseconds / 1000.0;
        ServerTime.ApplyChange(milliseconds);
        countedTo = ServerTime.Value;
    }

    private IEnumerator<Wait> Tick()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            FollowServer();
            Count((long)((Game.Time.RealNow - lastTime) * 1000));
            SyncCountdowns();
            SessionTime.ApplyChange(1);
            CountdownTimerTicked.Raise();
        }
    }

    private void TriggerCountdownEvents(CountdownData countdownData) => countdownData.EventsToRaise =
        [.. countdownData.CountdownEndEvents.Distinct().Select(gameEvent => Invoke(gameEvent.Raise, 1))];
}

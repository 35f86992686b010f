using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Keeps the game's copy of the server's clock between two replies and lets all countdowns tick, once a second.</summary>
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

    /// <summary>New end times came from the server: counts the seconds left anew.</summary>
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
            // With part of a second left, the next tick ends it. No tick will once the server's clock has jumped past its end.
            if (countdown.RemainingTimeCountdown == 0 && countdown.EndTime > ServerTime.Value) countdown.RemainingTimeCountdown = 1;
            bool isRunning = countdown.RemainingTimeCountdown > 0;
            if (wasRunning && !isRunning) TriggerCountdownEvents(countdown);
            // It had ended a moment too soon, and tells of its end when that comes.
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

    /// <summary>Brings every running countdown up to date and ends those that ran out.</summary>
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
        // The real time runs on in the background: what is added here must not be added again by the next tick.
        long secondsAway = (long)(Game.Time.RealNow - pauseTime);
        Count(secondsAway * 1000);
        if (routine is { IsRunning: true }) SyncCountdowns();
    }

    protected override void LateUpdate() => FollowServer();

    /// <summary>
    /// A reply has set the clock, and the time since the last tick is in it. Counted again, it would put the clock ahead:
    /// a countdown would ask for what isn't due yet, and never ask again.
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

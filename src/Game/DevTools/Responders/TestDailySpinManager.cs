/*
 * Imitates the server's two replies for the wheel: its slices and the result of a spin. Each
 * handler writes its data at once, locks the screen and schedules its response; Respond then
 * unlocks and raises the event. The configuration must be requested before a spin, because the
 * prize is read from the parsed slices.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.MiniGames;
using Bistro.Game.Rewards;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

/// <summary>Answers requests of the daily wheel in place of the server. The wheel is always free and stops at the same slice.</summary>
public sealed class TestDailySpinManager : Component
{
    /// <summary>
    /// WinningSlice is an index from zero and must stay below Slices, so 5 is the sixth of eight
    /// slices.
    /// </summary>
    private const int Slices = 8, WinningSlice = 5;
    private const long Never = 99_999_999_999_999;

    public DailySpinData DailySpinData = null!;
    public PendingRewards PlayerPendingRewards = null!;
    public LockStateController LockStateController = null!;
    [Asset("ResponseConfigDailySpin")]
    public GameEvent ResponseDailySpinConfig = null!;
    public GameEvent ResponseDailySpinWheel = null!;

    [Hears("RequestDailySpinConfig")]
    public void RequestDailySpinConfig()
    {
        DailySpinData.IsAvailable = DailySpinData.IsAdSpinAvailable = true;
        DailySpinData.CountdownData.SetEndTime(Never);
        DailySpinData.ParseItems(
            [.. Enumerable.Range(0, Slices).Select(i => new DailySpinItemDto { Name = "energy", Value = 15, Index = i })]);
        // The lock covers the second of made-up waiting time, in which actions wrapped by
        // FeatureScene.WhenFree do nothing.
        LockStateController.Lock(this, LockTypes.WebRequest);
        Invoke(ResponseHandlerDailySpinConfig, 1);
    }

    [Hears("RequestDailySpinWheel")]
    public void RequestDailySpinWheel()
    {
        // With the slices made above, this is 15 energy.
        var prize = DailySpinData.Items[WinningSlice]!;
        (DailySpinData.IsClaimSuccess, DailySpinData.ItemIndexToBeClaimed) = (true, WinningSlice);
        (DailySpinData.ItemToBeClaimed.Name, DailySpinData.ItemToBeClaimed.Value) = (prize.Name, prize.Value);
        // The prize also goes into the pending rewards, as the data of the wheel only describes
        // what was won.
        PlayerPendingRewards.List.Add(new("TestDailySpin", (int)Trigger.DailySpin, [prize]));
        LockStateController.Lock(this, LockTypes.WebRequest);
        Invoke(ResponseHandlerDailySpinWheel, 0.2f);
    }

    private void ResponseHandlerDailySpinConfig() => Respond(ResponseDailySpinConfig);

    private void ResponseHandlerDailySpinWheel() => Respond(ResponseDailySpinWheel);

    private void Respond(GameEvent response)
    {
        // Unlocks with the same owner that locked, and before the event, so that listeners don't
        // find the screen still locked by this request.
        LockStateController.Unlock(this);
        response.Raise();
    }
}

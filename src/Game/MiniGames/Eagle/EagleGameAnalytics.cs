/*
 * Reports the course of an eagle game under the name "eagle". The step index and the step count
 * are read from the shared EagleGameConfig at the moment of each report, so that config must
 * already hold the server's latest answer when a report is made.
 */
namespace Bistro.Game.MiniGames;

public sealed class EagleGameAnalytics() : MiniGameAnalytics("eagle")
{
    public EagleGameConfig EagleGameConfig = null!;

    private int Index => EagleGameConfig.CurrentStepData.Index;
    private int Limit => EagleGameConfig.Steps.Count;

    public void EagleGameStarted()
    {
        RememberStart();
        SendStarted(0, Limit, ("progress", Index));
    }

    /// <summary>Reports at which step the player has picked a cup. After a success, he is on the next step already.</summary>
    public void EagleGameStep(bool isSuccess)
    {
        Remember(Index, Limit);
        // After a success the index has already moved on: a good pick on step 3 finds Index at 4
        // and reports 3, while a snake on step 3 leaves Index at 3.
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_index", isSuccess ? Index - 1 : Index), ("mission_limit", Limit), ("token", 0),
            ("is_success", isSuccess ? 1 : 0), .. Pending(EagleGameConfig.CollectedReward),
        ]);
    }

    public void EagleGameFailPay(string type) =>
        SendPaidBy(type, EagleGameConfig.CurrentStepResult.Offer, Index, Limit, EagleGameConfig.CollectedReward);

    public void EagleGameEnd()
    {
        Remember(Index, Limit);
        SendEnd(Index, Limit, WholeProgress(Index, Limit));
    }
}

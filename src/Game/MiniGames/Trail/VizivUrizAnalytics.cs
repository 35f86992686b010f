/*
 * Reports the start, each step and the end of the game to analytics. All three calls first
 * Remember the mission index and limit, then send them with progress and tokens read from the
 * config.
 */
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class VizivUrizAnalytics() : MiniGameAnalytics("vizivUriz")
{
    public VizivUrizConfig VizivUrizConfig = null!;
    public IntVariable VizivUrizBetMultiplier = null!, VizivUrizOutcomeValue = null!;

    private int Index => VizivUrizConfig.CurrentMissionIndex;
    private int Limit => VizivUrizConfig.Missions.Count;
    private int Tokens => VizivUrizConfig.TrailItems.Value;
    /// <summary>
    /// The cast comes before the division, so fractions survive: from point 10 to 30 with a goal of
    /// 40 gives 0.5.
    /// </summary>
    private float StepProgress => (float)(VizivUrizConfig.CurrentPoint - VizivUrizConfig.PreviousPoint) / VizivUrizConfig.GoalOf(Index);

    public void VizivUrizStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, WholeProgress(Index, Limit), Tokens);
    }

    public void VizivUrizStep()
    {
        Remember(Index, Limit);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", Limit), ("mission_index", Index), ("progress", StepProgress), ("token", Tokens),
            .. Pending(VizivUrizConfig.CurrentRewardData), ("bet_multiplier", VizivUrizBetMultiplier.Value),
            ("result", VizivUrizOutcomeValue.Value),
        ]);
    }

    public void VizivUrizEnd()
    {
        Remember(Index, Limit);
        // A completed game reports one index more, 5 instead of 4, while the progress is still
        // worked out from Index itself.
        SendEnd(VizivUrizConfig.IsCompleted ? Index + 1 : Index, Limit, WholeProgress(Index, Limit), Tokens);
    }
}

using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class TrailAnalytics() : MiniGameAnalytics("vizivUriz")
{
    public TrailConfig TrailConfig = null!;
    public IntVariable TrailBetMultiplier = null!, TrailOutcomeValue = null!;

    private int Index => TrailConfig.CurrentMissionIndex;
    private int Limit => TrailConfig.Missions.Count;
    private int Tokens => TrailConfig.TrailItems.Value;
    private float StepProgress => (float)(TrailConfig.CurrentPoint - TrailConfig.PreviousPoint) / TrailConfig.GoalOf(Index);

    public void TrailStarted()
    {
        Remember(Index, Limit);
        SendStarted(Index, Limit, WholeProgress(Index, Limit), Tokens);
    }

    public void TrailStep()
    {
        Remember(Index, Limit);
        SendStep(() =>
        [
            GameName, Level, Session, ("mission_limit", Limit), ("mission_index", Index), ("progress", StepProgress), ("token", Tokens),
            .. Pending(TrailConfig.CurrentRewardData), ("bet_multiplier", TrailBetMultiplier.Value),
            ("result", TrailOutcomeValue.Value),
        ]);
    }

    public void TrailEnd()
    {
        Remember(Index, Limit);
        SendEnd(TrailConfig.IsCompleted ? Index + 1 : Index, Limit, WholeProgress(Index, Limit), Tokens);
    }
}

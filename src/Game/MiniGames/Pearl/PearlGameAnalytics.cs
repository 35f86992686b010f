/*
 * Supplies the shared phase game reports with the pearl game's config and tridents, and reports
 * running progress as a whole number, so phase 2 of 5 gives 0.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class PearlGameAnalytics() : PhaseGameAnalytics("pearl", "reward_trident")
{
    public PearlGameConfig PearlGameConfig = null!;
    public IntVariable PlayerTrident = null!;

    protected override PhaseGameConfig Config => PearlGameConfig;
    protected override int Tokens => PlayerTrident.Value;
    protected override (string Name, EventValue Value) RunningProgress => WholeProgress(Phase, Limit);
}

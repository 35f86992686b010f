/*
 * Gives the shared phase game analytics the tomb's config, key count and mission index for each of
 * three relics.
 */
using Bistro.Game.Analytics;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

public sealed class TreasureTombAnalytics() : PhaseGameAnalytics("egyptianTreasure", "reward_egyptKey")
{
    public TreasureTombConfig TreasureTombConfig = null!;
    public IntVariable PlayerEgyptKey = null!;

    protected override PhaseGameConfig Config => TreasureTombConfig;
    protected override int Tokens => PlayerEgyptKey.Value;

    protected override IEnumerable<(string Name, EventValue Value)> StepDetails =>
        [("c1_mission_index", MissionOf(0)), ("c2_mission_index", MissionOf(1)), ("c3_mission_index", MissionOf(2))];

    /// <summary>
    /// Looks up by position, not by CollectibleId, so three relics must have been parsed before
    /// StepDetails is read.
    /// </summary>
    private int MissionOf(int relic) => TreasureTombConfig.Collectibles[relic].CurrentMissionIndex;
}

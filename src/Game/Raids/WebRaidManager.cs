/*
 * Gives the raid managers one way to copy the tournament part of a raid's result into the shared
 * configs. ReadTournaments handles the solo and the team tournament independently, and
 * HasProgression on each config tells the later steps whether this raid brought anything to show.
 */
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The base of the managers that send the requests of heists and attacks.</summary>
public abstract class WebRaidManager : HttpClientBase
{
    public PlayerStateHandler PlayerStateHandler = null!;
    public TournamentConfig TournamentConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public IntVariable PlayerLeaderboardRankTournament = null!;

    protected void ReadTournaments(RaidResultDto result)
    {
        // Both flags are cleared first, so that a raid without tournament data doesn't show the
        // progress of the raid before it.
        TournamentConfig.HasProgression = TeamTournamentConfig.HasProgression = false;
        if (TournamentConfig.IsAvailable && result.Tournament is { } solo)
        {
            TournamentConfig.CurrentPoint = solo.Points;
            TournamentConfig.IsCompleted = solo.IsCompleted;
            TournamentConfig.CurrentMissionIndex = solo.CurrentMissionIndex;
            TournamentConfig.CurrentMilestoneIndex = solo.CurrentMilestoneIndex;
            // The rank is kept in two places, the config and the variable that the icon reads, so
            // they must change together.
            TournamentConfig.Rank = PlayerLeaderboardRankTournament.Value = solo.Rank;
            TournamentConfig.IsInLeaderboard = solo.IsInLeaderboard;
            TournamentConfig.HasProgression = true;
        }
        if (TeamTournamentConfig.IsAvailable && result.TeamTournament is { } team)
            (TeamTournamentConfig.HasProgression, TeamTournamentConfig.PointsEarned) = (true, team.PointsEarned);
    }
}

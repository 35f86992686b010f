using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// The tournament that the player runs in alone, and the last one that has ended.
public sealed class TournamentConfig : ConfigWithMissions
{
    public const int NoEndedTournament = -1, TypeWithLeaders = 2;
    private const int LastDrawnType = 3;

    /// Says what is collected, and picks the pictures.
    public int Type;
    public int Rank;
    public bool IsCompleted, IsInLeaderboard;

    /// The room of players in which it is played.
    public string RoomId = "";

    public int PointsOnSabotageMiss, PointsOnSabotageHit, PointsOnHeistRegular, PointsOnHeistPerfect;
    public int TypeOld = NoEndedTournament, OldPlayerRank, OldPlayerTournamentPoints;

    public EndRewards EndRewards { get; set; } = new();
    public EndRewards EndRewardsOld { get; set; } = new();

    /// A rank beyond it has won only the consolation prize.
    public int OldMaxRank => EndRewardsOld.Top.Max(static band => band.MaxRank) ?? 0;

    /// A type that this version doesn't know looks like type 0.
    public static int LookOf(int type) => type is >= 1 and <= LastDrawnType ? type : 0;

    public static string PictureOf(int type, string part) => $"tournaments/Tournament{LookOf(type):00}_{part}";

    /// Null for a rank beyond all bands.
    public RankBand? BandOf(int rank, bool isOld) => (isOld ? EndRewardsOld : EndRewards).Top.Find(band => !(rank > band.MaxRank));

    public void Parse(TournamentConfigExternal config, PlayerTournamentPlayer player)
    {
        (ConfigId, Type, EndRewards) = (config.Id, config.Type, config.EndRewards);
        (PointsOnSabotageMiss, PointsOnSabotageHit) = (config.PointsOnSabotageMiss, config.PointsOnSabotageHit);
        (PointsOnHeistRegular, PointsOnHeistPerfect) = (config.PointsOnHeistRegular, config.PointsOnHeistPerfect);
        Missions.Clear();
        Missions.AddRange(config.Missions.Select(ParseMission));
        (IsInLeaderboard, RoomId, Rank, IsCompleted) = (player.IsInLeaderboard, player.RoomId ?? RoomId, player.Rank, player.IsCompleted);
        (CurrentPoint, CurrentMissionIndex, CurrentMilestoneIndex) =
            (player.Points, player.CurrentMissionIndex, player.CurrentMilestoneIndex);
    }

    private static Mission ParseMission(PlayerMission mission, int index) => new()
    {
        PointGoal = mission.PointGoal,
        Milestones =
        [
            .. (mission.Milestones ?? []).Select(gift =>
                new Milestone { PointGoal = gift.PointGoal, Rewards = new($"TournamentGift{index}", -1, gift.Reward ?? []) }),
        ],
    };
}

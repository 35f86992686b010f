using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The state of the tournament in which the player takes part alone, and the result of the last one that has ended.</summary>
public sealed class TournamentConfig : ConfigWithMissions
{
    public const int NoEndedTournament = -1, TypeWithLeaders = 2;
    private const int LastDrawnType = 3;

    /// <summary>The type of the tournament, which decides what is collected and how it looks.</summary>
    public int Type;
    public int Rank;
    public bool IsCompleted, IsInLeaderboard;

    /// <summary>The id of the group of players who compete with each other in the tournament.</summary>
    public string RoomId = "";

    public int PointsOnSabotageMiss, PointsOnSabotageHit, PointsOnHeistRegular, PointsOnHeistPerfect;
    public int TypeOld = NoEndedTournament, OldPlayerRank, OldPlayerTournamentPoints;

    public int MinPointsToEnterLeaderboard;
    public long EndsAt;

    /// <summary>The tournament's prizes in the server's order. The key is the last rank that wins the prize.</summary>
    public OrderedDictionary<int, RewardData> TournamentEndTopRewards { get; } = [];
    public OrderedDictionary<int, RewardData> TournamentTieredEndTopRewards { get; } = [];
    public OrderedDictionary<int, RewardData> TournamentEndTopRewardsOld { get; } = [];
    public OrderedDictionary<int, RewardData> TournamentTieredEndTopRewardsOld { get; } = [];

    /// <summary>The tournament's prize for every rank beyond the bands.</summary>
    public RewardData? TournamentEndRestRewards { get; private set; }

    /// <summary>The last rank that wins more than the tournament's consolation prize.</summary>
    public int MaxRank => TournamentEndTopRewards.Keys.DefaultIfEmpty().Max();
    public int OldMaxRank => TournamentEndTopRewardsOld.Keys.DefaultIfEmpty().Max();

    /// <summary>Returns the type of tournament whose pictures are used. For a type that this version doesn't know, it is 0.</summary>
    public static int LookOf(int type) => type is >= 1 and <= LastDrawnType ? type : 0;

    public static string PictureOf(int type, string part) => $"tournaments/Tournament{LookOf(type):00}_{part}";

    public OrderedDictionary<int, RewardData> GetTournamentEndTopRewards(bool isOld) =>
        isOld ? TournamentEndTopRewardsOld : TournamentEndTopRewards;

    public OrderedDictionary<int, RewardData> GetTournamentEndTieredTopRewards(bool isOld) =>
        isOld ? TournamentTieredEndTopRewardsOld : TournamentTieredEndTopRewards;

    public void ParseTournamentEndRewards(EndRewards? endRewards, bool isOld)
    {
        var (rewards, tiered) = (GetTournamentEndTopRewards(isOld), GetTournamentEndTieredTopRewards(isOld));
        rewards.Clear();
        tiered.Clear();
        foreach (var band in endRewards?.Top ?? [])
        {
            int lastRank = band.MaxRank ?? int.MaxValue;
            string name = $"RestRewardRank{(isOld ? "Old" : "")}{lastRank}";
            rewards[lastRank] = new($"TournamentEnd{name}", -1, band.Rewards ?? []);
            tiered[lastRank] = new($"TournamentTieredEnd{name}", -1, band.TieredRewards ?? []);
        }
        if (!isOld && endRewards?.Rest is [var first, ..]) TournamentEndRestRewards = new("TournamentEndRestReward", -1, [first]);
    }

    public void Parse(TournamentConfigExternal config, PlayerTournamentPlayer player)
    {
        ConfigId = config.Id;
        Type = config.Type;
        EndsAt = config.EndsAt;
        MinPointsToEnterLeaderboard = config.MinPointsToEnterLeaderboard;
        ParseTournamentEndRewards(config.EndRewards, isOld: false);
        (PointsOnSabotageMiss, PointsOnSabotageHit) = (config.PointsOnSabotageMiss, config.PointsOnSabotageHit);
        (PointsOnHeistRegular, PointsOnHeistPerfect) = (config.PointsOnHeistRegular, config.PointsOnHeistPerfect);
        Missions.Clear();
        Missions.AddRange(config.Missions.Select(ParseMission));
        (IsInLeaderboard, RoomId, Rank, IsCompleted) = (player.IsInLeaderboard, player.RoomId ?? RoomId, player.Rank, player.IsCompleted);
        CurrentPoint = player.Points;
        CurrentMissionIndex = player.CurrentMissionIndex;
        CurrentMilestoneIndex = player.CurrentMilestoneIndex;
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

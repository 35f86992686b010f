using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>A player's row in the ranking of a tournament, with his points and the prize for his rank.</summary>
public sealed class TournamentRowObject : RankingRow, ITournamentRow
{
    public TournamentConfig TournamentConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public StringVariable PlayerId = null!;

    /// <summary>Whether the row shows a rank and a prize. It is false for a player who hasn't joined yet.</summary>
    public bool IsRanked { get; set; } = true;

    public void UpdateContent(LeaderboardDataObject item)
    {
        ShowPlayer(item.PlayerId, item.FullName, item.Image);
        RankMark.Rank = item.Rank;
        RankMark.IsActive = IsRanked;
        Score.Value = item.Points;
        Score.Icon = TournamentConfig.PictureOf(item.IsEndedEvent ? TournamentConfig.TypeOld : TournamentConfig.Type, "Icon");
        Plate.Color = item.PlayerId == PlayerId.Value ? RowLook.Own : RowLook.Plain;
        Reward.Show(IsRanked ? PrizeOf(item.Rank, item.IsEndedEvent) : null, new Vector2(62));
    }

    /// <summary>Finds the tournament's prize for a rank. It is null for a rank beyond all bands.</summary>
    private RewardData? PrizeOf(int rank, bool isOld)
    {
        foreach (var (lastRank, rewards) in TournamentConfig.GetTournamentEndTopRewards(isOld))
        {
            if (rank <= lastRank)
                return TieredRewardConfig.CombineTieredReward(TournamentConfig.GetTournamentEndTieredTopRewards(isOld)[lastRank], rewards);
        }
        return null;
    }
}

using System.Numerics;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>A player in a tournament's ranking, with his points and what his rank wins.</summary>
public sealed class TournamentRowObject : RankingRow, ITournamentRow
{
    public TournamentConfig TournamentConfig = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public StringVariable PlayerId = null!;

    /// <summary>Off for a player who hasn't joined yet: he has neither rank nor prize.</summary>
    public bool IsRanked { get; set; } = true;

    public void UpdateContent(LeaderboardDataObject item)
    {
        ShowPlayer(item.PlayerId, item.FullName, item.Image);
        (RankMark.Rank, RankMark.IsActive, Score.Value) = (item.Rank, IsRanked, item.Points);
        Score.Icon = TournamentConfig.PictureOf(item.IsEndedEvent ? TournamentConfig.TypeOld : TournamentConfig.Type, "Icon");
        Plate.Color = item.PlayerId == PlayerId.Value ? RowLook.Own : RowLook.Plain;
        Reward.Show(IsRanked ? PrizeOf(item.Rank, item.IsEndedEvent) : null, new Vector2(62));
    }

    /// <summary>Null for a rank beyond all bands.</summary>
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

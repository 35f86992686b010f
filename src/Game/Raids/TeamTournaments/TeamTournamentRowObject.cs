using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Social;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Raids;

/// <summary>The row of a team or of a team's member in the team tournament, with the points and the prize for the rank.</summary>
public sealed class TeamTournamentRowObject : RankingRow, ITeamTournamentRow
{
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public TeamConfig TeamConfig = null!;
    public StringVariable PlayerId = null!;

    private readonly TeamBadge ImageTeamBadge = new() { Anchor = Place.Left, Position = new(126, -3), Size = new(84) };

    /// <summary>Whether the row shows a rank and a prize. It is false for a player who doesn't take part yet.</summary>
    public bool IsRanked { get; set; } = true;

    public void UpdateContent(LeaderboardTeamDataObject team)
    {
        ShowPlayer("", team.Name, null);
        SelectBadge(team.Badge);
        ShowStanding(team.Rank, team.Points, isOwn: team.Id == TeamConfig.Team.Id, isTeam: true);
    }

    public void UpdateContent(TeamPlayer member)
    {
        ShowPlayer(member.Id, member.Name, member.Image);
        ShowStanding(member.Rank, member.Points, isOwn: member.Id == PlayerId.Value, isTeam: false);
    }

    public void SelectBadge(int badge) => ImageTeamBadge.Badge = badge;

    public void DetermineRewards(int rank, List<RankData> bands) => Reward.Show($"{rank}", rank, bands);

    protected override void Layout()
    {
        base.Layout();
        Score.Icon = TeamTournamentConfig.TournamentToken;
        Plate.Children.Add(ImageTeamBadge);
    }

    private void ShowStanding(int rank, int points, bool isOwn, bool isTeam)
    {
        (ImageTeamBadge.IsActive, FaceButton.IsActive) = (isTeam, !isTeam);
        RankMark.Rank = rank;
        RankMark.IsActive = IsRanked;
        Score.Value = points;
        Plate.Color = isOwn ? RowLook.Own : RowLook.Plain;
        var rules = TeamTournamentConfig.TournamentData;
        DetermineRewards(rank, !IsRanked ? [] : isTeam ? rules.TeamRanks : rules.PlayerRanks);
    }
}

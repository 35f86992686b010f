using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The row of a team member: in his team's list, or with his prize in the team tournament.</summary>
public sealed class TeamMemberRowObject : Component, ITeamMemberRow
{
    public LocalizationManager LocalizationManager = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public StringVariable OtherTeamMemberId = null!, PlayerId = null!;
    public GameEvent RequestMemberAction = null!;

    private readonly Panel RowBackground = RowLook.NewPlate();
    private readonly RankMark TextMemberRank = new() { Position = new(56, 4) };
    private readonly Picture ImageTeamMemberRole = new() { Position = YUp.Canvas(-219, 39.5f), Size = new(56, 38) };
    private readonly Avatar ImageTeamMemberAvatar = new() { Position = new(-124, -3), Size = new(93, 95) };
    private readonly Text TextMemberName = RowLook.NewName(new(210, -24), width: 320), role = RowLook.NewName(new(370, 20), width: 160);
    private readonly RowScore TextMemberStars = new() { Position = new(210, 20) };
    private readonly BandReward reward = new();

    public TeamMemberRowObject() => Object.Size = new(550, 125);

    public string CurrentRowId { get; private set; } = "";

    public void UpdateContent(TeamPlayer member)
    {
        CurrentRowId = member.Id;
        TextMemberName.Value = member.Name;
        TextMemberStars.Value = member.Star;
        TextMemberRank.Rank = member.Rank;
        ImageTeamMemberRole.IsActive = role.IsActive = member.Role is TeamRole.Leader or TeamRole.CoLeader;
        (ImageTeamMemberRole.Source, role.Value) = member.Role == TeamRole.Leader
            ? ("teams/RoleLeader", LocalizationManager.TeamLeader())
            : ("teams/RoleCoLeader", LocalizationManager.TeamCoLeader());
        ImageTeamMemberAvatar.Show(member.Image);
        if (member.IsTeamTournamentElement) ModifyForTeamTournamentLeaderboards(member);
        else ModifyForTeamMemberList();
    }

    public void ModifyForTeamMemberList()
    {
        reward.IsActive = false;
        TextMemberStars.Icon = "Star";
        TextMemberName.Size = new(320, 40);
        RowBackground.Color = CurrentRowId == PlayerId.Value ? RowLook.Own : RowLook.Team;
    }

    public void ModifyForTeamTournamentLeaderboards(TeamPlayer member)
    {
        role.IsActive = false;
        TextMemberStars.Icon = "TeamTournament01_Icon";
        TextMemberName.Size = new(180, 40);
        RowBackground.Color = CurrentRowId == PlayerId.Value ? RowLook.OwnInArena : RowLook.Arena;
        reward.Show(member.Id, member.Rank, TeamTournamentConfig.TournamentData.PlayerRanks);
    }

    public void OnRowClicked()
    {
        OtherTeamMemberId.Value = CurrentRowId;
        RequestMemberAction.Raise();
    }

    protected override void Layout()
    {
        (role.Style, role.FontSize, role.Align) = (RowLook.FaintInk, 24, Place.Right);
        RowBackground.Children.Add(
            new FlatButton { Name = "Row", RelativeSize = Vector2.One, Clicked = OnRowClicked },
            TextMemberRank, ImageTeamMemberRole, ImageTeamMemberAvatar, TextMemberName, TextMemberStars, role, reward);
        Object.Children.Add(RowBackground);
    }
}

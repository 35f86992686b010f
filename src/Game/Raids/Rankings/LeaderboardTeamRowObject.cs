/*
 * Shows a team in one of three looks, chosen by two flags of its data: a tournament row with rank
 * and prize, a search result with buttons but no rank, or a leaderboard row with a rank and
 * neither of the others. UpdateContent fills the parts and lets Arrange place them. Taps go
 * through Select, which stores the team's id in the shared SelectedTeamId and then raises the
 * event for the chosen action.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Social;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>A team's row in a leaderboard, in the results of a search, or with its prize in a tournament.</summary>
public sealed class LeaderboardTeamRowObject : Component, ICell
{
    public LocalizationManager LocalizationManager = null!;
    public TeamConfig TeamConfig = null!;
    public TeamTournamentConfig TeamTournamentConfig = null!;
    public StringVariable SelectedTeamId = null!;
    public GameEvent RequestTeamJoinRequest = null!, OpenTeamInfoPopup = null!;

    private readonly Panel RowBackground = RowLook.NewPlate();
    private readonly RankMark rank = new();
    private readonly TeamBadge ImageTeamBadge = new() { Anchor = Place.Left };
    private readonly Text TeamName = RowLook.NewName(default, width: 220), TeamPopulation = RowLook.NewName(default, width: 84);
    private readonly RowScore TeamTotalStars = new() { Icon = "Star", Size = new(134, 38) };
    private readonly BandReward reward = new();
    private readonly FlatButton wholeRow = new() { Name = "Row", RelativeSize = Vector2.One };
    private readonly PushButton ButtonInfo = new()
    {
        Name = "TeamInfo", Icon = "ArrowRight", Color = ButtonColor.Blue, Anchor = Place.Right, Position = new(-56, -3), Size = new(84, 78),
    };

    private readonly PushButton ButtonJoin = new()
    {
        Name = "JoinFromRow", Anchor = Place.Right, Position = new(-172, -3), Size = new(138, 78), FontSize = 24,
    };

    public LeaderboardTeamRowObject() => Object.Size = RowLook.Size with { Y = 125 };

    public string CurrentTeamID { get; private set; } = "";

    public void UpdateContent(LeaderboardTeamDataObject item)
    {
        CurrentTeamID = item.Id;
        TeamName.Value = item.Name;
        TeamPopulation.Value = $"{item.Population}/{Wire.TeamLimits.MostMembers}";
        TeamTotalStars.Value = item.Star;
        rank.Rank = item.Rank;
        ImageTeamBadge.Badge = item.Badge;
        // The tap on the whole row does the same as the info button, so both are switched
        // together. Rows outside a search don't react to taps.
        ButtonInfo.IsActive = wholeRow.IsActive = item.IsInfoButtonEnabled;
        // Joining is offered only in a search result, for a team with a free place, to a player
        // who is in no team and has no application pending with this one. A population equal to
        // MostMembers already hides the button.
        ButtonJoin.IsActive = item.IsInfoButtonEnabled && item.Population < Wire.TeamLimits.MostMembers && !TeamConfig.IsInTeam
            && !TeamConfig.TeamIdsWithPendingApplication.Contains(item.Id);
        // The tournament flag is tested first, so it wins over the search flag here and for the
        // rank below.
        RowBackground.Color = item.IsTeamTournamentElement ? RowLook.Arena : item.IsInfoButtonEnabled ? RowLook.Plain : RowLook.Team;
        Arrange(isRankEnabled: item.IsTeamTournamentElement || !item.IsInfoButtonEnabled);
        // TournamentData is read for tournament rows only. Other rows must hide the prize, since
        // the row may have shown one for an earlier team.
        if (item.IsTeamTournamentElement) reward.Show(item.Id, item.Rank, TeamTournamentConfig.TournamentData.TeamRanks);
        else reward.IsActive = false;
    }

    public void OnButtonClickedInfo() => Select(OpenTeamInfoPopup);

    public void OnButtonClickedJoin() => Select(RequestTeamJoinRequest);

    protected override void Layout()
    {
        (TeamPopulation.Style, TeamPopulation.FontSize) = (RowLook.FaintInk, 24);
        ButtonInfo.Clicked = wholeRow.Clicked = OnButtonClickedInfo;
        (ButtonJoin.Text, ButtonJoin.Clicked) = (LocalizationManager.TeamButtonJoin(), OnButtonClickedJoin);
        RowBackground.Children.Add(
            wholeRow, rank, ImageTeamBadge, TeamName, TeamTotalStars, TeamPopulation, reward, ButtonJoin, ButtonInfo);
        Object.Children.Add(RowBackground);
    }

    /// <summary>Places the parts of the row. Without a rank they move to the left, which makes room for the buttons.</summary>
    private void Arrange(bool isRankEnabled)
    {
        // The left edge of the name and the stars. With a rank they start at 170 and the
        // population at 170 + 140 = 310; without one, at 118 and 118 + 126 = 244.
        float words = isRankEnabled ? 170 : 118;
        rank.IsActive = isRankEnabled;
        (ImageTeamBadge.Position, ImageTeamBadge.Size) = (new(isRankEnabled ? 122 : 60, -3), new(isRankEnabled ? 80 : 94));
        (TeamName.Position, TeamName.Size) = (new(words, -24), TeamName.Size with { X = isRankEnabled ? 220 : 196 });
        (TeamTotalStars.Position, TeamPopulation.Position) = (new(words, 20), new(words + (isRankEnabled ? 140 : 126), 20));
    }

    private void Select(GameEvent action)
    {
        // The id is empty until UpdateContent has run, and a tap before that does nothing.
        if (CurrentTeamID == "") return;
        // Store the id first, so that whoever handles the event finds the team that was tapped.
        SelectedTeamId.Value = CurrentTeamID;
        action.Raise();
    }
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The popup of one team, with its members and the buttons to join or leave it.</summary>
public sealed partial class PanelTeamInfo(PanelHandlerTeam screen) : Component
{
    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TeamConfig TeamConfig = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public StringVariable PlayerId = null!, SelectedTeamId = null!;
    public IntVariable PlayerStar = null!;
    public GameEvent RequestTeamLeave = null!;

    [Asset("RequestTeamJoinRequest")]
    public GameEvent RequestTeamJoin = null!;

    private string currentTeamId = "";

    private Team? Team => TeamConfig.GetTeamWithId(currentTeamId);
    private bool IsPending => TeamConfig.TeamIdsWithPendingApplication.Contains(currentTeamId);
    private NotificationController? Toasts => NotificationControllerLocator.ObjectHeld;

    public void SetPanelTeamId(string teamId) => currentTeamId = teamId;

    public void FillPanels(string teamId)
    {
        SetPanelTeamId(teamId);
        PanelTeamMemberActions.DisableBasePanel();
        FillPanels();
        InitializeOrReloadRsv();
    }

    public void FillPanels()
    {
        if (Team is not { } team) return;
        (TextTeamName.Value, TextTeamDescription.Value) = (team.Name, team.Description);
        (TextTeamMembers.Value, TextTeamStars.Value) = ($"{team.Population}/{TeamLimits.MostMembers}", $"{team.TotalStars}");
        TextTeamAvailability.Value = team.IsOpen ? LocalizationManager.TeamOpen() : LocalizationManager.TeamClosed();
        TextRequiredStars.Value = $"{team.RequiredStars}";
        SelectBadge(team.Badge);
        ShowButtons(team);
    }

    public void InitializeOrReloadRsv()
    {
        if (Team is { } team) RecyclableScrollRectTeamMembers.Initialize(team);
    }

    /// <summary>Updates the popup after the team has changed. The list keeps its place; the actions for a member are closed.</summary>
    public void Refill()
    {
        if (!IsLive || Team is not { } team) return;
        HideTeamMemberActionsPopup();
        FillPanels();
        RecyclableScrollRectTeamMembers.DataSource = team;
        RecyclableScrollRectTeamMembers.RefreshCells();
    }

    public void SelectBadge(int index) => ImageTeamBadge.Badge = index;

    public void OnButtonClickedJoin()
    {
        if (Team is not { } team) return;
        TeamAudioManager.PlayButtonSfx();
        if (IsFull(team)) Toasts?.DisplayNotificationTeamFull();
        else if (PlayerStar.Value < team.RequiredStars) Toasts?.DisplayNotificationNeedMoreStars();
        else if (IsPending) Toasts?.DisplayNotificationAlreadyAppliedToTeam();
        else
        {
            TeamConfig.TeamIdsWithPendingApplication.Add(team.Id);
            (ButtonTeamJoin.Color, SelectedTeamId.Value) = (ButtonColor.Grey, team.Id);
            RequestTeamJoin.Raise();
        }
    }

    public void OnButtonClickedLeave() => RequestTeamLeave.Raise();

    [Hears("RequestMemberAction")]
    public void ObserveOpenTeamMemberActionsPopup() => PanelTeamMemberActions.OpenAt(Game.Input.Pointer.Position, currentTeamId);

    public void HideTeamMemberActionsPopup() => PanelTeamMemberActions.HideTeamMemberActionsPopup();

    private static bool IsFull(Team team) => team.Members.Count >= TeamLimits.MostMembers;

    private void ShowButtons(Team team)
    {
        bool isOwn = TeamConfig.IsInTeam && team == TeamConfig.Team;
        bool isLeader = isOwn && team.DictionaryMembers.GetValueOrDefault(PlayerId.Value)?.Role == TeamRole.Leader;
        ButtonTeamJoin.IsActive = !TeamConfig.IsInTeam;
        ButtonTeamLeave.IsActive = isOwn;
        ButtonTeamEdit.IsActive = isLeader;
        ButtonTeamLeave.Position = ButtonTeamLeave.Position with { X = isLeader ? -ButtonTeamEdit.Position.X : 0 };
        ButtonTeamJoin.Color = IsPending || IsFull(team) ? ButtonColor.Grey : ButtonColor.Green;
        ButtonTeamJoin.Text = IsPending ? LocalizationManager.TeamButtonPending()
            : team.IsOpen ? LocalizationManager.TeamButtonJoin()
            : LocalizationManager.TeamButtonApply();
    }
}

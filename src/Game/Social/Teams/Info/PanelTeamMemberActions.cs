using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>A small panel beside the player's finger, with all that he can do about one team member.</summary>
public sealed class PanelTeamMemberActions : Component
{
    private const float Width = 236, BaseHeight = 80, BaseButtonsHeight = 70, FurthestRight = 400, PopSeconds = 0.2f;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TeamConfig TeamConfig = null!;
    public FriendshipDatabase FriendshipDatabase = null!;
    public StringVariable PlayerId = null!, OtherTeamMemberId = null!, FriendshipId = null!, VisitPlayerId = null!;
    public GameEvent MapLocationClickedOldMetaVisiting = null!, RequestTeamMemberAddFriend = null!;
    public GameEvent RequestTeamMemberPromote = null!, RequestTeamMemberDemote = null!, RequestTeamMemberKick = null!;

    private readonly Button BasePanel = new() { Name = "MemberActions", RelativeSize = Vector2.One, IsActive = false };
    private readonly Panel BaseContentPanel = new()
    {
        Color = PanelColor.Plum, Anchor = Place.TopLeft, Pivot = Place.TopLeft, Radius = 22, EdgeDepth = 6, IsTouchable = true,
    };
    private readonly SceneObject BasePanelButtons = new() { Anchor = Place.Top, Position = new(0, BaseHeight - 6) };
    private readonly Avatar ImageTeamMemberAvatar = new() { Anchor = Place.TopLeft, Position = new(42, 39), Size = new(54, 56) };
    private readonly Text TextMemberName = new()
    {
        Anchor = Place.TopLeft, Position = new(150, 38), Size = new(148, 44), FontSize = 24, MaxLines = 1, IsRich = false,
        Align = Place.Left, Style = PanelColor.Night.TextStyle,
    };
    private readonly PushButton ButtonPromoteMember = Key("Promote", ButtonColor.Green);
    private readonly PushButton ButtonDemoteMember = Key("Demote", ButtonColor.Gold);
    private readonly PushButton ButtonKickMember = Key("Kick", ButtonColor.Red), ButtonVisit = Key("Visit", ButtonColor.Blue);
    private readonly PushButton ButtonAddFriend = Key("AddFriend", ButtonColor.Green);

    /// <summary>The id of the team member for whom the panel is open.</summary>
    private string memberId = "";
    private bool isClosing;

    public void OpenAt(Vector2 pointer, string teamId)
    {
        if (!SetPanelInfo(teamId)) return;
        var corner = Object.ToLocal(pointer) + new Vector2(20, -35);
        var furthest = new Vector2(FurthestRight, Object.Size.Y - BaseContentPanel.Size.Y);
        BaseContentPanel.KillTweens();
        (BaseContentPanel.Position, BaseContentPanel.Scale) = (Vector2.Min(corner, furthest), Vector2.Zero);
        (BasePanel.IsActive, isClosing) = (true, false);
        BaseContentPanel.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
    }

    /// <summary>Fills the panel for the member in OtherTeamMemberId. Returns false if he has left the team.</summary>
    public bool SetPanelInfo(string teamId)
    {
        var team = TeamConfig.GetTeamWithId(teamId);
        if (team?.DictionaryMembers.GetValueOrDefault(OtherTeamMemberId.Value) is not { } member) return false;
        (memberId, TextMemberName.Value) = (member.Id, member.Name);
        ImageTeamMemberAvatar.Show(member.Image);
        DisableAllButtons();
        if (TeamConfig.IsInTeam && member.Id != PlayerId.Value) OfferActions(team, member);
        int count = 0;
        foreach (var button in BasePanelButtons.Children)
            if (button.IsActive) button.Position = new(0, (count++ + 0.5f) * BaseButtonsHeight - 4);
        BaseContentPanel.Size = new(Width, BaseHeight + BaseButtonsHeight * count);
        return true;
    }

    public void DisableAllButtons()
    {
        foreach (var button in BasePanelButtons.Children) button.IsActive = false;
    }

    public void DisableBasePanel() => BasePanel.IsActive = false;

    public void HideTeamMemberActionsPopup()
    {
        if (!BasePanel.IsActive || isClosing) return;
        isClosing = true;
        BaseContentPanel.KillTweens();
        BaseContentPanel.ScaleTo(0, PopSeconds).Ease(Ease.InBack).OnComplete(DisableBasePanel);
    }

    public void OnButtonClickedAddFriend()
    {
        if (FriendshipDatabase.IsFull()) NotificationControllerLocator.ObjectHeld?.DisplayNotificationFriendLimit();
        else Act(FriendshipId, RequestTeamMemberAddFriend);
    }

    public void OnButtonClickVisitPlayerMeta() => Act(VisitPlayerId, MapLocationClickedOldMetaVisiting);

    public void OnButtonClickedPromoteMember() => Act(OtherTeamMemberId, RequestTeamMemberPromote);

    public void OnButtonClickedDemoteMember() => Act(OtherTeamMemberId, RequestTeamMemberDemote);

    public void OnButtonClickedKickMember() => Act(OtherTeamMemberId, RequestTeamMemberKick);

    protected override void Layout()
    {
        (Object.RelativeSize, BasePanel.Clicked) = (Vector2.One, HideTeamMemberActionsPopup);
        Add(ButtonPromoteMember, LocalizationManager.TeamPromote(), OnButtonClickedPromoteMember);
        Add(ButtonDemoteMember, LocalizationManager.TeamDemote(), OnButtonClickedDemoteMember);
        Add(ButtonKickMember, LocalizationManager.TeamKick(), OnButtonClickedKickMember);
        Add(ButtonVisit, LocalizationManager.TeamVisit(), OnButtonClickVisitPlayerMeta);
        Add(ButtonAddFriend, LocalizationManager.TeamAddFriend(), OnButtonClickedAddFriend);
        BaseContentPanel.Children.Add(ImageTeamMemberAvatar, TextMemberName, BasePanelButtons);
        BasePanel.Children.Add(BaseContentPanel);
        Object.Children.Add(BasePanel);

        void Add(PushButton button, string text, Action clicked)
        {
            (button.Text, button.Clicked) = (text, clicked);
            BasePanelButtons.Children.Add(button);
        }
    }

    private static PushButton Key(string name, SurfaceColor color) => new()
    {
        Name = name, Color = color, Size = new(Width - 24, 64), FontSize = 25,
    };

    private void OfferActions(Team team, TeamPlayer member)
    {
        bool isLeader = team.DictionaryMembers.GetValueOrDefault(PlayerId.Value)?.Role == TeamRole.Leader;
        ButtonPromoteMember.IsActive = isLeader && member.Role == TeamRole.Member;
        ButtonDemoteMember.IsActive = isLeader && member.Role != TeamRole.Member;
        ButtonKickMember.IsActive = team.IsPlayerIdLeaderOrCoLeader(PlayerId.Value) && !team.IsPlayerIdLeaderOrCoLeader(member.Id);
        (ButtonVisit.IsActive, ButtonAddFriend.IsActive) = (true, FriendshipDatabase.GetFriend(member.Id) == null);
    }

    private void Act(StringVariable subject, GameEvent request)
    {
        if (isClosing) return;
        HideTeamMemberActionsPopup();
        subject.Value = memberId;
        request.Raise();
    }
}

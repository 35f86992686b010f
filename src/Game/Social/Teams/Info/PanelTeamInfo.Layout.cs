using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelTeamInfo
{
    private static readonly TextStyle White = TextStyle.Plain(PaletteColors.Cream);

    private readonly PanelTeamMemberActions PanelTeamMemberActions = new();
    private readonly TeamBadge ImageTeamBadge = new() { Position = new(-186, -68), Size = new(160) };
    private readonly Title TextTeamName = new()
    {
        Position = new(78, -114), Size = new(350, 64), FontSize = 44, IsRich = false, Align = Place.Left,
    };
    private readonly Text TextTeamDescription = new()
    {
        Position = new(82, -28), Size = new(358, 104), FontSize = 24, Style = White, IsRich = false, Align = Place.TopLeft,
    };
    private readonly Text TextTeamMembers = Figure(), TextTeamStars = Figure(), TextTeamAvailability = Figure();
    private readonly Text TextRequiredStars = Figure();
    private readonly RecyclableScrollRect RecyclableScrollRectTeamMembers = new()
    {
        Name = "Members", PrototypeCell = static () => new TeamMemberRowObject(), Size = new(550, 544),
    };
    private readonly PushButton ButtonTeamJoin = new() { Name = "JoinTeam", Position = new(0, 452), Size = new(340, 100), ClickSound = "" };
    private readonly PushButton ButtonTeamLeave = new()
    {
        Name = "LeaveTeam", Color = ButtonColor.Red, Position = new(0, 452), Size = new(260, 96),
    };
    private readonly PushButton ButtonTeamEdit = new()
    {
        Name = "EditTeam", Color = ButtonColor.Blue, Position = new(140, 452), Size = new(260, 96),
    };

    public Picture TeamInfoElevation { get; } = new() { Position = new(0, -350), Size = new(560, 330) };
    public Picture MemberRowsBackground { get; } = new() { Position = new(0, 108), Size = new(570, 560) };

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        ButtonTeamJoin.Clicked = OnButtonClickedJoin;
        (ButtonTeamLeave.Text, ButtonTeamLeave.Clicked) = (LocalizationManager.TeamLeave(), screen.ShowTeamLeavePrompt);
        (ButtonTeamEdit.Text, ButtonTeamEdit.Clicked) = (LocalizationManager.TeamEdit(), screen.ShowTeamInfoEditPopup);
        TeamInfoElevation.Children.Add(
            ImageTeamBadge, TextTeamName, TextTeamDescription,
            Fact(0, LocalizationManager.TeamMembers(), TextTeamMembers), Fact(1, LocalizationManager.TeamStars(), TextTeamStars),
            Fact(2, LocalizationManager.TeamType(), TextTeamAvailability),
            Fact(3, LocalizationManager.TeamRequiredStars(), TextRequiredStars));
        MemberRowsBackground.Children.Add(RecyclableScrollRectTeamMembers);
        var frame = new PopupFrame
        {
            Position = new(0, 30), Size = new(600, 1070), IsTouchable = true, Closed = screen.OnButtonClickedHideTeamInfoPopup,
            Content = { Children = { TeamInfoElevation, MemberRowsBackground, ButtonTeamJoin, ButtonTeamLeave, ButtonTeamEdit } },
        };
        Object.Children.Add(frame, PanelTeamMemberActions);
    }

    private static Text Figure() => new()
    {
        Position = new(0, 26), Size = new(114, 40), FontSize = 28, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    private static Panel Fact(int column, string label, Text figure) => new()
    {
        Color = PanelColor.Night, Position = new(column * 133 - 200, 86), Size = new(126, 112), Radius = 18, EdgeDepth = 4,
        HasShadow = false,
        Children = { new Text { Value = label, Position = new(0, -22), Size = new(116, 54), FontSize = 20, Style = White }, figure },
    };
}

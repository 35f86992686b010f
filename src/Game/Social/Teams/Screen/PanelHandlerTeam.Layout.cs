using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Social;

public sealed partial class PanelHandlerTeam
{
    private const byte Dimmed = 128, BarelyDimmed = 13;

    private static readonly Vector2 Below = new(0, GameHost.CanvasSize.Y);

    private readonly string[] SpriteBackground = ["", ""];
    private readonly Picture ImageBackground = new() { RelativeSize = Vector2.One };
    private readonly Picture TeamBackgroundHeader = new() { Anchor = Place.Top, Pivot = Place.Top, Size = new(640, 230) };
    private readonly PushButton[] tabs = [Tab("Tab00", -150), Tab("Tab01", 150)];
    private readonly PanelTeamBrowse PopupBaseTeamBrowse = new();
    private readonly PanelTeamTimeline PanelTeamTimeline;
    private readonly PanelTeamCreateEdit PanelTeamCreateEdit, PopupTeamCreateEdit;
    private readonly PanelTeamInfo PanelTeamInfo;
    private readonly PanelTeamEmoteSelection PanelTeamEmoteSelection;
    private readonly PanelTeamBadgeSelection PanelTeamBadgeSelection;

    // The popups inside this screen. Each dims the page, and its first child slides in and out.
    private readonly Backdrop PopupBaseTeamInfo = new(), editPopup = new(), badgePopup = new(), emotePopup = new();
    private readonly Backdrop PanelBaseTeamLeave = new();
    private Vector2 moveOutEndPositionParam;

    public PanelHandlerTeam()
    {
        PanelTeamTimeline = new(this);
        PanelTeamInfo = new(this);
        PanelTeamEmoteSelection = new(this);
        PanelTeamBadgeSelection = new(this);
        (PanelTeamCreateEdit, PopupTeamCreateEdit) = (new(this, isEditing: false), new(this, isEditing: true));
    }

    protected override Vector2? MoveInStartPosition => Below;
    protected override float MoveInAnimationDuration => 0.3f;

    /// <summary>0, so that the screen doesn't move too far and back, which would show what lies behind it.</summary>
    protected override float MoveEaseAmplitude => 0;

    public void ShowBadgePopup() => OpenInnerPopup(badgePopup, Dimmed, PanelTeamBadgeSelection.PopulateBadges);

    public void HideBadgePopup() => HidePopup(badgePopup);

    public void ShowTeamInfoPopup() => OpenInnerPopup(PopupBaseTeamInfo, Dimmed, () => PanelTeamInfo.FillPanels(SelectedTeamId.Value));

    public void OnButtonClickedHideTeamInfoPopup() => HidePopup(PopupBaseTeamInfo);

    public void HideTeamInfoPopup(Action onComplete) => HidePopup(PopupBaseTeamInfo, onComplete);

    public void ShowTeamInfoEditPopup() => OpenInnerPopup(editPopup, Dimmed, () => PopupTeamCreateEdit.FillPanels(TeamConfig.Team.Id));

    public void OnButtonClickedHideTeamInfoEditPopup() => HidePopup(editPopup);

    public void ShowTeamLeavePrompt() => OpenInnerPopup(PanelBaseTeamLeave, Dimmed);

    public void HideTeamLeavePrompt() => HidePopup(PanelBaseTeamLeave);

    public void ShowEmotePopup() =>
        OpenInnerPopup(emotePopup, BarelyDimmed, PanelTeamEmoteSelection.Initialize, (YUp.Canvas(81, -939), YUp.Canvas(81, -274)));

    public void HideEmotePopup() => HidePopup(emotePopup);

    protected override SceneObject CreatePanel()
    {
        var closeButton = new CrossButton { Anchor = Place.TopRight, Position = new(-52, 74) };
        closeButton.Clicked = HidePanel;
        tabs[0].Clicked = OnButtonClickedTab00;
        tabs[1].Clicked = OnButtonClickedTab01;
        TeamBackgroundHeader.Children.Add(
            new Picture { Source = "teams/IconTeam", Position = new(-250, -34), Size = new(100) },
            new Title { Value = LocalizationManager.TeamTeams(), Position = new(0, -34), Size = new(380, 80), FontSize = 60 },
            tabs[0], tabs[1], closeButton);
        return new SceneObject
        {
            Name = "TeamScreen", RelativeSize = Vector2.One, IsOpaque = true,
            Children =
            {
                ImageBackground, PanelTeamTimeline, PopupBaseTeamBrowse, PanelTeamCreateEdit, TeamBackgroundHeader,
                Inner(emotePopup, PanelTeamEmoteSelection), Inner(PopupBaseTeamInfo, PanelTeamInfo), Inner(editPopup, PopupTeamCreateEdit),
                Inner(badgePopup, PanelTeamBadgeSelection), Inner(PanelBaseTeamLeave, LeavePrompt()),
            },
        };
    }

    private static PushButton Tab(string name, float x) => new() { Name = name, Position = new(x, 52), Size = new(288, 78), FontSize = 32 };

    private static bool IsLeaving(Backdrop panel) => panel.Children[1].IsActive;

    private Backdrop Inner(Backdrop panel, SceneObject content)
    {
        (panel.IsActive, panel.Clicked) = (false, () => HidePopup(panel));
        panel.Children.Add(content, new SceneObject { Name = "ClosingShield", IsTouchable = true, RelativeSize = Vector2.One });
        return panel;
    }

    private PopupFrame LeavePrompt() => new()
    {
        Size = new(540, 480), IsTouchable = true, Closed = HideTeamLeavePrompt,
        Content =
        {
            Children =
            {
                new Skeleton("Dumpling") { Animation = "Cry", Position = new(0, -126), Size = new(190) },
                new Text
                {
                    Value = LocalizationManager.TeamLeaveQuestion(), Position = new(0, 26), Size = new(460, 96), Style = RowLook.Ink,
                },
                new PushButton
                {
                    Name = "Stay", Text = LocalizationManager.TeamStay(), Position = new(-122, 146), Size = new(224, 92),
                    Clicked = HideTeamLeavePrompt,
                },
                new PushButton
                {
                    Name = "ConfirmLeave", Text = LocalizationManager.TeamLeave(), Color = ButtonColor.Red, Position = new(122, 146),
                    Size = new(224, 92), Clicked = ConfirmLeave,
                },
            },
        },
    };

    private void ConfirmLeave()
    {
        HideTeamLeavePrompt();
        PanelTeamInfo.OnButtonClickedLeave();
    }

    private void LoadBackgrounds(PopupWait wait)
    {
        var design = DesignConfigTeam;
        ContentStore.LoadAssetAsync(design.TeamBackgroundBase, wait.Callback<string>(source => SpriteBackground[0] = source));
        ContentStore.LoadAssetAsync(design.TeamBackgroundBasePattern, wait.Callback<string>(source => SpriteBackground[1] = source));
        wait.For(PanelTeamInfo.TeamInfoElevation, design.TeamInfoElevation);
        wait.For(PanelTeamInfo.MemberRowsBackground, design.TeamBackgroundInner);
        wait.For(PopupBaseTeamBrowse.SearchResultsBackground, design.TeamBackgroundInnerBlue);
        wait.For(TeamBackgroundHeader, design.TeamBackgroundHeader);
        wait.For(PanelTeamTimeline.TeamBackgroundFooter, design.TeamBackgroundFooter);
        wait.For(PanelTeamTimeline.Curtain.Cloth, design.TeamTournamentCurtain);
        wait.For(PanelTeamTimeline.Curtain.RewardCloth, design.TeamTournamentCurtainReward);
    }

    private void SelectTab(int index, Action switchPage)
    {
        foreach (var (i, tab) in tabs.Index()) tab.Color = i == index ? ButtonColor.Gold : ButtonColor.Blue;
        switchPage();
    }

    private void ShowPage(SceneObject page, int background)
    {
        HideAllPanels();
        (page.IsActive, ImageBackground.Source) = (true, SpriteBackground[background]);
    }

    private void HideAllPanels()
    {
        foreach (var part in PanelContent.Children) part.IsActive = part == ImageBackground || part == TeamBackgroundHeader;
    }

    private void OpenInnerPopup(Backdrop panel, byte dimming, Action? openAction = null, (Vector2 From, Vector2 To)? way = null)
    {
        var content = panel.Children[0];
        (moveOutEndPositionParam, var moveInEndPositionParam) = way ?? (Below, Vector2.Zero);
        content.KillTweens();
        panel.IsActive = true;
        panel.Children[1].IsActive = false;
        panel.Dimming = 0;
        content.Position = moveOutEndPositionParam;
        openAction?.Invoke();
        panel.DimTo(dimming, MoveInAnimationDuration);
        content.MoveTo(moveInEndPositionParam, MoveInAnimationDuration).Ease(Ease.OutBack);
    }

    /// <summary>Closes a popup of the team screen. Its buttons ignore taps while it slides out, so that nothing is done twice.</summary>
    private void HidePopup(Backdrop panel, Action? onComplete = null)
    {
        var content = panel.Children[0];
        panel.Children[1].IsActive = true;
        content.KillTweens();
        panel.DimTo(0, MoveInAnimationDuration);
        content.MoveTo(moveOutEndPositionParam, MoveInAnimationDuration).Ease(Ease.InBack).OnComplete(() =>
        {
            panel.IsActive = false;
            // The caret returns to the chat if the popup's own text field has had it.
            if (PanelTeamTimeline.IsLive && Game.Input.Focus is not { IsLive: true }) PanelTeamTimeline.OnButtonClickedChat();
            onComplete?.Invoke();
        });
    }
}

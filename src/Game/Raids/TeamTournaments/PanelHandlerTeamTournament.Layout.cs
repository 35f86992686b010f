/*
 * Builds the node tree of the team tournament popup and wires its buttons, while the other part of
 * the class fills in the values. CreatePanel hangs two independent pairs of full-size layers in
 * the frame: invitation or standings, and running or ended. SetPanelData activates one layer of
 * each pair, so an ended tournament combines the standings with the ended layer. What needs the
 * injected LocalizationManager or TeamTournamentConfig is set in CreatePanel, and the rest in the
 * field initializers.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerTeamTournament
{
    private readonly PopupFrame frame = new() { Position = new(0, 20), Size = new(596, 1000) };
    /// <summary>
    /// Has no source here. Both ways of opening the popup wait for it with the picture that
    /// DesignConfigTeam names.
    /// </summary>
    private readonly Picture TeamTournamentPopupBackground = new() { RelativeSize = Vector2.One };
    private readonly SceneObject PanelBasePreTournament = Filling("Invitation"), PanelBaseInGameTournament = Filling("Standings");
    private readonly SceneObject runningView = Filling("Running"), endedView = Filling("Ended");
    /// <summary>
    /// The index is the tab number that SetTabButtons works with: 0 lists the teams, 1 the members
    /// of the player's team. The centres are 276 apart and a tab is 266 wide, which leaves a gap of
    /// 10.
    /// </summary>
    private readonly PushButton[] imageButtonTabs = [Tab("TabTeams", -138), Tab("TabMyTeam", 138)];
    private readonly Text TextPreTournamentPlayerTokenCount = Words(new(0, 92), new(300, 66), fontSize: 56);

    /// <summary>The player's points as a share of those that he needs to take part.</summary>
    private readonly ProgressBar barToParticipate = new() { Color = ButtonColor.Gold, Position = new(-18, 150), Size = new(340, 44) };
    private readonly Text pointsToParticipate = Words(new(198, 150), new(80, 50), fontSize: 38);

    /// <summary>
    /// Shows the player in the invitation. With IsRanked false the row hides its rank mark and
    /// looks for a prize in an empty list, so the rank that SetPanelData leaves unset doesn't
    /// matter.
    /// </summary>
    private readonly TeamTournamentRowObject PreTournamentRowObjectPlayer = new()
    {
        IsRanked = false, Object = { Name = "OwnRow", Anchor = Place.Bottom, Position = new(0, -90) },
    };

    /// <summary>
    /// One list serves both tabs, because its row type has an UpdateContent for a team and one for
    /// a member. SetTabButtons switches the content by passing another database to Initialize.
    /// </summary>
    private readonly RecyclableScrollRect list = new()
    {
        Name = "Ranking", PrototypeCell = static () => new TeamTournamentRowObject(), Anchor = Place.Top, Pivot = Place.Top,
        Position = new(0, 348), Size = new(RowLook.Size.X, 616), Softness = new(0, 12),
    };

    protected override SceneObject CreatePanel()
    {
        (frame.Title, frame.Closed) = (LocalizationManager.TeamTournamentTitle(), HidePanel);
        (imageButtonTabs[0].Text, imageButtonTabs[0].Clicked) = (LocalizationManager.TeamTeams(), OnButtonClickedTab00);
        (imageButtonTabs[1].Text, imageButtonTabs[1].Clicked) = (LocalizationManager.TeamMyTeam(), OnButtonClickedTab01);
        // The tabs go into the standings layer together with the list, so the invitation hides
        // them too. ObserveResponseTeamTournamentConfig reads the same layer's IsActive to decide
        // whether there is a ranking to refresh.
        PanelBaseInGameTournament.Children.Add(imageButtonTabs[0], imageButtonTabs[1], list);
        PanelBasePreTournament.Children.Add(
            new Picture { Source = TeamTournamentConfig.TournamentToken, Position = new(0, -84), Size = new(270) },
            TextPreTournamentPlayerTokenCount, barToParticipate, pointsToParticipate, PreTournamentRowObjectPlayer,
            Words(new(0, 245), new(500, 130), fontSize: 38, LocalizationManager.PopupTeamTournamentJoinText(1)));
        // The countdown and the info button belong to the running layer, so they disappear with it
        // once the final rankings are shown.
        runningView.Children.Add(
            new TimeLeft(TeamTournamentConfig.CountdownData) { Anchor = Place.Top, Position = new(0, 222) },
            new FlatButton
            {
                Name = "TournamentInfo", Anchor = Place.TopLeft, Position = new(58, 66), Size = new(60),
                Clicked = () => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowPanelTeamTournamentInfo(),
                Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
            });
        endedView.Children.Add(
            Words(new(0, -276), new(520, 52), fontSize: 32, LocalizationManager.PopupTournamentGeneralEnded()),
            new PushButton
            {
                Name = "Continue", Text = LocalizationManager.WildContinue(), Anchor = Place.Bottom, Position = new(0, 70),
                Size = new(340, 100), Clicked = HidePanel,
            });
        frame.Content.Children.Add(
            TeamTournamentPopupBackground,
            new Picture { Source = "teams/TeamTournamentPodium", Anchor = Place.Top, Position = new(0, 120), Size = new(560, 200) },
            PanelBasePreTournament, PanelBaseInGameTournament, runningView, endedView);
        return frame;
    }

    /// <summary>
    /// A relative size of one makes the layer as large as its parent, so anchors inside it refer to
    /// the parent's edges. It is static because field initializers call it.
    /// </summary>
    private static SceneObject Filling(string name) => new() { Name = name, RelativeSize = Vector2.One };

    private static PushButton Tab(string name, float x) =>
        new() { Name = name, Anchor = Place.Top, Position = new(x, 300), Size = new(266, 76), FontSize = 30 };

    /// <summary>
    /// The words stay empty for texts whose value SetPanelData supplies, such as the player's
    /// points and the goal.
    /// </summary>
    private static Text Words(Vector2 position, Vector2 size, float fontSize, string words = "") =>
        new() { Value = words, Position = position, Size = size, Style = PanelColor.Plum.TextStyle, FontSize = fontSize };
}

/*
 * Builds the node tree of the tournament popup, while the other part of the class fills it for
 * each opening. The invitation and the ranking list exclude each other, and so do the running and
 * the ended layer; UpdatePanel switches both pairs. CreatePanel also fills the fixed texts of the
 * points panel and creates the info component, which the click handler and UpdatePanel need.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerTournament
{
    private readonly PopupFrame frame = new() { Position = new(0, 20), Size = new(596, 1040) };
    /// <summary>
    /// Gets no position, size or style here, as these depend on the tournament's type. UpdatePanel
    /// has them set by DesignConfigTournament.
    /// </summary>
    private readonly Title TitleText = new() { Anchor = Place.Top, FontSize = 68 };
    private readonly Picture header = new() { Anchor = Place.Top, Position = new(0, 118), Size = new(560, 200) };
    private readonly TournamentLeaders panelRankedProfilePicturesBase = new() { Anchor = Place.Top, Position = new(0, 112) };
    private readonly SceneObject runningView = new() { RelativeSize = Vector2.One }, endedView = new() { RelativeSize = Vector2.One };

    /// <summary>
    /// The progress bar of the next gift. It raises an event of its own when it is filled, because the usual one would let the game go on
    /// before the popup has closed.
    /// </summary>
    private readonly UIProgressBarController bar = new()
    {
        UIProgressBarFilled = new(), Object = { Anchor = Place.Top, Position = new(0, 322), Size = new(440, 46) },
    };

    private readonly Text textTournamentCollectedGifts = new()
    {
        Anchor = Place.Top, Position = new(0, 274), Size = new(340, 36), Style = RowLook.Ink, FontSize = 24,
    };
    private readonly SceneObject panelPreTournamentBase = new() { Position = new(0, 110) };
    private readonly Picture preTournamentToken = new() { Position = new(0, -70), Size = new(300) };
    private readonly Text preTournamentInfoText =
        new() { Position = new(0, 160), Size = new(500, 140), Style = RowLook.Ink, FontSize = 38 };
    /// <summary>
    /// Hangs directly in the frame's content and not in a layer that is switched, so the player's
    /// own row is there under the invitation as well as under the ranking.
    /// </summary>
    private readonly TournamentRowObject tournamentRowObjectPlayer =
        new() { Object = { Name = "OwnRow", Anchor = Place.Bottom, Position = new(0, -84) } };
    /// <summary>
    /// The index ties three places together: the raid name that CreatePanel asks for, the score
    /// beside it, and the points array in SetCurrentTournamentValues. A change of order or count
    /// has to be made in all of them.
    /// </summary>
    private readonly RowScore[] pointsPerRaid = [new(), new(), new(), new()];

    private readonly RecyclableScrollRect recyclableScrollRectTournamentPlayers = new()
    {
        Name = "Ranking", PrototypeCell = static () => new TournamentRowObject(), Anchor = Place.Top, Pivot = Place.Top,
        Position = new(0, 368), Size = new(RowLook.Size.X, 520), Softness = new(0, 12),
    };

    /// <summary>
    /// Starts hidden and is opened by the info button. UpdatePanel hides it again, so it doesn't
    /// stay open from an earlier showing.
    /// </summary>
    private readonly Panel panelTournamentInfoPopup = new()
    {
        Name = "PointsInfo", Anchor = Place.TopLeft, Pivot = Place.TopLeft, Position = new(30, 90), Size = new(500, 326), Radius = 44,
        IsActive = false,
    };

    protected override SceneObject CreatePanel()
    {
        // The bar is made in a field initializer, which can't read the instance's
        // TournamentConfig, so it is given the config here.
        bar.ProgressConfig = TournamentConfig;
        foreach (var (i, score) in pointsPerRaid.Index())
        {
            // The lines are 56 apart, from y = -118 for index 0 to 3 * 56 - 118 = 50 for index 3.
            var name = RowLook.NewName(new(26, i * 56 - 118), width: 330);
            name.Value = LocalizationManager.PopupTournamentRaid(i);
            score.Position = new(370, name.Position.Y);
            score.Size = new(110, 38);
            panelTournamentInfoPopup.Children.Add(name, score);
        }
        // Continues the same spacing as a fifth line: 4 * 56 - 118 = 106. It has no score beside
        // it, so it is wider.
        var bet = RowLook.NewName(new(26, 106), width: 448);
        bet.Value = LocalizationManager.PopupTournamentRaidBet();
        panelTournamentInfoPopup.Children.Add(bet);
        panelPreTournamentBase.Children.Add(preTournamentToken, preTournamentInfoText);
        // The gifts and their bar are part of the running layer, so the final ranking, for which
        // ShowGifts isn't called, never shows old progress.
        runningView.Children.Add(
            textTournamentCollectedGifts, bar, new TimeLeft(TournamentConfig.CountdownData) { Anchor = Place.Top, Position = new(0, 220) },
            new FlatButton
            {
                Name = "Info", Anchor = Place.TopLeft, Position = new(58), Size = new(60), Clicked = OnButtonClickedTournamentInfo,
                Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
            });
        // Continue calls HidePanel directly and isn't affected by SetClosable. That does no harm
        // to the progress showing, which keeps this layer inactive.
        endedView.Children.Add(
            new Text
            {
                Value = LocalizationManager.PopupTournamentGeneralEnded(), Anchor = Place.Top, Position = new(0, 290), Size = new(520, 110),
                Style = RowLook.Ink, FontSize = 38,
            },
            new PushButton
            {
                Name = "Continue", Text = LocalizationManager.WildContinue(), Anchor = Place.Bottom, Position = new(0, 70),
                Size = new(340, 100), Clicked = HidePanel,
            });
        // The info field is null until this line has run, so its users depend on the panel having
        // been created.
        frame.Components.Add(info = new() { PanelBase = panelTournamentInfoPopup });
        frame.Content.Children.Add(
            TitleText, header, panelRankedProfilePicturesBase, panelPreTournamentBase, recyclableScrollRectTournamentPlayers,
            tournamentRowObjectPlayer, runningView, endedView, panelTournamentInfoPopup);
        return frame;
    }
}

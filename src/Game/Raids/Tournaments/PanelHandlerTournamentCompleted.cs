/*
 * Asks for the result of the ended tournament when the popup opens, then fills the popup from it.
 * ShowPanel raises the request and passes SetPlayerLastTournamentResult as the step that follows
 * the answer. That step reads the old-tournament fields of TournamentConfig and the old ranking,
 * so they must be filled before it runs.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup with the player's final rank in a tournament, and the prize for it.</summary>
public sealed class PanelHandlerTournamentCompleted : PanelHandlerRankCompleted
{
    public TournamentConfig TournamentConfig = null!;
    public DesignConfigHolder DesignConfigHolderTournament = null!;
    public LeaderboardDatabase TournamentLeaderboardDatabaseOld = null!;
    public TournamentAnalytics TournamentAnalytics = null!;
    public GameEvent RequestTournamentOld = null!, ResponseTournamentOld = null!;

    private readonly TournamentLeaders panelRankedProfilePicturesBase = new() { Position = new(0, 50) };
    private readonly Text TextBottomInfo = new()
    {
        Position = new(0, 570), Size = new(560, 44), FontSize = 26, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    protected override string EndedText => LocalizationManager.PopupTournamentGeneralEnded();

    public override void ShowPanel() => ShowWhenReady(wait =>
    {
        // The wait is registered before the request is raised, so that an answer raised at once
        // isn't missed.
        wait.For(ResponseTournamentOld);
        RequestTournamentOld.Raise();
    }, SetPlayerLastTournamentResult);

    protected override SceneObject CreatePanel()
    {
        Banner.Children.Add(panelRankedProfilePicturesBase);
        TextBottomInfo.Value = LocalizationManager.PopupTournamentGeneralBottomInfo();
        var panel = base.CreatePanel();
        panel.Children.Add(TextBottomInfo);
        return panel;
    }

    private void SetPlayerLastTournamentResult()
    {
        int type = TournamentConfig.TypeOld;
        var design = DesignConfigTournament.Of(DesignConfigHolderTournament, type);
        design.SetCompletedTitle(TextTitle);
        design.SetTextInfo(TextTopWinner);
        (Banner.Position, Banner.Size) = (design.EndFrameIllustrationAnchoredPosition, design.EndFrameIllustrationRectSize);
        TextTitle.Value = LocalizationManager.PopupTournamentName(TournamentConfig.LookOf(type));
        Banner.Source = TournamentConfig.PictureOf(type, "EndFrameIllustration");
        panelRankedProfilePicturesBase.Show(type, TournamentLeaderboardDatabaseOld);
        ShowRank(TournamentConfig.OldPlayerRank, TournamentConfig.OldMaxRank);
        // With prize bands ending at 1, 3 and 10, OldMaxRank is 10, so rank 10 shows the text and
        // rank 11 doesn't. The type is checked too, because after a failed request it is -1 while
        // the rank can still be that of an earlier result.
        TextBottomInfo.IsActive = type != -1 && TournamentConfig.OldPlayerRank <= TournamentConfig.OldMaxRank;
        TournamentAnalytics.TournamentEnd();
    }
}

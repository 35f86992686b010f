using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// The player's rank in the season that is over, and its prize.
public sealed class PanelHandlerArenaCompleted : PanelHandlerRankCompleted
{
    public IntVariable PlayerLastArenaResult = null!;
    public ArenaConfig ArenaConfig = null!;

    protected override byte BackgroundImageMaxAlphaValue => 170;

    public override void ShowPanel()
    {
        base.ShowPanel();
        (Banner.Source, TitleText.Value) = ("arena/ArenaHall", LocalizationManager.MapMetaArenaTitle());
        ShowRank(PlayerLastArenaResult.Value, ArenaConfig.ArenaEndRewards.LastOrDefault()?.MaxRank ?? 0);
    }
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// The player's rank in the season that is over, and its prize.
public sealed class PanelHandlerArenaCompleted : PanelHandlerRankCompleted
{
    public IntVariable PlayerLastArenaResult = null!;

    public override void ShowPanel()
    {
        base.ShowPanel();
        (Banner.Source, TitleText.Value) = ("arena/ArenaHall", LocalizationManager.MapMetaArenaTitle());
        ShowRank(PlayerLastArenaResult.Value, lastWinningRank: int.MaxValue);
    }
}

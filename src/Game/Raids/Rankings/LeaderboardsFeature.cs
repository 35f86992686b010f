/*
 * Registers the leaderboard's manager and one popup handler under two ids, of which only the
 * general one gets a menu button.
 */
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed class LeaderboardsFeature : Feature
{
    protected override void Declare()
    {
        InMainScene<WebLeaderboardManager>();
        Popup<PanelHandlerLeaderboard>("ID_Popup_Leaderboard", "leaderboard");
        Popup<PanelHandlerLeaderboard>("ID_Popup_LeaderboardArena", "leaderboard_arena");
        Menu(MenuButton.Leaderboard, "ID_Popup_Leaderboard");
    }
}

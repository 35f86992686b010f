using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// Players, teams and friends by their stars. Opened from the arena's icon, it shows that ranking alone.
public sealed partial class PanelHandlerLeaderboard : PanelHandler
{
    private enum Tab { Players, Teams, Friends, Arena }

    public LocalizationManager LocalizationManager = null!;
    public Leaderboards Leaderboards = null!;
    public StringVariable FullName = null!, Image = null!, ID_Popup_LeaderboardArena = null!;
    public BoolVariable IsSlotSpinning = null!, IsPanelsMovingBySwipe = null!;
    public GameEvent RequestLeaderboards = null!, ResponseLeaderboardData = null!, ResponseTeamLeaderboards = null!;
    public GameEvent RequestLeaderboardArena = null!, ResponseLeaderboardArena = null!;

    private Tab tab;

    public override void ShowPanel()
    {
        if (IsSlotSpinning.Value || IsPanelsMovingBySwipe.Value) return;
        bool isArena = PopupTypeID == ID_Popup_LeaderboardArena;
        ShowWhenReady(wait =>
        {
            wait.For(isArena ? ResponseLeaderboardArena : ResponseLeaderboardData);
            if (!isArena) wait.For(ResponseTeamLeaderboards);
            (isArena ? RequestLeaderboardArena : RequestLeaderboards).Raise();
        }, () => Select(isArena ? Tab.Arena : Tab.Players));
    }

    [Hears("MapLocationClickedOldMetaVisiting")]
    public void CloseForVisit()
    {
        if (IsVisible) HidePanel();
    }

    private void Select(Tab chosen)
    {
        tab = chosen;
        frame.Title = tab == Tab.Arena ? LocalizationManager.MapMetaArenaTitle() : LocalizationManager.LeaderboardTitle();
        (tabBar.IsActive, arenaHall.IsActive) = (tab != Tab.Arena, tab == Tab.Arena);
        scopeBar.IsActive = tab is Tab.Players or Tab.Teams;
        (teams.IsActive, players.IsActive, ownRow.Object.IsActive) = (tab == Tab.Teams, tab != Tab.Teams, tab is Tab.Players or Tab.Arena);
        tabs[(int)Tab.Teams].IsActive = Leaderboards.LeaderboardTeamDatabaseGlobal.GetItemCount() > 0;
        PlaceTabs();
        Highlight(tabs, (int)tab);
        ShowList(isCountry: tab == Tab.Teams);
    }

    private void ShowList(bool isCountry)
    {
        var lists = Leaderboards;
        Highlight(scopes, isCountry ? 1 : 0);
        if (tab == Tab.Teams) teams.Initialize(isCountry ? lists.LeaderboardTeamDatabaseCountry : lists.LeaderboardTeamDatabaseGlobal);
        else if (tab == Tab.Friends) players.Initialize(lists.FriendsLeaderboardDatabase);
        else if (tab == Tab.Arena) ShowPlayers(lists.ArenaLeaderboardDatabase, lists.PlayerLeaderboardRankArena);
        else if (isCountry) ShowPlayers(lists.CountryLeaderboardDatabase, lists.PlayerLeaderboardRankCountry);
        else ShowPlayers(lists.GlobalLeaderboardDatabase, lists.PlayerLeaderboardRankGlobal);
    }

    private void ShowPlayers(LeaderboardDatabase ranking, IntVariable ownRank)
    {
        var own = Leaderboards.Own;
        (own.FullName, own.Image, own.Rank, own.IsOnArena) = (FullName.Value, Image.Value, ownRank.Value, tab == Tab.Arena);
        ownRow.UpdateContent(own);
        ownRow.SetPlayerSelfBackground(own);
        players.Initialize(ranking);
    }
}

/*
 * Opens the leaderboard popup and switches it between six rankings. ShowPanel asks for the data
 * that suits the popup's id and passes on what to run when the wait is over, which shows the first
 * ranking. Tabs and buttons then call CreateLeaderboard again, which works on the data already
 * held in Leaderboards and sends no new request.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>The popup that ranks players, teams and friends by stars. From the arena's icon, it shows only that ranking.</summary>
public sealed partial class PanelHandlerLeaderboard : PanelHandler
{
    public enum LeaderboardType { PlayersGlobal, PlayersCountry, Friends, Arena, TeamsGlobal, TeamsCountry }

    public LocalizationManager LocalizationManager = null!;
    public Leaderboards Leaderboards = null!;
    public ArenaFloatingIconConfig ArenaFloatingIconConfig = null!;
    public CountdownData CountdownDataGrandChef = null!;
    public StringBoolDictionary DisplayedConfigDictionary = null!;
    public StringVariable FullName = null!, Image = null!, ID_Popup_LeaderboardArena = null!;
    public BoolVariable IsSlotSpinning = null!, IsPanelsMovingBySwipe = null!;
    public GameEvent RequestLeaderboards = null!, ResponseLeaderboardData = null!, ResponseTeamLeaderboards = null!;
    public GameEvent RequestLeaderboardArena = null!, ResponseLeaderboardArena = null!;

    /// <summary>
    /// Remembers between taps whether teams are on show, so that the world and country buttons can
    /// switch within players or within teams. Friends and the arena count as not teams.
    /// </summary>
    private bool isCurrentLeaderboardTeams;

    public override void ShowPanel()
    {
        // While the slot spins or the panels are being swiped, the call is dropped: nothing is
        // requested and nothing opens later.
        if (IsSlotSpinning.Value || IsPanelsMovingBySwipe.Value) return;
        if (PopupTypeID == ID_Popup_LeaderboardArena) ShowWhenReady(AskForArena, ReceivedArenaLeaderboardsResponse);
        else ShowWhenReady(AskForPlayersAndTeams, OnTabClickedSwitchToPlayers);
    }

    public override void SetIsPopupDisplayedBefore() => DisplayedConfigDictionary.Mark(ArenaFloatingIconConfig.ConfigId);

    public void OnTabClickedSwitchToPlayers() => CreateLeaderboard(LeaderboardType.PlayersGlobal);

    /// <summary>
    /// Teams open with the country's ranking, whereas players open with the global one.
    /// </summary>
    public void OnTabClickedSwitchToTeams() => CreateLeaderboard(LeaderboardType.TeamsCountry);

    public void OnTabClickedSwitchToFriends() => CreateLeaderboard(LeaderboardType.Friends);

    public void OnButtonClickedSwitchToGlobal() =>
        CreateLeaderboard(isCurrentLeaderboardTeams ? LeaderboardType.TeamsGlobal : LeaderboardType.PlayersGlobal);

    public void OnButtonClickedSwitchToCountry() =>
        CreateLeaderboard(isCurrentLeaderboardTeams ? LeaderboardType.TeamsCountry : LeaderboardType.PlayersCountry);

    /// <summary>
    /// Players and teams arrive in separate responses, and both are awaited because Arrange needs
    /// the team list to decide about its tab.
    /// </summary>
    private void AskForPlayersAndTeams(PopupWait wait)
    {
        wait.For(BackgroundImage, BackgroundReference);
        wait.For(ResponseLeaderboardData);
        wait.For(ResponseTeamLeaderboards);
        // Raised last, so that the waits are already in place when the responses come.
        RequestLeaderboards.Raise();
    }

    /// <summary>
    /// Doesn't wait for the background picture, which Arrange hides in the arena.
    /// </summary>
    private void AskForArena(PopupWait wait)
    {
        wait.For(ResponseLeaderboardArena);
        RequestLeaderboardArena.Raise();
    }

    /// <summary>
    /// Runs once the arena's ranking is there, and only then marks the arena's icon as displayed.
    /// </summary>
    private void ReceivedArenaLeaderboardsResponse()
    {
        SetIsPopupDisplayedBefore();
        CreateLeaderboard(LeaderboardType.Arena);
    }

    private void CreateLeaderboard(LeaderboardType type)
    {
        var lists = Leaderboards;
        // Has to come before Arrange, which reads the field to choose the list and the tab.
        isCurrentLeaderboardTeams = type is LeaderboardType.TeamsGlobal or LeaderboardType.TeamsCountry;
        Arrange(type);
        switch (type)
        {
            case LeaderboardType.PlayersGlobal: ShowPlayers(lists.GlobalLeaderboardDatabase, lists.PlayerLeaderboardRankGlobal); break;
            case LeaderboardType.PlayersCountry: ShowPlayers(lists.CountryLeaderboardDatabase, lists.PlayerLeaderboardRankCountry); break;
            case LeaderboardType.Friends: ShowPlayers(lists.FriendsLeaderboardDatabase, lists.PlayerLeaderboardRankFriends); break;
            case LeaderboardType.Arena: ShowPlayers(lists.ArenaLeaderboardDatabase, lists.PlayerLeaderboardRankArena); break;
            case LeaderboardType.TeamsGlobal: RecyclableScrollRectTeam.Initialize(lists.LeaderboardTeamDatabaseGlobal); break;
            case LeaderboardType.TeamsCountry: RecyclableScrollRectTeam.Initialize(lists.LeaderboardTeamDatabaseCountry); break;
        }

        // Fills the player's own row and the list of players. The own row is filled for friends
        // too, though Arrange has hidden it.
        void ShowPlayers(LeaderboardDatabase ranking, IntVariable ownRank)
        {
            // This is the shared object, not a copy. Its rank and arena flag belong to the ranking
            // shown last, so they are written anew on each switch, while the scores stay as Parse
            // left them.
            var own = lists.PlayerLeaderboardData;
            (own.FullName, own.Image, own.Rank, own.IsOnArena) =
                (FullName.Value, Image.Value, ownRank.Value, type == LeaderboardType.Arena);
            PlayerLeaderboardRow.UpdateContent(own);
            PlayerLeaderboardRow.SetPlayerSelfBackground(own);
            RecyclableScrollRectPlayer.Initialize(ranking);
        }
    }
}

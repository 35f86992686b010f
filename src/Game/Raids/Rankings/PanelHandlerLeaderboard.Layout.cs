/*
 * Builds the panel of the leaderboard popup and rearranges it for the ranking to be shown. All
 * rankings share one frame and two lists, one for players and one for teams, and Arrange activates
 * just one of the lists. Arrange reads isCurrentLeaderboardTeams, so CreateLeaderboard sets that
 * field before the call and fills the active list afterwards.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerLeaderboard
{
    /// <summary>
    /// Heights measured from the top of the frame's content, where the lists are anchored. A list
    /// starts at one of the first two and ends at one of the last two.
    /// </summary>
    private const float BelowTabs = 144, BelowButtons = 226, AboveOwnRow = 930, AboveEdge = 1046;
    private const string BackgroundReference = "tournaments/LeaderboardBackground";

    private readonly PopupFrame frame = new() { Position = new(0, 30), Size = new(596, 1080) };
    private readonly Picture BackgroundImage = new() { Position = new(0, -8), Size = new(572, 1040) };
    private readonly SceneObject tabBar = new() { Anchor = Place.Top, Position = new(0, 90) };
    private readonly SceneObject PanelBaseButtons = new() { Anchor = Place.Top, Position = new(0, 178) };
    private readonly Picture arenaHall = new()
    {
        Source = "arena/ArenaHall", Anchor = Place.Top, Position = new(0, 90), Size = new(300, 162),
    };
    private readonly TimeLeft seasonLeft = new(type: TimerType.EndsIn) { Anchor = Place.Top, Position = new(0, 190) };
    private readonly PushButton TabPlayers = Choice("Players"), TabTeam = Choice("Teams"), TabFriends = Choice("Friends");
    private readonly PushButton buttonGlobal = Choice("World"), buttonCountry = Choice("Country");
    private readonly RecyclableScrollRect RecyclableScrollRectPlayer = List("PlayerList", static () => new LeaderboardRowObject());
    private readonly RecyclableScrollRect RecyclableScrollRectTeam = List("TeamList", static () => new LeaderboardTeamRowObject());
    /// <summary>
    /// The player's own row is of the same class as the list's rows but sits outside the list, so
    /// it stays in view while the list scrolls.
    /// </summary>
    private readonly LeaderboardRowObject PlayerLeaderboardRow = new()
    {
        Object = { Name = "OwnRow", Anchor = Place.Bottom, Position = new(0, -84) },
    };

    protected override SceneObject CreatePanel()
    {
        (TabPlayers.Text, TabPlayers.Clicked) = (LocalizationManager.LeaderboardPlayers(), OnTabClickedSwitchToPlayers);
        (TabTeam.Text, TabTeam.Clicked) = (LocalizationManager.TeamTeams(), OnTabClickedSwitchToTeams);
        (TabFriends.Text, TabFriends.Clicked) = (LocalizationManager.PopupFriendsFriends(), OnTabClickedSwitchToFriends);
        (buttonGlobal.Text, buttonGlobal.Clicked) = (LocalizationManager.LeaderboardGlobal(), OnButtonClickedSwitchToGlobal);
        (buttonCountry.Text, buttonCountry.Clicked) = (LocalizationManager.LeaderboardCountry(), OnButtonClickedSwitchToCountry);
        Spread([buttonGlobal, buttonCountry], width: 400, height: 62);
        // Only a first placement for all three tabs. Arrange spreads them again, depending on
        // whether the team tab is shown.
        Spread([TabPlayers, TabTeam, TabFriends], RowLook.Size.X, height: 80);
        tabBar.Children.Add(TabPlayers, TabTeam, TabFriends);
        PanelBaseButtons.Children.Add(buttonGlobal, buttonCountry);
        frame.Closed = HidePanel;
        seasonLeft.Countdown = CountdownDataGrandChef;
        frame.Content.Children.Add(
            BackgroundImage, arenaHall, seasonLeft, tabBar, PanelBaseButtons, RecyclableScrollRectPlayer, RecyclableScrollRectTeam,
            PlayerLeaderboardRow);
        return frame;
    }

    private static PushButton Choice(string name) => new() { Name = $"Tab{name}", FontSize = 28 };

    private static RecyclableScrollRect List(string name, Func<SceneObject> row) =>
        new() { Name = name, PrototypeCell = row, Anchor = Place.Top, Pivot = Place.Top, Softness = new(0, 12) };

    /// <summary>
    /// Colors the chosen button gold and the rest grey. The chosen one must also be among the
    /// buttons, or it keeps its old color.
    /// </summary>
    private static void Highlight(PushButton chosen, params ReadOnlySpan<PushButton> buttons)
    {
        foreach (var button in buttons) button.Color = button == chosen ? ButtonColor.Gold : ButtonColor.Grey;
    }

    /// <summary>
    /// Shares a width evenly among buttons in one line, centred on their parent. Two buttons in 400
    /// get 200 each: their centres lie at -100 and 100, and each is 190 wide, which leaves a gap of
    /// 10.
    /// </summary>
    private static void Spread(PushButton[] buttons, float width, float height)
    {
        float each = width / buttons.Length;
        foreach (var (i, button) in buttons.Index())
            (button.Position, button.Size) = (new((i + 0.5f) * each - width / 2, 0), new(each - 10, height));
    }

    /// <summary>Shows the parts that belong to a ranking. The list fills the room between the buttons and the player's own row.</summary>
    private void Arrange(LeaderboardType type)
    {
        // Whether teams are shown comes from the field, not from the type passed in, so the two
        // have to agree.
        bool isArena = type == LeaderboardType.Arena, isFriends = type == LeaderboardType.Friends, isTeams = isCurrentLeaderboardTeams;
        // The own row shows a player's rank, so it has no place under teams, and the friends'
        // ranking goes without it as well.
        bool hasOwnRow = !isFriends && !isTeams;
        frame.Title = isArena ? LocalizationManager.MapMetaArenaTitle() : LocalizationManager.LeaderboardTitle();
        (tabBar.IsActive, PanelBaseButtons.IsActive) = (!isArena, !isArena && !isFriends);
        arenaHall.IsActive = seasonLeft.IsActive = isArena;
        (RecyclableScrollRectTeam.IsActive, RecyclableScrollRectPlayer.IsActive) = (isTeams, !isTeams);
        (PlayerLeaderboardRow.Object.IsActive, BackgroundImage.IsActive) = (hasOwnRow, !isArena);
        // The global list decides about the tab, although the tab itself opens the country's list.
        // Without any teams the tab disappears.
        TabTeam.IsActive = Leaderboards.LeaderboardTeamDatabaseGlobal.GetItemCount() > 0;
        // The hidden tab is left out of the count, so the remaining two fill the whole bar instead
        // of leaving a hole.
        Spread(TabTeam.IsActive ? [TabPlayers, TabTeam, TabFriends] : [TabPlayers, TabFriends], RowLook.Size.X, height: 80);
        // The arena falls through to the players' tab, which doesn't show because the bar is
        // hidden there.
        Highlight(isTeams ? TabTeam : isFriends ? TabFriends : TabPlayers, TabPlayers, TabTeam, TabFriends);
        bool isCountry = type is LeaderboardType.PlayersCountry or LeaderboardType.TeamsCountry;
        Highlight(isCountry ? buttonCountry : buttonGlobal, buttonGlobal, buttonCountry);

        var list = isTeams ? RecyclableScrollRectTeam : RecyclableScrollRectPlayer;
        // Friends have no row of world and country buttons, so their list starts higher. It is
        // 1046 - 144 = 902 high, the teams' list 1046 - 226 = 820, and a list above the player's
        // own row 930 - 226 = 704.
        float top = isFriends ? BelowTabs : BelowButtons;
        (list.Position, list.Size) = (new(0, top), new(RowLook.Size.X, (hasOwnRow ? AboveOwnRow : AboveEdge) - top));
    }
}

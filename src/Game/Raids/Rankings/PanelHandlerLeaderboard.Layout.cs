using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerLeaderboard
{
    private readonly PopupFrame frame = new() { Position = new(0, 30), Size = new(596, 1080) };
    private readonly SceneObject tabBar = new() { Anchor = Place.Top, Position = new(0, 90) };
    private readonly SceneObject scopeBar = new() { Anchor = Place.Top, Position = new(0, 178) };
    private readonly Picture arenaHall = new()
    {
        Source = "arena/ArenaHall", Anchor = Place.Top, Position = new(0, 118), Size = new(372, 200),
    };
    private readonly PushButton[] tabs = [Choice("Players"), Choice("Teams"), Choice("Friends")], scopes =
        [Choice("World"), Choice("Country")];
    private readonly RecyclableScrollRect players = List("PlayerList", static () => new LeaderboardRowObject());
    private readonly RecyclableScrollRect teams = List("TeamList", static () => new LeaderboardTeamRowObject());
    private readonly LeaderboardRowObject ownRow = new() { Object = { Name = "OwnRow", Anchor = Place.Bottom, Position = new(0, -84) } };

    protected override SceneObject CreatePanel()
    {
        string[] tabNames =
            [LocalizationManager.LeaderboardPlayers(), LocalizationManager.TeamTeams(), LocalizationManager.PopupFriendsFriends()];
        foreach (var (i, button) in tabs.Index()) (button.Text, button.Clicked) = (tabNames[i], () => Select((Tab)i));
        foreach (var (i, button) in scopes.Index())
        {
            button.Text = i == 0 ? LocalizationManager.LeaderboardGlobal() : LocalizationManager.LeaderboardCountry();
            (button.Position, button.Size, button.Clicked) = (new(i * 200 - 100, 0), new(188, 62), () => ShowList(isCountry: i == 1));
        }
        PlaceTabs();
        // The teams have no row of the player under them.
        teams.Size += new Vector2(0, 120);
        tabBar.Children.Add(tabs);
        scopeBar.Children.Add(scopes);
        frame.Closed = HidePanel;
        frame.Content.Children.Add(arenaHall, tabBar, scopeBar, players, teams, ownRow);
        return frame;
    }

    private static PushButton Choice(string name) => new() { Name = $"Tab{name}", FontSize = 28 };

    private static RecyclableScrollRect List(string name, Func<SceneObject> row) => new()
    {
        Name = name, PrototypeCell = row, Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 226), Size = new(RowLook.Size.X, 704),
        Softness = new(0, 12),
    };

    private static void Highlight(PushButton[] buttons, int chosen)
    {
        foreach (var (i, button) in buttons.Index()) button.Color = i == chosen ? ButtonColor.Blue : ButtonColor.Grey;
    }

    private void PlaceTabs()
    {
        var shown = Array.FindAll(tabs, static button => button.IsActive);
        float width = RowLook.Size.X / shown.Length;
        foreach (var (i, button) in shown.Index())
            (button.Position, button.Size) = (new((i + 0.5f) * width - RowLook.Size.X / 2, 0), new(width - 10, 80));
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>The page with the other teams, and the search among them. A search that finds nothing brings the first list back.</summary>
public sealed class PanelTeamBrowse : Component
{
    private const int AskEvery = 5;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TeamConfig TeamConfig = null!;
    public TeamAudioManager TeamAudioManager = null!;
    public LeaderboardTeamDatabase LeaderboardTeamDatabaseSearch = null!, LeaderboardTeamDatabaseSearchBase = null!;
    public StringVariable TeamSearchString = null!;
    public IntVariable SessionTime = null!;
    public GameEvent RequestTeamSearch = null!, RequestPlayerState = null!;

    private readonly TextInput searchBox = new("SearchInput") { Anchor = Place.Top, Position = new(-52, 300), Size = new(496, 80) };
    private readonly RecyclableScrollRect RecyclableScrollRectTeams = new()
    {
        Name = "Teams", PrototypeCell = static () => new LeaderboardTeamRowObject(), Size = new(RowLook.Size.X + 10, 900),
    };

    public Picture SearchResultsBackground { get; } = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 366), Size = new(606, 930),
    };

    private bool isAsking;

    private TextField InputFieldTeamSearch => searchBox.Field;

    public void RequestDefaultList()
    {
        InputFieldTeamSearch.Value = TeamSearchString.Value = "";
        InputFieldTeamSearch.Focus();
        RequestTeamSearch.Raise();
    }

    public void OnButtonClickedTeamSearch()
    {
        TeamSearchString.Value = InputFieldTeamSearch.Value;
        if (TeamSearchString.Value.Length < TeamLimits.ShortestName)
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationSearchTooShort();
            ResetList();
            return;
        }
        TeamAudioManager.PlayButtonSfx();
        RequestTeamSearch.Raise();
    }

    [Hears("ResponseTeamSearch")]
    public void ObserveResponseTeamSearch()
    {
        if (LeaderboardTeamDatabaseSearch.GetItemCount() > 0)
        {
            ShowList();
            return;
        }
        NotificationControllerLocator.ObjectHeld?.DisplayNotificationSearchNoResult(TeamSearchString.Value);
        ResetList();
    }

    /// <summary>Updates the rows, because the player can't apply to the same team twice.</summary>
    [Hears("ResponseTeamJoinRequest")]
    public void ObserveResponseTeamJoinRequest() => RecyclableScrollRectTeams.RefreshCells();

    /// <summary>Asks every few seconds whether the player has become a member, while his application to a team waits for an answer.</summary>
    [Hears("CountdownTimerTicked")]
    public void AskForAnswer()
    {
        // On a dead line, the questions would pile up.
        if (isAsking || SessionTime.Value % AskEvery != 0) return;
        isAsking = TeamConfig is { IsInTeam: false, TeamIdsWithPendingApplication.Count: > 0 };
        if (isAsking) RequestPlayerState.Raise();
    }

    [Hears("ResponsePlayerState"), Hears("ResponsePlayerStateAfterPushNotificationReceived")]
    public void ObservePlayerState() => isAsking = false;

    protected override void OnEnable() => isAsking = false;

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        (InputFieldTeamSearch.Placeholder, InputFieldTeamSearch.MaxLength) = (LocalizationManager.TeamSearchHint(), TeamLimits.LongestName);
        InputFieldTeamSearch.Done = () =>
        {
            OnButtonClickedTeamSearch();
            InputFieldTeamSearch.Focus();
        };
        SearchResultsBackground.Children.Add(RecyclableScrollRectTeams);
        Object.Children.Add(SearchResultsBackground, searchBox, new PushButton
        {
            Name = "Search", Icon = "teams/Search", Anchor = Place.Top, Position = new(254, 300), Size = new(96, 84), ClickSound = "",
            Clicked = OnButtonClickedTeamSearch,
        });
    }

    private void ResetList()
    {
        var found = LeaderboardTeamDatabaseSearch;
        found.LeaderboardTeamList.Clear();
        found.LeaderboardTeamList.AddRange(LeaderboardTeamDatabaseSearchBase.LeaderboardTeamList);
        foreach (var team in found.LeaderboardTeamList) found.LeaderboardTeamMap[team.Id] = team;
        ShowList();
    }

    private void ShowList()
    {
        var others = LeaderboardTeamDatabaseSearch.LeaderboardTeamList.FindAll(team => team.Id != TeamConfig.Team.Id);
        RecyclableScrollRectTeams.Initialize(
            new ListSource<LeaderboardTeamRowObject>(() => others.Count, (row, i) => row.UpdateContent(others[i])));
        RecyclableScrollRectTeams.DrawAhead();
    }
}

/*
 * Fills one row with a player's data and handles the taps on it. A tap stores the row's player in
 * the shared ClickedLeaderboardRowID and raises an event that the rows hear, so the tapped row
 * shows its visit button while the others hide theirs. The same row serves the star rankings and
 * the arena, and IsOnArena decides between them.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Analytics;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

/// <summary>A player's row in a leaderboard or in the arena's ranking. A tap on another player's row offers to visit him.</summary>
public sealed class LeaderboardRowObject : RankingRow
{
    public LocalizationManager LocalizationManager = null!;
    public ScreenAnalytics ScreenAnalytics = null!;
    public ArenaConfig ArenaConfig = null!;
    public StringVariable PlayerId = null!, ClickedLeaderboardRowID = null!;
    public GameEvent OnButtonClickedLeaderboardRow = null!;

    private readonly RowScore rowPrestige = new() { Icon = "Rewards_crown", Position = new(412, -3), Size = new(130, 38) };
    private readonly PushButton PanelActions = new()
    {
        Name = "Visit", Color = ButtonColor.Blue, Anchor = Place.Right, Position = new(-92, -3), Size = new(164, 76), FontSize = 28,
        IsActive = false,
    };

    public void UpdateContent(LeaderboardDataObject item)
    {
        ShowPlayer(item.PlayerId, item.FullName, item.Image);
        RankMark.Rank = item.Rank;
        // In the arena the score counts crowns. Elsewhere it counts stars, and the total of crowns
        // joins it only when it is above zero.
        Plate.Color = item.IsOnArena ? RowLook.Arena : RowLook.Plain;
        (Score.Icon, Score.Value) = item.IsOnArena ? ("Rewards_crown", item.Crown) : ("Star", item.Star);
        (rowPrestige.IsActive, rowPrestige.Value) = (!item.IsOnArena && item.TotalCrown > 0, item.TotalCrown);
        Reward.Show(item.IsOnArena ? ArenaConfig.RewardsOfRank(item.Rank) : null, new Vector2(50));
        // A row can be filled again for another player, so a visit button opened for the previous
        // one has to be closed.
        PanelActions.IsActive = false;
    }

    /// <summary>
    /// Call it after UpdateContent, which sets the plate's color too and would overwrite this one.
    /// </summary>
    public void SetPlayerSelfBackground(LeaderboardDataObject item) => Plate.Color = item.IsOnArena ? RowLook.OwnInArena : RowLook.Own;

    public override void OnButtonClickVisitPlayerMeta()
    {
        base.OnButtonClickVisitPlayerMeta();
        ScreenAnalytics.MapVisit();
    }

    public void OnButtonClickOpenActionPanel()
    {
        // The player can't visit himself. His own row raises no event, so a button open in another
        // row stays open.
        if (CurrentPlayerID == PlayerId.Value) return;
        // Has to be set before the event is raised, because CheckActionPanel compares each row
        // with it.
        ClickedLeaderboardRowID.Value = CurrentPlayerID;
        OnButtonClickedLeaderboardRow.Raise();
    }

    [Hears("OnButtonClickedLeaderboardRow")]
    public void CheckActionPanel() => PanelActions.IsActive = CurrentPlayerID == ClickedLeaderboardRowID.Value;

    protected override void Layout()
    {
        base.Layout();
        (PanelActions.Text, PanelActions.Clicked) = (LocalizationManager.MapVisit(), OnButtonClickVisitPlayerMeta);
        var wholeRow = new FlatButton { Name = "Row", RelativeSize = Vector2.One, Clicked = OnButtonClickOpenActionPanel };
        Plate.Children.Add(wholeRow, rowPrestige, PanelActions);
        Plate.Children.Move(wholeRow, 0);
    }
}

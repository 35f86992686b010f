/*
 * Shows one mission of the multipack on the left and its prize in three columns, each of which the
 * player buys separately. SetData takes the text and progress from column 1 and fills each cell
 * with the mission at the same index in its own column. A tap on a cell leads to Claim, directly
 * or through the action from ClaimLater. Claim writes the game type, mission id and column into
 * shared state and then raises the claim event. FlyPrize animates the prize of the claimed cell.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.LiveOps;

/// <summary>One mission of the multipack, with its prize in each column.</summary>
public sealed class ProgressMultipackRow : Component
{
    public const int Columns = 3;

    public LocalizationManager LocalizationManager = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public TieredRewardConfig TieredRewardConfig = null!;
    public AchievementConfig ProgressMultipackConfig = null!;
    public IntVariable ClaimedAchievementGameType = null!;
    public GameEvent RequestAchievementClaim = null!;

    private readonly MissionIcon iconMission = new() { Position = new(-235, 28), Size = new(48) };
    private readonly Text textMission =
        new() { Position = new(-180, -26), Size = new(170, 58), FontSize = 22, Style = AchievementRowObject.Ink };
    private readonly ProgressBar progressBar = new() { Position = new(-151, 28), Size = new(112, 32) };
    /// <summary>
    /// Columns are numbered from 1, as in the config.
    /// </summary>
    private readonly Cell[] cells = [new(1), new(2), new(3)];

    private AchievementConfig Config => ProgressMultipackConfig;

    /// <summary>
    /// Gives the x of a cell's center: -27, 91 and 209 for columns 1 to 3. The step of 118 leaves a
    /// gap of 4 between cells that are 114 wide.
    /// </summary>
    public static float PlaceOf(int column) => -145 + column * 118;

    /// <summary>Shows the mission that has this index in each column of the multipack.</summary>
    public void SetData(int index)
    {
        // Column 1 must have a mission at this index, while the other columns may be shorter.
        var mission = Config.OfColumn(1)[index];
        var (current, goal) = Config.GetAchievementProgress(mission.Id);
        iconMission.Show(mission.Type, LocalizationManager);
        textMission.Value = AchievementRowObject.TextOf(mission, LocalizationManager);
        (progressBar.Value, progressBar.Text) =
            (FillShaping.Ratio((long)current, (long)goal), $"{((long)current).ToKMB()}/{((long)goal).ToKMB()}");
        foreach (var cell in cells)
        {
            var own = Config.OfColumn(cell.Column).ElementAtOrDefault(index);
            // A column without a mission at this index hides its cell, which keeps its old Id and
            // Prize.
            cell.IsActive = own != null;
            if (own != null) cell.Show(own, TieredRewardConfig.GetTieredReward(own.TieredRewards, own.Rewards), IsBought(cell));
        }
    }

    /// <summary>Accepts a tap while another claim is still shown. Returns an action that claims the mission later, or null.</summary>
    public Action? ClaimLater(SceneObject tapped)
    {
        // The id is copied at the tap, so the action still claims the tapped mission if the cell
        // has been filled anew by then. Claim checks again whether it is collectible.
        if (tapped is not Cell { Id: var id } cell || !IsBought(cell) || Config.Find(id) is not { IsCollectible: true }) return null;
        return () => Claim(id);
    }

    /// <summary>Lets the prize of the claimed multipack mission fly off. Does nothing if the mission isn't in this row.</summary>
    public void FlyPrize(Sequence show, long id, SceneObject to)
    {
        // Hidden cells are skipped, because they may still carry the id of a mission shown
        // earlier.
        if (Array.Find(cells, cell => cell.IsActive && cell.Id == id) is { } claimed)
            show.FlyPrize(claimed.Box, claimed.Prize, to, 1, scale: 1.3f);
    }

    protected override void Layout()
    {
        Object.Size = new(544, 122);
        var plate = new Panel { Color = PanelColor.White, Size = new(184, 120), Radius = 20, EdgeDepth = 6, HasShadow = false };
        plate.Position = new(-180, 0);
        Object.Children.Add(plate, textMission, progressBar, iconMission);
        // Each pass has its own "cell" variable, so each click handler keeps the cell it was made
        // for.
        foreach (var cell in cells)
        {
            (cell.Clicked, cell.CollectText.Value) = (() => OnButtonClicked(cell), LocalizationManager.CollectibleCardsCollect());
            Object.Children.Add(cell);
        }
    }

    private bool IsBought(Cell cell) => Config.PurchasedMultiOffers.Contains(cell.Column);

    private void OnButtonClicked(Cell cell)
    {
        // Checked before the mission's own state, so a tap in a column that isn't bought asks for
        // the purchase even if the mission isn't completed.
        if (!IsBought(cell))
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotificationNeedPurchaseMultipack();
            cell.LockIcon.ShakeLock();
        }
        else Claim(cell.Id);
    }

    private void Claim(long id)
    {
        // Ignores a mission that is gone or can't be collected at this moment, which matters for
        // claims that ClaimLater has delayed.
        if (Config.Find(id) is not { IsCollectible: true, Column: var column }) return;
        // These three values tell the event's listeners what is claimed, so they are written
        // before it is raised.
        ClaimedAchievementGameType.Value = Config.GameType;
        Config.ClaimedAchievementId = id;
        Config.ClaimedColumn = column;
        RequestAchievementClaim.Raise();
    }

    /// <summary>
    /// The prize of one column. It only displays what the row passes in, and the row decides what a
    /// tap does.
    /// </summary>
    private sealed class Cell : Button
    {
        private readonly Panel plate = new() { RelativeSize = Vector2.One, Radius = 20, EdgeDepth = 6, HasShadow = false };
        private readonly Picture tickIcon = new() { Source = "Check", Position = new(0, -8), Size = new(60) };

        public Cell(int column)
        {
            Column = column;
            Name = $"Cell{column}";
            Position = new(PlaceOf(column), 0);
            Size = new(114, 120);
            Children.Add(plate, Box, tickIcon, CollectText, LockIcon);
        }

        public int Column { get; }
        public long Id { get; private set; }
        public RewardData Prize { get; private set; } = new();
        public UIRewardBackground Box { get; } = new() { Size = new(92) };
        public Picture LockIcon { get; } = new() { Source = "Lock", Position = new(36, -38), Size = new(40) };
        public Text CollectText { get; } = new()
        {
            Position = new(0, 39),
            Size = new(104, 30),
            FontSize = 24,
            MaxLines = 1,
        };

        public void Show(AchievementConfig.Achievement mission, RewardData prize, bool isBought)
        {
            (Id, Prize) = (mission.Id, prize);
            // A collectible prize moves up from -4 to -20 to make room for the "Collect" text
            // below it.
            Box.Position = new(0, mission.IsCollectible ? -20 : -4);
            // A collectible prize leaves taps to the cell, so that they claim it. In other states
            // a tap may show the prize's details.
            Box.ShowPrize(prize, takesTaps: !mission.IsCollectible);
            (tickIcon.IsActive, Box.Alpha) = (mission.IsClaimed, mission.IsClaimed ? 0.5f : 1);
            (CollectText.IsActive, LockIcon.IsActive) = (mission.IsCollectible, mission.IsCollectible && !isBought);
            // The text is shown for collectible missions even if the column isn't bought. Then it
            // is grey and has a lock.
            CollectText.Style = (isBought ? ButtonColor.Green : ButtonColor.Grey).TextStyle;
            // Claimed is tested first, so that a mission that is both completed and claimed looks
            // done, not ready.
            plate.Color =
                mission.IsClaimed ? AchievementRowObject.Done : mission.IsCompleted ? AchievementRowObject.Ready : PanelColor.White;
        }
    }
}

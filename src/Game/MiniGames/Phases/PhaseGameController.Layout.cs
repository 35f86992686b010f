/*
 * Builds the fixed parts of the scene and shows the prize of the current phase. CreateScene has to
 * run before SetAssets and InitializeScene, because both use the ProgressBar that it creates. It
 * also fills the buttons array, which the setter of IsBusy goes through to turn the buttons on and
 * off. The shells aren't made here: LayOutShells adds them later to sceneElementsToScale.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

public abstract partial class PhaseGameController<TShell>
{
    private const float HeaderY = -626, FooterY = 610;

    /// <summary>
    /// Has no picture until SetAssets has loaded one.
    /// </summary>
    private readonly Picture background = new() { Size = GameHost.CanvasSize };
    /// <summary>
    /// The parent of the shells. Only this is scaled when the board zooms, so the header, the prize
    /// plate and the footer keep their size. Shell places are relative to it: without zoom, a shell
    /// at y -140 appears at y 40.
    /// </summary>
    private readonly SceneObject sceneElementsToScale = new() { Position = new(0, 180) };
    private readonly UIRewardBackground phaseTopPrizeUIRewardBackground = new()
    {
        Name = "PhasePrize", Position = new(0, 6), Size = new(340, 96), ColumnCount = 8, ShouldEnableHalo = false,
    };

    /// <summary>The round buttons in the corners, which are grey while the game is busy.</summary>
    private PushButton[] buttons = [];

    /// <summary>Holds the moving things of the scene, such as fish. They are drawn between the background and the shells.</summary>
    protected SceneObject Scenery { get; } = new();
    protected PhaseProgressBarController ProgressBar { get; private set; } = null!;
    protected Counter TokenCounter { get; } = new() { Name = "TokenCount", Position = new(-20, FooterY), Size = new(190, 68) };
    protected UIInventory UIInventory { get; } = new() { Object = { Position = new(-238, FooterY) } };
    protected UIInventory UIInventory_GiftBox { get; } =
        new() { Picture = "GiftBox", ButtonName = "TopPrize", Object = { Position = new(238, FooterY) } };

    protected override void CreateScene()
    {
        // Created here and not in an initializer, because it needs the Config and the Design of
        // the subclass.
        ProgressBar = new(Config) { Position = new(-14, -530), Icon = { Source = Design.Goal } };
        TokenCounter.Icon = Design.Token;
        // Later children are drawn over earlier ones, so the background must come first.
        Object.Children.Add(background, Scenery, sceneElementsToScale, CreatePrizePlate(), ProgressBar);
        // Only these follow IsBusy. The two inventories are locked separately, by LockInventories.
        buttons =
        [
            RoundButton("GameInfo", "Info", ButtonColor.Blue, new(-262, HeaderY), OnButtonClickedInfoButton),
            new CrossButton { Name = "LeaveGame", Position = new(262, HeaderY), Clicked = OnButtonClickedBackButtonButton },
            RoundButton("MoreTokens", "Plus", ButtonColor.Green, new(104, FooterY), OnButtonClickedKeyButton),
        ];
        Object.Children.Add(new TimeLeft(Config.CountdownData) { Position = new(0, HeaderY) }, TokenCounter);
        Object.Children.Add([.. buttons, UIInventory, UIInventory_GiftBox]);
    }

    /// <summary>
    /// The config takes over the next phase's prize as soon as a pick is answered, but the plate
    /// changes only when this is called.
    /// </summary>
    protected void ShowPhasePrize()
    {
        var grid = phaseTopPrizeUIRewardBackground;
        SetBottomRewardsCellSize(Config.CurrentPhaseGrandPrize.ContainedRewards.Count);
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        grid.SetRewards(Config.CurrentPhaseGrandPrize);
    }

    /// <summary>
    /// More prizes get smaller cells, so that they stay in one row. Three take 3 * 70 + 2 * 30 =
    /// 270 of the grid's 340, and five take 5 * 45 = 225.
    /// </summary>
    private void SetBottomRewardsCellSize(int rewardAmount)
    {
        var grid = phaseTopPrizeUIRewardBackground;
        (float side, float gap) = rewardAmount switch
        {
            1 => (75, 0),
            2 => (75, 30),
            3 => (70, 30),
            4 => (60, 10),
            _ => (45, 0),
        };
        (grid.CellSize, grid.CellSpacing) = (new Vector2(side), new Vector2(gap, 0));
    }

    /// <summary>
    /// The plate is 124 high, so its top edge is at -62, and the caption at -60 lies across that
    /// edge.
    /// </summary>
    private Panel CreatePrizePlate() => new()
    {
        Position = new(0, -408), Size = new(360, 124), Radius = 32, EdgeDepth = 8, Color = Design.PlateColor,
        Children =
        {
            phaseTopPrizeUIRewardBackground,
            new Text
            {
                Value = LocalizationManager.PearlGamePhasePrize(), Position = new(0, -60), Size = new(300, 40), FontSize = 28, MaxLines = 1,
                Style = PanelColor.Night.TextStyle,
            },
        },
    };

    private static PushButton RoundButton(string name, string icon, SurfaceColor color, Vector2 position, Action clicked) =>
        new() { Name = name, Icon = icon, Color = color, Position = position, Size = new(72, 76), Clicked = clicked };
}

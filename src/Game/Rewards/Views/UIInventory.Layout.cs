using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

public sealed partial class UIInventory
{
    private readonly FlatButton button = new() { Name = "Bag", RelativeSize = Vector2.One };
    private readonly Badge redDot = new() { Name = "RedDot", Anchor = new(0.86f, 0.2f) };
    private readonly PopOut contentPanel = new() { Name = "BagContent" };
    private readonly UIRewardBackground grid = new()
    {
        RelativeSize = Vector2.One, Position = new(0, -8), ShouldEnableHalo = false, ColumnCount = PanelMaxRewardCountOnRow,
        CellSize = new(PanelRewardCellSize), CellSpacing = new(PanelSpacingX, PanelSpacingY),
    };

    /// <summary>The picture of the bag. It can be something else, such as the gift box for the top prize of a game.</summary>
    public string Picture { get; init; } = "RewardBag";
    public string ButtonName { get => button.Name; init => button.Name = value; }

    /// <summary>Called when the player taps the bag. By default this is InventoryClicked.</summary>
    public Action? Clicked { get => button.Clicked; set => button.Clicked = value; }

    protected override void Layout()
    {
        if (Object.Size == default) Object.Size = new Vector2(112);
        button.Clicked ??= InventoryClicked;
        button.Children.Add(new Picture { Source = Picture, RelativeSize = Vector2.One }, redDot);
        contentPanel.PanelBackground.Children.Add(grid);
        contentPanel.Closed = () => IsUISoftBlockWorldObjects.Value = false;
        Object.Children.Add(button, contentPanel);
    }
}

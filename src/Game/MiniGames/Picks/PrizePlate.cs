/*
 * Shows a reward bundle in a small grid below a caption; Show fills only the grid, so the
 * caption's text is set separately through Caption.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A plate at the top of a mini-game that shows a prize and its title.</summary>
public sealed class PrizePlate : Panel
{
    private readonly UIRewardBackground prize = new() { Position = new(0, 10), Size = new(124, 124) };

    public PrizePlate()
    {
        Size = new Vector2(210, 160);
        Radius = 30;
        Color = PanelColor.Plum;
        Children.Add(Caption, prize);
    }

    public Text Caption { get; } = new()
    {
        Position = new(0, -62), Size = new(172, 34), FontSize = 24, MaxLines = 1, Style = PanelColor.Night.TextStyle,
    };

    public void Show(RewardData bundle)
    {
        prize.ToggleInfoButtonVisibilityAndClickability(isVisible: true, isClickable: true);
        prize.SetRewards(bundle);
        // This comes after SetRewards so that the cells are sized for the new rewards, not for
        // those shown before.
        prize.SetRewardGridCellSizesAutomatically();
    }
}

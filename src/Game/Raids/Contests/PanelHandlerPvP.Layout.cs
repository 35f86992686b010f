/*
 * Builds the parts of the duel popup and joins them into one frame. CreatePanel ties the close
 * button to OnButtonClickedClose, the confirm button to OnButtonClickedConfirm and the help button
 * to ShowInfo, so the layout itself decides nothing about prizes or rematches. The two chefs'
 * sides share one type and both prize grids share one helper, differing only in what is passed in.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.LiveOps;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.Raids;

public sealed partial class PanelHandlerPvP
{
    private readonly PopupFrame frame = new() { Position = new(0, -20), Size = new(596, 1000) };
    private readonly ProgressBar masterBar = new() { Position = new(-84, -436), Size = new(360, 46) };
    private readonly UIRewardBackground grandPrize = Prize(new(176, -436)), prize = Prize(new(0, -150));
    private readonly Picture stage = new() { Position = new(0, -110), Size = new(564, 548) };
    private readonly Title levelText = new() { Position = new(0, -340), Size = new(300, 56), FontSize = 42 };
    /// <summary>
    /// The sign puts a side left (-1) or right (1) of the centre, turns its chef around and picks
    /// its colour.
    /// </summary>
    private readonly PvPSide player = new(side: -1), opponent = new(side: 1);
    private readonly Text goalText = new()
    {
        Name = "Goal", Position = new(0, 358), Size = new(540, 76), Style = RowLook.Ink, FontSize = 28,
    };
    private readonly TimeLeft timer = new() { Position = new(0, 432) };
    private readonly PushButton confirm = new() { Name = "Confirm", Anchor = Place.Bottom, Position = new(0, 70), Size = new(340, 100) };

    /// Only the buttons close it: they hand over the prize.
    protected internal override bool IsBackButtonFunctional => false;

    /// <summary>
    /// Closing goes through OnButtonClickedClose and not straight to HidePanel, because Leave must
    /// first settle a prize that is still pending.
    /// </summary>
    protected override SceneObject CreatePanel()
    {
        (frame.Closed, confirm.Clicked) = (OnButtonClickedClose, OnButtonClickedConfirm);
        frame.Content.Children.Add(
            stage, masterBar, grandPrize, levelText, player, opponent, prize,
            new Title { Value = "VS", Position = new(0, 176), Size = new(120, 80), FontSize = 56 }, goalText, timer, confirm,
            new Button
            {
                Name = "ContestHelp", Position = new(-238, 432), Size = new(60), Clicked = ShowInfo,
                Children = { new Picture { Source = "Info", RelativeSize = Vector2.One } },
            });
        return frame;
    }

    private static UIRewardBackground Prize(Vector2 position)
    {
        var grid = new UIRewardBackground
        {
            Position = position, Size = new(136, 80), CellSize = new(64), CellSpacing = default, ShouldEnableHalo = false,
        };
        // The info button stays hidden while the grid keeps its clicks, unlike the banner's prize,
        // which turns both off.
        grid.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        return grid;
    }
}

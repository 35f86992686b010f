using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

/// <summary>A prize in the table above the plates. It has a tick if the player has won it.</summary>
public sealed class RewardHuntTableCell : SceneObject
{
    private readonly UIRewardBackground UIRewardBackground = new()
    {
        RelativeSize = Vector2.One, Position = new(0, -6), ShouldEnableHalo = false,
    };

    private readonly Picture TickIcon = new() { Name = "Tick", Source = "Check", Size = new(72) };

    public RewardHuntTableCell()
    {
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible: false, isClickable: true);
        Children.Add(UIRewardBackground, TickIcon);
    }

    public void Show(RouletteGameConfig.Item item, DesignConfigRewardHunt.RewardCellView view)
    {
        Size = view.GridSize;
        UIRewardBackground.CellSize = view.CellSize;
        UIRewardBackground.Alpha = item.IsAvailable ? 1 : 0.5f;
        UIRewardBackground.SetRewards(item.Reward);
        (TickIcon.IsActive, TickIcon.Scale) = (!item.IsAvailable, Vector2.One);
    }

    public void AddTicking(Sequence animation, double at) => animation
        .Call(at, () => (TickIcon.IsActive, TickIcon.Scale) = (true, Vector2.Zero))
        .Insert(at, TickIcon.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
        .Insert(at, UIRewardBackground.FadeTo(0.5f, 0.5f));
}

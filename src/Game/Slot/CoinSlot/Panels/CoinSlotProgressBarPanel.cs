using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>The progress bar of the coin slot's mission.</summary>
public sealed class CoinSlotProgressBarPanel : Component
{
    public CoinSlotConfig CoinSlotConfig = null!;
    public GameEvent RequestCoinSlotMilestoneRewardCollection = null!, AnimationEndProgressBarCoinSlot = null!;

    public WorldProgressBarController Bar { get; private set; } = null!;

    public void ObserveResponseConfig(DesignConfigCoinSlot design)
    {
        (Object.Position, Object.Scale) = (design.FillBarBaseLocalPosition, new Vector2(design.FillBarBaseLocalScale));
        Bar.ProgressBarBase.Color = design.EnergyBarForeground;
    }

    protected override void Layout() => Object.Children.Add(Bar = new()
    {
        Config = CoinSlotConfig, RequestRewardCollectionForProgressCompletion = RequestCoinSlotMilestoneRewardCollection,
        AnimationEndEventProgressBar = AnimationEndProgressBarCoinSlot, Object = { Size = new(360, 42) },
    });
}

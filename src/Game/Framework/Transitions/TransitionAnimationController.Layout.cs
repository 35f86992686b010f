using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

public sealed partial class TransitionAnimationController
{
    private const float BarFullFrom = 0.95f, BarCatchUpRate = 20;

    private readonly SceneObject inputShield = new() { RelativeSize = Vector2.One, IsTouchable = true, IsActive = false };
    private readonly SceneObject transitionParent = new() { RelativeSize = Vector2.One };
    private readonly CloudCurtain clouds = new();
    private readonly Dictionary<CurtainLook, ClothCurtain> cloths = [];
    private readonly RaidCar heistCar = new("Heist", soundDelay: 0.8f), sabotageCar = new("Sabotage", soundDelay: 1.6f);
    private readonly ProgressBar bar = new() { Name = "CurtainBar", Size = new(420, 52), Position = new(0, 330), IsActive = false };

    protected override void Layout()
    {
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Curtain);
        transitionParent.Children.Add(clouds);
        Object.Children.Add(inputShield, transitionParent, heistCar, sabotageCar, bar);
    }

    private ClothCurtain ClothCurtainOf(CurtainLook look, string emblem)
    {
        if (!cloths.TryGetValue(look, out var cloth)) transitionParent.Children.Add(cloths[look] = cloth = new ClothCurtain(look, emblem));
        return cloth;
    }

    private void ShowBar() => (bar.IsActive, bar.Value, bar.Text) = (true, 0, 0.ToPercent());

    private void FillBar(float share)
    {
        bar.Value = float.Lerp(bar.Value, Math.Min(share, 1), Math.Min(1, Game.Time.RealDelta * BarCatchUpRate));
        bar.Text = ((int)(Math.Min(share, 1) * 100)).ToPercent();
        if (share > BarFullFrom && TransitionStateMachine.Current?.Label != null) bar.IsActive = false;
    }
}

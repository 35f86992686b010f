using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>Shows what three equal symbols have won, large and shining in front of the reels, until it flies to its counter.</summary>
public sealed class RewardShowcase : SceneObject
{
    private readonly Picture glow = new() { Source = "Glow", Size = new(480) };
    private readonly Picture reward;
    private readonly Title amount = new() { Name = "ShowcaseAmount", Size = new(300, 100), FontSize = 84, Position = new(0, 110) };

    /// <summary>The middle of the reels, measured from the middle of the screen.</summary>
    public static readonly Vector2 Middle = new(0, -132);

    public RewardShowcase(string source)
    {
        reward = new() { Source = source, Size = new(210) };
        Position = Middle;
        IsActive = false;
        Children.Add(glow, reward, amount);
    }

    public string Amount { get => amount.Value; set => amount.Value = value; }

    public void Show()
    {
        this.KillTweens();
        reward.KillTweens();
        IsActive = true;
        Alpha = 1;
        Scale = new(0.2f);
        reward.Rotation = -14;
        this.ScaleTo(1, 0.35f).Ease(Ease.OutBack);
        reward.RotateTo(0, 0.6f).Ease(Ease.OutElastic);
        reward.PunchRotation(9, 0.7f).Delay(0.65f);
    }

    /// <summary>Makes the reward grow and disappear, when its pieces start to fly.</summary>
    public void Burst()
    {
        this.KillTweens();
        this.ScaleTo(Scale * 1.35f, 0.15f).Ease(Ease.OutQuad);
        this.FadeTo(0, 0.15f).OnComplete(() => IsActive = false);
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>A reward that lies in the game's world: on a wheel, under a shell, beside a bar. Popups keep it from being tapped.</summary>
public sealed class WorldRewardObject() : RewardObject(new ClickableObject { ObeysScreenChangeLock = false })
{
    /// <summary>A tap on a chest or an outfit explains it.</summary>
    public bool EnableObjectClickability
    {
        get => Button.IsTouchable;
        set => Button.IsTouchable = value;
    }

    /// <summary>Runs at every tap, after the explanation.</summary>
    public Action? ActionToInvoke { get; set; }

    public void PlayRewardObjectAnimation(string animationName) => Figure.Play(animationName);

    public void FadeWorldRewardObject(float fadeAmount, float duration)
    {
        Figure.FadeTo(fadeAmount, duration).Ease(Ease.OutQuad);
        Halo.FadeTo(fadeAmount, duration).Ease(Ease.OutQuad);
    }

    public void DisableTick() => Tick.ScaleTo(0, 0.2f).Ease(Ease.InBack).OnComplete(() => Tick.IsActive = false);

    public void ToggleTickObject(bool isEnabled) => Tick.IsActive = isEnabled;

    public override void ToggleHalo(bool isEnabled)
    {
        base.ToggleHalo(isEnabled);
        Halo.Scale = Vector2.One;
    }

    public void AnimationHaloScaleUp()
    {
        ToggleHalo(true);
        Halo.Scale = Vector2.Zero;
        Halo.ScaleTo(1, 0.3f).Ease(Ease.OutCubic);
    }

    public void RewardClicked()
    {
        if (EnableObjectClickability && RewardName is ("chest" or "skin"))
            ContentPanel?.OnRewardClicked(RewardName, Reward.Value, this, isOnWorld: true);
    }

    protected override void OnTap()
    {
        RewardClicked();
        ActionToInvoke?.Invoke();
    }
}

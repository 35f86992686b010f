using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>A reward in the game's world, for example on a wheel or under a shell. It can't be tapped while a popup is open.</summary>
public sealed class WorldRewardObject() : RewardObject(new ClickableObject { ObeysScreenChangeLock = false })
{
    /// <summary>Whether the player can tap the reward. A tap explains a chest or an outfit.</summary>
    public bool EnableObjectClickability
    {
        get => Button.IsTouchable;
        set => Button.IsTouchable = value;
    }

    /// <summary>Called at every tap on the reward, after its explanation was shown.</summary>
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

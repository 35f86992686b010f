using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>Shows how the three bonus symbols jump out of the coin slot's reels, before the bonus wheel turns.</summary>
public sealed class BonusWheelOutcomeAnimationController : Component
{
    private const float ScaleTo = 0.69f, ShrinksAt = 1.1f, EndsAt = 1.4f, ReelDistance = 130;

    public LockStateController LockStateController = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public GameEvent AnimationEndWheelOutcomeReelObjects = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CoinSlotBonusSFX = null!;

    private readonly List<Skeleton> WheelReelIconPool = [];

    public void ObserveResponseConfig()
    {
        var design = DesignConfigCoinSlot.GetCurrentDesignConfig();
        for (int reel = 0; reel < CoinSlotRules.Reels; reel++)
        {
            WheelReelIconPool.Add(new Skeleton("CoinSlotBonusReelIcon")
            {
                Skin = design.BonusIconSkinName, Animation = "Loop", Size = new(250), Position = new((reel - 1) * ReelDistance, 0),
                IsActive = false,
                OnBones = { ["symbol"] = new Picture { Source = design.ReelIcon[CoinSlotRules.BonusSymbol], Size = new(156) } },
            });
            Object.Children.Add(WheelReelIconPool[^1]);
        }
    }

    [Hears("CoinSlotBonusWheel.ResultEvent")]
    public void PlayWheelOutcomeAnimation()
    {
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(CoinSlotBonusSFX);
        ToggleReelObjects(enabled: true, ScaleTo);
        var animationSequence = NewSequence();
        foreach (var icon in WheelReelIconPool)
            animationSequence.Insert(0, icon.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
                .Insert(ShrinksAt, icon.ScaleTo(ScaleTo, EndsAt - ShrinksAt).Ease(Ease.InBack));
        animationSequence.AppendCall(() =>
        {
            ToggleReelObjects(enabled: false, scale: 1);
            LockStateController.Unlock(this);
            AnimationEndWheelOutcomeReelObjects.Raise();
        });
    }

    public void ToggleReelObjects(bool enabled, float scale)
    {
        foreach (var icon in WheelReelIconPool) (icon.IsActive, icon.Scale) = (enabled, new Vector2(scale));
    }
}

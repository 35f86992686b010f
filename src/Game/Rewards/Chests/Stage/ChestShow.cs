using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>The base of the three shows: how a chest, a piñata or a card pack comes onto the stage, opens and leaves.</summary>
public abstract class ChestShow(ChestStage stage, Skeleton figure, AnimatorController states) : Component
{
    /// <summary>How many seconds pass between the opening of a chest and its rewards.</summary>
    private const float AnimTime = 0.5f;

    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip ChestFallSFX = null!, ChestOpenSFX = null!, ChestPrizeSFX = null!;

    private readonly Skeleton halo = new("Halo") { Size = new(760), Skin = "Yellow", Animation = "Loop" };
    private readonly Particles coins = Fountain(CoinBurstAnimationController.TurningCoin, new(34, 54));
    private readonly Particles sparkles = Fountain(["Sparkle", "Star5"], new(20, 46));
    private bool isDropOngoing, isOpeningTriggered;

    protected ChestStage Stage => stage;
    protected Skeleton Figure => figure;
    protected Animator Animator { get; } = new() { Controller = states, Speed = ChestStage.BaseAnimationSpeed };
    protected bool HasContents { get; private set; }

    /// <summary>The place where light and coins come out of the chest.</summary>
    protected abstract Vector2 Mouth { get; }

    public void Drop(string skin)
    {
        isDropOngoing = true;
        HasContents = false;
        isOpeningTriggered = false;
        Object.KillTweens();
        (Object.Position, Object.Alpha, Object.IsActive) = (Vector2.Zero, 1, true);
        figure.IsActive = false;
        figure.Skin = skin;
        halo.IsActive = false;
        PlanDrop(ChestStage.NewSequence(Object));
    }

    public void ContentsArrived()
    {
        HasContents = true;
        OpenIfReady();
    }

    public virtual Tween Leave()
    {
        halo.ScaleTo(0, 0.3f);
        return Object.MoveTo(YUp.World(0, -5.3f), 0.5f).Ease(Ease.InBack);
    }

    internal static Particles Fountain(string[] pictures, Between size) => new()
    {
        Sources = pictures, PictureSize = size, Speed = new(520, 1150), Spread = 80, Gravity = new(0, 1900), Lifetime = new(0.8f, 1.4f),
        Spin = new(-200, 200), SizeOverLife = static life => Math.Min(1, 4 - 4 * life), PlaysWhenShown = false,
    };

    protected override void Layout()
    {
        Object.IsActive = false;
        halo.Position = coins.Position = sparkles.Position = Mouth;
        coins.Tumble = new(0.8f, 2.2f);
        sparkles.Palette = [PaletteColors.GoldLight, PaletteColors.Gold, PaletteColors.Cream];
        figure.Components.Add(Animator);
        figure.Happened += OnFigureEvent;
        Object.Children.Add(halo, figure, sparkles, coins);
    }

    /// <summary>Adds to the sequence how the chest comes onto the stage. The last step must call EndDrop.</summary>
    protected abstract void PlanDrop(Sequence drop);

    /// <summary>Opens the chest. Called when it has dropped and its contents are known.</summary>
    protected virtual void Open()
    {
        Animator.SetTrigger("Open");
        AudioSourceHolder.PlaySFX(ChestPrizeSFX, delay: 0.4f);
        DisplayRewardsSoon();
    }

    protected void DisplayRewardsSoon() => Invoke(stage.Opened, AnimTime);

    protected void Appear()
    {
        figure.IsActive = true;
        AudioSourceHolder.PlaySFX(ChestFallSFX);
    }

    protected void EndDrop()
    {
        isDropOngoing = false;
        OpenIfReady();
    }

    protected void Burst()
    {
        (halo.IsActive, halo.Scale) = (true, Vector2.Zero);
        halo.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        coins.Emit(16);
        sparkles.Emit(26);
    }

    protected virtual void OnFigureEvent(string name)
    {
        if (name == "Burst") Burst();
    }

    private void OpenIfReady()
    {
        if (isDropOngoing || !HasContents || isOpeningTriggered) return;
        isOpeningTriggered = true;
        Open();
    }
}

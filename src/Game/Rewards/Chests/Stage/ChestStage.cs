using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The stage on which chests open. It covers everything except the top bar, because the stars of new cards fly there.</summary>
public sealed partial class ChestStage : Component
{
    /// <summary>How much faster than normal everything happens on the stage where chests open.</summary>
    public const float BaseAnimationSpeed = 1.2f;

    public DesignConfigChest DesignConfigChestDefault = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent UIPanelWithDefaultLocationOpened = null!, UIPanelWithDefaultLocationAboutToClose = null!;

    /// <summary>How much faster chests open while the player holds a finger down. At 3, they would flash too fast.</summary>
    private const float Hurry = 2.5f;

    private ChestShow? show;
    private Picture? background;
    private float usualTimeScale = 1;

    /// <summary>Called when a chest has appeared on the stage.</summary>
    public required Action Landed { get; init; }

    /// <summary>Called when the chest is open and its rewards can come out.</summary>
    public required Action Opened { get; init; }

    /// <summary>Creates a sequence that runs at the speed of the stage.</summary>
    public static Sequence NewSequence(SceneObject owner)
    {
        var sequence = owner.NewSequence();
        sequence.TimeScale = BaseAnimationSpeed;
        return sequence;
    }

    public ChestShow ShowOf(DisplayType kind) => kind switch { DisplayType.Pinata => pinata, DisplayType.CardPack => cardPack, _ => chest };

    public void Prepare()
    {
        var design = DesignConfigChestDefault.GetCurrentDesignConfig();
        (spriteChestBackground.Source, spritePinataBackground.Source) = (design.ChestBackground, design.PinataBackground);
        backdrop.Alpha = spriteChestBackground.Alpha = spritePinataBackground.Alpha = 0;
        textTapToContinue.Scale = Vector2.Zero;
        show = null;
        background = null;
        Object.IsActive = true;
        Queue.Hide();
    }

    public void Drop(DisplayType kind, string skin)
    {
        if (show == null) NewSequence(Object).Append(backdrop.FadeTo(1, 0.5f)).AppendCall(CoverTheGame);
        Clear();
        BackgroundTransitionControl(kind == DisplayType.Pinata ? spritePinataBackground : spriteChestBackground);
        show = ShowOf(kind);
        show.Drop(skin);
    }

    public void ShowTapToContinue() => ScaleTapToContinue(1, 1, Ease.OutCirc);

    public void MoveOpenedAway(Action then)
    {
        ScaleTapToContinue(0, 0.3f, Ease.OutQuad);
        Invoke(() => Leave().Call(0.5, then), 1.5f);
    }

    public void Close(Action then)
    {
        Object.IsOpaque = false;
        UIPanelWithDefaultLocationAboutToClose.Raise();
        Queue.Hide();
        ScaleTapToContinue(0, 0.5f / BaseAnimationSpeed, Ease.InCirc);
        Leave()
            .Insert(0, backdrop.FadeTo(0, 1.4f))
            .Insert(1, spriteChestBackground.FadeTo(0, 0.5f))
            .Insert(1, spritePinataBackground.FadeTo(0, 0.5f))
            .Call(1.5, () =>
            {
                Clear();
                Object.IsActive = false;
                then();
            });
    }

    /// <summary>
    /// Tells the player what to do now: tap when all cards lie open, or hold to go faster before there are cards. While cards come out it
    /// says nothing: a tap would show them all at once, and they would be gone before the player has read them.
    /// </summary>
    protected override void Update() => textTapToContinue.Value =
        Cards.AreOpen && !Game.Input.Pointer.IsDown ? LocalizationManager.PopupGeneralTapToContinue()
        : Cards.AreOut ? "" : LocalizationManager.PopupGeneralHoldToHurry();

    private void StartHurry()
    {
        usualTimeScale = Game.Time.Scale;
        GoOn();
    }

    /// <summary>Opens chests faster while the player holds a finger down, but not while the stage shows a card that is new.</summary>
    private void GoOn()
    {
        Game.Time.Scale = usualTimeScale * (Cards.ShowsNewCard ? 1 : Hurry);
        Tap();
    }

    /// <summary>Handles a tap anywhere on the stage: it hits the piñata, or turns over the cards or clears them away.</summary>
    private void Tap()
    {
        (show as HangingPinata)?.HitPinata();
        Cards.OnPointerDown();
    }

    private void EndHurry() => Game.Time.Scale = usualTimeScale;

    private void CoverTheGame()
    {
        Object.IsOpaque = true;
        UIPanelWithDefaultLocationOpened.Raise();
    }

    private void BackgroundTransitionControl(Picture next)
    {
        if (next == background) return;
        background?.FadeTo(0, 0.5f).Ease(Ease.InExpo);
        (background = next).FadeTo(1, 0.5f).OnceDrawn();
    }

    private void ScaleTapToContinue(float scale, float seconds, Easing easing)
    {
        textTapToContinue.KillTweens();
        textTapToContinue.ScaleTo(scale, seconds).Ease(easing);
    }

    private Sequence Leave()
    {
        Icons.ScaleDownRewardIcons();
        Cards.HideLabels();
        var sequence = NewSequence(Object);
        return show == null ? sequence : sequence.Insert(0, show.Leave());
    }

    private void Clear()
    {
        show?.Object.IsActive = false;
        Icons.Hide();
        Cards.Hide();
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>The place where chests are opened. It covers the whole game but the top bar, to which the stars of new cards fly.</summary>
public sealed partial class ChestStage : Component
{
    /// <summary>The time scale of all that happens on the stage.</summary>
    public const float BaseAnimationSpeed = 1.2f;

    public DesignConfigChest DesignConfigChestDefault = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent UIPanelWithDefaultLocationOpened = null!, UIPanelWithDefaultLocationAboutToClose = null!;

    /// <summary>How much faster all goes while a finger is held down. With 3, small chests would flash three times a second.</summary>
    private const float Hurry = 2.5f;

    private ChestShow? show;
    private Picture? background;
    private float usualTimeScale = 1;

    /// <summary>What was dropped has come into view.</summary>
    public required Action Landed { get; init; }

    /// <summary>It is open, and its rewards can come out.</summary>
    public required Action Opened { get; init; }

    /// <summary>A time line at the stage's speed.</summary>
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
        (show, background, Object.IsActive) = (null, null, true);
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
    /// Only what a finger should do just now. A tap on cards that are still coming turns them all at once, and soon they leave: who taps
    /// because the words say so would miss them. Nothing is said to a finger that is down already. All else goes on by itself, and faster
    /// for who holds.
    /// </summary>
    protected override void Update() => textTapToContinue.Value =
        Cards.AreOpen && !Game.Input.Pointer.IsDown ? LocalizationManager.PopupGeneralTapToContinue()
        : Cards.AreOut ? "" : LocalizationManager.PopupGeneralHoldToHurry();

    private void StartHurry()
    {
        usualTimeScale = Game.Time.Scale;
        GoOn();
    }

    /// <summary>A held finger taps by itself. Cards that the player has already fly past, and new ones stay to be looked at.</summary>
    private void GoOn()
    {
        Game.Time.Scale = usualTimeScale * (Cards.ShowsNewCard ? 1 : Hurry);
        Tap();
    }

    /// <summary>Wherever it lands, and so also the space bar's.</summary>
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

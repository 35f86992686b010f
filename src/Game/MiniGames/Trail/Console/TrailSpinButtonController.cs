/*
 * Turns presses on the wheel's hub into single or automatic spins, and keeps the key's height,
 * colour and words in step with them. A press starts a spin at once, Update then measures how long
 * it is held and may go over to automatic spins, and the release decides whether these go on. Two
 * flags carry what happened from the press to its release. While automatic spins run, IsLocked
 * stays true, so a new press can't spin, but its release still ends them.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The spin button in the middle of the wheel. A tap spins once. Holding it starts automatic spins, and the next tap ends them.
/// </summary>
public sealed class TrailSpinButtonController : SpinButtonController
{
    /// <summary>How high the button stands: free, pressed while nothing moves, pressed during a spin, and during automatic spins.</summary>
    private const float Rest = 0.237f, DownWhileNotSpinning = 0.097f, DownWhileSpinning = 0.19f, DownInAutoSpin = 0.162f;

    /// <summary>The layers of the button's picture, one for each colour. "Button-Red" is an old name: that button is green.</summary>
    private const string RedSpinButton = "Button-Red", BlueSpinButton = "Button-Blue", CyanSpinButton = "Button-Cyan";

    /// <summary>
    /// These references start out null and have to be filled before Start runs, because it reads
    /// the localization and the automatic spin variable to choose the face.
    /// </summary>
    public TrailConfig TrailConfig = null!;
    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable TrailBetMultiplier = null!;
    public BoolVariable IsTrailGameAutoSpinEnabled = null!, IsTrailGameWheelSpinning = null!, TrailIsGameStepOngoing = null!;
    public BoolVariable IsUIBlockingWorldObjects = null!;

    /// <summary>Raised when the automatic spins of the trail game begin. Can be null.</summary>
    public GameEvent? AutoSpinEnabled { get; init; }
    public GameEvent? AutoSpinDisabled { get; init; }

    private readonly Picture face = new() { Source = "trail/TrailButton", RelativeSize = Vector2.One };
    private readonly Text spinButtonText = new() { Name = "TrailSpinText", Size = new(104, 76), Position = new(0, -4) };
    private readonly Particles particleSystemButtonAutoSpinBurst = Bursts.Sparkles();
    /// <summary>
    /// Both flags describe the current press only. The first keeps the release of the long press
    /// from ending the automatic spins it has just started. The second lets a hold lead to
    /// automatic spins only if the same press has already spun.
    /// </summary>
    private bool isAutoSpinChangedOnThisClick, isSlotSpunOnThisClick;

    private bool CanBePressed => IsSpinButtonActive && !IsUIBlockingWorldObjects.Value;

    private bool CanPayBet => TrailConfig.TrailItems.Value >= TrailBetMultiplier.Value;

    public override void OnPointerDown()
    {
        base.OnPointerDown();
        // The flags are cleared before the lock check below. During automatic spins the method
        // returns there, and the release must find this flag false to end them.
        isAutoSpinChangedOnThisClick = false;
        isSlotSpunOnThisClick = false;
        ClickDuration = 0;
        if (!CanBePressed || IsLocked) return;
        bool isSpinning = IsTrailGameWheelSpinning.Value || TrailIsGameStepOngoing.Value;
        // The key goes down even if no spin follows. During a spin it sinks only from 0.237 to
        // 0.19, otherwise to 0.097.
        MoveKey(isSpinning ? DownWhileSpinning : DownWhileNotSpinning, 0.1f);
        if (isSpinning) return;
        if (!CanPayBet) TrailConfig.OutOfItems?.Raise();
        else if (!LockStateController.IsPlayerInteractionLocked())
        {
            // This is set only here, so a press during a spin, without enough items or under a
            // player lock can't become automatic when it is held.
            isSlotSpunOnThisClick = true;
            ButtonActions();
        }
    }

    public override void OnPointerUp()
    {
        base.OnPointerUp();
        if (!IsSpinButtonActive) return;
        // A false flag means that automatic spins were already running when this press began, so
        // this is the tap that ends them.
        if (!isAutoSpinChangedOnThisClick && IsTrailGameAutoSpinEnabled.Value)
        {
            AutoSpinDisabled?.Raise();
            IsTrailGameAutoSpinEnabled.Value = false;
        }
        // After a long press the spins are still on here, so the key stays down and locked.
        if (!IsTrailGameAutoSpinEnabled.Value)
        {
            IsLocked = false;
            MoveKey(Rest, 0.25f).Delay(0.15f);
        }
        SetSpinButtonTextAndMaterial();
    }

    public void SetButtonPropertiesOnConfig()
    {
        SetSpinButtonTextAndMaterial();
        (ClickDuration, IsLocked) = (0, false);
    }

    /// <summary>
    /// The words take two lines, so SetFace halves the font from 56 to 28. The face stays until
    /// another call replaces it, such as SetButtonPropertiesOnConfig.
    /// </summary>
    public void SetButtonToBonusSpin(int value) =>
        SetFace(CyanSpinButton, LocalizationManager.TrailWheelBonus(value), ButtonColor.Blue, lines: 2);

    [Hears("AutoSpinTurnOff"), Hears("TurnOffAutoSpin")]
    public void TurnOffAutoSpin() => TurnOffAutoSpin(0.05f);

    [Hears("OutOfTrailItem"), Hears("OutOfTempleTrailItem")]
    public void OnOutOfEnergy() => TurnOffAutoSpin(0.45f);

    /// <summary>Ends automatic spins, after which the button rises with a delay in seconds.</summary>
    public void TurnOffAutoSpin(float delay)
    {
        // This comes before the early return, so that a finger still on the button can't start
        // automatic spins again.
        isSlotSpunOnThisClick = false;
        if (!IsTrailGameAutoSpinEnabled.Value) return;
        IsTrailGameAutoSpinEnabled.Value = IsLocked = false;
        // The face changes only when the key is up again, so the stop label stays during the delay
        // and the rise.
        MoveKey(Rest, 0.25f).Delay(delay).OnComplete(SetSpinButtonTextAndMaterial);
    }

    /// <summary>Ends automatic spins when any popup opens, because they would go on behind it.</summary>
    [Hears("OpenPanel"), Hears("FailedToSendLastRequest"), Hears("AddressableDownloadFailed")]
    public void OnAnyPopupTriggered()
    {
        // TurnOffAutoSpin returns early when no automatic spins run, so a key held down by a
        // finger is raised here. The check has to come first, because that call clears the
        // variable.
        if (!IsTrailGameAutoSpinEnabled.Value) MoveKey(Rest, 0.15f);
        TurnOffAutoSpin();
    }

    protected override void Layout()
    {
        Object.Size = new(150);
        (ButtonTrigger.Anchor, ButtonTrigger.Pivot, ButtonTrigger.Size) = (Place.Center, Place.Center, new Vector2(132));
        ButtonTrigger.Children.Add(face, spinButtonText);
        PlayButtonBase.Children.Add(ButtonTrigger, particleSystemButtonAutoSpinBurst, new PressArea(this) { RelativeSize = Vector2.One });
        Object.Children.Add(PlayButtonBase);
    }

    protected override void Start()
    {
        PutKey(Rest);
        SetSpinButtonTextAndMaterial();
    }

    protected override void Update()
    {
        base.Update();
        // Time counts only while the button can be pressed, so a popup in front of it stops the
        // count without resetting it.
        if (!IsButtonPressedDown || !CanBePressed) return;
        ClickDuration += Game.Time.Delta;
        if (ClickDuration > ClickEnableAutoThreshold && isSlotSpunOnThisClick && !isAutoSpinChangedOnThisClick && CanPayBet)
            StartAutoSpin();
    }

    protected override void OnApplicationPause(bool isPaused)
    {
        // Only going into the background matters here. On return the automatic spins stay off
        // until the player holds the button again.
        if (isPaused) TurnOffAutoSpin();
    }

    private void StartAutoSpin()
    {
        // The chain assigns from right to left, so the click flag and the lock are already set
        // when the shared variable changes.
        IsTrailGameAutoSpinEnabled.Value = IsLocked = isAutoSpinChangedOnThisClick = true;
        SetSpinButtonTextAndMaterial();
        MoveKey(DownInAutoSpin, 0.1f);
        AutoSpinEnabled?.Raise();
        particleSystemButtonAutoSpinBurst.Restart();
        // The press has usually started a spin that still runs, so the next one is asked for here
        // only if the player isn't locked.
        if (!LockStateController.IsPlayerInteractionLocked()) ButtonActions();
    }

    private void SetSpinButtonTextAndMaterial()
    {
        if (IsTrailGameAutoSpinEnabled.Value) SetFace(BlueSpinButton, LocalizationManager.TrailGameStop(), ButtonColor.Blue);
        else SetFace(RedSpinButton, LocalizationManager.TrailGameGo(), ButtonColor.Green);
    }

    private void SetFace(string layer, string words, SurfaceColor color, int lines = 1)
    {
        face.ShownLayers = layer;
        spinButtonText.Value = words;
        spinButtonText.Style = color.TextStyle;
        (spinButtonText.MaxLines, spinButtonText.FontSize) = (lines, 56f / lines);
    }
}

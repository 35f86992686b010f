/*
 * Turns presses of the spin key into spins of the token wheel. OnPointerDown checks a press
 * against the blocking variables and passes it to Press, which runs ButtonActions if the player
 * has a token and raises OutOfWheelTokens if not. Two events switch the button on and off, Update
 * renews its colour, and a routine makes it shine when it hasn't been pressed for a while.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The spin button of the token wheel. Each press starts one spin, even if it is held down.</summary>
public sealed class PlayButtonControllerTokenWheel : SpinButtonController
{
    /// <summary>
    /// The counter rises once a second, so the button shines 7, 9, 11 and so on seconds after the
    /// last press.
    /// </summary>
    private const int FirstShineTick = 7;

    public BoolVariable IsUIBlockingWorldObjects = null!, IsScreenChangeLocked = null!, IsSwipeLocked = null!;
    public BoolVariable IsWheelSpinning = null!, IsAnyAnimationPlaying = null!;
    public IntVariable PlayerWheelToken = null!;
    public GameEvent OutOfWheelTokens = null!;
    public TokenWheelAudioManager TokenWheelAudioManager = null!;
    public LocalizationManager LocalizationManager = null!;

    private int shineCounter;

    private bool IsDeaf => !IsSpinButtonActive || IsUIBlockingWorldObjects.Value;

    public static SurfaceColor GetDefaultButton() => ButtonColor.Green;

    public void UpdateSpinButtonColor() =>
        SetLook(IsHeldUp ? ButtonColor.Grey : GetDefaultButton(), LocalizationManager.AssetSpinButton());

    [Hears("TokenWheelSetSpinButtonClickable")]
    public void SetClickable() => ToggleButtonClickability(true);

    [Hears("TokenWheelSetSpinButtonNotClickable")]
    public void SetNotClickable() => ToggleButtonClickability(false);

    public override void OnPointerDown()
    {
        base.OnPointerDown();
        // This comes before the checks, so even a press that is then ignored puts off the shine.
        shineCounter = 0;
        if (IsDeaf) return;
        (IsSwipeLocked.Value, ClickDuration) = (true, 0);
        if (IsLocked) return;
        // During a spin or an animation the key only goes down and no spin starts; OnPointerUp
        // brings it back.
        if (IsAnyAnimationPlaying.Value || IsWheelSpinning.Value) MoveKey(ButtonMaxDownWhileSpinningPosY, 0.1f);
        else if (!IsScreenChangeLocked.Value) Press();
    }

    public override void OnPointerUp()
    {
        base.OnPointerUp();
        if (IsDeaf) return;
        IsSwipeLocked.Value = IsLocked = false;
        ReturnKey();
    }

    protected override void Start()
    {
        IsSwipeLocked.Value = false;
        UpdateSpinButtonColor();
    }

    protected override void Update()
    {
        base.Update();
        if (FollowShow(!IsSpinButtonActive || IsAnyAnimationPlaying.Value || IsWheelSpinning.Value)) UpdateSpinButtonColor();
    }

    protected override void OnEnable()
    {
        // Without this, enabling the button again could leave two routines running, and the
        // counter would rise twice a second.
        StopRoutines();
        StartRoutine(ShineWhileIdle());
    }

    private void Press()
    {
        if (PlayerWheelToken.Value <= 0)
        {
            OutOfWheelTokens.Raise();
            ButtonSemiClickThenReturn();
            return;
        }
        MoveKey(ButtonMaxDownWhileNotSpinning, 0.1f);
        ReturnKey();
        TokenWheelAudioManager.PlaySpinButtonSfx();
        ButtonActions();
    }

    /// <summary>
    /// The delay of 0.15 s lets the downward move of 0.1 s finish first.
    /// </summary>
    private void ReturnKey() => ButtonTrigger.MoveTo(KeyPosition(ButtonBasePosY), 0.25f).Delay(0.15f);

    private IEnumerator<Wait> ShineWhileIdle()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (++shineCounter >= FirstShineTick && shineCounter % 2 == 1) PlayShine();
        }
    }
}

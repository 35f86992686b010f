using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>
/// Writes on the board above the reels what the spin has won. The bigger the win, the larger the text, up to the width of the board's
/// frame.
/// </summary>
public sealed class OutcomeUIAnimationController : Component
{
    private const float PopSeconds = 0.25f, BoostSeconds = 0.1f, CountSeconds = 0.5f;
    private const float ReadSeconds = 0.55f, BetSeconds = 1.2f, RestSeconds = 6, LastResultAlpha = 0.55f;

    /// <summary>The width of the board's frame without its dark edge. The text must not be wider.</summary>
    private const float FrameWidth = 256;

    /// <summary>The golden text. Its outline is darker than usual, so that it can also be read on the orange frame.</summary>
    private static readonly TextStyle DefaultFontMaterial = Title.Golden with { Outline = new(0xFF4A0C1E), OutlineWidth = 0.2f };
    private static readonly TextStyle BoosterFontMaterial = TextStyle.Outlined(SKColors.White, new(0xFFFF9BE0), new(0xFF8A1470));
    private static readonly TextStyle CoinFontMaterial =
        TextStyle.Outlined(SKColors.White, PaletteColors.GreenLight, PaletteColors.GreenEdge);

    public LocalizationManager LocalizationManager = null!;
    public IntArrayVariable SpinResultArray = null!;
    public LongVariable SpinCoinAmount = null!, SpinCoinAmountBeforeChefBoost = null!;
    public IntVariable SpinEnergyAmount = null!, BetMultiplier = null!;
    public BoolVariable IsAutoSpinEnabled = null!;
    public BoosterConfig BoosterConfigCoinCraze = null!;

    /// <summary>Whether the board belongs to the main slot machine. On other machines, it counts up to the won coins.</summary>
    public bool IsMainSlot { get; init; }

    /// <summary>The sign that is shown while the board has nothing to say; null if there is none.</summary>
    public RestaurantSign? Sign { get; init; }

    private readonly Title outcomeText = new() { Name = "Outcome", RelativeSize = Vector2.One, Size = new(-16, 0), FontSize = 36 };
    private readonly SceneObject outcomeHolder = new() { RelativeSize = Vector2.One, IsActive = false };
    private readonly Particles sparkle = new()
    {
        Sources = ["Sparkle"], RelativeSize = Vector2.One, PictureSize = new(16, 40), Burst = 14, Duration = 0, Speed = new(30, 120),
        Lifetime = new(0.35f, 0.7f), SizeOverLife = static life => MathF.Sin(life * MathF.PI), PlaysWhenShown = false,
    };
    private Sequence? sequence;
    private Routine? nextStep;
    private bool isUIVisible;

    public void PlayCoinAnimation()
    {
        long coins = SpinCoinAmount.Value, before = SpinCoinAmountBeforeChefBoost.Value;
        if (!IsMainSlot)
        {
            Pop("0").Insert(0, outcomeText.UpdateTextFieldWithIncrementalScrambleEffect(0, coins, CountSeconds));
            return;
        }
        var boosted = BoosterConfigCoinCraze.CurrentStatus ? BoosterFontMaterial : null;
        float party = CoinWins.SizeOf(SpinResultArray.Value) switch { CoinWin.Small => 1, CoinWin.Big => 1.45f, _ => 1.8f };
        float room = FrameWidth / WidthOf(coins.ToPrice()), scale = Math.Min(party, room);
        if (before == 0)
        {
            Pop(coins == 0 ? "" : coins.ToPrice(), boosted, scale);
            return;
        }
        // Shows the amount without the chef's bonus first, and then adds the bonus.
        Pop(before.ToPrice(), DefaultFontMaterial, scale, BoostSeconds)
            .Call(BoostSeconds, () =>
            {
                (outcomeText.Value, outcomeText.Style) = (coins.ToPrice(), boosted ?? CoinFontMaterial);
                sparkle.Restart();
            })
            .Insert(BoostSeconds, outcomeText.ScaleTo(Math.Min(1.2f, room / scale), 0.15f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo));
    }

    public void PlayEnergyAnimation() => Pop(LocalizationManager.GameSlotOutcomeEnergy(SpinEnergyAmount.Value.ToPrice()));

    public void PlayShieldAnimation() => Pop(LocalizationManager.GameSlotOutcomeShield(BetMultiplier.Value.ToPrice()));

    public void PlayOutcomeAnimationWithString(string outcome) => Pop(outcome switch
    {
        "SABOTAGE" => LocalizationManager.GameSlotOutcomeSabotage(),
        "HEIST" => LocalizationManager.GameSlotOutcomeHeist(),
        "WILD" => LocalizationManager.GameSlotOutcomeWild(),
        "NO REWARD" => IsMainSlot ? LocalizationManager.GameSlotOutcomeNoReward() : "",
        _ => outcome,
    });

    /// <summary>Shows for a moment, on the board above the reels, what the new bet multiplies.</summary>
    public void PlayBetMultiplierAnimation()
    {
        Pop(LocalizationManager.GameSlotOutcomeWinX($"{BetMultiplier.Value}"));
        sparkle.Restart();
        ClearIn(BetSeconds);
    }

    public void ShowOutcomeUI() => outcomeHolder.IsActive = true;
    public void HideOutcomeUI() => outcomeHolder.IsActive = false;

    /// <summary>Clears the board above the reels for the next spin. During automatic spins, the last result stays until the next.</summary>
    public void ClearForNextSpin()
    {
        if (IsAutoSpinEnabled.Value) Then(StepBack, ReadSeconds);
        else ClearUIAnimation();
    }

    public void ClearUIAnimation()
    {
        if (!isUIVisible) return;
        isUIVisible = false;
        Sign?.Show();
        sequence?.Kill();
        sequence = NewSequence().Insert(0, outcomeHolder.ScaleTo(0, PopSeconds).Ease(Ease.InBack));
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        outcomeHolder.Children.Add(outcomeText, sparkle);
        Object.Children.Add(outcomeHolder);
    }

    private void ClearIn(float seconds) => Then(ClearUIAnimation, seconds);

    private void Then(Action step, float seconds)
    {
        nextStep?.Stop();
        nextStep = Invoke(step, seconds);
    }

    /// <summary>Makes the last result smaller and dim, as the next spin has begun.</summary>
    private void StepBack()
    {
        if (!isUIVisible) return;
        sequence?.Kill();
        sequence = NewSequence()
            .Insert(0, outcomeHolder.ScaleTo(1, PopSeconds))
            .Insert(0, outcomeHolder.FadeTo(LastResultAlpha, PopSeconds));
        ClearIn(RestSeconds);
    }

    private float WidthOf(string text)
    {
        outcomeText.Value = text;
        return Math.Min(outcomeText.Measure().X, outcomeText.Size.X) + DefaultFontMaterial.OutlineWidth * outcomeText.FontSize;
    }

    private Sequence Pop(string text, TextStyle? style = null, float scale = 1, float seconds = PopSeconds)
    {
        ClearIn(RestSeconds);
        sequence?.Kill();
        isUIVisible = outcomeHolder.IsActive = true;
        Sign?.Hide();
        outcomeHolder.Scale = Vector2.Zero;
        outcomeHolder.Alpha = 1;
        outcomeText.Scale = Vector2.One;
        (outcomeText.Value, outcomeText.Style) = (text, style ?? DefaultFontMaterial);
        return sequence = NewSequence().Insert(0, outcomeHolder.ScaleTo(scale, seconds).Ease(Ease.OutBack));
    }
}

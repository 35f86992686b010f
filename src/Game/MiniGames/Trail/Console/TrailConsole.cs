using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The lower part of the trail game's screen, with the wheel, the spin button, the bet, the player's items and the time left.
/// </summary>
public sealed partial class TrailConsole : Component
{
    private const string BetMultiplierPrefString = "VizivUrizBetMultiplier";

    public TrailConfig TrailConfig = null!;
    public TrailAudioManager TrailAudioManager = null!;
    public ContentStore ContentStore = null!;
    public RewardLooks RewardLooks = null!;
    public GameObjectLocator TrailConsoleItemTarget = null!;
    public IntListVariable TrailBetMultiplierAvailableList = null!;
    public IntVariable TrailBetMultiplier = null!, TrailPiggyTrailStepNumber = null!;
    public IntVariable TrailBonusIndex = null!, TrailBonusValue = null!;
    public BoolVariable IsTrailGameWheelSpinning = null!, TrailIsGameStepOngoing = null!, IsTrailGameAutoSpinEnabled = null!;
    public GameEvent RequestTrailSpin = null!, RequestConfigTrail = null!, AutoSpinTurnOff = null!;
    public GameEvent TrailOnBetButtonClicked = null!;

    private int selectedBetMultiplierIndex, oldCurrencyAmountForAnimation;

    private List<int> Bets => TrailBetMultiplierAvailableList.Value;

    private bool IsBusy => IsTrailGameWheelSpinning.Value || TrailIsGameStepOngoing.Value;

    /// <summary>
    /// Whether the last spin leads to the trail's end. It turns the items that are left into energy, which the player gets when he leaves.
    /// Until then they stay visible, as otherwise they would seem to be lost.
    /// </summary>
    private bool HasReachedEnd => TrailConfig.CurrentTrailStep == TrailConfig.TrailLength;

    /// <summary>Loads the pictures and then calls done, even if a picture has failed to load.</summary>
    public void LoadSprites(DesignConfigTrail design, Action done)
    {
        (Picture Picture, string Address)[] sprites =
        [
            (consoleSpriteRenderer, design.ConsoleBackground), (buttonBackSpriteRenderer, design.ButtonBack),
            (buttonFrontSpriteRenderer, design.ButtonFront),
        ];
        int spriteCountToSet = sprites.Length;
        consoleSpriteRenderer.ShownLayers = design.LevelDesignConfigTrailBase.Palette;
        foreach (var (picture, address) in sprites)
            ContentStore.LoadAssetAsync(address, source =>
            {
                picture.Source = source;
                if (--spriteCountToSet == 0 && !IsDestroyed) done();
            });
    }

    [Hears("ResponseTrailGet")]
    public void ReceivedTrailConfigResponse()
    {
        int stored = Game.Preferences.Get(BetMultiplierPrefString, 0);
        SelectBet(stored >= 0 && stored < Bets.Count ? stored : 0);
        IsTrailGameWheelSpinning.Value = false;
        spinButton.SetButtonPropertiesOnConfig();
        wheel.FillSliceData();
        wheel.ResetWheelPosition();
        trailTokenIcon.Source = betCostIcon.Source = RewardPictures.Of("trail_item", RewardLooks.TrailItemSkin);
        UpdateTrailItems();
    }

    public void ReceivedOnButtonClickRush()
    {
        if (TrailConfig.HasEnded || TrailConfig.IsCompleted || IsBusy) return;
        if (TrailConfig.TrailItems.Value < TrailBetMultiplier.Value) return;
        TrailAudioManager.PlaySpinButtonSFX();
        IsTrailGameWheelSpinning.Value = true;
        RequestTrailSpin.Raise();
    }

    [Hears("RequestTrailSpin")]
    public void TakeBetFromTrailItems() => ShowTrailItems(TrailConfig.TrailItems.Value - TrailBetMultiplier.Value);

    /// <summary>Starts the wheel when the server has answered. If it refused the spin, this asks for the trail's state again.</summary>
    [Hears("ResponseTrailSpin")]
    public void ReceivedTrailSpinResponse()
    {
        if (!TrailConfig.IsSpinSuccess)
        {
            IsTrailGameWheelSpinning.Value = TrailIsGameStepOngoing.Value = false;
            AutoSpinTurnOff.Raise();
            RequestConfigTrail.Raise();
            return;
        }
        UpdateTrailItems();
        wheel.SpinWheelToResult();
        wheelLineRenderer.ResetFade();
        if (TrailBonusIndex.Value != -1) StartRoutine(PlayBonusEffects());
    }

    public void ReceivedOnButtonClickBetMultiplier()
    {
        AutoSpinTurnOff.Raise();
        if (IsBusy) return;
        SelectBet((selectedBetMultiplierIndex + 1) % Bets.Count);
        Game.Preferences.Set(BetMultiplierPrefString, selectedBetMultiplierIndex);
        Game.Preferences.Save();
        TrailAudioManager.PlayBetMultiplierSFX();
        wheel.PlayWheelBetMultiplierChangeAnimation();
        TrailOnBetButtonClicked.Raise();
    }

    /// <summary>Ends the lights of a bonus spin when the steward has reached his last step.</summary>
    [Hears("StewardMovementOnTrailCompleted"), Hears("StewardMovementOnTrailUpdated")]
    public void ObserveStewardMovementOnTrailCompleted()
    {
        if (TrailConfig.CurrentTrailStep != TrailPiggyTrailStepNumber.Value) return;
        spinButton.SetButtonPropertiesOnConfig();
        wheel.TurnOffGlowAllObjects();
        wheelLineRenderer.FadeOutLine();
    }

    public void UpdateTrailItems()
    {
        if (!HasReachedEnd) ShowTrailItems(TrailConfig.TrailItems.Value);
    }

    [Hears("AnimationEndPendingRewardParticles"), Hears("RewardBatchEnded")]
    public void UpdateTrailItemAmountWithIncrementalScrambleEffect()
    {
        int amount = TrailConfig.TrailItems.Value;
        if (HasReachedEnd || amount == oldCurrencyAmountForAnimation) return;
        countTrailItem.KillTweens();
        countTrailItem.UpdateTextFieldWithIncrementalScrambleEffect(oldCurrencyAmountForAnimation, amount, 0.8f).Ease(Ease.InQuart);
        oldCurrencyAmountForAnimation = amount;
    }

    /// <summary>Greys the bet while it can't be changed. During automatic spins it answers, as a tap on it ends them.</summary>
    protected override void Update() => betButton.IsInteractable = !IsBusy || IsTrailGameAutoSpinEnabled.Value;

    private void ShowTrailItems(int amount)
    {
        countTrailItem.KillTweens();
        countTrailItem.Value = (oldCurrencyAmountForAnimation = amount).ToPrice();
    }

    private void SelectBet(int index)
    {
        (selectedBetMultiplierIndex, TrailBetMultiplier.Value) = (index, Bets[index]);
        betCost.Value = Bets[index].ToPrice();
        (betButton.Text, betButton.Color) = ($"×{Bets[index]}", index == Bets.Count - 1 ? ButtonColor.Purple : ButtonColor.Gold);
    }

    private IEnumerator<Wait> PlayBonusEffects()
    {
        yield return Wait.Seconds(1.5f);
        spinButton.SetButtonToBonusSpin(TrailBonusValue.Value);
        wheelLineRenderer.FadeInLine();
        vfxWheelPoof.Restart();
        yield return Wait.Seconds(0.5f);
        (vfxWheelLightWave.Scale, vfxWheelLightWave.Alpha) = (Vector2.One, 1);
        vfxWheelLightWave.ScaleTo(2.4f, 1.5f).Ease(Ease.OutCubic);
        vfxWheelLightWave.FadeTo(0, 1.5f).Ease(Ease.OutCubic);
    }
}

/*
 * Runs a round of the game from the player's side: it checks a click, asks for a spin, and passes
 * the answer on to the wheel, the button and the counter. The spinning variable is set before the
 * request goes out, and together with the step variable it blocks further spins and changes of the
 * bet. A refused spin clears both and fetches the configuration again, which sets up the whole
 * desk anew. A bonus adds timed effects that last until the steward has reached the step in the
 * configuration.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The desk at the foot of the board: the wheel with the spin button as its hub, the bet, the player's items and the time left.
/// </summary>
public sealed partial class VizivUrizConsole : Component
{
    /// <summary>
    /// The stored value is the index of the bet in the list, not its amount, so it may select
    /// another amount when the list changes.
    /// </summary>
    private const string BetMultiplierPrefString = "VizivUrizBetMultiplier";

    public VizivUrizConfig VizivUrizConfig = null!;
    public VizivUrizAudioManager VizivUrizAudioManager = null!;
    public ContentStore ContentStore = null!;
    public RewardLooks RewardLooks = null!;
    public GameObjectLocator TrailConsoleItemTarget = null!;
    public IntListVariable VizivUrizBetMultiplierAvailableList = null!;
    public IntVariable VizivUrizBetMultiplier = null!, VizivUrizPiggyTrailStepNumber = null!;
    public IntVariable VizivUrizBonusIndex = null!, VizivUrizBonusValue = null!;
    public BoolVariable IsTrailGameWheelSpinning = null!, VizivUrizIsGameStepOngoing = null!;
    public GameEvent RequestVizivUrizSpin = null!, RequestConfigVizivUriz = null!, AutoSpinTurnOff = null!;
    public GameEvent VizivUrizOnBetButtonClicked = null!;

    /// <summary>
    /// The second field holds the amount that the counter shows or is counting towards. The next
    /// count starts from it.
    /// </summary>
    private int selectedBetMultiplierIndex, oldCurrencyAmountForAnimation;

    private List<int> Bets => VizivUrizBetMultiplierAvailableList.Value;

    private bool IsBusy => IsTrailGameWheelSpinning.Value || VizivUrizIsGameStepOngoing.Value;

    /// <summary>A picture that fails counts as done: the game can be played without it.</summary>
    public void LoadSprites(DesignConfigVizivUriz design, Action done)
    {
        (Picture Picture, string Address)[] sprites =
        [
            (consoleSpriteRenderer, design.ConsoleBackground), (buttonBackSpriteRenderer, design.ButtonBack),
            (buttonFrontSpriteRenderer, design.ButtonFront),
        ];
        // The count is complete before the first request, so a picture that is delivered at once
        // can't finish the loading early. The last of the three callbacks calls done, but not if
        // the console has been destroyed meanwhile.
        int spriteCountToSet = sprites.Length;
        consoleSpriteRenderer.ShownLayers = design.LevelDesignConfigVizivUrizBase.Palette;
        foreach (var (picture, address) in sprites)
            ContentStore.LoadAssetAsync(address, source =>
            {
                picture.Source = source;
                if (--spriteCountToSet == 0 && !IsDestroyed) done();
            });
    }

    [Hears("ResponseVizivUrizGet")]
    public void ReceivedVizivUrizConfigResponse()
    {
        int stored = Game.Preferences.Get(BetMultiplierPrefString, 0);
        // The list may have become shorter since the index was saved. With three bets, a stored 4
        // falls back to 0. The list needs at least one entry, because SelectBet reads it at once.
        SelectBet(stored >= 0 && stored < Bets.Count ? stored : 0);
        // The spinning flag has to be cleared, or IsBusy would go on refusing each click.
        IsTrailGameWheelSpinning.Value = false;
        spinButton.SetButtonPropertiesOnConfig();
        wheel.FillSliceData();
        wheel.ResetWheelPosition();
        trailTokenIcon.Source = RewardPictures.Of("trail_item", RewardLooks.TrailItemSkin);
        UpdateTrailItems();
    }

    public void ReceivedOnButtonClickRush()
    {
        if (VizivUrizConfig.HasEnded || VizivUrizConfig.IsCompleted || IsBusy) return;
        if (VizivUrizConfig.TrailItems.Value < VizivUrizBetMultiplier.Value) return;
        VizivUrizAudioManager.PlaySpinButtonSFX();
        // This is set before the request is raised, so a second click is refused while the answer
        // is on its way, and an answer that arrives at once isn't overwritten.
        IsTrailGameWheelSpinning.Value = true;
        RequestVizivUrizSpin.Raise();
    }

    /// <summary>After a refusal nothing moves, and the trail is fetched: the server must know something that the game doesn't.</summary>
    [Hears("ResponseVizivUrizSpin")]
    public void ReceivedVizivUrizSpinResponse()
    {
        if (!VizivUrizConfig.IsSpinSuccess)
        {
            IsTrailGameWheelSpinning.Value = VizivUrizIsGameStepOngoing.Value = false;
            // Automatic spins end before the trail is fetched, so that they don't go on after a
            // refusal.
            AutoSpinTurnOff.Raise();
            RequestConfigVizivUriz.Raise();
            return;
        }
        // The counter jumps to the new amount without an animation, since the price of the spin is
        // already taken off in the configuration.
        UpdateTrailItems();
        wheel.SpinWheelToResult();
        wheelLineRenderer.ResetFade();
        // An index of -1 means that this spin has no bonus.
        if (VizivUrizBonusIndex.Value != -1) StartRoutine(PlayBonusEffects());
    }

    public void ReceivedOnButtonClickBetMultiplier()
    {
        // Automatic spins end even if the bet itself can't change because a round is still
        // running.
        AutoSpinTurnOff.Raise();
        if (IsBusy) return;
        // The choice goes round: with three bets, index 2 leads to (2 + 1) % 3 = 0.
        SelectBet((selectedBetMultiplierIndex + 1) % Bets.Count);
        Game.Preferences.Set(BetMultiplierPrefString, selectedBetMultiplierIndex);
        Game.Preferences.Save();
        VizivUrizAudioManager.PlayBetMultiplierSFX();
        wheel.PlayWheelBetMultiplierChangeAnimation();
        VizivUrizOnBetButtonClicked.Raise();
    }

    /// <summary>The look of a bonus lasts until the steward has arrived, on foot or by air.</summary>
    [Hears("StewardMovementOnTrailCompleted"), Hears("StewardMovementOnTrailUpdated")]
    public void ObserveStewardMovementOnTrailCompleted()
    {
        // The event also comes for stops on the way. As long as the steward's step differs from
        // the one in the configuration, the bonus look stays.
        if (VizivUrizConfig.CurrentTrailStep != VizivUrizPiggyTrailStepNumber.Value) return;
        spinButton.SetButtonPropertiesOnConfig();
        wheel.TurnOffGlowAllObjects();
        wheelLineRenderer.FadeOutLine();
    }

    public void UpdateTrailItems()
    {
        // A count that is still running would write over the new text, so it is stopped first.
        countTrailItem.KillTweens();
        countTrailItem.Value = (oldCurrencyAmountForAnimation = VizivUrizConfig.TrailItems.Value).ToPrice();
    }

    [Hears("AnimationEndPendingRewardParticles"), Hears("PendingRewardCollectionQueueSteppedForCurrentSO")]
    public void UpdateTrailItemAmountWithIncrementalScrambleEffect()
    {
        int amount = VizivUrizConfig.TrailItems.Value;
        // Several events can report the same amount. Returning here lets a running count finish
        // instead of cutting it off.
        if (amount == oldCurrencyAmountForAnimation) return;
        countTrailItem.KillTweens();
        // If 40 is shown and the player now has 55, the text counts from 40 to 55 in 0.8 seconds.
        countTrailItem.UpdateTextFieldWithIncrementalScrambleEffect(oldCurrencyAmountForAnimation, amount, 0.8f).Ease(Ease.InQuart);
        oldCurrencyAmountForAnimation = amount;
    }

    /// <summary>
    /// Keeps the index, the shared bet and the button together. The amount is read before anything
    /// is assigned, so an index outside the list throws and changes nothing. The highest bet, last
    /// in the list, makes the button purple.
    /// </summary>
    private void SelectBet(int index)
    {
        (selectedBetMultiplierIndex, VizivUrizBetMultiplier.Value) = (index, Bets[index]);
        (betButton.Text, betButton.Color) = ($"×{Bets[index]}", index == Bets.Count - 1 ? ButtonColor.Purple : ButtonColor.Gold);
    }

    private IEnumerator<Wait> PlayBonusEffects()
    {
        yield return Wait.Seconds(1.5f);
        // The bonus value is read after the wait, so it must stay unchanged for the first 1.5
        // seconds of the spin.
        spinButton.SetButtonToBonusSpin(VizivUrizBonusValue.Value);
        wheelLineRenderer.FadeInLine();
        vfxWheelPoof.Restart();
        yield return Wait.Seconds(0.5f);
        (vfxWheelLightWave.Scale, vfxWheelLightWave.Alpha) = (Vector2.One, 1);
        // The wave ends large and invisible, which is why its scale and alpha are reset above
        // before each run.
        vfxWheelLightWave.ScaleTo(2.4f, 1.5f).Ease(Ease.OutCubic);
        vfxWheelLightWave.FadeTo(0, 1.5f).Ease(Ease.OutCubic);
    }
}

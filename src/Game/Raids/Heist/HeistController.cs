/*
 * Runs a heist from the first tap to the end. ResetHeist must come first; it places the cases and
 * clears the counters. A tap marks its case as open and queues it, SendNextTap raises one request
 * at a time, and HeistResponseAtIndex shows the answer and sends the next tap. After the final
 * answer, either the monkey opens a remaining case or the missed coins are shown, and
 * HeistAnimationCompleted follows. The shared variables carry the request and the answer between
 * this component and the event listeners.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

/// <summary>The cases of a heist. The player opens two of the three, and a monkey chef who has been fed opens the last one.</summary>
public sealed partial class HeistController : Component
{
    /// <summary>
    /// The player's own taps stop at two. The third attempt belongs to the monkey and is never
    /// reached by tapping.
    /// </summary>
    private const int DefaultMaxHeistAttempt = 2, BoostedMaxHeistAttempt = 3;
    private const float AnswerSeconds = 1.15f, RestShowsAt = 0.5f, BrightenSeconds = 0.25f;

    public LocalizationManager LocalizationManager = null!;
    public BoolArrayVariable HeistSafeStatus = null!;
    public IntVariable HeistItemIndex = null!, HeistAttemptCount = null!;
    public BoolVariable HeistSuccessful = null!, IsHeistRefused = null!;
    public LongVariable HeistStolenCoinAmount = null!, HeistPlayerTotalStolenCoinAmount = null!, BaseBonusHeistRewardAmount = null!;
    public LongVariable HeistCoinAmount = null!;
    public FloatVariable HeistEndingDelayDuration = null!;
    public MetaData HeistPlayerMeta = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip HeistPiggyClick = null!, HeistFail = null!, HeistWin = null!;
    public GameEvent RequestHeist = null!, HeistCaseTapped = null!, HeistCaseOpened = null!;
    public GameEvent HeistAnimationCompleted = null!, HeistBoostAnimationStarted = null!;

    /// <summary>
    /// Taps made while an earlier request is still unanswered, in the order they were made.
    /// </summary>
    private readonly Queue<int> heistRequestIndexQueue = [];
    /// <summary>
    /// Taps and answers are counted apart, because the player can tap twice before the first answer
    /// arrives.
    /// </summary>
    private int currentHeistAttempt, answerCount, lastTappedIndex;
    /// <summary>
    /// True while no request is under way, so the first tap can be sent at once.
    /// </summary>
    private bool isBoostActive, isHeistRequestResponseRetrieved = true;

    /// <summary>The coins in all cases of this heist. They are kept because the last answer already brings the next victim's.</summary>
    private long coinsInCases;
    private Sequence? badgeMotion;

    public required MetaSkinController MetaSkinController { get; init; }

    public void ResetHeist()
    {
        // A fade left over from HideCases would otherwise go on and switch the background off
        // during the new heist.
        blackBackground.KillTweens();
        (blackBackground.IsActive, blackBackground.Dimming) = (true, Dimming);
        currentHeistAttempt = 0;
        answerCount = 0;
        HeistPlayerTotalStolenCoinAmount.Value = 0;
        coinsInCases = HeistCoinAmount.Value;
        new RaidAmounts(Game, PanelType.Heist).Clear();
        isBoostActive = ChefSkinPlayer.IsCurrentChefMonkeyAndBoostActive;
        // Brings the flags to exactly one per case. Missing ones count as closed: a single true
        // becomes true, false, false.
        HeistSafeStatus.SetValue([.. Enumerable.Range(0, HeistCaseHolderScripts.Length).Select(HeistSafeStatus.Value.ElementAtOrDefault)]);
        // If the reply had no cases, those of the last heist are still stored, and they are open.
        if (HeistSafeStatus.Value.Count(static isOpen => !isOpen) < DefaultMaxHeistAttempt) ResetHeistSafeStatuses(isOpened: false);
        ToggleCashRegisterClickability(true);
        // The victim's kitchen level decides where the cases stand, and it has to supply a place
        // for each of them.
        var places = MetaSkinController.GetMappedMetaSpriteData(HeistPlayerMeta.Level).CasePositions;
        foreach (var (index, holder) in HeistCaseHolderScripts.Index())
        {
            holder.Object.Position = places[index];
            holder.ShowCase(HeistSafeStatus.Value[index]);
        }
    }

    public void HeistRequestAtIndex(int index)
    {
        // An open case and a third tap are ignored without a sound or a request.
        if (HeistSafeStatus.Value[index] || currentHeistAttempt >= DefaultMaxHeistAttempt) return;
        // Marked at the tap and not at the answer, so a second tap on the same case cannot use up
        // another attempt.
        HeistSafeStatus.Value[index] = true;
        currentHeistAttempt++;
        heistRequestIndexQueue.Enqueue(index);
        AudioSourceHolder.PlaySFX(HeistPiggyClick);
        HeistCaseTapped.Raise();
        SendNextTap();
    }

    /// <summary>Opens a case of the heist that holds the given coins, without a request to the server.</summary>
    public void OpenCaseForTutorial(int index, long coins)
    {
        (HeistSafeStatus.Value[index], HeistItemIndex.Value, HeistAttemptCount.Value) = (true, index, ++currentHeistAttempt);
        // The variables are filled as a server answer would fill them, so the usual response
        // method can play the result.
        IsHeistRefused.Value = false;
        HeistSuccessful.Value = coins > 0;
        HeistStolenCoinAmount.Value = coins;
        HeistPlayerTotalStolenCoinAmount.Value += coins;
        AudioSourceHolder.PlaySFX(HeistPiggyClick);
        HeistCaseTapped.Raise();
        HeistResponseAtIndex();
    }

    /// <summary>Shows what was in the tapped case. If the server has refused the tap, the case is empty, so that the heist ends.</summary>
    [Hears("ResponseHeist")]
    public void HeistResponseAtIndex()
    {
        // A refusal never counts as the last attempt, so neither the monkey nor the missed coins
        // follow it.
        bool isRefused = IsHeistRefused.Value, isLastAttempt = !isRefused && HeistAttemptCount.Value >= DefaultMaxHeistAttempt;
        bool hasFound = !isRefused && HeistSuccessful.Value;
        lastTappedIndex = HeistItemIndex.Value;
        PlayAnswer(hasFound, hasFound ? HeistStolenCoinAmount.Value : 0, lastTappedIndex, isBoosted: false);
        HeistCaseOpened.Raise();
        // Two answers end the heist, refused ones included. A single answer also ends it if the
        // server already reports attempt 2.
        if (++answerCount >= DefaultMaxHeistAttempt || isLastAttempt)
        {
            // Blocks further taps, and the cleared queue drops any that were not sent yet.
            currentHeistAttempt = DefaultMaxHeistAttempt;
            heistRequestIndexQueue.Clear();
            // With the boost, the monkey's turn takes the place of the completion event and raises
            // it later itself.
            Invoke(isLastAttempt && isBoostActive ? LetMonkeyOpenCase : HeistAnimationCompleted.Raise, AnswerSeconds);
            // The missed coins appear at 0.5 seconds, before the completion event at 1.15.
            if (isLastAttempt && !isBoostActive) Invoke(ShowWhatWasLeft, RestShowsAt);
        }
        // Has to be set before SendNextTap, which otherwise sends nothing. After the final answer
        // the queue is empty, so no request follows.
        isHeistRequestResponseRetrieved = true;
        SendNextTap();
    }

    public void ToggleCashRegisterClickability(bool isClickable) => ForAllCases(holder => holder.SetClickableObject(isClickable));

    /// <summary>Sets whether the heist's cases can be touched. If not, taps pass through them.</summary>
    public void ToggleCashRegisterClickabilityByColliders(bool isEnabled) =>
        ForAllCases(holder => holder.ClickableObject.IsTouchable = isEnabled);

    public void ResetHeistSafeStatuses(bool isOpened) => HeistSafeStatus.SetValue(Array.ConvertAll(HeistCaseHolderScripts, _ => isOpened));

    /// <summary>Lists for each case of the heist whether it is still closed.</summary>
    public bool[] CreateHeistCaseAvailabilityArray() =>
        [.. HeistSafeStatus.Value.Take(HeistCaseHolderScripts.Length).Select(isOpen => !isOpen)];

    /// <summary>
    /// This is the last case that the player opened. The monkey's case does not change the index.
    /// </summary>
    public void CelebrateLastCase() => HeistCaseHolderScripts[lastTappedIndex].PlayHeistJumpAnimation();

    public void HidePiggyElementsAfterCompleted() =>
        Invoke(() => ForAllCases(holder => holder.HideElements()), HeistEndingDelayDuration.Value);

    public void HideCasesWithDelay(float delay) => Invoke(HideCases, delay);

    /// <summary>Hides the cases and the dark background behind them. The win popup makes the whole screen dark meanwhile.</summary>
    public void HideCases()
    {
        // The background is switched off only when the fade is complete, or it would vanish at
        // once.
        blackBackground.DimTo(0, BrightenSeconds).OnComplete(() => blackBackground.IsActive = false);
        stolenCoinHolder.FadeTo(0, HeistCaseHolder.FadeSeconds).OnComplete(() => stolenCoinHolder.IsActive = false);
        ForAllCases(holder => holder.HideCase());
    }

    public void ResetCasePositionAndScale(float delay) => Invoke(() => ForAllCases(holder => holder.ResetCasePositionAndScale()), delay);

    private void SendNextTap()
    {
        // The flag is tested first, so a tap stays in the queue while an answer is pending.
        if (!isHeistRequestResponseRetrieved || !heistRequestIndexQueue.TryDequeue(out int index)) return;
        // Cleared before the event is raised. If the answer came within that call, clearing it
        // afterwards would block all later taps.
        isHeistRequestResponseRetrieved = false;
        HeistItemIndex.Value = index;
        RequestHeist.Raise();
    }

    private void LetMonkeyOpenCase()
    {
        HeistAttemptCount.Value = BoostedMaxHeistAttempt;
        HeistBoostAnimationStarted.Raise();
        // Finds the first case that is still closed, or -1 if there is none. In that case nothing
        // is played, but the heist still completes.
        int index = Array.IndexOf(HeistSafeStatus.Value, false);
        if (index >= 0) PlayAnswer(hasFound: true, BaseBonusHeistRewardAmount.Value, index, isBoosted: true);
        Invoke(HeistAnimationCompleted.Raise, AnswerSeconds);
    }

    private void ShowWhatWasLeft()
    {
        // If the cases held 900 coins and the player took 600, the closed case shows 300. Nothing
        // is shown when the rest is zero or less.
        long left = coinsInCases - HeistPlayerTotalStolenCoinAmount.Value;
        int index = Array.IndexOf(HeistSafeStatus.Value, false);
        if (left > 0 && index >= 0) HeistCaseHolderScripts[index].ShowMissed(left);
    }

    private void PlayAnswer(bool hasFound, long amount, int index, bool isBoosted)
    {
        HeistCaseHolderScripts[index].PlayHeistAnimation(hasFound, amount, isBoosted);
        AudioSourceHolder.PlaySFX(hasFound ? HeistWin : HeistFail, delay: 0.1f);
        // The badge of the previous answer may still be moving, and two sequences would fight over
        // its scale.
        badgeMotion?.Kill();
        (stolenCoinHolder.IsActive, stolenCoinHolder.Alpha) = (true, 1);
        // The badge shrinks away by 0.3 seconds and changes its text at 0.5, while it is
        // invisible. It grows from 0.8 to 1.3 and shrinks again from 1.8.
        badgeMotion = NewSequence()
            .Insert(0, stolenCoinHolder.ScaleTo(0, 0.3f).Ease(Ease.InBack))
            .Call(0.5, () => stolenCoinText.Value = hasFound ? amount.ToPrice() : LocalizationManager.RaidNoLuck())
            .Insert(0.8, stolenCoinHolder.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Insert(1.8, stolenCoinHolder.ScaleTo(0, 0.5f).Ease(Ease.InBack));
    }

    private void ForAllCases(Action<HeistCaseHolder> action) => Array.ForEach(HeistCaseHolderScripts, action);
}

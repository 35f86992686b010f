using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>
/// The scene of the wild game. It counts the dishes and coins of the five spins, marks the row of the pay table that the player has
/// reached, and shows what he has won.
/// </summary>
public sealed partial class SlotWildController : MiniGameScene
{
    private const string WildBackgroundAsset = "bundles/WildGame/WildBackground";
    private const float CountSeconds = 0.8f;

    public ContentStore ContentStore = null!;
    public LocalizationManager LocalizationManager = null!;
    public IntVariable BetMultiplier = null!, WildFoodCounter = null!;

    [Asset("SpinWildResultReels")]
    public IntArrayVariable SpinWildResultArray = null!;

    /// <summary>The coins that the player has won in the wild game after each spin. They are for a bet of 1, like the pay table.</summary>
    [Asset("SpinWildResultCoins")]
    public LongListVariable WildCoinArray = null!;

    public LongArrayVariable WildPayTableArray = null!, WildPayTableCountArray = null!;
    public GameEvent AddressableSetOperationCompleted = null!, MinigameSceneInitializationCompleted = null!;
    public GameEvent SetGameStateToWild = null!, WildTransitionEnd = null!;

    private int specialItemCount, wildSpinCount;
    private long newWildCoin;

    private int PayTableResultRowIndex => WildRules.RowOf(specialItemCount);

    /// <summary>Shows how the five free spins fly to their counter, and then lets the player spin.</summary>
    [Hears(nameof(TransitionType.GoingFromCoreToWildGame) + "Covered")]
    public void ObserveSceneTransitionToDisplayWildGameAfterCoreClosed()
    {
        SetGameStateToWild.Raise();
        LockStateController.Lock(this, LockTypes.Animation);
        wildAudioManager.PlayFreeSpinPopSFX();
        NewSequence()
            .Insert(0, freeSpinBadge.ScaleTo(1, 0.3f).Ease(Ease.InQuad))
            .Insert(0, freeSpinBadge.MoveToCanvas(freeSpinCountText.CanvasPosition, 1).Ease(Ease.InQuart))
            .Call(1, () =>
            {
                freeSpinBadge.IsActive = false;
                badgeSparkle.Restart();
                wildAudioManager.PlayFreeSpinPopSFX();
            })
            .Call(1.6, () =>
            {
                WildTransitionEnd.Raise();
                LockStateController.Unlock(this);
                playButtonWild.TogglePlayable(true);
            });
    }

    [Hears("WildSpinStartEvent")]
    public void WildStepStarted()
    {
        WildFoodCounter.Value--;
        freeSpinCountText.Value = $"{WildRules.Spins - 1 - wildSpinCount}/{WildRules.Spins}";
    }

    [Hears("WildEachSpinEnd")]
    public void WildStepCompleted()
    {
        wildAudioManager.PlayCoinBagSFX();
        CountDishes(SpinWildResultArray.Value.Skip(wildSpinCount * WildRules.Reels).Take(WildRules.Reels));
        CountCoinsTo(WildCoinArray.Value.ElementAtOrDefault(wildSpinCount) * BetMultiplier.Value);
        if (++wildSpinCount < WildRules.Spins) machine.PullHandle();
        MarkPayTable();
        wildAudioManager.PlayPrizeRowSFX(PayTableResultRowIndex);
    }

    [Hears("OutOfWildSpins")]
    public void ObserveWildGameOutOfSpins() => playButtonWild.TogglePlayable(false);

    [Hears("WildOutcomeAnimation")]
    public void WildPaytableToCoinsAnimation() => NewSequence()
        .Call(1.5, wildAudioManager.PlayCashMachineSFX)
        .Call(2.2, () =>
        {
            long prize = PrizeOf(PayTableResultRowIndex);
            wildAudioManager.PlayCoinCollectSFX();
            CountCoinsTo(newWildCoin + prize);
            wildPrizeRows[PayTableResultRowIndex].Prize
                .UpdateTextFieldWithIncrementalScrambleEffect(prize, 0, CountSeconds).Ease(Ease.InQuart);
        })
        .Call(3.5, () =>
        {
            multiplierSparkle.Restart();
            // "Continue" takes its place at once.
            playButtonWild.Object.IsActive = false;
            foreach (var machinery in (SceneObject[])[wildAnnouncement, wildTicketSlot])
                machinery.FadeTo(0, WildOutcome.DimSeconds).OnComplete(() => machinery.IsActive = false);
            outcome.Play(PayTableResultRowIndex);
        });

    /// <summary>Loads the wild game's background picture. If that fails, the game starts without it.</summary>
    protected override void Start()
    {
        InitializeWildElements();
        ContentStore.LoadAssetAsync(WildBackgroundAsset, source =>
        {
            wildBackground.Source = source;
            AddressableSetOperationCompleted.Raise();
            MinigameSceneInitializationCompleted.Raise();
        });
    }

    private void InitializeWildElements()
    {
        for (int row = 0; row < wildPrizeRows.Count; row++)
        {
            wildPrizeRows[row].FoodCount.Value = WildPayTableCountArray.Value.ElementAtOrDefault(row).ToPrice();
            wildPrizeRows[row].Prize.Value = PrizeOf(row).ToPrice();
        }
        specialItemCountText.Value = wildCoinText.Value = "0";
        freeSpinCountText.Value = LocalizationManager.WildFreeText($"{WildRules.Spins}");
    }

    private long PrizeOf(int row) => WildPayTableArray.Value.ElementAtOrDefault(row) * BetMultiplier.Value;

    private void CountDishes(IEnumerable<int> symbols)
    {
        int before = specialItemCount;
        foreach (var (reel, symbol) in machine.ColumnsBase.Zip(symbols))
        {
            if (symbol != Symbol.Food) continue;
            specialItemCount++;
            reel.ShowGlow();
        }
        specialItemCountText.Value = $"{specialItemCount}";
        if (specialItemCount == before) return;
        foodOnPlate.CompleteTweens();
        foodOnPlate.ScaleTo(1.6f, 0.3f).Ease(Ease.InOutQuad).Loop(2, LoopKind.Yoyo);
    }

    private void CountCoinsTo(long coins)
    {
        wildCoinText.KillTweens();
        wildCoinText.UpdateTextFieldWithIncrementalScrambleEffect(newWildCoin, coins, CountSeconds).Ease(Ease.InQuart);
        newWildCoin = coins;
    }

    private void MarkPayTable()
    {
        if (specialItemCount < WildRules.RowThresholds[0]) return;
        for (int row = 0; row < PayTableResultRowIndex; row++) wildPrizeRows[row].SetRowPrizePassed();
        wildPrizeRows[PayTableResultRowIndex].SetRowPrizeCurrent();
    }
}

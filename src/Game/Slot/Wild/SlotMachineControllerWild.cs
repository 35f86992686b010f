using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Slot;

/// <summary>The reels of the wild game. They don't ask the server: the spin that won the game has already brought all results.</summary>
public sealed partial class SlotMachineControllerWild : ReelDriver
{
    private const float ResultDelay = 0.5f, CompletionDelay = 0.2f;

    public LockStateController LockStateController = null!;
    public ReelData Coin = null!, CoinSack = null!, WildFood = null!;
    public BoolVariable IsAutoSpinEnabledWild = null!, IsWildActive = null!;

    [Asset("SpinWildResultReels")]
    public IntArrayVariable SlotWildResults = null!;

    public GameEvent WildSpinStartEvent = null!, WildEachSpinEnd = null!, OutOfWildSpins = null!;
    public GameEvent WildOutcomeAnimation = null!, WildSpinPhaseEnd = null!;

    /// <summary>How many spins of the wild game the player has started.</summary>
    private int wildCurrentIndex;

    public void OnButtonClickSpin()
    {
        if (!IsSlotSpinning.Value && wildCurrentIndex < WildRules.Spins) SpinWild();
    }

    [Hears("WildTransitionEnd")]
    public void ObserveWildTransitionEnd() => (IsWildActive.Value, IsAutoSpinEnabledWild.Value) = (true, false);

    protected override void Start()
    {
        (IsWildActive.Value, IsAutoSpinEnabledWild.Value) = (true, false);
        SetStrip([Coin, WildFood, CoinSack, Coin, WildFood, CoinSack, WildFood, Coin, CoinSack]);
        ResetReels();
        ChangeSlotMachineSpinSpeedConfigToFast();
        foreach (var column in ColumnsBase) column.WildRefreshItemSpritesAtColumn();
    }

    protected override void SpinEnd()
    {
        WildEachSpinEnd.Raise();
        if (wildCurrentIndex >= WildRules.Spins)
        {
            OutOfWildSpins.Raise();
            Invoke(WildCompletionOperations, CompletionDelay);
        }
        else if (IsAutoSpinEnabledWild.Value) OnButtonClickSpin();
    }

    private void SpinWild()
    {
        LockStateController.Lock(this, LockTypes.SlotMachineSpin);
        int[] symbols =
            [.. Enumerable.Range(wildCurrentIndex++ * WildRules.Reels, WildRules.Reels).Select(SlotWildResults.Value.ElementAtOrDefault)];
        StartReels(WildSpinStartEvent);
        Invoke(() => StopAt(PositionsOnStrip(symbols)), ResultDelay);
    }

    private void WildCompletionOperations()
    {
        LockStateController.Unlock(this);
        IsWildActive.Value = false;
        WildOutcomeAnimation.Raise();
        WildSpinPhaseEnd.Raise();
    }
}

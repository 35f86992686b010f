using Bistro.Engine;
using Bistro.Game.Tutorial;

namespace Bistro.Game.Slot;

/// <summary>Spins with a fixed result, for the tutorial and for developers. They cost nothing and don't ask the server.</summary>
public sealed partial class SlotMachineController
{
    private const float ShortestAnswer = 0.2f, LongestAnswer = 0.3f;

    public GameEvent OnButtonClickedPlayButtonTutorial = null!;

    /// <summary>Whether spins end on random symbols, for developers.</summary>
    public bool IsTestResponseEnabled { get; set; }

    public void TutorialDesignatedSpin(TutorialSpinOutcomeData data)
    {
        if (IsSlotSpinning.Value) return;
        OnButtonClickedPlayButtonTutorial.Raise();
        SlotResults.SetValue(Array.ConvertAll(data.SlotOutcomes, symbol => symbol.ResultIndex));
        SpinResultHolder.Value = SpinResultHolder.SpinResultTutorial;
        SpinCoinAmount.Value = data.CoinAmount;
        data.UpdateDataForSpin();
        StartReels(SpinStartEvent);
        Invoke(() => StopOnResult(), new Between(ShortestAnswer, LongestAnswer).Pick(Game.Random));
    }

    /// <summary>Shows the symbols of the last tutorial spin again, after the player has restarted the game.</summary>
    public void TutorialSetSavedStepOutcomeValues()
    {
        SlotResults.SetValue([Saved(0), Saved(1), Saved(2)]);
        SpinResultHolder.Value = SpinResultHolder.SpinResultTutorial;
        StopOnResult();
        foreach (var column in ColumnsBase) column.TutorialRefreshItemSpritesAtColumn();

        int Saved(int reel) => Game.Preferences.GetProtected(TutorialSpinOutcomeData.PreferenceKey(reel), 1);
    }

    private void TestSpin()
    {
        SlotResults.SetValue(RandomSymbols());
        SpinResultHolder.Value = SpinResultHolder.SpinResultTesting;
        StartReels(SpinStartEvent);
        Invoke(() => StopOnResult(), new Between(0.1f, 1).Pick(Game.Random));
    }
}

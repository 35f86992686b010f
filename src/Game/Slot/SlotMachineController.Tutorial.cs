using Bistro.Engine;
using Bistro.Game.Tutorial;

namespace Bistro.Game.Slot;

/// <summary>Spins whose end is known before: the tutorial's, and those of developers. They ask no server and cost nothing.</summary>
public sealed partial class SlotMachineController
{
    private const float ShortestAnswer = 0.2f, LongestAnswer = 0.3f;

    public GameEvent OnButtonClickedPlayButtonTutorial = null!;

    /// <summary>Spins end on random symbols.</summary>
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

    /// <summary>Shows what the last of these spins ended on, when the player comes back.</summary>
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

namespace Bistro.Game.Localization;

/// <summary>Texts about the slot machine: energy, bets, outcomes and free spins.</summary>
public sealed partial class LocalizationManager
{
    public string GameSlotFull() => TableGeneral["GameSlot_Full"];
    public string GameSlotAllWinsX(string amount) => TableGeneral.Fill("GameSlot_AllWinsX", ("AMOUNT", amount));
    public string GameSlotMaxBetX(string amount) => TableGeneral.Fill("GameSlot_MaxBetX", ("AMOUNT", amount));
    public string GameSlotBetX(string amount) => TableGeneral.Fill("GameSlot_BetX", ("AMOUNT", amount));
    public string GameSlotXEnergy(string amount) => TableGeneral.Fill("GameSlot_XEnergy", ("AMOUNT", amount));
    public string GameSlotXEnergyInYTime(string timeRemaining, string count) =>
        TableGeneral.Fill("GameSlot_XEnergyInT", ("TIME", timeRemaining), ("COUNT", count));
    public string GameSlotOutcomeEnergy(string energyCount) => TableGeneral.Fill("SLOT_OutcomeEnergy", ("AMOUNT", energyCount));
    public string GameSlotOutcomeShield(string shieldCount) => TableGeneral.Fill("SLOT_OutcomeShield", ("AMOUNT", shieldCount));
    public string GameSlotOutcomeWinX(string winCount) => TableGeneral.Fill("SLOT_WinX", ("AMOUNT", winCount));
    public string GameSlotOutcomeSabotage() => TableGeneral["SLOT_OutcomeSabotage"];
    public string GameSlotOutcomeWild() => TableGeneral["SLOT_OutcomeWild"];
    public string GameSlotOutcomeHeist() => TableGeneral["SLOT_OutcomeHeist"];
    public string GameSlotOutcomeNoReward() => TableGeneral["SLOT_OutcomeNoReward"];

    private StringTable TableButtonSpin => Tables[nameof(TableButtonSpin)];

    public string AssetSpinButton() => TableButtonSpin["SpinButton"];
    public string AssetSpinButtonStop() => TableButtonSpin["SpinStopButton"];
    public string AssetSpinButtonHold() => TableButtonSpin["SpinHoldButton"];

    private StringTable TableWild => Tables[nameof(TableWild)];

    public string WildFreeText(string count) => TableWild.Fill("WILD_Free", ("COUNT", count));
    public string WildBigWin() => TableWild["WILD_BigWin"];
    public string WildMegaWin() => TableWild["WILD_MegaWin"];
    public string WildEpicWin() => TableWild["WILD_EpicWin"];
    public string WildAtTheEnd() => TableWild["WILD_AtTheEnd"];
    public string WildContinue() => TableWild["WILD_Continue"];
}

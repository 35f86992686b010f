namespace Bistro.Game.Analytics;

/// <summary>
/// The names under which screens, popups and prizes are reported. Some have been renamed in the code since; they are still reported under
/// their first name, so that old and new reports can be compared.
/// </summary>
public static class SentNames
{
    private static readonly Dictionary<string, string> First = new()
    {
        ["PartyGame"] = "TamberlyParty", ["ArcadePrize"] = "VivediDodovuReward", ["ArcadeMilestone"] = "VivediDodovuMilestone",
        ["CoinSlotEntry"] = "MagicalSlotEntry", ["CoinSlotMission"] = "MagicalSlotMission", ["TokenWheelSpin"] = "ZuvoWheelSpin",
        ["TokenWheelMission"] = "ZuvoWheelMission", ["TokenWheelJackpot"] = "ZuvoWheelJackpot",
        ["TreasureTombStep"] = "EgyptianTreasureStep", ["FriendsWheel"] = "CollectWithFriends",
        ["FriendsWheelMultiplier"] = "CollectWithFriendsMultiplier", ["ContestReward"] = "PvPReward", ["ContestReward2"] = "PvPReward2",

        ["GameStateFriendsWheel"] = "GameStateCollectWithFriends", ["GameStateTreasureTomb"] = "GameStateEgyptianTreasure",
        ["GameStateCoinSlotGame"] = "GameStateMagicalQuestGame", ["GameStateTrailGame"] = "GameStateVizivUrizGame",
        ["GameStateTokenWheel"] = "GameStateZuvoWheel",

        ["PanelHandlerTreasureTombReward"] = "PanelHandlerEgyptianTreasureReward",
        ["PanelHandlerCoinSlotGameInfo"] = "PanelHandlerMagicalQuestGameInfo",
        ["PanelHandlerCoinSlotGameMissionReward"] = "PanelHandlerMagicalQuestGameMissionReward",
        ["PanelHandlerCoinSlotGameSaga"] = "PanelHandlerMagicalQuestGameSaga", ["PanelHandlerContest"] = "PanelHandlerPvP",
        ["PanelHandlerContestInfo"] = "PanelHandlerPvPInfo", ["PanelHandlerTrailGameEntry"] = "PanelHandlerVizivUrizGameEntry",
        ["PanelHandlerTrailGrandPrize"] = "PanelHandlerVizivUrizGrandPrize", ["PanelHandlerTokenWheel"] = "PanelHandlerZuvoWheel",

        ["TableTokenWheel"] = "TableZuvoWheel", ["TableFriendsWheel"] = "TableCollectWithFriends",
        ["TableTreasureTomb"] = "TableEgyptianTreasure", ["TableCoinSlotGame"] = "TableMagicalSlotGame",
        ["TablePopupPartyGame"] = "TablePopupTamberlyParty", ["TableContest"] = "TablePvP", ["TableTrailGame"] = "TableVizivUrizGame",
    };

    public static string? Of(string? name) => name == null ? null : First.GetValueOrDefault(name, name);
}

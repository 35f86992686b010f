namespace Bistro.Game.Localization;

/// <summary>All the games beside the slot machine.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableDailySpin => Tables[nameof(TableDailySpin)];

    public string DailySpinSpin() => TableDailySpin["DAILY_SPIN_Spin"];
    public string DailySpinWatch() => TableDailySpin["DAILY_SPIN_Watch"];
    public string DailySpinReady() => TableDailySpin["DAILY_SPIN_Ready"];
    public string DailySpinInfo() => TableDailySpin["DAILY_SPIN_Info"];
    public string DailySpinBonus() => TableDailySpin["DAILY_SPIN_Bonus"];
    public string DailySpinPurchase(string price) => TableDailySpin.Fill("DAILY_SPIN_Purchase", ("VALUE", price));
    public string DailySpinCountdown(string time) => TableDailySpin.Fill("DAILY_SPIN_Countdown", ("TIME", time));

    private StringTable TableMagicalSlotGame => Tables[nameof(TableMagicalSlotGame)];

    public string CoinSlotTitle(string getString) => TableMagicalSlotGame[getString];
    public string CoinSlotInfoTitle(string getString) => TableMagicalSlotGame[getString];
    public string CoinSlotBet() => TableMagicalSlotGame["Bet"];
    public string CoinSlotBonus() => TableMagicalSlotGame["Bonus"];
    public string CoinSlotNewBet() => TableMagicalSlotGame["NewBet"];
    public string CoinSlotPaysInfo() => TableMagicalSlotGame["InfoPopup_Pays"];
    public string CoinSlotMissionReward() => TableMagicalSlotGame["Mission_Reward"];
    public string CoinSlotGameMissionSpinXTimes(string amount) => TableMagicalSlotGame.Fill("Mission_SpinXTimes", ("AMOUNT", amount));
    public string CoinSlotGameMissionWinXCoins(string amount) => TableMagicalSlotGame.Fill("Mission_WinXCoins", ("AMOUNT", amount));
    public string CoinSlotGameMissionWinXCoinsInBonus(string amount) =>
        TableMagicalSlotGame.Fill("Mission_WinXCoinsInBonus", ("AMOUNT", amount));

    private StringTable TablePopupMiniGameRefund => Tables[nameof(TablePopupMiniGameRefund)];

    /// <summary>Takes several tokens with a space between them.</summary>
    public string PopupMiniGameInfo1JoinText(string values) => TablePopupMiniGameRefund["Info_01"]
        .Replace("TXT_VALUE", string.Concat(values.Split(' ').Select(static value => Sprite($"Rewards_{value}"))));

    public string PopupMiniGameInfo2JoinText(string value, string amount) =>
        TablePopupMiniGameRefund.Fill("Info_02", ("AMOUNT", amount)).Replace("TXT_VALUE", Sprite($"Rewards_{value}"));

    private StringTable TableCocosWheel => Tables[nameof(TableCocosWheel)];

    public string CocosWheelLevel(string level) => TableCocosWheel.Fill("Level", ("LEVEL", level));
    public string CocosWheelMaxLevel() => TableCocosWheel["Max Level"];
    public string CocosWheelTitle() => TableCocosWheel["Title"];
    public string CocosWheelInfoSpin() => TableCocosWheel["Info_Spin"];
    public string CocosWheelInfoGrandPrize() => TableCocosWheel["Info_GrandPrize"];
    public string CocosWheelInfoMissions() => TableCocosWheel["Info_Missions"];
    public string CocosWheelInfoJackpot() => TableCocosWheel["Info_Jackpot"];
    public string CocosWheelRewardsUpgraded() => TableCocosWheel["RewardsUpgraded"];
    public string CocosWheelLastWheel() => TableCocosWheel["LastWheel"];
    public string CocosWheelJackpotUpgrade() => TableCocosWheel["JackpotUpgrade"];
    public string CocosWheelJackpotMax() => TableCocosWheel["JackpotMax"];

    private StringTable TablePopupMiniGameCompleted => Tables[nameof(TablePopupMiniGameCompleted)];

    public string PopupMiniGameCompletedCongrats() => TablePopupMiniGameCompleted["Congrats"];
    public string PopupMiniGameCompletedType(string miniGame) => TablePopupMiniGameCompleted[miniGame];

    private StringTable TableEgyptianTreasure => Tables[nameof(TableEgyptianTreasure)];

    public string EgyptianTreasureTitle() => TableEgyptianTreasure["Title"];
    public string EgyptianTreasureIdolFound() => TableEgyptianTreasure["IdolFound"];
    public string EgyptianTreasureNextRoom() => TableEgyptianTreasure["NextRoom"];
    public string EgyptianTreasureTopInfo() => TableEgyptianTreasure["InfoPopup_TopInfo"];
    public string EgyptianTreasureInfo(int index) => TableEgyptianTreasure[$"InfoPopup_{index}"];

    private StringTable TableEagleGame => Tables[nameof(TableEagleGame)];

    public string EagleGameInfo(int index) => TableEagleGame[$"EagleGame_Info{index}"];

    private StringTable TableCollectWithFriends => Tables[nameof(TableCollectWithFriends)];

    public string CollectWithFriendsTitle() => TableCollectWithFriends["Title"];
    public string CollectWithFriendsExitInfo() => TableCollectWithFriends["Exit_Info"];
    public string CollectWithFriendsHammerInfo() => TableCollectWithFriends["HammerInfo"];
    public string CollectWithFriendsInfo(int index) => TableCollectWithFriends[$"CollectWithFriends_Info{index}"];

    public string PopupShellGameGoOn() => TablePopupGeneral["ShellGame_GoOn"];
    public string PopupShellGameLoading() => TablePopupGeneral["ShellGame_Loading"];

    private StringTable TableShellGame => Tables[nameof(TableShellGame)];

    public string ShellGameRandomSuccessText() => TableShellGame[$"Success_{Game.Random.Next(5):D2}"];
    public string ShellGameSplashTitle() => TableShellGame["SHELL_WorldTour"];
    public string ShellGameBadLuck() => TableShellGame["BadLuck"];
    public string ShellGameLetsChooseACard() => TableShellGame["LetsChooseACard"];
    public string ShellGameChooseACard() => TableShellGame["ChooseACard"];
    public string ShellGameBye() => TableShellGame["Bye"];
    public string ShellGameIntro() => TableShellGame["SHELL_Intro"];
    public string ShellGameBonusRound() => TableShellGame["BonusRound"];
    public string ShellGameLastRound() => TableShellGame["LastRound"];
    public string ShellGameBestCard() => TableShellGame["BestCard"];
    public string EagleGameBestCup() => TableShellGame["BestCup"];
    public string MiniGameJackpot() => TableShellGame["Jackpot"];
    public string MiniGameLeave() => TableShellGame["Leave"];
    public string MiniGameGiveUp() => TableShellGame["GiveUp"];
    public string MiniGameQuitTitle() => TableShellGame["QuitTitle"];
    public string MiniGameQuitInfo() => TableShellGame["QuitInfo"];
    public string MiniGameGiveUpInfo() => TableShellGame["GiveUpInfo"];
    public string MiniGameFailTitle() => TableShellGame["FailTitle"];
    public string MiniGameFailInfo() => TableShellGame["FailInfo"];

    private StringTable TableVizivUrizGame => Tables[nameof(TableVizivUrizGame)];

    public string VizivUrizGameGo() => TableVizivUrizGame["GO"];
    public string VizivUrizGameStop() => TableVizivUrizGame["STOP"];
    public string VizivUrizWheelBonus(int value) => TableVizivUrizGame.Fill("WheelBonus", ("VALUE", $"{value}"));
    public string VizivUrizGameFromLevelX(string winText) => TableVizivUrizGame.Fill("FromLevelX", ("VALUE", winText));
    public string VizivUrizNextRewardInX(string remainingStep) => TableVizivUrizGame.Fill("NextRewardInX", ("VALUE", remainingStep));
    public string VizivUrizGameStepsRemaining(string winText) => TableVizivUrizGame.Fill("RemainingStepsN", ("VALUE", winText));
    public string VizivUrizGameGrandPrize() => TableVizivUrizGame["GrandPrize"];
    public string VizivUrizGameTitle(int type) => TableVizivUrizGame[$"TrailTitle_{type}"];

    private StringTable TablePopupTamberlyParty => Tables[nameof(TablePopupTamberlyParty)];

    public string PopupTamberlyPartyCompleted() => TablePopupTamberlyParty["TamberlyParty_Completed"];
    public string PopupTamberlyPartyNextCook(string time) => TablePopupTamberlyParty.Fill("TamberlyParty_NextCook", ("TIME", time));
    public string PopupRewardHuntNextHunt(string time) => TablePopupTamberlyParty.Fill("RewardHunt_NextHunt", ("TIME", time));
    public string PopupRewardHuntPickAPlate() => TablePopupTamberlyParty["RewardHunt_PickAPlate"];

    private StringTable TablePopupRouletteGame => Tables[nameof(TablePopupRouletteGame)];

    public string PopupRouletteGameTitle(string type) => TablePopupRouletteGame[type];

    private StringTable TablePearlGame => Tables[nameof(TablePearlGame)];

    public string PearlGameTitle() => TablePearlGame["PearlGame_Title"];
    public string PearlGameEmpty() => TablePearlGame["Empty"];
    public string PearlGamePhasePrize() => TablePearlGame["PhasePrize"];
    public string PearlGameYouWon() => TablePearlGame["YouWon"];
    public string PearlGamePearlFound() => TablePearlGame["PearlFound"];
    public string PearlGameMostPopular() => TablePearlGame["MostPopular"];
    public string PearlGameEntryInfo() => TablePearlGame["EntryInfo"];
    public string PearlGameRow(int index) => TablePearlGame[$"Row{index}"];
    public string PearlGameBottomInfo() => TablePearlGame["PearlGame_Info4"];
    public string PearlGameInfo(int index) => TablePearlGame[$"PearlGame_Info{index}"];
}

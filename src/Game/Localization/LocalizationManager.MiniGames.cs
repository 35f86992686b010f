/*
 * Supplies the mini-games with their texts, one private StringTable property per group of related
 * screens and public methods that look up a key in it. Keys are either fixed, built from an index
 * or type, or handed over whole by the caller. Texts with variable parts go through Fill, which
 * takes pairs of a name and a value, and the refund texts then swap a further marker for sprites.
 * Some groups reach into another table: the shell game's popup texts come from TablePopupGeneral,
 * while shared texts for leaving, giving up and failing sit in TableShellGame.
 */
namespace Bistro.Game.Localization;

/// <summary>Texts of all games except the slot machine.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TableDailySpin => Tables[nameof(TableDailySpin)];

    public string DailySpinSpin() => TableDailySpin["DAILY_SPIN_Spin"];
    public string DailySpinWatch() => TableDailySpin["DAILY_SPIN_Watch"];
    public string DailySpinReady() => TableDailySpin["DAILY_SPIN_Ready"];
    public string DailySpinInfo() => TableDailySpin["DAILY_SPIN_Info"];
    public string DailySpinBonus() => TableDailySpin["DAILY_SPIN_Bonus"];
    /// <summary>
    /// The price arrives as finished text, so currency sign and number format are the caller's
    /// business; the same holds for the time in the countdown below.
    /// </summary>
    public string DailySpinPurchase(string price) => TableDailySpin.Fill("DAILY_SPIN_Purchase", ("VALUE", price));
    public string DailySpinCountdown(string time) => TableDailySpin.Fill("DAILY_SPIN_Countdown", ("TIME", time));

    /// <summary>
    /// The slot machine's entry popup reads this table too, from the menu part of the class, so its
    /// keys must stay unique across both places.
    /// </summary>
    private StringTable TableCoinSlotGame => Tables[nameof(TableCoinSlotGame)];

    /// <summary>
    /// The caller passes the whole key, with no prefix added. CoinSlotInfoTitle does the same
    /// lookup, so the two differ only in which key they are given.
    /// </summary>
    public string CoinSlotTitle(string getString) => TableCoinSlotGame[getString];
    public string CoinSlotInfoTitle(string getString) => TableCoinSlotGame[getString];
    public string CoinSlotBet() => TableCoinSlotGame["Bet"];
    public string CoinSlotBonus() => TableCoinSlotGame["Bonus"];
    public string CoinSlotNewBet() => TableCoinSlotGame["NewBet"];
    public string CoinSlotPaysInfo() => TableCoinSlotGame["InfoPopup_Pays"];
    public string CoinSlotMissionReward() => TableCoinSlotGame["Mission_Reward"];
    /// <summary>
    /// The amount is inserted as given. A caller that wants 1500 shown with a thousands separator
    /// has to format it before the call.
    /// </summary>
    public string CoinSlotGameMissionSpinXTimes(string amount) => TableCoinSlotGame.Fill("Mission_SpinXTimes", ("AMOUNT", amount));
    public string CoinSlotGameMissionWinXCoins(string amount) => TableCoinSlotGame.Fill("Mission_WinXCoins", ("AMOUNT", amount));
    public string CoinSlotGameMissionWinXCoinsInBonus(string amount) =>
        TableCoinSlotGame.Fill("Mission_WinXCoinsInBonus", ("AMOUNT", amount));

    private StringTable TablePopupMiniGameRefund => Tables[nameof(TablePopupMiniGameRefund)];

    /// <summary>Says that leftover tokens of mini-games were swapped for energy. Values names the tokens, with spaces between.</summary>
    public string PopupMiniGameInfo1JoinText(string values)
    {
        // Names must be separated by exactly one space, because Split keeps empty entries: two
        // spaces in a row would add an empty token, which is counted and gets a sprite name of its
        // own. An empty string yields one empty token, not zero.
        string[] tokens = values.Split(' ');
        // GAMES receives the number of names and TXT_VALUE becomes their sprites in the same
        // order, with nothing between them. For "A B" that is "2" and the sprites Rewards_A and
        // Rewards_B. TXT_VALUE is not a Fill name but a literal marker, so the translated text
        // must contain it unchanged for the sprites to appear. The lambda can be static because
        // Sprite needs no instance.
        return TablePopupMiniGameRefund.Fill("Info_01", ("GAMES", $"{tokens.Length}"))
            .Replace("TXT_VALUE", string.Concat(tokens.Select(static token => Sprite($"Rewards_{token}"))));
    }

    /// <summary>
    /// Handles a single token, so value is not split and a space in it would end up in the sprite
    /// name. The amount goes through Fill first, then the literal TXT_VALUE is replaced by the
    /// sprite.
    /// </summary>
    public string PopupMiniGameInfo2JoinText(string value, string amount) =>
        TablePopupMiniGameRefund.Fill("Info_02", ("AMOUNT", amount)).Replace("TXT_VALUE", Sprite($"Rewards_{value}"));

    private StringTable TableTokenWheel => Tables[nameof(TableTokenWheel)];

    public string TokenWheelLevel(string level) => TableTokenWheel.Fill("Level", ("LEVEL", level));
    /// <summary>
    /// This key contains a space, unlike its neighbours, and has to be spelled that way to match
    /// the entry.
    /// </summary>
    public string TokenWheelMaxLevel() => TableTokenWheel["Max Level"];
    public string TokenWheelTitle() => TableTokenWheel["Title"];
    public string TokenWheelInfoSpin() => TableTokenWheel["Info_Spin"];
    public string TokenWheelInfoGrandPrize() => TableTokenWheel["Info_GrandPrize"];
    public string TokenWheelInfoMissions() => TableTokenWheel["Info_Missions"];
    public string TokenWheelInfoJackpot() => TableTokenWheel["Info_Jackpot"];
    public string TokenWheelRewardsUpgraded() => TableTokenWheel["RewardsUpgraded"];
    public string TokenWheelLastWheel() => TableTokenWheel["LastWheel"];
    public string TokenWheelJackpotUpgrade() => TableTokenWheel["JackpotUpgrade"];
    public string TokenWheelJackpotMax() => TableTokenWheel["JackpotMax"];

    private StringTable TablePopupMiniGameCompleted => Tables[nameof(TablePopupMiniGameCompleted)];

    public string PopupMiniGameCompletedCongrats() => TablePopupMiniGameCompleted["Congrats"];
    /// <summary>
    /// The mini-game's name is itself the key and shares the table with "Congrats", so each game
    /// shown here needs an entry under exactly that name.
    /// </summary>
    public string PopupMiniGameCompletedType(string miniGame) => TablePopupMiniGameCompleted[miniGame];

    private StringTable TableTreasureTomb => Tables[nameof(TableTreasureTomb)];

    public string TreasureTombTitle() => TableTreasureTomb["Title"];
    public string TreasureTombIdolFound() => TableTreasureTomb["IdolFound"];
    public string TreasureTombNextRoom() => TableTreasureTomb["NextRoom"];
    public string TreasureTombTopInfo() => TableTreasureTomb["InfoPopup_TopInfo"];
    /// <summary>
    /// The index is appended without padding, so 2 asks for "InfoPopup_2". The valid range is
    /// simply the set of numbered entries in the table.
    /// </summary>
    public string TreasureTombInfo(int index) => TableTreasureTomb[$"InfoPopup_{index}"];

    private StringTable TableEagleGame => Tables[nameof(TableEagleGame)];

    public string EagleGameInfo(int index) => TableEagleGame[$"EagleGame_Info{index}"];

    private StringTable TableFriendsWheel => Tables[nameof(TableFriendsWheel)];

    public string FriendsWheelTitle() => TableFriendsWheel["Title"];
    public string FriendsWheelExitInfo() => TableFriendsWheel["Exit_Info"];
    public string FriendsWheelHammerInfo() => TableFriendsWheel["HammerInfo"];
    public string FriendsWheelInfo(int index) => TableFriendsWheel[$"FriendsWheel_Info{index}"];

    /// <summary>
    /// These two come from the general popup table under a ShellGame_ prefix, not from
    /// TableShellGame below.
    /// </summary>
    public string PopupShellGameGoOn() => TablePopupGeneral["ShellGame_GoOn"];
    public string PopupShellGameLoading() => TablePopupGeneral["ShellGame_Loading"];

    private StringTable TableShellGame => Tables[nameof(TableShellGame)];

    /// <summary>
    /// Next(5) yields 0 to 4 and D2 pads to two digits, so the key is one of "Success_00" to
    /// "Success_04". Adding a sixth text means raising the 5 as well. Each call draws again from
    /// the shared Game.Random, so a caller that needs the same text twice must keep the result.
    /// </summary>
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
    /// <summary>
    /// Reads the shell game's table despite its name; TableEagleGame holds the numbered info texts.
    /// </summary>
    public string EagleGameBestCup() => TableShellGame["BestCup"];
    public string MiniGameJackpot() => TableShellGame["Jackpot"];
    public string MiniGameLeave() => TableShellGame["Leave"];
    /// <summary>
    /// With at least one step taken the button uses the mini-game's own wording; at zero or below
    /// it falls back to the label for leaving the app's screens, LeaveAppButton.
    /// </summary>
    public string MiniGameLeaveAfter(int steps) => steps > 0 ? MiniGameLeave() : LeaveAppButton();
    public string MiniGameGiveUp() => TableShellGame["GiveUp"];
    public string MiniGameQuitTitle() => TableShellGame["QuitTitle"];
    /// <summary>
    /// Splits at the same point as MiniGameLeaveAfter, so button and explanation agree: 0 gives
    /// "QuitInfo_Start", 1 or more gives "QuitInfo". Change both conditions together.
    /// </summary>
    public string MiniGameQuitInfoAfter(int steps) => TableShellGame[steps > 0 ? "QuitInfo" : "QuitInfo_Start"];
    public string MiniGameGiveUpInfo() => TableShellGame["GiveUpInfo"];
    public string MiniGameFailTitle() => TableShellGame["FailTitle"];
    public string MiniGameFailInfo() => TableShellGame["FailInfo"];

    private StringTable TableTrailGame => Tables[nameof(TableTrailGame)];

    public string TrailGameGo() => TableTrailGame["GO"];
    public string TrailGameStop() => TableTrailGame["STOP"];
    /// <summary>
    /// Takes a number and formats it here without separators, whereas the neighbouring methods
    /// expect text that is ready to show.
    /// </summary>
    public string TrailWheelBonus(int value) => TableTrailGame.Fill("WheelBonus", ("VALUE", $"{value}"));
    public string TrailGameFromLevelX(string winText) => TableTrailGame.Fill("FromLevelX", ("VALUE", winText));
    public string TrailNextRewardInX(string remainingStep) => TableTrailGame.Fill("NextRewardInX", ("VALUE", remainingStep));
    public string TrailGameStepsRemaining(string winText) => TableTrailGame.Fill("RemainingStepsN", ("VALUE", winText));
    public string TrailGameGrandPrize() => TableTrailGame["GrandPrize"];
    public string TrailGameTitle(int type) => TableTrailGame[$"TrailTitle_{type}"];

    private StringTable TablePopupPartyGame => Tables[nameof(TablePopupPartyGame)];

    public string PopupPartyGameCompleted() => TablePopupPartyGame["PartyGame_Completed"];
    public string PopupPartyGameNextCook(string time) => TablePopupPartyGame.Fill("PartyGame_NextCook", ("TIME", time));
    /// <summary>
    /// The reward hunt shares this table with the party game, and only the key prefix tells their
    /// entries apart.
    /// </summary>
    public string PopupRewardHuntNextHunt(string time) => TablePopupPartyGame.Fill("RewardHunt_NextHunt", ("TIME", time));
    public string PopupRewardHuntPickAPlate() => TablePopupPartyGame["RewardHunt_PickAPlate"];

    private StringTable TablePopupRouletteGame => Tables[nameof(TablePopupRouletteGame)];

    public string PopupRouletteGameTitle(string type) => TablePopupRouletteGame[type];

    private StringTable TablePearlGame => Tables[nameof(TablePearlGame)];

    public string PearlGameTitle() => TablePearlGame["PearlGame_Title"];
    public string PearlGameEmpty() => TablePearlGame["Empty"];
    public string PearlGamePhasePrize() => TablePearlGame["PhasePrize"];
    public string PearlGameYouWon() => TablePearlGame["YouWon"];
    public string PearlGamePearlFound() => TablePearlGame["PearlFound"];
    public string PearlGameTopPrize() => TablePearlGame["TopPrize"];
    public string PearlGameEntryInfo() => TablePearlGame["EntryInfo"];
    public string PearlGameRow(int index) => TablePearlGame[$"Row{index}"];
    public string PearlGamePearls(int count) => TablePearlGame.Fill("Pearls", ("X", $"{count}"));
    /// <summary>
    /// Fixed to the fourth numbered info text, so PearlGameInfo(4) returns the same entry and a
    /// change to it shows in both places.
    /// </summary>
    public string PearlGameBottomInfo() => TablePearlGame["PearlGame_Info4"];
    public string PearlGameInfo(int index) => TablePearlGame[$"PearlGame_Info{index}"];
}

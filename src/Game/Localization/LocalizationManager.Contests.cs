namespace Bistro.Game.Localization;

/// <summary>Texts about tournaments and duels.</summary>
public sealed partial class LocalizationManager
{
    private StringTable TablePopupTournamentGeneral => Tables[nameof(TablePopupTournamentGeneral)];

    public string PopupTournamentGeneralTop10Winner() => TablePopupTournamentGeneral["Top10Winner"];
    public string PopupTournamentGeneralYourPlace() => TablePopupTournamentGeneral["YourPlace"];
    public string PopupTournamentGeneralWinner() => TablePopupTournamentGeneral["TopWinner"];
    public string PopupTournamentGeneralEnded() => TablePopupTournamentGeneral["TournamentEnded"];
    public string PopupTournamentGeneralWinInfo() => TablePopupTournamentGeneral["YouWonInfo"];
    public string PopupTournamentGeneralBottomInfo() => TablePopupTournamentGeneral["BottomInfo"];
    public string PopupTournamentGeneralStillWinInfo() => TablePopupTournamentGeneral["YouStillWonInfo"];

    private StringTable TablePopupTournament => Tables[nameof(TablePopupTournament)];

    public string PopupTournamentName(int tournamentNumber) => TablePopupTournament[$"Tournament{tournamentNumber:D2}"];
    public string PopupTournamentJoinText(int value) =>
        TablePopupTournament["JoinTournament"].Replace("TXT_VALUE", Sprite($"Tournament{value:D2}_Icon"));
    public string PopupTeamTournamentJoinText(int value) =>
        TablePopupTournament["JoinTournament"].Replace("TXT_VALUE", Sprite($"TeamTournament{value:D2}_Icon"));
    public string PopupTournamentRaid(int outcome) => TablePopupTournament[$"Raid{outcome}"];
    public string PopupTournamentRaidBet() => TablePopupTournament["RaidBet"];
    public string ArenaWelcome() => TablePopupTournament["Arena_Welcome"];
    public string ArenaSeasonOver() => TablePopupTournament["Arena_SeasonOver"];
    public string ArenaPick() => TablePopupTournament["Arena_Pick"];
    public string ArenaStep(int step) => TablePopupTournament[$"Arena_Step{step}"];
    public string LeaderboardTitle() => TableMenu["Leaderboard"];
    public string LeaderboardPlayers() => TablePopupTournament["Leaderboard_Players"];
    public string LeaderboardGlobal() => TablePopupTournament["Leaderboard_Global"];
    public string LeaderboardCountry() => TablePopupTournament["Leaderboard_Country"];
    public string PopupTournamentGiftsCollected() => TablePopupTournament["TournamentGiftsCollected"];

    private StringTable TableContest => Tables[nameof(TableContest)];

    public string ContestTitle(int type) => TableContest[$"Contest_Title_{type}"];
    public string ContestCollect() => TableContest["Contest_ArenaOfPower_Info_0_0"];
    public string ContestLevel(string level) => TableContest.Fill("Contest_Level", ("LEVEL", level));
    public string ContestHelp(int type) => TableContest[$"Contest_Help_{type}"];
    public string ContestCompleted() => TableContest["Contest_Completed"];
    public string ContestRest() => TableContest["Contest_Rest"];
    public string ContestPrize() => TableContest["Contest_Prize"];
    public string ContestYourReward() => TableContest["Contest_YourReward"];
    public string ContestSearch() => TableContest["Contest_Search"];
    public string ContestNextSpin() => TableContest["Contest_NextSpin"];
    public string ContestOnlyRaids() => TableContest["Contest_OnlyRaids"];
    public string ContestGoal(int type, string amount) => TableContest.Fill($"Contest_Goal_{type}", ("AMOUNT", amount));
    public string ContestResultGoal(string amount) => TableContest.Fill("Contest_ResultGoal", ("AMOUNT", amount));
    public string ContestNewGoal(string amount) => TableContest.Fill("Contest_NewGoal", ("AMOUNT", amount));
    public string ContestWinner() => TableContest["Contest_Winner"];
    public string ContestDraw() => TableContest["Contest_Draw"];
    public string ContestLoser() => TableContest["Contest_Loser"];
    public string ContestOkay() => TableContest["Contest_Okay"];
    public string ContestBattleAgain() => TableContest["Contest_BattleAgain"];
}

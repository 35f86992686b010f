namespace Bistro.Game.Localization;

/// <summary>Tournaments and duels.</summary>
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
    public string ArenaWelcome() => TablePopupTournament["Arena_Welcome"];
    public string ArenaSeasonOver() => TablePopupTournament["Arena_SeasonOver"];
    public string ArenaPick() => TablePopupTournament["Arena_Pick"];
    public string ArenaStep(int step) => TablePopupTournament[$"Arena_Step{step}"];
    public string LeaderboardTitle() => TableMenu["Leaderboard"];
    public string LeaderboardPlayers() => TablePopupTournament["Leaderboard_Players"];
    public string LeaderboardGlobal() => TablePopupTournament["Leaderboard_Global"];
    public string LeaderboardCountry() => TablePopupTournament["Leaderboard_Country"];
    public string PopupTournamentGiftsCollected() => TablePopupTournament["TournamentGiftsCollected"];

    private StringTable TablePvP => Tables[nameof(TablePvP)];

    public string PvPTitle(int type) => TablePvP[$"PVP_Title_{type}"];
    public string PvPCollect() => TablePvP["PVP_ArenaOfPower_Info_0_0"];
    public string PvPLevel(string level) => TablePvP.Fill("PVP_Level", ("LEVEL", level));
    public string PvPHelp() => TablePvP["PVP_Help"];
    public string PvPCompleted() => TablePvP["PVP_Completed"];
    public string PvPRest() => TablePvP["PVP_Rest"];
    public string PvPPrize() => TablePvP["PVP_Prize"];
    public string PvPYourReward() => TablePvP["PVP_YourReward"];
    public string PvPSearch() => TablePvP["PVP_Search"];
    public string PvPGoal(int type, string amount) => TablePvP.Fill($"PVP_Goal_{type}", ("AMOUNT", amount));
    public string PvPWinner() => TablePvP["PVP_Winner"];
    public string PvPDraw() => TablePvP["PVP_Draw"];
    public string PvPLoser() => TablePvP["PVP_Loser"];
    public string PvPOkay() => TablePvP["PVP_Okay"];
    public string PvPBattleAgain() => TablePvP["PVP_BattleAgain"];
}

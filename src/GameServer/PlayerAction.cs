namespace Bistro.GameServer;

/// <summary>
/// What Turn.Count counts. The numbers up to 29 are those of the missions on the wire. The amount is how often, unless said.
/// </summary>
public enum PlayerAction
{
    LoginDay = 1,
    CollectCard = 2,
    OpenChest = 3,
    Build = 4,
    SpendEnergy = 5,
    SpendArcadeToken = 6,
    SpendWheelToken = 7,
    SpendTrident = 8,
    SpendEgyptKey = 9,
    SpendTrailItem = 10,
    SpendDiamond = 11,
    InviteFriend = 12,
    Purchase = 13,

    /// <summary>The amount is the rank.</summary>
    FinishTournament = 14,

    // The amount of these four is the bet.
    Sabotage = 15,
    SabotageWithBoost = 16,
    Heist = 17,
    HeistWithBoost = 18,

    WatchAd = 19,
    SpinDailyWheel = 20,

    /// <summary>The amount is the step at which the run ended, from 1.</summary>
    ReachEagleGameStep = 21,
    CompleteEagleGame = 22,

    /// <summary>The amount is the step at which the run ended, from 1.</summary>
    ReachShellGameStep = 23,
    CompleteShellGame = 24,
    ReachCoinSlotMission = 25,
    CompleteCoinSlot = 26,
    AskTeamForEnergy = 27,
    AskTeamForCard = 28,
    SpendPlantToken = 29,

    // For contests; the amount is the coins. Prizes.Credit counts the first, a raid the others on top of it.
    WinCoins = 101,
    WinCoinsInHeist,
    WinCoinsInSabotage,

    // For tournaments; the amount is the bet.
    RegularHeist,
    PerfectHeist,
    SabotageHit,
    SabotageBlocked,
}

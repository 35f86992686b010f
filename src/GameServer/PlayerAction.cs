namespace Bistro.GameServer;

/// <summary>
/// The actions that Turn.Count counts, each with an amount, which is usually 1. The numbers up to 29 are also those of the missions in the
/// messages.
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

    /// <summary>The player has finished a tournament. The amount that his missions get is his rank.</summary>
    FinishTournament = 14,

    // The amount of these four is the bet.
    Sabotage = 15,
    SabotageWithBoost = 16,
    Heist = 17,
    HeistWithBoost = 18,

    WatchAd = 19,
    SpinDailyWheel = 20,

    /// <summary>The player has left an eagle game, won or lost. The amount is the number of the step that he reached, from 1.</summary>
    ReachEagleGameStep = 21,
    CompleteEagleGame = 22,

    /// <summary>The player has left a shell game, won or lost. The amount is the number of the step that he reached, from 1.</summary>
    ReachShellGameStep = 23,
    CompleteShellGame = 24,
    ReachCoinSlotMission = 25,
    CompleteCoinSlot = 26,
    AskTeamForEnergy = 27,
    AskTeamForCard = 28,
    SpendPlantToken = 29,

    // For contests. The amount is the number of coins. Prizes.Credit counts the first action, and raids count one of the others as well.
    WinCoins = 101,
    WinCoinsInHeist,
    WinCoinsInSabotage,

    // For tournaments. The amount is the bet.
    RegularHeist,
    PerfectHeist,
    SabotageHit,
    SabotageBlocked,
}

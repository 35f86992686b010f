namespace Bistro.Wire;

/// <summary>What granted a reward. The numbers travel with every pending reward: never renumber them.</summary>
public enum Trigger
{
    TournamentEndReward = 0,
    WelcomeReward = 1,
    LevelUpReward = 2,
    EventReward = 3,
    HeistReward = 4,
    RedeemCode = 5,
    PuzzleCompleteReward = 6,
    InviteFriendReward = 7,
    AntiChurnReward = 8,
    ArenaEndReward = 9,
    ShellGameReward = 10,
    RewardedAdVideoPack = 11,
    RewardedAdVideoMania = 12,
    IAP = 13,
    RewardedAdHeistRecover = 14,
    RewardedAdDailySpin = 15,
    Calendar = 16,
    DailySpin = 17,
    RewardedAdEnergyGrind = 18,
    FriendMania = 19,
    LadderStep = 20,
    WatchAdShield = 21,
    LadderMilestone = 22,
    CardDeckComplete = 23,
    TechnicalIssue = 24,
    PiggyBank = 25,
    CoinShopIAP = 26,
    PartyGame = 27,
    TournamentMilestone = 28,
    CardExtraStars = 29,
    ArcadePrize = 30,
    ArcadeMilestone = 31,
    TrailGameStepReward = 32,
    TrailGameMilestoneReward = 33,
    WatchAdTrailGrindReward = 34,
    WatchAdCoinShop1 = 35,
    TeamJoin = 36,
    TeamCardHelp = 37,
    EagleGameReward = 38,
    PearlGameStep = 39,
    CoinSlotEntry = 40,
    CoinSlotMission = 41,
    TridentToEnergy = 42,
    ArcadeTokenToEnergy = 43,
    TrailItemToEnergy = 44,
    CrownToEnergy = 45,
    DailyFreeOffer = 46,
    TokenWheelSpin = 47,
    TokenWheelMission = 48,
    WheelTokenToEnergy = 49,
    RewardedAdLevelUpExtra = 50,
    TreasureTombStep = 51,
    EgyptKeyToEnergy = 52,
    MerchantTokenToEnergy = 53,
    Achievement = 54,
    AchievementMilestone = 55,
    AchievementMerchantOffer = 56,
    TeamTournamentTeamRankReward = 57,
    TeamTournamentPlayerRankReward = 58,
    TeamChatReward = 59,
    RewardHunt = 60,
    WardrobeReward = 61,
    FriendsWheel = 62,
    FriendsWheelMultiplier = 63,
    SeasonalAlbumCompleted = 64,
    AchievementColumnReward = 65,
    VillageMasterReward = 66,
    MaintenanceReward = 67,
    PassMilestoneReward = 68,
    ContestReward = 69,
    ContestReward2 = 70,
    PremiumCalendar = 71,
    PlantBuddiesMission = 72,
    PlantBuddiesComplete = 73,
    PlantBuddiesTokenToEnergy = 74,
    TokenWheelJackpot = 75,
    TeamOfferGift = 76,
    PurchaseRemainder = 77,
    PurchasedMission = 78,
    PurchasedPassMilestone = 79,
    PurchasedDailySpin = 80,
    GoldenPassRemainder = 81,
    ProgressPackRemainder = 82,
    MultipackRemainder = 83,
    PurchasedClaim = 84,
    UnusedJoker = 85,
    Merchant = 1001,
}

public static class Triggers
{
    /// <summary>Whether the game shows rewards with this trigger as soon as it finds them. Others are shown by their own feature.</summary>
    public static bool ComeAnyTime(int? trigger) => (Trigger?)trigger
        is not (Trigger.TournamentEndReward or Trigger.ArenaEndReward or Trigger.CoinSlotEntry or Trigger.TeamTournamentTeamRankReward
            or Trigger.TeamTournamentPlayerRankReward or Trigger.WardrobeReward or Trigger.ContestReward or Trigger.ContestReward2);

    /// <summary>
    /// Whether coins with this trigger count as won. These don't: coins that were bought, came from a ladder of the shop, or were stolen
    /// and come back, and those for a new restaurant's first star, which alone would win a coin race.
    /// </summary>
    public static bool AreCoinsWon(int? trigger) => (Trigger?)trigger
        is not (Trigger.IAP or Trigger.CoinShopIAP or Trigger.PiggyBank or Trigger.Merchant or Trigger.LadderStep or Trigger.LadderMilestone
            or Trigger.PremiumCalendar or Trigger.PurchasedMission or Trigger.PurchasedPassMilestone or Trigger.PurchasedDailySpin
            or Trigger.PurchasedClaim or Trigger.PurchaseRemainder or Trigger.GoldenPassRemainder or Trigger.ProgressPackRemainder
            or Trigger.MultipackRemainder or Trigger.AchievementColumnReward or Trigger.LevelUpReward or Trigger.RewardedAdHeistRecover);
}

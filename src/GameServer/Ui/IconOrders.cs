namespace Bistro.GameServer.Ui;

/// <summary>
/// The order of every icon within its column, lowest first. A feature sends its number as "floatingIconOrder" or "order".
/// The gaps are room for what comes, and for features with several icons: Offer + 1.
/// </summary>
public static class IconOrders
{
    // Left: offers, passes and boosters.
    public const int Shop = 10, Offer = 20, Ladder = 30, PersonalisedOffer = 40, GoldenPass = 50, ProgressPack = 60, Multipack = 70;
    public const int PremiumCalendar = 80, DailyAchievements = 90, WeeklyAchievements = 100, MerchantMadness = 110, TokensForTokens = 120;
    public const int FriendsMania = 130, RewardCalendar = 140, Booster = 150;

    // Right: games and ranks.
    public const int LiveEvent = 10, Tournament = 20, TeamTournament = 30, Contest = 40, Arena = 50, Wheel = 55, Trail = 60;
    public const int PearlGame = 70, Treasure = 80, CoinSlot = 100, TokenGrid = 110, PartyGrid = 120, RewardHunt = 130;
    public const int CollectWithFriends = 140, DailySpin = 150, Team = 160;
}

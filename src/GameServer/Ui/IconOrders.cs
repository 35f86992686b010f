namespace Bistro.GameServer.Ui;

/// <summary>
/// The order of all icons within their columns, the lowest first. Icons that are always there are at the top, so that they keep their
/// places. Features send their number as "floatingIconOrder" or "order". The gaps leave room for new features. A feature with several icons
/// adds 1 for each. The client itself sets the numbers of the shop (10), contests (40), wheel (55), premium calendars (80) and the Facebook
/// login (105).
/// </summary>
public static class IconOrders
{
    // On the left: missions and passes, offers, boosters. Only the ultra attack is on the right.
    public const int DailyAchievements = 20, GoldenPass = 30, VideoPack = 40, WeeklyAchievements = 50, MerchantMadness = 60;
    public const int TokensForTokens = 61, ProgressPack = 62, Multipack = 63, InviteMadness = 64, Offer = 90, Ladder = 100, Booster = 110;

    // On the right: games and rankings. Contest is for all events that take turns with contests. The arena's icon often appears before its
    // number is known, so its number is 0.
    public const int Arena = 0, DailySpin = 10, Team = 20, FriendsWheel = 30, Contest = 40, TokenGame = 55, LiveEvent = 60;
}

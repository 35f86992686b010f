namespace Bistro.GameServer.Ui;

/// <summary>
/// The order of every icon within its column, lowest first. What is always there stands on top, and what comes and goes below it, so that
/// a familiar icon keeps its place. A feature sends its number as "floatingIconOrder" or "order". The gaps are room for what comes, and for
/// features with several icons: Offer + 1. The game itself has set the numbers of the shop (10), contests (40), wheel (55), premium
/// calendars (80) and signing in (105).
/// </summary>
public static class IconOrders
{
    // Left: missions and passes, offers, boosters. Of these the ultra attack stands on the right.
    public const int DailyAchievements = 20, GoldenPass = 30, VideoPack = 40, WeeklyAchievements = 50, MerchantMadness = 60;
    public const int TokensForTokens = 61, ProgressPack = 62, Multipack = 63, InviteMadness = 64, Offer = 90, Ladder = 100, Booster = 110;

    // Right: games and ranks. Contest is for all that take turns with the contests. The arena's icon is mostly there before its
    // number is, and so on top.
    public const int Arena = 0, DailySpin = 10, Team = 20, FriendsWheel = 30, Contest = 40, TokenGame = 55, LiveEvent = 60;
}

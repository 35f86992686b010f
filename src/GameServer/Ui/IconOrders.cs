namespace Bistro.GameServer.Ui;

/// <summary>
/// The order of every icon within its column, lowest first. What has just begun stands on top, what is always there at the bottom.
/// A feature sends its number as "floatingIconOrder" or "order". The gaps are room for what comes, and for features with several
/// icons: Offer + 1. The game itself has set the numbers of contests (40), wheel (55), premium calendars (80) and shop (100).
/// </summary>
public static class IconOrders
{
    // Left: boosters, offers, missions and passes.
    public const int Booster = 10, Offer = 20, Ladder = 30, MerchantMadness = 40, TokensForTokens = 41, ProgressPack = 42, Multipack = 43;
    public const int InviteMadness = 44, WeeklyAchievements = 45, GoldenPass = 70, DailyAchievements = 85, VideoPack = 90;

    // Right: games and ranks. Contest is for all that take turns with the contests. The arena's icon is mostly there before its
    // number is, and so on top.
    public const int Arena = 0, Contest = 40, TokenGame = 55, LiveEvent = 60, FriendsWheel = 80, Team = 90, DailySpin = 100;
}

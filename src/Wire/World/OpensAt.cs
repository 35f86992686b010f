namespace Bistro.Wire;

/// <summary>The level from which the player has a feature. The server holds to it, and the client has locks and lessons by it.</summary>
public static class OpensAt
{
    public const int RewardCalendar = 2, Bets = 3, Chefs = 3, DailySpin = 3, Cards = 4;

    // These bring an icon to the slot screen: one a level, so that a new player meets them one after the other.
    public const int DailyMissions = 3, LiveEvent = 4, TokenGame = 5, Offers = 6, Teams = 7, FriendsWheel = 8, GoldenPass = 9;
    public const int Contests = 10, Trail = 11, SpecialMissions = 12, PiggyBank = 13, VideoPack = 14, LevelUpOffer = 15;

    /// <summary>The level behind the last restaurant, which also opens the season's album.</summary>
    public const int Arena = 81;
}

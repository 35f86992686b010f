namespace Bistro.Wire;

/// <summary>The restaurant level at which each feature opens. The server enforces it; the client shows locks and lessons by it.</summary>
public static class OpensAt
{
    public const int RewardCalendar = 2, Bets = 3, Chefs = 3, DailySpin = 3, Cards = 4;

    // These features bring an icon to the slot screen. There is one for each level, so that a new player meets them one after the other.
    public const int DailyMissions = 3, LiveEvent = 4, TokenGame = 5, Offers = 6, Teams = 7, FriendsWheel = 8, GoldenPass = 9;
    public const int Contests = 10, Trail = 11, SpecialMissions = 12, PiggyBank = 13, VideoPack = 14, LevelUpOffer = 15;

    /// <summary>The level after the last restaurant. It also opens the season's album.</summary>
    public const int Arena = 81;
}

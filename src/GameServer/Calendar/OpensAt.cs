namespace Bistro.GameServer.Calendar;

/// <summary>
/// The level from which a feature has its icon on the slot screen. One a level, so that a new player meets them one after the other.
/// </summary>
public static class OpensAt
{
    public const int DailyMissions = 3, LiveEvent = 4, TokenGame = 5, Offers = 6, Teams = 7, FriendsWheel = 8, GoldenPass = 9;
    public const int Contests = 10, Trail = 11, SpecialMissions = 12, PiggyBank = 13, VideoPack = 14, LevelUpOffer = 15;
}

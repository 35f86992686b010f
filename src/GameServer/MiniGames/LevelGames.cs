using Bistro.GameServer.World;

namespace Bistro.GameServer.MiniGames;

/// <summary>
/// Adds an eagle game or a shell game to the prize of some levels, in turn. Levels that bring an outfit or explain a feature have none,
/// because that would be too much at once.
/// </summary>
public static class LevelGames
{
    private const int FirstLevel = 6, LevelsToAPopup = 5;
    private const double LevelsADay = 0.6;

    public static void Register(Rulebook rules) => rules.OnLevelUp += (turn, prize) =>
    {
        if (!turn.World.Scenario.HasLevelGames || !IsDue(turn.Level)) return;
        prize.Add(IsEaglesTurn(turn.Level) ? EagleGame.Prize(turn) : ShellGame.Prize(turn));
    };

    /// <summary>How many eagle or shell games a busy player gets in this number of days by reaching new levels.</summary>
    public static int Coming(int level, int days, bool ofEagle) =>
        Enumerable.Range(level + 1, (int)Math.Ceiling(days * LevelsADay))
            .Count(next => next <= Restaurants.LevelCount && IsDue(next) && IsEaglesTurn(next) == ofEagle);

    /// <summary>Whether the prize for this level leaves room for a popup. Every fifth level has no mini-game for that reason.</summary>
    public static bool HasRoomForPopup(int level) => level % LevelsToAPopup == 0 && !Outfits.IsWonAt(level);

    private static bool IsEaglesTurn(int level) => Enumerable.Range(FirstLevel, level - FirstLevel).Count(IsDue) % 2 == 0;

    private static bool IsDue(int level) => level >= FirstLevel && !Outfits.IsWonAt(level) && !HasRoomForPopup(level);
}

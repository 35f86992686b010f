using Bistro.GameServer.World;

namespace Bistro.GameServer.MiniGames;

/// <summary>
/// The eagle and the shell game come in turn with new levels. The player has seen the map and his prize by then, so one thing more
/// is enough: a level that brings an outfit has no game, nor have the first ones, which explain a feature.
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

    /// <summary>How many of them a busy player wins by his next levels in so many days.</summary>
    public static int Coming(int level, int days, bool ofEagle) =>
        Enumerable.Range(level + 1, (int)Math.Ceiling(days * LevelsADay))
            .Count(next => next <= Restaurants.LevelCount && IsDue(next) && IsEaglesTurn(next) == ofEagle);

    /// <summary>Every fifth level leaves its place to a popup.</summary>
    public static bool HasRoomForPopup(int level) => level % LevelsToAPopup == 0 && !Outfits.IsWonAt(level);

    private static bool IsEaglesTurn(int level) => Enumerable.Range(FirstLevel, level - FirstLevel).Count(IsDue) % 2 == 0;

    private static bool IsDue(int level) => level >= FirstLevel && !Outfits.IsWonAt(level) && !HasRoomForPopup(level);
}

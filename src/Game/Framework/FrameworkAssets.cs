/*
 * Writes start values into shared assets, which Author fetches from the given AssetStore by name.
 * It fills the ordered list of game states, sets both season variables to "Default", links the end
 * of the energy countdown to RequestPlayerState and sets the splash pictures.
 */
using Bistro.Engine;

namespace Bistro.Game.Framework;

/// Start values of the shared assets of this folder.
public static class FrameworkAssets
{
    /// The order has a meaning for StateVariableHolder: never move an entry.
    private static readonly string[] GameStates =
    [
        "GameStateCore", "GameStateMetaBuilding", "GameStateHeist", "GameStateSabotage", "GameStateWild", "GameStateMapLevelAdvancement",
        "GameStateMapLevelSelection", "GameStateMapArenaLevelAdvancement", "GameStateDailySpinWheel", "GameStateShellGame",
        "GameStateVisitingOldMeta", "GameStateVizivUrizGame", "GameStateDefaultEmpty", "GameStateShop", "GameStateMagicalQuestGame",
        "GameStatePearlGame", "GameStateZuvoWheel", "GameStateEgyptianTreasure", "GameStateCollectWithFriends", "GameStateChefScreen",
        "GameStateEagleGame",
    ];

    public static void Author(AssetStore assets)
    {
        // ConvertAll keeps the order, so a state's index in Enums is its place in the list:
        // GameStateCore is 0, GameStateHeist is 2.
        assets.Get<StateVariableHolder>("CurrentGameState").Enums = Array.ConvertAll(GameStates, assets.Get<EnumVariable>);
        assets.Get<GameEvent>("CountdownTimerTicked").IsLogged = false;
        assets.Get<StringVariable>("CurrentSeason").Value = "Default";
        assets.Get<StringVariable>("CurrentSubSeason").Value = "Default";

        // Who waits for energy gets it without a tap.
        var energyRefill = assets.Get<CountdownData>("CountdownDataPlayerEnergy");
        energyRefill.CountdownEndEvents.Add(assets.Get<GameEvent>("RequestPlayerState"));

        // Only "Winter" has a picture of its own here; the season set above, "Default", has no
        // entry in SeasonalSprites.
        var splash = assets.Get<DesignConfigSplash>("DesignConfigSplash");
        splash.DefaultSprite = "Splash";
        splash.SeasonalSprites["Winter"] = "SplashWinter";
    }
}

using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Sets the start values of the assets that all features share.</summary>
public sealed class FrameworkFeature : Feature
{
    /// <summary>
    /// The names of all game states, in the order of their numbers. Going back leads to the first if there is no earlier state.
    /// </summary>
    private static readonly string[] GameStates =
    [
        "GameStateCore", "GameStateMetaBuilding", "GameStateHeist", "GameStateSabotage", "GameStateWild", "GameStateMapLevelAdvancement",
        "GameStateMapLevelSelection", "GameStateMapArenaLevelAdvancement", "GameStateDailySpinWheel", "GameStateShellGame",
        "GameStateVisitingOldMeta", "GameStateTrailGame", "GameStateDefaultEmpty", "GameStateShop", "GameStateCoinSlotGame",
        "GameStatePearlGame", "GameStateTokenWheel", "GameStateTreasureTomb", "GameStateFriendsWheel", "GameStateChefScreen",
        "GameStateEagleGame",
    ];

    protected override void Declare()
    {
        InMainScene<AddressablesBackgroundDownloadManager>();

        var gameState = Assets.Get<StateVariableHolder>("CurrentGameState");
        gameState.Enums = Array.ConvertAll(GameStates, Assets.Get<EnumVariable>);
        gameState.GameStateChanged = Assets.Get<GameEvent>("GameStateChanged");
        Assets.Get<GameEvent>("CountdownTimerTicked").IsLogged = false;
        Assets.Get<StringVariable>("CurrentSeason").Value = Seasons.Default;
        Assets.Get<StringVariable>("CurrentSubSeason").Value = Seasons.Default;

        // When the countdown for new energy ends, the player gets the energy without a tap.
        var energyRefill = Assets.Get<CountdownData>("CountdownDataPlayerEnergy");
        energyRefill.CountdownEndEvents.Add(Assets.Get<GameEvent>("RequestPlayerState"));

        var splash = Assets.Get<DesignConfigSplash>();
        splash.DefaultSprite = "Splash";
        splash.SeasonalSpritesAssetReferences["Winter"] = "bundles/Splash/SplashWinter";
    }
}

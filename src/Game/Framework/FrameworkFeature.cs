using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Start values of the shared assets of this folder.</summary>
public sealed class FrameworkFeature : Feature
{
    /// <summary>In the order of their numbers. A return without history leads to the first.</summary>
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

        // Who waits for energy gets it without a tap.
        var energyRefill = Assets.Get<CountdownData>("CountdownDataPlayerEnergy");
        energyRefill.CountdownEndEvents.Add(Assets.Get<GameEvent>("RequestPlayerState"));

        var splash = Assets.Get<DesignConfigSplash>();
        splash.DefaultSprite = "Splash";
        splash.SeasonalSpritesAssetReferences["Winter"] = "bundles/Splash/SplashWinter";
    }
}

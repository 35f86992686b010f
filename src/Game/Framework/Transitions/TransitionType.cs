/*
 * Gives the keys and labels from which Transitions.OnLoaded builds its table: each type gets an
 * entry with a curtain and a set of groups. TransitionStateMachine holds the running type and
 * answers questions about its groups from that entry.
 */
namespace Bistro.Game.Framework;

/// <summary>All ways from one screen of the main scene to another behind a curtain.</summary>
public enum TransitionType
{
    /// <summary>
    /// Lies below 0 because 0 is a real transition. A field of this type that isn't set therefore
    /// means the first transition, not None.
    /// </summary>
    None = -1,
    SceneTransitionToDisplayMapForLevelAdvancementClosed = 0,
    SceneTransitionToReturnFromMapLevelAdvancementToCoreClosed = 1,
    SceneTransitionToDisplayMapForOldMetaObservationClosed = 2,
    SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed = 3,
    SceneTransitionToDisplayMetaVisitingClosed = 4,
    SceneTransitionToReturnFromMetaVisitingClosed = 5,
    SceneTransitionToDisplayDailySpinScreenClosed = 6,
    SceneTransitionToReturnFromDailySpinToPreviousScreenClosed = 7,
    SceneTransitionToDisplayArenaLevelSelectionClosed = 8,
    SceneTransitionToDisplayShellGameAfterArenaLevelAdvancementClosed = 9,
    SceneTransitionToDisplayShellGameAfterLevelAdvancementClosed = 10,
    SceneTransitionToReturnFromShellGameToCoreClosed = 11,
    EnemySceneTransitionSabotage = 12,
    EnemySceneShortSabotageTransition = 13,
    EnemySceneExitTransitionSabotage = 14,
    EnemySceneTransitionHeist = 15,
    EnemySceneExitTransitionHeist = 16,
    GoingFromMapLevelAdvancementToPopupArenaIntroduction = 17,
    /// <summary>
    /// Stored as the WayBack of the type above, but added with AddWayThere, so IsReturn isn't set
    /// on it.
    /// </summary>
    GoingFromPopupArenaIntroductionToMapArenaLevelSelection = 18,
    GoingFromAnyPlaceToShellGame = 19,
    GoingFromMapLevelAdvancementToCore = 20,
    GoingFromArenaLevelSelectionToCore = 21,
    GoingFromCoreToTrailGameScreen = 22,
    ReturningFromTrailToPreviousScreen = 23,
    ReturningFromEagleGameToCore = 24,
    GoingFromAnyPlaceToEagleGame = 25,
    GoingFromAnyPlaceToCoinSlotGame = 26,
    ReturningFromCoinSlotGameToCore = 27,
    ReturningFromPearlGameToCore = 28,
    GoingFromAnyPlaceToPearlGame = 29,
    GoingFromArenaIntroFromMap = 30,
    GoingFromAnyPlaceTokenWheelGame = 31,
    ReturningFromTokenWheelGameToCore = 32,
    GoingFromCoreToTreasureTombScreen = 33,
    ReturningFromTreasureTombToPreviousScreen = 34,
    /// <summary>
    /// Has the pearl game's curtain but no group, so IsTransitionPearlGame is false while it runs.
    /// </summary>
    PassPhaseOnPearlGame = 35,
    GoingFromCoreToWildGame = 36,
    ReturningFromWildGameToCore = 37,
    GoingFromMetaToFriendsWheelScreen = 38,
    ReturningFromFriendsWheelGameToMeta = 39,
}

/// <summary>
/// Looks in Transitions starts without entries for Clouds, CurtainHeist and CurtainSabotage, so
/// check for the key before reading a look.
/// </summary>
public enum TransitionCurtainType
{
    Clouds, CurtainHeist, CurtainSabotage, CurtainMiniGame, CurtainTrailGame, CurtainCoinSlotGame, CurtainArena,
    CurtainTreasureTomb, CurtainPearlGame, CurtainTokenWheel,
}

/// <summary>The screens that a transition leads to or comes from.</summary>
[Flags]
public enum TransitionGroups
{
    /// <summary>
    /// Each group has its own bit, so a transition can be in several: ShellGame | Arena is 1 + 8192
    /// = 8193, and a test for either finds a bit. None matches no test.
    /// </summary>
    None = 0, ShellGame = 1 << 0, EagleGame = 1 << 1, DailySpin = 1 << 2, CoinSlot = 1 << 3, TokenWheelGame = 1 << 4, PearlGame = 1 << 5,
    FriendsWheel = 1 << 6, TreasureTomb = 1 << 7, Trail = 1 << 8, Wild = 1 << 9, Map = 1 << 10, EnemySceneExit = 1 << 11,
    Visiting = 1 << 12, Arena = 1 << 13,
}

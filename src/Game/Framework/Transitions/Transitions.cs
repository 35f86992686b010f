using Bistro.Engine;
using static Bistro.Game.Framework.TransitionCurtainType;
using static Bistro.Game.Framework.TransitionGroups;
using static Bistro.Game.Framework.TransitionType;

namespace Bistro.Game.Framework;

/// <summary>
/// All transitions between screens. Other classes start and confirm them here. Their events are declared by the features.
/// </summary>
public sealed class Transitions : Asset
{
    private readonly Dictionary<TransitionType, Transition> all = [];

    public IEnumerable<Transition> All => all.Values;

    /// <summary>The look of each curtain with a theme. A feature whose curtain changes with the season replaces its entry.</summary>
    public Dictionary<TransitionCurtainType, Func<CurtainLook>> Looks { get; } = new()
    {
        [CurtainMiniGame] = () => CurtainLook.ShellGame, [CurtainTrailGame] = () => CurtainLook.Trail,
        [CurtainCoinSlotGame] = () => CurtainLook.CoinSlot, [CurtainArena] = () => CurtainLook.Arena,
        [CurtainTreasureTomb] = () => CurtainLook.Treasure, [CurtainPearlGame] = () => CurtainLook.Pearl,
        [CurtainTokenWheel] = () => CurtainLook.Wheel,
    };

    internal TransitionAnimationController? Curtain { get; set; }

    public Transition this[TransitionType type] => all[type];

    /// <summary>Starts the transition, unless one is running.</summary>
    public void Play(TransitionType type) => Curtain?.PlayTransitionAnimation(type);

    /// <summary>Tells the running transition that a part of the next screen is ready. Ignored if it isn't of this type.</summary>
    public void Confirm(TransitionType type) => Curtain?.ConfirmationReceivedForTransitionIndex(type);

    protected override void OnLoaded()
    {
        AddWayThere(SceneTransitionToDisplayMapForLevelAdvancementClosed, Map, Clouds, confirmations: 2)
            .Requests("DownloadAddressablesNewLevelMapCard");
        AddWayBack(SceneTransitionToReturnFromMapLevelAdvancementToCoreClosed, Map, Clouds);
        AddWayThere(SceneTransitionToDisplayMapForOldMetaObservationClosed, default, Clouds);
        AddWayBack(SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed, default, Clouds);
        AddWayThere(SceneTransitionToDisplayMetaVisitingClosed, Visiting, Clouds, confirmations: 1);
        AddWayBack(SceneTransitionToReturnFromMetaVisitingClosed, Visiting, Clouds);
        AddWayThere(SceneTransitionToDisplayArenaLevelSelectionClosed, Arena, CurtainArena, confirmations: 1)
            .Requests("DownloadAddressablesArenaLevelSelection");
        AddWayThere(SceneTransitionToDisplayShellGameAfterArenaLevelAdvancementClosed, ShellGame | Arena, CurtainArena);
        AddWayThere(SceneTransitionToDisplayShellGameAfterLevelAdvancementClosed, ShellGame, CurtainMiniGame, confirmations: 1);
        AddWayThere(EnemySceneTransitionSabotage, default, Clouds, confirmations: 3)
            .Requests("DownloadAddressableSabotageMeta");
        AddWayThere(EnemySceneShortSabotageTransition, default, Clouds, confirmations: 3)
            .Requests("DownloadAddressableSabotageMeta");
        AddWayBack(EnemySceneExitTransitionSabotage, EnemySceneExit, Clouds);
        AddWayThere(EnemySceneTransitionHeist, default, Clouds, confirmations: 3)
            .Requests("DownloadAddressableHeistMeta");
        AddWayBack(EnemySceneExitTransitionHeist, EnemySceneExit, Clouds);
        // The arena's introduction lies above the curtain, so the player can read and close it before the curtain opens.
        all[GoingFromMapLevelAdvancementToPopupArenaIntroduction] = new(
            GoingFromMapLevelAdvancementToPopupArenaIntroduction, Arena, CurtainArena, confirmations: 0)
        {
            WayBack = AddWayThere(GoingFromPopupArenaIntroductionToMapArenaLevelSelection, Arena, CurtainArena, confirmations: 1)
                .Requests("DownloadAddressablesArenaLevelSelection"),
        };
        AddWayBack(GoingFromMapLevelAdvancementToCore, Map, Clouds, confirmations: 1);
        AddWayBack(GoingFromArenaLevelSelectionToCore, Arena, CurtainArena);
        AddWayThere(GoingFromArenaIntroFromMap, Arena, Clouds, confirmations: 1);
        AddWayThere(PassPhaseOnPearlGame, default, CurtainPearlGame, confirmations: 1);

        // The second argument is the label under which the content service has the game's pictures.
        AddMiniGame("DailySpin", "DailySpin_Default", DailySpin, Clouds, confirmations: 3,
            SceneTransitionToDisplayDailySpinScreenClosed, SceneTransitionToReturnFromDailySpinToPreviousScreenClosed);
        AddMiniGame("ShellGame", "ShellGame", ShellGame, Clouds, confirmations: 4,
            GoingFromAnyPlaceToShellGame, SceneTransitionToReturnFromShellGameToCoreClosed);
        AddMiniGame("TrailGame", "VizivUrizGame_Default", Trail, CurtainTrailGame, confirmations: 4,
            GoingFromCoreToTrailGameScreen, ReturningFromTrailToPreviousScreen);
        AddMiniGame("EagleGame", "EagleGame", EagleGame, Clouds, confirmations: 4,
            GoingFromAnyPlaceToEagleGame, ReturningFromEagleGameToCore);
        AddMiniGame("CoinSlotGame", "CoinSlot", CoinSlot, CurtainCoinSlotGame, confirmations: 4,
            GoingFromAnyPlaceToCoinSlotGame, ReturningFromCoinSlotGameToCore);
        AddMiniGame("PearlGame", "PearlGame", PearlGame, CurtainPearlGame, confirmations: 3,
            GoingFromAnyPlaceToPearlGame, ReturningFromPearlGameToCore);
        AddMiniGame("TokenWheelGame", "TokenWheel", TokenWheelGame, CurtainTokenWheel, confirmations: 3,
            GoingFromAnyPlaceTokenWheelGame, ReturningFromTokenWheelGameToCore);
        AddMiniGame("TreasureTomb", "EgyptianTreasure", TreasureTomb, CurtainTreasureTomb, confirmations: 2,
            GoingFromCoreToTreasureTombScreen, ReturningFromTreasureTombToPreviousScreen);
        AddMiniGame("WildGame", "WildGame", Wild, Clouds, confirmations: 4,
            GoingFromCoreToWildGame, ReturningFromWildGameToCore);
        AddMiniGame("FriendsWheel", "CollectWithFriends", FriendsWheel, Clouds, confirmations: 3,
            GoingFromMetaToFriendsWheelScreen, ReturningFromFriendsWheelGameToMeta);
    }

    private Transition AddWayThere(TransitionType type, TransitionGroups groups, TransitionCurtainType curtain, int confirmations = 0) =>
        all[type] = new Transition(type, groups, curtain, confirmations);

    private Transition AddWayBack(TransitionType type, TransitionGroups groups, TransitionCurtainType curtain, int confirmations = 0) =>
        all[type] = new Transition(type, groups, curtain, confirmations) { IsReturn = true };

    /// <summary>
    /// Adds the transitions to a mini-game and back. On the way there, the curtain stays closed until as many events as "confirmations"
    /// have said that the mini-game is ready.
    /// </summary>
    private void AddMiniGame(
        string scene, string label, TransitionGroups group, TransitionCurtainType curtain, int confirmations,
        TransitionType there, TransitionType back)
    {
        all[there] = new Transition(there, group, curtain, confirmations)
        {
            Scene = scene, Label = label, WayBack = AddWayBack(back, group, curtain),
        }.Requests("DownloadAddressablesForTransition");
    }
}

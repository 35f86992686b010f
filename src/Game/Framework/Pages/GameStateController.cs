/*
 * Turns events into values of CurrentGameState, which starts as GameStateCore when the component
 * awakes. Most handlers pass a fixed name to Set, which finds the asset and logs the change. For
 * side screens the state comes from the current transition's group on the way in, and from the
 * group and ScreenIndex on the way back. Some handlers also raise ScreenStateChanged, always after
 * the new state is in place, so that listeners read the new value.
 */
using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Sets CurrentGameState to where the player is: on a page, or on a side screen such as a mini-game.</summary>
public sealed class GameStateController : Component
{
    /// <summary>The game state of each side screen. If a transition belongs to several groups, the first one here counts.</summary>
    private static readonly (TransitionGroups Group, string State)[] SideScreens =
    [
        (TransitionGroups.ShellGame, "GameStateShellGame"), (TransitionGroups.EagleGame, "GameStateEagleGame"),
        (TransitionGroups.DailySpin, "GameStateDailySpinWheel"), (TransitionGroups.CoinSlot, "GameStateCoinSlotGame"),
        (TransitionGroups.TokenWheelGame, "GameStateTokenWheel"), (TransitionGroups.PearlGame, "GameStatePearlGame"),
        (TransitionGroups.FriendsWheel, "GameStateFriendsWheel"),
        (TransitionGroups.TreasureTomb, "GameStateTreasureTomb"), (TransitionGroups.Trail, "GameStateTrailGame"),
        (TransitionGroups.Visiting, "GameStateVisitingOldMeta"), (TransitionGroups.Map, "GameStateMapLevelSelection"),
        (TransitionGroups.Arena, "GameStateMapArenaLevelAdvancement"),
    ];

    public StateVariableHolder CurrentGameState = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public IntVariable ScreenIndex = null!;
    public GameEvent ScreenStateChanged = null!;

    /// <summary>The game state that belongs to a page.</summary>
    public static string StateOf(GamePage page) => page switch
    {
        GamePage.Chefs => "GameStateChefScreen",
        GamePage.Restaurant => "GameStateMetaBuilding",
        _ => "GameStateCore",
    };

    protected override void Awake() => SetGameStateToCore();

    public void SetGameStateToCore() => Set("GameStateCore");

    [Hears("SetGameStateMeta")]
    public void SetGameStateMeta() => Set("GameStateMetaBuilding");

    [Hears("SetGameStateToHeist")]
    public void SetGameStateToHeist() => Set("GameStateHeist");

    [Hears("SetGameStateToSabotage")]
    public void SetGameStateToSabotage() => Set("GameStateSabotage");

    [Hears("SetGameStateToWild")]
    public void SetGameStateToWild() => Set("GameStateWild");

    [Hears("SetGameStateToMap")]
    public void SetGameStateToMap() => Set("GameStateMapLevelAdvancement");

    [Hears("SetGameStateToDefaultCameraPositionOnShop")]
    public void SetGameStateToDefaultCameraPositionOnShop() => Set("GameStateShop");

    [Hears("SetGameStateToDefaultCameraPositionState")]
    public void SetGameStateToDefaultCameraPositionState()
    {
        Set("GameStateDefaultEmpty");
        ScreenStateChanged.Raise();
    }

    [Hears("SetGameStateToPreviousState")]
    public void SetGameStateToPreviousState()
    {
        // The holder itself picks the earlier state, so this change bypasses Set and writes no log
        // line.
        CurrentGameState.ReturnToPreviousState();
        ScreenStateChanged.Raise();
    }

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        // Without a matching group, Array.Find returns a default tuple whose State is null; the
        // pattern then fails and the current state stays.
        if (Array.Find(SideScreens, screen => TransitionStateMachine.IsIn(screen.Group)).State is { } state) Set(state);
    }

    /// <summary>Sets the state of the page to which the player returns, even if he was on another side screen in between.</summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        // Trail, DailySpin, TreasureTomb and FriendsWheel lead back to the page left. After other
        // groups, such as ShellGame, the state becomes GameStateCore. No ScreenStateChanged is
        // raised here then, because ScreenSelectionController hears the same event, moves to the
        // slot page and raises it on arrival.
        if (!TransitionStateMachine.IsIn(ScreenSelectionController.ReturnsToThePageLeft))
        {
            SetGameStateToCore();
            return;
        }
        // ScreenIndex still holds the number of the page left: -1 gives GameStateChefScreen, 1
        // gives GameStateMetaBuilding, 0 gives GameStateCore.
        Set(StateOf((GamePage)ScreenIndex.Value));
        ScreenStateChanged.Raise();
    }

    private void Set(string state)
    {
        // The asset is found by its text name, so each name used in this class must match an entry
        // of GameStates in FrameworkFeature exactly.
        CurrentGameState.Value = Game.Assets.Get<EnumVariable>(state);
        Log.Write($"GameStateController {state}", "GameState");
    }
}

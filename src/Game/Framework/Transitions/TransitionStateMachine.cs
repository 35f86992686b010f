/*
 * Keeps the type of the running transition and looks up its entry in Transitions on each read. The
 * questions about groups all go through IsIn, which tests the entry's group bits and answers false
 * while no transition runs.
 */
using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Says which transition between two screens is running. Only the curtain changes it.</summary>
public sealed class TransitionStateMachine : Asset
{
    public Transitions Transitions = null!;

    public TransitionType TransitionTypeIndex { get; set; } = TransitionType.None;

    /// <summary>
    /// None has no entry in the table, so it is answered before the lookup. The table's indexer
    /// throws for an unknown type: a new one needs an entry in Transitions.OnLoaded before it is
    /// set here.
    /// </summary>
    public Transition? Current => TransitionTypeIndex == TransitionType.None ? null : Transitions[TransitionTypeIndex];

    /// <summary>
    /// Several of these can be true at once:
    /// SceneTransitionToDisplayShellGameAfterArenaLevelAdvancementClosed is in both ShellGame and
    /// Arena.
    /// </summary>
    public bool IsTransitionShellGame => IsIn(TransitionGroups.ShellGame);
    public bool IsTransitionEagleGame => IsIn(TransitionGroups.EagleGame);
    public bool IsTransitionDailySpin => IsIn(TransitionGroups.DailySpin);
    public bool IsTransitionCoinSlot => IsIn(TransitionGroups.CoinSlot);
    public bool IsTransitionTokenWheelGame => IsIn(TransitionGroups.TokenWheelGame);
    public bool IsTransitionPearlGame => IsIn(TransitionGroups.PearlGame);
    public bool IsTransitionFriendsWheel => IsIn(TransitionGroups.FriendsWheel);
    public bool IsTransitionTreasureTomb => IsIn(TransitionGroups.TreasureTomb);
    public bool IsTransitionTrail => IsIn(TransitionGroups.Trail);
    public bool IsTransitionWild => IsIn(TransitionGroups.Wild);
    public bool IsTransitionMap => IsIn(TransitionGroups.Map);
    public bool IsTransitionEnemySceneExit => IsIn(TransitionGroups.EnemySceneExit);
    public bool IsTransitionVisiting => IsIn(TransitionGroups.Visiting);
    public bool IsTransitionArena => IsIn(TransitionGroups.Arena);

    /// <summary>Whether the running transition belongs to one of these groups.</summary>
    public bool IsIn(TransitionGroups groups) => Current is { } transition && (transition.Groups & groups) != 0;
}

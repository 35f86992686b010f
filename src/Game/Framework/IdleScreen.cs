using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Tells whether the player is doing nothing just now. Features ask this before they show or change something.</summary>
public sealed class IdleScreen : Asset
{
    public StateVariableHolder CurrentGameState = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsSlotSpinning = null!;

    /// <summary>Whether the player is on a page of the main scene and the reels stand still. A popup may be open.</summary>
    public bool IsAtRest => CurrentGameState.IsOnAPage && TransitionStateMachine.Current == null && !IsSlotSpinning.Value;

    /// <summary>Whether the player can act freely: he is at rest, and no popup, animation or request keeps him from it.</summary>
    public bool IsFree => IsAtRest && !LockStateController.IsAnyObjectIdLocking();
}

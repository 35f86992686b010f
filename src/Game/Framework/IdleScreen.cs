using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>Whether the player is between two things, for all who wait for that before they show or change something.</summary>
public sealed class IdleScreen : Asset
{
    public StateVariableHolder CurrentGameState = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public LockStateController LockStateController = null!;
    public BoolVariable IsSlotSpinning = null!;

    /// <summary>On a page of the main scene, the reels at rest. A popup may be open.</summary>
    public bool IsAtRest => CurrentGameState.IsOnAPage && TransitionStateMachine.Current == null && !IsSlotSpinning.Value;

    /// <summary>Nor is there a popup, a ceremony or a request that keeps him from acting.</summary>
    public bool IsFree => IsAtRest && !LockStateController.IsAnyObjectIdLocking();
}

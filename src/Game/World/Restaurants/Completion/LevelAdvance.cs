using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// The way from a finished restaurant over the map to the next. The server moves the player on at its very start,
/// so until its end the screens go by the level kept here.
/// </summary>
public sealed class LevelAdvance : Asset
{
    public IntVariable PlayerLevel = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private int? finishedLevel;

    public bool IsUnderWay => finishedLevel != null;

    /// <summary>The first play travels before the server has moved the player on. The map stays until it has.</summary>
    public bool IsAwaitingServer { get; set; }

    /// <summary>The level on which the player sees himself.</summary>
    public int ShownLevel => finishedLevel ?? PlayerLevel.Value;

    public void Begin() => finishedLevel = PlayerLevel.Value;

    [Hears("SceneTransitionAnimationClosedCoveringPlayerCameraAndReadyToAdvance")]
    public void EndOnTheWayBack()
    {
        if (TransitionStateMachine.Current is { IsReturn: true }) End();
    }

    public void End() => finishedLevel = null;
}

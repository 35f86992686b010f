using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// The way of the player from a finished restaurant over the map to the next. The server moves him on at the very start, so until the end
/// the screens go by the level that is kept here.
/// </summary>
public sealed class LevelAdvance : Asset
{
    public IntVariable PlayerLevel = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private int? finishedLevel;

    public bool IsUnderWay => finishedLevel != null;

    /// <summary>Whether the server has yet to move the player on. In the tutorial he travels before that, and the map waits.</summary>
    public bool IsAwaitingServer { get; set; }

    /// <summary>The level that the player sees. Until he arrives at the next restaurant, this is the finished one.</summary>
    public int ShownLevel => finishedLevel ?? PlayerLevel.Value;

    public void Begin() => finishedLevel = PlayerLevel.Value;

    [Hears("SceneTransitionAnimationClosedCoveringPlayerCameraAndReadyToAdvance")]
    public void EndOnTheWayBack()
    {
        if (TransitionStateMachine.Current is { IsReturn: true }) End();
    }

    public void End() => finishedLevel = null;
}

using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.World;

/// <summary>
/// The player's way from a finished restaurant over the map to the next one. The server moves him on at the very start, so until the end,
/// screens show the level that is stored here.
/// </summary>
public sealed class LevelAdvance : Asset
{
    public IntVariable PlayerLevel = null!;
    public TransitionStateMachine TransitionStateMachine = null!;

    private int? finishedLevel;

    public bool IsUnderWay => finishedLevel != null;

    /// <summary>Whether the map must wait until the server has moved the player to the next level, as after the tutorial.</summary>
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

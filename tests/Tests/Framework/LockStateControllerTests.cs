using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class LockStateControllerTests : IDisposable
{
    private static readonly BaseObjectID A = new("A"), B = new("B");

    private readonly TestGame game = new();
    private readonly LockStateController locks;
    private readonly List<string> circle;

    public LockStateControllerTests()
    {
        locks = game.Locks;
        circle = game.Hear("ShowWaitingCircle", "ShowWaitingCircleCorgi", "HideWaitingCircle");
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void TheFlagsAreTheUnionOfAllLocksHeld()
    {
        locks.PreserveCurrentLockStates(A, LockTypes.Popup);
        locks.PreserveCurrentLockStates(B, LockTypes.Animation);
        Assert.True(locks.IsUIBlockingWorldObjects.Value && locks.IsScreenChangeLocked.Value && locks.IsAnyAnimationPlaying.Value);

        locks.RestorePreservedLockStates(A);
        Assert.False(locks.IsUIBlockingWorldObjects.Value);
        Assert.True(locks.IsScreenChangeLocked.Value);

        locks.RestorePreservedLockStates(B);
        Assert.False(locks.IsScreenChangeLocked.Value || locks.IsAnyAnimationPlaying.Value);
    }

    [Fact]
    public void OneHolderReleasesItsLocksOneByOne()
    {
        locks.PreserveCurrentLockStates(A, LockTypes.Popup);
        locks.PreserveCurrentLockStates(A, LockTypes.Popup);
        locks.PreserveCurrentLockStates(A, LockTypes.Animation);

        locks.RestorePreservedLockType(A, LockTypes.Animation);
        Assert.True(locks.IsUIBlockingWorldObjects.Value && !locks.IsAnyAnimationPlaying.Value);
        locks.RestorePreservedLockType(A, LockTypes.Popup);
        Assert.False(locks.ContainsId("A"));
    }

    [Fact]
    public void TheWaitingCircleShowsUntilTheLastRequestEnds()
    {
        locks.PreserveCurrentLockStates(A, LockTypes.WebRequest, requestWaitingCircle: true);
        locks.PreserveCurrentLockStates(A, LockTypes.Popup, requestWaitingCircle: true);
        locks.PreserveCurrentLockStates(B, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        locks.RestorePreservedLockStates(B);
        locks.RestorePreservedLockType(A, LockTypes.WebRequest);
        Assert.Equal(["ShowWaitingCircle"], circle);

        locks.RestorePreservedLockType(A, LockTypes.Popup);
        locks.PreserveCurrentLockStates(B, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        locks.RestorePreservedLockStates(B);
        Assert.Equal(["ShowWaitingCircle", "HideWaitingCircle", "ShowWaitingCircleCorgi", "HideWaitingCircle"], circle);
    }

    [Fact]
    public void EveryComponentLocksForItself()
    {
        Component first = new CountdownController(), second = new CountdownController();
        locks.PreserveCurrentLockStates(first, LockTypes.Popup);
        locks.PreserveCurrentLockStates(second, LockTypes.Popup);
        locks.RestorePreservedLockStates(first);
        Assert.True(locks.IsUIBlockingWorldObjects.Value);
    }

    [Fact]
    public void ButtonsWorkInTheTutorialWhateverIsLocked()
    {
        locks.PreserveCurrentLockStates(A, LockTypes.Tutorial);
        Assert.True(locks.IsOnButtonClickLocked());
        locks.IsTutorialActive.Value = true;
        Assert.False(locks.IsOnButtonClickLocked());
    }
}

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
        locks.Lock(A, LockTypes.Popup);
        locks.Lock(B, LockTypes.Animation);
        Assert.True(locks.IsUIBlockingWorldObjects.Value && locks.IsScreenChangeLocked.Value && locks.IsAnyAnimationPlaying.Value);

        locks.Unlock(A);
        Assert.False(locks.IsUIBlockingWorldObjects.Value);
        Assert.True(locks.IsScreenChangeLocked.Value);

        locks.Unlock(B);
        Assert.False(locks.IsScreenChangeLocked.Value || locks.IsAnyAnimationPlaying.Value);
    }

    [Fact]
    public void OneHolderReleasesItsLocksOneByOne()
    {
        locks.Lock(A, LockTypes.Popup);
        locks.Lock(A, LockTypes.Popup);
        locks.Lock(A, LockTypes.Animation);

        locks.Unlock(A, LockTypes.Animation);
        Assert.True(locks.IsUIBlockingWorldObjects.Value && !locks.IsAnyAnimationPlaying.Value);
        locks.Unlock(A, LockTypes.Popup);
        Assert.False(locks.ContainsId("A"));
    }

    [Fact]
    public void TheWaitingCircleShowsUntilTheLastRequestEnds()
    {
        locks.Lock(A, LockTypes.WebRequest, requestWaitingCircle: true);
        locks.Lock(A, LockTypes.Popup, requestWaitingCircle: true);
        locks.Lock(B, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        locks.Unlock(B);
        locks.Unlock(A, LockTypes.WebRequest);
        Assert.Equal(["ShowWaitingCircle"], circle);

        locks.Unlock(A, LockTypes.Popup);
        locks.Lock(B, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        locks.Unlock(B);
        Assert.Equal(["ShowWaitingCircle", "HideWaitingCircle", "ShowWaitingCircleCorgi", "HideWaitingCircle"], circle);
    }

    [Fact]
    public void EveryComponentLocksForItself()
    {
        Component first = new CountdownController(), second = new CountdownController();
        locks.Lock(first, LockTypes.Popup);
        locks.Lock(second, LockTypes.Popup);
        locks.Unlock(first);
        Assert.True(locks.IsUIBlockingWorldObjects.Value);
    }

    [Fact]
    public void ButtonsWorkInTheTutorialWhateverIsLocked()
    {
        locks.Lock(A, LockTypes.Tutorial);
        Assert.True(locks.IsOnButtonClickLocked());
        locks.IsTutorialActive.Value = true;
        Assert.False(locks.IsOnButtonClickLocked());
    }
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;

namespace Bistro.Tests;

// Shortcuts for the tests of all features.
public partial class TestGame
{
    private const double LongestWait = 20;

    public LockStateController Locks => Asset<LockStateController>();
    public bool IsLocked => Locks.IsAnyObjectIdLocking();

    /// <summary>The topmost popup, or null if none is open.</summary>
    public PanelHandler? Top => Asset<VisiblePanels>().Top;

    public long Coins => Asset<LongVariable>("PlayerCoin").Value;
    public int Energy { get => Amount("PlayerEnergy"); set => Asset<IntVariable>("PlayerEnergy").Value = value; }

    /// <summary>Returns the asset of this class that is also named after it.</summary>
    public T Asset<T>() where T : Asset => Host.Assets.Get<T>();

    public bool IsOn(string variable) => Asset<BoolVariable>(variable).Value;

    public int Amount(string variable) => Asset<IntVariable>(variable).Value;

    public bool Shows(string objectName) => TryFind(objectName) != null;

    public string TextOf(string objectName) => ((Text)Find(objectName)).Value;

    public void Tap(string objectName, double seconds)
    {
        Tap(objectName);
        Advance(seconds);
    }

    public void Hold(string objectName, double seconds)
    {
        var target = Find(objectName);
        var middle = target.ToCanvas(target.Size / 2);
        Press(middle);
        Advance(seconds);
        Release(middle);
    }

    /// <summary>Lets the game run for some seconds, claims all rewards that come up meanwhile, and opens the chests.</summary>
    public void CollectFor(double seconds)
    {
        for (double played = 0; played < seconds; played += 0.5)
        {
            if (Top is PanelHandlerRewardPending or PanelHandlerRewardCompletion) Tap("Claim");
            else if (IsOn("IsChestOpeningActive")) Tap(GameHost.CanvasSize / 2);
            Advance(0.5);
        }
    }

    /// <summary>Lets the game run until the condition holds. Fails if that takes too long.</summary>
    public void Until(Func<bool> isReached)
    {
        for (double waited = 0; !isReached(); waited += 0.1)
        {
            if (waited > LongestWait) Assert.Fail($"Still waiting after {LongestWait} s. Locks:{Locks.LockingIDsToString()}");
            Advance(0.1);
        }
    }
}

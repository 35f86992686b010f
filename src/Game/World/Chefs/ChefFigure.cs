using Bistro.Engine;

namespace Bistro.Game.World;

/// How a chef looks and moves: his skeleton, and what he does now and then while he waits.
public sealed class ChefFigure(string skeletonName, params string[] pastimes)
{
    public static ChefFigure Corgi { get; } = new("Corgi", "LookAround", "Taste", "Wave");

    public string SkeletonName { get; } = skeletonName;
    public string[] RandomAnimationName { get; } = pastimes;
    public AnimatorController Controller { get; } = NewController(pastimes);

    /// All chefs know the same triggers. Whatever they do, they come back to standing around.
    private static AnimatorController NewController(string[] pastimes)
    {
        var controller = new AnimatorController
        {
            new("Idle") { Mix = 0.25f, Exits = { ["Boring"] = "Boring" } },
            new("Boring") { Mix = 0.5f, Next = "Idle", Exits = { ["ExitBoring"] = "WakeUp" } },
            new("WakeUp") { Next = "Idle" },
            new("Happy") { On = "Happy", Next = "Idle" },
            new("Happy2") { On = "Happy2", Next = "Idle" },
            new("CoinCatch") { On = "CoinCatch", Next = "Idle" },
        };
        foreach (string pastime in pastimes)
        {
            controller.Add(new(pastime) { Next = "Idle" });
            controller["Idle"].Exits[pastime] = pastime;
        }
        return controller;
    }
}

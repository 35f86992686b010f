using Bistro.Engine;

namespace Bistro.Game.World;

/// How a chef looks and moves: his skeleton, and what leads him from one animation to the next.
public sealed class ChefFigure(string skeletonName, string? ownTrick = null)
{
    /// What chefs do now and then while they wait.
    public static readonly string[] Pastimes = ["LookAround", "Taste", "Wave"];

    public static readonly ChefFigure Corgi = new("Corgi"), Eagle = new("Eagle", "Sabotage"), Monkey = new("Monkey", "Heist");

    public string SkeletonName { get; } = skeletonName;
    public AnimatorController Controller { get; } = NewController(ownTrick);

    /// Whatever a chef does, he comes back to standing around.
    private static AnimatorController NewController(string? ownTrick)
    {
        var idle = new AnimatorState("Idle") { Mix = 0.25f, Exits = { ["Boring"] = "Boring" } };
        var controller = new AnimatorController
        {
            idle,
            new("Boring") { Mix = 0.5f, Next = "Idle", Exits = { ["ExitBoring"] = "WakeUp" } },
            new("WakeUp") { Next = "Idle" },
            new("Happy") { On = "Happy", Next = "Idle" },
            new("Happy2") { On = "Happy2", Next = "Idle" },
            new("CoinCatch") { On = "CoinCatch", Next = "Idle" },
        };
        if (ownTrick != null) controller.Add(new(ownTrick) { On = ownTrick, Next = "Idle" });
        foreach (string pastime in Pastimes)
        {
            controller.Add(new(pastime) { Next = "Idle" });
            idle.Exits[pastime] = pastime;
        }
        return controller;
    }
}

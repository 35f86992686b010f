using Bistro.Engine;

namespace Bistro.Game.World;

/// <summary>How a chef looks and moves: his skeleton, and what leads him from one animation to the next.</summary>
public sealed class ChefFigure(string skeletonName, string? ownTrick = null)
{
    /// <summary>The animations that a waiting chef plays now and then.</summary>
    public static readonly string[] Pastimes = ["LookAround", "Taste", "Wave"];

    /// <summary>The animations that interrupt whatever the chef is doing, as soon as their trigger is set.</summary>
    private static readonly string[] Moves =
    [
        "Happy", "Happy2", "CoinCatch", "LookDown", "Okay", "LookDownOkay", "Exp", "Food",
        "CoinRaceBalance", "CoinRaceWin", "CoinRaceLose", "ArenaWin", "ArenaLose",
    ];

    public static readonly ChefFigure Corgi = new("Corgi"), Eagle = new("Eagle", "Sabotage"), Monkey = new("Monkey", "Heist");

    public string SkeletonName { get; } = skeletonName;
    public AnimatorController Controller { get; } = NewController(ownTrick);

    public static ChefFigure Of(int chefId) => chefId switch { ChefSkinPlayer.Eagle => Eagle, ChefSkinPlayer.Monkey => Monkey, _ => Corgi };

    /// <summary>Creates the states of a chef's animator. After each animation the chef returns to "Idle".</summary>
    private static AnimatorController NewController(string? ownTrick)
    {
        var idle = new AnimatorState("Idle")
        {
            Mix = 0.25f, Exits = { ["Boring"] = "Boring" }, When = static chef => chef.IsInState("Hungry") && !chef.GetBool("IsHungry"),
        };
        var controller = new AnimatorController
        {
            idle,
            new("Boring") { Mix = 0.5f, Next = "Idle", Exits = { ["ExitBoring"] = "WakeUp" } },
            new("WakeUp") { Next = "Idle" },
            new("Hungry")
            {
                Mix = 0.4f, When = static chef => chef.GetBool("IsHungry") && (chef.IsInState("Idle") || chef.IsInState("Boring")),
            },
        };
        foreach (string move in Moves) controller.Add(new(move) { On = move, Next = "Idle" });
        if (ownTrick != null) controller.Add(new(ownTrick) { On = ownTrick, Next = "Idle" });
        foreach (string pastime in Pastimes)
        {
            controller.Add(new(pastime) { Next = "Idle" });
            idle.Exits[pastime] = pastime;
        }
        return controller;
    }
}

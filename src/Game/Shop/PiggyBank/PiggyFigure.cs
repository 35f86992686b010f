/*
 * Draws the piggy in its seasonal skin and picks the animation that matches how full the bank is.
 */
using Bistro.Engine;

namespace Bistro.Game.Shop;

/// <summary>The piggy as it looks in the icon, in the popup and on its first flight.</summary>
public sealed class PiggyFigure : Skeleton
{
    private readonly Animator animator = new()
    {
        Controller = new()
        {
            new("Fill1") { On = "Fill1" }, new("Fill2") { On = "Fill2" }, new("Fill3") { On = "Fill3" },
            new("Bump") { On = "Bump", Next = "Fill3" }, new("Break") { On = "Break" },
        },
    };

    public PiggyFigure() : base("Piggy") => Components.Add(animator);

    public void Show(PiggyBankConfig piggy, DesignConfigPiggyBank design, bool bumpsWhenFull = false)
    {
        Skin = design.GetSeasonalSkinName();
        // Starts the animator afresh, so no earlier state, such as a broken piggy, remains.
        animator.Rebind();
        // With a size of 100, 40 gives Fill1 and 50 gives Fill2.
        animator.SetTrigger(bumpsWhenFull && piggy.IsPiggyFull ? "Bump" : $"Fill{piggy.ConsiderFillRate}");
    }

    public void Break() => animator.SetTrigger("Break");
}

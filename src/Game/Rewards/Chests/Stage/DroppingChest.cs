/*
 * Plays the fall of a chest as a timed plan and adds dust under it. PlanDrop sets when the chest
 * appears, the stage hears of the landing, and the tap hint comes. The dust instead follows the
 * figure's own "Land" event.
 */
using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.Rewards;

/// <summary>Lets a chest fall onto the podium. It rattles until its contents are known, and then opens.</summary>
public sealed class DroppingChest(ChestStage stage)
    : ChestShow(stage, new Skeleton("Chest") { Name = "Chest", Size = new(360), Position = BasePosition }, States)
{
    private static readonly Vector2 BasePosition = YUp.World(0, -2.21f);

    // With PlaysWhenShown off, smoke comes only from the Emit call at the landing.
    private readonly Particles dust = new()
    {
        Sources = ["Smoke"], PictureSize = new(60, 110), Size = new(280, 10), Position = BasePosition + new Vector2(0, 135),
        Speed = new(80, 320), Spread = 200, Drag = 4, Lifetime = new(0.4f, 0.7f), PlaysWhenShown = false,
        ColorsOverLife = [SKColors.White.WithAlpha(190), SKColors.White.WithAlpha(0)],
    };

    /// <summary>The animations of a chest. A card pack has the same.</summary>
    public static AnimatorController States => new()
    {
        new("Fall") { Next = "Rattle" }, new("Rattle"), new("Open") { On = "Open", Mix = 0.08f },
    };

    protected override Vector2 Mouth => BasePosition - new Vector2(0, 30);

    protected override void Layout()
    {
        base.Layout();
        Object.Children.Add(dust);
    }

    // Each time counts from the start of the sequence, not from the call before, so the opening
    // sound comes at 1.4 seconds and the hint 0.1 seconds later.
    protected override void PlanDrop(Sequence drop) => drop
        .Call(0.5, Appear)
        .Call(0.5, Stage.Landed)
        .Call(1.4, () => AudioSourceHolder.PlaySFX(ChestOpenSFX))
        .Call(1.5, Stage.ShowTapToContinue)
        .Call(1.5, EndDrop);

    protected override void OnFigureEvent(string name)
    {
        base.OnFigureEvent(name);
        if (name == "Land") dust.Emit(14);
    }
}

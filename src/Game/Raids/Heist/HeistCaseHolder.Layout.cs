/*
 * Builds the visual parts of one heist case: the animated case inside its clickable area, a halo,
 * a coin burst, and a group with the outcome labels and sparkle. The other half of the class
 * switches these parts on and off and animates them, so nearly everything that shows an outcome
 * starts inactive.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Raids;

public sealed partial class HeistCaseHolder
{
    /// <summary>
    /// The On names are the triggers that the other half sets by string, so a renamed one must be
    /// changed in both places.
    /// </summary>
    private static readonly AnimatorController States = new()
    {
        new("Closed"),
        new("FullOpening") { On = "FullOpening", Mix = 0 },
        new("EmptyOpening") { On = "EmptyOpening", Mix = 0 },
        new("IdleEmpty") { On = "IdleEmpty", Mix = 0 },
    };

    private readonly Animator heistCaseAnimator = new() { Controller = States };
    private readonly Skeleton heistCaseHalo = new("Halo") { Skin = "Yellow", Animation = "Loop", Size = new(440), IsActive = false };
    private readonly Particles heistCaseCoinSparkle = RaidEffects.NewCoinBurst();
    /// <summary>
    /// The size follows half a sine wave: nothing at birth, full at half of the lifetime, and
    /// nothing again at the end.
    /// </summary>
    private readonly Particles sparkleShineAnimation = new()
    {
        Sources = ["Sparkle"], Size = new(160, 90), Position = new(0, -10), Rate = 9, PictureSize = new(24, 52), Lifetime = new(0.4f, 0.8f),
        SizeOverLife = static life => MathF.Sin(life * MathF.PI), IsActive = false,
    };
    /// <summary>
    /// Both labels share one position, so only one of them may be active at a time.
    /// </summary>
    private readonly Title outcomeText = new() { Position = new(0, -116), Size = new(260, 64), FontSize = 48, IsActive = false };
    private readonly Title noLuckText = new()
    {
        Position = new(0, -116), Size = new(260, 64), FontSize = 42, Style = ButtonColor.Grey.TextStyle, IsActive = false,
    };

    /// <summary>Holds what tells the player what was in the case.</summary>
    private readonly Group elements = new();
    /// <summary>
    /// Stays null until the boosted monkey chef is first needed, so each use has to allow for null.
    /// </summary>
    private ChefView? skeletonAnimatorMonkey;

    public ClickableObject ClickableObject { get; } = new() { Size = new(220, 240), ObeysScreenChangeLock = false };

    protected override void Layout()
    {
        ClickableObject.Children.Add(new Skeleton("HeistCase") { RelativeSize = Vector2.One, Components = { heistCaseAnimator } });
        // Grouped so that one fade can hide the outcome while the case itself stays visible.
        elements.Children.Add(sparkleShineAnimation, outcomeText, noLuckText);
        Object.Children.Add(heistCaseHalo, ClickableObject, heistCaseCoinSparkle, elements);
    }

    private static ChefView NewMonkey() => new() { Name = "Monkey", Position = new(-84, 30), Size = new(190, 240), IsActive = false };
}

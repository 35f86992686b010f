/*
 * Moves a few fish across the sea floor and lets the player scare them. Each fish keeps only a
 * speed and the seconds left; Update applies them on each frame and starts a new crossing when the
 * time is up. A tap turns the fish round with a shorter time, and the next crossing makes it
 * tappable again.
 */
using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>Adds fish to the background of the pearl game, one after the other.</summary>
public sealed class FishAnimationController : Component
{
    public List<PearlGameFish> Fishes { get; } = [];

    public void CreateFishWithCount(int count)
    {
        // The starts are spread out: three fish come at 0, 0.2 and 0.4 seconds.
        for (int i = 0; i < count; i++) Invoke(CreateFish, 0.2f * i);
    }

    public void CreateFish()
    {
        var fish = new PearlGameFish();
        Object.Children.Add(fish);
        fish.FlipAndContinue();
        Fishes.Add(fish);
    }
}

/// <summary>
/// A fish that swims to and fro, and flees when it is tapped. It moves without tweens, as each of those would need memory.
/// </summary>
public sealed class PearlGameFish : Component
{
    /// <summary>
    /// Edges of the swimming area in world units with y pointing up, so they go through YUp before
    /// they are used as positions.
    /// </summary>
    private const float MinX = -7, MaxX = 7, MinY = -4, MaxY = -0.6f, FishScale = 0.7f;
    private const float MinFishMoveDuration = 7, MaxFishMoveDuration = 10, FleeDuration = 3;
    private static readonly string[] FishSkinNames = ["Orange", "Blue", "Yellow"];

    private readonly Skeleton body = new("Fish") { Size = new(170), Animation = "Swim" };
    private readonly Particles bubbleAnimation = new()
    {
        Sources = ["pearl/Bubble"], Burst = 9, Duration = 0, PlaysWhenShown = false, StaysBehind = true, PictureSize = new(14, 34),
        Speed = new(60, 200), Spread = 90, Gravity = new(0, -160), Lifetime = new(0.7f, 1.3f),
    };
    private float speed, secondsLeft;

    public bool IsFacingRight => speed > 0;
    public bool IsFishClicked { get; private set; }

    /// <summary>
    /// Starts a new crossing from a random side with a new height, skin and duration, so a fish may
    /// return from the edge at which it has just left.
    /// </summary>
    public void FlipAndContinue()
    {
        var random = Game.Random;
        bool startsRight = random.NextSingle() > 0.5f;
        Object.Position = YUp.World(startsRight ? MaxX : MinX, float.Lerp(MinY, MaxY, random.NextSingle()));
        IsFishClicked = false;
        body.Speed = 1;
        body.Skin = FishSkinNames[random.Next(FishSkinNames.Length)];
        SwimTo(startsRight ? MinX : MaxX, float.Lerp(MinFishMoveDuration, MaxFishMoveDuration, random.NextSingle()));
    }

    public void FishClicked()
    {
        // Further taps are ignored until the next crossing, or each would turn the fish round
        // again.
        if (IsFishClicked) return;
        (IsFishClicked, body.Speed) = (true, 3);
        bubbleAnimation.Restart();
        // It flees back the way it came. The time is 3 seconds from any place, so a fish near that
        // edge flees more slowly than one far from it.
        SwimTo(IsFacingRight ? MinX : MaxX, FleeDuration);
    }

    protected override void Layout() =>
        Object.Children.Add(body, bubbleAnimation, new Button { Name = "Fish", Size = new(140, 110), Clicked = FishClicked });

    protected override void Update()
    {
        Object.Position += new Vector2(speed * Game.Time.Delta, 0);
        secondsLeft -= Game.Time.Delta;
        if (secondsLeft <= 0) FlipAndContinue();
    }

    /// <summary>
    /// The speed is the distance left divided by the time, with its sign as the direction: from -7
    /// to 7 in 7 seconds gives 2 world units per second to the right.
    /// </summary>
    private void SwimTo(float edge, float seconds)
    {
        (speed, secondsLeft) = ((edge * YUp.Unit - Object.Position.X) / seconds, seconds);
        // IsFacingRight reads the new speed, so this has to follow the assignment. The negative
        // width mirrors the fish when it swims right.
        body.Scale = new Vector2(IsFacingRight ? -FishScale : FishScale, FishScale);
    }
}

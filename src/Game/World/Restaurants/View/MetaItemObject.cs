using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.World;

public enum ObjectAnimationState
{
    Idle, Hidden, ScalingDown, ScalingUp,
}

/// <summary>How one item of a restaurant looks. An item without stars isn't shown.</summary>
public readonly record struct MetaItemSprite(string Source, int Stars, bool IsDamaged, bool IsCrater, Footing Footing, SKColor Light)
{
    /// <summary>How many stars the drawing shows. A damaged item that loses another star keeps its drawing.</summary>
    public int DrawnStars { get; init; } = Stars;

    /// <summary>Whether smoke rises from the item. A crater has nothing left to burn.</summary>
    public bool Smokes => IsDamaged && !IsCrater;
}

/// <summary>One of a restaurant's four items. While it shrinks before a build, it keeps its old look.</summary>
public sealed class MetaItemObject : SceneObject
{
    private const float DamagedTilt = -4, HighestStretch = 0.02f, StretchSteps = 10;
    private static readonly SKColor Soot = new(0xFF9C8E92);

    private static readonly string[] LayersByStars =
        ["stage1", "stage1 stage2", "stage1 stage2 stage3", "stage1 stage2 stage3 stage4", "stage1 stage2 stage3 stage4 stage5"];

    private static readonly string[] LayersByFooting = ["ground", "water", "lava", "sky"];

    /// <summary>The name of the layer with the rubble of a damaged item, for building, farm, vehicle and statue.</summary>
    private static readonly string[] RubbleByItem = ["cook", "boards", "dishes", "bricks"];

    private readonly Picture body = new() { Name = "Body", IsActive = false }, ruin = new() { Name = "Ruin", IsActive = false };
    private readonly string rubble;
    private MetaItemSprite? scheduled;

    public MetaItemObject(int index)
    {
        (Name, rubble) = ($"Item{index}", RubbleByItem[index]);
        body.Size = MetaSpriteData.SizeOfItem(index);
        body.Pivot = new(0.5f, 1 - MetaSpriteData.FootHeight / body.Size.Y);
        (ruin.Size, ruin.Pivot) = (new Vector2(0.85f, 0.51f) * body.Size.X, new Vector2(0.5f, 0.8f));
        Children.Add(body, ruin);
    }

    public ObjectAnimationState CurrentObjectAnimationState { get; private set; }

    public MetaItemSprite Sprite { get; private set; }

    public float Height => body.Size.Y;

    /// <summary>Returns the layers of an item's picture that show this many stars.</summary>
    public static string LayersOf(int stars) => LayersByStars[Math.Min(stars, LayersByStars.Length) - 1];

    public void ScheduleSpriteChange(MetaItemSprite sprite)
    {
        scheduled = sprite;
        CheckScheduledItemSkinSetOperation();
    }

    /// <summary>
    /// Shows that the item was hit. If it was damaged before, it keeps its drawing and gets more rubble: drawn with one star less, it could
    /// look whole again.
    /// </summary>
    public void TakeHit(MetaItemSprite sprite) =>
        ScheduleSpriteChange(Sprite.IsDamaged ? sprite with { DrawnStars = Sprite.DrawnStars } : sprite);

    /// <summary>Makes the item a little higher and slimmer, so that it seems to breathe. At a share of 1 it is highest.</summary>
    public void Stretch(float share)
    {
        float height = Sprite.IsDamaged ? 1 : 1 + HighestStretch * MathF.Round(share * StretchSteps) / StretchSteps;
        body.Scale = new(1 / height, height);
    }

    /// <summary>Lets the item hop twice, for joy or in alarm. A damaged item doesn't hop.</summary>
    public void Hop(float height, float delay = 0)
    {
        if (Sprite.IsDamaged) return;
        body.KillTweens();
        body.Position = default;
        body.MoveTo(new(0, -height), 0.13f).Ease(Ease.OutQuad).Loop(4, LoopKind.Yoyo).Delay(delay);
    }

    public void ChangeAnimationState(ObjectAnimationState state)
    {
        CurrentObjectAnimationState = state;
        CheckScheduledItemSkinSetOperation();
    }

    private void CheckScheduledItemSkinSetOperation()
    {
        if (scheduled is not { } sprite || CurrentObjectAnimationState == ObjectAnimationState.ScalingDown) return;
        (Sprite, scheduled) = (sprite, null);
        body.IsActive = sprite is { Stars: > 0, IsCrater: false, Source: not "" };
        ruin.IsActive = sprite.IsDamaged;
        if (ruin.IsActive)
        {
            ruin.Show(sprite.IsCrater ? "restaurant/Crater" : "restaurant/Rubble");
            ruin.ShownLayers = LayersByFooting[(int)sprite.Footing] + (sprite.IsCrater ? "" : $" {rubble}");
            ruin.Scale = new(1 + 0.15f * (sprite.DrawnStars - sprite.Stars));
        }
        if (!body.IsActive) return;
        body.Show(sprite.Source);
        body.ShownLayers = LayersOf(sprite.DrawnStars);
        // A damaged item leans, with smoke moving before it. As several pictures, it would be drawn anew in each frame.
        IsOnePicture = sprite.IsDamaged;
        (body.Dye, body.Rotation) = sprite.IsDamaged ? (Soot, DamagedTilt) : (sprite.Light, 0);
        // The item must be ready when the clouds before another player's restaurant open.
        body.Prepare();
    }
}

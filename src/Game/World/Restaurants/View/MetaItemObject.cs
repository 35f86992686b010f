using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Game.World;

public enum ObjectAnimationState
{
    Idle, Hidden, ScalingDown, ScalingUp,
}

/// <summary>What an item looks like. Without stars it is not there.</summary>
public readonly record struct MetaItemSprite(string Source, int Stars, bool IsDamaged, bool IsCrater, Footing Footing, SKColor Light)
{
    /// <summary>The stars whose parts are drawn. A wreck that loses another keeps them.</summary>
    public int DrawnStars { get; init; } = Stars;

    /// <summary>A crater has nothing left to burn.</summary>
    public bool Smokes => IsDamaged && !IsCrater;
}

/// <summary>One of a restaurant's four items, standing on its position. While it shrinks away it keeps its old look.</summary>
public sealed class MetaItemObject : SceneObject
{
    private const float DamagedTilt = -4, HighestStretch = 0.02f, StretchSteps = 10;
    private static readonly SKColor Soot = new(0xFF9C8E92);

    private static readonly string[] LayersByStars =
        ["stage1", "stage1 stage2", "stage1 stage2 stage3", "stage1 stage2 stage3 stage4", "stage1 stage2 stage3 stage4 stage5"];

    private static readonly string[] LayersByFooting = ["ground", "water", "lava", "sky"];

    /// <summary>What lies on each of the four items. On the building it is the cook who can't believe it.</summary>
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

    /// <summary>What an item's drawing shows with so many stars.</summary>
    public static string LayersOf(int stars) => LayersByStars[Math.Min(stars, LayersByStars.Length) - 1];

    public void ScheduleSpriteChange(MetaItemSprite sprite)
    {
        scheduled = sprite;
        CheckScheduledItemSkinSetOperation();
    }

    /// <summary>
    /// The player sees how it is hit. Some parts end with the next star, so a wreck without its last one could look whole again:
    /// it keeps its drawing and gets more rubble.
    /// </summary>
    public void TakeHit(MetaItemSprite sprite) =>
        ScheduleSpriteChange(Sprite.IsDamaged ? sprite with { DrawnStars = Sprite.DrawnStars } : sprite);

    /// <summary>It grows from its foot, from 0 to 1, and becomes slimmer by as much: an image of the same area needn't be drawn anew.</summary>
    public void Stretch(float share)
    {
        float height = Sprite.IsDamaged ? 1 : 1 + HighestStretch * MathF.Round(share * StretchSteps) / StretchSteps;
        body.Scale = new(1 / height, height);
    }

    /// <summary>It hops twice, for joy or in alarm. A wreck doesn't.</summary>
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
        // A wreck leans, and before smoke that moves all of it would be turned anew in each frame.
        IsOnePicture = sprite.IsDamaged;
        (body.Dye, body.Rotation) = sprite.IsDamaged ? (Soot, DamagedTilt) : (sprite.Light, 0);
        // The clouds before somebody else's restaurant soon open.
        body.Prepare();
    }
}

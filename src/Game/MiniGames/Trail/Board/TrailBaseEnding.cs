/*
 * Places the temple and the final prize past the last tile, and plays the opening of that prize
 * once. Show sets the position, the pictures and the prize from the design and the trail's config.
 * The flag isEndingChestOpened links the two: once PlayChestOpeningAnimation has set it, Show
 * leaves the prize as it is.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The end of the trail: a temple behind a wall, with the grand prize on its steps. The pictures cover the board beyond the last step.
/// </summary>
public sealed class TrailBaseEnding : Component
{
    /// <summary>How far the middle of the trail's end is from the last step, in world units.</summary>
    private const float Offset = 6.33f;

    public TrailConfig TrailConfig = null!;

    private readonly Picture background = new() { Size = GameHost.CanvasSize, Fit = PictureFit.Stretch };
    private readonly Picture spriteRendererTemple = new() { Size = new(640, 720), Position = new(0, 590) };
    private readonly WorldRewardHolder worldRewardHolderEndReward = new()
    {
        Size = new(170), Position = new(0, 668), TextVisibilityType = TextVisibility.Disabled,
    };

    private readonly Particles sparkles = Bursts.Sparkles();
    private bool isEndingChestOpened;

    public void Show(LevelDesignConfigTrailBase design)
    {
        SetEndingTilePosition();
        (background.Source, background.ShownLayers) = (design.SpriteBackground, design.Palette);
        background.Prepare();
        UpdateTempleSprite(design);
        SetEndRewards();
    }

    public void PlayChestOpeningAnimation()
    {
        if (isEndingChestOpened) return;
        // Nothing resets this flag, so the animation runs at most once for each object.
        isEndingChestOpened = true;
        TrailPathTile.OpenChest(worldRewardHolderEndReward);
        sparkles.Restart();
    }

    protected override void Layout()
    {
        (Object.Size, Object.StaysInBox) = (GameHost.CanvasSize + new Vector2(0, 540), true);
        sparkles.Position = worldRewardHolderEndReward.Position;
        Object.Children.Add(background, spriteRendererTemple, worldRewardHolderEndReward, sparkles);
    }

    /// <summary>
    /// TrailBase shows tiles for steps below TrailLength, so this asks for the step just after
    /// them. Only its height is used, so x stays 0 however the path winds.
    /// </summary>
    private void SetEndingTilePosition() =>
        Object.Position = new Vector2(0, TrailPath.StepPosition(TrailConfig.TrailLength).Y) + YUp.World(0, Offset);

    private void UpdateTempleSprite(LevelDesignConfigTrailBase design)
    {
        (spriteRendererTemple.Source, spriteRendererTemple.ShownLayers) = (design.EndTemple, $"{design.TempleWall} {design.Palette}");
        spriteRendererTemple.Prepare();
    }

    private void SetEndRewards()
    {
        // The prize is the last milestone of the last mission. Without missions, or without
        // milestones in the last one, the holder stays unchanged.
        if (isEndingChestOpened || TrailConfig.Missions is not [.., { Milestones: [.., var last] }]) return;
        bool hasChest = last.Rewards.ContainsReward("chest");
        worldRewardHolderEndReward.ShowChestRewardAsGiftBox = hasChest;
        // Exactly one of the two gift box settings is on, depending on whether the prize contains
        // a chest.
        worldRewardHolderEndReward.SetShowRewardAsGiftbox(!hasChest, TrailConfig.Missions.Count - 1);
        worldRewardHolderEndReward.SetRewards(last.Rewards);
    }
}

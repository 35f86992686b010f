using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>
/// The mountain of the eagle game: a screen for each step, with the summit at the top. It slides down while the player climbs.
/// </summary>
public sealed class EagleGameClimb : SceneObject
{
    public const float PlatformOffset = 10 * YUp.Unit;

    private readonly SceneObject storeys = new();
    private readonly Particles confetti = Confetti.New();
    private readonly WorldRewardHolder jackpot = new() { Position = new(60, -110), Size = new(190) };

    public EagleGameClimb() => Children.Add(storeys);

    public Picture JackpotPlatform { get; } = new() { Size = new(640, 640), Scale = new(0.4f) };

    /// <summary>The position of the mountain at which this step is on the screen.</summary>
    public static Vector2 ViewOf(int step) => new(0, step * PlatformOffset);

    public static Vector2 CupRowOf(int step) => EagleGamePlatform.CupStandTargetStart - ViewOf(step);

    public static Vector2 PerchOf(int step) => EagleGamePlatform.EagleStandTarget - ViewOf(step);

    public void Build(int stepCount, DesignConfigEagleGame design, RewardData jackpotReward)
    {
        if (storeys.Children.Count > 0) return;
        for (int step = 0; step < stepCount; step++)
        {
            var storey = Storey(step, new EagleGameMountain(design, step), new EagleGamePlatform(design, step));
            if (step == 0) storey.Children.Add(Art(design.Foreground, new(0, 560), new(640, 260)));
        }
        (JackpotPlatform.Source, JackpotPlatform.ShownLayers, JackpotPlatform.Position) = (design.EndTile, design.ShownLayers, new(0, 120));
        JackpotPlatform.Children.Add(jackpot);
        var space = new Picture { Source = "eagle/ClimbSpace", Size = EagleGameMountain.TileSize };
        Storey(stepCount, space, Art("eagle/ClimbPeak", new(0, 391), new(640, 600)), JackpotPlatform, confetti);
        jackpot.SetRewards(jackpotReward);

        Picture Art(string source, Vector2 position, Vector2 size) =>
            new() { Source = source, Position = position, Size = size, ShownLayers = design.ShownLayers };
    }

    public void EnableConfetti() => confetti.IsActive = true;

    /// <summary>Adds the part of the mountain that belongs to a step. It is as high as the screen.</summary>
    private SceneObject Storey(int step, params SceneObject[] parts)
    {
        var storey = new SceneObject { Position = -ViewOf(step), Size = GameHost.CanvasSize, StaysInBox = true };
        foreach (var part in parts) storey.Children.Add(part);
        storeys.Children.Add(storey);
        return storey;
    }
}

/// <summary>The rock behind a step. The pictures of the design are used in turn.</summary>
public sealed class EagleGameMountain : Picture
{
    public static readonly Vector2 TileSize = new(640, EagleGameClimb.PlatformOffset + 2);

    public EagleGameMountain(DesignConfigEagleGame design, int variant)
    {
        (Source, ShownLayers) = (design.MountainTiles[variant % design.MountainTiles.Length], design.ShownLayers);
        Size = TileSize;
    }
}

/// <summary>The ledge of a step. The pictures of the design are used in turn.</summary>
public sealed class EagleGamePlatform : Picture
{
    /// <summary>The places of the cups and the eagle, from the middle of the step's screen.</summary>
    public static readonly Vector2 CupStandTargetStart = new(0, 300), EagleStandTarget = new(-160, -60);

    public EagleGamePlatform(DesignConfigEagleGame design, int variant)
    {
        (Source, ShownLayers) = (design.Platforms[variant % design.Platforms.Length], design.ShownLayers);
        (Position, Size) = (new Vector2(0, 320), new Vector2(640));
    }
}

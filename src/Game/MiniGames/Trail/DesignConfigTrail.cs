using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The look of the trail game: its console, entry popup and landscape. The second trail looks the same in all seasons.</summary>
public sealed class DesignConfigTrail : SeasonalDesignConfig<DesignConfigTrail>
{
    public TrailConfig TrailConfig = null!;

    public string ConsoleBackground { get; set; } = "trail/TrailConsole";
    public string ButtonBack { get; set; } = "trail/TrailButtonBack";
    public string ButtonFront { get; set; } = "trail/TrailButtonFront";

    /// <summary>The picture on the trail's road before the first step.</summary>
    public string InitialRoad { get; set; } = "trail/TrailStartLine";
    public string EntryPopup { get; set; } = "trail/TrailEntry";

    public TextDesign Title { get; set; } = new(new(0, -462), new(590, 100), 66, Ui.Title.Golden) { Arch = 18 };
    public TextDesign Info { get; set; } = new(new(0, 254), new(440, 50), 32, PanelColor.Night.TextStyle);
    public Vector2 CloseButtonPosition { get; set; } = new(262, -372);
    public Vector2 GreenButtonPosition { get; set; } = new(0, 400);
    public Vector2 TimerPosition { get; set; } = new(0, 310);

    public Dictionary<string, string> SeasonalLabels { get; } = [];

    public LevelDesignConfigTrailBase LevelDesignConfigTrailBase { get; set; } =
        new("spice", "Palm", "Tent", "Chili", "Sacks", "Rocks", "Signpost");

    public DesignConfigFloatingIcon DesignConfigFloatingIconTrail { get; set; } = new();

    public override DesignConfigTrail GetCurrentDesignConfig() =>
        SeasonalDesignConfigs.GetValueOrDefault(TrailConfig.GetCurrentTrailTypeString()) ?? base.GetCurrentDesignConfig();

    public string? GetCurrentSeasonLabel() => Seasons.KeyIn(SeasonalLabels) is { } season ? SeasonalLabels[season] : null;
}

/// <summary>
/// The landscape of a trail. The palette parameter names this trail's layer in pictures that all trails share. The scenery parameter has
/// six pictures, from the tallest to the smallest.
/// </summary>
public sealed class LevelDesignConfigTrailBase(string palette, params string[] scenery) : DesignConfig
{
    private const string EnvironmentAssetsFolder = "trail/scenery";

    private static readonly float[] Scales = [1.9f, 1.6f, 1.1f, 1.1f, 1, 1];

    private static readonly (int Piece, float X, float Y)[][] Layouts =
    [
        [(0, 1.3f, 3.95f), (4, -1.85f, 1.3f), (2, -0.75f, 1.75f), (1, 1, -0.9f), (3, -1.8f, -2.5f), (5, -0.7f, -3.6f), (2, -1.75f, -4)],
        [(2, 0.65f, 4), (4, 1.75f, 3.6f), (0, -1.3f, 1.7f), (3, 0.7f, -1), (5, 1.8f, -1.5f), (1, -1.25f, -3.4f)],
        [(1, 1.1f, 4), (5, -0.6f, 1.5f), (3, -1.7f, 1.1f), (2, 0.6f, -1.1f), (4, 1.7f, -0.6f), (0, -1.45f, -3.1f), (2, -0.5f, -3.7f)],
    ];

    public string Palette => palette;
    public string SpriteBackground { get; init; } = "trail/TrailGround";
    public string EndTemple { get; init; } = "trail/TrailTemple";

    /// <summary>The layer that shows this trail's road in the picture of the ground.</summary>
    public string SpriteRoad => $"{palette}Road";

    /// <summary>The layer that shows this trail's wall in the picture of the temple.</summary>
    public string TempleWall => $"{palette}Wall";

    public TrailBaseAssetPlacement[][] BaseDesigns { get; init; } = Array.ConvertAll(Layouts, layout => Array.ConvertAll(layout, at =>
        new TrailBaseAssetPlacement($"{EnvironmentAssetsFolder}/Trail{scenery[at.Piece]}", YUp.World(at.X, at.Y), Scales[at.Piece])));
}

/// <summary>A picture of scenery beside the path, and its place from the middle of its section. Its scale is in world units.</summary>
public sealed record TrailBaseAssetPlacement(string AssetReference, Vector2 AssetPosition, float AssetScale);

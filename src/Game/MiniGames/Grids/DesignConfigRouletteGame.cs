using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.MiniGames;

/// <summary>The look of the party game or the arcade. Positions are from the middle of the screen.</summary>
public sealed class DesignConfigRouletteGame : SeasonalDesignConfig<DesignConfigRouletteGame>
{
    public string Background = "", BackgroundLayers = "base", Banner = "";

    /// <summary>The layers of the cells' pictures, one for each row of the grid. Rows beyond the last layer use that last one.</summary>
    public string[] CellImages = [], CellGlows = ["glow"], CellBlues = ["blue"], CellGrays = ["gray"];

    /// <summary>Positions and sizes of the grid's cells and of their lights, one for each cell.</summary>
    public Vector2[] CellPositions = [], CellSizes = [], CellGlowSizes = [], CellGraySizes = [];

    public Vector2 RewardSize, BannerPosition, BannerSize, TitlePosition, TitleSize, TimerPosition, CloseButtonPosition;
    public float TitleWarpAmount;
    public TextStyle TitleFontMaterial = Title.Golden;

    /// <summary>The animated figure beside the grid: the cook of the party game or the arcade machine.</summary>
    public SkeletalData SkeletalData { get; set; } = new();

    public bool HasBanner => Banner != "";
    public bool IsTitleHasWarp => TitleWarpAmount != 0;

    public DesignConfigRouletteGame AsParty()
    {
        Background = "bundles/BarbecueParty/PartyGarden";
        Banner = "bundles/BarbecueParty/PartyBanner";
        CellImages = ["grill"];
        SkeletalData = new() { Address = "bundles/BarbecueParty/PartyCook", StartingAnimationName = "Loop" };
        BannerPosition = new(0, -478);
        BannerSize = new(600, 150);
        TitlePosition = new(0, -484);
        TitleSize = new(410, 76);
        TitleWarpAmount = 14;
        TimerPosition = new(-186, -372);
        CloseButtonPosition = new(268, -396);
        return WithCells(columns: 3, middle: new(0, 200), pitch: new(166, 144), size: new(158, 136));
    }

    public DesignConfigRouletteGame AsArcade()
    {
        (Background, CellImages) = ("bundles/VivediDodovu/ArcadeCabinet", ["row4", "row3", "row2", "row1"]);
        SkeletalData = new() { Address = "bundles/VivediDodovu/ArcadeMachine", StartingAnimationName = "Arm-Idle" };
        TitlePosition = new(0, -452);
        TitleSize = new(330, 90);
        CloseButtonPosition = new(262, -496);
        TitleFontMaterial = TextStyle.Outlined(SkiaSharp.SKColors.White, PaletteColors.BlueLight, PaletteColors.NightLight);
        return WithCells(columns: 4, middle: new(0, 24), pitch: new(120), size: new(114));
    }

    public void AddWinter(DesignConfigRouletteGame variant)
    {
        variant.BackgroundLayers = "base winter";
        SeasonalDesignConfigs["Winter"] = variant;
    }

    private DesignConfigRouletteGame WithCells(int columns, Vector2 middle, Vector2 pitch, Vector2 size)
    {
        var first = middle - pitch * (columns - 1) / 2;
        CellPositions = [.. Enumerable.Range(0, columns * columns).Select(i => first + pitch * new Vector2(i % columns, i / columns))];
        CellSizes = CellGraySizes = [.. CellPositions.Select(_ => size)];
        CellGlowSizes = [.. CellPositions.Select(_ => size * 1.2f)];
        RewardSize = new(size.Y * 1.02f);
        return this;
    }
}

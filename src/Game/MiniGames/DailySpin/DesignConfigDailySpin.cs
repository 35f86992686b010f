using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.MiniGames;

/// <summary>The pictures and positions of the fairground with the daily wheel.</summary>
public sealed class DesignConfigDailySpin : SeasonalDesignConfig<DesignConfigDailySpin>
{
    public string DailySpin_Background_Back { get; init; } = "dailyspin/FairSky";
    public string DailySpin_Background_Front { get; init; } = "dailyspin/FairStage";
    public string DailySpin_BonusPlatform { get; init; } = "dailyspin/FairRibbon";
    public string DailySpin_WheelFrame_Basic { get; init; } = "dailyspin/FairFrame";
    public string DailySpin_WheelFrame_Gold { get; init; } = "dailyspin/FairFrameGold";
    public string DailySpin_Wheel_Basic { get; init; } = "dailyspin/FairWheel";
    public string DailySpin_Wheel_Gold { get; init; } = "dailyspin/FairWheelGold";
    public string DailySpin_WheelBlurred_Basic { get; init; } = "dailyspin/FairBlur";
    public string DailySpin_WheelBlurred_Gold { get; init; } = "dailyspin/FairBlurGold";

    /// <summary>The names of the layers that are shown of the background pictures in this season, separated by spaces.</summary>
    public string ShownLayers { get; init; } = "summer";

    public Vector2 BackgroundBackPosition { get; init; }
    public Vector2 BackgroundFrontPosition { get; init; } = new(0, 490);

    /// <summary>The position of the wheel's frame, from the middle of the wheel.</summary>
    public Vector2 BasicWheelPosition { get; init; }
    public Vector2 GoldWheelPosition { get; init; }
    public Vector2 BonusPlatformPosition { get; init; } = YUp.World(0, -2.4f);

    public Vector2 BonusPlatformTextPosition { get; init; } = new(0, -10);
    public bool IsBonusPlatformTextHasWarp { get; init; } = true;
    public float BonusPlatformTextHasWarpAmount { get; init; } = 12;
    public TextStyle BonusPlatformTextMaterial { get; init; } = Ui.Title.Golden;

    /// <summary>The labels of the downloads that contain a season's pictures. The keys are the seasons.</summary>
    public Dictionary<string, string?> SeasonalLabels { get; } = [];

    public string? GetCurrentSeasonLabel() => Seasons.Choose(SeasonalLabels, null);
}

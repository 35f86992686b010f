using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.MiniGames;

/// <summary>A cell of the grid: a prize on a tile that can light up.</summary>
public sealed class RouletteGameCellObject : SceneObject
{
    public const float DimSeconds = 0.2f;

    /// <summary>How dark a cell is, up to 1, while the light may still stop at it.</summary>
    private const float StillPossible = 0.55f;

    private const int Blinks = 5;
    private static readonly Vector2 RewardStartPosition = new(0, -8);

    private readonly Picture CellImage = Tile(), GlowImage = Tile(), CellBlue = Tile(), CellGray = Tile(), Shade = Tile();
    private readonly Picture TickImage = new() { Name = "Tick", Source = "Check", RelativeSize = new(0.6f), IsActive = false };

    public RouletteGameCellObject()
    {
        CellImage.RelativeSize = CellBlue.RelativeSize = Shade.RelativeSize = Vector2.One;
        GlowImage.Alpha = Shade.Alpha = 0;
        Children.Add(CellImage, CellBlue, GlowImage, UIRewardBackground, Shade, CellGray, TickImage);
    }

    /// <summary>The prize that this cell of the grid shows.</summary>
    public RewardData Prize { get; private set; } = new();

    public UIRewardBackground UIRewardBackground { get; } = new() { Position = RewardStartPosition, ShouldEnableHalo = false };

    public void SetCellDesign(string image, string blue, string glow, string gray)
    {
        CellImage.ShownLayers = image;
        CellBlue.ShownLayers = blue;
        GlowImage.ShownLayers = glow;
        CellGray.ShownLayers = Shade.ShownLayers = gray;
    }

    public void SetGlowSize(Vector2 size) => GlowImage.Size = size;

    public void SetGraySize(Vector2 size) => CellGray.Size = size;

    public void SetRewardSize(Vector2 size) => UIRewardBackground.Size = size;

    public void SetUIRewardBackgroundInfoButtonProperties(bool isVisible, bool isClickable) =>
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible, isClickable);

    public void SetRowData(RouletteGameConfig.Item item)
    {
        Prize = item.Reward;
        UIRewardBackground.SetRewards(item.Reward);
        UIRewardBackground.SetRewardGridCellSizesAutomatically();
        TickImage.IsActive = CellGray.IsActive = !item.IsAvailable;
        CellBlue.Alpha = 0;
    }

    public void GlowUnglowCell(float timeScale)
    {
        GlowImage.KillTweens();
        GlowImage.NewSequence().Append(GlowImage.FadeTo(1, 0.2f)).Append(GlowImage.FadeTo(0, 0.4f)).TimeScale = timeScale;
    }

    public void AwaitLight() => Shade.FadeTo(StillPossible, DimSeconds);

    public void SwitchOff() => Shade.FadeTo(1, DimSeconds);

    public void SwitchOn() => Shade.FadeTo(0, DimSeconds);

    /// <summary>Shows the cell bright while the running light is on it, and dark from then on.</summary>
    public void Spotlight()
    {
        Shade.KillTweens();
        Shade.Alpha = 0;
        Shade.FadeTo(1, DimSeconds).Delay(DimSeconds);
        this.Bump(0.1f);
    }

    /// <summary>Shows that the cell has won: it is bright and larger for a moment, and then a tick covers its prize.</summary>
    public void PlaySelectedCellAnimation(float timeScale)
    {
        Shade.KillTweens();
        this.CompleteTweens();
        (Layer, Shade.Alpha) = (Layers.Popups + 1, 0);
        this.NewSequence().Append(this.ScaleTo(1.35f, 0.25f).Ease(Ease.OutBack)).Insert(0.95, this.ScaleTo(1, 0.1f).Ease(Ease.InQuad))
            .AppendCall(() => Layer = 0).TimeScale = timeScale;
        GlowImage.KillTweens();
        var blinking = GlowImage.NewSequence();
        for (int i = 0; i < Blinks; i++) blinking.Append(GlowImage.FadeTo(1, 0.1f)).Append(GlowImage.FadeTo(0, 0.1f));
        blinking
            .Call(1, () => (TickImage.IsActive, TickImage.Scale) = (true, Vector2.Zero))
            .Insert(1, TickImage.ScaleTo(1, 0.3f).Ease(Ease.OutBack))
            .Insert(1, CellBlue.FadeTo(1, 0.1f))
            .TimeScale = timeScale;
    }

    public void PlayCellPopAnimation(float timeScale) => this.ScaleTo(0, 0.5f).Ease(Ease.InBack).TimeScale = timeScale;

    /// <summary>Shows the cell again with its prize, even if the prize has flown away.</summary>
    public void PlayCellAppearAnimation(float timeScale)
    {
        (UIRewardBackground.Layer, UIRewardBackground.Position, UIRewardBackground.IsActive) = (0, RewardStartPosition, true);
        this.ScaleTo(1, 0.5f).Ease(Ease.OutBack).TimeScale = timeScale;
    }

    private static Picture Tile() => new() { Source = "grids/GridCell", Fit = PictureFit.Stretch };
}

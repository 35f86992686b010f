using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Rewards;

namespace Bistro.Game.MiniGames;

/// <summary>One prize of a grid, on a tile that lights up.</summary>
public sealed class RouletteGameCellObject : SceneObject
{
    private const int Blinks = 5;
    private static readonly Vector2 RewardStartPosition = new(0, -8);

    private readonly Picture CellImage = Tile(), GlowImage = Tile(), CellBlue = Tile(), CellGray = Tile();
    private readonly Picture TickImage = new() { Name = "Tick", Source = "Check", RelativeSize = new(0.6f), IsActive = false };

    public RouletteGameCellObject()
    {
        (CellImage.RelativeSize, CellBlue.RelativeSize, GlowImage.Alpha) = (Vector2.One, Vector2.One, 0);
        Children.Add(CellImage, CellBlue, GlowImage, UIRewardBackground, CellGray, TickImage);
    }

    public UIRewardBackground UIRewardBackground { get; } = new() { Position = RewardStartPosition, ShouldEnableHalo = false };

    public void SetCellDesign(string image, string blue, string glow, string gray) =>
        (CellImage.ShownLayers, CellBlue.ShownLayers, GlowImage.ShownLayers, CellGray.ShownLayers) = (image, blue, glow, gray);

    public void SetGlowSize(Vector2 size) => GlowImage.Size = size;

    public void SetGraySize(Vector2 size) => CellGray.Size = size;

    public void SetRewardSize(Vector2 size) => UIRewardBackground.Size = size;

    public void SetUIRewardBackgroundInfoButtonProperties(bool isVisible, bool isClickable) =>
        UIRewardBackground.ToggleInfoButtonVisibilityAndClickability(isVisible, isClickable);

    public void SetRowData(RouletteGameConfig.Item item)
    {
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

    public void PlaySelectedCellAnimation(float timeScale)
    {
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

    /// <summary>Also fetches the prize back that has flown away.</summary>
    public void PlayCellAppearAnimation(float timeScale)
    {
        (UIRewardBackground.Layer, UIRewardBackground.Position, UIRewardBackground.IsActive) = (0, RewardStartPosition, true);
        this.ScaleTo(1, 0.5f).Ease(Ease.OutBack).TimeScale = timeScale;
    }

    private static Picture Tile() => new() { Source = "grids/GridCell", Fit = PictureFit.Stretch };
}

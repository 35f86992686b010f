using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>Shows the restaurant's name, and below it how many of its stars are built.</summary>
public sealed class MetaProgressBarController : Component
{
    private const float ScaleSeconds = 0.3f, FillSeconds = 0.25f;

    public KitchenConfig KitchenConfig = null!;
    public IntVariable PlayerLevel = null!, PlayerStarLevelSpecific = null!;
    public IntListVariable ArenaCompletedRestaurants = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LocalizationManager LocalizationManager = null!;

    private readonly NamePlate kitchenName = new("KitchenName") { Position = new(0, -34) };

    private readonly ProgressBar fillBar = new()
    {
        Name = "StarBar", Color = ButtonColor.Gold, Size = new(320, 40), Position = new(14, 28),
    };

    private int maxStarCount = 20, shownStars;

    /// <summary>The star beside the bar. When the player builds something, a star flies there.</summary>
    public Picture Icon { get; } = new() { Source = "Star", Size = new(68, 68), Position = new(-150, 26) };

    public void SetProgressBar()
    {
        bool isOnArena = FeatureUnlockController.IsOnArena();
        // On the arena, this is the restaurant's number within the season. It stays the same once the restaurant is completed.
        int number = isOnArena ? ArenaCompletedRestaurants.Value.Count(level => level != PlayerLevel.Value) + 1 : PlayerLevel.Value;
        string name = isOnArena
            ? LocalizationManager.MapMetaArenaTitle() : LocalizationManager.MapLevelName(Math.Max(1, PlayerLevel.Value));
        kitchenName.Value = $"{number}. {name}";
        Icon.Source = isOnArena ? "Rewards_crown" : "Star";
        fillBar.KillTweens();
        fillBar.Value = ShowStars(PlayerStarLevelSpecific.Value);
    }

    /// <summary>Adds a star to the restaurant's progress bar, because the player has built something.</summary>
    public void IncrementProgressBar()
    {
        float from = fillBar.Value, to = ShowStars(Math.Min(shownStars + 1, maxStarCount));
        fillBar.KillTweens();
        fillBar.Animate(FillSeconds, share => fillBar.Value = float.Lerp(from, to, share));
        Icon.Bump(0.4f);
    }

    public void SetMaxStarCountToKitchenConfigMax() => maxStarCount = MetaData.MetaBuildingCount * KitchenConfig.MaxItemLevel;

    public void SetMaxStarCountForLevel(int maxStars) => maxStarCount = maxStars;

    public void ShowPanel() => ScaleTo(1, Ease.OutBack);

    [Hears("HideMetaUI"), Hears("SceneTransitionToDisplaySide")]
    public void HidePanel() => ScaleTo(0, Ease.InBack);

    public void ShowPanelWithDelay(float delay) => Invoke(ShowPanel, delay);

    public void HidePanelWithDelay(float delay) => Invoke(HidePanel, delay);

    protected override void Layout()
    {
        (Object.Anchor, Object.Position) = (Place.Top, new Vector2(0, 172));
        Object.Children.Add(kitchenName, fillBar, Icon);
    }

    private void ScaleTo(float scale, Easing easing)
    {
        Object.KillTweens();
        Object.ScaleTo(scale, ScaleSeconds).Ease(easing);
    }

    /// <summary>Shows how many stars the restaurant has. Returns their share of all stars, from 0 to 1.</summary>
    private float ShowStars(int stars)
    {
        shownStars = stars;
        fillBar.Text = $"{stars}/{maxStarCount}";
        return (float)stars / maxStarCount;
    }
}

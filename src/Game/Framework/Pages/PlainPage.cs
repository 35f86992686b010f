/*
 * Builds a simple opaque page with a background and one large picture. For the restaurant, Layout
 * also adds a title and a star bar, which Refresh fills from the player's level and stars when
 * ResponsePlayerState is heard.
 */
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Framework;

/// Fills a page for which no feature has brought a screen.
public sealed class PlainPage : Component
{
    private const int StarsOfARestaurant = 20;

    public LocalizationManager LocalizationManager = null!;
    public IntVariable PlayerLevel = null!, PlayerStarLevelSpecific = null!;

    private readonly Title title = new() { Size = new(440, 70), FontSize = 50, Anchor = Place.Top, Position = new(0, 140) };
    private readonly ProgressBar stars = new() { Color = ButtonColor.Gold, Anchor = Place.Top, Position = new(0, 204) };

    public required GamePage Page { get; init; }

    [Hears("ResponsePlayerState")]
    public void Refresh()
    {
        if (Page != GamePage.Restaurant) return;
        // A level below 1, such as 0, is shown with the name of level 1.
        title.Value = LocalizationManager.MapLevelName(Math.Max(1, PlayerLevel.Value));
        // The cast keeps the fraction: 5 stars give 0.25, where whole-number division would give 0
        // for anything below 20.
        stars.Value = (float)PlayerStarLevelSpecific.Value / StarsOfARestaurant;
        stars.Text = $"{PlayerStarLevelSpecific.Value}/{StarsOfARestaurant}";
    }

    protected override void Layout()
    {
        (Object.Size, Object.IsOpaque) = (GameHost.CanvasSize, true);
        string picture = Page == GamePage.Restaurant ? "frame/IconRestaurant" : "frame/IconChefs";
        Object.Children.Add(new RayBackground(), new Picture { Source = picture, Size = new(400, 400), Position = new(0, -90) });
        if (Page == GamePage.Restaurant) Object.Children.Add(title, stars);
    }
}

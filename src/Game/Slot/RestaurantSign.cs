using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>Shows the restaurant's name on the board above the reels, while the board has nothing else to say.</summary>
public sealed class RestaurantSign : Component
{
    /// <summary>Seconds until the restaurant's name comes back during a spin. Most spins are shorter, so it isn't shown then.</summary>
    private const float WaitWhileSpinning = 4;

    /// <summary>Seconds until the restaurant's name comes back after a spin, while the last result disappears.</summary>
    private const float WaitForWord = 0.25f;

    public LocalizationManager LocalizationManager = null!;
    public BoolVariable IsSlotSpinning = null!;
    public IntVariable PlayerLevel = null!;

    private readonly Text restaurantName = new()
    {
        Name = "RestaurantName", RelativeSize = Vector2.One, Size = new(-8, 4), FontSize = 28, MaxLines = 2,
        Style = TextStyle.Outlined(SKColors.White, new(0xFFFFD9A0), PaletteColors.NightDark),
    };

    [Hears("ResponsePlayerState")]
    public void UpdateName() => restaurantName.Value = PlayerLevel.Value > 0 ? LocalizationManager.MapLevelName(PlayerLevel.Value) : "";

    public void Show() => FadeTo(1, 0.25f).Delay(IsSlotSpinning.Value ? WaitWhileSpinning : WaitForWord);

    /// <summary>Hides the restaurant's name quickly, because the result of a spin takes its place.</summary>
    public void Hide() => FadeTo(0, 0.08f);

    protected override void Start() => UpdateName();

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        Object.Children.Add(restaurantName);
    }

    private Tween FadeTo(float alpha, float seconds)
    {
        Object.KillTweens();
        return Object.FadeTo(alpha, seconds);
    }
}

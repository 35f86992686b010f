using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

/// <summary>The restaurant's name on the board above the reels, while nothing else is written there.</summary>
public sealed class RestaurantSign : Component
{
    /// <summary>Longer than a spin: the name doesn't come and go between two outcomes.</summary>
    private const float WaitWhileSpinning = 4;

    /// <summary>The last word on the board shrinks away first.</summary>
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

    /// <summary>News comes at once.</summary>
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

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// <summary>Greets the player with the name of the coin slot's theme and its best symbols, until he presses "start".</summary>
public sealed class CoinSlotSplashAnimationController : Component
{
    private const float PopSeconds = 0.5f, StaySeconds = 1;
    private const byte Darkness = 180;

    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public DesignConfigCoinSlot DesignConfigCoinSlot = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip MiniGameSplashSFX = null!;

    private readonly Backdrop Background = new() { IsActive = false };
    private readonly SceneObject SplashScreen = new() { Position = new(0, -120) };
    private readonly PushButton StartButton = new() { Name = "CoinSlotStart", Position = new(0, 250), Size = new(360, 112) };
    private readonly Title title = new() { Position = new(0, 190), Size = new(590, 110), FontSize = 80, Arch = 16 };
    private readonly Picture left = new() { Position = new(-190, 20), Size = new(190), Rotation = -14 };
    private readonly Picture right = new() { Position = new(190, 20), Size = new(190), Rotation = 14 };
    private readonly Picture hero = new() { Position = new(0, -40), Size = new(330) };
    private bool isStartButtonClicked;

    /// <summary>Called when the greeting of the coin slot has disappeared.</summary>
    public Action? Hidden { get; set; }

    public void ShowSplashScreenWithDelay(float delay)
    {
        LockStateController.Lock(this, LockTypes.Animation);
        Invoke(ShowSplashScreen, delay);
    }

    public void ShowSplashScreen()
    {
        var design = DesignConfigCoinSlot.GetCurrentDesignConfig();
        title.Value = LocalizationManager.CoinSlotTitle(design.StringLocalizationEntryPopupTitle);
        left.Source = design.ReelIcon[2];
        right.Source = design.ReelIcon[3];
        hero.Source = design.ReelIcon[4];
        isStartButtonClicked = false;
        Background.IsActive = true;
        StartButton.IsActive = true;
        (Background.IsTouchable, Background.Dimming) = (true, Darkness);
        SplashScreen.Scale = StartButton.Scale = Vector2.Zero;
        SplashScreen.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
        StartButton.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);
        AudioSourceHolder.PlaySFX(MiniGameSplashSFX);
    }

    public void OnButtonClickedStart()
    {
        if (isStartButtonClicked) return;
        isStartButtonClicked = true;
        LockStateController.Unlock(this);
        // The machine can be used at once, while the theme's name still disappears.
        Background.IsTouchable = false;
        Background.DimTo(0, PopSeconds);
        hero.Bump();
        StartButton.ScaleTo(0, PopSeconds).Ease(Ease.InBack).OnComplete(() => StartButton.IsActive = false);
        SplashScreen.ScaleTo(0, PopSeconds).Delay(StaySeconds).Ease(Ease.InBack).OnComplete(() =>
        {
            Background.IsActive = false;
            Hidden?.Invoke();
        });
    }

    protected override void Layout()
    {
        // The greeting also covers the top bar, which doesn't answer before "start".
        (Object.RelativeSize, Object.Layer) = (Vector2.One, Layers.Banners);
        (StartButton.Text, StartButton.Clicked) = (LocalizationManager.SplashStart(), OnButtonClickedStart);
        SplashScreen.Children.Add(new Picture { Source = "Glow", Size = new(700), Tint = PaletteColors.Gold }, left, right, hero, title);
        Background.Children.Add(SplashScreen, StartButton);
        Object.Children.Add(Background);
    }
}

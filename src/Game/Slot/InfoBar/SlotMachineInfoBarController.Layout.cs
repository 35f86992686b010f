using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Slot;

public sealed partial class SlotMachineInfoBarController
{
    private readonly ProgressBar fillBar = new()
    {
        Name = "EnergyBar", Size = new(316, 40), Anchor = Place.Top, Pivot = Place.Top, Position = new(12, 14), Color = ButtonColor.Green,
    };
    private readonly Picture energyIcon = new() { Name = "EnergyIcon", Source = "Energy", Size = new(62), Anchor = Place.Left };
    private readonly Text textSpinRemainingTime = new()
    {
        Name = "RefillTime", FontSize = 22, MaxLines = 1, Size = new(370, 28), Anchor = Place.Top, Position = new(0, 77),
        Style = TextStyle.Outlined(SKColors.White, PaletteColors.Cream, PaletteColors.NightLight),
    };

    /// Stands below the bar, between its legs.
    private readonly PushButton betButton = new()
    {
        Name = "BetButton", Anchor = Place.Top, Position = new(0, 163), Size = new(140, 68), ClickSound = "",
    };
    private readonly Picture lockObject = new()
    {
        Name = "BetLock", Source = "Lock", Size = new(48), Anchor = Place.TopRight, Position = new(-12, 8),
    };
    private readonly Text betMultiplierUnlockedText = new()
    {
        Name = "MaxBet", RelativeSize = Vector2.One, Size = new(-40, -6), FontSize = 30, MaxLines = 1, Style = ButtonColor.Purple.TextStyle,
    };
    private readonly Panel betMultiplierUnlockedPanel = new()
    {
        Color = ButtonColor.Purple, Size = new(290, 54), Radius = 24, EdgeDepth = 6, Position = new(0, -86), IsActive = false,
    };

    protected override void Layout()
    {
        Object.Size = new(402, 112);
        fillBar.Children.Add(energyIcon);
        Object.Children.Add(
            new Picture { Source = "EnergyStand", Size = new(402, 100), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 98) },
            new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Radius = 28, EdgeDepth = 8 },
            fillBar, textSpinRemainingTime, betMultiplierUnlockedPanel, betButton);
        betMultiplierUnlockedPanel.Children.Add(betMultiplierUnlockedText);
        betButton.Clicked = OnButtonClickBetMultiplier;
        betButton.Children.Add(lockObject);
        EnergyTarget.ObjectHeld = energyIcon;
    }

    private void ShowBet()
    {
        bool isLocked = !FeatureUnlockController.IsBetMultiplierEnabled();
        lockObject.IsActive = isLocked;
        betButton.Color = isLocked ? ButtonColor.Grey : IsMax ? ButtonColor.Purple : ButtonColor.Gold;
        betButton.Text = $"X{BetMultiplier.Value}";
    }

    private void ShakeLock()
    {
        lockObject.CompleteTweens();
        lockObject.PunchRotation(25, 0.5f, swings: 5);
        lockObject.ScaleTo(1.3f, 0.25f).Ease(Ease.OutSine).Loop(2, LoopKind.Yoyo);
    }

    private void AnnounceMaxBet(int bet)
    {
        betMultiplierUnlockedText.Value = LocalizationManager.GameSlotMaxBetX($"{bet}");
        betMultiplierUnlockedPanel.IsActive = true;
        betMultiplierUnlockedPanel.Scale = Vector2.Zero;
        NewSequence()
            .Insert(0, betMultiplierUnlockedPanel.ScaleTo(1, 0.5f).Ease(Ease.OutBack))
            .Insert(2.3f, betMultiplierUnlockedPanel.ScaleTo(0, 0.5f).Ease(Ease.InBack))
            .AppendCall(() => betMultiplierUnlockedPanel.IsActive = false);
    }
}

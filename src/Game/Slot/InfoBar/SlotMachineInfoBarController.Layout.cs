using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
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

    /// <summary>The button with the bet multiplier, below the energy bar.</summary>
    private readonly PushButton betButton = new()
    {
        Name = "BetButton", Anchor = Place.Top, Position = new(0, 163), Size = new(156, 68), ClickSound = "",
    };
    private readonly Picture lockObject = new()
    {
        Name = "BetLock", Source = "Lock", Size = new(48), Anchor = Place.TopRight, Position = new(2, 2),
    };
    private readonly Text betMultiplierUnlockedText = new()
    {
        Name = "MaxBet", RelativeSize = Vector2.One, Size = new(-40, -6), FontSize = 30, MaxLines = 1, Style = ButtonColor.Purple.TextStyle,
    };
    private readonly Panel betMultiplierUnlockedPanel = new()
    {
        Color = ButtonColor.Purple, Size = new(290, 54), Radius = 24, EdgeDepth = 6, IsActive = false, Layer = Layers.OverPages,
    };
    private readonly Picture betBlastObject = new()
    {
        Source = "Rewards_bet_blast", Size = new(54), Anchor = Place.TopLeft, IsActive = false,
    };

    private readonly Text unlocksText = new()
    {
        FontSize = 30, MaxLines = 1, Size = new(400, 44), Style = PanelColor.Night.TextStyle, IsActive = false, Layer = Layers.OverPages,
    };

    /// <summary>The panel that says what the bet multiplies. It covers a live event's progress bar, which has the same place.</summary>
    private readonly Panel allWinsBase = new()
    {
        Name = "AllWins", Color = ButtonColor.Purple, Size = new(290, 48), Radius = 22, EdgeDepth = 5, Position = YUp.World(0, 0.75f),
        IsActive = false, Layer = Layers.OverPages,
    };
    private readonly Title allWins = new() { FontSize = 30, RelativeSize = Vector2.One, Size = new(-20, 0), Position = new(0, -2) };
    private readonly SceneObject slotBarBaseHolder = new() { RelativeSize = Vector2.One };

    protected override void Layout()
    {
        Object.Size = new(402, 112);
        fillBar.Children.Add(energyIcon);
        Object.Children.Add(slotBarBaseHolder);
        slotBarBaseHolder.Children.Add(
            new Picture { Source = "EnergyStand", Size = new(402, 100), Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 98) },
            new Panel { Color = PanelColor.Plum, RelativeSize = Vector2.One, Radius = 28, EdgeDepth = 8 },
            fillBar, textSpinRemainingTime, betMultiplierUnlockedPanel, betButton, unlocksText, allWinsBase);
        allWinsBase.Children.Add(allWins);
        betMultiplierUnlockedPanel.Children.Add(betMultiplierUnlockedText);
        betButton.Clicked = OnButtonClickBetMultiplier;
        betButton.Children.Add(lockObject, betBlastObject);
        (EnergyTarget.ObjectHeld, ExtraEnergyTarget.ObjectHeld) = (energyIcon, textSpinRemainingTime);
    }

    private void ShowBet()
    {
        bool isLocked = !FeatureUnlockController.IsBetMultiplierEnabled();
        lockObject.IsActive = isLocked;
        betButton.Color = isLocked ? ButtonColor.Grey : IsMax ? ButtonColor.Purple : ButtonColor.Gold;
        betBlastObject.IsActive = BoosterConfigBetBlast.IsAvailable;
        betButton.Text = isLocked ? LocalizationManager.GameSlotBetX("1")
            : betBlastObject.IsActive ? $"X{BetMultiplier.Value}<sprite name=\"Rewards_energy\">"
            : $"X{BetMultiplier.Value}";
    }

    private void AnnounceMaxBet(int bet)
    {
        var panel = betMultiplierUnlockedPanel;
        betMultiplierUnlockedText.Value = LocalizationManager.GameSlotMaxBetX($"{bet}");
        panel.KillTweens();
        (panel.IsActive, panel.Scale, panel.Position) = (true, Vector2.Zero, YUp.World(0, 0.75f));
        panel.ScaleTo(1, 0.5f).Ease(Ease.OutBack);
        panel.MoveTo(YUp.World(0, 0.8f), 2);
        panel.ScaleTo(0, 0.5f).Delay(2.3f).Ease(Ease.InBack).OnComplete(() => panel.IsActive = false);
    }

    /// <summary>Shows for a moment from which level on the player can raise his bet.</summary>
    public void PlayBetUnlocksAnimation()
    {
        if (unlocksText.IsActive) return;
        unlocksText.Value = LocalizationManager.GeneralUnlocksAtLevel($"{FeatureUnlockController.BetMultiplierMinLevel}");
        (unlocksText.IsActive, unlocksText.Alpha, unlocksText.Scale, unlocksText.Position) = (true, 1, Vector2.Zero, YUp.World(0, 0.5f));
        unlocksText.ScaleTo(1, 0.5f).Ease(Ease.OutQuad);
        unlocksText.MoveTo(YUp.World(0, 0.75f), 2).Ease(Ease.OutQuad);
        unlocksText.FadeTo(0, 1.5f).Delay(1).OnComplete(() => unlocksText.IsActive = false);
    }

    private void SetAllWinsText() => allWins.Value = LocalizationManager.GameSlotAllWinsX($"{BetMultiplier.Value}");

    private void PlayScaleAllWinsAnimation()
    {
        if (allWinsBase.IsActive) return;
        SetAllWinsText();
        (allWinsBase.IsActive, allWinsBase.Alpha, allWinsBase.Scale) = (true, 0, Vector2.One);
        // The numbers of the event's progress bar shine through this panel, so it appears and disappears quickly.
        allWinsBase.FadeTo(1, 0.2f).Ease(Ease.OutQuart);
        allWinsBase.ScaleTo(1.5f, 1).Ease(Ease.OutQuad);
        allWinsBase.ScaleTo(0.5f, 0.29f).Delay(1).Ease(Ease.InQuart);
        allWinsBase.FadeTo(0, 0.3f).Delay(1).Ease(Ease.InQuart).OnComplete(() => allWinsBase.IsActive = false);
    }
}

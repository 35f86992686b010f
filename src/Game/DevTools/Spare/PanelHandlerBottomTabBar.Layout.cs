using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.DevTools;

public sealed partial class PanelHandlerBottomTabBar
{
    private const float Height = 120, TabWidth = 100, SelectedTabWidth = 160, TabStep = 115;

    private static readonly SKColor ColorNormal = SKColors.White, ColorPressed = PaletteColors.GoldLight;

    public LocalizationManager LocalizationManager = null!;

    private readonly SceneObject panelBottomBarBase = new() { RelativeSize = Vector2.One };
    private readonly Panel hoverPanelToMove = new()
    {
        Name = "Highlight", Color = PanelColor.Plum, Size = new(SelectedTabWidth, Height + 20), Radius = 26,
    };
    private Tab[] tabs = [];

    /// <summary>The picture and the word of each tab.</summary>
    public required (string Icon, string Text)[] Tabs { get; init; }

    protected override void Layout()
    {
        (Object.Size, Object.Anchor, Object.Pivot) = (new Vector2(GameHost.CanvasSize.X, Height), Place.Bottom, Place.Bottom);
        string unlocks = LocalizationManager.GeneralUnlocksAtLevel("2");
        tabs = [.. Tabs.Select((tab, i) => new Tab(tab.Icon, tab.Text, i < BasePageIndex ? unlocks : null)
        {
            Name = $"Tab{i}", Clicked = () => OnClickButtonIndex(i),
        })];
        var row = new Row { RelativeSize = Vector2.One, Spacing = TabStep - TabWidth };
        row.Children.Add(tabs);
        tabs[MetaPageIndex].Icon.Children.Add(new UINotificationDisplayer { Object = { RelativeSize = Vector2.One } });
        var plate = new Panel { Color = PanelColor.Night, RelativeSize = Vector2.One, Size = new(60, 20), Position = new(0, 10) };
        panelBottomBarBase.Children.Add(plate, hoverPanelToMove, row);
        Object.Children.Add(panelBottomBarBase);
    }

    protected override void Start() => ChangeScreenToMainForGameStart();

    private sealed class Tab : Button
    {
        private readonly Text label = new() { Size = new(140, 34), Position = new(0, 32), FontSize = 26, MaxLines = 1 };
        private readonly Picture padlock = new() { Source = "Lock", Size = new(40, 40), Position = new(26, 32) };
        private readonly SpeechBubble unlockPopup = new() { Anchor = Place.Top, Tail = new(0.13f, 1), FontSize = 24, IsActive = false };
        private Sequence? locked;

        public Tab(string icon, string text, string? unlocks)
        {
            Size = new Vector2(TabWidth, Height);
            Icon.Source = icon;
            label.Value = text;
            label.Style = PanelColor.Plum.TextStyle;
            padlock.IsActive = unlocks != null;
            unlockPopup.Text = unlocks ?? "";
            unlockPopup.Scale = Vector2.Zero;
            Children.Add(Icon, label, padlock, unlockPopup);
        }

        public Picture Icon { get; } = new() { Size = new(76, 76) };

        public void Select(bool isSelected, Sequence change, float seconds, float iconSeconds)
        {
            label.IsActive = isSelected;
            change.Insert(0, this.ResizeTo(new(isSelected ? SelectedTabWidth : TabWidth, Height), seconds))
                .Insert(0, Icon.MoveTo(YUp.Canvas(0, isSelected ? 30 : -10), iconSeconds))
                .Insert(0, Icon.ScaleTo(isSelected ? 1.2f : 1.1f, iconSeconds));
        }

        public void PlayLocked()
        {
            if (locked is { IsEnded: false }) return;
            unlockPopup.IsActive = true;
            locked = this.NewSequence()
                .Insert(0, unlockPopup.ScaleTo(1, 0.3f).Ease(Ease.OutBack))
                .Call(0.3, () => padlock.ShakeLock())
                .Insert(2, unlockPopup.ScaleTo(0, 0.3f).Ease(Ease.InBack))
                .AppendCall(() => unlockPopup.IsActive = false);
        }
    }
}

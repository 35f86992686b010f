using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>A sheet over a popup: three lines with a picture each, and room for a button below.</summary>
public sealed class SubPopup : SceneObject
{
    private const float Seconds = 0.2f;

    private readonly Backdrop backdrop = new();
    private readonly PopupFrame frame = new() { IsTouchable = true };

    public SubPopup(string title, (string Picture, string Words)[] lines, SceneObject? button = null)
    {
        (RelativeSize, IsActive, backdrop.Clicked) = (Vector2.One, false, Hide);
        (frame.Title, frame.Closed, frame.Size) = (title, Hide, new(520, 90 + lines.Length * 130 + (button == null ? 0 : 120)));
        foreach (var (i, (picture, words)) in lines.Index())
        {
            float y = 100 + i * 130;
            frame.Content.Children.Add(
                new Picture { Source = picture, Anchor = Place.Top, Position = new(-180, y), Size = new(110) },
                new Text
                {
                    Value = words,
                    Anchor = Place.Top,
                    Position = new(62, y),
                    Size = new(340, 116),
                    FontSize = 28,
                    Align = Place.Left,
                    Style = AchievementRowObject.Ink,
                });
        }
        if (button != null)
        {
            (button.Anchor, button.Position) = (Place.Bottom, new(0, -96));
            frame.Content.Children.Add(button);
        }
        Children.Add(backdrop, frame);
    }

    public void Show()
    {
        frame.KillTweens();
        (IsActive, frame.Scale, backdrop.Dimming) = (true, default, 0);
        BringToFront();
        backdrop.DimTo(128, Seconds);
        frame.ScaleTo(1, Seconds).Delay(0.1f).Ease(Ease.OutCirc);
    }

    public void Hide()
    {
        if (!IsActive) return;
        frame.KillTweens();
        backdrop.DimTo(0, Seconds);
        frame.ScaleTo(0, Seconds).Ease(Ease.InCirc).OnComplete(() => IsActive = false);
    }
}

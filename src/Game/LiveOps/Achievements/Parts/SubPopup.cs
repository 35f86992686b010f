/*
 * Builds a framed popup over a dimmed backdrop that stays hidden until Show is called. Show and
 * Hide animate the frame's scale and the backdrop together, and a tap on the backdrop or the
 * frame's close button leads to Hide. IsActive stays true until the closing animation has ended.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.LiveOps;

/// <summary>A small popup that opens over another one and hides it almost completely.</summary>
public sealed class SubPopup : SceneObject
{
    private const float Seconds = 0.2f;
    private const byte Dimming = 245;

    private readonly Backdrop backdrop = new();
    private readonly PopupFrame frame = new() { IsTouchable = true };

    public SubPopup(string title, float height, params SceneObject[] content)
    {
        (RelativeSize, IsActive, backdrop.Clicked) = (Vector2.One, false, Hide);
        (frame.Title, frame.Closed, frame.Size) = (title, Hide, new(520, height));
        frame.Content.Children.Add(content);
        Children.Add(backdrop, frame);
    }

    /// <summary>Makes a popup with lines of text, each beside its picture.</summary>
    public SubPopup(string title, (string Picture, string Words)[] lines) : this(title, 90 + lines.Length * 130)
    {
        // Line i is centred at 100 + 130 * i. Three lines give centres at 100, 230 and 360 in a
        // frame 480 high.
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
    }

    public void Show()
    {
        // Stops a closing animation that is still running. It would work against the opening one
        // and end by making the popup inactive.
        frame.KillTweens();
        IsActive = true;
        frame.Scale = default;
        backdrop.Dimming = 0;
        BringToFront();
        backdrop.DimTo(Dimming, Seconds);
        frame.ScaleTo(1, Seconds).Delay(0.1f).Ease(Ease.OutCirc);
    }

    public void Hide()
    {
        // Callers may hide a popup that is not open, as the golden pass does after a purchase.
        if (!IsActive) return;
        frame.KillTweens();
        backdrop.DimTo(0, Seconds);
        frame.ScaleTo(0, Seconds).Ease(Ease.InCirc).OnComplete(() => IsActive = false);
    }
}

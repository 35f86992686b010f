using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Ui;

/// <summary>A player's face in its frame.</summary>
public class Avatar : SceneObject
{
    private readonly Panel frame = new() { Color = ButtonColor.Gold, RelativeSize = Vector2.One, HasShadow = false };
    private readonly Mask window = new() { Anchor = Place.Top, Pivot = Place.Top };

    public Avatar()
    {
        window.Children.Add(Face);
        Children.Add(frame, window);
        Size = new Vector2(96, 100);
    }

    public Picture Face { get; } = new() { Source = PlayerPictures.Placeholder, RelativeSize = Vector2.One, Fit = PictureFit.Cover };

    public SurfaceColor FrameColor { get => frame.Color; set => frame.Color = value; }

    /// <summary>Shows the face that the server names like "a:3" or "f:…". Calls "ended" when it is loaded or has failed.</summary>
    public void Show(string? image, Action? ended = null) =>
        Game.Assets.Get<PlayerPictures>().SetSpriteToImage(Face, image, ended);

    protected override void OnResized()
    {
        base.OnResized();
        float rim = Math.Clamp(Size.X * 0.07f, 4, 16);
        (frame.Radius, frame.EdgeDepth) = (Size.X * 0.24f, rim * 0.9f);
        window.Position = new Vector2(0, rim);
        window.Size = Size - new Vector2(2 * rim, 1.7f * rim + frame.EdgeDepth);
        window.Radius = Size.X * 0.24f - rim * 0.6f;
    }
}

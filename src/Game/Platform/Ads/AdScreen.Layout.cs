using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.Platform;

public sealed partial class AdScreen
{
    private const int GarnishCount = 8;

    private static readonly string[] Digits = ["0", "1", "2", "3", "4", "5"];
    private static readonly TextStyle OnSky = PanelColor.Night.TextStyle;

    private readonly Picture ring = new() { Source = "platform/AdRing", FillDirection = FillDirection.Radial, Filled = 0, Size = new(92) };
    private readonly Picture tick = new() { Source = "Check", Size = new(52), IsActive = false };
    private readonly Text secondsLeft = new() { Style = OnSky, FontSize = 40, Size = new(60) };
    private readonly Text label = new()
    {
        Style = OnSky, FontSize = 32, MaxLines = 1, Anchor = Place.Top, Position = new(0, 80), Size = new(380, 50),
    };
    private readonly Title brand = new() { Value = clip.Name, FontSize = 92, Arch = 26, Position = new(0, -410), Size = new(590, 150) };
    private readonly Button hero = new() { Size = new(380), Children = { new Picture { Source = clip.Hero, RelativeSize = Vector2.One } } };
    private readonly SceneObject garnish = new();
    private readonly Text slogan = new() { Style = OnSky, FontSize = 48, Position = new(0, 400), Size = new(560, 170) };
    private readonly CrossButton closeButton = new()
    {
        Name = "CloseAd", Color = ButtonColor.Grey, Anchor = Place.TopRight, Position = new(-66, 80),
    };

    protected override SceneObject CreatePanel()
    {
        (closeButton.Clicked, hero.Clicked) = (HidePanel, Clicked);
        (label.Value, slogan.Value) = (LocalizationManager.AdLabel(), LocalizationManager.AdSlogan(clip.Hero));
        return new Mask
        {
            RelativeSize = Vector2.One,
            Children =
            {
                new Sky(clip), new Picture { Source = "Glow", Size = new(760) }, garnish, hero, brand, slogan, label, closeButton,
                new Panel
                {
                    Color = PanelColor.Night, Radius = 46, EdgeDepth = 2, HasHighlight = false,
                    Anchor = Place.TopLeft, Position = new(70, 80), Size = new(94), Children = { ring, secondsLeft, tick },
                },
                new Text
                {
                    Value = LocalizationManager.ServiceIsLocal(), Style = OnSky, FontSize = 22, MaxLines = 1,
                    Anchor = Place.Bottom, Position = new(0, -50), Size = new(580, 36),
                },
            },
        };
    }

    /// <summary>Plays the ad: the hero appears, then the garnish gathers and circles around it, then name and slogan follow.</summary>
    private void PlayClip()
    {
        PopIn(hero, at: 0.2f);
        PopIn(brand, at: 1.4f);
        PopIn(slogan, at: 2.4f);
        hero.Rotation = -4;
        hero.RotateTo(4, 0.8f).Ease(Ease.InOutSine).Loop(kind: LoopKind.Yoyo);
        garnish.RotateTo(360, 16).Ease(Ease.Linear).Loop();
        for (int i = 0; i < GarnishCount; i++)
        {
            var (sin, cos) = MathF.SinCos(2 * MathF.PI * i / GarnishCount);
            var piece = new Picture { Source = clip.Garnish, Position = 255 * new Vector2(sin, -cos), Size = new(i % 2 == 0 ? 92 : 64) };
            garnish.Children.Add(piece);
            PopIn(piece, at: 0.6f + 0.09f * i);
        }
    }

    private static void PopIn(SceneObject part, float at)
    {
        part.Scale = Vector2.Zero;
        part.ScaleTo(1, 0.45f).Delay(at).Ease(Ease.OutBack);
    }

    private sealed class Sky : Picture
    {
        private readonly AdClip clip;

        public Sky(AdClip clip) => (this.clip, RelativeSize) = (clip, Vector2.One);

        protected override Drawing CreateDrawing() => new SkyDrawing(clip.Sky, clip.Ground);
    }

    private sealed record SkyDrawing(SKColor Top, SKColor Bottom) : Drawing
    {
        public override bool IsSlow => true;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            using var shader = SKShader.CreateLinearGradient(default, new SKPoint(0, size.Height), [Top, Bottom], SKShaderTileMode.Clamp);
            using var sky = new SKPaint { IsDither = true, Shader = shader };
            canvas.DrawRect(SKRect.Create(size), sky);
            canvas.Translate(size.Width / 2, size.Height / 2);
            using var light = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha(28) };
            using var rays = Rays.Shape(14, 11, reach: size.Height);
            canvas.DrawPath(rays, light);
        }
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.Slot;

/// What a win adds that is worth more than usual: light behind the machine, confetti, and a shake. It never holds up the next spin.
public sealed class WinParty : Component
{
    private const int RayCount = 10;
    private const float DegreesASecond = 28;

    public required SceneObject Machine;
    public required SceneObject BehindMachine;

    private readonly SceneObject rays = new() { Name = "WinRays", Position = new(0, -140), IsActive = false, Tint = PaletteColors.GoldLight };
    private readonly Particles leftConfetti = NewConfetti(Place.Left, -62), rightConfetti = NewConfetti(Place.Right, -118);

    public void Play(CoinWin size)
    {
        bool isHuge = size == CoinWin.Huge;
        float seconds = isHuge ? 2.2f : 1.1f;
        Machine.CompleteTweens();
        Machine.PunchPosition(isHuge ? new(7, 5) : new(4, 3), isHuge ? 0.6f : 0.35f, isHuge ? 7 : 4);
        leftConfetti.Emit(isHuge ? 70 : 24);
        rightConfetti.Emit(isHuge ? 70 : 24);

        rays.KillTweens();
        (rays.IsActive, rays.Alpha, rays.Scale) = (true, 0, new(0.5f));
        rays.FadeTo(isHuge ? 0.9f : 0.6f, 0.2f);
        rays.ScaleTo(1, 0.4f).Ease(Ease.OutQuad);
        rays.FadeTo(0, 0.5f).Delay(seconds).OnComplete(() => rays.IsActive = false);
    }

    protected override void Layout()
    {
        Object.RelativeSize = Vector2.One;
        for (int i = 0; i < RayCount; i++)
            rays.Children.Add(new Picture { Source = "Ray", Size = new(230, 920), Pivot = Place.Bottom, Rotation = i * 360f / RayCount });
        BehindMachine.Children.Add(rays);
        Object.Children.Add(leftConfetti, rightConfetti);
    }

    protected override void Update()
    {
        if (rays.IsActive) rays.Rotation += DegreesASecond * Game.Time.Delta;
    }

    /// Shot up from one side of the screen.
    private static Particles NewConfetti(Vector2 anchor, float direction) => new()
    {
        Sources = ["Confetti1", "Confetti2", "Confetti3"], Anchor = anchor, PictureSize = new(14, 26), Direction = direction, Spread = 50,
        Speed = new(500, 1500), Drag = 2.2f, Gravity = new(0, 900), Lifetime = new(1.3f, 2.1f), Angle = new(0, 360), Spin = new(-400, 400),
        Palette = [PaletteColors.Gold, PaletteColors.Coral, PaletteColors.BlueLight, PaletteColors.GreenLight, new(0xFFFF6FB5)],
        ColorsOverLife = [SkiaSharp.SKColors.White, SkiaSharp.SKColors.White, SkiaSharp.SKColors.White.WithAlpha(0)], PlaysWhenShown = false,
    };
}

using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.MiniGames;

/// <summary>Clouds that rush past the steward while he flies. They hide the board while it is changed.</summary>
internal sealed class TrailClouds : Component
{
    private const float Speed = 1500, Round = 2100, FadeSeconds = 0.3f;

    private static readonly SKColor Haze = new(0xFFCFDBFA);

    private readonly Picture[] puffs = new Picture[7];
    private float way;

    public void Prepare() => puffs[0].Prepare();

    public void CloudsIn()
    {
        Object.KillTweens();
        (Object.Alpha, Object.IsActive) = (0, true);
        Object.FadeTo(1, FadeSeconds);
    }

    public void CloudsOut() => Object.NewSequence().Insert(0, Object.FadeTo(0, FadeSeconds)).Call(1.5, () => Object.IsActive = false);

    protected override void Layout()
    {
        Object.IsActive = false;
        // A plain colour behind the clouds, because the dark board would flicker between them.
        Object.Children.Add(new Panel
        {
            Color = new(Haze, Haze, Haze), Size = GameHost.CanvasSize, Radius = 0, EdgeDepth = 0, HasHighlight = false, HasShadow = false,
        });
        for (int i = 0; i < puffs.Length; i++)
            Object.Children.Add(puffs[i] = new() { Source = "frame/CurtainCloud", Size = new(600, 420) });
    }

    protected override void Update()
    {
        way = (way + Speed * Game.Time.Delta) % Round;
        for (int i = 0; i < puffs.Length; i++)
            puffs[i].Position = new((i % 2 == 0 ? -1 : 1) * (150 + i % 3 * 60), (way + i * Round / puffs.Length) % Round - Round / 2);
    }
}

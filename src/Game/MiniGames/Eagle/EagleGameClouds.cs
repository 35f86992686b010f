using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Game.MiniGames;

/// <summary>Clouds that hide the mountain while the screen moves quickly from the jackpot down to the first ledge.</summary>
internal sealed class EagleGameClouds : SceneObject
{
    private const int Count = 16;
    private const float RowHeight = 210, Rise = 1900;

    private readonly SceneObject puffs = new();

    public EagleGameClouds()
    {
        (RelativeSize, IsActive) = (Vector2.One, false);
        Children.Add(new Panel
        {
            Color = new(new(0xFFCFEBFF), new(0xFFE9F4FF), new(0xFFE9F4FF)), RelativeSize = Vector2.One, Size = new(16),
            Radius = 0, EdgeDepth = 0, HasShadow = false, HasHighlight = false,
        });
        Children.Add(puffs);
        for (int i = 0; i < Count; i++)
        {
            int side = i % 2 == 0 ? -1 : 1;
            puffs.Children.Add(new Picture
            {
                Source = "frame/CurtainCloud", Size = new(660, 462), Scale = new(side, 1), Position = new(side * 190, (i - 2) * RowHeight),
                Dye = i % 3 == 0 ? new SKColor(0xFFDCEBFF) : SKColors.White,
            });
        }
    }

    /// <summary>Adds the clouds to the sequence of the ride down, which lasts this many seconds. They disappear near its end.</summary>
    public void Pass(Sequence ride, double at, float seconds)
    {
        IsActive = true;
        Alpha = 0;
        puffs.Position = Vector2.Zero;
        ride.Insert(at - 0.2, this.FadeTo(1, 0.2f))
            .Insert(at, puffs.MoveTo(new(0, -Rise), seconds).Ease(Ease.OutSine))
            .Insert(at + 0.64 * seconds, this.FadeTo(0, 0.26f * seconds))
            .Call(at + seconds, () => IsActive = false);
    }
}

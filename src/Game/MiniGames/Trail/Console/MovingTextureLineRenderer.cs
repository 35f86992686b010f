using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.MiniGames;

/// <summary>A line of lights that runs around the trail game's wheel during a bonus spin.</summary>
public sealed class MovingTextureLineRenderer : Component
{
    /// <summary>The speed of the lights. Their pattern repeats every 90 degrees.</summary>
    private const float ScrollSpeed = 0.5f, PatternDegrees = 90;

    public void ResetFade()
    {
        Object.KillTweens();
        (Object.IsActive, Object.Alpha) = (false, 0);
    }

    public void FadeInLine()
    {
        Object.KillTweens();
        Object.IsActive = true;
        Object.FadeTo(1, 0.5f);
    }

    public void FadeOutLine()
    {
        Object.KillTweens();
        Object.FadeTo(0, 0.5f).OnComplete(() => Object.IsActive = false);
    }

    protected override void Layout()
    {
        (Object.IsActive, Object.Alpha) = (false, 0);
        Object.Children.Add(new Picture { Source = "trail/TrailBonusRing", RelativeSize = Vector2.One });
    }

    protected override void Update() => Object.Rotation = (Object.Rotation + Game.Time.Delta * ScrollSpeed * PatternDegrees) % 360;
}

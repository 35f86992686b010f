using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public class ParticleTests
{
    [Fact]
    public void BurstsRatesAndLifetimesSayHowManyFly()
    {
        using var game = new TestGame();
        var sparks = game.Show(new Particles { Sources = ["Star5"], Burst = 5, Rate = 10, Duration = 1, Lifetime = 2 });
        Assert.Equal(5, sparks.Count);
        game.Advance(1.5);
        Assert.Equal(15, sparks.Count);
        sparks.Emit(7);
        Assert.Equal(22, sparks.Count);
        game.Advance(1.6);
        Assert.Equal(7, sparks.Count);

        sparks.Burst = 30;
        sparks.Restart();
        Assert.Equal(30, sparks.Count);
        (sparks.IsActive, sparks.IsActive) = (false, true);
        Assert.Equal(30, sparks.Count);
    }

    [Fact]
    public void TheyFlyWhereTheyAreSent()
    {
        using var game = new TestGame();
        var dots = new Particles
        {
            Sources = ["Confetti3"], PictureSize = 40, Palette = [SKColors.Blue], Burst = 1,
            Speed = 200, Direction = 0, Spread = 0, Gravity = new Vector2(0, 400), Lifetime = 9,
        };
        game.Show(dots);
        game.Advance(1);
        Assert.True(IsBlueAt(320 + 200, 690 + 200));

        dots.Position = new Vector2(0, -400);
        Assert.True(IsBlueAt(320 + 200, 290 + 200));
        dots.StaysBehind = true;
        dots.Restart();
        dots.Position = Vector2.Zero;
        Assert.True(IsBlueAt(320, 290));

        bool IsBlueAt(int x, int y)
        {
            using var picture = game.Screenshot();
            return picture.GetPixel(x, y) is { Blue: > 150, Red: < 50 };
        }
    }

    [Fact]
    public void ATrailIsEvenHoweverFastItsObjectFlies()
    {
        using var game = new TestGame();
        var trail = game.Show(new Particles { Sources = ["Sparkle"], TrailStep = 10, StaysBehind = true, Lifetime = 9 });
        trail.MoveTo(new Vector2(305, 0), 0.1f);
        game.Advance(0.5);
        Assert.Equal(30, trail.Count);
    }

    [Fact]
    public void ThousandsFlyWithoutNewMemory()
    {
        using var game = new TestGame();
        game.Show(new Particles { Sources = ["Star5"], PictureSize = 4, Burst = 3900, Rate = 100, Speed = 300, Lifetime = new(1, 30) });
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 30));
    }
}

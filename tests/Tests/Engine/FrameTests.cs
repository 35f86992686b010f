using System.Numerics;
using Bistro.Engine;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public class FrameTests
{
    [Fact]
    public void WhatGoesOnForeverCostsNoMemory()
    {
        using var game = new TestGame();
        var busy = new Busy();
        game.Show(busy.Object);
        busy.Object.MoveTo(new Vector2(100, 0), 0.3f).Loop(-1, LoopKind.Yoyo);
        busy.Object.Children.Add(new AudioSource { Clip = game.Asset<AudioClip>("SFX_Spinning"), Loop = true });
        busy.Object.GetAll<AudioSource>().Single().Play();

        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 100));
        Assert.True(busy.Bells > 100);
    }

    [Fact]
    public void ADrawingThatFailsIsLeftOutAndTheRestIsShown()
    {
        using var game = new TestGame();
        game.Show(new SceneObject { Children = { new Broken(), new Picture { Source = "Coin", Size = new Vector2(200) } } });
        for (int i = 0; i < 3; i++)
        {
            using var screen = game.Screenshot();
            Assert.NotEqual(SKColors.Black, screen.GetPixel(320, 690));
        }
        Assert.Equal("broken", Assert.Single(game.TakeFailures()).Message);
    }

    private sealed class Broken : SceneObject
    {
        protected override void Draw(Painter painter)
        {
            painter.Canvas.Save();
            painter.Canvas.ClipRect(SKRect.Empty);
            throw new InvalidOperationException("broken");
        }
    }

    /// <summary>
    /// A component that does in each frame what most components do: it raises and hears an event, and waits in a routine.
    /// </summary>
    private sealed class Busy : Component
    {
        public GameEvent Bell = null!;

        public int Bells { get; private set; }

        [Hears("Bell")]
        public void ObserveBell() => Bells++;

        protected override void Start() => StartRoutine(Wait());

        protected override void Update() => Bell.Raise();

        private static IEnumerator<Wait> Wait()
        {
            while (true)
            {
                yield return Bistro.Engine.Wait.Seconds(0.05f);
                yield return Bistro.Engine.Wait.Frame;
            }
        }
    }
}

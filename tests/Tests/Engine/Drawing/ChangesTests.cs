using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Tests.Engine;

public sealed class ChangesTests : IDisposable
{
    private const int Width = 320, Height = 690;

    /// <summary>
    /// How much two colours may differ and still count as the same. Where a picture lies between pixels, they
    /// depend a little on where the drawing began.
    /// </summary>
    private const int InvisibleDifference = 16;

    private readonly TestGame game = new();
    private readonly SKBitmap screen = new(Width, Height), window = new(Width, Height);
    private readonly SKSurface surface;

    public ChangesTests() => surface = SKSurface.Create(screen.Info, screen.GetPixels(), screen.RowBytes);

    public void Dispose()
    {
        surface.Dispose();
        game.Dispose();
    }

    [Fact]
    public void OnlyWhatHasChangedIsDrawn_AndTheScreenLooksAsIfAllWere()
    {
        var coin = new Picture { Source = "Coin", Position = new(0, -300), Size = new(100) };
        var masked = new Picture { Source = "Star", Size = new(200) };
        var mask = new Mask { Size = new(120, 60), Position = new(-100, 0), Children = { masked } };
        var text = new Text { Value = "7", Position = new(100, 0), Size = new(200, 80), FontSize = 50 };
        var shield = new Picture { Source = "Shield", Size = new(150) };
        var group = new Group { Position = new(0, 300), Size = new(300), Children = { shield } };
        var sparks = new Particles
        {
            Sources = ["Star"], Position = new(0, 150), Size = new(50), Rate = 20, Duration = 0.2f, Lifetime = 0.1f,
        };
        var chest = new Skeleton("Chest") { Position = new(200, -400), Size = new(150), Speed = 0 };
        var hole = new AlphaMask
        {
            MainTex = "MaskStandard", IsInverted = true, RelativeSize = default, Position = new(-200, -400), Size = new(150),
            Children = { new Picture { Source = "Pizza", Size = new(150) } },
        };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { coin, text, group, sparks, chest, hole, mask } });
        Play();

        Action[] changes =
        [
            () => coin.Position = new(80, -280), () => masked.Position = new(30, 10), () => mask.Size = new(60, 90),
            () => text.Value = "88", () => text.Position = new(1e12f, 0), () => text.Position = new(120, 0),
            () => group.Alpha = 0.5f, () => group.Tint = SKColors.Red, () => coin.BringToFront(),
            () => coin.IsActive = false, () => coin.IsActive = true, coin.Destroy, sparks.Play, () => chest.IsGray = true,
            () => hole.Window.Position = new(20, 30), () => hole.IsInverted = false, () => hole.MainTexTiling = new(2, 2),
            () => masked.Layer = 1,
        ];
        foreach (var change in changes)
        {
            change();
            Play();
            AssertIsUpToDate();
        }

        screen.SetPixel(5, 5, SKColors.Lime);
        text.Value = "9";
        Play();
        Assert.Equal(SKColors.Lime, screen.GetPixel(5, 5));
        Assert.False(Refresh());
    }

    [Fact]
    public void APictureThatArrivesInTheMiddleOfAFrameLeavesNoTrace()
    {
        using var mayArrive = new ManualResetEventSlim();
        using var hasArrived = new ManualResetEventSlim();
        var late = new Painting(mayArrive.Wait) { Size = new(100) };
        // Pictures load one by one: when the second begins, the first has arrived.
        var next = new Painting(hasArrived.Set) { Size = new(100), Position = new(0, 300) };
        var waiting = new Visitor(() =>
        {
            mayArrive.Set();
            hasArrived.Wait(TimeSpan.FromMinutes(1));
        })
        { Size = new(60) };
        game.Host.Pictures.LoadsInBackground = true;
        Refresh();
        Refresh();
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { late, next, waiting } });
        Refresh();

        // The second picture may still be loading. Hidden, it can't arrive just before the comparison.
        (late.IsActive, next.IsActive) = (false, false);
        Refresh();
        AssertIsUpToDate();
    }

    [Fact]
    public void WhatMayAppearLaterIsDrawnBesideTheGame_ButWhatIsSeenLacksNothing()
    {
        using var isFree = new ManualResetEventSlim();
        var before = new Painting(() => isFree.Wait(TimeSpan.FromMinutes(1))) { Size = new(100) };
        int painter = 0;
        var panel = new Painting(() => painter = Environment.CurrentManagedThreadId, isSlow: false) { Size = new(100) };
        var popup = new SceneObject { Alpha = 0, Children = { panel, new Text { Value = "7", Size = new(100) } } };
        game.Host.Pictures.LoadsInBackground = true;
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { before, popup } });
        Refresh();
        Assert.False(popup.IsDrawn());
        Assert.Equal(0, painter);

        popup.Alpha = 1;
        Refresh();
        Assert.Equal(Environment.CurrentManagedThreadId, painter);
        Assert.Equal(before, game.Host.Scenes.Late);

        // An enlarged popup is seen at once, and drawn sharply only later.
        (painter, popup.Scale) = (0, new(2));
        Play();
        Assert.Equal((0, before), (painter, game.Host.Scenes.Late));
        isFree.Set();
        Assert.True(SpinWait.SpinUntil(() => painter != 0, TimeSpan.FromMinutes(1)));
    }

    [Fact]
    public void ScrolledThingsMoveByWholePixelsTogether_AndAreDrawnAsIfTheyDidNot()
    {
        var card = new Picture
        {
            Source = "Star", Position = new(-60, -1200), Size = new(180), Rotation = 6,
            Children =
            {
                new Text { Value = "30", Size = new(100, 60) },
                new Picture { Source = "Shield", Size = new(50), Position = new(90, 33) },
            },
        };
        var upright = new Picture { Source = "Coin", Position = new(120.3f, -1150.7f), Size = new(91) };
        var sea = new TiledPicture { Source = "Pizza", Size = GameHost.CanvasSize, TileSize = new(128) };
        var list = new Scroll { Size = GameHost.CanvasSize, Content = new() { Size = new(640, 4000), Children = { card, upright } } };
        list.Moved = () => sea.Offset = new(0, -list.Offset);
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { sea, list } });
        list.Offset = 300;
        Play();

        using var before = new SKBitmap(Width, Height);
        foreach (float way in (float[])[0.7f, 1.4f, 3, 40.9f, 111.1f, 1.1f])
        {
            float from = list.Offset;
            screen.GetPixelSpan().CopyTo(before.GetPixelSpan());
            list.Offset += way;
            game.Advance(1 / 60.0);
            Refresh();
            AssertIsUpToDate();
            int moved = (int)MathF.Round(list.Offset / 2) - (int)MathF.Round(from / 2);
            AssertLooksLike(before.GetPixelSpan()[(moved * screen.RowBytes)..]);
        }
    }

    [Fact]
    public void AMirroredPictureKeepsItsPixels_AndACloudDoesSoOnItsWay()
    {
        var left = new Picture { Source = "Pizza", Position = new(-100.3f, 80.7f), Size = new(100), MovesByPixels = true };
        var right = new Picture
        {
            Source = "Pizza", Position = new(100.3f, 80.7f), Size = new(100), Scale = new(-1, 1), MovesByPixels = true,
        };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { left, right } });
        Play();
        AssertIsUpToDate();
        for (int frame = 0; frame < 9; frame++)
        {
            left.Position -= new Vector2(0.7f, 0.3f);
            right.Position += new Vector2(0.7f, -0.3f);
            game.Advance(1 / 60.0);
            Refresh();
            for (int y = 0; y < Height; y++)
                for (int x = 0; x < Width / 2; x++) Assert.Equal(screen.GetPixel(x, y), screen.GetPixel(Width - 1 - x, y));
        }
    }

    [Fact]
    public void TheLightBehindAPrizeTurns_AndNothingAroundItIsDrawnAnew()
    {
        var halo = new Skeleton("Halo") { Animation = "Loop", Size = new(200) };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { new Picture { Source = "Star", Size = new(400) }, halo } });
        Play();
        AssertIsUpToDate();
        var beside = new SKPointI(Width / 2 + 57, Height / 2);
        screen.SetPixel(beside.X, beside.Y, SKColors.Lime);
        Play();
        Assert.Equal(SKColors.Lime, screen.GetPixel(beside.X, beside.Y));

        halo.Scale = new(1.6f, 0.6f);
        for (int frame = 0; frame < 40; frame++)
        {
            game.Advance(0.1);
            Refresh();
            AssertIsUpToDate();
        }
    }

    [Fact]
    public void BehindALargePanelNothingIsDrawn_ButAllThatShowsBesideIt()
    {
        var behind = new Picture { Source = "Coin", Position = new(-250, -300), Size = new(200) };
        var above = new Picture { Source = "Star", Position = new(0, -100), Size = new(200) };
        var panel = new Panel { Size = new(500, 1000), Radius = 40 };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { behind, panel, above } });
        Play();
        Action[] changes =
        [
            () => behind.Position = new(-100, 0), () => behind.Position = new(-260, 440), () => above.Position = new(230, 480),
            () => panel.Alpha = 0.5f, () => behind.Position = new(0, 200), () => panel.Alpha = 1, () => panel.Filled = 0.4f,
            () => behind.Position = new(200, -200), () => panel.Filled = 1, panel.Destroy,
        ];
        foreach (var change in changes)
        {
            change();
            Play();
            AssertIsUpToDate();
        }
    }

    [Fact]
    public void AWheelBeforeAMovingLandscapeIsDrawnOnceAndThenAsOnePicture()
    {
        int visits = 0;
        var wheel = new PrizeWheel(6, [PanelColor.Plum, ButtonColor.Blue]) { Size = new(400) };
        var withoutSize = new Picture { Source = "Star" };
        wheel.Slices[1].Children.Add(
            new Visitor(() => visits++) { Size = new(60) }, new Picture { Source = "Coin", Size = new(60) }, withoutSize);
        var landscape = new Picture { Source = "Star", Size = new(500) };
        game.Show(new SceneObject { Size = GameHost.CanvasSize, Children = { landscape, wheel } });
        Play();
        Move();
        // A wheel at rest is visited once in each frame, to see whether it has changed, and isn't drawn again.
        Assert.Equal(8, Move());

        wheel.Disc.Rotation = 40;
        Move();
        wheel.Slices[1].Children[1].Destroy();
        Move();

        int Move()
        {
            visits = 0;
            for (int frame = 0; frame < 8; frame++)
            {
                landscape.Position += new Vector2(3, 5);
                game.Advance(1 / 60.0);
                Refresh();
            }
            int visitsInFrames = visits;
            AssertIsUpToDate();
            return visitsInFrames;
        }
    }

    [Fact]
    public void TheOneWhiteSliceOfASmearedWheelIsSeenGoingBy_ButDoesntFlash()
    {
        SurfaceColor[] colors = [PanelColor.White, .. Enumerable.Repeat(PanelColor.Night, 11)];
        var wheel = game.Show(new PrizeWheel(12, colors) { Size = new(400), IsSmeared = true });
        Play();
        int white = TopOfWheel();
        var brightness = new List<int>();
        for (int frame = 0; frame < 90; frame++)
        {
            wheel.Disc.Rotation += 4;
            game.Advance(1 / 60.0);
            Refresh();
            brightness.Add(TopOfWheel());
        }
        AssertIsUpToDate();
        var turn = brightness[^45..];
        Assert.InRange(turn.Max() - turn.Min(), white / 5, white * 2 / 3);
        Assert.All(turn.Zip(turn.Skip(1)), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, white / 6));

        Play();
        AssertIsUpToDate();
        Assert.Equal(white, TopOfWheel());

        int TopOfWheel() => window.GetPixel(Width / 2, Height / 2 - 60).Red;
    }

    [Fact]
    public void APopupThatSlidesInKeepsItsPixelsOnTheWay()
    {
        int visits = 0;
        var card = new Picture
        {
            Source = "Star", Size = new(201), Rotation = 6, IsOnePicture = true, Children = { new Visitor(() => visits++) { Size = new(60) } },
        };
        game.Put(new Drawer(card)).ShowPanel();
        game.Advance(0.1);
        Refresh();
        Refresh();
        for (int frame = 0; frame < 20; frame++)
        {
            visits = 0;
            game.Advance(1 / 60.0);
            Assert.True(Refresh());
            // Once the card has an image, frames only check it for changes.
            if (frame > 1) Assert.Equal(1, visits);
            AssertIsUpToDate();
        }
    }

    private void Play()
    {
        for (int frame = 0; frame < 40; frame++)
        {
            game.Advance(1 / 60.0);
            Refresh();
        }
    }

    /// <summary>
    /// Draws what has changed, and copies only that area to the window, as the real game does. Returns whether anything has changed.
    /// </summary>
    private bool Refresh()
    {
        bool hasChanged = game.Host.Refresh(surface, Width, Height, isLastFrameLost: false);
        SKRect area = game.Host.Scenes.RefreshedArea;
        Assert.Equal(hasChanged, !area.IsEmpty);
        using var canvas = new SKCanvas(window);
        if (hasChanged) canvas.DrawBitmap(screen, area, area, SKSamplingOptions.Default);
        return hasChanged;
    }

    private void AssertIsUpToDate()
    {
        using var whole = game.Screenshot(Width);
        AssertLooksLike(whole.GetPixelSpan());
    }

    /// <summary>Compares the window with the expected picture. If that is less high, only the window's upper part counts.</summary>
    private void AssertLooksLike(ReadOnlySpan<byte> expected)
    {
        var actual = window.GetPixelSpan();
        for (int i = 0; i < expected.Length; i++)
            if (Math.Abs(expected[i] - actual[i]) > InvisibleDifference)
                Assert.Fail($"At {i / 4 % Width}, {i / 4 / Width} stands {actual[i]} in place of {expected[i]}");
    }

    private sealed class Drawer(SceneObject card) : PanelHandler
    {
        protected override Vector2? MoveInStartPosition => new(0, 700.3f);
        protected override float MoveInAnimationDuration => 1;

        protected override SceneObject CreatePanel() => new() { Size = new(399, 501), Children = { card } };
    }

    internal sealed class Painting(Action painted, bool isSlow = true) : Picture
    {
        protected override Drawing CreateDrawing() => new Red(painted, isSlow);
    }

    private sealed record Red(Action Painted, bool IsAnySlow) : Drawing
    {
        public override bool IsSlow => IsAnySlow;

        public override void Draw(SKCanvas canvas, SKSize size)
        {
            canvas.Clear(SKColors.Red);
            Painted();
        }
    }

    /// <summary>Calls an action whenever it is drawn, and then reports the area that it covers.</summary>
    private sealed class Visitor(Action happens) : SceneObject
    {
        protected override void Draw(Painter painter)
        {
            happens();
            painter.Tell(new SKRect(0, 0, Size.X, Size.Y), 0);
        }
    }
}

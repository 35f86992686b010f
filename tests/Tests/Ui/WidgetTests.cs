using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using SkiaSharp;

namespace Bistro.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(TimerType.Hms, 3725, "01:02:05")]
    [InlineData(TimerType.EndsIn, 172_799, "Ends in 47:59:59")]
    [InlineData(TimerType.EndsIn, 172_800, "Ends in 2d")]
    [InlineData(TimerType.NewMissions, 59, "New missions in 00:59")]
    public void ATimerWritesTheTimeLeft(TimerType type, long seconds, string text)
    {
        var countdown = game.Asset<CountdownData>("Offer");
        countdown.RemainingTimeCountdown = seconds;
        var words = game.Show(new Text());
        var timer = new PanelHandlerTimer { TextCountdown = words, Type = type, CountdownData = countdown };
        words.Components.Add(timer);
        Assert.Equal(text, words.Value);

        countdown.RemainingTimeCountdown = 0;
        game.Raise("CountdownTimerTicked");
        Assert.False(words.IsActive);
        timer.DisplayTimesUpText = true;
        game.Raise("CountdownTimerTicked");
        Assert.True(words is { IsActive: true, Value: "Time's Up!" });
    }

    [Theory]
    [InlineData(640)]
    [InlineData(260)]
    [InlineData(75)]
    public void APanelFillsItsPlaceInWindowsOfEverySize(int windowWidth)
    {
        game.Show(new Panel { Size = new(560, 400), Radius = 30 });
        using var picture = game.Screenshot(windowWidth);
        int middle = picture.Height / 2;
        Assert.Equal(picture.GetPixel(windowWidth / 2, middle), picture.GetPixel(windowWidth / 8, middle));
    }

    /// <summary>
    /// The plate with a restaurant's name must cover the lights behind it. One that showed above an "o" would make another letter of it.
    /// </summary>
    [Fact]
    public void NothingBehindARestaurantsNameShowsBetweenItsLetters()
    {
        var ground = game.Show(new RayBackground());
        game.Show(new NamePlate("Name") { Value = "6. Feira Noturna do Lámen" });
        using var before = game.Screenshot();
        ground.IsActive = false;
        using var after = game.Screenshot();
        var (middle, half) = (before.Height / 2, before.Width / 2);
        Assert.All(Enumerable.Range(-22, 40), y => Assert.All(Enumerable.Range(-280, 560), x =>
            Assert.Equal(before.GetPixel(half + x, middle + y), after.GetPixel(half + x, middle + y))));
    }

    [Fact]
    public void ABackgroundReachesTheEndOfTheLargestScreens()
    {
        game.Show(new RayBackground());
        using var picture = game.Screenshot(width: 2600);
        Assert.NotEqual(SKColors.Black, picture.GetPixel(picture.Width / 2, picture.Height - 10));
    }

    [Fact]
    public void AnInfoBubbleGoesAwayByItselfOrAtASecondTap()
    {
        var bubble = new SceneObject();
        var info = game.Put(new UIGenericInfoPanel { PanelBase = bubble, Object = { Children = { bubble } } });
        info.OnButtonClickedDisplayInfoPanel();
        game.Advance(0.1);
        info.OnButtonClickedDisplayInfoPanel();
        game.Advance(2.7);
        Assert.True(bubble.IsActive);
        game.Advance(0.6);
        Assert.False(bubble.IsActive);

        info.OnButtonClickedDisplayInfoPanel();
        game.Advance(0.5);
        info.OnButtonClickedDisplayInfoPanel();
        game.Advance(0.4);
        Assert.False(bubble.IsActive);

        // A bubble closes by itself after a while. That time must begin anew when it opens again.
        info.OnButtonClickedDisplayInfoPanel();
        game.Advance(2.4);
        Assert.True(bubble.IsActive);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("IsUIBlockingWorldObjects", false)]
    [InlineData("IsUISoftBlockWorldObjects", false)]
    [InlineData("IsScreenChangeLocked", false)]
    [InlineData("IsScreenChangingTransitionOngoing", false)]
    public void AWorldObjectObeysTheLocksAndNeverStaysPressed(string blockedBy, bool acts)
    {
        int taps = 0;
        var chest = game.Show(new ClickableObject { Size = new(200), Clicked = () => taps++ });
        var place = chest.CanvasPosition;
        game.Press(place);
        game.Advance(0.1);
        Assert.True(chest.Scale.X < 1);
        if (blockedBy != "") game.Asset<BoolVariable>(blockedBy).Value = true;
        game.Release(place);
        game.Advance(0.1);
        Assert.Equal(acts ? 1 : 0, taps);
        Assert.Equal(Vector2.One, chest.Scale);
    }

    [Fact]
    public void AReadOutCountsEveryChangeInItsTurn()
    {
        var shown = new List<long>();
        var readOut = new CountingQueue(game.Show(new SceneObject()), shown.Add);
        readOut.UpdateVariableInstant(100);
        readOut.UpdateVar(200);
        game.Advance(0.1);
        readOut.UpdateVar(50);
        readOut.UpdateVar(50);
        readOut.UpdateVar(200);
        game.Advance(0.3);
        Assert.InRange(shown[^1], 190, 200);
        game.Advance(0.4);
        Assert.InRange(shown[^1], 50, 60);
        game.Advance(0.5);
        Assert.Equal(200, shown[^1]);

        readOut.UpdateVar(900);
        readOut.UpdateVar(7);
        readOut.UpdateVariableInstant(30);
        game.Advance(1);
        Assert.Equal(30, shown[^1]);
    }
}

using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.DevTools;
using Bistro.Tests.Ui;

namespace Bistro.Tests.DevTools;

public sealed class FrameSceneTests : IDisposable
{
    private readonly ClientGame game = new() { ConfirmsGuest = false };

    public FrameSceneTests()
    {
        BistroGame.Start(game.Host, game.Settings, "Frame");
        game.Advance(0.2);
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void EveryPopupOpensAndLetsGoAgain()
    {
        foreach (var button in game.Find("PopupsPage").Children[0].Children)
        {
            game.Tap(button);
            game.Advance(2.2);
            Assert.True(game.IsLocked, button.Name);
            game.PressKey(Key.Back);
            game.Advance(0.5);
            Assert.False(game.IsLocked, button.Name);
        }
    }

    [Fact]
    public void EveryBannerStartCardAndCurtainComesAndGoes()
    {
        game.Host.Scenes.Load("Pages");
        game.Advance(1);
        foreach (var (button, count, shown) in new[] { ("ShowBanner", 7, "Banner"), ("ShowCard", 6, "Start"), ("ShowCurtain", 10, null) })
        {
            for (int i = 0; i < count; i++)
            {
                game.Tap(button);
                game.Advance(1.2);
                if (shown != null) game.Tap(shown);
                game.Advance(shown == null ? 3.5 : 1.6);
                Assert.False(game.IsLocked, $"{button} {i}");
            }
        }
    }

    [Fact]
    public void AllBarsRunToTheirEnd()
    {
        game.Tap("Bars");
        for (int i = 0; i < 9; i++)
        {
            game.Tap("Add points");
            game.Advance(5);
            Assert.False(game.IsLocked);
        }
        Assert.Contains("Completed", game.Find("BarsPage").Words());
    }

    [Fact]
    public void TheListsAreFilledAndTheCaptionIsTypedAnew()
    {
        game.Tap("Lists");
        game.Tap("New message");
        Assert.Contains("Row 1", game.Find("Rows").Words());
        Assert.Contains(game.Find("Chat").Words(), words => words.StartsWith("10001:"));

        game.Tap("Ranks");
        Assert.Contains("Soup Squad 1", game.Find(nameof(RowsPage)).Words());

        game.Tap("Parts");
        var caption = game.Find(nameof(LoadingBarAnimation)).Children.OfType<Text>().Single();
        game.Advance(2.5);
        Assert.Equal((1, 0.5), (caption.Typed, Math.Round(caption.Alpha, 1)));
        game.Advance(1.5);
        Assert.Equal((0.5, 1), (Math.Round(caption.Typed, 1), caption.Alpha));

        game.Hold("Hold", seconds: 0.9);
        game.Advance(2);
        Assert.Equal(["30"], game.Find("Total").Words());
    }
}

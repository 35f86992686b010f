using Bistro.Desktop;
using SkiaSharp;

namespace Bistro.Tests.Desktop;

/// <summary>Tests where the window lies when its player, the desktop or a cable has changed something.</summary>
public sealed class WindowHomeTests
{
    private const int TitleBar = 20;

    /// <summary>Who has just moved the window, or why the game looks at it again.</summary>
    private enum By
    {
        Player,

        /// <summary>The desktop itself, or the player with a key of the desktop. The game can't tell these apart.</summary>
        Desktop,
        ChangeOfScreens,
        EndOfFullScreen,
    }

    /// <summary>The laptop has a bar of 30 at its top. The monitor stands to the right of it.</summary>
    private static readonly Screen
        Laptop = new(SKRectI.Create(0, 0, 1280, 800), SKRectI.Create(0, 30, 1280, 770)),
        SmallLaptop = new(SKRectI.Create(0, 0, 1024, 600), SKRectI.Create(0, 30, 1024, 570)),
        Monitor = new(SKRectI.Create(1280, 0, 1920, 1080), SKRectI.Create(1280, 0, 1920, 1080));

    private static readonly Screen[] Both = [Laptop, Monitor], OnlyLaptop = [Laptop], OnlySmallLaptop = [SmallLaptop];

    private static readonly SKRectI OnLaptop = SKRectI.Create(100, 60, 320, 690), OnMonitor = SKRectI.Create(2000, 100, 400, 862);

    /// <summary>
    /// In each step, the window is moved or its screens change. "Put" is where the game then puts it. Without "Put", it stays.
    /// </summary>
    private static readonly Dictionary<string, Step[]> Stories = new()
    {
        ["What the player has left half outside stays there"] =
        [
            new(By.Player, OnlyLaptop, OnLaptop),
            new(By.Player, OnlyLaptop, At(OnLaptop, 1100, 300)),
            new(By.Desktop, OnlyLaptop, At(OnLaptop, 1100, 300)),
        ],
        ["The window is whole on a smaller screen, and gets its size back on the larger one"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.Player, Both, At(OnMonitor, 600, 100), SKRectI.Create(600, 100, 321, 692)),
            new(By.Player, Both, SKRectI.Create(2100, 50, 321, 692), At(OnMonitor, 2100, 50)),
        ],
        ["A key of the desktop that sends it to the smaller screen does the same"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.Desktop, Both, At(OnMonitor, 600, 0), SKRectI.Create(600, 50, 321, 692)),
        ],
        ["The size that the player gives it on the smaller screen is its size from then on"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.Player, Both, At(OnMonitor, 600, 100), SKRectI.Create(600, 100, 321, 692)),
            new(By.Player, Both, SKRectI.Create(600, 100, 250, 539)),
            new(By.Player, Both, SKRectI.Create(2000, 100, 250, 539)),
        ],
        ["A window manager that takes it back is corrected once"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.Player, Both, At(OnMonitor, 600, 100), SKRectI.Create(600, 100, 321, 692)),
            new(By.Desktop, Both, At(OnMonitor, 600, 100), SKRectI.Create(600, 100, 321, 692)),
            new(By.Desktop, Both, At(OnMonitor, 600, 100)),
        ],
        ["It lies whole on the laptop while the monitor is away, and then returns"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.ChangeOfScreens, OnlyLaptop, At(OnMonitor, 1000, 100), SKRectI.Create(959, 100, 321, 692)),
            new(By.Desktop, OnlyLaptop, SKRectI.Create(959, 300, 321, 692), SKRectI.Create(959, 108, 321, 692)),
            new(By.ChangeOfScreens, Both, SKRectI.Create(959, 108, 321, 692), OnMonitor),
        ],
        ["Where the player moves it meanwhile, it stays"] =
        [
            new(By.Player, Both, OnMonitor),
            new(By.ChangeOfScreens, OnlyLaptop, At(OnMonitor, 1000, 100), SKRectI.Create(959, 100, 321, 692)),
            new(By.Player, OnlyLaptop, SKRectI.Create(200, 100, 321, 692)),
            new(By.ChangeOfScreens, Both, SKRectI.Create(200, 100, 321, 692)),
        ],
        ["After a lower resolution and back, a key of the desktop moves it again"] =
        [
            new(By.Player, OnlyLaptop, OnLaptop),
            new(By.ChangeOfScreens, OnlySmallLaptop, OnLaptop, SKRectI.Create(100, 60, 237, 511)),
            new(By.ChangeOfScreens, OnlyLaptop, OnLaptop),
            new(By.Desktop, OnlyLaptop, At(OnLaptop, 600, 60)),
        ],
        ["A screen that was off for a moment gets back what the desktop has pushed above its edge"] =
        [
            new(By.Player, OnlyLaptop, OnLaptop),
            new(By.ChangeOfScreens, OnlyLaptop, At(OnLaptop, 100, 0), OnLaptop),
        ],
        ["What a new screen has moved goes back"] =
        [
            new(By.Player, OnlyLaptop, OnLaptop),
            new(By.ChangeOfScreens, Both, At(OnLaptop, 1500, 60), OnLaptop),
        ],
        ["After full screen it lies where it was, even if that was half outside"] =
        [
            new(By.Player, OnlyLaptop, At(OnLaptop, 1100, 60)),
            new(By.EndOfFullScreen, OnlyLaptop, At(OnLaptop, 1000, 20), At(OnLaptop, 1100, 60)),
        ],
        ["Without any screen it isn't touched"] =
        [
            new(By.Player, OnlyLaptop, OnLaptop),
            new(By.ChangeOfScreens, [], At(OnLaptop, 0, 0)),
        ],
    };

    public static TheoryData<string> Names => [.. Stories.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void TheWindowLiesWhereItsPlayerWantsIt(string story)
    {
        var home = new WindowHome();
        foreach (var (by, screens, window, put) in Stories[story])
        {
            Assert.Equal(put, home.Settle(new(screens, window)
            {
                Title = TitleBar,
                IsHeld = by == By.Player,
                IsRestored = by == By.EndOfFullScreen,
                HaveScreensChanged = by == By.ChangeOfScreens,
            }));
            home.Accept(put ?? window);
        }
    }

    /// <summary>
    /// On Wayland, the game learns which screen shows the window, but not where. The window must fit that screen all the same.
    /// </summary>
    [Fact]
    public void AWindowWithoutAPlaceFitsTheScreenThatIsLeft()
    {
        var home = new WindowHome();
        var window = SKRectI.Create(0, 0, 400, 862);
        Assert.Null(home.Settle(new(Both, window) { IsPlaceHidden = true, ShownOn = Monitor.Bounds }));
        var put = home.Settle(new(OnlyLaptop, window) { IsPlaceHidden = true, ShownOn = Laptop.Bounds, HaveScreensChanged = true });
        Assert.Equal(new SKSizeI(321, 692), put?.Size);
        Assert.Equal(window, home.Settle(new(Both, put!.Value) { IsPlaceHidden = true, ShownOn = Monitor.Bounds, HaveScreensChanged = true }));
    }

    private static SKRectI At(SKRectI window, int x, int y) => SKRectI.Create(x, y, window.Width, window.Height);

    private sealed record Step(By By, Screen[] Screens, SKRectI Window, SKRectI? Put = null);
}

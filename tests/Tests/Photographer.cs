using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Tests;

/// <summary>
/// Saves a picture of every popup and scene that the tests open, if the environment variable PICTURES names a folder. If several tests open
/// the same one, the picture is taken from the test that leaves it alone for longest, because it has come to rest there.
/// </summary>
internal sealed class Photographer(TestGame game, string folder)
{
    private static readonly double[] Ages = [0.05, 0.3, 0.6, 1, 2, 3, 4];
    private static readonly Dictionary<string, double> BestAges = [];

    private string subject = "";
    private double since;

    public static Photographer? For(TestGame game) =>
        Environment.GetEnvironmentVariable("PICTURES") is { Length: > 0 } folder
            ? new(game, Directory.CreateDirectory(folder).FullName) : null;

    /// <summary>
    /// How many more seconds the present popup or scene should stay open for a better picture than the one that was saved before.
    /// </summary>
    public double SecondsWanted => subject == "" ? 0 : Math.Max(0, Ages[^1] + 0.1 - (game.Host.Time.RealNow - since));

    public void AfterFrame()
    {
        string now = Subject();
        if (now != subject) (subject, since) = (now, game.Host.Time.RealNow);
        double age = Ages.LastOrDefault(age => age <= game.Host.Time.RealNow - since);
        lock (BestAges)
        {
            if (subject == "" || age <= BestAges.GetValueOrDefault(subject)) return;
            BestAges[subject] = age;
            game.SaveScreenshot(Path.Combine(folder, $"{subject}.png"));
        }
    }

    /// <summary>
    /// Returns the name for a picture of what is on the screen: the topmost popup, or else the scene. The main scene gets one for each
    /// state of the game. Returns nothing while a curtain is closed or one scene fades into another.
    /// </summary>
    private string Subject()
    {
        if (game.Asset<TransitionStateMachine>(nameof(TransitionStateMachine)).Current != null) return "";
        if (game.Asset<VisiblePanels>(nameof(VisiblePanels)).Top is { } popup) return IsWorthAPicture(popup) ? NameOf(popup) : "";
        if (game.Host.Scenes.Loaded is not [.., { Children.Count: > 0 } scene] || IsFading(scene)) return "";
        if (scene.Name != SceneNames.Main) return $"Scene-{Path.GetFileName(scene.Name)}";
        return $"MainScene-{game.Asset<StateVariableHolder>("CurrentGameState").GetCurrentStateName()}";
    }

    /// <summary>Whether the popup has come to rest. Popups that were made only for a test don't count.</summary>
    private static bool IsWorthAPicture(PanelHandler popup) =>
        popup is { CurrentPanelStatus: PanelStatus.Visible, IsVisibilityAnimationOngoing: false }
        && popup.GetType().Assembly == typeof(PanelHandler).Assembly;

    /// <summary>
    /// Whether a scene of the start is half faded in, or half enlarged on the way to the next one: a bad moment for a picture.
    /// </summary>
    private static bool IsFading(SceneObject scene) => scene.Name != SceneNames.Main
        && (scene.Alpha < 1 || scene.GetAll<SplashView>().Any(splash => splash.Object.CanvasMatrix.ScaleX is > 1 and < 1.5f));

    private string NameOf(PanelHandler popup)
    {
        var slots = game.Asset<IDToInstantiatorDictionary>().Elements;
        bool servesSeveral = popup.PopupTypeID is { } id && slots.TryGetValue(id, out var slot) && slots.Values.Count(slot.Equals) > 1;
        return servesSeveral ? $"{popup.GetType().Name}-{popup.PopupTypeID!.Value}" : popup.GetType().Name;
    }
}

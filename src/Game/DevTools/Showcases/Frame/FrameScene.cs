/*
 * Shows one page of shared parts at a time, under a grid of tabs. The constructor makes a button
 * for each entry of Pages and opens the first page. ShowPage colours the tabs, empties the stage
 * and puts a newly created page on it.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows the parts that all features share, with made-up data and without a server. Each kind has its page.</summary>
public sealed class FrameScene : SceneObject
{
    private const float TabsHeight = 150;

    /// <summary>
    /// Holds functions instead of finished pages, so a page is created only when its tab is chosen.
    /// Coming back to a tab starts its page afresh.
    /// </summary>
    private static readonly (string Name, Func<Component> Create)[] Pages =
    [
        ("Popups", () => new PopupsPage()),
        ("Bars", () => new BarsPage()),
        ("Lists", () => new ListsPage()),
        ("Ranks", () => new RowsPage()),
        ("Parts", () => new PartsPage()),
        ("Titles", () => new TitlesPage()),
        ("World", () => new WorldPage()),
    ];

    private readonly Grid tabs = new()
    {
        Anchor = Place.Top, Pivot = Place.Top, Position = new(0, 10), Size = new(620, TabsHeight - 10),
        Columns = 4, CellSize = new(144, 64), Spacing = 10,
    };
    /// <summary>
    /// As large as the scene but 150 less in height, and moved down by half of that, 75, so that it
    /// fills the space below the tabs.
    /// </summary>
    private readonly SceneObject stage = new()
    {
        RelativeSize = Vector2.One, Size = new(0, -TabsHeight), Position = new(0, TabsHeight / 2),
    };

    public FrameScene()
    {
        Size = GameHost.CanvasSize;
        foreach (var (name, create) in Pages) tabs.Children.Add(Controls.Button(name, () => ShowPage(name, create), tabs.CellSize));
        Children.Add(new RayBackground(), stage, tabs);
        ShowPage(Pages[0].Name, Pages[0].Create);
    }

    private void ShowPage(string name, Func<Component> create)
    {
        // The chosen tab is found by its name, so the names in Pages must differ. The grid may
        // hold only push buttons, or the cast throws.
        foreach (var tab in tabs.Children.Cast<PushButton>()) tab.Color = tab.Name == name ? ButtonColor.Gold : ButtonColor.Purple;
        stage.Children.Clear();
        var page = create().Object;
        page.RelativeSize = Vector2.One;
        stage.Children.Add(page);
    }
}

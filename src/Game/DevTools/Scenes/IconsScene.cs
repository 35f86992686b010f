/*
 * Adds and removes floating icons, using the list of icons like a stack: its count is the number
 * of the next icon, and that number picks the config, side and picture. The scene hands the first
 * six configs to a component, which makes them available after a short wait and then raises the
 * events of an opened screen. The same component creates the single icons, and reuses the row of
 * one that was added before.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Shows made-up icons beside the slot machine. A tap on one shows its speech bubble.</summary>
public sealed class IconsScene : FeatureScene
{
    private const int IconsEachSide = 3, MostIcons = 18;

    private static readonly string[] Pictures = ["Chest", "Diamond", "GiftBox", "Star", "Pizza", "Energy", "Globe"];

    private readonly TestSceneFloatingIcons test = new();
    private readonly List<FloatingIcon> icons = [];

    public IconsScene() => IsOpenedByScript = true;

    protected override SceneObject[] Compose()
    {
        Ground.IsActive = false;
        Canned(test);
        // Even numbers go left and odd ones right, as in Add: 0, 2 and 4 against 1, 3 and 5.
        for (int i = 0; i < 2 * IconsEachSide; i++) (i % 2 == 0 ? test.ConfigsLeft : test.ConfigsRight).Add(ConfigOf(i));
        return [Controls.Button("One more", Add), Controls.Button("One less", Remove)];
    }

    protected override void Begin()
    {
        for (int i = 0; i < 2 * IconsEachSide; i++) Add();
    }

    private Config ConfigOf(int number) => Game.Assets.Get<Config>($"TestIcon{number}");

    private void Add()
    {
        // With six icons, the next is number 6: it uses TestIcon6 and shows the text "Icon 7".
        int number = icons.Count;
        if (number == MostIcons) return;
        var config = ConfigOf(number);
        config.FloatingIconOrder = number;
        config.SetEndTime(MockPlayerData.Tomorrow);
        // CreateFloatingIcon looks the design up by name, so it has to be there first. TryAdd
        // keeps the design of an icon that comes back. Pictures repeat after seven: number 9 gets
        // the third, GiftBox.
        test.Designs.TryAdd(config.Name, new()
        {
            AlignmentType = number % 2 == 0 ? Alignment.TopLeft : Alignment.TopRight, HasTimer = true,
            SpriteBackground = Pictures[number % Pictures.Length],
        });
        test.CreateFloatingIcon(config.Name, config, config.OnButtonClickEvent, $"Icon {number + 1}", icons);
    }

    private void Remove()
    {
        if (icons.Count == 0) return;
        icons.RemoveAt(icons.Count - 1);
        // After the removal, the count equals the number of the removed icon: of six icons, five
        // remain, and TestIcon5 is switched off. Its row stays in FloatingIcons.
        ConfigOf(icons.Count).IsAvailable = false;
        Raises("DetermineEnabledFloatingIcons")();
    }
}

public sealed class TestSceneFloatingIcons : Component
{
    public FloatingIcons FloatingIcons = null!;
    public GameEvent FirstTimeSceneOpeningPassedTutorial = null!;
    [Asset("ScreenStateChanged")]
    public GameEvent SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed = null!;

    public List<Config> ConfigsLeft { get; } = [];

    public List<Config> ConfigsRight { get; } = [];

    /// <summary>The looks of the icons, by their names.</summary>
    public Dictionary<string, DesignConfigFloatingIcon> Designs { get; } = [];

    public void CreateFloatingIcon(string name, Config config, GameEvent clickEvent, string hoveringText, List<FloatingIcon> list)
    {
        var id = Game.Assets.Get<StringVariable>(name);
        (id.Value, config.OnButtonClickEvent) = (name, clickEvent);
        // Has to be asked before the row is added. It keeps an icon that comes back from getting a
        // second row, and a second listener that would play the animation again at each click.
        bool isNew = FloatingIcons.GetRow(id) == null;
        if (isNew) FloatingIcons.Rows.Add(new(id, config, Designs.GetValueOrDefault(name) ?? new(), GamePage.Slot));
        var panel = Game.Scenes.Active?.Find($"{GamePage.Slot}Icons")?.Get<PanelHandlerFloatingIcons>();
        panel?.SlideInFloatingIconWithName(id);
        // Without an icon the list doesn't grow, so the next call of Add tries the same number
        // again.
        if (FloatingIcons.GetFloatingIconWithId(id) is not { } icon) return;
        icon.SetWidgetText(hoveringText);
        if (isNew) new GameEventListener(clickEvent, () => icon.PlayWidgetAnimation()).Enable();
        list.Add(icon);
    }

    protected override void Start() => StartRoutine(Open());

    /// <summary>
    /// The configs become available a second before the first event, so that its listeners already
    /// find them so. The second event follows 0.1 seconds later, about 1.3 seconds after the start.
    /// </summary>
    private IEnumerator<Wait> Open()
    {
        Log.Write($"{Object.Name} Start()", "Test");
        yield return Wait.Seconds(0.2f);
        foreach (var config in ConfigsLeft.Concat(ConfigsRight)) config.IsAvailable = true;
        yield return Wait.Seconds(1);
        FirstTimeSceneOpeningPassedTutorial.Raise();
        yield return Wait.Seconds(0.1f);
        SceneTransitionToReturnFromVariousPlacesToCoreScreenClosed.Raise();
    }
}

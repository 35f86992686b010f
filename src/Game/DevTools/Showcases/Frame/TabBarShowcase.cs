using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.DevTools;

/// <summary>Shows the screen switcher with three made-up screens. The last one has the tab bar and its five pages.</summary>
public sealed class TabBarShowcase : Component
{
    private static readonly (string Icon, string Text)[] Tabs =
    [
        ("MenuCards", "Puzzle"), ("MenuChefs", "Chefs"), ("MenuPlay", "Slot"), ("MenuRestaurant", "Build"),
        ("GiftBox", "Shop"),
    ];

    public StateVariableHolder CurrentTabScreen = null!;
    public IntVariable PlayerLevel = null!;
    public KitchenConfig KitchenConfig = null!;

    private UIController switcher = null!;

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        PlayerLevel.Value = 1;
        KitchenConfig.IsLevelCompleted = true;
        CurrentTabScreen.Enums = [.. Tabs.Select(tab => Game.Assets.Get<EnumVariable>($"Tab{tab.Text}"))];
        var strip = new SceneObject { Name = "TabPages", RelativeSize = Vector2.One };
        foreach (var (i, tab) in Tabs.Index())
            strip.Children.Add(new Picture { Source = tab.Icon, Size = new(320, 320), Position = new((i - 2) * GameHost.CanvasSize.X, 0) });

        switcher = new UIController
        {
            PanelLogin = Screen("Login", Button("Menu", 0, () => switcher.ShowMainScreen())),
            PanelMainMenu = Screen("Menu",
                Button("Game", 0, () => switcher.ShowGameScreen()), Button("Login", 130, () => switcher.ShowLoginScreen())),
            PanelGame = Screen("Game", strip, Button("Menu", -330, () => switcher.ShowMainScreen()),
                new PanelHandlerBottomTabBar { PagesScrollBase = strip, CurrentScreenState = CurrentTabScreen, Tabs = Tabs }),
        };
        Object.Children.Add(new RayBackground(), switcher);
    }

    private static PushButton Button(string screen, float y, Action clicked) =>
        new() { Name = $"To{screen}", Text = screen, Size = new(300, 96), Position = new(0, y), Clicked = clicked };

    private static Mask Screen(string title, params ReadOnlySpan<SceneObject> content)
    {
        var screen = new Mask
        {
            RelativeSize = Vector2.One, Children = { new Title { Value = title, Size = new(500, 90), Position = new(0, -460) } },
        };
        screen.Children.Add(content);
        return screen;
    }
}

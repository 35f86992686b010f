using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.DevTools;
using Bistro.Game.Framework;

namespace Bistro.Tests.DevTools;

/// <summary>Starts the game in a developer scene, where single features run on made-up data.</summary>
public sealed class DevGame : ClientGame
{
    /// <summary>Buttons that end whatever another button of the scene has begun.</summary>
    private static readonly string[] WaysOut = ["TapToClaim", "Claim", "CloseCard", "ArenaCard0"];

    public DevGame(string scene, bool isCanned = true) : base(new() { Level = 12 })
    {
        Asset<DevOptions>().EnableTestResponse = isCanned;
        BistroGame.Start(Host, Settings, scene);
        Advance(2);
    }

    public T Script<T>() where T : class =>
        Host.Scenes.Loaded.Append(Host.Scenes.Persistent).SelectMany(root => root.GetAll<T>()).First();

    public void Type(string field, string text) => ((TextField)Find(field)).Value = text;

    /// <summary>Plays on as a developer would, until nothing keeps him from pressing the next button.</summary>
    public void Settle()
    {
        Advance(1);
        for (int i = 0; i < 40 && IsLocked; i++)
        {
            if (WaysOut.Select(TryFind).FirstOrDefault(found => found != null) is { } way) Tap(way);
            else if (Top is { } top) top.HidePanel();
            else if (Host.Scenes.Loaded[^1].Get<MiniGameScene>() is { } miniGame && i > 3) miniGame.Close();
            else Tap(GameHost.CanvasSize / 2);
            Advance(1);
        }
        Assert.False(IsLocked, Locks.LockingIDsToString());
    }
}

public sealed class DevSceneTests
{
    public static TheoryData<string> Scenes => [.. DevScenes.All.Select(scene => scene.Name).Where(name => name != "Debug")];

    [Theory, MemberData(nameof(Scenes))]
    public void ASceneOpensAllItsButtonsWorkAndEscapeLeadsBack(string scene)
    {
        using var game = new DevGame(DevScenes.List);
        game.Tap(scene, 2);
        game.Settle();
        // The buttons for tutorials aren't tried, as they start the real game and leave the scene for good.
        if (scene != "Tutorials") Assert.NotEqual(0, TapEveryButton(game, game.TryFind(nameof(Controls)) ?? game.Find(scene)));
        Assert.Equal(scene == "Services", game.Asset<StringVariable>("Jwt").Value != "");

        game.PressKey(Key.Back);
        game.Advance(0.1);
        Assert.Equal([DevScenes.List], game.Host.Scenes.Loaded.Select(loaded => loaded.Name));
    }

    /// <summary>
    /// Taps every button in the area once and returns how many there were. Buttons that a tap has brought up come first, because the next
    /// tap could close their page.
    /// </summary>
    private static int TapEveryButton(DevGame game, SceneObject area)
    {
        var (known, waiting) = (new HashSet<Button>(), new Stack<Button>());
        while (true)
        {
            foreach (var found in LiveButtons(area).Where(known.Add).Reverse()) waiting.Push(found);
            if (!waiting.TryPop(out var button)) return known.Count;
            if (!button.IsLive) continue;
            game.Tap(button);
            if (button is Dropdown dropdown) game.Tap(game.Find("Options").Find(dropdown.Options[1])!);
            if (button.Name == "Open")
            {
                game.Advance(1);
                Assert.True(game.Top != null || game.IsOn("IsChestOpeningActive"));
            }
            game.Settle();
        }
    }

    private static IEnumerable<Button> LiveButtons(SceneObject area) =>
        area.Children.Where(child => child.IsLive).SelectMany(child => child is Button button ? [button] : LiveButtons(child));
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;

namespace Bistro.Game.DevTools;

/// <summary>Starts the game and replays a tutorial in it. "Card walk" and "Outfit walk" need the option "--level 5".</summary>
public sealed class TutorialsScene : Component
{
    private static readonly (string Name, Func<TutorialQueue, Action> Replay)[] Choices =
    [
        ("First play", queue => FirstPlayOf(queue).StartTutorialFromSettings),
        ("Its end", queue => () =>
        {
            FirstPlayOf(queue).StartTutorialFromSettings();
            FirstPlayOf(queue).SoftSkipTutorial();
        }),
        ("Bet", queue => queue.StartTutorialBetMultiplierStartConditionFromSettings),
        ("Chefs", queue => queue.StartTutorialChefFromSettings),
        ("Cards", queue => queue.StartTutorialCollectibleCardsFromSettings),
        ("Outfits", queue => queue.StartTutorialCollectibleSkinsStartConditionFromSettings),
        ("Card walk", queue => queue.WalkThroughCards),
        ("Outfit walk", queue => queue.WalkThroughOutfits),
        ("Extra shield", queue => queue.PlayExtraShield),
        ("Extra energy", queue => queue.PlayExtraEnergy),
        ("Build reminder", queue => queue.StartTutorialRememberBuild),
    ];

    public TutorialOptions TutorialOptions = null!;
    public SceneLoader SceneLoader = null!;

    private static FirstPlay FirstPlayOf(TutorialQueue queue) => queue.Object.Get<FirstPlay>()!;

    protected override void Layout()
    {
        Object.Size = GameHost.CanvasSize;
        Object.Children.Add(new RayBackground());
        foreach (var (row, (name, replay)) in Choices.Index())
            Object.Children.Add(new PushButton
            {
                Name = name, Text = name, Size = new(460, 96), Position = new(0, row * 116 - 580), Clicked = () => Replay(replay),
            });
    }

    private void Replay(Func<TutorialQueue, Action> replay)
    {
        TutorialOptions.Replay = replay;
        SceneLoader.LoadSplash();
    }
}

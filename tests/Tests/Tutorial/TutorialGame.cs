using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using Bistro.GameServer;

namespace Bistro.Tests.Tutorial;

/// <summary>Runs the whole game with its tutorials, and a player who does what they show.</summary>
public sealed class TutorialGame(int level = 0, bool hasWholeCalendar = false)
    : ClientGame(new Scenario { HasTutorial = true, Level = level, HasWholeCalendar = hasWholeCalendar })
{
    public TutorialStep? Step => InScene<TutorialController>().CurrentTutorialStep;
    public string? StepName => Step?.StepEventName;

    public (long Coins, int Energy, int Shields, int Stars) Wallet => (
        Asset<LongVariable>("PlayerCoin").Value, Asset<IntVariable>("PlayerEnergy").Value,
        Asset<IntVariable>("PlayerShield").Value, Asset<IntVariable>("PlayerStar").Value);

    public static TutorialGame Start(int level = 0, Action<TutorialOptions>? options = null)
    {
        var game = new TutorialGame(level);
        options?.Invoke(game.Asset<TutorialOptions>());
        game.StartInMainScene();
        return game;
    }

    public T InScene<T>() where T : Component => Host.Scenes.Loaded.SelectMany(scene => scene.GetAll<T>()).First();

    /// <summary>
    /// Does what the tutorial shows, step by step, until it comes to the given step. Where there is nothing to do, it
    /// taps on the screen as impatient players do.
    /// </summary>
    public void PlayUntil(string? stepName, Action? meanwhile = null, int every = 1)
    {
        for (int move = 0; Step is var step && step?.StepEventName != stepName; move++)
        {
            Assert.True(move < 300 && step != null, $"Stuck in {step?.StepEventName}");
            var middle = new Vector2(320, 700);
            var button = ButtonOf(step!);
            if (step!.SwipeDirection != 0) Drag(middle, middle + new Vector2(200 * step.SwipeDirection, 0), seconds: 0.6);
            else if (button != null) Tap(button);
            else if (Top?.Object.Find("StartTutorial") is { } start) Tap(start);
            else if (Top != null && step.StepEventName == "profile") Tap("Save");
            else Tap(new Vector2(320, move % 2 == 0 ? 1100 : 250));
            if (move % every == every - 1) meanwhile?.Invoke();
            Advance(1);
        }
    }
}

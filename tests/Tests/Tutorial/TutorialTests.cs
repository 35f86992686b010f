using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Tutorial;

public sealed class TutorialTests
{
    private static readonly (long, int, int, int) EndOfScript =
        (TutorialRules.EndCoins, TutorialRules.EndEnergy, TutorialRules.EndShields, TutorialRules.EndStars);

    [Fact]
    public void TheFirstPlayEndsWithTheWalletThatTheServerGives()
    {
        using var game = Start(new() { HasTutorial = true });
        PlayUntil(game, "profile");
        Assert.Equal(EndOfScript, Wallet(game));
        Assert.False(game.Server.Act(turn => turn.Player.Profile.TutorialCompleted));

        PlayUntil(game, null);
        game.Advance(3);
        Assert.Equal(EndOfScript, Wallet(game));
        Assert.Equal(2, game.Asset<IntVariable>("PlayerLevel").Value);
        game.Tap("SpinButton");
        game.Advance(0.5);
        Assert.True(game.Asset<BoolVariable>("IsSlotSpinning").Value);
    }

    [Fact]
    public void SkippingTwiceLeadsToTheSameEnd()
    {
        using var game = Start(new() { HasTutorial = true });
        game.Tap("SkipTutorial");
        game.Raise("OnButtonClickedSkipTutorial");
        game.Advance(2);
        game.Tap("GuestButton");
        game.Advance(7);
        Assert.Null(Step(game));
        Assert.Equal(EndOfScript, Wallet(game));
    }

    [Fact]
    public void TheBetIsTaughtOnLevelThree()
    {
        using var game = Start(new() { HasTutorial = true, Level = 3 });
        Assert.Equal("raise_bet", Step(game)?.StepEventName);
        PlayUntil(game, null);
        Assert.Equal(2, game.Asset<IntVariable>("BetMultiplier").Value);
        Assert.False(game.Asset<LockStateController>(nameof(LockStateController)).IsAnyObjectIdLocking());
    }

    private static ClientGame Start(Bistro.GameServer.Scenario scenario)
    {
        var game = new ClientGame(scenario);
        game.StartInMainScene();
        return game;
    }

    private static (long, int, int, int) Wallet(ClientGame game) => (
        game.Asset<LongVariable>("PlayerCoin").Value, game.Asset<IntVariable>("PlayerEnergy").Value,
        game.Asset<IntVariable>("PlayerShield").Value, game.Asset<IntVariable>("PlayerStar").Value);

    private static TutorialStep? Step(ClientGame game) =>
        game.Host.Scenes.Loaded.SelectMany(scene => scene.GetAll<TutorialController>()).First().CurrentTutorialStep;

    /// Does what each step shows, and is as impatient as players are.
    private static void PlayUntil(ClientGame game, string? stepName)
    {
        for (int move = 0; Step(game) is var step && step?.StepEventName != stepName; move++)
        {
            Assert.True(move < 300, $"Stuck in {step?.StepEventName}");
            var middle = new Vector2(320, 700);
            var popup = game.Asset<VisiblePanels>(nameof(VisiblePanels)).Top;
            var button = game.TryFind("TutorialOk") ?? game.TryFind("Enter") ?? game.TryFind("WildContinue") ?? step!.TargetObject?.Invoke();
            if (step!.SwipeDirection != 0) game.Drag(middle, middle + new Vector2(200 * step.SwipeDirection, 0), seconds: 0.6);
            else if (button != null) game.Tap(button);
            else if (popup?.Object.Find("StartTutorial") is { } start) game.Tap(start);
            else if (popup != null && step.StepEventName == "profile") game.Tap("Save");
            else game.Tap(new Vector2(320, move % 2 == 0 ? 1100 : 250));
            game.Advance(1);
        }
    }
}

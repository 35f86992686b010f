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

    [Fact]
    public void RandomInputAbsencesAndStatesOfTheServerChangeNothing()
    {
        using var game = Start(new() { HasTutorial = true });
        var random = new Random(1);
        PlayUntil(game, "ask_name", meanwhile: () =>
        {
            if (Step(game)!.StepEventName is "level_prize" or "ask_name") return;
            game.Raise("RequestPlayerState");
            if (random.Next(3) == 0)
            {
                game.Host.SetInBackground(true);
                game.Host.SetInBackground(false, secondsAway: 11);
            }
            game.Tap(Anywhere());
            game.Drag(Anywhere(), Anywhere());
        });
        Assert.Equal(EndOfScript, Wallet(game));

        // But for the corner with Skip.
        Vector2 Anywhere() => new(random.Next(640), random.Next(1280));
    }

    [Theory]
    [InlineData("Chefs"), InlineData("Cards"), InlineData("Outfits"), InlineData("Card walk"), InlineData("Outfit walk")]
    public void EachLessonCanBeReplayedToItsEnd(string lesson)
    {
        using var game = new ClientGame(new() { Level = 5 });
        Bistro.Game.BistroGame.Start(game.Host, game.Settings, "Tutorials");
        game.Advance(0.5);
        game.Tap(lesson);
        game.Advance(1);
        game.Tap("GuestButton");
        game.Advance(7);
        Assert.NotNull(Step(game));
        PlayUntil(game, null, meanwhile: () => game.PressKey(Key.Back), every: 10);
        Assert.False(game.Asset<BoolVariable>("IsBottomMenuLocked").Value);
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
    private static void PlayUntil(ClientGame game, string? stepName, Action? meanwhile = null, int every = 1)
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
            if (move % every == every - 1) meanwhile?.Invoke();
            game.Advance(1);
        }
    }
}

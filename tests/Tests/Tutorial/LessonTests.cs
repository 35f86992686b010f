using Bistro.Engine;
using Bistro.Game;
using Bistro.Game.Framework;
using Bistro.Game.Shop;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.Tutorial;

public sealed class LessonTests
{
    [Theory]
    [InlineData(2, "raise_bet bet_raised chefs_unlocked"), InlineData(3, "cards_unlocked"), InlineData(4, "skins_unlocked")]
    public void ALevelsPrizeLeadsToItsLessons(int levelBefore, string lessons)
    {
        using var game = new TutorialGame(levelBefore);
        game.Host.Preferences.Set("IsTutorialBetMultiplierCompleted", levelBefore >= 3 ? 1 : 0);
        game.Host.Preferences.Set("IsTutorialChefsUnlockedCompleted", levelBefore >= 3 ? 1 : 0);
        game.Host.Preferences.Set("IsTutorialCollectibleCardsCompleted", levelBefore >= 4 ? 1 : 0);
        game.StartInMainScene();
        game.TurnToRestaurant();
        game.BuildLastStar();
        for (int move = 0; move < 60 && game.Step == null; move++)
        {
            if ((game.TryFind("NextLevel") ?? game.TryFind("Claim") ?? game.TryFind("CollectOutfit")) is { } button) game.Tap(button);
            else if (game.Top != null) game.PressKey(Key.Back);
            else game.Tap(GameHost.CanvasSize / 2);
            game.Advance(1);
        }
        Assert.NotNull(game.Step);
        game.PlayUntil(null, meanwhile: () => game.PressKey(Key.Back), every: 4);
        game.Advance(1);
        Assert.Equal(lessons, string.Join(' ', game.Reported("tutorial_step").Select(line => line.Split("step=")[1].Split(' ')[0])));
        Assert.False(game.IsLocked);
    }

    [Theory, InlineData(Key.Space), InlineData(Key.Back)]
    public void TheBetIsTaughtOnce(Key okay)
    {
        using var game = TutorialGame.Start(level: 3);
        Assert.Equal("raise_bet", game.StepName);
        game.PlayUntil("bet_raised");
        Assert.Equal(2, game.Asset<IntVariable>("BetMultiplier").Value);
        game.Advance(2);
        game.PressKey(okay);
        game.Advance(1);
        Assert.NotEqual("bet_raised", game.StepName);
        game.Restart();
        Assert.NotEqual("raise_bet", game.StepName);
    }

    /// <summary>A button that was tapped just before mustn't beat during the lesson, nor act when it is over.</summary>
    [Fact]
    public void ALessonEndsWhatWasTappedBefore()
    {
        using var game = LogIn(level: 3);
        game.Tap("Menu");
        Assert.True(game.Asset<AwaitedTap>().IsOn);
        game.Until(() => game.Step != null);
        game.Advance(0.1);
        Assert.False(game.Asset<AwaitedTap>().IsOn);
    }

    /// <summary>
    /// Presses the coins, which lead to the shop, and releases them when a lesson has just begun. The shop mustn't open over the lesson, as
    /// it can't be closed until that has ended.
    /// </summary>
    [Fact]
    public void AButtonThatIsStillPressedWhenALessonBeginsOpensNothing()
    {
        using var game = LogIn(level: 3);
        var coins = game.Find("Coins");
        var place = coins.ToCanvas(coins.Size / 2);
        game.Press(place);
        game.Until(() => game.Step != null);
        game.Release(place);
        game.Advance(1);
        Assert.Null(game.Top);
    }

    /// <summary>Who has closed a popup by the back key may still hold it when a lesson begins. The system then reports it again.</summary>
    [Fact]
    public void AKeyThatIsStillHeldWhenALessonBeginsDoesNotEndIt()
    {
        using var game = LogIn(level: 4);
        game.Host.Input.KeyDown(Key.Back);
        game.Until(() => game.Top != null);
        game.Host.Input.KeyDown(Key.Back);
        game.Advance(1);
        Assert.IsType<PanelHandlerGenericInfo>(game.Top);
    }

    /// <summary>
    /// Somebody who closes the popups after the login by the back key may press it once too often. The question whether he wants to leave
    /// must not cover what the game celebrates next.
    /// </summary>
    [Fact]
    public void TheBackKeyAsksAfterALessonAndNotOverIt()
    {
        using var game = new TutorialGame(level: 30);
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton");
        game.Until(() => game.IsOn("IsBottomMenuLocked"));
        for (; game.IsOn("IsBottomMenuLocked"); game.PressKey(Key.Back)) Assert.Null(game.Top);
        game.PressKey(Key.Back);
        Assert.IsType<PanelHandlerLeaveApp>(game.Top);
    }

    [Fact]
    public void AnExtraShieldAndExtraEnergyAreShownOneAfterTheOtherAndOnce()
    {
        using var game = new TutorialGame(level: 30);
        var heard = game.Hear("TutorialQueuedEnd", "QueuedTutorialsEnded");
        game.StartInMainScene();
        game.Advance(8);
        Assert.Equal(["TutorialQueuedEnd", "TutorialQueuedEnd"], heard.Where(name => name != "QueuedTutorialsEnded"));
        Assert.Single(heard, "QueuedTutorialsEnded");
        Assert.False(game.IsLocked);

        game.Restart();
        Assert.Equal((null, null, false), (game.TryFind("ExtraShieldInfo"), game.TryFind("ExtraEnergy"), game.IsLocked));
    }

    [Fact]
    public void WhoCouldFinishHisRestaurantIsRemindedOnceAndLedThere()
    {
        using var game = TutorialGame.Start(level: 2);
        var win = new SpinPlayResponseV6 { IsSuccess = true, Reels = [Symbol.Sack, Symbol.Sack, Symbol.Sack], Code = SpinOutcome.Coin };
        game.Server.Script = path => path == "spin" ? new ApiReply(200, WireJson.Write(win)) : null;
        game.Asset<LongVariable>("PlayerCoin").Value = 1000;
        Spin();
        Assert.Null(game.Top);

        game.Asset<LongVariable>("PlayerCoin").Value = 1_000_000_000;
        game.Tap("SpinButton");
        game.Until(() => game.Shows("Jackpot"));
        game.Advance(1);
        Assert.Null(game.Top);
        game.Advance(4);
        Assert.IsType<PanelHandlerBuildReminder>(game.Top);
        Assert.True(game.Find("Button_Meta").Contains(game.Find("BuildReminderMetaButton").CanvasPosition));
        game.Tap("BuildReminderMetaButton");
        game.Advance(1);
        Assert.Equal((int)GamePage.Restaurant, game.Asset<IntVariable>("ScreenIndex").Value);

        game.Tap("BackToSlot");
        game.Advance(1);
        Spin();
        Assert.Null(game.Top);

        void Spin()
        {
            game.Tap("SpinButton");
            game.Advance(5);
        }
    }

    [Theory]
    [InlineData("Button_Meta", GamePage.Restaurant, null)]
    [InlineData("Menu", GamePage.Slot, typeof(PanelHandlerHamburgerMenu))]
    public void WhoTapsAButtonDuringTheWinIsRemindedOnlyAfterTheNextOne(string button, GamePage page, Type? popup)
    {
        using var game = TutorialGame.Start(level: 2);
        var win = new SpinPlayResponseV6 { IsSuccess = true, Reels = [Symbol.Sack, Symbol.Sack, Symbol.Sack], Code = SpinOutcome.Coin };
        game.Server.Script = path => path == "spin" ? new ApiReply(200, WireJson.Write(win)) : null;
        game.Asset<LongVariable>("PlayerCoin").Value = 1_000_000_000;
        game.Tap("SpinButton");
        game.Until(() => game.Shows("Jackpot"));
        game.Tap(button);
        game.Advance(6);
        Assert.Equal(((int)page, popup), (game.Amount("ScreenIndex"), game.Top?.GetType()));

        game.PressKey(Key.Back);
        game.Advance(1);
        game.Tap("SpinButton");
        game.Until(() => game.Top is PanelHandlerBuildReminder);
    }

    [Fact]
    public void TheReminderDoesNotCoverWhatOpensWhenTheEnergyIsGone()
    {
        using var game = TutorialGame.Start(level: 2);
        var win = new SpinPlayResponseV6 { IsSuccess = true, Reels = [Symbol.Coin, Symbol.Coin, Symbol.Coin], Code = SpinOutcome.Coin };
        game.Server.Script = path => path == "spin" ? new ApiReply(200, WireJson.Write(win)) : null;
        game.Asset<LongVariable>("PlayerCoin").Value = 1_000_000_000;
        game.Asset<IntVariable>("PlayerEnergy").Value = 1;
        game.Tap("SpinButton");
        game.Advance(8);
        Assert.IsType<PanelHandlerOutOfOffer>(game.Top).HidePanel();
        game.Advance(2);
        Assert.IsType<PanelHandlerBuildReminder>(game.Top);
    }

    [Theory]
    [InlineData("Its end"), InlineData("Card walk"), InlineData("Outfit walk")]
    public void WhatIsReplayedCanBePlayedToItsEnd(string lesson)
    {
        using var game = new TutorialGame(level: 5);
        game.Asset<TutorialOptions>().OffersLessons = false;
        BistroGame.Start(game.Host, game.Settings, "Tutorials");
        game.Advance(0.5);
        game.Tap(lesson);
        game.Advance(1);
        game.Tap("GuestButton");
        game.Advance(7);
        Assert.NotNull(game.Step);
        game.PlayUntil(null);
        game.Advance(2);
        Assert.False(game.IsOn("IsBottomMenuLocked"));
        Assert.Equal(lesson == "Card walk", game.Top != null);
        Assert.Equal(5, game.Asset<IntVariable>("PlayerLevel").Value);
        Assert.Equal(lesson == "Outfit walk" ? 1003 : 1001, game.Asset<ChefSkinPlayer>().CurrentSkinId);
    }

    /// <summary>Logs a new player in who has a lesson to come. It hasn't begun yet.</summary>
    private static TutorialGame LogIn(int level)
    {
        var game = new TutorialGame(level);
        BistroGame.Start(game.Host, game.Settings);
        game.Advance(0.5);
        game.Tap("GuestButton", seconds: 1.5);
        return game;
    }
}

using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Tutorial;
using Bistro.Game.Ui;
using Bistro.GameServer;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Tutorial;

public sealed class TutorialTests
{
    private static readonly (long, int, int, int) EndOfScript =
        (TutorialRules.EndCoins, TutorialRules.EndEnergy, TutorialRules.EndShields, TutorialRules.EndStars);

    [Fact]
    public void TheFirstPlayAsksNoServerAndEndsWithTheWalletThatTheServerGives()
    {
        using var game = TutorialGame.Start();
        game.Server.Requests.Clear();
        game.PlayUntil("profile");
        Assert.Equal(EndOfScript, game.Wallet);
        Assert.All(game.Server.Requests, path => Assert.Matches(@"\.\w+$", path));

        var journeys = game.Hear("AnimationEndMapAdvanceToNewLocation");
        game.PlayUntil(null);
        game.Advance(3);
        Assert.Single(journeys);
        Assert.Equal(EndOfScript, game.Wallet);
        Assert.Equal(2, game.Asset<IntVariable>("PlayerLevel").Value);
        Assert.Contains("name=first_tutorial", game.Reported("tutorial_complete").Single());
        game.Tap("SpinButton");
        game.Advance(0.5);
        Assert.True(game.IsOn("IsSlotSpinning"));
    }

    [Fact]
    public void TheSpaceBarSpinsFromTheFirstSpinOn()
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("spin_coins");
        game.Advance(2);
        game.PressKey(Key.Space);
        game.Advance(0.5);
        Assert.True(game.IsOn("IsSlotSpinning"));
    }

    /// <summary>
    /// The tutorial asks for a swipe, which can be done with two fingers on a touchpad. Both directions must turn the page, because the
    /// system's settings decide which one is reported.
    /// </summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void ATouchpadSwipesToo(int way)
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("to_restaurant");
        game.Advance(2);
        game.Host.Input.Wheel(new(way, 0));
        game.Advance(1);
        Assert.Equal("build_statue", game.StepName);
    }

    [Theory, InlineData(Key.Space), InlineData(null)]
    public void WhoStaysHasNotYetReadWhatTheChefSays(Key? key)
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("praise");
        game.Advance(2);
        game.PressKey(Key.Back);
        game.Advance(0.5);
        if (key is { } pressed) game.PressKey(pressed);
        else game.Tap("CloseButton");
        game.Advance(0.5);
        Assert.Equal((null, "praise"), (game.Top, game.StepName));
        game.PressKey(Key.Space);
        game.Advance(0.5);
        Assert.NotEqual("praise", game.StepName);
    }

    [Theory, InlineData("WildSpinButton", 4), InlineData("TutorialInfo", 5)]
    public void WhoAnswersTheChefOnTheWildGamesButtonHasSpun(string tapped, int spinsLeft)
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("wild_intro");
        game.Until(() => game.Shows("TutorialInfo"));
        game.Advance(1);
        game.Tap(game.Find(tapped).CanvasPosition);
        game.Advance(1);
        Assert.Equal(("wild", spinsLeft), (game.StepName, game.Asset<IntVariable>("WildFoodCounter").Value));
    }

    /// <summary>
    /// One tap on "Skip" ends the tutorial. The button is widest in German, and even there it must
    /// not cover the lowest button for building.
    /// </summary>
    [Fact]
    public void WhoTapsOnTheEdgeOfTheLowestBuildButtonDoesNotSkip()
    {
        using var game = new TutorialGame();
        game.Asset<LocalizationManager>().SelectLocale("de");
        game.StartInMainScene();
        game.PlayUntil("build_all");
        game.Advance(1);
        var build = game.Find("Build_vehicle");
        Assert.False(game.Find("SkipTutorial").Contains(build.ToCanvas(new(12, 70))));
    }

    [Fact]
    public void NoKeySkips()
    {
        using var game = TutorialGame.Start();
        for (int press = 0; press < 4; press++)
        {
            game.PressKey(Key.Tab);
            game.PressKey(Key.Enter);
            game.Advance(0.5);
        }
        Assert.DoesNotContain("tutorial/done", game.Server.Requests);
    }

    [Fact]
    public void WhoHasHisNameFromFacebookIsNotAskedForOne()
    {
        using var game = TutorialGame.Start();
        game.Asset<IntVariable>("LoginType").Value = LoginTypes.SocialNetwork;
        game.InScene<FirstPlay>().SoftSkipTutorial();
        game.PlayUntil(null);
        Assert.DoesNotContain(game.Reported("tutorial_step"), step => step.Contains("ask_name"));
    }

    /// <summary>
    /// The gift calendar opens on a later level than the one on which the player has logged in. Whoever plays the tutorial to its end must
    /// still get the same first gift as somebody who skips it and is then logged in once more.
    /// </summary>
    [Fact]
    public void WhoPlaysTheTutorialToItsEndGetsTheSameFirstGiftAsWhoSkipsIt()
    {
        using var game = new TutorialGame(hasWholeCalendar: true);
        game.StartInMainScene();
        game.InScene<FirstPlay>().SoftSkipTutorial();
        game.PlayUntil(null);
        game.CollectFor(8);
        Assert.IsType<PanelHandlerRewardCalendar>(game.Top);
        var gift = Assert.Single(game.Asset<RewardCalendarConfig>().RewardDates[0].Rewards.ContainedRewards);
        Assert.Equal(Prizes.Coins(TutorialRules.EndLevel, spins: 5).Value, gift.Value);
    }

    [Fact]
    public void AStepThatWaitsForThePlayerAllocatesNothing()
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("to_slot");
        game.Advance(6);
        Assert.Equal(0, TestGame.BytesOfFrames(game.Host, 20));
    }

    [Fact]
    public void RandomInputAbsencesAndStatesOfTheServerChangeNothing()
    {
        using var game = TutorialGame.Start();
        var random = new Random(1);
        game.PlayUntil("ask_name", meanwhile: () =>
        {
            if (game.StepName == "ask_name") return;
            game.Raise("RequestPlayerState");
            if (random.Next(3) == 0)
            {
                game.Host.SetInBackground(true);
                game.Host.SetInBackground(false, secondsAway: 11);
            }
            game.PressKey(Key.Back);
            game.Tap(Anywhere());
            game.Drag(Anywhere(), Anywhere());
        });
        Assert.Equal(EndOfScript, game.Wallet);

        // Chooses any place above the button "Skip".
        Vector2 Anywhere() => new(random.Next(640), random.Next(1280));
    }

    /// <summary>
    /// The player turns to another window for ten seconds, at many different moments of a step in which somebody only talks. The step must
    /// stay. Only a longer absence may skip it.
    /// </summary>
    [Fact]
    public void AnAbsenceOfTenSecondsChangesNothingWheneverItBegins()
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("praise");
        for (int i = 0; i < 12; i++)
        {
            game.Host.SetInBackground(true);
            game.Host.SetInBackground(false, secondsAway: 10);
            Assert.Equal("praise", game.StepName);
            game.Advance(0.15);
        }
        game.Host.SetInBackground(true);
        game.Host.SetInBackground(false, secondsAway: 10.1);
        Assert.Equal("spin_failed_heist", game.StepName);
    }

    [Theory]
    [InlineData(false), InlineData(true)]
    public void SkippingTwiceLeadsToTheSameEndWithoutAnotherLogin(bool isReplyLost)
    {
        using var game = TutorialGame.Start();
        if (isReplyLost) game.Server.Api.Faults.Always = new Fault { CutReply = true, Path = "tutorial/done" };
        game.Tap("SkipTutorial");
        game.Raise("OnButtonClickedSkipTutorial");
        game.Advance(1);
        game.Server.Api.Faults.Always = null;
        game.Advance(12);
        Assert.Equal((null, EndOfScript, false), (game.StepName, game.Wallet, game.IsLocked));
        Assert.Equal(2, game.Server.Requests.Count(path => path.EndsWith("guest")));
    }

    [Fact]
    public void AnInvitationOutlivesAnEndInTheMiddleAndAReplyWithoutAStateLeadsToTheSameEnd()
    {
        using var game = TutorialGame.Start();
        string friend = SimulatedPlayers.IdOf(3);
        game.Asset<AttributionService>().DeepLinkReceived!(GameAddress.Read($"bistro://open?af_sub1={friend}")!);
        game.RestartProgram();
        game.EnterAgain();
        game.Server.Tamper = (path, body) => path == "tutorial/done" ? "{}" : body;
        game.Tap("SkipTutorial");
        game.Advance(9);
        Assert.Equal((null, EndOfScript, 2), (game.StepName, game.Wallet, game.Asset<IntVariable>("PlayerLevel").Value));
        Assert.Equal(friend, game.Server.Act(turn => turn.Player.Invitations.ReferrerId));
    }

    [Fact]
    public void ASoftSkipLeadsToTheFinishedRestaurantAndALostReplyToTheSameEnd()
    {
        using var game = TutorialGame.Start();
        game.InScene<FirstPlay>().SoftSkipTutorial();
        game.Advance(1);
        Assert.Equal(("restaurant_complete", (int)GamePage.Restaurant), (game.StepName, game.Asset<IntVariable>("ScreenIndex").Value));
        Assert.Equal((TutorialRules.EndCoins, 12, 1, TutorialRules.EndStars), game.Wallet);
        Assert.Equal(30, game.Host.Preferences.GetProtected("TutorialStepIndex", 0));

        game.Server.Api.Faults.Always = new Fault { CutReply = true, Path = "tutorial/done" };
        game.PlayUntil("done");
        var leavesMap = game.Hear("ReturnFromMapAfterLevelCompletion");
        game.Advance(8);
        Assert.Empty(leavesMap);
        game.Server.Api.Faults.Always = null;
        game.Tap("Answer");
        game.Advance(1);
        game.PlayUntil(null);
        game.Advance(3);
        Assert.Equal((EndOfScript, false), (game.Wallet, game.IsLocked));
    }

    /// <summary>
    /// Closes the game in the middle of the tutorial and starts it again. The player must have all that he had, and go on with the same
    /// step. Only a raid or wild game begins again, with the spin that leads to it.
    /// </summary>
    [Theory]
    [InlineData("spin_shield", "spin_shield"), InlineData("to_slot", "to_slot"), InlineData("attack_win", "spin_attack")]
    [InlineData("wild_intro", "spin_wild"), InlineData("build_all", "build_all"), InlineData("profile", "profile")]
    public void WhoClosesTheGameMidwayGoesOnWithAllThatHeHad(string closedAt, string goesOnAt)
    {
        using var game = TutorialGame.Start();
        game.PlayUntil(goesOnAt);
        game.Advance(2);
        if (goesOnAt == "build_all") game.Tap(game.Step!.TargetObject!()!);
        var wallet = game.Wallet;
        game.PlayUntil(closedAt);
        game.Restart();
        Assert.Equal((goesOnAt, wallet), (game.StepName, game.Wallet));

        game.PlayUntil(null);
        game.Advance(3);
        Assert.Equal((EndOfScript, false), (game.Wallet, game.IsLocked));
    }

    [Fact]
    public void NoWordsCoverTheTowerWhileItGrows()
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("build_all");
        game.Advance(2);
        Assert.True(game.Shows("TutorialInfo"));
        game.Tap(game.Step!.TargetObject!()!);
        game.Advance(0.3);
        Assert.Equal(("build_all", false), (game.StepName, game.Shows("TutorialInfo")));
    }

    [Fact]
    public void NobodyCheersAtARaidThatFailsButWhatWasMissedIsSeen()
    {
        using var game = TutorialGame.Start();
        foreach (var (step, isFeast) in new[] { ("attack_win", true), ("blocked_attack_win", false), ("failed_heist_end", false) })
        {
            game.PlayUntil(step);
            if (step == "failed_heist_end") game.Until(() => game.Find("HeistCase0").Parent!.Parent!.Words().Contains("200,000"));
            game.Until(() => game.Shows("RaidContinue"));
            Assert.Equal(isFeast, game.Shows("RaidConfetti"));
        }
    }

    [Fact]
    public void TheLootOfARaidIsSeenToArrive()
    {
        using var game = TutorialGame.Start();
        game.PlayUntil("attack_win");
        game.Until(() => game.Shows("RaidContinue"));
        game.Tap("RaidContinue");
        game.Until(() => game.Shows("Loot"));
        Assert.Equal(("+60,000", "60,000"), (game.TextOf("Loot"), Counted()));
        game.Advance(2);
        Assert.Equal("120,000", Counted());

        string Counted() => ((Counter)game.Find("Coins")).Text;
    }

    [Fact]
    public void AnyStepCanBeTheFirstWithWhatThePlayerHasThere()
    {
        using var game = TutorialGame.Start(options: options => options.DefaultTutorialIndexToStart = 24);
        Assert.Equal(("praise", 792_000, 13), (game.StepName, game.Wallet.Coins, game.Wallet.Energy));
    }

    [Fact]
    public void TheEnergyTimerRefillsWithoutTheServer()
    {
        using var game = TutorialGame.Start();
        var timer = game.Asset<CountdownData>("CountdownDataPlayerEnergy");
        timer.SetEndTime(game.Asset<LongVariable>("ServerTime").Value + 2000);
        game.Advance(4);
        Assert.Equal(TutorialRules.StartEnergy + 5, game.Wallet.Energy);
        Assert.InRange(timer.RemainingTimeCountdown, 3590, 3600);
        Assert.DoesNotContain("state", game.Server.Requests);
    }

    [Fact]
    public void TheServerLetsNobodySpinBeforeTheEndAndPaysThatOnce()
    {
        using var player = new ServerPlayer(new() { HasTutorial = true });
        Assert.False(player.Post<SpinPlayResponseV6>("spin", 6, new { bet = 1 }).IsSuccess);

        player.Post<TutorialDoneResponse>("tutorial/done", 4, new TutorialDoneRequest { IsNewPlayer = true, ReferrerId = "nobody" });
        Assert.Null(player.Act(turn => turn.Player.Invitations.ReferrerId));
        Assert.True(player.Post<SpinPlayResponseV6>("spin", 6, new { bet = 1 }).IsSuccess);
        player.Act(turn => { turn.Player.Wallet.Coin = 7; });
        player.Post<TutorialDoneResponse>("tutorial/done", 4, new TutorialDoneRequest());
        Assert.Equal(7, player.Act(turn => turn.Player.Wallet.Coin));
    }

    [Theory, InlineData(0), InlineData(20)]
    public void ARivalComesTenMinutesAfterTheEndHoweverLongThatTook(int hours)
    {
        using var player = new ServerPlayer(new() { HasTutorial = true });
        Assert.Empty(player.State.UnreadNews!);
        player.Clock.Now += TimeSpan.FromHours(hours);
        player.Post<TutorialDoneResponse>("tutorial/done", 4, new TutorialDoneRequest());
        player.Post<RestaurantBuildV2Response>("restaurant/build", 2, new RestaurantBuildV2Request { Structure = "farm" });
        Assert.Empty(player.State.UnreadNews!);
        player.Clock.Now += TimeSpan.FromMinutes(11);
        Assert.NotEmpty(player.State.UnreadNews!);
    }
}

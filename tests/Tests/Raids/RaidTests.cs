using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Raids;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.GameServer.LiveOps;
using Bistro.GameServer.Opponents;
using Bistro.GameServer.Raids;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;
using Bistro.GameServer.World;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.Raids;

public sealed class RaidTests
{
    [Fact]
    public void APerfectHeistWinsWhatTheCardPromisedAndMonkeyBetAndCrazeFlyIntoIt()
    {
        using var game = new RaidGame(turn =>
        {
            RaidGame.Feed(turn, Chefs.Monkey);
            Prizes.Credit(turn, default, Boosters.Prize(BoosterKind.CoinCraze));
        });
        var victim = game.Server.Act(turn => turn.Player.Raids.NextVictim!);
        long owned = game.Server.Act(turn => Rivals.Find(turn, victim.Id)!.Coins);
        Assert.Contains(victim.Coins.ToKMB(), string.Concat(game.Find("NextVictim").Words()));
        game.Asset<IntVariable>("BetMultiplier").Value = 3;
        game.Rig = turn => Array.Sort(turn.Player.Raids.Heist!.Cases);
        long before = game.Coins;
        game.Land(SpinOutcome.Heist);

        Assert.Equal(victim.Coins.ToPrice(), ((PriceTag)game.Find("EnemyCoins")).Amount);
        foreach (int index in (int[])[2, 2, 1, 0]) game.Tap($"HeistCase{index}");
        var shown = new List<string>();
        game.Until(() =>
        {
            if (game.TryFind("RaidAmount") != null) shown.Add(game.AmountShown);
            return game.TryFind("RaidContinue") != null;
        });
        long withMonkey = victim.Coins + victim.Coins / 10, total = withMonkey * 3 * 3 / 2;
        Assert.Equal(new[] { victim.Coins, withMonkey, withMonkey * 3, total }.Select(NumberFormat.ToPrice), shown.Distinct());
        Assert.Equal($"({victim.Coins.ToPrice()} + {(withMonkey - victim.Coins).ToPrice()}) × 3 + {(withMonkey * 3 / 2).ToPrice()}",
            game.TextOf("RaidSum"));
        Assert.Equal("0", ((PriceTag)game.Find("EnemyCoins")).Amount);
        Assert.Equal(2, game.Server.Requests.Count(path => path == "heist"));

        game.GoHome();
        Assert.Equal((before + total, "GameStateCore", false), (game.Coins, game.State, game.IsLocked));
        Assert.Contains(game.Server.Act(turn => Rivals.Find(turn, turn.Player.Raids.NextVictim!.Id)!.Name), game.Find("NextVictim")
            .Words());
        string report = Assert.Single(game.Reported("heist_finished"));
        Assert.Contains($"opponent_id={victim.Id} ", report);
        Assert.Contains($"opponent_coin={owned} ", report);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoActsWhileTheWinIsReckonedUpSeesTheSumAtOnce_AndLeavesWithTheNextTapOrKey(bool byKey)
    {
        using var game = new RaidGame(turn => RaidGame.Feed(turn, Chefs.Eagle));
        game.Asset<IntVariable>("BetMultiplier").Value = 3;
        long before = game.Coins;
        var completed = game.Hear("SabotageCompleted");
        game.Land(SpinOutcome.Sabotage);
        game.Tap(game.Crosshairs[1]);
        game.Until(() => game.Shows("RaidAmount"));
        var place = game.Host.Input.Viewport.ToWindow(game.Find("RaidTap").CanvasPosition);
        Act(clicks: 1);
        Assert.EndsWith(") × 3", game.TextOf("RaidSum"));
        string sum = game.AmountShown;
        Assert.Empty(completed);
        Act(clicks: 2);
        Act(clicks: 3);
        game.AwaitCurtain();
        game.Advance(1);
        Assert.Equal((1, sum), (completed.Count, (game.Coins - before).ToPrice()));

        void Act(int clicks)
        {
            if (byKey) game.PressKey(Key.Back);
            else
            {
                game.Host.Input.PointerDown(place, clicks);
                game.Host.Input.PointerUp(place);
                game.Advance(0.1);
            }
        }
    }

    [Theory, InlineData(PanelType.Heist), InlineData(PanelType.Sabotage)]
    public void TheThiefOrRocketIsInTheMiddleWhenTheCurtainBeginsToClose(PanelType raid)
    {
        using var game = new TestGame();
        var announcement = game.Put(new HeistSabotageOutcomeAnimationController(raid));
        var closing = game.Hear($"{raid}OutcomeAnimationEnd");
        announcement.PlayTransitionAnimation();
        game.Until(() => closing.Count > 0);
        var figure = announcement.Object.Children[0].Children.OfType<Skeleton>().Single();
        Assert.Equal(GameHost.CanvasSize.X / 2, figure.CanvasPosition.X, tolerance: 30f);
    }

    [Fact]
    public void TheStageOfAHeistGetsDarkByAndByWhenTheWinComes()
    {
        using var game = new RaidGame { Rig = turn => Array.Sort(turn.Player.Raids.Heist!.Cases) };
        game.Land(SpinOutcome.Heist);
        foreach (int index in (int[])[2, 2, 1, 0]) game.Tap($"HeistCase{index}");
        double before = 0;
        game.Until(() =>
        {
            before = LightInTheMiddle();
            game.Advance(1 / 60.0);
            return game.TryFind("RaidWin") != null;
        });
        Assert.InRange(LightInTheMiddle(), before * 0.8, before * 1.2);

        double LightInTheMiddle()
        {
            using var picture = game.Screenshot(20);
            return Enumerable.Range(5, 10).Average(x => (double)picture.GetPixel(x, picture.Height / 2).Green);
        }
    }

    [Fact]
    public void TheCounterShowsTheLootWhenItLandsAndNothingOfTheNextSpin()
    {
        using var game = new RaidGame();
        string before = Shown();
        game.Land(SpinOutcome.Heist, holdsButton: true);
        game.Tap("HeistCase0");
        game.Tap("HeistCase1");
        game.AwaitWin();
        string after = game.Coins.ToPrice();
        var script = game.Server.Script;
        game.Server.Script = path =>
        {
            if (path == "spin") game.Server.Act(turn => { turn.Player.Wallet.Coin += 5_000_000; });
            return script(path);
        };
        game.PressKey(Key.Space);
        game.Until(() => game.IsOn("IsSlotSpinning"));
        Assert.Equal(before, Shown());
        string shown = before;
        for (double waited = 0; game.IsOn("IsSlotSpinning"); waited += 0.02)
        {
            Assert.InRange(waited, 0, 20);
            shown = Shown();
            game.Advance(0.02);
        }
        Assert.Equal(after, shown);

        string Shown() => ((Counter)game.Find("Coins")).Text;
    }

    /// <summary>
    /// The reply to the spin that wins a second heist lacks the victim. The game must close the cases that were opened in the first heist,
    /// or the player could never finish this one.
    /// </summary>
    [Fact]
    public void AHeistWhoseVictimIsMissingInTheReplyCanBePlayedToItsEnd()
    {
        using var game = new RaidGame();
        foreach (bool isDamaged in new[] { false, true })
        {
            if (isDamaged) game.Server.Tamper = (path, body) => path == "spin" ? body.Replace("\"heist\":{", "\"lost\":{") : body;
            game.Land(SpinOutcome.Heist);
            game.Tap("HeistCase0");
            game.Tap("HeistCase1");
            game.AwaitWin();
            game.GoHome();
        }
        Assert.Equal("GameStateCore", game.State);
    }

    [Fact]
    public void AHeistEndsAlsoWhenItsTapsAreRefusedAndTheVictimsArtIsMissing()
    {
        using var game = new RaidGame();
        game.Server.IsLost = static address => address.Contains("/Meta/");
        game.Restart();
        game.Rig = turn => turn.Player.Raids.Heist = null;
        game.Land(SpinOutcome.Heist);
        game.Tap("HeistCase0");
        game.Tap("HeistCase1");
        game.AwaitWin();
        Assert.Equal("0", game.AmountShown);
        game.GoHome(byKey: true);
        Assert.Equal("GameStateCore", game.State);
    }

    [Fact]
    public void TheNextVictimsCardHasRoomForAnyOpponentsName()
    {
        using var game = new TestGame();
        var card = new VictimCard();
        game.Put(card);
        var name = card.Object.Children.OfType<Text>().First();
        for (int seed = 0; seed < 800; seed++)
        {
            game.Asset<StringVariable>("NextVictimName").Value = People.DrawName(new Random(seed), isAmongFriends: seed % 2 == 0);
            card.Fill();
            Assert.True(name.MeasureLetters() > 17, name.Value);
        }
    }

    [Fact]
    public void ThreeQuickShotsOnASlowLineAllLandAndAutomaticSpinsGoOn()
    {
        using var game = new RaidGame(turn => RaidGame.Feed(turn, Chefs.Eagle), EventKind.LiveEvent);
        game.Rig = turn => turn.Player.Raids.Sabotage!.VictimId = RaidGame.Victim(turn, shields: 1);
        long before = game.Coins;
        game.Land(SpinOutcome.MegaSabotage, holdsButton: true);
        var script = game.Server.Script;
        game.Server.Script = path => path != "sabotage" ? script(path) : new ApiReply(200, game.Server.Act(turn => WireJson.Write(
            Sabotages.Shoot(turn, new() { TargetStructure = MetaData.NameOf(game.Asset<IntVariable>("SabotageItemIndex").Value) }))))
        {
            DelaySeconds = 0.8,
        };
        var landed = game.Hear("SabotageAnimationCompleted");

        foreach (Button crosshair in game.Crosshairs) crosshair.Click();
        game.AwaitWin();
        Assert.Equal(3, landed.Count);
        Assert.Equal([false, true, true, false], Items(game).Select(item => item.Sprite.IsDamaged));
        Assert.Equal((game.Coins - before).ToPrice(), game.AmountShown);
        Assert.Null(game.TryFind("RevengeButton"));

        game.GoHome();
        game.Until(() => game.Server.Requests.Count(path => path == "spin") > 1);
        Assert.DoesNotContain(Items(game), item => item.Sprite.IsDamaged);
        Assert.Single(game.Reported("sabotage_finished"));
        Assert.True(game.Asset<LiveEventConfig>().CurrentPoint > 0);
    }

    [Theory]
    [InlineData(0, 4)]
    [InlineData(2, 2)]
    public void TheUltraAttackSendsARocketAtEveryItem(int shields, int damaged)
    {
        using var game = new RaidGame(turn => Prizes.Credit(turn, default, Boosters.Prize(BoosterKind.UltraAttack, grade: 2)));
        game.Rig = turn =>
        {
            turn.Player.Raids.Sabotage!.VictimId = RaidGame.Victim(turn, shields);
            // Another booster ends while the reels still turn.
            game.Raise("BoosterCountdownEnded");
        };
        game.Land(SpinOutcome.Sabotage);
        Assert.Equal("Black", ((Skeleton)game.Find("Firework")).Skin);
        game.Raise("RequestBoosterConfig");
        game.Advance(0.5);
        game.Tap("Crosshair0");
        game.Raise("RequestBoosterConfig");
        game.AwaitWin();
        Assert.Equal(damaged, Items(game).Count(item => item.Sprite.IsDamaged));
        Assert.Equal(1, game.Asset<BoosterConfig>("BoosterConfigUltraAttack").UsedEffectAmount);
        game.GoHome();
        Assert.EndsWith("booster_ultra=35", Assert.Single(game.Reported("sabotage_finished")));
    }

    [Fact]
    public void AnAttackThatBouncedOffWaitsInTheMenuUntilThePlayerLooks()
    {
        using var game = new RaidGame(turn =>
        {
            (turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures.Farm) = (1, 22);
            turn.Rules.OnRaided!(turn, new(turn.Now - Millis.Hour, "cook_5", IsHeist: false));
        });
        game.Advance(3);
        Assert.Null(game.Top);
        Assert.True(HasDot());
        game.Tap("MenuNews", seconds: 1.5);
        Assert.IsType<PanelHandlerNewsfeed>(game.Top).HidePanel();
        game.Advance(1);
        Assert.False(HasDot());

        bool HasDot()
        {
            if (!game.Shows("MenuNews")) game.Tap("Menu", seconds: 0.6);
            return game.Find("MenuNews").Find("Badge") is { IsLive: true };
        }
    }

    [Fact]
    public void AfterAnAbsenceTheNewsOpensAndAnAdBringsTheCoinsBack()
    {
        using var game = RaidedGame(out var enemy);
        game.Advance(1);
        var feed = game.Popup<PanelHandlerNewsfeed>();
        Assert.Equal(3, feed.Object.Words().Count(words => words == enemy.Name));
        Assert.False(game.Server.Act(NewsFeed.HasUnread));
        game.Tap(feed.Object.GetAll<NewsFeedRowObject>().First(row => row.IsLive).Object.Find("Face")!);
        game.Advance(1);
        Assert.Contains(enemy.Name, game.Popup<PanelHandlerProfileInspect>().Object.Words());
        game.PressKey(Key.Back);
        game.Advance(1);
        game.Tap("WatchAd");
        game.Advance(6);
        game.Tap("CloseAd");
        game.Until(() => game.TryFind("Claim") != null);
        game.Advance(2);
        game.Tap("Claim");
        feed.PanelPreOpenEvent = () => Assert.Fail("It closes and opens again.");
        game.Advance(4);
        Assert.Equal((feed, 1_000_000), (game.Top, game.Coins));
        game.Tap("CloseButton", 1);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void AnAdBringsBackWhatItWasOfferedForThoughAnotherThiefComesMeanwhile()
    {
        using var game = RaidedGame(out var enemy);
        game.Advance(1);
        long offered = 1_000_000 - game.Coins;
        game.Tap("WatchAd");
        game.Server.Act(turn => turn.Rules.OnRaided!(turn, new(turn.Now, enemy.Id, IsHeist: true)));
        game.Raise("RequestPlayerState");
        game.Advance(6);
        game.Tap("CloseAd", seconds: 1);
        Assert.Equal(offered, game.Server.Act(turn => turn.Player.Rewards.Pending.Single().ContainedRewards.Single().Value));
    }

    [Fact]
    public void WhoTakesRevengeSeesItOnAVisit()
    {
        using var game = RaidedGame(out var enemy);
        game.PressKey(Key.Back);
        game.Advance(1);
        game.Land(SpinOutcome.Sabotage);
        foreach (string button in (string[])["FriendsButton", "RevengeTab"])
        {
            game.Tap(button);
            game.Advance(1);
            Assert.Equal(button == "FriendsButton", game.TryFind("InviteFriendRow") != null);
        }
        var rows = game.Popup<PanelHandlerRevenge>().Object.GetAll<RevengeAttackRowObject>().Where(row => row.IsLive).ToList();
        Assert.Equal([true, true], rows.Select(row => ((Button)row.Object.Find("AttackButton")!).IsInteractable));
        game.Tap(rows[1].Object.Find("AttackButton")!);
        game.Advance(0.5);
        game.AwaitCurtain();
        Assert.Equal(enemy.Name, game.TextOf("EnemyName"));
        game.Tap("Crosshair1");
        game.AwaitWin();
        game.GoHome();

        Visit(game, enemy.Id);
        Assert.StartsWith($"{game.Amount("SelectedMapIndexToOpen")}. ", game.TextOf("VisitedRestaurant"));
        Assert.Equal([false, true, false, false], Items(game).Select(item => item.Sprite.IsDamaged));
        Assert.Equal(enemy.Coins.ToPrice(), ((PriceTag)game.Find("EnemyCoins")).Amount);
    }

    /// <summary>
    /// Hits the same item of a restaurant three times. It must keep its drawing and get more rubble each time. Drawn without the star that
    /// it loses, a wreck could look whole again.
    /// </summary>
    [Fact]
    public void AWreckThatIsHitAgainKeepsItsDrawingAndGetsMoreRubble()
    {
        using var game = new RaidGame { Rig = turn => turn.Player.Raids.Sabotage!.VictimId = RaidGame.Victim(turn, shields: 0) };
        game.Land(SpinOutcome.MegaSabotage);
        var (index, item) = Items(game).Index().MaxBy(item => item.Item.Sprite.Stars);
        var (body, ruin) = ((Picture)item.Children[0], (Picture)item.Children[1]);
        var seen = new List<(int Stars, string Layers, float Rubble)>();
        for (int shot = 0; shot < 3; shot++)
        {
            game.Until(() => game.Shows($"Crosshair{index}"));
            game.Tap($"Crosshair{index}", seconds: 2.5);
            seen.Add((item.Sprite.Stars, body.ShownLayers, ruin.Scale.X));
        }
        Assert.Equal([seen[0].Stars, seen[0].Stars - 1, seen[0].Stars - 2], seen.Select(hit => hit.Stars));
        Assert.Single(seen.Select(hit => hit.Layers).Distinct());
        Assert.True(seen[0].Rubble < seen[1].Rubble && seen[1].Rubble < seen[2].Rubble);
    }

    [Fact]
    public void AFriendCanBeAttackedInPlaceOfTheVictim()
    {
        using var game = new RaidGame();
        string friend = game.Server.Act(turn => RaidGame.Victim(turn, shields: 0));
        Assert.True(game.Server.Act(turn => Friendships.Befriend(turn, friend)));
        game.Land(SpinOutcome.Sabotage);
        game.Tap("FriendsButton");
        game.Advance(1);
        game.Tap("AttackButton");
        game.Advance(0.5);
        game.AwaitCurtain();
        game.Tap("Crosshair1");
        game.AwaitWin();
        game.GoHome();
        Assert.Contains($"opponent_id={friend} ", Assert.Single(game.Reported("sabotage_finished")));
        Assert.Equal(1, game.Server.Act(turn => Rivals.Find(turn, friend)!.Structures.Farm % 10));
    }

    [Fact]
    public void AnUnreadableListAndARefusedChoiceLeaveTheAttackAsItWas()
    {
        using var game = new RaidGame();
        string friend = game.Server.Act(turn => RaidGame.Victim(turn, shields: 0));
        game.Server.Act(turn => Friendships.Befriend(turn, friend));
        game.Land(SpinOutcome.Sabotage);
        string victim = game.Asset<StringVariable>("SabotagePlayerId").Value;
        game.Server.Script = path =>
            path.EndsWith("revenges") ? new ApiReply(200, "[]") : path.Contains("sabotage/") ? new(200, "{}") : null;
        Assert.Throws<AggregateException>(() =>
        {
            game.Tap("RevengeButton");
            game.Advance(1);
        });
        foreach (string button in (string[])["FriendsTab", "AttackButton"])
        {
            game.Advance(1);
            game.Tap(button);
        }
        game.Advance(0.5);
        game.AwaitCurtain();
        game.Tap(game.Crosshairs[0]);
        game.AwaitWin();
        game.GoHome();
        Assert.Contains($"opponent_id={victim} ", Assert.Single(game.Reported("sabotage_finished")));
    }

    [Fact]
    public void ARefusedVisitShowsAnEmptyPlaceAndNoIdReachesAnotherPath()
    {
        using var game = new RaidGame();
        foreach (string id in (string[])["cook_9000", "../restaurant/level-up", ".."])
        {
            Visit(game, id);
            Assert.Equal(id != "cook_9000", game.TextOf("EnemyName") == "" && Items(game).All(item => item.Sprite.Stars == 0));
            Assert.Equal(id == "cook_9000", game.Shows("VisitedRestaurant"));
            game.Tap("CloseVisitButton");
            game.AwaitCurtain();
            Assert.Equal(("GameStateCore", false), (game.State, game.IsLocked));
        }
        Assert.DoesNotContain("restaurant/level-up", game.Server.Requests);
    }

    /// <summary>
    /// The player visits somebody else's restaurant. The game must ask the server for it as soon as he taps, which saves time on a slow
    /// connection. It must show it only behind the closed curtain, so that he doesn't see his own restaurant change.
    /// </summary>
    [Fact]
    public void AVisitIsAskedForAtTheTapAndShownBehindTheCurtain()
    {
        using var game = new RaidGame();
        string host = game.Server.Act(turn => RaidGame.Victim(turn, shields: 0));
        game.Asset<StringVariable>("VisitPlayerId").Value = host;
        var shown = game.Hear("ResponseVisit");
        game.Raise("MapLocationClickedOldMetaVisiting");
        game.Advance(0.5);
        Assert.Contains($"visit-player/{host}", game.Server.Requests);
        Assert.Empty(shown);
        game.AwaitCurtain();
        Assert.Single(shown);
        Assert.True(game.Shows("VisitedRestaurant"));
    }

    [Fact]
    public void TheFeedIsEmptyAtFirstAndShowsTheTeamsHelpAsPlainText()
    {
        using var game = new RaidGame();
        game.Asset<MenuEntries>().Offered(MenuButton.News)!.Open();
        game.Advance(1);
        Assert.NotNull(game.TryFind("NoNews"));

        game.Asset<NewsFeedDatabase>("NewsFeedDatabaseTeam").NewsFeedList =
            [new(NewsItemType.TeamEnergyHelp, new("<b>Mia", "a:2")), new(NewsItemType.TeamCardHelp, null) { CardName = "1_2" }];
        game.Raise("OnButtonClickedNewsfeedTeam");
        game.Advance(1);
        Assert.Null(game.TryFind("NoNews"));
        Assert.Contains("<b>Mia", game.Popup<PanelHandlerNewsfeed>().Object.Words());
        Assert.Single(game.Server.Requests, "news-feed/read");
    }

    [Fact]
    public void TheNewsOffersNoVideoForCoinsThatItCanNoLongerBringBack()
    {
        using var game = RaidedGame(out _);
        game.Tap("CloseButton", seconds: 1);
        game.Server.Act(turn =>
        {
            var news = turn.Player.Raids.News;
            news[0] = news[0] with { At = turn.Now - Millis.Day };
        });
        game.Asset<MenuEntries>().Offered(MenuButton.News)!.Open();
        game.Advance(1);
        Assert.Equal((true, false), (game.Top is PanelHandlerNewsfeed, game.Shows("HeistRecover")));
    }

    [Theory]
    [InlineData("522", "521")]
    [InlineData("521", "421")]
    [InlineData("122", "121")]
    [InlineData("121", "120")]
    [InlineData("120", "120")]
    [InlineData("0", "0")]
    public void AHitStepsAnItemBack(string before, string after) => Assert.Equal(after, WebSabotageManager.CalculateMetaDataLevel(before));

    private static MetaItemObject[] Items(RaidGame game) =>
        game.Asset<RestaurantViewLocator>().ObjectHeld!.Skin.MetaItems;

    /// <summary>Starts the game for a player who reads that a rival has attacked him twice and robbed him once while he was away.</summary>
    private static RaidGame RaidedGame(out Rival enemy)
    {
        Rival raider = null!;
        var game = new RaidGame(turn =>
        {
            raider = Rivals.Find(turn, RaidGame.Victim(turn, shields: 0))!;
            (turn.Player.Wallet.Coin, turn.Player.Wallet.Shield, turn.Player.Restaurant.Structures.Farm) = (1_000_000, 1, 22);
            foreach (int hours in (int[])[3, 2, 1])
                turn.Rules.OnRaided!(turn, new(turn.Now - hours * 3_600_000, raider.Id, IsHeist: hours == 1));
        });
        game.Until(() => game.TryFind("HeistRecover") != null);
        enemy = raider;
        return game;
    }

    private static void Visit(RaidGame game, string id)
    {
        game.Asset<StringVariable>("VisitPlayerId").Value = id;
        game.Raise("MapLocationClickedOldMetaVisiting");
        game.AwaitCurtain();
    }
}

/*
 * Checks the daily reward calendar: which gift a claim pays, how the streak and the progress count
 * on, and what the popup shows meanwhile. Tests of the popup run a LiveOpsGame and often set
 * LastDay, Streak and Progress on its server first, to begin in the middle of a row. Tests of the
 * rules alone use a ServerPlayer, whose clock they move between requests. Several of them keep to
 * one rule: the gift that the player was shown is the one he gets, even if the day or his level
 * has changed since.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.LiveOps;
using Bistro.GameServer;
using Bistro.GameServer.Calendar;
using Bistro.Tests.GameServer;
using Bistro.Tests.Ui;
using Bistro.Wire;

namespace Bistro.Tests.LiveOps;

public sealed class RewardCalendarTests
{
    [Fact]
    public void TheCalendarGreetsPaysOnceAndThenTellsTheTime()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 2, HasWholeCalendar = true });
        game.Advance(2);
        Assert.IsType<PanelHandlerRewardCalendar>(game.Top);
        long coins = game.Server.Act(turn => turn.Player.Wallet.Coin);

        game.PressKey(Key.Space);
        game.Advance(0.2);
        game.Tap("Calendar", seconds: 2.4);
        Assert.Equal(Vector2.One, game.Find("CalendarProgress").Scale);
        game.CollectFor(9);
        // The key press and the tap together may lead to only one claim.
        Assert.Single(game.Server.Requests, "calendar/claim");
        Assert.True(game.Server.Act(turn => turn.Player.Wallet.Coin) > coins);
        Assert.False(game.IsLocked);

        game.Tap("Menu");
        game.Advance(0.6);
        game.Tap("MenuCalendar");
        game.Advance(2.5);
        // Opened again on the same day, the calendar tells the time to the next gift and ticks off
        // the collected one.
        Assert.StartsWith("Next gift in", game.WordsOn("NextGift").Single());
        Assert.NotNull(game.TryFind("Collected"));
        game.Tap("CloseButton");
        game.Advance(0.5);
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void ARefusedClaimKeepsTheDayAndAMilestoneComesInItsBox()
    {
        using var game = new LiveOpsGame();
        // The last claim was yesterday, so the streak goes on. The next claim raises the progress
        // from 7 to 8, which is the first milestone.
        game.Server.Act(turn => turn.Player.RewardCalendar = new() { LastDay = turn.Today - 1, Streak = 4, Progress = 7 });
        // The reply arrives with status 200 but says that the claim failed, so this is a refusal
        // by the server and not a broken connection.
        game.Server.Script = path => path == "calendar/claim" ? new ApiReply(200, "{\"isSuccess\":false}") : null;
        game.Open("ID_Popup_RewardCalendar");
        game.Advance(1.5);
        Assert.Null(game.TryFind("CloseButton"));
        game.Tap("TapToClaim");
        game.Advance(0.5);
        // The close button appears only after the refusal, so the player can leave. The day stays
        // open, and the second tap below claims it.
        Assert.NotNull(game.TryFind("CloseButton"));

        game.Server.Script = _ => null;
        int energy = game.Energy;
        game.Tap("TapToClaim");
        game.Advance(4);
        Assert.NotNull(game.TryFind("GiftBox"));
        game.CollectFor(12);
        Assert.Equal((energy + 50, false), (game.Energy, game.IsLocked));
    }

    [Fact]
    public void OnTheArenaTheFourthDayBringsAPackOfAlbumCards()
    {
        using var game = new LiveOpsGame(new Scenario { Level = 81, IsOnArena = true, Events = [EventKind.ArenaSeason] });
        // Three days in a row up to yesterday make the next claim the fourth.
        game.Server.Act(turn => turn.Player.RewardCalendar = new() { LastDay = turn.Today - 1, Streak = 3, Progress = 3 });
        game.Tap("CloseButton", seconds: 1);
        game.Open("ID_Popup_RewardCalendar");
        game.Advance(2);
        game.Tap("TapToClaim", seconds: 4);
        game.Tap("Claim", seconds: 1);
        Assert.NotNull(game.TryFind("CardPack"));
        game.CollectFor(12);
        // Single also demands that the cards went to just one season; the sum counts copies, so
        // two of the same card count as two.
        Assert.Equal(4, game.Server.Act(turn => turn.Player.Cards.Seasons.Values.Single().Values.Sum()));
        Assert.False(game.IsLocked);
    }

    [Fact]
    public void TheWeekThatIsPromisedIsTheSameOnItsNextDays()
    {
        using var player = new ServerPlayer(Scenario.Real with { Level = 12 });
        // The query is lazy: the clock moves by a day each time Distinct asks for the next week.
        // Going through it a second time would move the clock six days further and read other
        // days.
        var weeks = Enumerable.Range(0, 6).Select(_ =>
        {
            player.Clock.Now += TimeSpan.FromDays(1);
            return WireJson.Write(player.Get<GetCalendarResponseV4Dto>("calendar", 2).Rewards!.Take(7));
        });
        Assert.Single(weeks.Distinct());
    }

    [Fact]
    public void TheGiftThatWasShownIsPaid_WhateverLevelThePlayerHasReachedSince()
    {
        using var player = new ServerPlayer(new() { Level = 2 });
        // The reply to "init" is what the player sees, so it must be fetched before the level
        // changes.
        var shown = player.Get<InitV5Dto>("init", 5).Config.Calendar!.Rewards!;
        player.Act(turn => turn.Player.Restaurant.Level = 9);
        Assert.Equal(WireJson.Write(shown[0]), WireJson.Write(player.Get<ClaimV4ResponseDto>("calendar/claim", 4).StreakReward));
    }

    /// <summary>
    /// With a streak of 0 the claims pay day 1 and then day 2, with a streak of 4 day 5 and then
    /// day 6.
    /// </summary>
    [Theory, InlineData(0), InlineData(4)]
    public void ATapJustAfterMidnightIsPaidTheGiftThatStillStandsThere_AndTheNewDayHasItsOwn(int streak)
    {
        using var player = new ServerPlayer(new() { Level = 2 });
        if (streak > 0)
            player.Act(turn => turn.Player.RewardCalendar = new() { LastDay = turn.Today - 1, Streak = streak, Progress = streak });
        // This shows the gift to the player before midnight. Without it there would be no gift
        // still standing there to be paid afterwards.
        player.Get<InitV5Dto>("init", 5);
        player.Clock.Now += TimeSpan.FromHours(12);
        // The late claim goes on with the old row. Were it counted for the new day, the streak of
        // 4 would have a missed day in it and day 1 would be paid instead of day 5.
        Assert.Equal(streak + 1, player.Get<ClaimV4ResponseDto>("calendar/claim", 4).StreakReward!.Day);

        var shown = player.Get<GetCalendarResponseV4Dto>("calendar", 2);
        Assert.Equal((streak + 1, true), (shown.Streak, shown.CanClaim));
        Assert.Equal(streak + 2, player.Get<ClaimV4ResponseDto>("calendar/claim", 4).StreakReward!.Day);
        // The late claim and that of the new day are both used up, so a third is refused.
        Assert.False(player.Get<ClaimV4ResponseDto>("calendar/claim", 4).IsSuccess);
    }

    /// <summary>
    /// A new day or level has changed the gifts on the server, but the game has missed that and still shows the old ones. The player must
    /// get the gift that he sees.
    /// </summary>
    [Fact]
    public void TheGiftThatIsShownIsPaid_AlsoWhenTheGameHasMissedAReply()
    {
        using var game = new LiveOpsGame();
        game.Server.Act(turn =>
        {
            turn.Player.Restaurant.Level = 9;
            // Runs the server's part of "init" with a reply that is thrown away. The server now
            // has gifts for level 9, while the game still holds the old ones.
            turn.Rules.OnInit!(turn, new() { Player = new(), Config = new() { RemoteConfig = new() } });
        });
        game.Open("ID_Popup_RewardCalendar");
        game.Advance(1.5);
        // The amount is read from the game's own copy before the tap, as this is what the player
        // sees.
        long shown = game.Asset<RewardCalendarConfig>().RewardDates[0].Rewards.ContainedRewards[0].Value;
        game.Tap("TapToClaim");
        game.Advance(0.5);
        // The gift waits on the server as a pending reward, where its amount can be compared.
        Assert.Equal(shown, game.Server.Act(turn => turn.Player.Rewards.Pending.Single().ContainedRewards[0].Value));
    }

    /// <summary>
    /// The calendar of gifts is open at midnight. It must then show the new day. The player has missed a day, so his row of gifts begins
    /// anew and none is ticked off any more.
    /// </summary>
    [Theory, InlineData(0.5), InlineData(3)]
    public void AtMidnightAnOpenCalendarShowsTheNewDay(double secondsBefore)
    {
        using var game = new LiveOpsGame();
        game.Server.Act(turn => turn.Player.RewardCalendar = new() { LastDay = turn.Today - 1, Streak = 4, Progress = 4 });
        game.SkipTo(game.Server.Act(turn => turn.EndOfDay), secondsBefore);
        game.Open("ID_Popup_RewardCalendar");
        // In the shorter case midnight is half a second away. The 0.1 seconds in SkipTo and these
        // 0.3 fit in before it, so the old day is still seen first.
        game.Advance(0.3);
        Assert.NotNull(game.TryFind("Collected"));
        game.Advance(6);
        Assert.Null(game.TryFind("Collected"));
    }

    [Fact]
    public void AMissedDayEndsTheStreakButNotTheProgress()
    {
        using var player = new ServerPlayer(new() { Level = 2 });
        player.Get<InitV5Dto>("init", 5);
        var milestones = new List<int>();
        for (int day = 1; day <= 31; day++)
        {
            var claim = Claim();
            // Day 10 pays (10 - 1) % 7 + 1 = 3. Then a day is missed, so day 11 pays (11 - 11) % 7
            // + 1 = 1, while the progress goes on to 11. The progress itself begins anew after 30
            // claims: day 31 gives 1.
            Assert.Equal(((day <= 10 ? day - 1 : day - 11) % 7 + 1, (day - 1) % 30 + 1), (claim.StreakReward!.Day, claim.CurrentProgress));
            if (claim.IsProgressClaimed) milestones.Add(claim.ProgressReward!.Day);
            Assert.False(Claim().IsSuccess);
            // Two days instead of one after the tenth claim leave out a day.
            player.Clock.Now += TimeSpan.FromDays(day == 10 ? 2 : 1);
        }
        Assert.Equal([8, 15, 22, 30], milestones);

        Claim();
        // Setting the clock back after a claim must not open an earlier day again.
        player.Clock.Now -= TimeSpan.FromDays(1);
        Assert.False(Claim().IsSuccess);

        ClaimV4ResponseDto Claim() => player.Get<ClaimV4ResponseDto>("calendar/claim", 4);
    }
}

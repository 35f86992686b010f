using Bistro.GameServer.Calendar;
using Bistro.GameServer.MiniGames;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.GameServer.Social;
using Bistro.GameServer.World;
using Bistro.Wire;
using static Bistro.GameServer.PlayerAction;

namespace Bistro.GameServer.LiveOps;

/// <summary>Chooses what special missions ask for, besides spins, raids and building. It must be possible before they end.</summary>
public static class MissionExtras
{
    /// <summary>How many special actions the missions of a week ask for.</summary>
    private const int InAWeek = 6;
    private const int DaysForLongMissions = 3;

    public static List<PlayerAction> For(Turn turn, ScheduledEvent run) =>
        run.Kind == EventKind.WeeklyAchievements ? OfWeek(turn, run) : OfTwoDays(turn, run);

    /// <summary>
    /// How often a player who comes once a day can do the action without paying. He may already have done it today. Most actions have no
    /// limit.
    /// </summary>
    public static int MostIn(int days, PlayerAction action) => action switch
    {
        LoginDay => days,
        SpinDailyWheel or AskTeamForCard or AskTeamForEnergy => days - 1,
        WatchAd => 3 * (days - 1),
        _ => int.MaxValue,
    };

    /// <summary>
    /// Replaces actions that the player can't do any more, for example because he has all cards or has left his team. Completed missions
    /// stay until their reward is claimed. Rewards with tokens of ended events are replaced, too.
    /// </summary>
    public static void ReplaceImpossible(Turn turn, JoinedGame game, Func<JoinedGame, ConfigAchievementGame> deal)
    {
        game.Token = GameTokens.AsOfNow(turn, new(game.Token, 1)).Name!;
        for (int place = 0; place < game.Extras.Count; place++)
        {
            var action = game.Extras[place];
            if (IsPossible(turn, action)) continue;
            var missions = deal(game).Achievements!.FindAll(one => one.Type == (int)action);
            var finished = missions.FindAll(game.IsCompleted);
            if (finished.Count == missions.Count || finished.Exists(one => !game.Claimed.Contains(one.Id))) continue;
            game.Extras[place] = game.Extras.Contains(OpenChest) ? CollectCard : OpenChest;
        }
    }

    private static bool IsPossible(Turn turn, PlayerAction action) => action switch
    {
        AskTeamForEnergy => turn.Player.Team.TeamId != null,
        AskTeamForCard => TeamHelp.CanAskForCard(turn),
        SpendArcadeToken => !Arcade.IsCompleted(turn.Player.Arcade),
        SpendTrailItem => !Trail.IsCompleted(turn.Player.Trail),
        _ => true,
    };

    /// <summary>Returns the actions that a week's special missions ask for. The possible actions take turns from week to week.</summary>
    private static List<PlayerAction> OfWeek(Turn turn, ScheduledEvent run)
    {
        List<PlayerAction> all = [.. Everyday(turn, run), .. OfRunningGames(turn, run), .. Rare(turn, run)];
        return [.. Enumerable.Range(run.Round * InAWeek, InAWeek).Select(place => all[place % all.Count])];
    }

    /// <summary>Returns two special actions for missions that run two days. The first is for a running mini-game, if any.</summary>
    private static List<PlayerAction> OfTwoDays(Turn turn, ScheduledEvent run)
    {
        var dice = turn.World.DiceFor("missions", (long)run.Kind, run.Round);
        List<PlayerAction> games = [.. OfRunningGames(turn, run)], others = [.. Everyday(turn, run)];
        var first = Draw(games.Count > 0 ? games : others);
        if (first == ReachCoinSlotMission) return [first, CompleteCoinSlot];
        if (run.Kind is EventKind.ProgressPack or EventKind.ProgressMultipack) others.Add(Purchase);
        return [first, Draw([.. others.Except([first]).DefaultIfEmpty(first)])];

        PlayerAction Draw(List<PlayerAction> actions) => actions[dice.Next(actions.Count)];
    }

    /// <summary>Returns the actions that a player can do every day. Those that he may already have done today need another day.</summary>
    private static IEnumerable<PlayerAction> Everyday(Turn turn, ScheduledEvent run)
    {
        List<PlayerAction> actions = [OpenChest];
        if (turn.Level >= OpensAt.Cards) actions.Add(CollectCard);
        if (run.EndsAt > turn.EndOfDay)
        {
            actions.AddRange([SpinDailyWheel, WatchAd]);
            actions.AddRange(new[] { AskTeamForEnergy, AskTeamForCard }.Where(action => IsPossible(turn, action)));
        }
        if (turn.Level >= Outfits.LevelOfChef(Chefs.Eagle)) actions.Add(SabotageWithBoost);
        if (turn.Level >= Outfits.LevelOfChef(Chefs.Monkey)) actions.Add(HeistWithBoost);
        return actions;
    }

    /// <summary>Returns the actions in mini-games that run at least as long as the missions.</summary>
    private static IEnumerable<PlayerAction> OfRunningGames(Turn turn, ScheduledEvent run)
    {
        var actions = GameTokens.Running(turn, until: run.EndsAt).Select(token => token.Spending!.Value)
            .Where(action => IsPossible(turn, action));
        bool hasCoinSlot = turn.Running(EventKind.CoinSlot)?.EndsAt >= run.EndsAt && turn.Player.CoinSlot.Mission == 0;
        return hasCoinSlot ? actions.Append(ReachCoinSlotMission) : actions;
    }

    /// <summary>Returns the actions that a player can do only a few times a week, or none if he joins near the week's end.</summary>
    private static IEnumerable<PlayerAction> Rare(Turn turn, ScheduledEvent run)
    {
        int lastDay = turn.World.DayOf(run.EndsAt - 1);
        if (lastDay - turn.Today < DaysForLongMissions) return [];
        List<PlayerAction> actions = [];
        if (EventCalendar.DaysOf(turn, EventKind.Tournament, lastDay - 1) > 0) actions.Add(FinishTournament);
        if (Merchant.ComesOn(turn, lastDay - 1) && turn.Player.Wallet.Diamond >= Merchant.UsualPrice) actions.Add(SpendDiamond);
        if (!turn.World.Scenario.HasLevelGames) return actions;
        int days = lastDay - turn.Today + 1;
        if (LevelGames.Coming(turn.Level, days, ofEagle: true) > 0) actions.AddRange([CompleteEagleGame, ReachEagleGameStep]);
        if (LevelGames.Coming(turn.Level, days, ofEagle: false) > 0) actions.AddRange([ReachShellGameStep, CompleteShellGame]);
        return actions;
    }
}

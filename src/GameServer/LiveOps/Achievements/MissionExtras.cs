using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.GameServer.World;
using static Bistro.GameServer.PlayerAction;

namespace Bistro.GameServer.LiveOps;

/// <summary>What a game asks for beside spins, raids and building: only what the player can do before the game ends.</summary>
public static class MissionExtras
{
    /// <summary>How many a week has room for.</summary>
    private const int InAWeek = 6;
    private const int DaysForLongMissions = 3, LevelsAWeek = 4;

    public static List<PlayerAction> For(Turn turn, ScheduledEvent run) =>
        run.Kind == EventKind.WeeklyAchievements ? OfWeek(turn, run) : OfTwoDays(turn, run);

    /// <summary>Each week goes on in the list where the one before stopped.</summary>
    private static List<PlayerAction> OfWeek(Turn turn, ScheduledEvent run)
    {
        List<PlayerAction> all = [.. Everyday(turn), .. OfRunningGames(turn, run), .. Rare(turn, run)];
        return [.. Enumerable.Range(run.Round * InAWeek, InAWeek).Select(place => all[place % all.Count])];
    }

    /// <summary>The first leads to a mini-game, if one runs. Only a pack may ask for a purchase: buying the pack is one.</summary>
    private static List<PlayerAction> OfTwoDays(Turn turn, ScheduledEvent run)
    {
        var dice = turn.World.DiceFor("missions", (long)run.Kind, run.Round);
        List<PlayerAction> games = [.. OfRunningGames(turn, run)], others = [.. Everyday(turn)];
        var first = Draw(games.Count > 0 ? games : others);
        if (first == ReachCoinSlotMission) return [first, CompleteCoinSlot];
        if (run.Kind is EventKind.ProgressPack or EventKind.ProgressMultipack) others.Add(Purchase);
        return [first, Draw(others.FindAll(action => action != first))];

        PlayerAction Draw(List<PlayerAction> actions) => actions[dice.Next(actions.Count)];
    }

    private static IEnumerable<PlayerAction> Everyday(Turn turn)
    {
        List<PlayerAction> actions = [SpinDailyWheel, WatchAd];
        bool hasCards = turn.Level >= CardCatalogue.FromLevel, hasTeam = turn.Player.Team.TeamId != null;
        if (hasCards) actions.AddRange([OpenChest, CollectCard]);
        if (hasTeam) actions.Add(AskTeamForEnergy);
        if (hasTeam && hasCards) actions.Add(AskTeamForCard);
        if (turn.Level >= Outfits.LevelOfChef(Chefs.Eagle)) actions.Add(SabotageWithBoost);
        if (turn.Level >= Outfits.LevelOfChef(Chefs.Monkey)) actions.Add(HeistWithBoost);
        return actions;
    }

    /// <summary>A mini-game counts only if it lasts as long as the missions do.</summary>
    private static IEnumerable<PlayerAction> OfRunningGames(Turn turn, ScheduledEvent run)
    {
        var actions = GameTokens.Running(turn, until: run.EndsAt).Select(token => token.Spending!.Value);
        bool hasCoinSlot = turn.Running(EventKind.CoinSlot)?.EndsAt >= run.EndsAt && turn.Player.CoinSlot.Mission == 0;
        return hasCoinSlot ? actions.Append(ReachCoinSlotMission) : actions;
    }

    /// <summary>What comes along only a few times in a week, and so not for a player who joins at its end.</summary>
    private static IEnumerable<PlayerAction> Rare(Turn turn, ScheduledEvent run)
    {
        int lastDay = turn.World.DayOf(run.EndsAt - 1);
        if (lastDay - turn.Today < DaysForLongMissions) return [];
        List<PlayerAction> actions = [];
        if (EventCalendar.Comes(turn, EventKind.Tournament, lastDay)) actions.Add(FinishTournament);
        if (Merchant.ComesOn(turn, lastDay - 1)) actions.Add(SpendDiamond);
        if (turn.World.Scenario.HasLevelGames && turn.Level < Restaurants.LevelCount - LevelsAWeek)
            actions.AddRange([ReachShellGameStep, CompleteEagleGame, ReachEagleGameStep, CompleteShellGame]);
        return actions;
    }
}

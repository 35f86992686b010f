/*
 * Runs the mission games from joining to payout. Register hooks Join and Leave to the calendar,
 * BeginNewDay and Count to the player's progress, and the requests to the methods that check them.
 * They share the JoinedGame entries in turn.Player.Achievements, which hold counts, claims and
 * purchases but no missions: DealOf works those out afresh when they are needed. A claim is
 * checked against that deal, recorded, and only then paid. When a game ends, or a day in a game
 * with daily missions, what is still claimable passes through the same Claim methods before counts
 * are cleared or the game is removed.
 */
using Bistro.GameServer.Calendar;
using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.LiveOps;

/// <summary>The rules of the eight mission games: they count the player's actions, sell packs and passes, and check each claim.</summary>
public static class Achievements
{
    /// <summary>
    /// A game with IsSold starts with IsPaid false. What that blocks depends on the game:
    /// JoinedGame.IsOpen checks IsPaid for the progress pack, the golden pass needs it only for its
    /// paid prizes, and the multipack looks at the bought columns instead.
    /// </summary>
    private sealed record Kind(EventKind Event, int GameType, int IconOrder, bool IsSold = false);

    /// <summary>
    /// Each game type must stand here exactly once, because Describe looks up its icon order with
    /// Single, which throws on none or two.
    /// </summary>
    private static readonly Kind[] Kinds =
    [
        new(EventKind.WeeklyAchievements, AchievementGameTypes.Weekly, IconOrders.WeeklyAchievements),
        new(EventKind.DailyAchievements, AchievementGameTypes.Daily, IconOrders.DailyAchievements),
        new(EventKind.MerchantMadness, AchievementGameTypes.Merchant, IconOrders.MerchantMadness),
        new(EventKind.ProgressPack, AchievementGameTypes.ProgressPack, IconOrders.ProgressPack, IsSold: true),
        new(EventKind.InviteMadness, AchievementGameTypes.InviteMadness, IconOrders.InviteMadness),
        new(EventKind.ProgressMultipack, AchievementGameTypes.Multipack, IconOrders.Multipack, IsSold: true),
        new(EventKind.TokensForTokens, AchievementGameTypes.Tokens, IconOrders.TokensForTokens),
        new(EventKind.GoldenPass, AchievementGameTypes.GoldenPass, IconOrders.GoldenPass, IsSold: true),
    ];

    public static void Register(Rulebook rules)
    {
        foreach (var kind in Kinds) rules.Event(kind.Event, (turn, run) => Join(turn, kind, run), Leave);
        rules.OnCatchUp += BeginNewDay;
        rules.OnCount += Count;
        rules.OnInit += (turn, init) => (init.Config.AchievementGames, init.Player.AchievementGames) = Describe(turn);
        rules.Get("achievements", 1, Describe);

        // The client forgets the claims of all games when it reads those of a single one.
        rules.Get("achievements/{gameType}", 1, (turn, _) => new AchievementGameFullConfig(null, DescribePlayer(turn)));
        rules.Post<ClaimedAchievement>("achievements", 1, (turn, claim) => Answer(turn, Claim(turn, claim.AchievementId)));
        rules.Post<ClaimedPassMilestone>("achievements/claim-pass-milestone", 1, (turn, claim) => Answer(turn, Claim(turn, claim)));
        rules.Post<RequestMerchantMadnessOfferClaim>("achievements/merchant", 1, (turn, claim) => Answer(turn, Buy(turn, claim.OfferId)));
        rules.Sell("achievements", MissionSales.Products, MissionSales.Deliver);
    }

    /// <summary>
    /// Returns null if the player isn't in such a game now. Callers treat that as a refused claim
    /// or leave the value out.
    /// </summary>
    public static JoinedGame? Find(Turn turn, int gameType) => turn.Player.Achievements.Find(game => game.GameType == gameType);

    private static void Join(Turn turn, Kind kind, ScheduledEvent run)
    {
        // Extras and DaysLeft are fixed here because goals and milestones are derived from them.
        // With an end on day 17 and today day 10, DaysLeft is 7 and stays 7, so the milestones
        // don't shrink as the week passes.
        var game = new JoinedGame
        {
            Run = run,
            Progress = new() { GameType = kind.GameType, EventId = run.Id, IsPaid = !kind.IsSold },
            Extras = MissionExtras.For(turn, run),
            DaysLeft = turn.World.DayOf(run.EndsAt) - turn.Today,
            Token = GameTokens.OfRunningGame(turn, energy: 1, run.Round).Name!,
        };
        // Needs Progress to be set, as BeginDay reads the game type from it. A player who joins on
        // the third day starts with Day 2, so the weekly missions of days 1 to 3 are open at once.
        game.BeginDay(DayOf(turn, run));
        turn.Player.Achievements.Add(game);
    }

    private static void Leave(Turn turn, ScheduledEvent run)
    {
        // FindAll returns a new list, so the loop may remove games from the player's own list.
        foreach (var game in turn.Player.Achievements.FindAll(game => game.Run.Kind == run.Kind))
        {
            // The game must still be in the player's list here, because Claim searches that list
            // for the mission's id.
            PayUnclaimed(turn, game, isLastDay: true);
            MissionSales.MakeUpFor(turn, game);
            turn.Player.Achievements.Remove(game);
        }
    }

    /// <summary>
    /// Gives the player the rewards that he has earned but can no longer claim, as one pending reward. Coins of bought missions come
    /// separately, as they don't count in coin races.
    /// </summary>
    private static void PayUnclaimed(Turn turn, JoinedGame game, bool isLastDay)
    {
        var pending = turn.Player.Rewards.Pending;
        // Remembers where the new rewards begin, so that rewards already pending from elsewhere
        // aren't merged with them. This relies on grants being added at the end of the list.
        int before = pending.Count;
        while (FindClaimable(game) is { } mission) Claim(turn, mission.Id);
        // Comes after the missions, since their points may reach further milestones. Milestones
        // stay claimable from day to day, so they are collected only when the game ends.
        if (isLastDay) ClaimPassMilestones(turn, game);
        var earned = pending[before..];
        pending.RemoveRange(before, earned.Count);
        // Makes one group, and so one pending reward, for coins that count as won and one for
        // those that don't. Without earned rewards there is no group and nothing is granted.
        foreach (var prizes in earned.GroupBy(prize => Triggers.AreCoinsWon(prize.RewardTrigger)))
        {
            var trigger = prizes.Key ? Trigger.Achievement : Trigger.PurchasedMission;
            PendingRewards.Grant(turn, trigger, [.. prizes.SelectMany(prize => prize.ContainedRewards)]);
        }
    }

    private static void ClaimPassMilestones(Turn turn, JoinedGame game)
    {
        // PassMilestoneIndex is the number of milestones reached, so Take yields just those. Both
        // kinds are tried for each, and Claim refuses the ones already claimed and the paid ones
        // of a pass that wasn't bought. Games without pass milestones yield nothing.
        foreach (var milestone in DealOf(game).PassMilestones?.Take(game.Progress.PassMilestoneIndex) ?? [])
            foreach (int kind in new[] { ClaimedPassMilestone.Free, ClaimedPassMilestone.Paid })
                Claim(turn, new ClaimedPassMilestone(milestone.Id, kind));
    }

    private static AchievementDto? FindClaimable(JoinedGame game)
    {
        var missions = DealOf(game).Achievements!;
        // Uses the same three conditions as Claim, so a mission found here is one that Claim
        // accepts. Each claim adds its id to Claimed, which lets the loop in PayUnclaimed move on
        // to the next.
        return missions.Find(mission => !game.Claimed.Contains(mission.Id) && game.IsCompleted(mission) && game.IsOpen(mission, missions));
    }

    /// <summary>
    /// Counts from 0: a game that started on day 100 gives 2 on day 102. Missions number their days
    /// from 1, hence the "Day + 1" in JoinedGame.
    /// </summary>
    private static int DayOf(Turn turn, ScheduledEvent run) => turn.Today - turn.World.DayOf(run.StartsAt);

    private static void BeginNewDay(Turn turn)
    {
        foreach (var game in turn.Player.Achievements.FindAll(game => game.Day != DayOf(turn, game.Run)))
        {
            // Must come before BeginDay, which clears the counts and moves Day on, after which
            // yesterday's missions would be neither completed nor open.
            if (game.HasNewMissionsEveryDay) PayUnclaimed(turn, game, isLastDay: false);
            // Runs once however many days were missed, so LoginCount grows by days on which the
            // player was seen, not by days passed.
            game.BeginDay(DayOf(turn, game.Run));
        }
    }

    /// <summary>Counts an action of the player for his missions. Login days aren't counted here, but when a day begins.</summary>
    private static void Count(Turn turn, PlayerAction action, long amount)
    {
        // JoinedGame.Count uses the action's number as an array index. A new action that missions
        // shall count must therefore not be numbered above SpendPlantToken.
        if (action is PlayerAction.LoginDay or > PlayerAction.SpendPlantToken) return;
        foreach (var game in turn.Player.Achievements) game.Count(action, amount);
    }

    /// <summary>
    /// Needs a new MissionDeals for each deal. It numbers missions with a running counter, so a
    /// second deal from the same object would give other ids, and saved claims would no longer
    /// match.
    /// </summary>
    private static ConfigAchievementGame DealOf(JoinedGame game) => new MissionDeals(game).Deal();

    private static AchievementGameFullConfig Describe(Turn turn)
    {
        // Must run before the games are described, as it may change Extras and Token, from which
        // the missions and their rewards are worked out.
        foreach (var game in turn.Player.Achievements) MissionExtras.ReplaceImpossible(turn, game, DealOf);
        return new(new(turn.Player.Achievements.ConvertAll(game => Describe(turn, game))), DescribePlayer(turn));
    }

    private static ConfigAchievementGame Describe(Turn turn, JoinedGame game)
    {
        var config = DealOf(game);
        (config.GameType, config.GameDataId, config.EventId) = (game.GameType, game.Run.Round, game.Run.Id);
        (config.StartedAt, config.EndsAt, config.EndOfDay) = (game.Run.StartsAt, game.Run.EndsAt, turn.EndOfDay);
        (config.DaysCompleted, config.CurrentPassRotation, config.NextPassRotationAt) = (game.Day, game.Day, turn.EndOfDay);
        config.FloatingIconOrder = Kinds.Single(kind => kind.GameType == game.GameType).IconOrder;
        return config;
    }

    private static PlayerAchievementGame DescribePlayer(Turn turn)
    {
        var games = turn.Player.Achievements;
        return new()
        {
            PlayerAchievementGames = games.ConvertAll(game => game.Progress),
            PlayerClaimedAchievements = [.. games.SelectMany(game => game.Claimed).Select(id => new ClaimedAchievement(id))],
            PlayerClaimedMilestones = [.. games.SelectMany(game => game.ClaimedMilestones)],
            PassMilestonesInReach =
                Find(turn, AchievementGameTypes.GoldenPass) is { } pass ? MissionDeals.PassMilestonesInReach(turn, pass) : null,
            PlayerPurchasedMerchantOffers =
                [.. games.SelectMany(game => game.BoughtOffers).Select(offer => new PurchasedMerchantOffer(offer.Key, offer.Value))],
        };
    }

    /// <summary>
    /// The claim is evaluated as an argument before this method runs, so the state sent back
    /// already includes its effects.
    /// </summary>
    private static ClaimAchievementResponse Answer(Turn turn, bool isGranted) => new(isGranted, States.Of(turn));

    private static bool Claim(Turn turn, long id)
    {
        foreach (var game in turn.Player.Achievements)
        {
            var deal = DealOf(game);
            // The request names no game, so each game's deal is searched for the id. An id that
            // none of them has ends in false.
            if (deal.Achievements!.Find(mission => mission.Id == id) is not { } mission) continue;
            if (game.Claimed.Contains(id) || !game.IsCompleted(mission) || !game.IsOpen(mission, deal.Achievements)) return false;
            // Recorded before the prizes, because GrantColumnPrize counts this mission among the
            // claimed ones.
            game.Claimed.Add(id);

            // The player spends these tokens in the same popup, so he gets them at once.
            if (game.GameType == AchievementGameTypes.Merchant) Prizes.Credit(turn, Trigger.Achievement, mission.Rewards!);
            else Grant(turn, TriggerOf(game), mission.Rewards, mission.TieredRewards);
            AddPoints(turn, game, deal, mission.Points);
            if (deal.PassMilestones != null) AdvancePass(game.Progress, deal.PassMilestones, mission);
            GrantColumnPrize(turn, game, deal, mission.Column);
            return true;
        }
        return false;
    }

    /// <summary>The trigger for a mission's reward. Coins of bought missions don't count in coin races.</summary>
    private static Trigger TriggerOf(JoinedGame game) =>
        game.GameType is AchievementGameTypes.ProgressPack or AchievementGameTypes.Multipack ? Trigger.PurchasedMission : Trigger.Achievement;

    /// <summary>Grants a reward. If "tiers" has a card that the player lacks, he gets that card instead of the usual rewards.</summary>
    private static void Grant(Turn turn, Trigger trigger, List<RewardDataObject>? rewards, List<RewardDataObject>? tiers)
    {
        // Takes the first card in "tiers" of which the player has no copy. If he has them all, or
        // there are no tiers, the usual rewards remain.
        var lacking = tiers?.Find(card => CardCollections.CopiesOf(turn, CardId.FromRewardValue(card.Value)) == 0);
        PendingRewards.Grant(turn, trigger, lacking == null ? rewards! : [lacking]);
    }

    private static void AddPoints(Turn turn, JoinedGame game, ConfigAchievementGame deal, int points)
    {
        // A milestone pays only when this claim crosses its goal. Going from 60 to 80 points pays
        // the goal of 80, and going on from 80 to 100 doesn't pay it again. One claim may cross
        // several goals.
        int before = game.Progress.MilestonePoints, after = game.Progress.MilestonePoints += points;
        foreach (var milestone in deal.Milestones ?? [])
        {
            if (before < milestone.PointGoal && milestone.PointGoal <= after)
                Grant(turn, Trigger.AchievementMilestone, milestone.Rewards, milestone.TieredRewards);
        }
    }

    private static void AdvancePass(AchievementGames pass, List<PassMilestone> milestones, AchievementDto claimed)
    {
        pass.PassMilestonePoints += claimed.PassPoints ?? 0;
        // Points are kept as the remainder towards the next milestone: 80 + 40 points with a goal
        // of 100 raise the index by one and leave 20. After the last milestone, points just add
        // up.
        while (pass.PassMilestoneIndex < milestones.Count && pass.PassMilestonePoints >= milestones[pass.PassMilestoneIndex].PointGoal)
            pass.PassMilestonePoints -= (int)milestones[pass.PassMilestoneIndex++].PointGoal;
        // Each pass mission counts from the previous claim, so any surplus is dropped: 120 energy
        // spent on a goal of 50 leaves 0, not 70. Otherwise one effort could complete several
        // missions in the column.
        pass.Counts[claimed.Type] = pass.Counts[EnumVariablesAchievements.TwinOf(claimed.Type)] = 0;
    }

    private static void GrantColumnPrize(Turn turn, JoinedGame game, ConfigAchievementGame deal, int? column)
    {
        // Only a deal with column offers goes further. Pass missions have columns too, but their
        // deal has no offers.
        if (deal.Offers?.Find(offer => offer.Column == column) is not { Reward: { } prize }) return;
        // True only at the claim of the column's last open mission. As no mission can be claimed
        // twice, the prize is granted once.
        if (deal.Achievements!.TrueForAll(mission => mission.Column != column || game.Claimed.Contains(mission.Id)))
            PendingRewards.Grant(turn, Trigger.AchievementColumnReward, prize);
    }

    private static bool Claim(Turn turn, ClaimedPassMilestone claim)
    {
        // A claim from a request is a new object, so Contains needs ClaimedPassMilestone to
        // compare by value. The free and the paid prize of a milestone are separate claims.
        if (Find(turn, AchievementGameTypes.GoldenPass) is not { } pass || pass.ClaimedMilestones.Contains(claim)) return false;
        var reached =
            DealOf(pass).PassMilestones!.Take(pass.Progress.PassMilestoneIndex).FirstOrDefault(one => one.Id == claim.MilestoneId);
        var prize = claim.RewardType switch
        {
            ClaimedPassMilestone.Free => reached?.FreeReward,
            ClaimedPassMilestone.Paid when pass.Progress.IsPaid => reached?.IapReward,
            _ => null,
        };
        // Covers an unreached or unknown milestone, an unknown reward type and a paid prize
        // without the pass. Nothing is recorded yet, so a paid prize refused now can still be
        // claimed once the pass is bought.
        if (prize == null) return false;
        pass.ClaimedMilestones.Add(claim);
        bool isBought = claim.RewardType == ClaimedPassMilestone.Paid;
        PendingRewards.Grant(turn, isBought ? Trigger.PurchasedPassMilestone : Trigger.PassMilestoneReward, prize);
        return true;
    }

    private static bool Buy(Turn turn, long offerId)
    {
        if (Find(turn, AchievementGameTypes.Merchant) is not { } game) return false;
        if (DealOf(game).MerchantOffers!.Find(offer => offer.Id == offerId) is not { } offer) return false;
        int bought = game.BoughtOffers.GetValueOrDefault(offerId);
        // The limit holds per offer for the whole game. With a limit of 3 and a price of 10, the
        // third purchase needs at least 10 tokens, and a fourth is refused whatever the wallet
        // holds.
        if (bought >= offer.Limit || turn.Player.Wallet.MerchantToken < offer.Price) return false;
        turn.Player.Wallet.MerchantToken -= (int)offer.Price;
        game.BoughtOffers[offerId] = bought + 1;
        Grant(turn, Trigger.AchievementMerchantOffer, offer.Rewards, offer.TieredRewards);
        return true;
    }
}

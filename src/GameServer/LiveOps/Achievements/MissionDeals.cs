using Bistro.GameServer.Cards;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.Wire;
using static Bistro.GameServer.PlayerAction;

namespace Bistro.GameServer.LiveOps;

/// <summary>Works out the missions and rewards of one mission game. The same game always gets the same ones.</summary>
public sealed class MissionDeals(JoinedGame game)
{
    private const int Week = 7, PassColumns = 3, PassMilestoneCount = 30, PassMilestoneGoal = 100, TournamentTop = 25;
    private const int EffortsADay = 3;
    private const int FirstOffer = 40, FirstPassMilestone = 50, FirstPassMission = 100;

    /// <summary>The points that each mission of the golden pass brings. With all missions of 25 days, the player reaches its end.</summary>
    private const int PassPoints = 40;

    /// <summary>How much the missions that are sold pay, as a multiple of what the shop gives for the same money.</summary>
    private const double SoldTimes = 2.05;

    private int dealt;

    private int Level => game.Run.Level;

    public static string ProductOf(int column) => $"ProgressMultipack{column}";

    public ConfigAchievementGame Deal() => game.GameType switch
    {
        AchievementGameTypes.Daily => Daily(),
        AchievementGameTypes.Weekly => Weekly(),
        AchievementGameTypes.Merchant => Merchant(),
        AchievementGameTypes.ProgressPack => ProgressPack(),
        AchievementGameTypes.InviteMadness => Invitations(),
        AchievementGameTypes.Multipack => Multipack(),
        AchievementGameTypes.Tokens => new() { Achievements = Ladder(6, step => [Tokens(10 + 5 * step)]) },
        _ => Pass(),
    };

    /// <summary>Whether the player can still complete the mission, with the energy that he has and the free energy until the end.</summary>
    public static bool CanStillBeDone(Turn turn, JoinedGame game, AchievementDto mission)
    {
        var action = (PlayerAction)mission.Type;
        double efforts = EffortsLeft(turn, game);
        // A tournament or mini-game takes a day.
        if (mission.VarY > 0) return efforts >= EffortsADay;
        // The purchase of the pack itself completes this mission.
        if (action == Purchase) return true;
        long missing = mission.VarX - game.Progress.Counts[mission.Type];
        int days = turn.World.DayOf(game.Run.EndsAt) - turn.Today;
        return missing <= Math.Min(Effort(action) * efforts, MissionExtras.MostIn(days, action));
    }

    /// <summary>
    /// How many milestones of the golden pass the player has reached, or can still reach with the missions that he hasn't claimed.
    /// </summary>
    public static int PassMilestonesInReach(Turn turn, JoinedGame pass)
    {
        int days = turn.World.DayOf(pass.Run.EndsAt) - turn.World.DayOf(pass.Run.StartsAt);
        var columns = new MissionDeals(pass).PassMissions(days)
            .Where(mission => !pass.Claimed.Contains(mission.Id)).GroupBy(mission => mission.Column);
        int missions = columns.Sum(column => CountInReach(column, pass.Progress.Counts, EffortsLeft(turn, pass)));
        int points = pass.Progress.PassMilestonePoints + missions * PassPoints;
        return Math.Min(PassMilestoneCount, pass.Progress.PassMilestoneIndex + points / PassMilestoneGoal);
    }

    private static int CountInReach(IEnumerable<AchievementDto> column, long[] progress, double efforts)
    {
        int count = 0;
        foreach (var mission in column)
        {
            long missing = count == 0 ? Math.Max(0, mission.VarX - progress[mission.Type]) : mission.VarX;
            efforts -= missing / Effort((PlayerAction)mission.Type);
            if (efforts < 0) break;
            count++;
        }
        return count;
    }

    private static double EffortsLeft(Turn turn, JoinedGame game) =>
        turn.Player.Wallet.Energy / Effort(SpendEnergy) + EffortsADay * (game.Run.EndsAt - turn.Now) / (double)Millis.Day;

    private int GoalOf(PlayerAction action, double efforts) =>
        Math.Min(GoalWithoutHurry(action, efforts), MissionExtras.MostIn(game.DaysLeft, action));

    private static int GoalWithoutHurry(PlayerAction action, double efforts) => action switch
    {
        FinishTournament => TournamentTop,
        SpendDiamond => Shop.Merchant.UsualPrice,
        Purchase or CompleteCoinSlot or CompleteShellGame or CompleteEagleGame => 1,
        ReachShellGameStep or ReachEagleGameStep => 4 + (int)efforts,
        _ => Math.Max(2, (int)Math.Ceiling(Effort(action) * efforts)),
    };

    /// <summary>How many times the player can do this action with a third of a day's free energy.</summary>
    private static double Effort(PlayerAction action) => action switch
    {
        SpendEnergy => 50,
        CollectCard or SpendTrident or SpendEgyptKey => 5,
        SpendTrailItem => 10,
        Sabotage or SpendArcadeToken or SpendWheelToken => 3,
        AskTeamForEnergy => 1,
        SpinDailyWheel or AskTeamForCard => 0.75,
        _ => 2,
    };

    /// <summary>How many tournaments or mini-games the player must play for a mission with this action. 0 for other actions.</summary>
    private static int RunsOf(PlayerAction action) => action is FinishTournament or ReachShellGameStep or ReachEagleGameStep ? 1 : 0;

    private RewardDataObject Energy(int amount) => Prizes.GrownEnergy(Level, amount);

    private static RewardDataObject Chest(int type) => new("chest", type);

    private RewardDataObject Coins(double spins) => Prizes.GrownCoins(Level, spins);

    private RewardDataObject Tokens(int energy) =>
        new(game.Token, energy / (Array.Find(GameTokens.All, token => token.Name == game.Token)?.Energy ?? 1));

    /// <summary>Returns the id for a mission or offer with this number. The id is different in every game and every week.</summary>
    private long Id(int number) => game.Run.StartsAt / Millis.Day * 10_000 + game.GameType * 100 + number;

    private PlayerAction Extra(int place) => game.Extras[place % game.Extras.Count];

    private AchievementDto Mission(PlayerAction action, double efforts, params List<RewardDataObject> rewards) => new()
    {
        Id = Id(dealt++),
        Day = 1,
        Type = (int)action,
        VarX = GoalOf(action, efforts),
        VarY = RunsOf(action),
        Rewards = rewards,
    };

    /// <summary>The missions of the daily game. They only ask for what happens in normal spins, so a day's free energy is enough.</summary>
    private ConfigAchievementGame Daily() => new()
    {
        Achievements =
        [
            .. Enumerable.Range(1, Week).SelectMany(day => new[]
            {
                Mission(SpendEnergy, 0.3 + day / 10.0, Coins(4)) with { Day = day, Points = 10 },
                Mission(day % 2 == 1 ? Sabotage : PlayerAction.Heist, 1, Energy(15)) with { Day = day, Points = 10 },
                Mission(day % 2 == 1 ? PlayerAction.Heist : Sabotage, 1.3, Energy(25)) with { Day = day, Points = 20 },
            }),
        ],
        Milestones = InReach(pointsADay: 40,
            new(40, [Energy(40)]), new(100, [Coins(40)]), new(170, [Energy(80)]), new(240, [Energy(150)])),
    };

    /// <summary>The missions of the weekly game. They count from the start of the week, so each day asks for more.</summary>
    private ConfigAchievementGame Weekly() => new()
    {
        Achievements =
        [
            .. Enumerable.Range(1, Week).SelectMany(day => new[]
            {
                Mission(SpendEnergy, 2.4 * day, Energy(10)),
                Mission(Sabotage, 2 * day, Coins(5)),
                Mission(PlayerAction.Heist, 2 * day, Coins(5)),
                Mission(Build, 1.5 * day, Energy(5)),
                day == Week ? Mission(LoginDay, 2.5, Energy(20)) : Mission(Extra(day - 1), (day + 1) / 2.0, Coins(8)),
            }.Select(mission => mission with { Day = day, Points = 20 })),
        ],
        Milestones = InReach(pointsADay: 100,
            new(80, [Energy(20)]), new(200, [Chest(ChestTypes.Deluxe)]), new(340, [Energy(50)], RareCards()),
            new(480, [Chest(ChestTypes.Magical)]), new(620, [Energy(200)])),
    };

    /// <summary>Returns the milestones that the player can still reach in the days that are left.</summary>
    private List<AchievementMilestoneDto> InReach(int pointsADay, params List<AchievementMilestoneDto> milestones) =>
        milestones.FindAll(milestone => milestone.PointGoal <= pointsADay * game.DaysLeft);

    private List<RewardDataObject> RareCards() =>
    [
        .. CardCatalogue.Decks.SelectMany(deck => deck.Cards).Where(card => card.MinLevel <= Level)
            .OrderByDescending(card => card.Star).Take(3).Select(card => new RewardDataObject("card", card.Id.RewardValue)),
    ];

    /// <summary>Creates the missions of a mission game of two days. Four kinds of actions take turns, and each asks for more.</summary>
    private List<AchievementDto> Ladder(int count, Func<int, List<RewardDataObject>> prize) =>
    [
        .. Enumerable.Range(0, count).Select(step =>
            Mission((step % 4) switch { 0 => SpendEnergy, 1 => Sabotage, 2 => Extra(step / 4), _ => PlayerAction.Heist }, 1 + step / 2.0,
                prize(step))),
    ];

    private ConfigAchievementGame Merchant() => new()
    {
        Achievements = Ladder(8, step => [new("merchant_token", 10 + 5 * step)]),
        MerchantOffers =
        [
            new(Id(FirstOffer), 10, 3, [Energy(12)]), new(Id(FirstOffer + 1), 15, 3, [Coins(20)]),
            new(Id(FirstOffer + 2), 25, 2, [Chest(ChestTypes.Deluxe)]), new(Id(FirstOffer + 3), 40, 1, [Energy(55)]),
            new(Id(FirstOffer + 4), 50, 1, [Chest(ChestTypes.Magical)]), new(Id(FirstOffer + 5), 90, 1, [Energy(140)]),
        ],
    };

    private ConfigAchievementGame Invitations() => new()
    {
        Achievements =
        [
            .. Enumerable.Range(1, 5).Select(friends =>
                Mission(InviteFriend, 0, friends == 5 ? [Energy(50), Chest(ChestTypes.Magical)] : [Energy(10 * friends)])
                    with { VarX = friends }),
        ],
    };

    private ConfigAchievementGame ProgressPack()
    {
        const double price = MissionSales.PackPrice;
        return new()
        {
            Achievements = Ladder(8, step => step == 7
                ? [SoldEnergy(price, 0.32), SoldCoins(price, 0.07)]
                : [SoldEnergy(price, 0.04 + 0.016 * step)]),
        };
    }

    private ConfigAchievementGame Multipack() => new()
    {
        Achievements =
        [
            .. MissionSales.ColumnPrices.SelectMany((price, i) =>
                Ladder(8, step => [step % 2 == 0 ? SoldEnergy(price, 0.07 + 0.02 * step) : SoldCoins(price, 0.03 + 0.01 * step)])
                    .Select(mission => mission with { Column = i + 1 })),
        ],
        Offers =
        [
            .. MissionSales.ColumnPrices.Select((price, i) => new ColumnOfferDto(i + 1, ProductOf(i + 1), SoldEnergy(price, 0.2))),
        ],
    };

    /// <summary>Returns energy for a mission that is sold. "share" is its share of everything that the player gets for the price.</summary>
    private RewardDataObject SoldEnergy(double price, double share) => Catalogue.EnergyFor(Level, price, share * SoldTimes);

    private RewardDataObject SoldCoins(double price, double share) => Catalogue.CoinsFor(Level, price, share * SoldTimes);

    /// <summary>
    /// The missions of the pass. Each day adds one to every column, and missions of missed days stay. Two columns never ask for the same
    /// action, because a claim sets the action's count back to 0.
    /// </summary>
    private List<AchievementDto> PassMissions(int days)
    {
        dealt = FirstPassMission;
        return
        [
            .. Enumerable.Range(0, days).SelectMany(day => Enumerable.Range(1, PassColumns).Select(column =>
                Mission(PassAction(column, day), 1 + day * 0.02, day % 2 == 0 ? Energy(5) : Coins(6))
                    with { Column = column, PassPoints = PassPoints })),
        ];
    }

    private ConfigAchievementGame Pass() => new()
    {
        Achievements = PassMissions(game.Day + 1),
        PassMilestones =
        [
            .. Enumerable.Range(1, PassMilestoneCount).Select(number =>
                new PassMilestone(Id(FirstPassMilestone + number), PassMilestoneGoal, PassPrize(number, 1), PassPrize(number, 4))),
        ],
    };

    private static PlayerAction PassAction(int column, int day) => column switch
    {
        1 => SpendEnergy,
        2 => day % 2 == 0 ? Sabotage : PlayerAction.Heist,
        _ => (day % 3) switch { 0 => Build, 1 => CollectCard, _ => OpenChest },
    };

    private RewardDataObject PassPrize(int number, int times) => number switch
    {
        PassMilestoneCount => Energy(100 * times),
        _ when number % 5 == 0 => Chest(times > 1 ? ChestTypes.Magical : ChestTypes.Common),
        _ when number % 2 == 0 => Coins((6 + number / 3) * times),
        _ => Energy((10 + number / 10 * 5) * times),
    };
}

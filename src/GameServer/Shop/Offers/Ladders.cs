using Bistro.GameServer.Calendar;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>The rules of the ladders: offers that last a day and have several steps, some of them free. The steps never change.</summary>
public static class Ladders
{
    private const int Kept = 4, PointsForMoney = 30, PointsOtherwise = 10;

    /// <summary>
    /// A free step of a ladder contains FreeShare times what the shop gives for the last price paid. A paid step, together with the free
    /// steps after it, contains at least LeastTimes as much as the shop gives.
    /// </summary>
    private const double FreeShare = 0.45, LeastTimes = 1.85;

    /// <summary>A kind of ladder. Each letter of Steps is a step: F is free, V a video, G a free game, a digit is its price.</summary>
    private sealed record Kind(int Type, string Name, string Steps, int[] Goals)
    {
        /// <summary>Counts the free steps that directly follow this step of the ladder.</summary>
        public int FreeBehind(int step) => Steps[(step + 1)..].TakeWhile(letter => letter == 'F').Count();
    }

    private static readonly double[] Prices = [0.99, 1.99, 2.99, 4.99, 7.99, 9.99];

    private static readonly Kind[] Kinds =
    [
        new(1, "Pancakes", "FV0FF1FF3FFF", Goals: [50, 60, 70]),
        new(2, "Donuts", "FV1FFG2FF4FF", Goals: []),
        new(3, "Burgers", "F0FV2FF3F", Goals: [60, 90]),
        new(4, "Cakes", "FV2G", Goals: []),
        new(5, "Sushi", "1FF3FF5FF", Goals: [50, 100]),
        new(6, "Cupcakes", "3FFF", Goals: []),
    ];

    public static readonly QueuedPopup[] QueueRows =
    [
        .. Kinds.Select(kind => new QueuedPopup(PlayerLadderDto.PopupOf(kind.Type), Moments.OutOfEnergy)
        {
            IsOffer = true, IsOffered = turn => Open(turn).Exists(ladder => ladder.LadderType == kind.Type),
        }),
    ];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.Ladder, Begin, ended: (turn, _) => TakeWhatWasBought(turn, turn.Player.Offers.Ladders[^1]));
        rules.OnInit += (turn, init) => init.Player.Ladders = Describe(turn);
        rules.Get("ladders", 1, turn => new LadderConfigDto(turn.Now, Describe(turn)));
        rules.Get("ladders/{ladderId}/step", 1, TakeFreeStep);
        rules.Ad(AdPlacements.IapLadder, new AdOffer
        {
            Pay = (turn, id) => TryTake(turn, id, LadderStepType.Video) ? new LadderAdResponse { Result = Describe(turn, id, true) } : null,
        });
        rules.Sell(IapProductDto.LadderType, Products, DeliverStep);
        rules.OnLadderPurchaseReply += (turn, reply) =>
        {
            if (Find(turn, reply.LadderId) is not { } ladder) return;
            (reply.LadderType, reply.CurrentStep) = (ladder.LadderType, ladder.CurrentStep);
            (reply.CurrentMission, reply.CurrentPoints) = (ladder.CurrentMission, ladder.CurrentPoints);
        };
    }

    private static void Begin(Turn turn, ScheduledEvent day)
    {
        // Each time all kinds have run, the order shifts by one. Otherwise somebody who plays every other day would see only half of them.
        var kind = Kinds[(day.Round + day.Round / Kinds.Length) % Kinds.Length];
        string id = $"{kind.Name}-{day.StartsAt / Millis.Day}";
        turn.Player.Offers.Ladders =
        [
            .. turn.Player.Offers.Ladders.TakeLast(Kept - 1),
            new()
            {
                Id = id, LadderType = kind.Type, LadderName = kind.Name, FloatingIconOrder = IconOrders.Ladder, EndTime = day.EndsAt,
                Steps = [.. kind.Steps.Select((_, index) => Step(turn, kind, id, index))],
                Missions = [.. kind.Goals.Select((goal, i) => new LadderMissionDto([new(goal, [new("energy", 20 * (i + 1))])]))],
            },
        ];
    }

    /// <summary>
    /// Returns by how many percent the ladder's purchases exceed those of the shop, or -1 if there is nothing to show. It is calculated
    /// anew each time, because the shop gives more on each level.
    /// </summary>
    private static int PercentMore(Turn turn, PlayerLadderDto ladder)
    {
        var kind = KindOf(ladder);
        int percent = kind.Goals.Length > 0 ? 0 : ladder.Steps.Index().Where(step => step.Item.ProductIdGeneric != null)
            .Min(step => Catalogue.PercentMore(turn.Level, Prices[kind.Steps[step.Index] - '0'],
                ladder.Steps.Skip(step.Index).Take(1 + kind.FreeBehind(step.Index)).SelectMany(one => one.Rewards)));
        return percent > 0 ? percent : -1;
    }

    private static Kind KindOf(PlayerLadderDto ladder) => Kinds.First(kind => kind.Type == ladder.LadderType);

    /// <summary>Creates a step of a ladder. A free one contains more after a higher price, a paid one if fewer free steps follow.</summary>
    private static LadderStepDto Step(Turn turn, Kind kind, string ladderId, int index)
    {
        char letter = kind.Steps[index];
        bool isPaid = char.IsDigit(letter);
        char lastPaid = kind.Steps[..(index + 1)].LastOrDefault(char.IsDigit);
        var (price, share) = lastPaid == default ? (Prices[0], 0.12) : (Prices[lastPaid - '0'], FreeShare);
        if (isPaid) share = (LeastTimes - FreeShare * Math.Min(2, kind.FreeBehind(index))) / 2; // half of the rest in coins, half in energy
        var (coins, energy) = (Catalogue.CoinsFor(turn, price, share), Catalogue.EnergyFor(turn, price, share));
        return new()
        {
            Variant = (int)(isPaid ? LadderStepType.Paid : letter == 'V' ? LadderStepType.Video : LadderStepType.Free),
            MissionPoints = isPaid ? PointsForMoney : PointsOtherwise,
            ProductIdGeneric = isPaid ? $"{ladderId}-{index}" : null,
            Rewards = isPaid ? [coins, energy] : [letter == 'G' ? MiniGames.ShellGame.Prize(turn) : index % 2 == 0 ? energy : coins],
        };
    }

    private static List<PlayerLadderDto> Describe(Turn turn)
    {
        var ladders = Open(turn);
        foreach (var ladder in ladders) ladder.Discount = PercentMore(turn, ladder);
        return ladders;
    }

    private static List<PlayerLadderDto> Open(Turn turn) =>
        turn.Player.Offers.Ladders.FindAll(ladder => ladder.EndTime > turn.Now && ladder.CurrentStep < ladder.Steps.Count);

    private static PlayerLadderDto? Find(Turn turn, string? id) => turn.Player.Offers.Ladders.Find(ladder => ladder.Id == id);

    private static IEnumerable<Product> Products(Turn turn) =>
        from ladder in Open(turn)
        let letters = KindOf(ladder).Steps
        from step in ladder.Steps.Index()
        where step.Item.ProductIdGeneric != null
        select new Product(step.Item.ProductIdGeneric!, "Ladder", Prices[letters[step.Index] - '0'])
        {
            Content = step.Item.Rewards, OfferId = ladder.Id, EndsAt = ladder.EndTime,
        };

    private static LadderStepResultDto TakeFreeStep(Turn turn, string id)
    {
        var result = Describe(turn, id, TryTake(turn, id, LadderStepType.Free));
        result.State = States.Of(turn);
        return result;
    }

    private static bool TryTake(Turn turn, string? id, LadderStepType type)
    {
        if (Open(turn).Find(open => open.Id == id) is not { } ladder || ladder.Steps[ladder.CurrentStep].Variant != (int)type) return false;
        Advance(turn, ladder);
        return true;
    }

    /// <summary>Delivers a paid step. This also works after the ladder has ended, if the player paid in time.</summary>
    private static bool DeliverStep(Turn turn, Sale sale)
    {
        if (Find(turn, sale.Product.OfferId) is not { } ladder) return false;
        if (ladder.Steps.ElementAtOrDefault(ladder.CurrentStep)?.ProductIdGeneric != sale.Product.Id) return false;
        Advance(turn, ladder);
        TakeWhatWasBought(turn, ladder);
        return true;
    }

    /// <summary>Gives the player the free steps that are left at the ladder's end, if they follow one that he has paid for.</summary>
    private static void TakeWhatWasBought(Turn turn, PlayerLadderDto ladder)
    {
        if (ladder.EndTime > turn.Now || !ladder.Steps.Take(ladder.CurrentStep).Any(IsPaid)) return;
        while (ladder.Steps.ElementAtOrDefault(ladder.CurrentStep)?.Variant == (int)LadderStepType.Free) Advance(turn, ladder);

        static bool IsPaid(LadderStepDto step) => step.Variant == (int)LadderStepType.Paid;
    }

    /// <summary>Moves the player to the ladder's next step and adds its points. Points above a goal count for the next mission.</summary>
    private static void Advance(Turn turn, PlayerLadderDto ladder)
    {
        var step = ladder.Steps[ladder.CurrentStep++];
        PendingRewards.Grant(turn, Trigger.LadderStep, [.. step.Rewards]);
        if (ladder.Missions is not [_, ..] missions) return;
        var milestone = missions[ladder.CurrentMission].Milestones[0];
        if (ladder.CurrentPoints >= milestone.PointGoal) return;
        ladder.CurrentPoints += step.MissionPoints ?? 0;
        if (ladder.CurrentPoints < milestone.PointGoal) return;
        PendingRewards.Grant(turn, Trigger.LadderMilestone, [.. milestone.Rewards]);
        if (ladder.CurrentMission + 1 < missions.Count)
            (ladder.CurrentMission, ladder.CurrentPoints) = (ladder.CurrentMission + 1, ladder.CurrentPoints - milestone.PointGoal);
    }

    private static LadderStepResultDto Describe(Turn turn, string? id, bool isSuccess)
    {
        var ladder = Find(turn, id) ?? new();
        return new()
        {
            IsSuccess = isSuccess, LadderId = id, LadderType = ladder.LadderType, CurrentStep = ladder.CurrentStep,
            CurrentMission = ladder.CurrentMission, CurrentPoints = ladder.CurrentPoints,
        };
    }
}

using Bistro.GameServer.Calendar;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>A ladder lasts a day. It is written down whole when it begins, so that its steps stay the same to the end.</summary>
public static class Ladders
{
    private const int Kept = 4, PointsForMoney = 30, PointsOtherwise = 10;

    /// <summary>
    /// What a free step holds, and what a purchase brings at least, with the free steps behind it.
    /// Counted in what the shop's plain row gives for the last price that was paid.
    /// </summary>
    private const double FreeShare = 0.45, LeastTimes = 1.85;

    /// <summary>A step is F for free, V for a video, G for a free mini-game, or the digit of its price.</summary>
    private sealed record Kind(int Type, string Name, string Steps, int[] Goals)
    {
        /// <summary>How many free steps come with a paid one.</summary>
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
        // Every time round they begin one later: who starts every other day would else meet only half of them.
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
    /// Of the purchase that brings the least, so that it is true of each. The steps stay as they are while the shop gives more on every
    /// level. The game takes a 0 for the number that it has already.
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

    /// <summary>
    /// What comes free grows with the last price that was paid on the way. The fewer such steps follow a paid one, the more it holds.
    /// </summary>
    private static LadderStepDto Step(Turn turn, Kind kind, string ladderId, int index)
    {
        char letter = kind.Steps[index];
        bool isPaid = char.IsDigit(letter);
        char lastPaid = kind.Steps[..(index + 1)].LastOrDefault(char.IsDigit);
        var (price, share) = lastPaid == default ? (Prices[0], 0.12) : (Prices[lastPaid - '0'], FreeShare);
        if (isPaid) share = (LeastTimes - FreeShare * Math.Min(2, kind.FreeBehind(index))) / 2; // of coins and as much of energy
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

    /// <summary>A step that was paid in time is delivered also after the ladder's end.</summary>
    private static bool DeliverStep(Turn turn, Sale sale)
    {
        if (Find(turn, sale.Product.OfferId) is not { } ladder) return false;
        if (ladder.Steps.ElementAtOrDefault(ladder.CurrentStep)?.ProductIdGeneric != sale.Product.Id) return false;
        Advance(turn, ladder);
        TakeWhatWasBought(turn, ladder);
        return true;
    }

    /// <summary>The free steps behind a paid one come with it, so what is left of them at the ladder's end is the player's.</summary>
    private static void TakeWhatWasBought(Turn turn, PlayerLadderDto ladder)
    {
        if (ladder.EndTime > turn.Now || !ladder.Steps.Take(ladder.CurrentStep).Any(IsPaid)) return;
        while (ladder.Steps.ElementAtOrDefault(ladder.CurrentStep)?.Variant == (int)LadderStepType.Free) Advance(turn, ladder);

        static bool IsPaid(LadderStepDto step) => step.Variant == (int)LadderStepType.Paid;
    }

    /// <summary>Points beyond a goal count for the next mission. The last mission keeps its points, and pays once.</summary>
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

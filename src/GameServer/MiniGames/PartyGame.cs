using Bistro.GameServer.Calendar;
using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class PartyRecord
{
    public List<PartyCell> Cells { get; set; } = [];

    /// <summary>When the player can next claim a prize of the party game or the reward hunt for free.</summary>
    public long NextClaimAt { get; set; }

    /// <summary>Whether the player can still watch an advertisement for a prize. He can do so once in each waiting time.</summary>
    public bool HasVideo { get; set; }

    /// <summary>Whether the player has bought a claim for a prize and not used it yet.</summary>
    public bool IsPaid { get; set; }

    public int PaidClaims { get; set; }
}

/// <summary>One prize of the party game or the reward hunt. Its lot is drawn when the event begins; the lowest lot is won next.</summary>
public sealed record PartyCell(RewardDataObject Prize, int Lot)
{
    public bool IsClaimed { get; set; }
}

/// <summary>
/// The rules of the party grid and the reward hunt, which take turns. Each claim wins one of the prizes that are left. It is free every
/// four hours. Meanwhile, the player can watch an advertisement once, or buy claims at rising prices, which also bring energy worth the
/// money.
/// </summary>
public static class PartyGame
{
    public const long Wait = 4 * Millis.Hour;

    private const long LastTurnBeforeEnd = Millis.Hour;

    /// <summary>How much earlier than the server the client ends the party game or the reward hunt, in milliseconds.</summary>
    private const long ClosingTime = Millis.ClientBuffer + Millis.Second;

    private static readonly double[] Prices = [0.99, 1.99, 2.49, 2.99, 3.99, 4.99, 5.99];

    public static readonly QueuedPopup[] QueueRows =
        [QueueRow("ID_MiniGame_TamberlyParty", EventKind.PartyGrid), QueueRow("ID_MiniGame_RewardHunt", EventKind.RewardHunt)];

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.PartyGrid, (turn, run) => turn.Player.Party = new() { Cells = PartyCells(turn, run) }, Close);
        rules.Event(EventKind.RewardHunt, (turn, run) => turn.Player.Party = new() { Cells = HuntCells(turn, run) }, Close);
        rules.Get("tamberly-party/get", 1, turn => new PlayerPartyGameConfig(Describe(turn), DescribeCells(turn)));
        rules.Get("tamberly-party/claim", 1, Claim);
        rules.Ad(AdPlacements.PartyGame, new AdOffer { IsOnOffer = HasVideo, Pay = (turn, _) => ClaimForVideo(turn) });
        rules.Sell("tamberly_party", Products, TakePayment);
        rules.OnInit += (turn, init) => (init.Player.PartyGame, init.Config.PartyGame) = (Describe(turn), DescribeCells(turn));
        rules.OnPurchaseReply += (turn, reply) => reply.PartyGame = Describe(turn);
    }

    /// <summary>
    /// The cells of a new party. The light walks from the first one to the one that wins, so the best prizes stand at the end.
    /// </summary>
    private static List<PartyCell> PartyCells(Turn turn, ScheduledEvent run) => Deal(
        turn,
        new("energy", 8), Prizes.Coins(turn, 8), new("chest", ChestTypes.Common),
        new("energy", 15), Tokens(turn, run), ShellGame.Prize(turn),
        Prizes.Coins(turn, 30), new("chest", ChestTypes.Magical), new("energy", 60));

    private static List<PartyCell> HuntCells(Turn turn, ScheduledEvent run) => Deal(
        turn,
        new("energy", 60), new("chest", ChestTypes.Magical), EagleGame.Prize(turn), Prizes.Coins(turn, 35),
        Tokens(turn, run), new("chest", ChestTypes.Deluxe), new("energy", 10), Prizes.Coins(turn, 10));

    /// <summary>Draws a lot for each prize, which decides when the prize is won. Each is equally likely to be won first.</summary>
    private static List<PartyCell> Deal(Turn turn, params RewardDataObject[] prizes) =>
        Deal(turn, [.. prizes.Select(static prize => new PartyCell(prize, 0))]);

    private static List<PartyCell> Deal(Turn turn, List<PartyCell> cells)
    {
        int[] lots = [.. Enumerable.Range(0, cells.Count)];
        turn.Chance.Shuffle(lots);
        return [.. cells.Zip(lots, static (cell, lot) => cell with { Lot = lot })];
    }

    private static RewardDataObject Tokens(Turn turn, ScheduledEvent run) =>
        GameTokens.OfRunningGame(turn, energy: 20, until: run.EndsAt);

    private static QueuedPopup QueueRow(string popup, EventKind kind) => new(popup, Moments.Login, DailyLimit: 3)
    {
        MostGreetingsWithout = Ui.PopupQueues.OfRareEvents,
        HasReasonAtLogin = turn => Unfinished(turn)?.Kind == kind && CanClaim(turn),
    };

    private static ScheduledEvent? Running(Turn turn) => turn.Running(EventKind.PartyGrid) ?? turn.Running(EventKind.RewardHunt);

    private static ScheduledEvent? Unfinished(Turn turn) => turn.Player.Party.Cells.Exists(cell => !cell.IsClaimed) ? Running(turn) : null;

    private static bool CanClaim(Turn turn) => turn.Player.Party.IsPaid || turn.Now >= turn.Player.Party.NextClaimAt;

    /// <summary>Whether the player may claim for an advertisement, even if the waiting time has ended while he watched it.</summary>
    private static bool HasVideo(Turn turn) => Unfinished(turn) != null && turn.Player.Party.HasVideo;

    private static int ClaimType(Turn turn) => turn.Player.Party switch
    {
        { IsPaid: true } => ClaimTypes.Purchase,
        var party when turn.Now >= party.NextClaimAt => ClaimTypes.Free,
        { HasVideo: true } => ClaimTypes.Video,
        _ => ClaimTypes.Purchase,
    };

    private static PlayerPartyGameClaimResult Claim(Turn turn)
    {
        if (Unfinished(turn) is not { } run || !CanClaim(turn)) return new(false, 0, Describe(turn), States.Of(turn));
        var party = turn.Player.Party;
        var trigger = TriggerOf(turn, run);
        if (party.IsPaid) (party.IsPaid, party.PaidClaims) = (false, party.PaidClaims + 1);
        else (party.NextClaimAt, party.HasVideo) = (NextFreeTurn(turn, run), true);
        return new(true, Pick(turn, trigger), Describe(turn), States.Of(turn));
    }

    /// <summary>Returns when the player can next claim a prize for free. The last free claim is shortly before the event's end.</summary>
    private static long NextFreeTurn(Turn turn, ScheduledEvent run)
    {
        long next = turn.Now + Wait, last = run.EndsAt - LastTurnBeforeEnd;
        return next > last && turn.Now < last ? last : next;
    }

    private static PartyGameAdWatchResponse ClaimForVideo(Turn turn)
    {
        turn.Player.Party.HasVideo = false;
        return new() { PickedItemIndex = Pick(turn, TriggerOf(turn, Running(turn)!)), Config = Describe(turn) };
    }

    private static int Pick(Turn turn, Trigger trigger)
    {
        // An event that began under an earlier version has no lots yet.
        if (turn.Player.Party.Cells.TrueForAll(static cell => cell.Lot == 0)) turn.Player.Party.Cells = Deal(turn, turn.Player.Party.Cells);
        var cells = turn.Player.Party.Cells;
        int picked = cells.Index().Where(cell => !cell.Item.IsClaimed).MinBy(cell => cell.Item.Lot).Index;
        cells[picked].IsClaimed = true;
        PendingRewards.Grant(turn, trigger, cells[picked].Prize);
        return picked;
    }

    /// <summary>The trigger of the reward for the present claim. Coins of bought claims don't count in coin races.</summary>
    private static Trigger TriggerOf(Turn turn, ScheduledEvent run) =>
        turn.Player.Party.IsPaid ? Trigger.PurchasedClaim
        : run.Kind == EventKind.PartyGrid ? Trigger.PartyGame
        : Trigger.RewardHunt;

    /// <summary>Ends the party game or the reward hunt. If the player has bought a claim and not used it, he gets a prize now.</summary>
    private static void Close(Turn turn, ScheduledEvent run)
    {
        if (turn.Player.Party.IsPaid && turn.Player.Party.Cells.Exists(cell => !cell.IsClaimed)) Pick(turn, Trigger.PurchasedClaim);
        turn.Player.Party = new();
    }

    /// <summary>All claims for a prize that the player can buy now or later, as the client needs to know their prices early.</summary>
    private static IEnumerable<Product> Products(Turn turn) => Unfinished(turn) is { } run
        ? Enumerable.Range(PriceStep(turn), Prices.Length - PriceStep(turn)).Select(step => ProductOf(turn, run, step))
        : [];

    private static int PriceStep(Turn turn) => Math.Min(turn.Player.Party.PaidClaims, Prices.Length - 1);

    private static Product ProductOf(Turn turn, ScheduledEvent run, int step) => new(
        $"{run.Id}-claim{step + 1}",
        run.Kind == EventKind.PartyGrid ? PartyGameDto.PartyPlacement : PartyGameDto.RewardHuntPlacement,
        Prices[step])
    {
        Content = [Catalogue.EnergyFor(turn, Prices[step])],
    };

    private static bool TakePayment(Turn turn, Sale sale)
    {
        if (Unfinished(turn) is not { } run || turn.Player.Party.IsPaid || sale.Product.Id != ProductOf(turn, run, PriceStep(turn)).Id)
            return false;
        turn.Player.Party.IsPaid = true;
        PendingRewards.Grant(turn, Trigger.PurchasedClaim, [.. sale.Rewards]);
        return true;
    }

    private static PartyGameDto Describe(Turn turn)
    {
        if (Running(turn) is not { } run) return new();
        var product = ProductOf(turn, run, PriceStep(turn));
        // The client asks again at "NextClaimAt". If nothing is left to claim, that is when the next event begins.
        bool isOver = Unfinished(turn) == null || run.EndsAt - turn.Now < ClosingTime;
        return new()
        {
            IsAvailable = true, Type = run.Kind == EventKind.PartyGrid ? PartyGameDto.PartyType : PartyGameDto.RewardHuntType,
            EventId = run.Id, EventStartsAt = run.StartsAt, EventEndsAt = run.EndsAt,
            CanClaim = CanClaim(turn), Variant = ClaimType(turn), NextClaimAt = isOver ? run.EndsAt : turn.Player.Party.NextClaimAt,
            ProductIdGeneric = product.Id, ProductId = StoreTiers.IdOf(product.Price),
            ItemsAvailable = turn.Player.Party.Cells.ConvertAll(cell => !cell.IsClaimed),
        };
    }

    private static PlayerPartyGameDataConfig DescribeCells(Turn turn) => new(
        turn.Player.Party.Cells.ConvertAll(cell => new PartyGameItem([GameTokens.AsOfNow(turn, cell.Prize)])), IconOrders.Contest);
}

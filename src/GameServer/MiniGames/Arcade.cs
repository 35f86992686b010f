using Bistro.GameServer.Calendar;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class ArcadeRecord
{
    public List<RewardDataObject[]> Rows { get; set; } = [];
    public int Mission { get; set; }
    public int Points { get; set; }
}

/// <summary>
/// The rules of the arcade, a machine with four rows of four prizes. Each token wins a random prize and gives a point for one of five
/// missions. Then the prize's row is filled anew. The light reaches the best row last, to keep the player in suspense.
/// </summary>
public static class Arcade
{
    private const int Columns = 4;
    private const string Token = "arcade_token";

    private static readonly int[] Goals = [3, 5, 7, 10, 15];

    /// <summary>How much a usual prize in each of the arcade's four rows is worth, in energy.</summary>
    private static readonly int[] RowWorth = [2, 3, 4, 5];

    /// <summary>The best prize of the arcade. Only the last of the machine's rows can contain it, in four cases of seven.</summary>
    private static readonly RewardDataObject Jackpot = new("energy", 30);

    public static void Register(Rulebook rules)
    {
        rules.Event(EventKind.Arcade, Open, (turn, _) => turn.Player.Arcade = new());
        rules.Get("arcade", 1, Describe);
        rules.Get("arcade/claim", 1, Play);
        rules.OnInit += DescribeAtStart;
    }

    private static void Open(Turn turn, ScheduledEvent run) =>
        turn.Player.Arcade = new() { Rows = [.. RowWorth.Select((_, row) => NewRow(turn, run, row))] };

    private static RewardDataObject[] NewRow(Turn turn, ScheduledEvent run, int row)
    {
        int worth = RowWorth[row];
        RewardDataObject[] prizes =
        [
            new("energy", worth), new("energy", worth * 3 / 2), Prizes.Coins(run.Level, worth), Prizes.Coins(run.Level, worth * 1.5),
            .. Specials(row),
        ];
        turn.Chance.Shuffle(prizes);
        return prizes[..Columns];
    }

    private static RewardDataObject[] Specials(int row) => row switch
    {
        3 => [new("chest", ChestTypes.Deluxe), new(Token, 2), Jackpot],
        2 => [new("chest", ChestTypes.Common), new(Token, 1)],
        _ => [new(Token, 1)],
    };

    private static RewardDataObject MissionPrize(ScheduledEvent run, int mission) => mission switch
    {
        0 => Prizes.Coins(run.Level, 8),
        1 => new("energy", 10),
        2 => new("chest", ChestTypes.Deluxe),
        3 => Prizes.Coins(run.Level, 30),
        _ => new("energy", 75),
    };

    internal static bool IsCompleted(ArcadeRecord arcade) => arcade.Mission == Goals.Length - 1 && arcade.Points >= Goals[^1];

    private static ArcadeClaimResult Play(Turn turn)
    {
        var (arcade, reply) = (turn.Player.Arcade, new ArcadeClaimResult());
        if (turn.Running(EventKind.Arcade) is { } run && !IsCompleted(arcade) && GameTokens.TrySpend(turn, EventKind.Arcade))
        {
            var (row, column) = (turn.Chance.Next(RowWorth.Length), turn.Chance.Next(Columns));
            var prize = arcade.Rows[row][column];
            arcade.Rows[row] = NewRow(turn, run, row);
            Pay(turn, prize);
            AddPoint(turn, run);
            if (IsCompleted(arcade)) GameTokens.Refund(turn, EventKind.Arcade);
            reply = new() { IsSuccess = true, PickedRowIndex = row, PickedItemIndex = column, ArcadeReward = new([prize]) };
        }
        (reply.Config, reply.State) = (Describe(turn), States.Of(turn));
        return reply;
    }

    /// <summary>Gives the player his prize: tokens at once, as he can use them here, and others when he leaves the machine.</summary>
    private static void Pay(Turn turn, RewardDataObject prize)
    {
        if (prize.Name == Token) Prizes.Credit(turn, Trigger.ArcadePrize, prize);
        else PendingRewards.Grant(turn, Trigger.ArcadePrize, prize);
    }

    /// <summary>Adds a point to the present mission. The last mission stays completed.</summary>
    private static void AddPoint(Turn turn, ScheduledEvent run)
    {
        var arcade = turn.Player.Arcade;
        if (++arcade.Points < Goals[arcade.Mission]) return;
        PendingRewards.Grant(turn, Trigger.ArcadeMilestone, MissionPrize(run, arcade.Mission));
        if (!IsCompleted(arcade)) (arcade.Mission, arcade.Points) = (arcade.Mission + 1, 0);
    }

    private static ArcadeConfigExternal Describe(Turn turn)
    {
        if (turn.Running(EventKind.Arcade) is not { } run) return new();
        var arcade = turn.Player.Arcade;
        return new()
        {
            IsActive = true, IsCompleted = IsCompleted(arcade), EventId = run.Id, Tokens = turn.Player.Wallet.ArcadeToken,
            EventEndsAt = run.EndsAt, FloatingIconOrder = IconOrders.TokenGame,
            CurrentMissionIndex = arcade.Mission, CurrentMissionPoints = arcade.Points,
            Missions = [.. Goals.Select((goal, mission) => new ArcadeMissionDto([new(goal, [MissionPrize(run, mission)], [])]))],
            Rows = arcade.Rows.ConvertAll(row => new ArcadeRowExternal(true, [.. row.Select(prize => new ArcadeItemExternal([prize]))])),
        };
    }

    private static void DescribeAtStart(Turn turn, InitV5Dto init)
    {
        var arcade = Describe(turn);
        init.Player.Arcade = new(arcade.CurrentMissionIndex, arcade.CurrentMissionPoints, arcade.Rows);
        init.Config.Arcade = new()
        {
            IsActive = arcade.IsActive, EventId = arcade.EventId, Missions = arcade.Missions,
            EventEndsAt = arcade.EventEndsAt, FloatingIconOrder = arcade.FloatingIconOrder,
        };
    }
}

using Bistro.GameServer.Opponents;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Social;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class FriendsWheelRecord
{
    public long NextClaim { get; set; }

    /// <summary>The cells with a friend, as the player last saw them, without those that were hit. Empty if there is no game.</summary>
    public HashSet<int> FriendCells { get; set; } = [];
    public int Hits { get; set; }

    /// <summary>The coins in the wheel's piggy bank, before they are multiplied.</summary>
    public long Stake { get; set; }
}

/// <summary>
/// The rules of the friends' wheel. A light runs around a ring with friends and hammers. Each friend at which it stops multiplies the
/// coins, and becomes a hammer. A hammer or the last multiplier pays the coins and ends the game. The first stop is always at a friend.
/// </summary>
public static class FriendsWheel
{
    private const int FriendsNeeded = 3, CellCount = 12, StakeInSpins = 4;

    /// <summary>
    /// How much more likely the light stops at a friend than at a hammer. With eight friends, one game of five then reaches the last
    /// multiplier. Without this, it would be one of 100.
    /// </summary>
    private const int FriendWeight = 4;

    private const long Pause = 8 * Millis.Hour;
    private static readonly int[] Multipliers = [2, 3, 4, 6, 10, 20];

    /// <summary>The cells of the wheel that get a friend, in this order. Any number of friends is then spread around the wheel.</summary>
    private static readonly int[] Seats = [0, 4, 7, 10, 3, 6, 9, 1];

    private static RewardDataObject FullBarPrize => new("chest", ChestTypes.Magical);

    public static void Register(Rulebook rules)
    {
        rules.Get("community-wheel", 1, turn =>
        {
            EndAbandonedGame(turn);
            return Deal(turn);
        });
        rules.Post("community-wheel/spin", 1, Spin);
        rules.OnStart += EndAbandonedGame;
        rules.OnInit += (turn, init) => init.Config.CommunityWheel = Deal(turn);
    }

    private static FriendsWheelConfigDto Deal(Turn turn)
    {
        var record = turn.Player.FriendsWheel;
        // The wheel is for those whom the player really knows. Simulated friends get the seats that are left.
        var friends = Friendships.FriendsOf(turn)
            .OrderBy(friend => SimulatedPlayers.Include(friend.Id)).Take(Seats.Length).ToList();
        var cells = Enumerable.Repeat(new FriendsWheelCellDto(FriendsWheelCellType.Empty, null), CellCount).ToList();
        foreach (var (friend, seat) in friends.Zip(Seats))
            cells[seat] = new(FriendsWheelCellType.Friend, new(friend.Id, friend.Name, friend.Image));

        bool isOpen = turn.HasOpened(OpensAt.FriendsWheel), isDue = isOpen && turn.Now >= record.NextClaim;
        bool hasFriends = friends.Count >= FriendsNeeded;
        // During a game nothing changes, because the first reply can be repeated at any time.
        if (record.Hits == 0)
        {
            record.FriendCells = isDue && hasFriends ? [.. Seats.Take(friends.Count)] : [];
            record.Stake = Prizes.Coins(turn, StakeInSpins).Value;
        }
        return new()
        {
            IsFeatureAvailable = isOpen, IsClaimable = isDue, HasEnoughFriends = hasFriends, NextClaim = record.NextClaim,
            FriendsWheelData = new([.. Multipliers], cells, [FullBarPrize]),
            CurrentMultiplier = 1, CurrentCoin = record.Stake, FloatingIconOrder = IconOrders.FriendsWheel,
        };
    }

    private static FriendsWheelSpinDto Spin(Turn turn)
    {
        var record = turn.Player.FriendsWheel;
        if (record is { FriendCells.Count: 0, Hits: 0 }) return new();
        int cell = Draw(turn, record);
        bool isFriend = record.FriendCells.Remove(cell);
        if (isFriend) record.Hits++;
        var reply = new FriendsWheelSpinDto
        {
            IsSuccess = true, CellIndex = cell, CurrentSpin = record.Hits, CurrentCoin = Pot(record),
        };
        if (!isFriend || record.Hits == Multipliers.Length) BreakBank(turn);
        reply.State = States.Of(turn);
        return reply;
    }

    private static int Draw(Turn turn, FriendsWheelRecord record)
    {
        var lots = Enumerable.Range(0, CellCount).SelectMany(cell =>
            Enumerable.Repeat(cell, record.FriendCells.Contains(cell) ? FriendWeight : record.Hits == 0 ? 0 : 1)).ToList();
        return lots[turn.Chance.Next(lots.Count)];
    }

    private static long Pot(FriendsWheelRecord record) => record.Stake * (record.Hits == 0 ? 1 : Multipliers[record.Hits - 1]);

    /// <summary>Ends a game that the player has left, and pays its coins. The client can't continue such a game.</summary>
    private static void EndAbandonedGame(Turn turn)
    {
        if (turn.Player.FriendsWheel.Hits > 0) BreakBank(turn);
    }

    private static void BreakBank(Turn turn)
    {
        var record = turn.Player.FriendsWheel;
        PendingRewards.Grant(turn, Trigger.FriendsWheel, new RewardDataObject("coin", Pot(record)));
        if (record.Hits == Multipliers.Length) PendingRewards.Grant(turn, Trigger.FriendsWheelMultiplier, FullBarPrize);
        turn.Player.FriendsWheel = new() { NextClaim = turn.Now + Pause };
    }
}

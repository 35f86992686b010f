using Bistro.GameServer.Platform;
using Bistro.GameServer.Rewards;
using Bistro.GameServer.Shop;
using Bistro.GameServer.Ui;
using Bistro.Wire;

namespace Bistro.GameServer.MiniGames;

public sealed class DailySpinRecord
{
    public int? LastFreeDay { get; set; }
}

/// <summary>
/// The rules of the daily wheel. Every day, one spin is free and one costs an advertisement. Spins of the golden wheel are sold.
/// </summary>
public static class DailySpin
{
    public const string GoldSpinId = "SuperSpinBonusV2.0";
    public const double GoldSpinPrice = 1.99;

    public static void Register(Rulebook rules)
    {
        rules.Get("daily-spin/get", 5, turn => new GetDailySpinResponse(IsFree(turn), Wheel(turn), GoldWheel(turn), Next(turn)));
        rules.Get("daily-spin/spin", 5, SpinFree);
        rules.Ad(AdPlacements.DailySpin, new AdOffer
        {
            IsOnOffer = IsUnlocked,
            Pay = (turn, _) => new DailySpinAdResponse { DailySpin = Spin(turn, Wheel(turn)) },
        });
        rules.Sell("daily_spin", _ => [new Product(GoldSpinId, "SuperSpinBonus", GoldSpinPrice)], SpinGold);
        rules.OnInit += (turn, init) =>
        {
            init.Config.DailySpin = new(Wheel(turn), GoldWheel(turn), Next(turn), IconOrders.DailySpin);
            init.Player.DailySpin = new(IsFree(turn));
        };
    }

    private static bool IsUnlocked(Turn turn) => turn.Level >= OpensAt.DailySpin;

    /// <summary>Whether today's free spin is still there. Also true if the player's level hasn't opened the wheel yet.</summary>
    private static bool IsFree(Turn turn) => turn.Player.DailySpin.LastFreeDay != turn.Today;

    private static long Next(Turn turn) => turn.EndOfDay + Millis.ClientBuffer;

    private static DailySpinResponse SpinFree(Turn turn)
    {
        if (!IsUnlocked(turn) || !IsFree(turn)) return new() { NextDailySpin = Next(turn) };
        turn.Player.DailySpin.LastFreeDay = turn.Today;
        var reply = Spin(turn, Wheel(turn));
        reply.State = States.Of(turn);
        return reply;
    }

    private static bool SpinGold(Turn turn, Sale sale)
    {
        if (!IsUnlocked(turn)) return false;
        var prize = Spin(turn, GoldWheel(turn), Trigger.PurchasedDailySpin).Item!;
        sale.Metadata = new() { IsSuccess = true, Item = prize, NextDailySpin = Next(turn) };
        sale.Rewards.Add(new(prize.Name!, prize.Value));
        return true;
    }

    private static DailySpinResponse Spin(Turn turn, List<DailySpinItemDto> wheel, Trigger trigger = Trigger.DailySpin)
    {
        var prize = wheel[turn.Chance.Next(wheel.Count)];
        PendingRewards.Grant(turn, trigger, new RewardDataObject(prize.Name!, prize.Value));
        turn.Count(PlayerAction.SpinDailyWheel);
        return new() { IsSuccess = true, Item = prize, NextDailySpin = Next(turn) };
    }

    private static List<DailySpinItemDto> Wheel(Turn turn) => Slices(
        Prizes.Coins(turn, 40), Energy(turn, 10), Prizes.Coins(turn, 8), new("chest", ChestTypes.Common),
        Energy(turn, 25), Prizes.Coins(turn, 15), ShellGame.Prize(turn), Energy(turn, 15));

    /// <summary>The slices of the golden wheel. Each is worth at least what the shop gives for the same money.</summary>
    private static List<DailySpinItemDto> GoldWheel(Turn turn) => Slices(
        Catalogue.CoinsFor(turn, GoldSpinPrice, 5), Catalogue.EnergyFor(turn, GoldSpinPrice, 1.2),
        Catalogue.CoinsFor(turn, GoldSpinPrice, 1.2), Catalogue.EnergyFor(turn, GoldSpinPrice, 1.2),
        Catalogue.EnergyFor(turn, GoldSpinPrice, 5), Catalogue.CoinsFor(turn, GoldSpinPrice, 2),
        Catalogue.CoinsFor(turn, GoldSpinPrice, 1.2), Catalogue.EnergyFor(turn, GoldSpinPrice, 2));

    private static RewardDataObject Energy(Turn turn, int atFirst) => new("energy", Catalogue.Rounded(atFirst * (1 + 0.02 * turn.Level)));

    private static List<DailySpinItemDto> Slices(params RewardDataObject[] prizes) =>
        [.. prizes.Select((prize, index) => new DailySpinItemDto { Name = prize.Name, Value = prize.Value, Index = index })];
}

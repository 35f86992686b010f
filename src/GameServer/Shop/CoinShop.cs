using System.Globalization;
using Bistro.GameServer.Rewards;
using Bistro.Wire;

namespace Bistro.GameServer.Shop;

/// <summary>Sells chests for coins. Their prices stay as the game was told them at its start, even after a level-up.</summary>
public static class CoinShop
{
    /// <summary>The chests on sale. Spins is the price, counted in an average spin's coins: three times what a chest contains.</summary>
    private static readonly (string Name, int Type, int Spins)[] Chests =
        [("CommonChest", ChestTypes.Common, 12), ("DeluxeChest", ChestTypes.Deluxe, 26), ("MagicalChest", ChestTypes.Magical, 55)];

    public static void Register(Rulebook rules)
    {
        rules.Get("coin-shop/{name}/buy", 1, (turn, name) => Buy(turn, name, "1"));
        rules.Get("coin-shop/{name}/buy/{amount}", 1, Buy);
        rules.OnInit += (turn, init) =>
        {
            turn.Player.Shop.ChestPriceLevel = Math.Max(OpensAt.Cards, turn.Level);
            init.Config.CoinShop = new(Products(turn));
        };
    }

    private static List<CoinShopProductDto> Products(Turn turn) =>
    [
        .. Chests.Select((chest, i) => new CoinShopProductDto(
            chest.Name, (int)Prizes.Coins(Math.Max(OpensAt.Cards, turn.Player.Shop.ChestPriceLevel), chest.Spins).Value, i,
            [new("chest", chest.Type)])),
    ];

    /// <summary>Sells chests. The reply has no field for a refusal: the player's state in it then shows that nothing has changed.</summary>
    private static CoinShopBuyResponseDto Buy(Turn turn, string name, string amountText)
    {
        if (turn.Level >= OpensAt.Cards && Products(turn).Find(product => product.Name == name) is { } chest
            && int.TryParse(amountText, CultureInfo.InvariantCulture, out int amount) && amount is >= 1 and <= CoinShopDto.MostAtOnce
            && turn.Player.Wallet.Coin >= (long)chest.Price * amount)
        {
            turn.Player.Wallet.Coin -= (long)chest.Price * amount;
            PendingRewards.Grant(turn, Trigger.CoinShopIAP, [.. Enumerable.Repeat(chest.Rewards![0], amount)]);
        }
        return new(States.Of(turn));
    }
}

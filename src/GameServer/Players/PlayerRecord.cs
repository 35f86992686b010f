using Bistro.GameServer.Rewards;
using Bistro.GameServer.Slot;
using Bistro.GameServer.World;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// All that the server keeps of a player: one record for each feature, which stands beside the feature's rules.
/// A feature that is new to a saved player starts with its record's defaults.
public sealed class PlayerRecord
{
    public string Id { get; set; } = "";
    public ProfileRecord Profile { get; set; } = new();
    public WalletDto Wallet { get; set; } = new() { Coin = 20_000, Energy = Slot.Energy.Max };
    public EnergyRecord Energy { get; set; } = new();
    public BetRecord Bets { get; set; } = new();
    public RestaurantRecord Restaurant { get; set; } = new();
    public ChefRecord Chefs { get; set; } = new();
    public RewardRecord Rewards { get; set; } = new();
}

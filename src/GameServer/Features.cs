namespace Bistro.GameServer;

/// Every feature of the server, one line each, by the alphabet.
internal static class Features
{
    public static readonly Action<Rulebook>[] All =
    [
        Players.Logins.Offer,
        Players.Registrations.Offer,
        Rewards.RedeemCodes.Offer,
        Slot.Energy.Offer,
        Slot.Shields.Offer,
        Slot.Spins.Offer,
        World.Chefs.Offer,
        World.Restaurants.Offer,
    ];
}

namespace Bistro.GameServer;

/// Every feature of the server, one line each, by the alphabet.
public static class Features
{
    public static readonly Action<Rulebook>[] All =
    [
        LiveOps.Boosters.Offer,
        LiveOps.LiveEvents.Offer,
        LiveOps.PremiumCalendar.Offer,
        LiveOps.RewardCalendar.Offer,
        EconomyTables.Offer,
        Opponents.RivalRaids.Offer,
        Opponents.Rivals.Offer,
        Platform.Ads.Offer,
        Calendar.Seasons.Offer,
        Cards.CardCollections.Offer,
        Cards.CardGifts.Offer,
        Cards.Jokers.Offer,
        Cards.StarShop.Offer,
        Players.Logins.Offer,
        Players.Registrations.Offer,
        Raids.Raid.Offer,
        Rewards.Chests.Offer,
        Rewards.Gifts.Offer,
        Rewards.PendingRewards.Offer,
        Rewards.RedeemCodes.Offer,
        Shop.Catalogue.Offer,
        Shop.CoinShop.Offer,
        Shop.Coupons.Offer,
        Shop.FreePacks.Offer,
        Shop.LuckySpins.Offer,
        Shop.Merchant.Offer,
        Shop.Purchases.Offer,
        Shop.ShopShelves.Offer,
        Shop.Store.Offer,
        Shop.VideoOffers.Offer,
        Slot.Energy.Offer,
        Slot.Shields.Offer,
        Slot.Spins.Offer,
        Social.Friendships.Offer,
        Ui.PopupQueues.Offer,
        Ui.Profiles.Offer,
        World.Chefs.Offer,
        World.Outfits.Offer,
        World.Restaurants.Offer,
    ];
}

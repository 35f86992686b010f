namespace Bistro.Game.Connection;

/// <summary>
/// The order in which the sections of the first reply are read. It counts: whatever has an end time needs the clock, offers need
/// the store's products, suggestions the friends, and the player's state comes when all is set that it is shown with.
/// </summary>
public enum InitStep
{
    ServerTime = 1, RemoteConfig, BetMultiplier, Restaurant, Chests, TrailPlayer, TrailConfig, Cards, Tournament, Chef,
    IapProducts, DailySpin, PiggyBank, PartyGame, Arcade, Ladders, CoinShop, Merchant, WildTable, Calendar, LiveEvent,
    ResetAds, Ads, AdSegment, FriendsMania, Energy, Shield, Arena, NewsFeed, PurchaseCounts, ConversionRates,
    Gifts, DailyFreeOffer, PearlGame, CoinSlot, HeistTarget, Teams, Emotes, Friends, FriendSuggestions, ShopCoupon,
    AdsAgain, TokenWheel, Contest, Achievements, Boosters, CommunityWheel, PremiumCalendars, FloatingIcons, Rewards, State,
}

namespace Bistro.Game.Connection;

/// <summary>
/// The order in which the features read the server's first reply. Countdowns need the server's time, offers need the store's products,
/// friend suggestions need the friends, and the player's state comes last.
/// </summary>
public enum InitStep
{
    ServerTime = 1, RemoteConfig, BetMultiplier, Restaurant, Chests, TrailPlayer, TrailConfig, Cards, Tournament, Chef,
    IapProducts, DailySpin, PiggyBank, PartyGame, Arcade, Ladders, CoinShop, Merchant, WildTable, Calendar, LiveEvent,
    ResetAds, Ads, AdSegment, FriendsMania, Energy, Shield, Arena, NewsFeed, PurchaseCounts, ConversionRates,
    Gifts, DailyFreeOffer, PearlGame, CoinSlot, HeistTarget, Teams, Emotes, Friends, FriendSuggestions, ShopCoupon,
    AdsAgain, TokenWheel, Contest, Achievements, Boosters, CommunityWheel, PremiumCalendars, FloatingIcons, Rewards, State,
}

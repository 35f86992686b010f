using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>What the calendar schedules. Saved by name.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<EventKind>))]
public enum EventKind
{
    LiveEvent,
    PremiumCalendar,
    VillageMaster,
    LiveEventBlast,
    PiggyBankBlast,

    DailyAchievements,
    WeeklyAchievements,
    GoldenPass,
    MerchantMadness,
    ProgressPack,
    InviteMadness,
    ProgressMultipack,
    TokensForTokens,

    PearlGame,
    TreasureGame,
    Arcade,
    CoinSlot,
    TokenWheel,
    Trail,
    PartyGrid,
    RewardHunt,

    CoinRace,
    ArenaOfPower,
    Tournament,
    TeamTournament,
    ArenaSeason,

    TimedOffers,
    Ladder,
    TeamOffer,
    Coupon,
}

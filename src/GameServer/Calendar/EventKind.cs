using System.Text.Json.Serialization;

namespace Bistro.GameServer.Calendar;

/// <summary>The events of the calendar. They are saved by name, so don't rename them.</summary>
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

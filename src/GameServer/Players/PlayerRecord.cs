using System.Text.Json.Serialization;
using Bistro.Wire;

namespace Bistro.GameServer.Players;

/// <summary>
/// Everything that the server saves of one player. Each feature has one property; its class is in the same file as the feature's rules. For
/// a feature that is new to a saved player, the defaults are used.
/// </summary>
public sealed class PlayerRecord
{
    public string Id { get; set; } = "";

    public Rewards.AbsenceRecord Absence { get; set; } = new();
    public List<LiveOps.JoinedGame> Achievements { get; set; } = [];
    public Platform.AdRecord Ads { get; set; } = new();
    public MiniGames.ArcadeRecord Arcade { get; set; } = new();
    public Raids.ArenaRecord Arena { get; set; } = new();
    public Slot.BetRecord Bets { get; set; } = new();
    public List<LiveOps.WonBooster> Boosters { get; set; } = [];
    public Cards.CardGiftRecord CardGifts { get; set; } = new();
    public Cards.CardRecord Cards { get; set; } = new();
    public World.ChefRecord Chefs { get; set; } = new();
    public Rewards.ChestRecord Chests { get; set; } = new();
    public Slot.CoinSlotRecord CoinSlot { get; set; } = new();
    public Raids.ContestRecord Contest { get; set; } = new();
    public MiniGames.DailySpinRecord DailySpin { get; set; } = new();
    public MiniGames.PickGameRecord EagleGame { get; set; } = new();
    public Slot.EnergyRecord Energy { get; set; } = new();

    [JsonConverter(typeof(Calendar.KnownEvents))]
    public List<Calendar.ScheduledEvent> Events { get; set; } = [];
    public Social.FriendRecord Friends { get; set; } = new();
    public MiniGames.FriendsWheelRecord FriendsWheel { get; set; } = new();
    public List<Opponents.RivalHarm> Harms { get; set; } = [];
    public Social.InvitationRecord Invitations { get; set; } = new();
    public LiveOps.LiveEventRecord LiveEvent { get; set; } = new();
    public Shop.OfferRecord Offers { get; set; } = new();
    public MiniGames.PartyRecord Party { get; set; } = new();
    public MiniGames.PearlGameRecord PearlGame { get; set; } = new();
    public List<LiveOps.BoughtCalendar> PremiumCalendars { get; set; } = [];
    public ProfileRecord Profile { get; set; } = new();
    public Shop.PurchaseRecord Purchases { get; set; } = new();
    public Ui.QueueRecord Queues { get; set; } = new();
    public Raids.RaidRecord Raids { get; set; } = new();
    public Opponents.RealRaidRecord RealRaids { get; set; } = new();
    public RegistrationRecord Registrations { get; set; } = new();
    public World.RestaurantRecord Restaurant { get; set; } = new();
    public LiveOps.RewardCalendarRecord RewardCalendar { get; set; } = new();
    public Rewards.RewardRecord Rewards { get; set; } = new();
    public Opponents.RivalRaidRecord RivalRaids { get; set; } = new();
    public MiniGames.PickGameRecord ShellGame { get; set; } = new();
    public Shop.ShopRecord Shop { get; set; } = new();
    public Social.MembershipRecord Team { get; set; } = new();
    public Social.TeamTournamentRecord TeamTournament { get; set; } = new();
    public MiniGames.TokenWheelRecord TokenWheel { get; set; } = new();
    public Raids.TournamentRecord Tournament { get; set; } = new();
    public MiniGames.TrailRecord Trail { get; set; } = new();
    public WalletDto Wallet { get; set; } = new() { Coin = 20_000, Energy = Slot.Energy.Max };
}

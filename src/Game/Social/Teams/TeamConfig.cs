using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>A picture that can be sent in the team's chat.</summary>
public sealed record Emote(int Id, string Name = "");

/// <summary>All that the game knows of the player's team. Replies and the chat's socket write it, the team screens read it.</summary>
public sealed class TeamConfig : Config
{
    /// <summary>The preference that holds the creation time of the last message that the player has seen.</summary>
    public const string LastSeenMessageKey = "LastTeamMessageCreatedAt";

    public LongVariable ServerTime = null!;
    public NewsFeedDatabase NewsFeedDatabaseTeam = null!;
    public IntVariable UnseenNotificationCount = null!;

    /// <summary>The time until the player may ask his team again for energy, or for a card.</summary>
    public CountdownData CountdownDataEnergyRequest = null!, CountdownDataCardRequest = null!;

    public bool IsInTeam, IsAvailableEnergyRequest, IsAvailableCardRequest;
    public long JoinedAt, TeamCreationPrice;
    public int TeamEnergyDonationAmount = TeamLimits.EnergyPerHelp, TeamEnergyDonationMaxAmount = TeamLimits.EnergyPerRequest;

    /// <summary>The player's team. While he is in none, it holds what he enters for a new one.</summary>
    public Team Team = new();

    /// <summary>The id of the message that the socket has last added, replaced or deleted.</summary>
    public string LastReceivedTeamMessageId = "";

    public NewsFeedDatabase TeamNews => NewsFeedDatabaseTeam;

    /// <summary>Whether there is news that the team screen hasn't shown yet. The server sends each news only once.</summary>
    public bool HasUnseenNews;

    /// <summary>All teams that were read since the start of the game, by their ids.</summary>
    public Dictionary<string, Team> AllTeams { get; } = [];
    public List<string> TeamIdsWithPendingApplication { get; } = [];
    public List<string> ClaimedChatPromotions { get; } = [];
    public List<Emote> EmotesList { get; } = [];
    public List<Emote> PlayerEmotesList { get; } = [];
    public List<TeamOfferDto> TeamOffers { get; set; } = [];

    /// <summary>The messages of the chat by their ids, the oldest first. A message that is replaced keeps its place.</summary>
    public OrderedDictionary<string, ChatMessage> TeamChatMessages { get; } = [];

    /// <summary>The message that the socket has last added or replaced. Null if it has last deleted one.</summary>
    public ChatMessage? LastReceivedMessage => TeamChatMessages.GetValueOrDefault(LastReceivedTeamMessageId);

    public Team? GetTeamWithId(string teamId) => Team.Id == teamId ? Team : AllTeams.GetValueOrDefault(teamId);

    public bool IsPlayerOwnEmote(int emoteId) => PlayerEmotesList.Exists(emote => emote.Id == emoteId);

    [Hears("CountdownTimerTicked")]
    public void AllowRequestsThatAreDue()
    {
        IsAvailableEnergyRequest |= HasRunOut(CountdownDataEnergyRequest);
        IsAvailableCardRequest |= HasRunOut(CountdownDataCardRequest);
    }

    private bool HasRunOut(CountdownData countdown) => IsInTeam && countdown.EndTime > 0 && countdown.EndTime <= ServerTime.Value;
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Raids;
using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>A picture that can be sent in the team's chat.</summary>
public sealed record Emote(int Id, string Name = "");

/// <summary>The player's life in a team. Replies and the chat's socket write it, the team screens read it.</summary>
public sealed class TeamConfig : Config
{
    /// <summary>The preference that holds the creation time of the last message that the player has seen.</summary>
    public const string LastSeenMessageKey = "LastTeamMessageCreatedAt";

    public LongVariable ServerTime = null!;
    public NewsFeedDatabase NewsFeedDatabaseTeam = null!;
    public IntVariable UnseenNotificationCount = null!;

    /// <summary>They run to the moment from which the player may ask again.</summary>
    public CountdownData CountdownDataEnergyRequest = null!, CountdownDataCardRequest = null!;

    public bool IsInTeam, IsAvailableEnergyRequest, IsAvailableCardRequest;
    public long JoinedAt, TeamCreationPrice;
    public int TeamEnergyDonationAmount = TeamLimits.EnergyPerHelp, TeamEnergyDonationMaxAmount = TeamLimits.EnergyPerRequest;

    /// <summary>While the player is in no team, the record in which he composes a new one.</summary>
    public Team Team = new();

    /// <summary>The message that the socket has last added, replaced or deleted.</summary>
    public string LastReceivedTeamMessageId = "";

    public NewsFeedDatabase TeamNews => NewsFeedDatabaseTeam;

    /// <summary>
    /// The server tells news once, also in a reply that no screen has asked for. They are kept until the team screen has shown them.
    /// </summary>
    public bool HasUnseenNews;

    /// <summary>Every team that was read in this run.</summary>
    public Dictionary<string, Team> AllTeams { get; } = [];
    public List<string> TeamIdsWithPendingApplication { get; } = [];
    public List<string> ClaimedChatPromotions { get; } = [];
    public List<Emote> EmotesList { get; } = [];
    public List<Emote> PlayerEmotesList { get; } = [];
    public List<TeamOfferDto> TeamOffers { get; set; } = [];

    /// <summary>By id, the oldest first. One that is replaced keeps its place.</summary>
    public OrderedDictionary<string, ChatMessage> TeamChatMessages { get; } = [];

    /// <summary>Null after a deletion.</summary>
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

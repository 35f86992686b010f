using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public TeamInitDto? Teams { get; set; }
    public EmotesConfig? Emotes { get; set; }
}

public static class TeamLimits
{
    public const int MostMembers = 50, BadgeCount = 93;
    public const int ShortestName = 3, LongestName = 15, LongestDescription = 80, LongestMessage = 400;

    /// <summary>How much energy one help gives, and how much one request can collect.</summary>
    public const int EnergyPerHelp = 6, EnergyPerRequest = 30;
}

public static class TeamRole
{
    public const int Member = 0, CoLeader = 2, Leader = 3;
}

public sealed class TeamDto
{
    public string Id { get; set; } = "";
    public string? Name { get; set; }
    public int Badge { get; set; }
    public string? Description { get; set; }

    /// <summary>The key of a description that the game has written itself, so that everybody reads it in his own language.</summary>
    public string? DescriptionKey { get; set; }
    public int Population { get; set; }
    public List<TeamMemberDto>? Members { get; set; }
    public int MaxPopulation { get; set; }
    public int TotalStars { get; set; }
    public bool IsOpen { get; set; }
    public int RequiredStars { get; set; }
}

public sealed record TeamMemberDto(string Id, string? Name, int Role, string? Image, int Star);

/// <summary>A team in a search result or a ranking.</summary>
public sealed record TeamLeaderboardEntry(int Star, string Id, string? Name, int Badge, int Population);

/// <summary>Whether the player may ask his team for energy, or for a card, and from when.</summary>
public sealed record TeamRequestConfig(bool IsAvailable, long AvailableAt);

public sealed record EmotesConfig(List<EmoteDto>? Emotes, List<EmoteDto>? PlayerEmotes);

public sealed record EmoteDto(int Id, string? Name);

/// <summary>Help that the player has received from the team mate PlayerId.</summary>
public sealed record TeamNewsDto(NewsItemType NewsType, string? PlayerId, int EnergyAmount, string? CardName, long CreatedAt,
    PlayerInternal? Player);

public sealed record TeamOfferDto(int Type, TeamOfferEvent? Event, TeamOfferData Data);

public sealed record TeamOfferEvent(string? LiveEventId, long LastChange, long NextChange, int Id, bool IsActive);

/// <summary>The gift of a team offer: what the buyer's team mates get, and how many of them.</summary>
public sealed record TeamOfferData(int GiftQuota, List<RewardDataObject>? GiftRewards);

/// <summary>The player's membership, as the first reply tells it.</summary>
public class TeamInitDto
{
    public bool IsAvailable { get; set; }
    public bool IsInTeam { get; set; }

    /// <summary>Whether his team has removed the player. The server says so only once.</summary>
    public bool WasRemoved { get; set; }
    public long JoinedAt { get; set; }

    /// <summary>The position of the team icon among the other icons. With null, it doesn't change.</summary>
    public int? FloatingIconOrder { get; set; }

    /// <summary>The price for founding a team. With 0, the client keeps the former price.</summary>
    public long? TeamCreationPrice { get; set; }
    public TeamDto? Team { get; set; }
    public TeamRequestConfig? EnergyRequest { get; set; }
    public TeamRequestConfig? CardRequest { get; set; }
    public TeamTournament? TeamTournamentConfig { get; set; }
    public List<TeamOfferDto>? TeamOffers { get; set; }
}

/// <summary>All that the team screen shows. The client replaces everything with it, so the server must always send it complete.</summary>
public sealed class GetPlayerTeamConfigResponse : TeamInitDto
{
    /// <summary>The messages of the team's chat, the oldest first.</summary>
    [JsonConverter(typeof(ReadableMessages))]
    public List<MessageDto?>? Messages { get; set; }
    public List<ClaimedChatPromotion>? ClaimedChatPromotions { get; set; }
    public EmotesConfig? EmotesConfig { get; set; }

    /// <summary>The teams to which the player has applied.</summary>
    public List<string>? JoinRequests { get; set; }
    public List<TeamNewsDto>? News { get; set; }
    public List<TeamLeaderboardEntry>? Search { get; set; }
}

public sealed record ClaimedChatPromotion(string Id);

public sealed record RequestTeamCreate(string? Name, string? Description, int Badge, bool IsOpen, int RequiredStars);

public sealed record RequestTeamEdit(string? Description, int Badge, bool IsOpen, int RequiredStars);

public sealed record GetTeamDataResponse(bool IsSuccess, TeamDto? Team = null);

/// <summary>The reply to founding or editing a team, and to accepting or rejecting an applicant.</summary>
public sealed record TeamChangeResponse(bool IsSuccess, GetPlayerTeamConfigResponse? Team = null, StateDto? State = null);

public sealed record TeamJoinLeaveResponse(bool IsSuccess, GetPlayerTeamConfigResponse? PlayerTeamConfig = null);

public sealed record PromoteDemoteKickResponse(bool IsSuccess, MemberRole? Player = null);

public sealed record MemberRole(string Id, int Role);

/// <summary>The best teams of the player's country and of the world, the best one first.</summary>
public sealed record FullTeamsLeaderboardResponse(List<TeamLeaderboardEntry>? CountryLeaderboard,
    List<TeamLeaderboardEntry>? GlobalLeaderboard);

using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    [JsonPropertyName("pvpGames")]
    public List<GetContestResponse>? ContestGames { get; set; }
}

/// <summary>One contest, and the player's match in it.</summary>
public sealed class GetContestResponse
{
    public string LiveEventId { get; set; } = "";

    /// <summary>The kind of contest: 1 for the coin race, 2 for the arena of power.</summary>
    public int GameType { get; set; }
    public long? MissionStartedAt { get; set; }

    /// <summary>Whether the contest's match has an opponent, but begins only with the player's next spin.</summary>
    public bool AwaitsSpin { get; set; }

    /// <summary>The goal that the match gets if the player begins it with this bet. Null once he has begun.</summary>
    public Dictionary<int, long>? GoalsByBet { get; set; }
    public GamePointsDto? GamePoints { get; set; }
    public List<MissionDto>? Missions { get; set; }
    public OpponentDto? Opponent { get; set; }
    public long EndAt { get; set; }
    public int MissionIndex { get; set; }
    public PlayerContestStatus Status { get; set; }
    public long Points { get; set; }
}

public enum PlayerContestStatus { Waiting = 1, Playing = 2, FinishedWinner = 3, FinishedLoser = 4, Draw = 5 }

/// <summary>How many points the player gets for each coin: won in a heist, won in a sabotage, or won in any way.</summary>
public sealed record GamePointsDto(int Heist, int Sabotage, long Coin);

public sealed record MissionDto(int Id, int TimeLimitMinutes, long PointGoal, List<RewardDataObject>? Rewards);

/// <summary>The opponent in a contest. He reaches the goal CompletionTimeMinutes after the match has begun.</summary>
public sealed record OpponentDto(string Id, string Name, string Image, int Chef, int Skin, long Points, float CompletionTimeMinutes);

public sealed record GetAllContestResponse([property: JsonPropertyName("pvpGames")] List<GetContestResponse>? ContestGames);

public sealed record GetAllContestResponseStart(bool IsSuccess, GetContestResponse? Game);

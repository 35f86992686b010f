using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public PearlGameConfigDto? PearlGame { get; set; }
}

public sealed partial class InitPlayerV5
{
    public PlayerPearlGameConfigDto? PearlGame { get; set; }
}

/// <summary>What a pick can bring. The server sends only 0 to 3; for collectibles, the client uses the numbers 4 to 6.</summary>
public static class ShellOutcome
{
    public const int Empty = 0, PhaseWon = 1, Reward = 2, Token = 3, FirstCollectible = 4, LastCollectible = 6;
}

/// <summary>The running event of the pearl game or the treasure game. GameTypes says which of the two it is.</summary>
public sealed class PearlGameConfigDto
{
    public bool IsEventActive { get; set; }
    public string? EventId { get; set; }
    public long EventEndsAt { get; set; }
    public List<PearlGameTypeDto>? GameTypes { get; set; }
    public List<CollectibleDto>? Collectibles { get; set; }
    public int FloatingIconOrder { get; set; }
}

/// <summary>How far the player has come in his run of the pearl game or the treasure game.</summary>
public class PlayerPearlGameConfigDto
{
    public bool IsInGame { get; set; }
    [JsonConverter(typeof(NullIsZero))] public int CurrentGameType { get; set; }
    [JsonConverter(typeof(NullIsZero))] public int CurrentPhase { get; set; }
    [JsonConverter(typeof(NullIsZero))] public int CurrentPhaseShellCount { get; set; }
    [JsonConverter(typeof(NullIsZero))] public int TotalPhaseCount { get; set; }
    [JsonConverter(typeof(NullIsZero))] public int CurrentStep { get; set; }
    public List<RewardDataObject>? CurrentPhaseJackpot { get; set; }
    public List<RewardDataObject>? LastPhaseJackpot { get; set; }
    public List<PlayerCollectibleDto>? PlayerCollectibles { get; set; }
}

/// <summary>The player's run of the pearl game or the treasure game, together with the event.</summary>
public sealed class PlayerPearlGameConfig : PlayerPearlGameConfigDto
{
    public bool IsEventActive { get; set; }
    public string? EventId { get; set; }
    [JsonConverter(typeof(ZeroWhenNull))] public long EventEndsAt { get; set; }
    public List<PearlGameTypeDto>? GameTypes { get; set; }
    public List<CollectibleDto>? Collectibles { get; set; }
}

public sealed record PearlGameTypeDto(int GameType, List<RewardDataObject>? LastPhaseJackpot, List<CollectibleDto>? Collectibles)
{
    /// <summary>The number by which the server names the treasure game. Every other number is a pearl game.</summary>
    public const int Treasure = 4;

    /// <summary>How many pearls the player can find in one run. 0 if the server doesn't say.</summary>
    public int PhaseCount { get; init; }
}

public sealed record CollectibleDto(int Id, List<PearlMissionDto>? Missions);

public sealed record PearlMissionDto(int PointGoal, RewardDataObject? Reward);

public sealed record PlayerCollectibleDto(int CollectibleId, int CurrentMissionIndex, int CurrentMissionPoints);

public sealed record PearlGameRequest(int GameType);

public sealed record EnterTreasureTombResponse(StateDto? State);

public sealed class StepResponse
{
    public bool IsSuccess { get; set; }
    public bool IsInGame { get; set; }

    /// <summary>What the pick in the pearl game has brought, as a value of ShellOutcome.</summary>
    public int Type { get; set; }
    public int CurrentStep { get; set; }
    public List<RewardDataObject>? Rewards { get; set; }

    /// <summary>The phase of the pearl game to play next. It stays the same when the player has won the last phase.</summary>
    public int CurrentPhase { get; set; }
    public int CurrentPhaseShellCount { get; set; }
    public List<RewardDataObject>? CurrentPhaseJackpot { get; set; }
    public List<PlayerCollectibleDto>? PlayerCollectibles { get; set; }
    public StateDto? State { get; set; }
}

/// <summary>Reads null as 0, since the server may send null for the numbers of a run that hasn't begun.</summary>
internal sealed class NullIsZero : JsonConverter<int>
{
    public override bool HandleNull => true;

    public override int Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        reader.TokenType == JsonTokenType.Null ? 0 : reader.GetInt32();

    public override void Write(Utf8JsonWriter writer, int value, JsonSerializerOptions options) => writer.WriteNumberValue(value);
}

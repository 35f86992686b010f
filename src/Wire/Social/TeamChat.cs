using System.Text.Json;
using System.Text.Json.Serialization;

namespace Bistro.Wire;

public enum TeamChatMessageType
{
    Unknown, Chat, EnergyRequest, CardRequest, Emote, JoinRequest, Join, Leave,
    TeamMissionStart, TeamMissionChange, TeamMissionEnd, TeamOfferPurchase,
}

/// <summary>One entry of a team's chat, in a reply or pushed over the socket.</summary>
public sealed class MessageDto
{
    public string? MessageId { get; set; }

    /// <summary>The sender of the message, or the player who applies, joins or leaves.</summary>
    public string? PlayerId { get; set; }
    public TeamChatMessageType MessageType { get; set; }
    public PlayerInternal? Player { get; set; }

    /// <summary>A picture that is shown instead of the player's own.</summary>
    public string? Image { get; set; }
    public long CreatedAt { get; set; }
    public int CurrentFillAmount { get; set; }

    /// <summary>The ids of the team mates who have helped, the latest last.</summary>
    public List<string>? CurrentHelpers { get; set; }
    public string? MessageText { get; set; }

    /// <summary>The key of a text that the game has written itself, so that everybody reads it in his own language.</summary>
    public string? TextKey { get; set; }
    public int EmoteId { get; set; }
    public string? CardName { get; set; }
    public PromotionInternal? Promotion { get; set; }
    public TeamOfferPurchaseMessageData? Data { get; set; }
}

public sealed record PlayerInternal(string? Name = "", string? Image = "");

/// <summary>The gift in a notice of the team tournament.</summary>
public sealed class PromotionInternal
{
    public string Id { get; set => field = value ?? ""; } = "";
    public List<RewardDataObject> Rewards { get; set => field = value ?? []; } = [];
}

/// <summary>The gift that the purchase of a team offer leaves in the chat.</summary>
public sealed class TeamOfferPurchaseMessageData
{
    public string PtoId { get; set => field = value ?? ""; } = "";

    /// <summary>How long the gift in the team's chat can be taken, in seconds from the message's creation.</summary>
    public int GiftDurationSeconds { get; set; }
    public int GiftQuota { get; set; }
    public List<RewardDataObject> GiftRewards { get; set => field = value ?? []; } = [];
    public List<TeamOfferGiftClaimDto> ClaimedBy { get; set => field = value ?? []; } = [];
}

public sealed record TeamOfferGiftClaimDto(string PlayerId, string? ClaimedAt);

public sealed record TeamChatResponse(
    bool IsSuccess, [property: JsonConverter(typeof(ReadableMessages))] List<MessageDto?>? Messages = null);

/// <summary>Reads a chat. A message that can't be read is null, so that the others aren't lost with it.</summary>
internal sealed class ReadableMessages : JsonConverter<List<MessageDto?>>
{
    public override List<MessageDto?> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<List<JsonElement>>(ref reader, options)!.ConvertAll(message => ReadOrNull(message, options));

    public override void Write(Utf8JsonWriter writer, List<MessageDto?> messages, JsonSerializerOptions options) =>
        JsonSerializer.Serialize(writer, messages, options);

    private static MessageDto? ReadOrNull(JsonElement message, JsonSerializerOptions options)
    {
        try
        {
            return message.Deserialize<MessageDto>(options);
        }
        catch (JsonException)
        {
            return null;
        }
    }
}

public sealed record RequestChatMessage(string? Message);

public sealed record RequestEmote(int Emote);

/// <summary>The reply to a message or a help for a team mate. What has changed in the chat comes over the socket.</summary>
public sealed record TeamActionResponse(bool IsSuccess);

public sealed record TeamRequestEnergyResponse(bool IsSuccess, TeamRequestConfig? EnergyRequest = null);

public sealed record TeamRequestCardResponse(bool IsSuccess, TeamRequestConfig? CardRequest = null);

public sealed record RequestTeamOfferClaim(string? PtoId);

public sealed record TeamOfferClaimResponse(bool IsSuccess, int Reason = 0, StateDto? State = null);

public sealed record ClaimPromotionResponse(bool IsSuccess, StateDto? State = null);

/// <summary>The names of the events that the chat's socket sends. Each carries a message, except updateMember.</summary>
public static class TeamChatEvents
{
    public const string NewMessage = "newMessage", UpdateMessage = "updateMessage", DeleteMessage = "deleteMessage";
    public const string UpdateMember = "updateMember";

    /// <summary>The header that carries the player's token when the socket connects.</summary>
    public const string TokenHeader = "x-jwt-token";
}

public sealed record UpdateMemberResponse(string PlayerId, int Role);

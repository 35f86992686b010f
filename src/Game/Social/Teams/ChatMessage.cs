using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>One entry of the team's chat.</summary>
public sealed class ChatMessage
{
    public string MessageId = "";

    /// <summary>The sender of the message, or the player who applies, joins or leaves.</summary>
    public string PlayerId = "";
    public TeamChatMessageType MessageType;

    /// <summary>The sender's name and picture, as the chat shows them.</summary>
    public string PlayerName = "", PlayerImage = "";
    public PlayerInternal Player = new();

    /// <summary>When the message was sent, in milliseconds of the server's clock.</summary>
    public long CreatedAt;

    public string MessageText = "", CardName = "";
    public int EmoteId;

    /// <summary>The energy that a request has collected.</summary>
    public int CurrentFillAmount;

    /// <summary>The ids of the team mates who have helped, the latest last.</summary>
    public List<string> CurrentHelpers = [];

    public PromotionInternal Promotion = new();

    /// <summary>The gift that the message brings, or null.</summary>
    public TeamOfferPurchaseMessageData? Data = new();

    /// <summary>Whether the message came over the socket, and no reply has listed it yet.</summary>
    public bool IsPushed;

    public bool IsEnergyRequest => IsTypeOfRequest(TeamChatMessageType.EnergyRequest);
    public bool IsCardRequest => IsTypeOfRequest(TeamChatMessageType.CardRequest);

    public bool IsTypeOfRequest(TeamChatMessageType type) => MessageType == type;
}

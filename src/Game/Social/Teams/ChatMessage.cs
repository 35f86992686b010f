using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>One entry of the team's chat: a text, a request for help, or news about a member.</summary>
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

    /// <summary>How much energy team mates have given for this request so far.</summary>
    public int CurrentFillAmount;

    /// <summary>The ids of the team mates who have helped with this request, the latest last.</summary>
    public List<string> CurrentHelpers = [];

    public PromotionInternal Promotion = new();

    /// <summary>The gift that team mates can take from this message, or null.</summary>
    public TeamOfferPurchaseMessageData? Data = new();

    /// <summary>Whether the message came over the socket, and no reply has listed it yet.</summary>
    public bool IsPushed;

    public bool IsEnergyRequest => IsTypeOfRequest(TeamChatMessageType.EnergyRequest);
    public bool IsCardRequest => IsTypeOfRequest(TeamChatMessageType.CardRequest);

    public bool IsTypeOfRequest(TeamChatMessageType type) => MessageType == type;
}

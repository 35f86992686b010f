using Bistro.Wire;

namespace Bistro.Game.Social;

/// <summary>One entry of the team's chat.</summary>
public sealed class ChatMessage
{
    public string MessageId = "";

    /// <summary>The sender, or the one who applies, joins or leaves.</summary>
    public string PlayerId = "";
    public TeamChatMessageType MessageType;

    /// <summary>The sender as he is shown. Player is what the message itself says of him.</summary>
    public string PlayerName = "", PlayerImage = "";
    public PlayerInternal Player = new();

    /// <summary>Server milliseconds.</summary>
    public long CreatedAt;

    public string MessageText = "", CardName = "";
    public int EmoteId;

    /// <summary>The energy that a request has collected.</summary>
    public int CurrentFillAmount;

    /// <summary>The latest last.</summary>
    public List<string> CurrentHelpers = [];

    public PromotionInternal Promotion = new();

    /// <summary>Null when the message came without a gift.</summary>
    public TeamOfferPurchaseMessageData? Data = new();

    /// <summary>It came over the socket, and no reply has listed it yet.</summary>
    public bool IsPushed;

    public bool IsEnergyRequest => IsTypeOfRequest(TeamChatMessageType.EnergyRequest);
    public bool IsCardRequest => IsTypeOfRequest(TeamChatMessageType.CardRequest);

    public bool IsTypeOfRequest(TeamChatMessageType type) => MessageType == type;
}

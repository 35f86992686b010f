using Bistro.Wire;

namespace Bistro.Game.Social;

/// One entry of the team's chat.
public sealed class ChatMessage
{
    public string MessageId = "";

    /// The sender, or the one who applies, joins or leaves.
    public string PlayerId = "";
    public TeamChatMessageType MessageType;

    /// The sender as he is shown. Player is what the message itself says of him.
    public string PlayerName = "", PlayerImage = "";
    public PlayerInternal Player = new();

    /// Server milliseconds.
    public long CreatedAt;

    public string MessageText = "", CardName = "";
    public int EmoteId;

    /// The energy that a request has collected.
    public int CurrentFillAmount;

    /// The latest last.
    public List<string> CurrentHelpers = [];

    public PromotionInternal Promotion = new();

    /// Null when the message came without a gift.
    public TeamOfferPurchaseMessageData? Data = new();

    /// It came over the socket, and no reply has listed it yet.
    public bool IsPushed;

    public bool IsEnergyRequest => IsTypeOfRequest(TeamChatMessageType.EnergyRequest);
    public bool IsCardRequest => IsTypeOfRequest(TeamChatMessageType.CardRequest);

    public bool IsTypeOfRequest(TeamChatMessageType type) => MessageType == type;
}

using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

public sealed record ReceivedGiftDataObject(string GiftId, string SenderName, string SenderImage, string SenderID, string CardName);

/// <summary>The cards that friends have sent and the player hasn't accepted yet.</summary>
public sealed class ReceivedGiftDatabase : Asset
{
    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public IntVariable CardTradeLeft = null!;

    /// <summary>
    /// How many gifts the player can accept now. A card that his level hasn't opened yet doesn't count, as its red number would stay for
    /// weeks. Each state from the server also sets this, so it can be more than the list has.
    /// </summary>
    public IntVariable CardGiftCount = null!;

    public List<ReceivedGiftDataObject> ReceivedGiftList { get; private set; } = [];

    public bool HasOneToAccept => ReceivedGiftList.Exists(CanAccept);

    public void ParseGifts(PlayerGiftsConfig? config)
    {
        if (config == null) return;
        Set(config.ReceivedCardGifts ?? []);
        CardTradeLeft.Value = config.CardTradesLeft;
    }

    public void Set(List<ReceivedGift> gifts)
    {
        ReceivedGiftList = gifts.ConvertAll(gift => new ReceivedGiftDataObject(
            gift.GiftId, gift.Sender?.Name ?? "", gift.Sender?.Image ?? "", gift.Sender?.Id ?? "", gift.CardName));
        CardGiftCount.Value = ReceivedGiftList.Count(CanAccept);
    }

    /// <summary>Whether the player can accept this gift. For a card that isn't in the catalogue, the server decides.</summary>
    private bool CanAccept(ReceivedGiftDataObject gift) =>
        CollectibleCardsDeckConfig.GetCardWithName(gift.CardName) is not { IsUnlockedCard: false };
}

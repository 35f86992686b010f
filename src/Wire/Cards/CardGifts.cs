/*
 * Carries gifts between players as plain data, without any logic of its own. The gifts a player
 * has received arrive with the init data, in one list for each kind. Sending a card answers with
 * that same gift section, while collecting answers with the cards obtained, the card gifts still
 * waiting and the player's state.
 */
namespace Bistro.Wire;

public sealed partial class InitPlayerV5
{
    public PlayerGiftsConfig? Gift { get; set; }
}

public sealed class PlayerGiftsConfig
{
    public List<ReceivedGift>? ReceivedCoinGifts { get; set; }
    public List<ReceivedGift>? ReceivedEnergyGifts { get; set; }
    public List<ReceivedGift>? ReceivedCardGifts { get; set; }

    /// <summary>How many cards the player may still send today.</summary>
    public int CardTradesLeft { get; set; }
}

/// <summary>
/// One shape serves coin, energy and card gifts alike, so CardName stays an empty string, not null,
/// unless it is set.
/// </summary>
public sealed class ReceivedGift
{
    public string GiftId { get; set; } = "";
    public Sender? Sender { get; set; }
    public DateTimeOffset? CreatedAt { get; set; }
    public string CardName { get; set; } = "";
}

public sealed class Sender
{
    public string? Id { get; set; }
    public string? Name { get; set; }
    public string? Image { get; set; }
}

public sealed class SendCardRequestDto
{
    public string? ReceiverId { get; set; }
    public string? Card { get; set; }
}

public sealed class SendCardResponseDto
{
    public bool IsSuccess { get; set; }
    public PlayerGiftsConfig? Config { get; set; }
}

public sealed class CollectCardsRequestDto
{
    public string? GiftId { get; set; }
}

public sealed class CollectCardsResponse
{
    public List<CollectedCardDto> Cards { get; set; } = [];
    /// <summary>
    /// Unlike Cards, which starts as an empty list, this is null until set, so check it before
    /// looping.
    /// </summary>
    public List<CompletedDeckDto>? CompletedDecks { get; set; }

    /// <summary>The gifts of cards that the player hasn't collected yet.</summary>
    public List<ReceivedGift>? ReceivedCardGifts { get; set; }

    public StateDto? State { get; set; }
}

namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public CleanDataDeckConfig? Cards { get; set; }
}

public sealed partial class InitPlayerV5
{
    public CleanPlayerDeckConfig? Cards { get; set; }
}

/// Which cards there are, and which of them the player has.
public sealed class CleanDeckConfig
{
    public CleanDataDeckConfig? Config { get; set; }
    public CleanPlayerDeckConfig? Player { get; set; }
}

public sealed class CleanDataDeckConfig
{
    public List<DeckDtoExternal>? Decks { get; set; }
    public List<CardStarRewardConfigDto>? StarShop { get; set; }
    public List<AlbumDtoExternal>? Albums { get; set; }
}

public sealed class AlbumDtoExternal
{
    public int Id { get; set; }
    public long StartAt { get; set; }
    public long EndAt { get; set; }

    /// The grand prize.
    public List<RewardDataObject> Rewards { get; set; } = [];

    /// Ascending by number.
    public List<DeckDtoExternal> Decks { get; set; } = [];
}

public sealed class DeckDtoExternal
{
    /// The deck's number.
    public int Index { get; set; }
    public string Name { get; set; } = "";
    public List<CardDtoExternal> Cards { get; set; } = [];
    public int MinLevel { get; set; }
    public bool IsUnlocked { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class CardDtoExternal
{
    public int Index { get; set; }
    public string Name { get; set; } = "";
    public int Star { get; set; }
    public CardType Type { get; set; }
    public int MinLevel { get; set; }
    public bool IsTradable { get; set; }
    public bool IsUnlocked { get; set; }
}

/// What the stars of spare cards can buy.
public sealed class CardStarRewardConfigDto
{
    public bool IsAvailable { get; set; }
    public int Tier { get; set; }

    /// The price.
    public int Star { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class CleanPlayerDeckConfig
{
    public List<PlayerDeckDto>? Decks { get; set; }
    public List<PlayerAlbumDto>? Albums { get; set; }

    /// How good the collection is.
    public int Elo { get; set; }

    /// The valid ones, the first to end first.
    public List<JokerCardDto>? Jokers { get; set; }
    public int TotalCardExtraStars { get; set; }
}

public sealed class PlayerAlbumDto
{
    public int Id { get; set; }
    public List<PlayerDeckDto> Decks { get; set; } = [];
}

public sealed class PlayerDeckDto
{
    public string Name { get; set; } = "";
    public bool IsCompleted { get; set; }
    public List<PlayerCardDto> Cards { get; set; } = [];
}

public sealed class PlayerCardDto
{
    public string Name { get; set; } = "";
    public bool IsCollected { get; set; }
    public int ExtraCount { get; set; }
}

public sealed class JokerCardDto
{
    public long EndsAt { get; set; }
}

/// A card that the player has just got.
public sealed class CollectedCardDto
{
    /// The card's name, or "joker".
    public string Name { get; set; } = "";
    public int Star { get; set; }
    public CardType Type { get; set; }
    public bool IsNew { get; set; }
}

public sealed class CompletedDeckDto
{
    public string Name { get; set; } = "";
}

public sealed class RequestExtraCardUse
{
    public int Tier { get; set; }
}

/// Has no word for a refusal: both parts are then as before.
public sealed class UseCardExtraStarsResponse
{
    public CleanDeckConfig? Cards { get; set; }
    public StateDto? State { get; set; }
}

public sealed class RequestSpendJokerCard
{
    /// The name of the card that the joker is to become.
    public string? Card { get; set; }
}

public sealed class SpendJokerCardResponse
{
    public bool IsSuccess { get; set; }
    public List<CollectedCardDto> Cards { get; set; } = [];
    public List<CompletedDeckDto>? CompletedDecks { get; set; }
    public StateDto? State { get; set; }
}

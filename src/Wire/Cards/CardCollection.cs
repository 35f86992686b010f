namespace Bistro.Wire;

public sealed partial class InitConfigV5
{
    public CleanDataDeckConfig? Cards { get; set; }
}

public sealed partial class InitPlayerV5
{
    public CleanPlayerDeckConfig? Cards { get; set; }
}

/// <summary>Which cards there are, and which of them the player has.</summary>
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

    /// <summary>The grand prize for completing the album.</summary>
    public List<RewardDataObject> Rewards { get; set; } = [];

    /// <summary>The album's decks, in ascending order of their numbers.</summary>
    public List<DeckDtoExternal> Decks { get; set; } = [];
}

public sealed class DeckDtoExternal
{
    /// <summary>The deck's number.</summary>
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

/// <summary>A reward that the player can buy with the stars of his spare cards.</summary>
public sealed class CardStarRewardConfigDto
{
    public bool IsAvailable { get; set; }
    public int Tier { get; set; }

    /// <summary>The price of the reward, in stars of spare cards.</summary>
    public int Star { get; set; }
    public List<RewardDataObject> Rewards { get; set; } = [];
}

public sealed class CleanPlayerDeckConfig
{
    public List<PlayerDeckDto>? Decks { get; set; }
    public List<PlayerAlbumDto>? Albums { get; set; }

    /// <summary>The sum of the stars of all cards that the player has. Spare cards don't count.</summary>
    public int Elo { get; set; }

    /// <summary>The jokers that the player can still use, in the order in which they expire.</summary>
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

/// <summary>A card that the player has just got.</summary>
public sealed class CollectedCardDto
{
    /// <summary>The name of the card that the player has got, or "joker".</summary>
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

/// <summary>The reply to a purchase with the stars of spare cards. After a refusal, Cards and State are unchanged.</summary>
public sealed class UseCardExtraStarsResponse
{
    public CleanDeckConfig? Cards { get; set; }
    public StateDto? State { get; set; }
}

public sealed class RequestSpendJokerCard
{
    /// <summary>The name of the card that the joker is to become.</summary>
    public string? Card { get; set; }
}

public sealed class SpendJokerCardResponse
{
    public bool IsSuccess { get; set; }
    public List<CollectedCardDto> Cards { get; set; } = [];
    public List<CompletedDeckDto>? CompletedDecks { get; set; }
    public StateDto? State { get; set; }
}

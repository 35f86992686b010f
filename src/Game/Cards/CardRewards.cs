using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>A card that was just won. NameCard is "joker" for a joker.</summary>
public sealed record CardData(string NameCard, int Star, CardType Type, bool IsNew)
{
    public CardId Id => CardId.Parse(NameCard);
    public int NumberDeck => Id.Deck;
    public int NumberCard => Id.Number;
    public bool IsJoker => Type == CardType.Joker;
}

/// <summary>The cards of the last chest or joker that wait to be revealed.</summary>
public sealed class CardRewards : Asset
{
    private const int MadeUpCards = 8;

    public List<CardData> CardRewardsList { get; } = [];

    /// <summary>Replaces the waiting cards. Jokers go to the front, because they are revealed first.</summary>
    public void Set(IEnumerable<CollectedCardDto> cards)
    {
        CardRewardsList.Clear();
        foreach (var card in cards)
            CardRewardsList.Insert(card.Name == CardId.Joker ? 0 : CardRewardsList.Count, new(card.Name, card.Star, card.Type, card.IsNew));
    }

    /// <summary>Fills the list with made-up cards, for developers who want to look at a reveal.</summary>
    public void FillCardRewardsToBeCollected()
    {
        CardRewardsList.Clear();
        for (int i = 0; i < MadeUpCards; i++) CreateAndAddNewCardReward();
    }

    public void CreateAndAddNewCardReward()
    {
        var id = new CardId(Game.Random.Next(1, 9), Game.Random.Next(1, 9));
        CardRewardsList.Add(new CardData(id.Name, Game.Random.Next(1, 5), CardType.Common, IsNew: false));
    }
}

/*
 * Fills the two card configs, one with the decks that exist and one with what the player has of
 * them, and opens the collection's popup. The decks are made up once shortly after the start, and
 * again at each press of a button.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.DevTools;

public sealed class CardsScene : FeatureScene
{
    protected override SceneObject[] Compose()
    {
        var cards = Canned(new TestSceneCollectibleCards());
        Answer("RequestCardCollectionConfig", "ResponseCardCollectionConfig");
        return [Controls.Button("New cards", cards.FillConfigs), Controls.Button("Open", Opens("ID_Popup_CardCollection"))];
    }
}

/// <summary>Makes up nine decks. The player has about half of their cards.</summary>
public sealed class TestSceneCollectibleCards : Component
{
    private const int Decks = 9;

    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public IntVariable PlayerLevel = null!;

    /// <summary>
    /// Clears both configs before filling them, so that they keep describing the same decks.
    /// </summary>
    public void FillConfigs()
    {
        CollectibleCardsDeckConfig.Decks.Clear();
        CollectibleCardsPlayerConfig.Decks.Clear();
        PlayerLevel.Value = 10;
        for (int i = 1; i <= Decks; i++) AddDeck(i, $"{i:000}");
    }

    protected override void Start() => Invoke(FillConfigs, 1.5f);

    /// <summary>
    /// The deck's key, such as "001" for index 1, and the card's name are the same in both configs,
    /// which links a card to the player's copy of it.
    /// </summary>
    private void AddDeck(int index, string key)
    {
        var deck = CollectibleCardsDeckConfig.Decks[key] =
            new() { NameDeck = key, Index = index, IsUnlocked = true, Rewards = [MadeUp.CreateCoinReward(1000)] };
        var own = CollectibleCardsPlayerConfig.Decks[key] = new() { NameDeck = key };
        for (int number = 1; number <= CollectibleCardsDeckConfig.CardsInDeck; number++)
        {
            string name = new CardId(index, number).Name;
            // Star is 1 or 2, because Next leaves out its upper bound.
            deck.Cards[name] = new()
            {
                NameCard = name, IndexDeck = index, IndexCard = number + 1, Star = Game.Random.Next(1, 3),
                IsTradable = true, IsUnlockedCard = true,
            };
            // Next(100) gives 0 to 99, and 49 of these numbers are above 50, so a card is
            // collected with a chance of 49 %. The last argument is then 0 to 9.
            own.Cards[name] = Game.Random.Next(100) > 50 ? new(name, key, IsCollected: true, Game.Random.Next(10)) : new(name, key);
        }
    }
}

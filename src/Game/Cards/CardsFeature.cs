using Bistro.Game.Connection;
using Bistro.Game.Framework;

namespace Bistro.Game.Cards;

/// The card collection: decks, the albums of the seasons, and jokers.
public sealed class CardsFeature : Feature
{
    public CardConfigReader CardConfigReader = null!;
    public CollectibleCardsFloatingIconConfig CollectibleCardsFloatingIconConfig = null!;
    public CountdownData CountdownDataJokerCard = null!;

    protected override void Declare()
    {
        CollectibleCardsFloatingIconConfig.CountdownData = CountdownDataJokerCard;
        OnInit(InitStep.Cards, init => CardConfigReader.ParseCardConfig(init.Config.Cards, init.Player.Cards));
        OnInit(InitStep.FloatingIcons, _ => CollectibleCardsFloatingIconConfig.IsAvailable = true);
    }
}

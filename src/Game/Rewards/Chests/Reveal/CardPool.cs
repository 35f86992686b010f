using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Cards;

namespace Bistro.Game.Rewards;

/// <summary>The cards of a reveal. They are created once and reused for every reveal.</summary>
public sealed class CardPool : SceneObject
{
    private const float OutsideX = -10 * YUp.Unit;

    private readonly List<CardCollectibleController> cards = [];

    /// <summary>The scale of a card if "count" cards are shown. A joker's drawing is larger, so its scale is smaller.</summary>
    public static float ScaleOf(CardData card, int count) =>
        CardLayouts.ScaleFor(count) / (card.IsJoker ? CardCollectibleController.JokerSize : 1);

    /// <summary>Puts a card face down at a position, at first too small to be seen. Call this in the order of the index, from 0.</summary>
    public CardCollectibleController Deal(int index, CardData data, Vector2 position)
    {
        if (index == cards.Count)
        {
            cards.Add(new CardCollectibleController());
            Children.Add(cards[index]);
        }
        var card = cards[index];
        card.Object.KillTweens();
        (card.Object.IsActive, card.Object.Position, card.Object.Scale) = (true, position, Vector2.Zero);
        card.SetCardData(data);
        return card;
    }

    public void MoveAllOut()
    {
        foreach (var card in Children) card.MoveTo(card.Position with { X = OutsideX }, 0.5f).Ease(Ease.InQuad);
    }

    public void HideAll()
    {
        foreach (var card in Children) card.IsActive = false;
    }
}

using System.Numerics;
using Bistro.Engine;

namespace Bistro.Game.Cards;

/// <summary>A card of an album: an ingredient on a plate. It is grey until the player has it.</summary>
public sealed class UIPanelCollectibleIngredient : CardView
{
    private const float PlateY = -8, StarRadius = 82, DegreesBetweenStars = 23;

    public GameEvent OnButtonClickedCardDetail = null!;

    /// <summary>The dish that the ingredient is for. A card that was won shows it, as several recipes have the same ingredients.</summary>
    private readonly Picture dish = new() { Name = "Dish", Size = new(76), Position = new(-52, 30), IsActive = false };

    protected override GameEvent DetailRequest => OnButtonClickedCardDetail;

    /// <summary>Shows a card, and how many spare copies of it the player has.</summary>
    public void SetCardData(CollectibleCardsDeckConfig.Card card, bool isCollected)
    {
        Show(card.Id, card.Star, isCollected);
        ShowIngredient();
        dish.IsActive = false;
        SetCardExtraData(CollectibleCardsPlayerConfig.GetCard(card.Id)?.ExtraCount ?? 0, isNew: false);
    }

    /// <summary>Shows a card that was won, and a small picture of its dish. It is grey if isCollected is false and he lacks it.</summary>
    public void SetCardIngredientData(CardData card, bool isCollected)
    {
        Show(card.Id, card.Star, isCollected);
        ShowIngredient();
        dish.IsActive = true;
        dish.Show(CardAddresses.GetCollectibleCardSeasonalDeckResourceAddress(Card.Deck));
    }

    protected override void Layout()
    {
        ImageBackgroundCard.Source = "cards/CardRecipe";
        (ImageCard.Size, ImageCard.Position) = (new Vector2(118), new Vector2(0, PlateY));
        LayOut(ImageCard, dish);
    }

    /// <summary>Returns where a star of the card is and how it is turned. The stars follow the rim of the plate.</summary>
    protected override (Vector2, float) PlaceOfStar(float fromMiddle)
    {
        float degrees = fromMiddle * DegreesBetweenStars;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return (new Vector2(sin * StarRadius, PlateY - cos * StarRadius), degrees);
    }

    private void ShowIngredient()
    {
        ImageCard.IsGray = ImageBackgroundCard.IsGray = !IsCardCollected;
        ImageCard.Show(CardAddresses.GetCollectibleCardSeasonalCardResourceAddress(Card));
    }
}

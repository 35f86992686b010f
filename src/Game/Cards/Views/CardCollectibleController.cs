using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Cards;

/// <summary>A card that was won. It lies face down and turns over. A card of an album shows its face at once.</summary>
public sealed class CardCollectibleController : Component
{
    /// <summary>How much larger than other cards a joker is shown, because it is alone on the screen.</summary>
    public const float JokerSize = 1.75f;

    private const float HalfTurnSeconds = 0.3f;

    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip CardFlipSFX = null!;

    private readonly SceneObject sized = new(), turning = new();
    private readonly Picture back = new() { Name = "CardBack", Source = "cards/CardBack", Size = CardView.CardSize };
    private readonly Skeleton halo = new("Halo") { Size = new(400), Skin = "Yellow", Animation = "Loop", IsActive = false };

    public UIPanelCollectibleCard UIPanelCollectibleCard { get; } = new() { Object = { IsActive = false } };
    public UIPanelCollectibleIngredient WorldPanelCollectibleCardIngredient { get; } = new() { Object = { IsActive = false } };
    public bool IsSeasonal { get; private set; }

    public void SetCardData(CardData card)
    {
        IsSeasonal = !card.IsJoker && CollectibleCardsDeckConfig.IsDeckSeasonal(card.NumberDeck);
        sized.Scale = new Vector2(card.IsJoker ? JokerSize : 1);
        ResetCard();
        if (IsSeasonal) WorldPanelCollectibleCardIngredient.SetCardIngredientData(card, isCollected: true);
        else UIPanelCollectibleCard.SetCardData(card, isCollected: true);
        (IsSeasonal ? WorldPanelCollectibleCardIngredient : (CardView)UIPanelCollectibleCard).SetCardExtraData(0, card.IsNew);
    }

    /// <summary>Ends all animations of the card and turns it face down again.</summary>
    public void ResetCard()
    {
        StandStill();
        halo.IsActive = UIPanelCollectibleCard.Object.IsActive = false;
        WorldPanelCollectibleCardIngredient.Object.IsActive = IsSeasonal;
        back.IsActive = !IsSeasonal;
    }

    public void FlipCard(bool isSilent = false)
    {
        if (IsSeasonal) return;
        Turn();
        if (!isSilent) AudioSourceHolder.PlaySFX(CardFlipSFX, delay: HalfTurnSeconds / 2);
    }

    public void SkipFlipCard()
    {
        if (IsSeasonal) return;
        StandStill();
        ActivateCard();
    }

    /// <summary>Plays the entrance of a joker: it trembles, turns over in front of a halo, and bows.</summary>
    public void StartJoker()
    {
        StandStill();
        turning.PunchRotation(7, 0.7f, swings: 6).OnComplete(FlipJoker);
    }

    public void FlipJoker() => Turn()
        .Call(HalfTurnSeconds, () => halo.IsActive = true)
        .Append(turning.PunchRotation(9, 1.5f, swings: 2));

    protected override void Layout()
    {
        turning.Children.Add(back, UIPanelCollectibleCard, WorldPanelCollectibleCardIngredient);
        sized.Children.Add(halo, turning);
        Object.Children.Add(sized);
    }

    private Sequence Turn()
    {
        StandStill();
        return turning.NewSequence()
            .Append(turning.ScaleTo(new Vector2(0, 1.14f), HalfTurnSeconds).Ease(Ease.InBack))
            .AppendCall(ActivateCard)
            .Append(turning.ScaleTo(1, HalfTurnSeconds).Ease(Ease.OutBack));
    }

    private void ActivateCard() => (back.IsActive, UIPanelCollectibleCard.Object.IsActive) = (false, true);

    private void StandStill()
    {
        turning.KillTweens();
        (turning.Scale, turning.Rotation) = (Vector2.One, 0);
    }
}

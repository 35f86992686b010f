using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Game.Ui;

namespace Bistro.Game.Rewards;

/// <summary>Shows cards that the player won without a chest, such as the one that a joker became. It needs no taps.</summary>
public sealed class CardOpeningController : Component
{
    private const float SecondsBetweenCards = 0.3f, SecondsToLook = 2;

    public CardRewards PendingCardRewardsToBeCollected = null!;
    public BoolVariable IsCardOpeningActive = null!;
    public GameEvent CardOpeningPhaseEnded = null!;

    private readonly Backdrop backdrop = new() { Dimming = 220 };
    private readonly CardPool cardPoolBase = new();

    [Hears("StartCardOpeningPhase", Always = true)]
    public void StartCardOpeningPhase()
    {
        if (IsCardOpeningActive.Value) return;
        IsCardOpeningActive.Value = Object.IsActive = true;
        backdrop.Alpha = 0;
        backdrop.FadeTo(1, 0.5f).OnComplete(DisplayRewards);
    }

    protected override void Layout()
    {
        (Object.Size, Object.Layer, Object.IsActive) = (GameHost.CanvasSize, Layers.CardReveal, false);
        Object.Children.Add(backdrop, cardPoolBase);
        IsCardOpeningActive.Value = false;
    }

    private void DisplayRewards()
    {
        var cards = PendingCardRewardsToBeCollected.CardRewardsList;
        int count = Math.Min(cards.Count, CardLayouts.MostCards);
        var places = CardLayouts.Alone(count);
        var show = NewSequence();
        for (int i = 0; i < count; i++)
        {
            var card = cardPoolBase.Deal(i, cards[i], YUp.World(places[i].X, places[i].Y));
            show.Insert(i * SecondsBetweenCards,
                card.Object.ScaleTo(CardPool.ScaleOf(cards[i], count), 0.2f).OnComplete(() => card.FlipCard()));
        }
        float end = count * SecondsBetweenCards + SecondsToLook;
        show.Call(end, cardPoolBase.MoveAllOut).Insert(end, backdrop.FadeTo(0, 1.4f)).Call(end + 1.5, EndCardOpeningPhase);
    }

    private void EndCardOpeningPhase()
    {
        PendingCardRewardsToBeCollected.CardRewardsList.Clear();
        cardPoolBase.HideAll();
        IsCardOpeningActive.Value = Object.IsActive = false;
        CardOpeningPhaseEnded.Raise();
    }
}

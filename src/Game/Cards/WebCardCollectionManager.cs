using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>
/// Fetches catalogue and collection, spends stars, and turns a joker into a card.
/// Screens wait for the responses, so these come even after a reply that makes no sense.
/// </summary>
public sealed class WebCardCollectionManager : HttpClientBase
{
    private const int ApiVersion = 1;

    public PlayerStateHandler PlayerStateHandler = null!;
    public CardConfigReader CardConfigReader = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public CardNews CardNews = null!;
    public CardAnalytics CardAnalytics = null!;
    public IntVariable CurrentCardCollectionUseStarsTier = null!;
    public StringVariable SelectedCardId = null!;
    public GameEvent ResponseCardCollectionConfig = null!, ResponseCardCollectionUseStars = null!, ResponseJokerCardUsed = null!;

    /// <summary>The replies that move cards tell only of those cards: the collection is asked for after each.</summary>
    [Hears("RequestCardCollectionConfig")]
    [Hears("ResponseJokerCardUsed")]
    [Hears("ResponseSendCard")]
    [Hears("ChestOpeningPhaseEnded")]
    public void RequestCardCollectionConfig() =>
        SendGetRequest("cards/get", ApiVersion, isSequential: true, ThenRaise<CleanDeckConfig>(Parse, ResponseCardCollectionConfig));

    [Hears("RequestCardCollectionUseStars")]
    public void RequestCardCollectionUseStars()
    {
        string body = WireJson.Write(new RequestExtraCardUse { Tier = CurrentCardCollectionUseStarsTier.Value });
        // The corgi waits along, as with every purchase.
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        SendPostRequest("cards/star-shop/use", ApiVersion, body, isSequential: true,
            LockUntilTaken<UseCardExtraStarsResponse>(LockTypes.WebRequest, TakePurchase, ResponseCardCollectionUseStars));
    }

    /// <summary>After a refusal no card waits to be revealed.</summary>
    [Hears("RequestJokerCardUse")]
    public void RequestJokerCardUse()
    {
        PendingCardRewardsToBeCollected.Set([]);
        string body = WireJson.Write(new RequestSpendJokerCard { Card = SelectedCardId.Value });
        SendPostRequest("cards/joker/use", ApiVersion, body, isSequential: true,
            ThenRaise<SpendJokerCardResponse>(TakeJokersCard, ResponseJokerCardUsed));
    }

    private void Parse(CleanDeckConfig? cards) => CardConfigReader.ParseCardConfig(cards?.Config, cards?.Player);

    private void TakePurchase(UseCardExtraStarsResponse reply)
    {
        Parse(reply.Cards);
        PlayerStateHandler.Apply(reply.State);
    }

    private void TakeJokersCard(SpendJokerCardResponse reply)
    {
        if (!reply.IsSuccess) return;
        PendingCardRewardsToBeCollected.Set(reply.Cards);
        CardNews.Note(reply.Cards, reply.CompletedDecks);
        CardAnalytics.JokerCardUsed(isDeckCompleted: reply.CompletedDecks is { Count: > 0 });
        PlayerStateHandler.Apply(reply.State);
    }
}

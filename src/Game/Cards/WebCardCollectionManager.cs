using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>
/// Asks the server for the catalogue and the collection, buys in the star shop, and turns jokers into cards. The response events are raised
/// even after a broken reply, because screens wait for them.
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

    /// <summary>Asks the server for the player's cards. Also called after other replies, as those only name the cards that moved.</summary>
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
        // Shows the waiting corgi, as every purchase does.
        LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true, typeDefault: false);
        SendPostRequest("cards/star-shop/use", ApiVersion, body, isSequential: true,
            LockUntilTaken<UseCardExtraStarsResponse>(LockTypes.WebRequest, TakePurchase, ResponseCardCollectionUseStars));
    }

    /// <summary>Turns a joker into the card in SelectedCardId. If the server refuses, there is no card to reveal.</summary>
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

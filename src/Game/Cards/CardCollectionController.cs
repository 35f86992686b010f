/*
 * Turns game events into card popups and runs what follows when they close. Won and received cards
 * go through Present, which shows a popup, then lets the stars fly and raises the event that
 * continues the game. A joker's card takes two steps instead: RevealJokersCard remembers its stars
 * and starts the opening phase, and CelebrateJokersCard finishes when that phase ends.
 * SelectedCardId tells which card was won, and the particle variables carry the star count to the
 * animation.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;

namespace Bistro.Game.Cards;

/// <summary>Opens the card screens. It hears the events for them, because a popup is built only when it is first needed.</summary>
public sealed class CardCollectionController : Component
{
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public PopupOpener PopupOpener = null!;
    public NotificationControllerLocator NotificationControllerLocator = null!;
    public LocalizationManager LocalizationManager = null!;
    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public StringVariable SelectedCardId = null!, ID_Popup_CardCollection = null!, ID_Popup_StarShop = null!;
    public IntVariable ParticleCountToAnimate = null!;
    public ListVariable<Vector2> ParticleStartPositions = null!;
    public GameEvent StartCardOpeningPhase = null!, PopupAnimationPhaseEnded = null!, PlayStarParticleAnimation = null!;
    public GameEvent CheckCollectibleCardDeckCompletePendingReward = null!, CheckPendingRewardsCollectibleCardDeckComplete = null!;
    public GameEvent RequestCardCollectionConfig = null!, DetermineEnabledFloatingIcons = null!, UpdateFloatingIconNotifications = null!;

    /// <summary>How many stars the card brings that the player has just chosen for his joker. Null if none is being shown.</summary>
    private int? starsOfJokersCard;

    private PanelHandlerCollectibleCardDetail Detail => IDToInstantiatorDictionary.Get<PanelHandlerCollectibleCardDetail>();
    private PanelHandlerCardCollectionJokerSelect Choice => IDToInstantiatorDictionary.Get<PanelHandlerCardCollectionJokerSelect>();

    [Hears("OnButtonClickedCardCollection")]
    public void OpenCollection() => PopupOpener.Open(ID_Popup_CardCollection);

    [Hears("OnButtonClickedUseExtraCardStars")]
    public void OpenStarShop() => PopupOpener.Open(ID_Popup_StarShop);

    [Hears("OnButtonClickedCollectibleCardsInfo")]
    public void Explain() => IDToInstantiatorDictionary.Get<PanelHandlerGenericInfoPopup>().ShowPanelCollectibleCardsUnlocked();

    [Hears("OnButtonClickedCardDetail")]
    public void ShowOwnCard() => Detail.OnButtonClickedCardDetail();

    [Hears("OnButtonClickedCard")]
    public void ShowPromisedCard() => Detail.OnButtonClickedCardReward();

    [Hears("OnButtonClickedJokerCardSelection")]
    public void ChooseForJoker() => Choice.ObserveOnButtonClickedJokerCardSelection();

    [Hears("OnButtonClickedTeamCardRequestSelection")]
    public void ChooseForTeam() => Choice.ObserveOnButtonClickedTeamCardRequestSelection();

    [Hears("DisplayCollectibleCardWon")]
    public void ShowWonCard()
    {
        // Jokers have a popup of their own. For other cards the stars are counted before the popup
        // opens, so a later change to the collection doesn't alter them.
        if (CardId.Parse(SelectedCardId.Value).IsJoker) ShowWonJoker();
        else Present(Detail, Detail.ShowPanelAsCardWonPopup, PopupAnimationPhaseEnded, StarsIfNew());
    }

    [Hears("DisplayCollectibleCardsJokerWon")]
    public void ShowWonJoker()
    {
        var popup = IDToInstantiatorDictionary.Get<PanelHandlerCardCollectionJokerWon>();
        // Asks for the collection anew before the popup is presented. A joker brings no stars
        // itself, hence the 0 below.
        RequestCardCollectionConfig.Raise();
        Present(popup, popup.ShowPanel, PopupAnimationPhaseEnded, stars: 0);
    }

    /// <summary>
    /// Uses the same popup as a won card, but afterwards a check for a completed deck follows
    /// instead of the end of the popup phase.
    /// </summary>
    [Hears("ResponseCollectGiftCard")]
    public void ShowReceivedCard() =>
        Present(Detail, Detail.ShowPanelAsReceivedGift, CheckPendingRewardsCollectibleCardDeckComplete, StarsIfNew());

    [Hears("ResponseJokerCardUsed")]
    public void RevealJokersCard()
    {
        var cards = PendingCardRewardsToBeCollected.CardRewardsList;
        // An empty list means that the joker brought no card, so the player gets a notice and no
        // opening phase starts.
        if (cards.Count == 0)
        {
            NotificationControllerLocator.ObjectHeld?.DisplayNotification(LocalizationManager.JokerRefused());
            return;
        }
        // Must be stored before the phase starts, because CelebrateJokersCard does nothing without
        // it.
        starsOfJokersCard = cards.Sum(card => card.Star);
        StartCardOpeningPhase.Raise();
    }

    [Hears("CardOpeningPhaseEnded")]
    public void CelebrateJokersCard()
    {
        // The opening phase can also end without a joker's card being shown; then there is nothing
        // to celebrate.
        if (starsOfJokersCard is not { } stars) return;
        // Cleared at once, so that the next end of a phase doesn't let the same stars fly again.
        starsOfJokersCard = null;
        FlyStars(stars);
        if (PendingRewardsStateMachine.CheckHasCardDeckCompletedPendingRewards()) CheckCollectibleCardDeckCompletePendingReward.Raise();
    }

    /// <summary>Updates the card icon and the menu, because a joker may have come or gone.</summary>
    [Hears("ResponseCardCollectionConfig")]
    public void UpdateIconAndMenu()
    {
        DetermineEnabledFloatingIcons.Raise();
        UpdateFloatingIconNotifications.Raise();
    }

    /// <summary>Opens a popup about a won card. When it has closed, the card's stars fly to the counter and "ended" is raised.</summary>
    private void Present(PanelHandler popup, Action show, GameEvent ended, int stars)
    {
        // The popup may still be showing an earlier card, so it is closed before it gets its new
        // action.
        popup.HidePanelInstant();
        popup.PanelPostCloseQueueAction = () =>
        {
            FlyStars(stars);
            ended.Raise();
        };
        show();
        // An active panel will run the action when it closes, and a null action has nothing left
        // to run. Otherwise the popup didn't open, so the action is taken back and "ended" is
        // raised here, without stars, to keep the game from waiting for a popup that isn't there.
        if (popup.IsPanelActive || popup.PanelPostCloseQueueAction == null) return;
        popup.PanelPostCloseQueueAction = null;
        ended.Raise();
    }

    /// <summary>Returns the stars of the card in SelectedCardId, or 0 if the player had this card before.</summary>
    private int StarsIfNew()
    {
        var id = CardId.Parse(SelectedCardId.Value);
        // A new card with 3 stars gives 3, and the same card once collected gives 0. A card that
        // the configuration doesn't know also gives 0.
        return CollectibleCardsPlayerConfig.GetCard(id) is { IsCollected: true } ? 0 : CollectibleCardsDeckConfig.GetCard(id)?.Star ?? 0;
    }

    private void FlyStars(int count)
    {
        // Duplicates and jokers end here, without an animation.
        if (count == 0) return;
        ParticleCountToAnimate.Value = count;
        // Removes the start positions of an earlier flight from the shared list. Count and
        // positions must both be set before the event is raised.
        ParticleStartPositions.Value.Clear();
        PlayStarParticleAnimation.Raise();
    }
}

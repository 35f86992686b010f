using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Game.Cards;

/// <summary>Lets the player choose a card that he lacks, for his joker or to ask his team for. Its name goes into SelectedCardId.</summary>
public sealed partial class PanelHandlerCardCollectionJokerSelect : CardPopup
{
    public CountdownData CountdownDataJokerCard = null!;
    public IntVariable PlayerLevelActualWhenOnArena = null!;
    public StringVariable SelectedCardId = null!, SelectedCardName = null!;
    public GameEvent RequestJokerCardUse = null!, RequestTeamAskCard = null!;

    private UncollectedCardsDatabase choices = null!;
    private bool isJokerSelection;

    public IReadOnlyList<DeckChoice> Rows => choices.Rows;

    /// <summary>Lets the player choose a card for his joker. Call this only when the list of his cards has just been fetched.</summary>
    public void ObserveOnButtonClickedJokerCardSelection()
    {
        isJokerSelection = true;
        ShowPanel();
    }

    public void ObserveOnButtonClickedTeamCardRequestSelection()
    {
        isJokerSelection = false;
        if (AreCardsEnabled) ShowWithFreshCollection(InstantiatePanel);
    }

    /// <summary>Closes the popup if the player was choosing a card to ask his team for, because he has been removed from it.</summary>
    [Hears("PlayerKickedFromTeam")]
    public void ObservePlayerKickedFromTeam()
    {
        if (!isJokerSelection) HidePanel();
    }

    public override void ShowPanel()
    {
        if (!AreCardsEnabled) return;
        InstantiatePanel();
        base.ShowPanel();
    }

    private void InstantiatePanel()
    {
        var albums = CollectibleCardsDeckConfig.Albums.Values
            .Where(album => isJokerSelection && album is { IsEnabled: true, IsExpired: false } && album.IsOpenTo(FeatureUnlockController));
        SelectedCardId.Value = "";
        choices.Build(CollectibleCardsDeckConfig.Decks.Values, albums, PlayerLevelActualWhenOnArena.Value, isJokerSelection);
        recyclableScrollRectCardDecks.Initialize(choices);

        frame.Title = isJokerSelection ? LocalizationManager.JokerTitle() : LocalizationManager.CardRequestTitle();
        takeButton.Text = isJokerSelection ? LocalizationManager.JokerTake() : LocalizationManager.CardRequestAsk();
        panelBannerJoker.IsActive = isJokerSelection;
        panelBannerTeam.IsActive = !isJokerSelection;
        panelTimer.IsActive = isJokerSelection;
        pickCardText.IsActive = takeButton.IsActive = Rows.Count > 0;
        allAcquiredText.IsActive = okeyButton.IsActive = Rows.Count == 0;
        takeButton.IsInteractable = false;
    }

    private void OnCardPicked()
    {
        foreach (var row in recyclableScrollRectCardDecks.GetCells()) ((UIPanelDeckCardSelection)row).ShowSelection();
        takeButton.IsInteractable = true;
    }

    private void OnButtonClickedRequestCard()
    {
        HidePanel();
        SelectedCardName.Value = SelectedCardId.Value;
        (isJokerSelection ? RequestJokerCardUse : RequestTeamAskCard).Raise();
    }
}

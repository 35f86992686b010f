using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.Cards;

/// <summary>The base of all card screens.</summary>
public abstract class CardPopup : PanelHandler
{
    public CollectibleCardsDeckConfig CollectibleCardsDeckConfig = null!;
    public CollectibleCardsPlayerConfig CollectibleCardsPlayerConfig = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public LocalizationManager LocalizationManager = null!;
    public GameEvent RequestCardCollectionConfig = null!, ResponseCardCollectionConfig = null!;

    /// <summary>Whether this popup is hidden while chests are being opened. It comes back after them.</summary>
    private bool isAside;

    protected bool AreCardsEnabled => FeatureUnlockController.IsCollectibleCardsEnabled();
    protected bool IsShown => CurrentPanelStatus == PanelStatus.Visible;

    /// <summary>Fetches the player's cards and then opens the screen, because chests and team mates may have changed them.</summary>
    protected void ShowWithFreshCollection(Action fill) => ShowWhenReady(
        wait =>
        {
            wait.For(ResponseCardCollectionConfig);
            RequestCardCollectionConfig.Raise();
        },
        fill);

    /// <summary>Hides this popup while a chest is opened, because chests are drawn behind popups.</summary>
    [Hears("ChestOpeningPhaseStart")]
    public void StepAside()
    {
        if (!IsShown || IsVisibilityAnimationOngoing) return;
        isAside = true;
        MoveAside();
    }

    [Hears("ChestOpeningPhaseEnded")]
    public void ComeBack()
    {
        if (isAside && IsShown) AllOpeningAnimations();
        isAside = false;
    }
}

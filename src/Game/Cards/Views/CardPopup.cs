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

    /// <summary>The popup has made way for chests, and comes back after them.</summary>
    private bool isAside;

    protected bool AreCardsEnabled => FeatureUnlockController.IsCollectibleCardsEnabled();
    protected bool IsShown => CurrentPanelStatus == PanelStatus.Visible;

    /// <summary>Fetches the collection and then opens the screen. Levels, chests and team mates change the collection unnoticed.</summary>
    protected void ShowWithFreshCollection(Action fill) => ShowWhenReady(
        wait =>
        {
            wait.For(ResponseCardCollectionConfig);
            RequestCardCollectionConfig.Raise();
        },
        fill);

    /// <summary>Hides the screen while a chest opens, because chests are shown below popups.</summary>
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

/*
 * Fills the chefs' page, turns it from chef to chef, and sends the choice of a chef as an event.
 * LateUpdate notices when the page comes into sight and calls Focus, which leads through
 * ShowDetails to the texts, panels and outfit cards; Step goes the same way behind a fade.
 * activeChef is the chef on view and CurrentChefId the one who cooks, so they differ while the
 * player looks around. Choosing a chef changes CurrentChefId at once, and
 * ObservedResponseSetChefId takes it back if the request was refused.
 */
using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>The chefs' page: which chef cooks, what he brings, and his outfits. The page is filled each time it comes into sight.</summary>
public sealed partial class PanelHandlerChefSkinSelect : Component
{
    private const float InfoSeconds = 0.3f, DetailsOutSeconds = 0.1f, DetailsInSeconds = 0.2f;

    public GamePages GamePages = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefTexts ChefTexts = null!;
    public ChefAnalytics ChefAnalytics = null!;
    public ChefSkinSelectAudioManager ChefSkinSelectAudioManager = null!;
    public LocalizationManager LocalizationManager = null!;
    public LockStateController LockStateController = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutfitCollection = null!;
    /// <summary>
    /// These carry the arguments of a request, so they are written before RequestSetChefId or
    /// RequestSetChefSkin is raised.
    /// </summary>
    public IntVariable SelectedChefId = null!, SelectedSkinId = null!;
    public BoolVariable IsChefRequestAccepted = null!;
    public GameEvent RequestSetChefId = null!, RequestSetChefSkin = null!, OnButtonClickedChefsInfo = null!;

    /// <summary>Gives the tutorial access to the chefs' page.</summary>
    public GameObjectLocator GameObjectLocatorChefScreen = null!;

    /// <summary>The id of the chef who stands in the middle of the chefs' page.</summary>
    private int activeChef = ChefSkinPlayer.Corgi;

    /// <summary>The id of the chef who cooked before the player chose another. Null once the server has answered.</summary>
    private int? chefBeforeSelection;
    private Tween? infoMotion;

    /// <summary>The animation that hides a chef's details when the player goes on to the next chef. Taps are ignored meanwhile.</summary>
    private Tween? fading;
    private bool areInteractionsEnabled = true;

    /// <summary>
    /// Before the first step, fading is null, which counts as enabled. Only the fade-out blocks
    /// taps; while the next chef's details fade in, they count again.
    /// </summary>
    public bool IsPanelInteractionsEnabled => areInteractionsEnabled && fading is not { IsEnded: false };
    public bool IsPanelChangeButtonsInteractable { get; set; } = true;

    /// <summary>
    /// Stricter than IsPanelInteractionsEnabled, as a button lock or a running feeding blocks too.
    /// The info button and the outfit cards ask only for the weaker one.
    /// </summary>
    public bool IsButtonsInteractable => !LockStateController.IsOnButtonClickLocked() && IsPanelInteractionsEnabled && !IsBusy;

    private ChefSkinPlayer.Chef FocusedChef => ChefSkinPlayer.GetChefWithId(activeChef);
    private Animator AnimatorCurrentChef => carousel[activeChef].Animator!;

    public void TogglePanelInteractions(bool isEnabled) => areInteractionsEnabled = scrollRect.IsEnabled = isEnabled;

    /// <summary>
    /// OnButtonClickedSwitchToInteractionPanel obeys this switch, while Step doesn't look at it.
    /// </summary>
    public void TogglePanelSwitchInteractions(bool isEnabled) => IsPanelChangeButtonsInteractable = isEnabled;

    /// <summary>Shows the chef who cooks. Does nothing while a feeding or training is being shown.</summary>
    [Hears("ResponseInitialConfig"), Hears("ResponseConfigChefs"), Hears("ResponseSetChefSkin"), Hears("ScreenStateChanged")]
    public void SetData()
    {
        // Out of sight nothing needs filling, since LateUpdate focuses the chef anew when the page
        // appears.
        if (content.IsActive && !IsBusy) Focus(ChefSkinPlayer.CurrentChefId);
    }

    [Hears("ResponseSetChefId")]
    public void ObservedResponseSetChefId()
    {
        // A refusal puts the earlier chef back before SetData reads CurrentChefId.
        if (!IsChefRequestAccepted.Value && chefBeforeSelection is { } before) ChefSkinPlayer.CurrentChefId = before;
        chefBeforeSelection = null;
        SetData();
        // Comes after SetData, which moves activeChef, and with it the animator, to the chef who
        // cooks.
        if (content.IsActive && IsChefRequestAccepted.Value) AnimatorCurrentChef.SetTrigger("Happy");
    }

    public void OnButtonClickedNextChef() => Step(1);

    /// <summary>
    /// Going back is Count - 1 steps forward, which keeps the remainder in Step from turning
    /// negative.
    /// </summary>
    public void OnButtonClickedPreviousChef() => Step(ChefCarousel.Count - 1);

    public void OnButtonClickedSwitchToInteractionPanel()
    {
        if (IsButtonsInteractable && IsPanelChangeButtonsInteractable) SetData();
    }

    public void OnButtonClickedSelectChef()
    {
        // A second choice has to wait for the answer to the first. Otherwise chefBeforeSelection
        // would be overwritten with a chef whom the server may still refuse.
        if (!IsButtonsInteractable || chefBeforeSelection != null) return;
        int previous = ChefSkinPlayer.CurrentChefId;
        chefBeforeSelection = previous;
        ChefSkinPlayer.CurrentChefId = SelectedChefId.Value = activeChef;
        RequestSetChefId.Raise();
        ChefAnalytics.ChefChanged(previous, activeChef);
    }

    public void InfoButtonClicked()
    {
        // The panel stays active until its closing motion completes, so IsActive alone can't tell
        // open from closing. Taps during either motion are ignored.
        if (!IsPanelInteractionsEnabled || infoMotion is { IsEnded: false }) return;
        if (infoPanelParent.IsActive)
        {
            CloseInfo();
            return;
        }
        (infoPanelParent.Scale, infoPanelParent.IsActive) = (Vector2.Zero, true);
        infoMotion = infoPanelParent.ScaleTo(1, InfoSeconds).Ease(Ease.OutBack);
    }

    protected override void LateUpdate()
    {
        ReleaseScrollLock();
        CloseInfoOnTapElsewhere();
        // The page counts as in sight as soon as it is awaited, and otherwise by where its right
        // edge lies. It stays hidden until there is a chef for each place in the carousel.
        bool isInSight = (GamePages.Awaited == GamePage.Chefs || Object.CanvasBox().Right > 1)
            && ChefSkinPlayer.Chefs.Count == ChefCarousel.Count;
        // Only a change goes on, so the page is filled once per visit and not in each frame.
        if (isInSight == content.IsActive) return;
        (content.IsActive, infoPanelParent.IsActive) = (isInSight, false);
        if (isInSight) Focus(ChefSkinPlayer.CurrentChefId, isInstant: true);
    }

    private void CloseInfo() =>
        infoMotion = infoPanelParent.ScaleTo(0, InfoSeconds).Ease(Ease.InBack).OnComplete(() => infoPanelParent.IsActive = false);

    private void CloseInfoOnTapElsewhere()
    {
        // Waits until the opening has ended. A press on the info button is left to
        // InfoButtonClicked, as closing here too could make the click that follows open the panel
        // again.
        if (!infoPanelParent.IsActive || infoMotion is not { IsEnded: true }) return;
        if (Game.Input.Pointer is { WentDown: true } pointer && !chefInfoButton.Contains(pointer.Start)) CloseInfo();
    }

    private void Step(int steps)
    {
        if (!IsButtonsInteractable) return;
        ChefSkinSelectAudioManager.PlayButtonSfx();
        // A chef who isn't hired yet has no info, and no button that would close it.
        infoPanelParent.IsActive = false;
        // Ids count from 1, the remainder from 0. With three chefs, one step from 3 gives (2 + 1)
        // % 3 + 1 = 1, and two steps from 1 give 3.
        int next = (activeChef - 1 + steps) % ChefCarousel.Count + 1;
        carousel.MoveChefsToPlaces(next, isInstant: false);
        // The details change only once they are invisible, and activeChef with them. The list
        // jumps to its top in the same moment, so the jump isn't seen.
        fading = details.FadeTo(0, DetailsOutSeconds).OnComplete(() =>
        {
            ShowDetails(next);
            ResetContentPositionToTop();
            details.FadeTo(1, DetailsInSeconds);
        });
    }

    private void Focus(int chefId, bool isInstant = false)
    {
        carousel.MoveChefsToPlaces(chefId, isInstant);
        ShowDetails(chefId);
        // Comes after ShowDetails has stopped the fades, as a running one would change the alpha
        // again.
        details.Alpha = 1;
    }

    private void ShowDetails(int chefId)
    {
        details.KillTweens();
        // Must be set before the calls below, which read it directly or through FocusedChef.
        activeChef = chefId;
        // Puts the chefs back into their selected outfits, which undoes one that was only tried
        // on.
        foreach (var (id, chef) in ChefSkinPlayer.Chefs) carousel[id].Show(id, chef.SelectedSkinId);
        levelBar.UpdateSliderValues(FocusedChef);
        (textChefName.Value, panelSkinName.IsActive) = (ChefTexts.ChefName(activeChef), false);
        imageOutfitCollectionBanner.IsActive = FeatureUnlockController.IsWardrobeEnabled();
        ToggleSelectedPanelsWithConfig();
        UpdateBoostInfoTexts();
        UpdateFeedingButtons();
        SetChefHungryPanel();
        FillCells();
    }

    private void ToggleSelectedPanelsWithConfig()
    {
        // An available chef who doesn't cook gets the select button, and an unavailable one the
        // locked panel. UpdatePanelSkin sets panelChefSelected again when an outfit is tapped.
        bool isAvailable = FocusedChef.IsChefAvailable, isCurrent = activeChef == ChefSkinPlayer.CurrentChefId;
        panelChefNotUnlocked.IsActive = !isAvailable;
        panelChefSelected.IsActive = isCurrent;
        buttonSelectChef.IsActive = isAvailable && !isCurrent;
    }

    private void UpdateBoostInfoTexts()
    {
        var chef = FocusedChef;
        (panelInteractionActive.IsActive, panelInteractionInactive.IsActive) = (chef.IsChefAvailable, !chef.IsChefAvailable);
        currentBoostInfoText.Value =
            $"{LocalizationManager.PopupSkinScreenRewardsIncrease()} {Percent(chef.BaseBoostAmount)} "
            + LocalizationManager.PopupSkinScreenXp();
        nextBoostInfoText.Value =
            $"{LocalizationManager.PopupSkinScreenNextLevel()} {Percent(chef.NextLevelBaseBoostAmount)} + {ChefTexts.Stars(chef.Star)}";
        textChefBonusInfoActive.Value = ChefTexts.Bonus(activeChef);
        (textChefBonusInfo.Value, textChefLevelUnlockInfo.Value) = (ChefTexts.LockedBonus(activeChef), ChefTexts.Unlock(activeChef));
        // Chef ids start at 1, but the sprites and countdowns at 0.
        chefBonusImage.Show(ChefBonusSprites[activeChef - 1]);
        boostTimer.CountdownData = ChefSkinPlayer.CountdownDataPlayerChefActiveBoost[activeChef - 1];
        panelBoostTimer.IsActive = chef.IsBoostActive;

        static string Percent(int amount) => $"<color=#7CEC3B>{amount.ToPercent()}</color>";
    }

    private void SetChefHungryPanel()
    {
        // A chef without a boost looks hungry even if he isn't available, but only an available
        // one gets the panel. The others are set to false, so that the chef left behind stops
        // looking hungry.
        bool isHungry = !FocusedChef.IsBoostActive;
        for (int id = 1; id <= ChefCarousel.Count; id++) carousel[id].Animator!.SetBool("IsHungry", isHungry && id == activeChef);
        panelHungry.IsActive = isHungry && FocusedChef.IsChefAvailable;
    }

    private void ExplainChefs()
    {
        if (IsButtonsInteractable) OnButtonClickedChefsInfo.Raise();
    }

    private void OpenWardrobe()
    {
        if (IsButtonsInteractable) PopupOpener.Open(ID_Popup_OutfitCollection);
    }
}

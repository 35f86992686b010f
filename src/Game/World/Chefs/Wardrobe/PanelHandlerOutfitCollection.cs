/*
 * Shows a chef's outfits on shelves and, if opened for it, collects the rewards of full shelves
 * one by one. ShowPanel asks for fresh data, and Fill then picks the chef and builds the shelves.
 * When collecting, CheckForWardrobeRewards starts a round: CollectNextReward plays the filling of
 * a shelf and asks for its reward, and the end of that batch leads back to
 * CheckForWardrobeRewards. With none left, OpenShelf opens the next shelf and ends the collecting.
 * activeChef decides whose outfits these methods use.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Rewards;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Game.World.OutfitShelf;

namespace Bistro.Game.World;

/// <summary>The wardrobe, with each chef's outfits on shelves of four. Every full shelf brings a reward and opens the next.</summary>
public sealed partial class PanelHandlerOutfitCollection : PanelHandlerSteppingAside
{
    private const int FewestShelves = 5;
    private const float CollectionDelay = 2;

    public ChefSkinConfig ChefSkinConfig = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefTexts ChefTexts = null!;
    public LocalizationManager LocalizationManager = null!;
    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewardsController PendingRewardsController = null!;
    public StringVariable ID_Popup_OutfitCollection = null!, ID_Popup_OutfitCollectionTypeRewardCollection = null!;
    public GameEvent RequestConfigsChefs = null!, ResponseConfigChefs = null!, OutfitCollectionPopupClosed = null!;
    public GameEvent OnButtonClickedOutfitCollectionInfo = null!;
    public AudioClip ShelfOpenSFX = null!;

    private readonly List<OutfitShelf> outfitShelves = [];
    private int activeChef = ChefSkinPlayer.Corgi;

    /// <summary>How many rewards for full shelves waited before the current one was collected. 0 while none is being collected.</summary>
    private int pendingBeforeCollection;

    /// <summary>Whether the rewards for full shelves are being collected. Until the last shelf has opened, taps are ignored.</summary>
    private bool IsCollecting
    {
        // The shield's activity is the only store of this state, so the shield and the back button
        // can't get out of step with it.
        get => collectionShield.IsActive;
        set
        {
            collectionShield.IsActive = value;
            ToggleBackButtonClickability(!value);
        }
    }

    private List<int> OwnedIds => ChefSkinPlayer.GetChefWithId(activeChef).UnlockedSkinIds;
    private int PendingCount => PendingRewardsStateMachine.GetCountOfPendingRewardsOfType(Trigger.WardrobeReward);

    public override void ShowPanel()
    {
        // The popup has two ids: one only shows the wardrobe, the other also collects. A panel
        // already visible is filled again only for collecting, and not while that is under way, as
        // it would start a second round.
        bool collects = PopupTypeID == ID_Popup_OutfitCollectionTypeRewardCollection;
        if (!collects && PopupTypeID != ID_Popup_OutfitCollection) return;
        if (CurrentPanelStatus == PanelStatus.Visible)
        {
            if (collects && !IsCollecting) Fill(collects);
            return;
        }
        // The event is also raised if the popup gives up, because the queue of rewards waits for it.
        PanelPostCloseQueueAction += OutfitCollectionPopupClosed.Raise;
        // The wait is set up before the request is raised, so that even an immediate answer is
        // noticed. Fill runs only after it.
        ShowWhenReady(wait =>
        {
            wait.For(ResponseConfigChefs);
            RequestConfigsChefs.Raise();
        }, () => Fill(collects));
    }

    [Hears("ResponseSetChefSkin")]
    public void ObserveResponseSetChefSkin() => outfitShelves.ForEach(shelf => shelf.RefreshShelfSelectedElementState());

    /// <summary>Collects the next shelf's reward after one was collected. If that has failed, the others wait for the next visit.</summary>
    [Hears("RewardBatchEnded")]
    public void ObservePendingRewardCollectionStepCompletedForCurrentRewardType()
    {
        // At 0 the batch belongs to something else and is ignored.
        if (pendingBeforeCollection == 0) return;
        // If three rewards waited and two are left, the round goes on with 2. If three are still
        // left, 0 skips the rest and goes straight to opening the shelf, which also lets the
        // player tap again.
        int pending = PendingCount < pendingBeforeCollection ? PendingCount : 0;
        pendingBeforeCollection = 0;
        CheckForWardrobeRewards(pending);
    }

    public void SwitchToActiveChef(int chefId)
    {
        // Set before InitializeRows and the progress bar, which read it.
        activeChef = chefId;
        foreach (var (index, tab) in chefTabButtons.Index()) tab.Color = index + 1 == chefId ? ButtonColor.Gold : ButtonColor.Purple;
        notUnlockedText.Value = ChefTexts.Unlock(chefId);
        panelChefNotUnlocked.IsActive = !ChefSkinPlayer.GetChefWithId(chefId).IsChefAvailable;
        InitializeRows();
        SetProgressBarRegardingActiveChef(0);
    }

    private void Fill(bool collects)
    {
        foreach (var (index, face) in tabFaces.Index()) face.Show(index + 1, skinId: 0);
        // The saved chef counts only when collecting. Without one the id is 0, and an id that
        // isn't among the chefs falls back to the one who cooks.
        int chefId = collects ? Game.Preferences.GetProtected(PanelHandlerChefSkinWon.LastWonChefId, 0) : 0;
        SwitchToActiveChef(ChefSkinPlayer.Chefs.ContainsKey(chefId) ? chefId : ChefSkinPlayer.CurrentChefId);
        if (!collects) return;
        IsCollecting = true;
        CheckForWardrobeRewards(PendingCount);
    }

    private void InitializeRows()
    {
        int count = ChefSkinConfig.Chefs.GetValueOrDefault(activeChef)?.Skins.Count ?? 0, owned = OwnedIds.Count;
        // Rounds up and adds a row, so that a shelf exists to open even after the last full one.
        // Twelve outfits give 15 / 4 + 1 = 4 rows, and with all twelve owned, OpenShelf gets index
        // 3.
        int rows = (count + ColumnCount - 1) / ColumnCount + 1;
        // Shelves are only added and then reused for each chef. Those beyond a chef's rows lie
        // below the height set for the list.
        while (outfitShelves.Count < Math.Max(rows, FewestShelves))
        {
            outfitShelves.Add(new OutfitShelf
            {
                Anchor = Place.Top, Pivot = Place.Top, Position = new(0, TopHeight + outfitShelves.Count * BaseRowHeight),
            });
            shelvesParent.Children.Add(outfitShelves[^1]);
        }
        foreach (var (index, shelf) in outfitShelves.Index())
        {
            // With 6 owned outfits, shelves 0 and 1 are open. With 8, shelf 2 is open as well but
            // empty, and with none, only shelf 0.
            if (index <= owned / ColumnCount) shelf.SetChefData(OutfitsOn(index));
            else shelf.LockCellForUnlockAnimation();
        }
        shelvesParent.Size = new(Width, rows * BaseRowHeight);
        // Goes to the shelf with the last owned outfit: 8 give 7 / 4 = 1. With none, -1 / 4 is 0
        // in whole numbers.
        scrollRectExtended.Offset = OffsetOf((owned - 1) / ColumnCount);
    }

    private void SetProgressBarRegardingActiveChef(float seconds)
    {
        // A full shelf counts as 0 of the next one, so 8 outfits show 0/4 and 6 show 2/4.
        int onLastShelf = OwnedIds.Count % ColumnCount;
        if (seconds > 0) progressBar.SetSliderValueWithDuration((float)onLastShelf / ColumnCount, seconds);
        else progressBar.SetSliderValue((float)onLastShelf / ColumnCount);
        ShowProgress(onLastShelf, OwnedIds.Count);
    }

    /// <summary>Shows how full a shelf is, and its reward. OutfitNumber is the number of an outfit on this shelf, from 1.</summary>
    private void ShowProgress(int onShelf, int outfitNumber)
    {
        progressBar.SetSliderText($"{onShelf}/{ColumnCount}");
        // Outfits 1 to 4 lead to the first milestone and 5 to 8 to the second. The maximum keeps 0
        // on the first, and a missing milestone leaves the reward box empty.
        var milestone =
            ChefSkinConfig.Chefs.GetValueOrDefault(activeChef)?.Wardrobe.ElementAtOrDefault(Math.Max(outfitNumber - 1, 0) / ColumnCount);
        var box = progressBar.GetUIRewardBackground();
        (box.Size, box.CellSize, box.Position) = (new(170, 90), new(70), new(100, -8));
        box.SetRewards(milestone?.Rewards ?? new());
    }

    private void CheckForWardrobeRewards(int pending)
    {
        var sequence = NewSequence();
        // Each round waits this long, also those after a collected reward.
        sequence.Delay(MoveInAnimationDuration + CollectionDelay);
        int full = OwnedIds.Count / ColumnCount;
        if (pending > 0) CollectNextReward(sequence, full, pending);
        else sequence.Call(0.5, () => scrollRectExtended.ScrollTo(OffsetOf(full), 0.5f)).Call(1.2, () => OpenShelf(full));
    }

    /// <summary>Shows how the shelf of the oldest waiting reward gets full, and then collects it. "pending" rewards are waiting.</summary>
    private void CollectNextReward(Sequence sequence, int full, int pending)
    {
        // With three full shelves and two rewards waiting, next is 3 + 1 - 2 = 2. Shelves 0 and 1
        // stay filled, the later ones are locked again, and the list shows shelf 1, whose reward
        // is the older one.
        int next = Math.Max(full + 1 - pending, 0);
        foreach (var (index, shelf) in outfitShelves.Index())
        {
            if (index >= next) shelf.LockCellForUnlockAnimation();
            else shelf.SetChefData(OutfitsOn(index));
        }
        scrollRectExtended.Offset = OffsetOf(next - 1);
        // Starts from three of four, so that the player sees the last quarter fill up, although
        // the outfits are already owned.
        progressBar.SetSliderValue(0.75f);
        ShowProgress(ColumnCount - 1, full * ColumnCount);
        sequence
            .Call(0, () => progressBar.SetSliderValueWithDuration(1, 1.2f))
            .Call(1, () => progressBar.SetSliderText($"{ColumnCount}/{ColumnCount}"))
            .Call(1.3, () =>
            {
                progressBar.SetSliderValue(0);
                SetProgressBarRegardingActiveChef(1);
                // Must be set before the reward is requested, since the handler of
                // RewardBatchEnded ignores a batch while this is 0.
                pendingBeforeCollection = pending;
                PendingRewardsController.CheckPendingRewardsWardrobeRewardSingle();
            });
    }

    private void OpenShelf(int index)
    {
        // CollectNextReward may have locked these shelves for its show, so they are filled again
        // before the new one opens. Only the end of that animation ends the collecting.
        for (int before = 0; before < index; before++) outfitShelves[before].SetChefData(OutfitsOn(before));
        AudioSourceHolder.PlaySFX(ShelfOpenSFX);
        outfitShelves[index].PlayShelfUnlockedAnimation(OutfitsOn(index), () => IsCollecting = false);
    }

    /// <summary>
    /// Skips the earlier shelves and stops at the first outfit that isn't owned, which works
    /// because the owned ones come first. With 6 owned, shelf 1 gets two outfits and shelf 2 none.
    /// </summary>
    private ChefSkinConfig.SkinData[] OutfitsOn(int shelf) =>
    [
        .. ChefSkinConfig.SortUnlockedSkinsToStart(activeChef, OwnedIds).Skip(shelf * ColumnCount).Take(ColumnCount)
            .TakeWhile(skin => OwnedIds.Contains(skin.SkinId)),
    ];

    /// <summary>How far the list is scrolled to show this shelf. Half of the shelf above stays in sight.</summary>
    private float OffsetOf(int shelf) => Math.Clamp((shelf - 0.5f) * BaseRowHeight, 0, scrollRectExtended.MaxOffset);
}

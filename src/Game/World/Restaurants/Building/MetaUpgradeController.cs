using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// The queue of builds. A tap pays at once and hides the item in dust. The server is asked for one item at a time; then the item comes back
/// with its new look and sends a star to the bar. The screen is locked until the last star has landed.
/// </summary>
public sealed partial class MetaUpgradeController : Component
{
    private const float AdSpriteAt = 0.7f, LocalStarAt = 1;

    public PlayerMetaData PlayerMetaData = null!;
    public ArenaConfig ArenaConfig = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>How many coins the last build has cost or, if the player couldn't pay, how many he lacked.</summary>
    public LongVariable RequiredCoinForUpgrade = null!;

    public IntVariable MetaIndexToUpgrade = null!;
    public SabotageRecoverConfig SabotageRecoverConfig = null!;
    public LockStateController LockStateController = null!;
    public PopupOpener PopupOpener = null!;
    public StringVariable ID_Popup_OutOfCoin = null!;
    public GameEvent RequestMetaUpgrade = null!, MetaLevelCompleted = null!, RequestRestaurantLevelUp = null!, UpdateTopBarCoin = null!;
    public GameEvent LastBuildLanded = null!;
    public InGameNotification InGameNotification = null!;
    public LocalizationManager LocalizationManager = null!;

    /// <summary>The indexes of the items that wait to be built. The server has been asked for the first one.</summary>
    private readonly List<int> upgradeItemQueue = [];

    /// <summary>How many animations of builds aren't finished: stars that still fly to the bar, and items that still appear.</summary>
    private int runningAnimations;

    /// <summary>
    /// How many stars each item showed when the player paid for it. By the time of its build, somebody may have damaged the item.
    /// </summary>
    private readonly int[] starsWhenPaid = new int[MetaData.MetaBuildingCount];
    private bool isHeadBuilt;
    private bool waitingForRestaurantBuildResponse, waitingForSingleAddressableBuildOperationCompletion;

    public required MetaSkinController MetaSkinController { get; init; }
    public required MetaBuildButtons Buttons { get; init; }

    public bool IsBusy => upgradeItemQueue.Count > 0 || runningAnimations > 0;

    public void UpgradeMetaAtIndex(int metaIdx)
    {
        if (Buttons.IsFinished(metaIdx) || upgradeItemQueue.Contains(metaIdx)) return;
        if (!Buttons.HasCurrency(metaIdx))
        {
            OfferCoins(metaIdx);
            return;
        }
        Pay(metaIdx);
        starsWhenPaid[metaIdx] = MetaSkinController.StarsShownOf(metaIdx);
        upgradeItemQueue.Add(metaIdx);
        HideItem(metaIdx, LoadHeadWhenDue);
        if (upgradeItemQueue.Count == 1) RequestHead();
    }

    [Hears("BuildActionAchievementTrack")]
    public void ReceivedBuildAction() => isHeadBuilt = true;

    [Hears("ResponseRestaurantBuild")]
    public void ReceivedRestaurantBuildResponse()
    {
        if (!waitingForRestaurantBuildResponse) return;
        waitingForRestaurantBuildResponse = false;
        UpdatePlayerCoinValueAfterResponse();
        LoadHeadWhenDue();
    }

    [Hears("AddressableMetaSkinSingleSetOperationCompleted")]
    public void ReceivedAddressableMetaSkinSingleSetOperationCompleted()
    {
        if (!waitingForSingleAddressableBuildOperationCompletion) return;
        waitingForSingleAddressableBuildOperationCompletion = false;
        UpdateMetaBuildingButtonAfterUpgrade(upgradeItemQueue[0], ButtonEnableDelay);
        CheckQueue();
    }

    /// <summary>Shows a repair that the server has made because the player watched an ad.</summary>
    [Hears("SuccessfulMetaItemRepairWithAd")]
    public void SuccessfulMetaItemRepairWithAd()
    {
        int index = MetaData.IndexOf(SabotageRecoverConfig.Structure);
        if (index >= 0 && !upgradeItemQueue.Contains(index)) PresentLocalBuild(index, AdSpriteAt, CheckLevelCompleted);
    }

    /// <summary>Empties the queue and ends all builds, as another restaurant is shown.</summary>
    public void NextLevel()
    {
        upgradeItemQueue.Clear();
        waitingForRestaurantBuildResponse = waitingForSingleAddressableBuildOperationCompletion = false;
        Buttons.ResetMetaButtonStatuses();
        ResetItems();
        if (!IsBusy) LockStateController.Unlock(this);
    }

    private void OfferCoins(int index)
    {
        RequiredCoinForUpgrade.Value = Buttons.RequiredCurrency(index) - PlayerCoin.Value;
        Buttons[index].CompleteTweens();
        Buttons[index].PunchRotation(8, 0.4f);
        PopupOpener.Open(ID_Popup_OutOfCoin);
    }

    private void Pay(int index)
    {
        RequiredCoinForUpgrade.Value = Buttons.RequiredCurrency(index);
        PlayerCoin.ApplyChange(-RequiredCoinForUpgrade.Value);
        UpdateTopBarCoin.Raise();
    }

    private void RequestHead()
    {
        waitingForRestaurantBuildResponse = true;
        isHeadBuilt = false;
        MetaIndexToUpgrade.Value = upgradeItemQueue[0];
        RequestMetaUpgrade.Raise();
    }

    /// <summary>Subtracts the price of the items that still wait to be built, because the server's reply doesn't contain it yet.</summary>
    private void UpdatePlayerCoinValueAfterResponse()
    {
        if (upgradeItemQueue.Count > 1)
            PlayerCoin.Value = Math.Max(0, PlayerCoin.Value - upgradeItemQueue.Skip(1).Sum(Buttons.RequiredCurrency));
        UpdateTopBarCoin.Raise();
        Buttons.UpdateMetaButtonsForPlayer();
    }

    /// <summary>Loads the new look of the item that is built next, once the server has answered and the old look has vanished.</summary>
    private void LoadHeadWhenDue()
    {
        if (upgradeItemQueue.Count == 0 || waitingForRestaurantBuildResponse || waitingForSingleAddressableBuildOperationCompletion) return;
        if (MetaSkinController.MetaItems[upgradeItemQueue[0]].CurrentObjectAnimationState != ObjectAnimationState.Hidden) return;
        waitingForSingleAddressableBuildOperationCompletion = true;
        MetaSkinController.SetMetaSkinSpritesForIndex();
    }

    private void CheckQueue()
    {
        int head = upgradeItemQueue[0];
        // A refused build earns no star.
        if (StarsOf(head) > starsWhenPaid[head]) PlayBuildParticleAnimationOnIndex(head);
        // The coins have only repaired damage that the player hadn't seen yet.
        else if (isHeadBuilt)
        {
            InGameNotification.Show(new(NotificationEnums.Notice)
            {
                Words = LocalizationManager.NotificationRepairedInstead(), Picture = "MenuRestaurant",
            });
        }
        upgradeItemQueue.RemoveAt(0);
        if (upgradeItemQueue.Count > 0)
        {
            RequestHead();
            return;
        }
        CheckLevelCompleted();
        ReleaseWhenDone();
    }

    private void CheckLevelCompleted()
    {
        if (upgradeItemQueue.Count > 0 || !PlayerMetaData.IsRestaurantCompleted || ArenaConfig.IsSeasonEnding) return;
        MetaLevelCompleted.Raise();
        RequestRestaurantLevelUp.Raise();
    }

    private void PresentLocalBuild(int index, float spriteAt, Action? starLeft = null)
    {
        runningAnimations++;
        HideItem(index, () => UpdateMetaBuildingButtonAfterUpgrade(index, delay: 0));
        Invoke(() => MetaSkinController.SetMetaSkinForIndex(index, PlayerMetaData), spriteAt);
        Invoke(() =>
        {
            PlayBuildParticleAnimationOnIndex(index);
            runningAnimations--;
            starLeft?.Invoke();
        }, LocalStarAt);
    }

    private void ReleaseWhenDone()
    {
        if (IsBusy) return;
        LockStateController.Unlock(this);
        LastBuildLanded.Raise();
    }

    private int StarsOf(int index) => MetaData.GetItemStar(PlayerMetaData.LevelMetaAtIndex(index));
}

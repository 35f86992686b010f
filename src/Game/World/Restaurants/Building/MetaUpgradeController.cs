using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Localization;
using Bistro.Game.Platform;
using Bistro.Game.Raids;
using Bistro.Game.Ui;

namespace Bistro.Game.World;

/// <summary>
/// The build queue. A tap costs its coins at once and hides the item in dust; the server is asked for one item at a time,
/// and each comes back with its new look and sends a star to the bar. The screen is held until the last star has landed.
/// </summary>
public sealed partial class MetaUpgradeController : Component
{
    private const float AdSpriteAt = 0.7f, LocalStarAt = 1;

    public PlayerMetaData PlayerMetaData = null!;
    public ArenaConfig ArenaConfig = null!;
    public LongVariable PlayerCoin = null!;

    /// <summary>The coins spent on the last build, or those missing for the one that couldn't be paid.</summary>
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

    /// <summary>The head is the item that the server is asked for.</summary>
    private readonly List<int> upgradeItemQueue = [];

    /// <summary>Stars in the air, and builds without a request that have yet to send theirs.</summary>
    private int runningAnimations;

    /// <summary>
    /// What each item showed when the player paid for it. The reply to the build before may have told that it was wrecked meanwhile.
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

    /// <summary>The server has repaired the item: this only shows it.</summary>
    [Hears("SuccessfulMetaItemRepairWithAd")]
    public void SuccessfulMetaItemRepairWithAd()
    {
        int index = MetaData.IndexOf(SabotageRecoverConfig.Structure);
        if (index >= 0 && !upgradeItemQueue.Contains(index)) PresentLocalBuild(index, AdSpriteAt, CheckLevelCompleted);
    }

    /// <summary>Forgets the queue.</summary>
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
        (waitingForRestaurantBuildResponse, isHeadBuilt, MetaIndexToUpgrade.Value) = (true, false, upgradeItemQueue[0]);
        RequestMetaUpgrade.Raise();
    }

    /// <summary>The server's wallet knows nothing of the items that still wait.</summary>
    private void UpdatePlayerCoinValueAfterResponse()
    {
        if (upgradeItemQueue.Count > 1)
            PlayerCoin.Value = Math.Max(0, PlayerCoin.Value - upgradeItemQueue.Skip(1).Sum(Buttons.RequiredCurrency));
        UpdateTopBarCoin.Raise();
        Buttons.UpdateMetaButtonsForPlayer();
    }

    /// <summary>The new look needs both: the server's answer, and the old one out of sight.</summary>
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
        // The coins have only repaired what somebody had wrecked unseen.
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

/*
 * Runs a queue of chests as a chain of events and callbacks. ResponseGetAllPendingChests fills the
 * queue, and RequestNextChestWithId drops the first chest and asks the server for its contents.
 * The answer goes to ResponseOpenChestWithId, which passes it to the stage; the stage calls
 * DisplayRewards when the chest has opened, and CheckForNextReward then starts the next round or
 * closes the stage. The fields awaited, opened and currentActiveListType carry the current chest
 * between these steps.
 */
using Bistro.Engine;
using Bistro.Game.Cards;
using Bistro.Game.Framework;
using Bistro.Wire;

namespace Bistro.Game.Rewards;

/// <summary>
/// Opens all pending chests one after the other: first card packs, then piñatas, then chests. A chest opens when it has dropped and the
/// server has sent what is in it.
/// </summary>
public sealed class ChestOpeningController : Component
{
    private static readonly DisplayType[] Order = [DisplayType.CardPack, DisplayType.Pinata, DisplayType.Default];

    public LockStateController LockStateController = null!;
    public ChestConfig ChestConfig = null!;
    public ChestRewards PendingChestRewards = null!, PendingChestRewardsToBeCollected = null!;
    public CardRewards PendingCardRewardsToBeCollected = null!;
    public ChestAnalytics ChestAnalytics = null!;
    public StringVariable ChestIdToOpen = null!;
    public BoolVariable IsChestOpeningActive = null!, IsRequestedChestIsDefault = null!;
    public GameEvent RequestOpenPendingChest = null!, ChestOpeningPhaseStart = null!, ChestOpeningPhaseEnded = null!;
    public GameEvent UpdateTopBarCoin = null!;

    /// <summary>The chests that aren't open yet, in the order in which they are shown, and how many there were of each kind.</summary>
    private readonly List<ChestData> unopened = [];
    /// <summary>
    /// These counts stay fixed while unopened shrinks, so the queue display knows its full length
    /// even when one chest is left.
    /// </summary>
    private readonly Dictionary<DisplayType, int> initialCounts = [];

    private DisplayType currentActiveListType;
    /// <summary>
    /// A chest is awaited from its request until the answer, and then becomes the opened one, whose
    /// rewards are shown.
    /// </summary>
    private ChestData? awaited, opened;

    /// <summary>The stage on which chests open. It is created when the first chest comes.</summary>
    private ChestStage Stage
    {
        get
        {
            if (field == null) Object.Children.Add(field = new ChestStage
            {
                Landed = MoveChestQueueElements, Opened = DisplayRewards,
            });
            return field;
        }
    }

    [Hears("ResponseGetAllPendingChests")]
    public void ResponseGetAllPendingChests()
    {
        // A new list that arrives during the opening is ignored, as refilling the queue would
        // upset the chest in progress.
        if (IsChestOpeningActive.Value) return;
        ChestOpeningPhaseStart.Raise();
        if (PendingChestRewardsToBeCollected.ChestRewardsList.Count == 0)
        {
            // With nothing to open, the end event still follows the start event, so listeners to
            // the phase get both. The popup lock and the stage aren't needed.
            EndChestOpeningPhase();
            return;
        }
        LockStateController.Lock(this, LockTypes.Popup);
        IsChestOpeningActive.Value = true;
        // The queue and its counts must be ready before the first request, which reads both.
        FillChestListsToOpen();
        Stage.Prepare();
        RequestNextChestWithId();
    }

    [Hears("ResponseOpenPendingChest")]
    public void ResponseOpenChestWithId()
    {
        // An answer that no chest is waiting for is dropped, for example a second one for the same
        // chest.
        if (awaited == null) return;
        unopened.Remove(awaited);
        // The entry in the pending list is preferred, as it can hold the contents that the server
        // has sent since the queue was built. If it is gone, the queued chest is used. Removing it
        // keeps the pending list in step with the queue.
        opened = PendingChestRewardsToBeCollected.ChestRewardsList.Remove(awaited.Id, out var filled) ? filled : awaited;
        awaited = null;
        ChestAnalytics.ChestCollected(opened, PendingCardRewardsToBeCollected);
        // The opened field must be set by now, because DisplayRewards reads it when the stage
        // reports the opening.
        Stage.ShowOf(currentActiveListType).ContentsArrived();
    }

    /// <summary>
    /// A flag left on from before would make ResponseGetAllPendingChests return at once, and no
    /// chest would open.
    /// </summary>
    protected override void Awake() => IsChestOpeningActive.Value = false;

    private DisplayType KindOf(ChestData chest) => ChestConfig.GetChest(chest.SkinId).DisplayType;

    private List<ChestData> UnopenedOfKind() => unopened.FindAll(chest => KindOf(chest) == currentActiveListType);

    private void FillChestListsToOpen()
    {
        unopened.Clear();
        foreach (var next in Order)
        {
            // An unknown chest number counts as the default kind, so such a chest comes last
            // instead of being lost.
            var chests = PendingChestRewardsToBeCollected.ChestRewardsList.Values.Where(chest => KindOf(chest) == next).ToList();
            unopened.AddRange(chests);
            initialCounts[next] = chests.Count;
        }
    }

    private void RequestNextChestWithId()
    {
        // The queue can be empty here if no pending chest is of a kind listed in Order. The stage
        // then closes after a second, which also releases the popup lock.
        if (unopened is not [var chest, ..])
        {
            Invoke(CloseSceneElements, 1);
            return;
        }
        (awaited, currentActiveListType) = (chest, KindOf(chest));
        // Both variables describe the chest to open, so they are written before the request is
        // raised.
        ChestIdToOpen.Value = chest.Id;
        IsRequestedChestIsDefault.Value = currentActiveListType == DisplayType.Default;
        // The count from the start decides this, not what is left. Of three piñatas, the last one
        // still has the queue, while a single piñata or a card pack hides it.
        if (currentActiveListType != DisplayType.CardPack && initialCounts[currentActiveListType] >= 2)
            Stage.Queue.Show(UnopenedOfKind(), initialCounts[currentActiveListType]);
        else Stage.Queue.Hide();
        Stage.Drop(currentActiveListType, ChestConfig.GetChest(chest.SkinId).Name);
        RequestOpenPendingChest.Raise();
    }

    private void MoveChestQueueElements() => Stage.Queue.Shift(UnopenedOfKind().Count);

    private void DisplayRewards()
    {
        var rewards = opened!.ContainedRewards;
        Stage.Icons.Show(rewards, fromY: currentActiveListType == DisplayType.Pinata ? 0 : -1.85f);
        UpdateTopBarCoin.Raise();
        if (PendingCardRewardsToBeCollected.CardRewardsList.Count == 0)
        {
            Invoke(CheckForNextReward, 0.3f);
            return;
        }
        // Fewer than two rewards get 0.05 seconds before the icons shrink, and more get 1.2. The
        // cards follow 0.3 seconds later, at 0.35 or 1.5 seconds, so that they don't cover the
        // icons.
        float iconSeconds = rewards.Count < 2 ? 0.05f : 1.2f;
        Invoke(Stage.Icons.ScaleDownRewardIcons, iconSeconds);
        Invoke(
            () => Stage.Cards.DisplayCardRewards(isCounted: currentActiveListType != DisplayType.CardPack, CheckForNextReward),
            iconSeconds + 0.3f);
    }

    private void CheckForNextReward()
    {
        // The opened chest has already left the queue, so an empty queue means that it was the
        // last one.
        if (unopened.Count == 0) Invoke(CloseSceneElements, 1);
        else Stage.MoveOpenedAway(RequestNextChestWithId);
    }

    /// <summary>
    /// The phase ends in the stage's callback, so the lock and the pending lists stay until the
    /// stage has closed.
    /// </summary>
    private void CloseSceneElements() => Stage.Close(EndChestOpeningPhase);

    /// <summary>Ends the opening of chests and forgets them. If the server still has chests, its next state brings them again.</summary>
    private void EndChestOpeningPhase()
    {
        LockStateController.Unlock(this);
        PendingChestRewards.Set(null);
        PendingChestRewardsToBeCollected.Set(null);
        // The flag is cleared before the end event, so that a listener that brings new chests at
        // once isn't turned away.
        IsChestOpeningActive.Value = false;
        ChestOpeningPhaseEnded.Raise();
    }
}

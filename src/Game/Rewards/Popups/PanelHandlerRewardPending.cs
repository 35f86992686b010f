using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.LiveOps;
using Bistro.Game.Localization;
using Bistro.Game.Ui;
using Bistro.Wire;
using static Bistro.Game.Rewards.RewardDisplayType;
using static Bistro.Wire.Trigger;

namespace Bistro.Game.Rewards;

/// <summary>
/// Shows rewards until the player claims them: on a dark screen, under a banner, or in the popup of the feature they come from.
/// </summary>
public sealed partial class PanelHandlerRewardPending : PanelHandler
{
    /// <summary>The energy for tokens that are left when mini-games end. One popup shows it all, under the banner of the first.</summary>
    public static readonly Trigger[] Refunds =
        [EgyptKeyToEnergy, WheelTokenToEnergy, ArcadeTokenToEnergy, TrailItemToEnergy, TridentToEnergy];

    /// <summary>
    /// What is left of missions when a new day begins. After the start of the game it comes in one popup, because the player wants to spin.
    /// </summary>
    public static readonly Trigger[] LeftOvers =
        [MerchantTokenToEnergy, Achievement, PurchasedMission, AchievementMilestone, PassMilestoneReward, PurchasedPassMilestone];

    /// <summary>The trigger that stands for prizes of several kinds, or of a kind that the game doesn't know.</summary>
    private const Trigger Unnamed = (Trigger)(-1);

    private const float HideDelay = 0.2f, CompletionPopupDelay = 0.1f, SecondsToLook = 1.5f;

    /// <summary>Rewards that need no explanation, because the player has just earned them.</summary>
    private static readonly Trigger[] Plain =
    [
        EventReward, RewardedAdVideoPack, RewardedAdVideoMania, IAP, LadderStep, DailySpin, PurchasedDailySpin, LevelUpReward,
        ShellGameReward, ArcadePrize, TrailGameMilestoneReward, TrailGameStepReward, RewardedAdEnergyGrind, ArcadeMilestone,
        WatchAdTrailGrindReward, WatchAdCoinShop1, RewardedAdHeistRecover, FriendsWheel,
    ];

    /// <summary>The popups for certain rewards. If several fit a batch, the first one counts.</summary>
    private static readonly Display[] Ceremonies =
    [
        new(Calendar, WithTournamentMilestoneCompletionPopup, ReadySeconds: 3.5f, IsMerged: false),
        new(ArenaEndReward, WithArenaCompletionPopup, HasHint: false, ClaimsOnTap: false, IsMerged: false),
        new(CardDeckComplete, WithCardCollectionCompletionPopup, HasHint: false, ClaimsOnTap: false),
        new(TournamentMilestone, WithTournamentMilestoneCompletionPopup, ReadySeconds: 3.5f, IsMerged: false),
        new(CoinSlotMission, WithTournamentMilestoneCompletionPopup, ReadySeconds: 3.5f),
        new(TournamentEndReward, WithTournamentCompletionPopup, ReadySeconds: 1.5f, HasHint: false, ClaimsOnTap: false),
        .. Refunds.Select(static trigger => new Display(trigger, WithMiniGameRefundPopup, ReadySeconds: 0.5f, HasHint: false)),
    ];

    private static readonly Key[] ClaimKeys = [Key.Space, Key.Enter, Key.Back];

    public PendingRewardsStateMachine PendingRewardsStateMachine = null!;
    public PendingRewards PlayerPendingRewardsToBeCollected = null!;
    public RewardCompletionPopups RewardCompletionPopups = null!;
    public DesignConfigPendingRewards DesignConfigPendingRewards = null!;
    public RewardCalendarConfig RewardCalendarConfig = null!;
    public BoolVariable InitialPendingRewardsQueueActiveFlag = null!, IsAutoSpinEnabled = null!, IsTrailGameAutoSpinEnabled = null!;
    public LocalizationManager LocalizationManager = null!;

    private readonly Dictionary<RewardDisplayType, PanelHandlerRewardCompletion> completionPopups = [];
    private PanelHandlerRewardCompletion? completionPopup;
    private Routine? readyDelay, hideDelay;
    private bool isReady, sentCollectionRequest;

    public RewardDisplayType CurrentDisplayType { get; private set; }

    protected internal override bool IsBackButtonFunctional => false;

    public override void ShowPanel()
    {
        var display = ChooseDisplay();
        CurrentDisplayType = display.Type;
        Reset();
        var (rewards, earned) = (Sum(display, areEarned: false), Sum(display, areEarned: true));
        backButtonClaim.IsActive = display.ClaimsOnTap;
        base.ShowPanel();
        readyDelay = Invoke(() => RewardInstantiationAndDisplayCompleted(display.HasHint), display.ReadySeconds);
        if (display.Type is WithDarkBackground or WithPopup) InstantiateRewards(rewards, earned, display.Trigger);
        else ShowCompletionPopup(rewards, display.Trigger);
    }

    /// <summary>Whether rewards with that trigger (the reason for them) are shown in a popup of their feature.</summary>
    public static bool HasCeremony(Trigger trigger) => Array.Exists(Ceremonies, row => row.Trigger == trigger);

    /// <summary>Collects the rewards. Nothing happens while they are still appearing, or at a second tap.</summary>
    public void RequestCollectReward()
    {
        if (!isReady || sentCollectionRequest) return;
        sentCollectionRequest = true;
        if (CurrentDisplayType == WithTournamentCompletionPopup)
            LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        PendingRewardsStateMachine.StartPendingRewardsCollection();
    }

    /// <summary>Closes the popup when its rewards were collected. If the player hasn't claimed them yet, the popup stays open.</summary>
    [Hears("ResponseCollectPendingRewards")]
    [Hears("NoPendingRewardsToCollectEvent")]
    public void ResponseCollectReward()
    {
        if (!sentCollectionRequest || hideDelay != null) return;
        LockStateController.Unlock(this, LockTypes.WebRequest);
        completionPopup?.HidePanel();
        PlayLeaving();
        hideDelay = Invoke(HidePanel, HideDelay);
    }

    public void ResetCollectionRequest() => sentCollectionRequest = false;

    protected override void Update()
    {
        if (!IsVisible) return;
        light.Rotation += LightDegreesASecond * Game.Time.Delta;
        if (backButtonClaim.IsLive && Array.Exists(ClaimKeys, Game.Input.IsPressed) && Game.Scenes.IsWithinReach(backButtonClaim))
            RequestCollectReward();
    }

    protected override void OnPanelPostClose() => DismissCompletionPopup();

    private Display ChooseDisplay()
    {
        var batch = PlayerPendingRewardsToBeCollected;
        var last = (Trigger?)batch.List.LastOrDefault()?.RewardTrigger ?? Unnamed;
        bool isPlain = Array.Exists(Plain, batch.Has) && !InitialPendingRewardsQueueActiveFlag.Value;
        if (isPlain || (batch.Has(Calendar) && RewardCalendarConfig.IndexOfCurrentMilestone < 0))
            // The arcade's prizes come from many games, so they are summed up, as the player has seen them in his bag.
            return new(last, WithDarkBackground, IsMerged: batch.Has(ArcadePrize));
        var ceremony = batch.Has(AntiChurnReward) ? null : Array.Find(Ceremonies, row => batch.Has(row.Trigger));
        if (ceremony != null && RewardCompletionPopups.Elements.ContainsKey(ceremony.Type)) return ceremony;
        bool isMixed = LeftOvers.Contains(last)
            && batch.List.Exists(bundle => NameOf((Trigger?)bundle.RewardTrigger ?? Unnamed) != NameOf(last));
        return new(isMixed ? Unnamed : last, WithPopup);
    }

    /// <summary>Sums up the rewards to show. For a player who was away for long, areEarned leaves out the present for his return.</summary>
    private RewardData Sum(Display display, bool areEarned)
    {
        bool hasPresent = display is { Type: WithPopup, Trigger: AntiChurnReward };
        var items = PlayerPendingRewardsToBeCollected.List
            .Where(bundle => areEarned == (hasPresent && bundle.RewardTrigger != (int)AntiChurnReward))
            .SelectMany(static bundle => bundle.ContainedRewards);
        return new(null, (int)display.Trigger, display.IsMerged ? RewardRules.CombineRewards(items) : [.. items]);
    }

    private string NameOf(Trigger trigger) =>
        LocalizationManager.PopupPendingRewardInfoText((int)(Enum.IsDefined(trigger) ? trigger : Unnamed));

    /// <summary>Returns the names of the rewards in the popup, except the one that its banner already names.</summary>
    private string ReasonsBeside(Trigger named)
    {
        if (named is not (AntiChurnReward or Unnamed)) return "";
        var names = PlayerPendingRewardsToBeCollected.List.Select(bundle => NameOf((Trigger?)bundle.RewardTrigger ?? Unnamed));
        // The space before the dot keeps it from beginning a line.
        string reasons = string.Join("\u00A0· ", names.Distinct().Where(name => name != NameOf(named)));
        if (named == Unnamed || reasons == "") return reasons;
        return $"<size=115%>{LocalizationManager.PopupPendingRewardsEarned()}</size>\n{reasons}";
    }

    private void Reset()
    {
        readyDelay?.Stop();
        hideDelay?.Stop();
        hideDelay = null;
        isReady = sentCollectionRequest = false;
        DismissCompletionPopup();
        HideEverything();
    }

    private void ShowCompletionPopup(RewardData rewards, Trigger trigger)
    {
        if (!completionPopups.TryGetValue(CurrentDisplayType, out completionPopup))
        {
            completionPopup = completionPopups[CurrentDisplayType] = RewardCompletionPopups.Elements[CurrentDisplayType]();
            completionPopup.Claim = RequestCollectReward;
            completionHost.Children.Add(completionPopup);
        }
        // However that popup closes, the rewards are collected and the game goes on.
        completionPopup.PanelPostCloseQueueAction = () =>
        {
            isReady = true;
            RequestCollectReward();
        };
        completionPopup.Prepare(trigger);
        completionPopup.SetRewardData(rewards);
        completionPopup.ShowPanel(CompletionPopupDelay);
    }

    private void DismissCompletionPopup()
    {
        completionPopup?.PanelPostCloseQueueAction = null;
        completionPopup?.HidePanelInstant();
        completionPopup = null;
    }

    private void RewardInstantiationAndDisplayCompleted(bool hasHint)
    {
        isReady = true;
        if (hasHint) ShowHint();
        // If the game spins by itself, it doesn't wait for a tap.
        bool spinsByItself = IsAutoSpinEnabled.Value || IsTrailGameAutoSpinEnabled.Value;
        if (spinsByItself && backButtonClaim.IsActive) readyDelay = Invoke(CollectUntapped, SecondsToLook);
    }

    /// <summary>Collects the rewards though the player hasn't tapped them. If he has after all, nothing happens.</summary>
    private void CollectUntapped()
    {
        MayBeTappedLate = !sentCollectionRequest;
        RequestCollectReward();
    }

    private sealed record Display(
        Trigger Trigger, RewardDisplayType Type, float ReadySeconds = 1, bool HasHint = true, bool ClaimsOnTap = true,
        bool IsMerged = true);
}

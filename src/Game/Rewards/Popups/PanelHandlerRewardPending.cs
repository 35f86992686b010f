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
/// Shows a batch of rewards until the player claims it: in the dark, under a banner, or in the popup of the feature that gave it.
/// </summary>
public sealed partial class PanelHandlerRewardPending : PanelHandler
{
    /// <summary>For the tokens that are left when mini-games end. One popup tells of them all, under the first one's banner.</summary>
    public static readonly Trigger[] Refunds =
        [EgyptKeyToEnergy, WheelTokenToEnergy, ArcadeTokenToEnergy, TrailItemToEnergy, TridentToEnergy];

    /// <summary>
    /// What missions have left, which a new day brings by itself. Who starts the game wants to spin, and has it all in one popup.
    /// </summary>
    public static readonly Trigger[] LeftOvers =
        [MerchantTokenToEnergy, Achievement, PurchasedMission, AchievementMilestone, PassMilestoneReward, PurchasedPassMilestone];

    /// <summary>Prizes of several kinds, or of one that the game doesn't know.</summary>
    private const Trigger Unnamed = (Trigger)(-1);

    private const float HideDelay = 0.2f, CompletionPopupDelay = 0.1f, SecondsToLook = 1.5f;

    /// <summary>The player has just earned these and needn't be told what they are for.</summary>
    private static readonly Trigger[] Plain =
    [
        EventReward, RewardedAdVideoPack, RewardedAdVideoMania, IAP, LadderStep, DailySpin, PurchasedDailySpin, LevelUpReward,
        ShellGameReward, ArcadePrize, TrailGameMilestoneReward, TrailGameStepReward, RewardedAdEnergyGrind, ArcadeMilestone,
        WatchAdTrailGrindReward, WatchAdCoinShop1, RewardedAdHeistRecover, FriendsWheel,
    ];

    /// <summary>The first row whose trigger is in the batch counts.</summary>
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
    public BoolVariable InitialPendingRewardsQueueActiveFlag = null!, IsAutoSpinEnabled = null!;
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

    /// <summary>Such a reward comes in the popup of its feature.</summary>
    public static bool HasCeremony(Trigger trigger) => Array.Exists(Ceremonies, row => row.Trigger == trigger);

    /// <summary>A tap while the rewards still come in does nothing, nor does a second one.</summary>
    public void RequestCollectReward()
    {
        if (!isReady || sentCollectionRequest) return;
        sentCollectionRequest = true;
        if (CurrentDisplayType == WithTournamentCompletionPopup)
            LockStateController.Lock(this, LockTypes.WebRequest, requestWaitingCircle: true);
        PendingRewardsStateMachine.StartPendingRewardsCollection();
    }

    /// <summary>Only a display that was claimed closes: the next one may be up already.</summary>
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
            // The arcade's prizes come from many plays, and its bag has shown their sums.
            return new(last, WithDarkBackground, IsMerged: batch.Has(ArcadePrize));
        var ceremony = batch.Has(AntiChurnReward) ? null : Array.Find(Ceremonies, row => batch.Has(row.Trigger));
        if (ceremony != null && RewardCompletionPopups.Elements.ContainsKey(ceremony.Type)) return ceremony;
        bool isMixed = LeftOvers.Contains(last)
            && batch.List.Exists(bundle => NameOf((Trigger?)bundle.RewardTrigger ?? Unnamed) != NameOf(last));
        return new(isMixed ? Unnamed : last, WithPopup);
    }

    /// <summary>Who comes back sees which part is his present, and what he had earned before.</summary>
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

    /// <summary>
    /// One sum may hold much for which the banner has no words: who comes back reads that his tokens and missions weren't forgotten.
    /// </summary>
    private string ReasonsBeside(Trigger named)
    {
        if (named is not (AntiChurnReward or Unnamed)) return "";
        var names = PlayerPendingRewardsToBeCollected.List.Select(bundle => NameOf((Trigger?)bundle.RewardTrigger ?? Unnamed));
        // No line begins with a dot.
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
        // However that popup goes, even by giving up its opening, the rewards are collected and the game goes on.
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
        // Automatic spins don't wait for a tap.
        if (IsAutoSpinEnabled.Value && backButtonClaim.IsActive) readyDelay = Invoke(RequestCollectReward, SecondsToLook);
    }

    private sealed record Display(
        Trigger Trigger, RewardDisplayType Type, float ReadySeconds = 1, bool HasHint = true, bool ClaimsOnTap = true,
        bool IsMerged = true);
}

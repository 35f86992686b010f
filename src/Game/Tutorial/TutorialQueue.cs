using Bistro.Engine;
using Bistro.Game.Connection;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Tutorial;

/// Introduces features as the player reaches them, when rewards and popups are through: one at a time, and each once on a device.
public sealed partial class TutorialQueue : Component
{
    private const float QueueDelay = 0.6f;
    private const string ShieldKey = "lastShownLevelShieldTutorial";

    public TutorialOptions TutorialOptions = null!;
    public LockStateController LockStateController = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public IntVariable PlayerLevel = null!, PlayerChefFood = null!, PlayerChefExp = null!;
    public BoolVariable IsTutorialActive = null!, IsAutoSpinEnabled = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public TopBarLocator TopBarLocator = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public GameEvent QueuedTutorialsEnded = null!, TutorialQueuedEnd = null!, ChangeScreenToMain = null!, TurnOffAutoSpin = null!;

    private bool isQueuedTutorialActive, wasBuildReminderShown;

    public required TutorialController Tutorial { get; init; }

    private SlotMachineInfoBarController InfoBar => field ??= Object.Parent!.GetAll<SlotMachineInfoBarController>().First();

    private bool IsChefUntrained => PlayerChefFood.Value != 0 && PlayerChefExp.Value != 0
        && ChefSkinPlayer.GetCurrentChefPlayerChef is { ChefExperience: <= 0, ChefLevel: <= 1 };

    /// A player for whom nothing is due isn't held up.
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ReceivedEndOfPopupAndPendingRewardQueues()
    {
        if (isQueuedTutorialActive || IsTutorialActive.Value) return;
        bool isOnAPage = TransitionStateMachine.Current == null && Object.Parent!.GetAll<ScreenSelectionController>().First().IsOnAPage;
        if (!isOnAPage || NextDue() == null)
        {
            QueuedTutorialsEnded.Raise();
            return;
        }
        isQueuedTutorialActive = true;
        LockStateController.PreserveCurrentLockStates(this, LockTypes.Tutorial);
        TurnOffAutoSpin.Raise();
        ChangeScreenToMain.Raise();
        Invoke(CheckTutorialQueue, QueueDelay);
    }

    [Hears("TutorialQueuedEnd")]
    public void CheckTutorialQueue()
    {
        InfoBar.UpdateEnergyWithDelayWithoutScramble(0);
        var next = NextDue();
        (isQueuedTutorialActive, TutorialOptions.Replay) = (next != null, null);
        next?.Invoke();
        Game.Preferences.Save();
        if (next != null) return;
        LockStateController.RestorePreservedLockStates(this);
        QueuedTutorialsEnded.Raise();
    }

    [Hears("SpinPhaseEnd")]
    public void CheckTutorialBuildReminderStartCondition()
    {
        if (wasBuildReminderShown || !TutorialOptions.OffersLessons || IsAutoSpinEnabled.Value || !(IsOnLevel(2) || IsOnLevel(3))) return;
        if (SpinResultHolder.Value.ResultCode != "coin" || !RestaurantViewLocator.ObjectHeld!.Buttons.HasCurrencyForCompletingMeta()) return;
        wasBuildReminderShown = true;
        IDToInstantiatorDictionary.Get<PanelHandlerBuildReminder>().ShowPanel();
    }

    public void PlayExtraShield() => TopBarLocator.ObjectHeld!.PlayMaxShieldAnimation(TutorialQueuedEnd.Raise);

    public void PlayExtraEnergy()
    {
        InfoBar.PlayExtraSpinAnimation(TutorialQueuedEnd.Raise);
        Game.Preferences.SetProtected(SlotMachineInfoBarController.ExtraSpinKey(PlayerEnergyConfig.MaxEnergy), true);
    }

    /// It ends as it does for a new player: with the login's queues.
    public void ReplayFirstPlay()
    {
        isQueuedTutorialActive = false;
        LockStateController.RestorePreservedLockStates(this);
        Object.Get<FirstPlay>()!.StartTutorialFromSettings();
    }

    private bool IsOnLevel(int level) => PlayerLevel.Value == level && !FeatureUnlockController.IsOnArena();

    private Action? NextDue()
    {
        if (TutorialOptions.Replay is { } replay) return replay(this);
        if (!TutorialOptions.OffersLessons) return null;
        bool isShieldDue = FeatureUnlockController.IsExtraShieldUnlocked()
            && Game.Preferences.GetProtected(ShieldKey, 0) < PlayerShieldConfig.LevelToUnlock;
        bool isEnergyDue = FeatureUnlockController.IsExtraEnergyUnlocked()
            && !Game.Preferences.GetProtected(SlotMachineInfoBarController.ExtraSpinKey(PlayerEnergyConfig.MaxEnergy), false);
        return Once("IsTutorialBetMultiplierCompleted", IsOnLevel(3), TeachBet)
            ?? Once("IsTutorialChefsUnlockedCompleted", IsOnLevel(3) && IsChefUntrained, AnnounceChefs)
            ?? Once("IsTutorialCollectibleCardsCompleted", PlayerLevel.Value == 4, AnnounceCards)
            ?? Once("IsTutorialCollectibleSkinsCompleted", IsOnLevel(5) && IsChefUntrained, AnnounceOutfits)
            ?? (isShieldDue ? PlayExtraShield : isEnergyDue ? PlayExtraEnergy : (Action?)null);
    }

    /// It counts as shown when it begins: one that a restart cuts short doesn't come again.
    private Action? Once(string key, bool isDue, Action start) => !isDue || Game.Preferences.Get(key, 0) == 1
        ? null
        : () =>
        {
            start();
            Game.Preferences.Set(key, 1);
        };

    private void Run(Tutorials tutorial, params TutorialStep[] steps) => Tutorial.StartTutorial(tutorial, steps, TutorialQueuedEnd.Raise);
}

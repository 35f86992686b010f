using System.Runtime.CompilerServices;
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;
using Bistro.Wire;

namespace Bistro.Game.Tutorial;

/// <summary>
/// Introduces features when the player's level opens them, after rewards and popups. Each lesson is shown once on a device.
/// </summary>
public sealed partial class TutorialQueue : Component
{
    private const float QueueDelay = 0.6f;
    private const string BetKey = "IsTutorialBetMultiplierCompleted", ChefKey = "IsTutorialChefsUnlockedCompleted";
    private const string CardsKey = "IsTutorialCollectibleCardsCompleted", SkinsKey = "IsTutorialCollectibleSkinsCompleted";

    public TutorialOptions TutorialOptions = null!;
    public LockStateController LockStateController = null!;
    public FeatureUnlockController FeatureUnlockController = null!;
    public IdleScreen IdleScreen = null!;
    public AwaitedTap AwaitedTap = null!;
    public IDToInstantiatorDictionary IDToInstantiatorDictionary = null!;
    public IntVariable PlayerLevel = null!, PlayerChefFood = null!, PlayerChefExp = null!;
    public BoolVariable IsTutorialActive = null!, IsAutoSpinEnabled = null!;
    public VisiblePanels VisiblePanels = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public PlayerShieldConfig PlayerShieldConfig = null!;
    public PlayerEnergyConfig PlayerEnergyConfig = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public TopBarLocator TopBarLocator = null!;
    public RestaurantViewLocator RestaurantViewLocator = null!;
    public GameEvent QueuedTutorialsEnded = null!, TutorialQueuedEnd = null!, ChangeScreenToMain = null!, TurnOffAutoSpin = null!;

    private bool isQueuedTutorialActive, isWaitingForCalm, isCheckComing;
    private int tutorialBuildReminderShownCountForSession;

    public required TutorialController Tutorial { get; init; }

    private SlotMachineInfoBarController InfoBar => field ??= Object.Parent!.GetAll<SlotMachineInfoBarController>().First();

    private CoinWinAnimation CoinWin => field ??= Object.Parent!.GetAll<CoinWinAnimation>().First();

    /// <summary>Whether a lesson can begin. A mini-game, its curtain or a popup may still be there after the last reward.</summary>
    private bool IsCalm => IdleScreen.IsAtRest && VisiblePanels.Top == null;

    private bool IsChefUntrained => PlayerChefFood.Value != 0 && PlayerChefExp.Value != 0
        && ChefSkinPlayer.GetCurrentChefPlayerChef is { ChefExperience: <= 0, ChefLevel: <= 1 };

    private string ExtraEnergyKey => SlotMachineInfoBarController.ExtraSpinKey(PlayerEnergyConfig.MaxEnergy);

    private bool IsBetDue => IsOnLevel(OpensAt.Bets) && !WasShown(BetKey);
    private bool IsChefDue => IsOnLevel(OpensAt.Chefs) && IsChefUntrained && !WasShown(ChefKey);
    private bool AreCardsDue => PlayerLevel.Value == OpensAt.Cards && !WasShown(CardsKey);
    private bool AreSkinsDue => IsOnLevel(FeatureUnlockController.WardrobeMinLevel) && IsChefUntrained && !WasShown(SkinsKey);
    private bool IsEnergyDue => FeatureUnlockController.IsExtraEnergyUnlocked() && !Game.Preferences.GetProtected(ExtraEnergyKey, false);

    private bool IsShieldDue =>
        FeatureUnlockController.IsExtraShieldUnlocked()
        && Game.Preferences.GetProtected(PanelHandlerTopBar.ExtraShieldKey, 0) < PlayerShieldConfig.LevelToUnlock;

    private bool IsAnythingDue => TutorialOptions.Replay != null
        || (TutorialOptions.OffersLessons && (IsBetDue || IsChefDue || AreCardsDue || AreSkinsDue || IsShieldDue || IsEnergyDue));

    /// <summary>Prepares the next lesson after popups and rewards. If none is due, the player can go on at once.</summary>
    [Hears("PopupPriorityQueueManagerEnded")]
    public void ReceivedEndOfPopupAndPendingRewardQueues()
    {
        if (isCheckComing || isQueuedTutorialActive || IsTutorialActive.Value) return;
        isWaitingForCalm = IsAnythingDue;
        if (!isWaitingForCalm) QueuedTutorialsEnded.Raise();
        else if (IsCalm) BeginQueue();
    }

    [Hears("TutorialQueuedEnd")]
    public void ReceivedQueuedTutorialEnd()
    {
        isQueuedTutorialActive = false;
        CheckTutorialQueue();
    }

    /// <summary>Starts the first lesson that is due. The others follow when it has ended.</summary>
    public void CheckTutorialQueue()
    {
        Note(nameof(CheckTutorialQueue));
        isCheckComing = false;
        InfoBar.UpdateEnergyWithDelayWithoutScramble(0);
        if (TutorialOptions.Replay is { } replay)
        {
            TutorialOptions.Replay = null;
            replay(this)();
        }
        else if (TutorialOptions.OffersLessons)
        {
            CheckTutorialBetMultiplierStartCondition();
            CheckTutorialChefStartCondition();
            CheckTutorialCollectibleCardsStartCondition();
            CheckTutorialCollectibleSkinsStartCondition();
            CheckTutorialExtraShield();
            CheckTutorialEnergyIncrement();
        }
        if (isQueuedTutorialActive) return;
        LockStateController.Unlock(this);
        QueuedTutorialsEnded.Raise();
    }

    public void CheckTutorialBetMultiplierStartCondition()
    {
        Note($"isTutorialBetMultiplierCompleted {WasShown(BetKey)},  IsOnArena {FeatureUnlockController.IsOnArena()},"
            + $"PlayerLevel {PlayerLevel.Value},");
        StartOnce(IsBetDue, BetKey, Tutorials.BetMultiplier, "BetMultiplier");
    }

    public void CheckTutorialChefStartCondition() => StartOnce(IsChefDue, ChefKey, Tutorials.Chef, "ChefsUnlocked");

    public void CheckTutorialCollectibleCardsStartCondition() =>
        StartOnce(AreCardsDue, CardsKey, Tutorials.CollectibleCards, "CollectibleCards");

    public void CheckTutorialCollectibleSkinsStartCondition() =>
        StartOnce(AreSkinsDue, SkinsKey, Tutorials.CollectibleChefSkins, "CollectibleSkins");

    public void CheckTutorialExtraShield()
    {
        Note(nameof(CheckTutorialExtraShield));
        if (!isQueuedTutorialActive && IsShieldDue) PlayExtraShield();
    }

    public void CheckTutorialEnergyIncrement()
    {
        if (!isQueuedTutorialActive && IsEnergyDue) PlayExtraEnergy();
    }

    public void StartQueuedTutorialWithSteps(Tutorials tutorial) => Run(tutorial, StepsOf(tutorial));

    public void StartTutorialBetMultiplierStartConditionFromSettings() => StartQueuedTutorialWithSteps(Tutorials.BetMultiplier);

    public void StartTutorialChefFromSettings() => StartQueuedTutorialWithSteps(Tutorials.Chef);

    public void StartTutorialCollectibleCardsFromSettings() => StartQueuedTutorialWithSteps(Tutorials.CollectibleCards);

    public void StartTutorialCollectibleSkinsStartConditionFromSettings() => StartQueuedTutorialWithSteps(Tutorials.CollectibleChefSkins);

    [Hears("SpinPhaseEnd")]
    public void CheckTutorialBuildReminderStartCondition()
    {
        if (tutorialBuildReminderShownCountForSession > 0 || !TutorialOptions.OffersLessons || IsTutorialActive.Value) return;
        if (IsAutoSpinEnabled.Value || !(IsOnLevel(2) || IsOnLevel(3)) || SpinResultHolder.Value.ResultCode != "coin") return;
        if (!RestaurantViewLocator.ObjectHeld!.Buttons.HasCurrencyForCompletingMeta()) return;
        tutorialBuildReminderShownCountForSession++;
        StartRoutine(RemindAfterWin());
    }

    public void StartTutorialRememberBuild() => IDToInstantiatorDictionary.Get<PanelHandlerBuildReminder>().ShowPanel();

    /// <summary>Shows that the player can now have one more shield. The top bar remembers that it was shown.</summary>
    public void PlayExtraShield()
    {
        Note("Starting TutorialExtraShield");
        isQueuedTutorialActive = true;
        TopBarLocator.ObjectHeld!.PlayMaxShieldAnimation(TutorialQueuedEnd.Raise);
    }

    public void PlayExtraEnergy()
    {
        isQueuedTutorialActive = true;
        InfoBar.PlayExtraSpinAnimation(TutorialQueuedEnd.Raise);
        Game.Preferences.SetProtected(ExtraEnergyKey, true);
        Game.Preferences.Save();
    }

    protected override void Awake()
    {
        if (!TutorialOptions.ShouldResetMinorTutorialsDataFromPlayerPrefs) return;
        Game.Preferences.Set(SkinsKey, 0);
        Game.Preferences.Set(BetKey, 0);
        Game.Preferences.Save();
    }

    /// <summary>Reminds the player that he can finish his restaurant, after his present win and all popups have been shown.</summary>
    private IEnumerator<Wait> RemindAfterWin()
    {
        LockStateController.Lock(this, LockTypes.Popup);
        do yield return Wait.Frame;
        while (CoinWin.IsOn);
        LockStateController.Unlock(this);
        while (!IdleScreen.IsFree) yield return Wait.Frame;
        // Who has tapped a button meanwhile gets what that opens, and is reminded after his next win if he hasn't built by then.
        if (AwaitedTap.IsOn) tutorialBuildReminderShownCountForSession--;
        else StartTutorialRememberBuild();
    }

    protected override void Update()
    {
        if (isWaitingForCalm && IsCalm) BeginQueue();
    }

    private static void Note(string text) => Log.Write(text, TutorialController.LogFilter);

    private void BeginQueue()
    {
        (isWaitingForCalm, isCheckComing) = (false, true);
        LockStateController.Lock(this, LockTypes.Tutorial);
        TurnOffAutoSpin.Raise();
        ChangeScreenToMain.Raise();
        Invoke(CheckTutorialQueue, QueueDelay);
    }

    private bool IsOnLevel(int level) => PlayerLevel.Value == level && !FeatureUnlockController.IsOnArena();

    private bool WasShown(string key) => Game.Preferences.Get(key, 0) == 1;

    /// <summary>Starts a lesson if it is due and was never shown. Even if a restart interrupts it, it isn't shown again.</summary>
    private void StartOnce(bool isDue, string key, Tutorials tutorial, string name, [CallerMemberName] string check = "")
    {
        Note(check);
        if (isQueuedTutorialActive || !isDue) return;
        Note($"Starting Tutorial {name}");
        StartQueuedTutorialWithSteps(tutorial);
        Game.Preferences.Set(key, 1);
        Game.Preferences.Save();
    }

    private void Run(Tutorials tutorial, params TutorialStep[] steps)
    {
        if (IsTutorialActive.Value) return;
        isQueuedTutorialActive = true;
        Tutorial.StartTutorial(tutorial, steps, TutorialQueuedEnd.Raise);
    }
}

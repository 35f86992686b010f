/*
 * Drives the chef's animator from two timers and from game events. Update counts both timers down:
 * one starts a random pastime every 10 to 15 seconds, the other lets him doze after 13 seconds in
 * which nothing has refilled it. Event handlers set triggers such as "Happy", and those that go
 * through SetAnimationTriggerWithName also postpone the next pastime. UpdateCurrentChef redraws
 * him after server responses, and the two wild game handlers hide and restore him together with
 * his bubble.
 */
using Bistro.Engine;
using Bistro.Game.Framework;
using Bistro.Game.Slot;
using Bistro.Wire;

namespace Bistro.Game.World;

/// <summary>The current chef beside the slot machine. He keeps himself busy, falls asleep if nothing happens, and cheers at wins.</summary>
public sealed partial class ChefController : Component
{
    private const float RandomAnimationMinTime = 10, RandomAnimationMaxTime = 15, BoringAnimationMinTime = 13;

    /// <summary>How many seconds the chef waits until the coin sacks on the reels have stopped bouncing, before he catches coins.</summary>
    private const float CoinCatchDelay = 0.5f;

    public SpinResultHolder SpinResultHolder = null!;
    public IntArrayVariable SpinResultArray = null!;
    public GameEvent PlayHeistTransitionAnimation = null!, ChefClicked = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public BoolVariable IsAutoSpinEnabled = null!, IsSabotageSuccessful = null!, IsTutorialActive = null!;
    public LockStateController LockStateController = null!;
    public StateVariableHolder CurrentGameState = null!;
    public EnumVariable GameStateSabotage = null!, GameStateWild = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;

    /// <summary>
    /// The pastime timer starts at 0, so the first Update already plays a pastime, while the doze
    /// timer starts full.
    /// </summary>
    private float timer, boringAnimationTimer = BoringAnimationMinTime;

    protected override void Start()
    {
        // The events of the animations are names of sounds.
        SkeletonAnimatorCurrentChef.Happened += sound => AudioSourceHolder.PlaySFXVaried(Game.Assets.Get<AudioClip>(sound));
        // CurrentChefId and CurrentSkinId have starting values, so a chef can be shown before any
        // response has set them.
        UpdateCurrentChef();
    }

    protected override void Update()
    {
        if (timer <= 0)
        {
            TriggerRandomAnimation();
            RestartTimer();
        }
        else timer -= Game.Time.Delta;

        bool isBusy = IsAutoSpinEnabled.Value || IsTutorialActive.Value || LockStateController.IsAnyObjectIdLocking();
        // Refilled in each busy frame, so the full 13 seconds begin only when auto spin, tutorial
        // and locks are all over.
        if (isBusy) boringAnimationTimer = BoringAnimationMinTime;
        else if ((boringAnimationTimer -= Game.Time.Delta) <= 0)
        {
            ChefSkeletalAnimator.SetTrigger("Boring");
            boringAnimationTimer = BoringAnimationMinTime;
        }
    }

    public void TriggerRandomAnimation() =>
        ChefSkeletalAnimator.SetTrigger(ChefFigure.Pastimes[Game.Random.Next(ChefFigure.Pastimes.Length)]);

    /// <summary>Lets the chef cheer when the player comes back from a successful attack.</summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void CheckForSuccessfulSabotage()
    {
        // The state may already have moved on from the sabotage when the transition reports the
        // return, so the previous value counts too.
        bool isFromSabotage = CurrentGameState.Value == GameStateSabotage || CurrentGameState.PreviousValue == GameStateSabotage;
        if (isFromSabotage && IsSabotageSuccessful.Value) ChefSkeletalAnimator.SetTrigger("Happy");
    }

    /// <summary>
    /// Only the eagle's controller has a "Sabotage" state. The other chefs, and an eagle without a
    /// boost, cheer with "Happy2".
    /// </summary>
    [Hears("SpinResultSabotage.ResultEvent")]
    [Hears("SpinResultMegaSabotage.ResultEvent")]
    public void ObserveSpinResultSabotage() =>
        ChefSkeletalAnimator.SetTrigger(ChefSkinPlayer.IsCurrentChefEagleAndBoostActive ? "Sabotage" : "Happy2");

    [Hears("SpinResultHeist.ResultEvent")]
    public void ObserveSpinResultHeist()
    {
        ChefSkeletalAnimator.SetTrigger(ChefSkinPlayer.IsCurrentChefMonkeyAndBoostActive ? "Heist" : "Happy2");
        // The transition follows a second later, so the chef's own animation starts before it.
        Invoke(PlayHeistTransitionAnimation.Raise, 1);
    }

    /// <summary>Lets the chef cheer when the player has entered the game.</summary>
    [Hears("LoadingScreenHid")]
    public void Greet() => SetAnimationTriggerWithName("Happy");

    /// <summary>Lets the chef cheer at three equal symbols. Attacks and heists have their own cheer.</summary>
    [Hears("SpinResultsAllSame")]
    public void CheerAtWin()
    {
        // Both results have handlers that set their own trigger; a "Happy" from here would
        // interrupt that animation.
        if (SpinResultHolder.IsSpinResultHeist || SpinResultHolder.IsSpinResultSabotage) return;
        // The three symbols are equal, so the first stands for all: three sacks lead to
        // "CoinCatch" after half a second, three others to "Happy" at once.
        if (SpinResultArray.Value[0] == Symbol.Sack) Invoke(PlayCoinCatchAnimation, CoinCatchDelay);
        else SetAnimationTriggerWithName("Happy");
    }

    [Hears("PlayChefWildAnimation")]
    public void CheerAtWildGame() => SetAnimationTriggerWithName("Happy2");

    public void PlayCoinCatchAnimation() => SetAnimationTriggerWithName("CoinCatch");

    public void ResetAnimator() => ChefSkeletalAnimator.Rebind();

    /// <summary>Wakes the chef if he is dozing, because something happens.</summary>
    [Hears("SpinStartEvent")]
    [Hears("ResponseChefFeed")]
    public void CheckBoringState()
    {
        boringAnimationTimer = BoringAnimationMinTime;
        // "ExitBoring" leads out of the "Boring" state alone, so it is set only there. The doze
        // timer above is refilled in either case.
        if (ChefSkeletalAnimator.IsInState("Boring")) SetAnimationTriggerWithName("ExitBoring");
    }

    /// <summary>
    /// Restarting the timer keeps the next pastime at least 10 seconds away from this animation.
    /// </summary>
    public void SetAnimationTriggerWithName(string name)
    {
        ChefSkeletalAnimator.SetTrigger(name);
        RestartTimer();
    }

    public void OnChefClicked()
    {
        if (CurrentGameState.Value == GameStateWild) return;
        CheckBoringState();
        ChefClicked.Raise();
    }

    [Hears("ResponseInitialConfig")]
    [Hears("ResponseConfigChefs")]
    [Hears("ResponseSetChefId")]
    [Hears("ResponseSetChefSkin")]
    [Hears("ResponseChefFeed")]
    public void UpdateCurrentChef() => SkeletonAnimatorCurrentChef.Show(ChefSkinPlayer.CurrentChefId, ChefSkinPlayer.CurrentSkinId);

    /// <summary>
    /// The event name is put together from the enum member, here "GoingFromCoreToWildGameCovered",
    /// so renaming the member also changes which event is heard.
    /// </summary>
    [Hears(nameof(TransitionType.GoingFromCoreToWildGame) + "Covered")]
    public void ObserveSceneTransitionToDisplayWildGameAfterCoreClosed()
    {
        Figure.IsActive = false;
        HideHungryPanel();
    }

    [Hears(nameof(TransitionType.ReturningFromWildGameToCore) + "Covered")]
    public void ObserveSceneTransitionToReturnFromWildGameToCoreClosed()
    {
        Figure.IsActive = true;
        // Has an effect only if CurrentGameState has already left the wild game, because the check
        // returns early otherwise.
        CheckHungryPanel();
    }

    private void RestartTimer() => timer = new Between(RandomAnimationMinTime, RandomAnimationMaxTime).Pick(Game.Random);
}

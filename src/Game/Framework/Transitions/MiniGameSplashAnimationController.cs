using System.Numerics;
using Bistro.Engine;
using Bistro.Game.Localization;
using Bistro.Game.Slot;
using Bistro.Game.Ui;
using Bistro.Game.World;

namespace Bistro.Game.Framework;

public enum SplashType
{
    EagleGame, ShellGame, WildGame,
}

/// <summary>
/// The card that announces the eagle, shell or wild game and waits until the player starts or cancels it. It raises SplashShown,
/// SplashStart and SplashCancel with the game's name at the end: "SplashStartShellGame".
/// </summary>
public sealed partial class MiniGameSplashAnimationController : Component
{
    private const float ShowDelay = 0.5f, PopSeconds = 0.5f, StaySecondsAfterStart = 1;

    private static readonly TransitionType[] GamesAmongRewards =
        [TransitionType.GoingFromAnyPlaceToShellGame, TransitionType.GoingFromAnyPlaceToEagleGame];

    public LockStateController LockStateController = null!;
    public LocalizationManager LocalizationManager = null!;
    public CoreSpriteData CurrentCoreSpriteData = null!;
    public ChefSkinPlayer ChefSkinPlayer = null!;
    public ChefSkinConfig ChefSkinConfig = null!;
    public Transitions Transitions = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public BoolVariable IsWildActive = null!;

    /// <summary>The tier of the shell game that was won: 2 silver, 3 gold, 4 diamond, else bronze.</summary>
    public IntVariable ShellGameType = null!;
    public GameEvent MiniGameSplashDisplayed = null!, MinigameQueueCancellation = null!;
    public InGameNotification InGameNotification = null!;
    public AudioSourceHolder AudioSourceHolder = null!;
    public AudioClip MiniGameSplashSFX = null!;

    private SplashType currentSplashType;
    private bool isStartButtonClicked;
    private Sequence? motion;

    private bool IsGameOn => Array.Exists(GamesAmongRewards, way => Game.Scenes.Find(Transitions[way].Scene!) != null);

    [Hears("RequestEagleGameAsPendingReward")]
    public void ShowSplashEagleGame() => Prepare(SplashType.EagleGame);

    [Hears("RequestShellGameAsPendingReward")]
    public void ShowSplashShellGame() => Prepare(SplashType.ShellGame);

    [Hears("ShowSplashWildGame")]
    public void ObserveSpinResultWild()
    {
        if (!IsWildActive.Value) Prepare(SplashType.WildGame);
    }

    public void OnButtonClickedStart()
    {
        if (isStartButtonClicked) return;
        character.Play("Happy");
        Dismiss(StaySecondsAfterStart);
        Raise("SplashStart");
    }

    public void OnButtonClickedClose()
    {
        if (isStartButtonClicked) return;
        var cancelled = Event("SplashCancel");
        Dismiss(0).AppendCall(MinigameQueueCancellation.Raise).AppendCall(cancelled.Raise).AppendCall(SayThatItWaits);
    }

    /// <summary>Tells the player in a banner that the cancelled game waits for him until the next start.</summary>
    private void SayThatItWaits() => InGameNotification.Show(new(NotificationEnums.Notice)
    {
        Words = LocalizationManager.SplashPutOff(),
        Picture = currentSplashType == SplashType.EagleGame ? "Rewards_eagle_game" : "Rewards_shell_game",
    });

    private void Prepare(SplashType type)
    {
        // The card of the last game may still be on its way out.
        motion?.Kill();
        StopRoutines();
        Hide();
        currentSplashType = type;
        LockStateController.Lock(this, LockTypes.Animation, requestWaitingCircle: true);
        motion = NewSequence().Call(ShowDelay, ShowSplashScreen);
        Raise("SplashShown");
        MiniGameSplashDisplayed.Raise();
    }

    private void ShowSplashScreen()
    {
        // A start would be ignored while a curtain moves, and would lead nowhere from within such a game.
        if (TransitionStateMachine.Current != null || IsGameOn)
        {
            LockStateController.Unlock(this);
            // The card follows the curtain at once, and would cover a spin that begins in between.
            if (!IsGameOn) LockStateController.Lock(this, LockTypes.Animation);
            motion = NewSequence().Call(ShowDelay, ShowSplashScreen);
            return;
        }
        Dress();
        isStartButtonClicked = false;
        background.IsActive = true;
        closeButton.IsActive = currentSplashType != SplashType.WildGame;
        closeButton.Clicked = null;
        card.Scale = startButton.Scale = closeButton.Scale = Vector2.Zero;
        StartRoutine(PopUp());
    }

    private IEnumerator<Wait> PopUp()
    {
        while (!background.IsDrawn()) yield return Wait.Frame;
        LockStateController.Unlock(this);
        LockStateController.Lock(this, LockTypes.Animation);
        AudioSourceHolder.PlaySFX(MiniGameSplashSFX);
        background.DimTo(Darkness, PopSeconds / 2);
        motion = NewSequence().Insert(0, PopIn(card)).Insert(0, PopIn(startButton)).Insert(0, PopIn(closeButton))
            .AppendCall(() => closeButton.Clicked = OnButtonClickedClose);
    }

    private Sequence Dismiss(float cardDelay)
    {
        isStartButtonClicked = true;
        motion?.Kill();
        return motion = NewSequence().Insert(0, PopOut(startButton)).Insert(0, PopOut(closeButton))
            .Insert(cardDelay, PopOut(card)).Insert(cardDelay, background.DimTo(0, PopSeconds)).AppendCall(Hide);
    }

    private void Hide()
    {
        background.IsActive = false;
        LockStateController.Unlock(this);
    }

    private GameEvent Event(string name) => Game.Assets.Get<GameEvent>($"{name}{currentSplashType}");

    private void Raise(string name) => Event(name).Raise();

    private static Tween PopIn(SceneObject part) => part.ScaleTo(1, PopSeconds).Ease(Ease.OutBack);

    private static Tween PopOut(SceneObject part) => part.ScaleTo(0, PopSeconds).Ease(Ease.InBack);
}

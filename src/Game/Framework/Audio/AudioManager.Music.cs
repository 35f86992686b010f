using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>Chooses the background music for each screen and moment of the game.</summary>
public sealed partial class AudioManager
{
    /// <summary>
    /// The numbers of the kinds of music. CoreMeta is that of the slot machine. On the restaurant's page, it is replaced by Restaurant or
    /// Arena.
    /// </summary>
    private const int CoreMeta = 0, SabotageHeist = 1, Wild = 2, MiniGame = 3, Restaurant = 4, Arena = 5;

    /// <summary>
    /// When the player goes to the restaurant, the slot machine's music plays on for this many seconds. A shorter visit doesn't change it.
    /// </summary>
    private const float SecondsToSettle = 20;

    private const TransitionGroups MiniGames = TransitionGroups.PearlGame | TransitionGroups.EagleGame | TransitionGroups.DailySpin
        | TransitionGroups.TokenWheelGame | TransitionGroups.TreasureTomb | TransitionGroups.Trail | TransitionGroups.ShellGame
        | TransitionGroups.CoinSlot | TransitionGroups.FriendsWheel;

    private const int SlotTunes = 4;

    /// <summary>The files of the music, and what each is played for. The slot machine's own tunes must come first.</summary>
    private static readonly (string Address, int[] Indexes)[] BackgroundAssetReferences =
    [
        ("required/MusicSlotA.ogg", [CoreMeta]), ("required/MusicSlotB.ogg", [CoreMeta]), ("required/MusicSlotC.ogg", [CoreMeta]),
        ("required/MusicSlotD.ogg", [CoreMeta]), ("required/MusicRestaurant.ogg", [CoreMeta, Restaurant]),
        ("required/MusicRaid.ogg", [SabotageHeist]), ("required/MusicWild.ogg", [Wild]), ("required/MusicMiniGame.ogg", [MiniGame]),
        ("required/MusicArena.ogg", [Arena]),
    ];

    public ContentStore ContentStore = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public BoolVariable IsChestOpeningActive = null!;
    public IntVariable ScreenIndex = null!;
    public FeatureUnlockController FeatureUnlockController = null!;

    private readonly MusicPlayer music = new();
    private int lastPlayedBackgroundMusicIndex;

    private bool IsTransitionOfMiniGame => TransitionStateMachine.IsIn(MiniGames);

    private bool IsRaid => SpinResultHolder.IsSpinResultHeist || SpinResultHolder.IsSpinResultSabotage;

    [Hears("RequiredAddressablesDownloadCompleted")]
    public void ObserveRequiredAddressablesDownloadCompleted() => StartRoutine(LoadBackgrounds());

    [Hears("SpinPhaseEnd")]
    public void ObserveSpinPhaseEnd()
    {
        StopSFX_Spinning();
        if (IsRaid) PlayMusic_BackgroundSabotageHeist();
        else if (SpinResultHolder.IsSpinResultWild) PlayMusic_BackgroundWild();
    }

    /// <summary>Starts the music of a mini-game, the arena or a friend's restaurant when the player gets there.</summary>
    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        music.StopWaiting();
        if (IsTransitionOfMiniGame) PlayMusic_BackgroundMiniGame();
        else if (TransitionStateMachine.IsTransitionArena) PlayAndRemember(Arena, delay: 0);
        else if (TransitionStateMachine.IsTransitionVisiting) PlayAndRemember(Restaurant, delay: 0);
    }

    /// <summary>Starts the raid's music, even if no spin has led to the raid.</summary>
    [Hears("SetGameStateToHeist"), Hears("SetGameStateToSabotage")]
    public void ObserveRaid() => PlayMusic_BackgroundSabotageHeist();

    [Hears("SetGameStateToWild")]
    public void ObserveWildGame() => PlayMusic_BackgroundWild();

    /// <summary>Plays the music of the page that is now shown. In the restaurant it begins later, as a visit may be short.</summary>
    [Hears("ScreenStateChanged"), Hears("HideMetaUI")]
    public void FollowPage() => PlayMusicOfPage(delay: ScreenIndex.Value == (int)GamePage.Restaurant ? SecondsToSettle : 0);

    /// <summary>
    /// Plays the music of the page to which the player returns. Other listeners of this event choose the page, so the music begins after
    /// them.
    /// </summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide() => Game.Post(() => PlayMusic_BackgroundCoreMeta());

    /// <summary>Plays the chest's music when an opening begins, unless it has already ended because there was no chest.</summary>
    [Hears("ChestOpeningPhaseStart")]
    public void ObserveChestOpeningPhaseStart() => Game.Post(() =>
    {
        if (IsChestOpeningActive.Value) PlayMusic_BackgroundChest();
    });

    [Hears("ChestOpeningPhaseEnded")]
    public void ObserveChestOpeningPhaseEnded() => PlayMusic_BackgroundLast();

    public void PlayMusic_BackgroundCoreMeta(float delay = 0) => PlayAndRemember(CoreMeta, delay);
    public void PlayMusic_BackgroundSabotageHeist(float delay = 0) => PlayAndRemember(SabotageHeist, delay);
    public void PlayMusic_BackgroundWild(float delay = 0) => PlayAndRemember(Wild, delay);
    public void PlayMusic_BackgroundMiniGame(float delay = 0) => PlayAndRemember(MiniGame, delay);

    /// <summary>Plays the music of chests. PlayMusic_BackgroundLast brings back the music that played before.</summary>
    public void PlayMusic_BackgroundChest(float delay = 0) => PlayBackgroundMusic(MiniGame, delay);
    public void PlayMusic_BackgroundLast(float delay = 0) => PlayBackgroundMusic(lastPlayedBackgroundMusicIndex, delay);

    [Hears("RewardedAdDisplayed")]
    public void PauseBackgroundMusic()
    {
        if (IsMusicEnabled.Value) music.Pause();
    }

    [Hears("AcceptedRewardAd"), Hears("RewardedAdInterrupted")]
    public void ContinueBackgroundMusic()
    {
        if (IsMusicEnabled.Value) music.Resume();
    }

    private void PlayAndRemember(int index, float delay)
    {
        lastPlayedBackgroundMusicIndex = index;
        PlayBackgroundMusic(index, delay);
    }

    private void PlayBackgroundMusic(int index, float delay)
    {
        if (!IsMusicEnabled.Value) return;
        bool isInRestaurant = index == CoreMeta && ScreenIndex.Value == (int)GamePage.Restaurant;
        music.Play(!isInRestaurant ? index : FeatureUnlockController.IsOnArena() ? Arena : Restaurant, delay);
    }

    private void UpdateMusic()
    {
        music.Mute = !IsMusicEnabled.Value;
        if (IsMusicEnabled.Value && !music.IsPlaying) PlayMusic_BackgroundCoreMeta();
        // The player may have changed the page while the music was off.
        else PlayMusicOfPage(delay: 0);
    }

    private void PlayMusicOfPage(float delay)
    {
        if (lastPlayedBackgroundMusicIndex == CoreMeta && !IsChestOpeningActive.Value && music.IsPlaying) PlayMusic_BackgroundLast(delay);
    }

    /// <summary>Loads all background music. The slot machine's own tunes are shuffled, so that any of them may come first.</summary>
    private IEnumerator<Wait> LoadBackgrounds()
    {
        var references = BackgroundAssetReferences.ToArray();
        Game.Random.Shuffle(references.AsSpan(0, SlotTunes));
        foreach (var (address, indexes) in references)
        {
            var download = ContentStore.Download(address);
            while (!download.IsDone) yield return Wait.Frame;
            if (ContentStore.Find(address) is not "" and var path) music.Add(AudioClip.FromFile(path), indexes);
        }
        UpdateSoundOnStart();
    }
}

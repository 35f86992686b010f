using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>Which music plays when.</summary>
public sealed partial class AudioManager
{
    /// <summary>CoreMeta is the music of the pages. The restaurant keeps to its own, which the slot machine plays, too.</summary>
    private const int CoreMeta = 0, SabotageHeist = 1, Wild = 2, MiniGame = 3, Restaurant = 4, Arena = 5;

    /// <summary>Who only builds a few stars and goes back to the slot machine keeps its music.</summary>
    private const float SecondsToSettle = 20;

    private const TransitionGroups MiniGames = TransitionGroups.PearlGame | TransitionGroups.EagleGame | TransitionGroups.DailySpin
        | TransitionGroups.TokenWheelGame | TransitionGroups.TreasureTomb | TransitionGroups.Trail | TransitionGroups.ShellGame
        | TransitionGroups.CoinSlot | TransitionGroups.FriendsWheel;

    private const int SlotTunes = 4;

    /// <summary>The slot machine's own tunes come first.</summary>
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

    /// <summary>Who leaves a page, as for the map after a feast, doesn't take with him what was to begin there.</summary>
    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        music.StopWaiting();
        if (IsTransitionOfMiniGame) PlayMusic_BackgroundMiniGame();
        else if (TransitionStateMachine.IsTransitionArena) PlayAndRemember(Arena, delay: 0);
        else if (TransitionStateMachine.IsTransitionVisiting) PlayAndRemember(Restaurant, delay: 0);
    }

    /// <summary>The first of all raids and wild games follow no spin's outcome.</summary>
    [Hears("SetGameStateToHeist"), Hears("SetGameStateToSabotage")]
    public void ObserveRaid() => PlayMusic_BackgroundSabotageHeist();

    [Hears("SetGameStateToWild")]
    public void ObserveWildGame() => PlayMusic_BackgroundWild();

    /// <summary>A finished restaurant has its fanfare first.</summary>
    [Hears("ScreenStateChanged"), Hears("HideMetaUI")]
    public void FollowPage() => PlayMusicOfPage(delay: ScreenIndex.Value == (int)GamePage.Restaurant ? SecondsToSettle : 0);

    /// <summary>A raid takes place on the restaurant's page. Where it leads back to is known when all have heard this.</summary>
    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide() => Game.Post(() => PlayMusic_BackgroundCoreMeta());

    /// <summary>An opening that finds no chest ends at once, and must not make the music begin again.</summary>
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

    /// <summary>A chest interrupts the music of the screen; PlayMusic_BackgroundLast brings that back.</summary>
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
        // The page may have been turned in silence.
        else PlayMusicOfPage(delay: 0);
    }

    private void PlayMusicOfPage(float delay)
    {
        if (lastPlayedBackgroundMusicIndex == CoreMeta && !IsChestOpeningActive.Value && music.IsPlaying) PlayMusic_BackgroundLast(delay);
    }

    /// <summary>Any of the slot machine's own tunes may be the first.</summary>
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

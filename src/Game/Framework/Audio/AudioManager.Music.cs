using Bistro.Engine;
using Bistro.Game.Slot;

namespace Bistro.Game.Framework;

/// <summary>Which music plays when.</summary>
public sealed partial class AudioManager
{
    private const int CoreMeta = 0, SabotageHeist = 1, Wild = 2, MiniGame = 3;

    private const TransitionGroups MiniGames = TransitionGroups.PearlGame | TransitionGroups.EagleGame | TransitionGroups.DailySpin
        | TransitionGroups.ZuvoWheelGame | TransitionGroups.EgyptianTreasure | TransitionGroups.VizivUriz | TransitionGroups.ShellGame
        | TransitionGroups.CoinSlot | TransitionGroups.CollectWithFriends;

    /// <summary>The first two are variants of the same music: each run plays one of them.</summary>
    private static readonly string[] BackgroundAssetReferences =
    [
        "required/MusicSlotA.ogg", "required/MusicSlotB.ogg", "required/MusicRaid.ogg", "required/MusicWild.ogg",
        "required/MusicMiniGame.ogg",
    ];

    public ContentStore ContentStore = null!;
    public TransitionStateMachine TransitionStateMachine = null!;
    public SpinResultHolder SpinResultHolder = null!;
    public BoolVariable IsChestOpeningActive = null!;

    /// <summary>Music that couldn't be loaded leaves a gap, which is silent.</summary>
    private readonly List<AudioClip?> backgrounds = [];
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

    [Hears("SceneTransitionToDisplaySide")]
    public void ObserveSceneTransitionToDisplaySide()
    {
        if (IsTransitionOfMiniGame) PlayMusic_BackgroundMiniGame();
    }

    [Hears("SceneTransitionReturnFromSide")]
    public void ObserveSceneTransitionReturnFromSide()
    {
        if (IsTransitionOfMiniGame || IsRaid || SpinResultHolder.IsSpinResultWild) PlayMusic_BackgroundCoreMeta();
    }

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
        if (IsMusicEnabled.Value) sourceBackgroundLoop.Pause();
    }

    [Hears("AcceptedRewardAd"), Hears("RewardedAdInterrupted")]
    public void ContinueBackgroundMusic()
    {
        if (IsMusicEnabled.Value) sourceBackgroundLoop.Resume();
    }

    private void PlayAndRemember(int index, float delay)
    {
        lastPlayedBackgroundMusicIndex = index;
        PlayBackgroundMusic(index, delay);
    }

    private void PlayBackgroundMusic(int index, float delay)
    {
        if (!IsMusicEnabled.Value || index >= backgrounds.Count) return;
        var clip = backgrounds[index];
        if (sourceBackgroundLoop.Clip == clip && sourceBackgroundLoop.IsPlaying) return;
        sourceBackgroundLoop.Clip = clip;
        sourceBackgroundLoop.Play(delay);
    }

    private void UpdateMusic()
    {
        sourceBackgroundLoop.Mute = !IsMusicEnabled.Value;
        if (IsMusicEnabled.Value && !sourceBackgroundLoop.IsPlaying) PlayMusic_BackgroundCoreMeta();
    }

    private IEnumerator<Wait> LoadBackgrounds()
    {
        backgrounds.Clear();
        int skipped = Game.Random.NextDouble() <= 0.5 ? 1 : 0;
        for (int i = 0; i < BackgroundAssetReferences.Length; i++)
        {
            if (i == skipped) continue;
            var download = ContentStore.Download(BackgroundAssetReferences[i]);
            while (!download.IsDone) yield return Wait.Frame;
            string path = ContentStore.Find(BackgroundAssetReferences[i]);
            backgrounds.Add(path == "" ? null : AudioClip.FromFile(path));
        }
        UpdateSoundOnStart();
    }
}

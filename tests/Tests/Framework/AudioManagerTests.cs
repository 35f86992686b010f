/*
 * Checks which music and effects sound as the game moves between pages, spins, chests and raids.
 * The constructor shows an AudioManager in a ClientGame, lets 0.2 seconds pass and takes the music
 * player, the spin loop and the pool of effect sources from it. The tests then set shared
 * variables such as ScreenIndex, raise named events and let game time run with Advance. A variable
 * has to be set before the event or the time step that makes the manager look at it. The tests
 * about music first raise RequiredAddressablesDownloadCompleted, after which the first tune plays.
 */
using Bistro.Engine;
using Bistro.Game.Framework;

namespace Bistro.Tests.Framework;

public sealed class AudioManagerTests : IDisposable
{
    private readonly ClientGame game = new();
    private readonly AudioManager manager = new();
    private readonly AudioSourceHolder holder;
    private readonly MusicPlayer music;
    /// <summary>
    /// Sits on the manager's own object, not in the holder's list, so it is checked by itself and
    /// not through Playing.
    /// </summary>
    private readonly AudioSource spinLoop;

    public AudioManagerTests()
    {
        game.Show(manager.Object);
        game.Advance(0.2);
        holder = manager.AudioSourceHolder;
        (music, spinLoop) = (manager.Object.Get<MusicPlayer>()!, manager.Object.Get<AudioSource>()!);
    }

    /// <summary>
    /// Evaluated anew at each use, so it gives the state at that moment. A clip that sounds from
    /// two sources is named twice, which the tests that count rely on.
    /// </summary>
    private IEnumerable<string> Playing => holder.List.Where(source => source.IsPlaying).Select(source => source.Clip!.Name);

    public void Dispose() => game.Dispose();

    [Fact]
    public void MusicFollowsTheScreenAndTheSpinsOutcome()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        var slot = music.Clip!;
        Assert.True(music.IsPlaying);

        manager.SpinResultHolder.Value = manager.SpinResultHolder.SpinResultWild;
        game.Raise("SpinStartEvent");
        Assert.True(spinLoop.IsPlaying);
        game.Raise("SpinPhaseEnd");
        Assert.False(spinLoop.IsPlaying);
        // The spin has ended, but its wild result keeps another tune playing until the return from
        // that screen.
        Assert.True(music.IsPlaying && music.Clip != slot);
        Return();
        Assert.Same(slot, music.Clip);

        manager.SpinResultHolder.Value = manager.SpinResultHolder.SpinResultNone;
        var all = game.Asset<Transitions>().All;
        // Takes the transitions that have a way back. Those of the wild group are left out, as the
        // wild result was tried above.
        foreach (var there in all.Where(there => there.WayBack != null && !there.Groups.HasFlag(TransitionGroups.Wild)))
        {
            // The index has to name the transition before the event is raised, on the way there as
            // well as on the way back.
            manager.TransitionStateMachine.TransitionTypeIndex = there.Type;
            game.Raise("SceneTransitionToDisplaySide");
            Assert.NotSame(slot, music.Clip);
            manager.TransitionStateMachine.TransitionTypeIndex = there.WayBack!.Type;
            Return();
            Assert.Same(slot, music.Clip);
        }

        // Goes back by way of the restaurant's page, where some of these screens were opened.
        void Return()
        {
            manager.ScreenIndex.Value = (int)GamePage.Restaurant;
            game.Raise("SceneTransitionReturnFromSide");
            // The page becomes the slot machine's only after the event, and the tune is checked
            // after a further 0.1 seconds. What counts is therefore the page on which the player
            // ends up, not the restaurant's that was passed.
            manager.ScreenIndex.Value = (int)GamePage.Slot;
            game.Advance(0.1);
        }
    }

    /// <summary>
    /// Plays the slot machine's music, goes to a mini-game and comes back. The same tune must go on where it was left, since music that
    /// begins anew again and again is tiring. Only if it had nearly ended, another one begins.
    /// </summary>
    [Fact]
    public void ATuneGoesOnWhereItWasLeftUnlessItHasNearlyEnded()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(20.2);
        var first = music.Clip!;
        // Asks for the music that is already playing, which must not disturb the place kept for
        // the tune.
        manager.PlayMusic_BackgroundCoreMeta();
        manager.PlayMusic_BackgroundMiniGame();
        game.Advance(30);
        Assert.NotSame(first, music.Clip);
        manager.PlayMusic_BackgroundCoreMeta();
        Assert.Same(first, music.Clip);
        // The tune has played for about 20 seconds before the mini-game, so this brings it to some
        // 2 seconds before its end. Had it begun anew on the return, it would still have over 20
        // seconds left, and the last check would fail.
        game.Advance(first.Seconds - 22);
        Assert.Same(first, music.Clip);

        manager.PlayMusic_BackgroundMiniGame();
        manager.PlayMusic_BackgroundCoreMeta();
        Assert.NotSame(first, music.Clip);
    }

    /// <summary>
    /// Listens to the slot machine's tunes until the first one comes again. Together they must be so long that none is heard twelve times
    /// in an hour, of which about 40 minutes are filled with this music.
    /// </summary>
    [Fact]
    public void TheSlotMachinesTunesTakeTurnsSoThatNoneComesTwelveTimesAnHour()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        List<AudioClip> heard = [];
        // Each step waits for exactly the length of the current clip, so that the next one has
        // taken over. The loop ends at the first clip that is already in the list.
        for (var clip = music.Clip!; !heard.Contains(clip); clip = music.Clip!)
        {
            heard.Add(clip);
            game.Advance(clip.Seconds);
        }
        // Twelve rounds have to last longer than 40 minutes, so one round of the tunes must take
        // more than 200 seconds.
        Assert.True(heard.Sum(clip => clip.Seconds) * 12 > 40 * 60);

        manager.ScreenIndex.Value = (int)GamePage.Restaurant;
        game.Raise("ScreenStateChanged");
        game.Advance(21);
        var restaurants = music.Clip!;
        // The unfinished restaurant has no tune of its own here: what plays after 21 seconds is
        // one of the slot machine's, and it goes on when the page turns back.
        Assert.Contains(restaurants, heard);
        manager.ScreenIndex.Value = (int)GamePage.Slot;
        game.Raise("ScreenStateChanged");
        Assert.True(music.IsPlaying && music.Clip == restaurants);
    }

    [Fact]
    public void AFinishedRestaurantsMusicDoesNotBeginOnTheMap()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        var slot = music.Clip;
        manager.ScreenIndex.Value = (int)GamePage.Restaurant;
        game.Raise("HideMetaUI");
        game.Advance(15);
        // Leaves the page 15 seconds after the restaurant was finished. With the next 15 seconds
        // this makes 30, more than the 21 after which the music has changed in the test below, so
        // the change must be held back until the return.
        game.Raise("SceneTransitionToDisplaySide");
        game.Advance(15);
        Assert.Same(slot, music.Clip);
        game.Raise("SceneTransitionReturnFromSide");
        game.Advance(0.1);
        Assert.NotSame(slot, music.Clip);
    }

    [Fact]
    public void EachPageAndTheFirstRaidHaveTheirMusic()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        var heard = new List<AudioClip> { music.Clip! };
        // A visit of 15 seconds is too short to change the tune.
        TurnTo(GamePage.Restaurant, seconds: 15);
        TurnTo(GamePage.Slot, seconds: 1);
        Assert.Same(heard[0], music.Clip);

        TurnTo(GamePage.Restaurant, seconds: 10);
        // The restaurant is finished. Its fanfare is heard before the music changes.
        game.Raise("HideMetaUI");
        // The page has been open for 10 seconds already, so 25 have passed here without a change.
        // The wait thus counts from HideMetaUI, and 6 seconds later, at 21, the new music is
        // there.
        game.Advance(15);
        Assert.Same(heard[0], music.Clip);
        game.Advance(6);
        heard.Add(music.Clip!);
        var unlocks = manager.FeatureUnlockController;
        // Only the arena's status differs from the visit before, and this alone must bring another
        // tune.
        unlocks.CurrentArenaStatus.Value = unlocks.ArenaStatusOnCurrentArena;
        TurnTo(GamePage.Restaurant, seconds: 21);
        heard.Add(music.Clip!);
        game.Raise("SetGameStateToHeist");
        game.Raise("ScreenStateChanged");
        heard.Add(music.Clip!);
        game.Raise("SetGameStateToWild");
        heard.Add(music.Clip!);
        // Holds only if no clip occurs twice, so the five situations must have five different
        // tunes.
        Assert.Equal(heard, heard.Distinct());

        void TurnTo(GamePage page, double seconds)
        {
            manager.ScreenIndex.Value = (int)page;
            game.Raise("ScreenStateChanged");
            game.Advance(seconds);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AChestHasItsOwnMusicWhileItIsOpened(bool hasChest)
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        var slot = music.Clip;

        game.Raise("ChestOpeningPhaseStart");
        // Set after the event but before time passes, so the manager must look at it later than in
        // the event itself. Without a chest the tune stays the same.
        manager.IsChestOpeningActive.Value = hasChest;
        game.Advance(0.1);
        Assert.Equal(hasChest, music.Clip != slot);

        game.Raise("ChestOpeningPhaseEnded");
        Assert.True(music.IsPlaying && music.Clip == slot);
    }

    [Fact]
    public void TheSwitchesSilenceMusicAndEffectsAndBringThemBack()
    {
        // Written when the manager is already shown, so the switches must still take effect after
        // that.
        game.Host.Preferences.Set("IsMusicEnabled", false);
        game.Host.Preferences.Set("IsAudioEnabled", false);
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        Assert.True(music is { IsPlaying: false, Mute: true });
        Assert.True(game.Host.Mixer.IsOff);
        // The holder starts nothing while effects are off. The call through the manager below is
        // checked only for leaving the sources mute.
        holder.PlaySFX(manager.SFX_SlotStop);
        holder.PlaySFXContinuously(manager.SFX_SlotStop);
        Assert.Empty(Playing);
        manager.PlaySFX(manager.SFX_SlotStop);
        Assert.All(holder.List, source => Assert.True(source.Mute));

        // The values alone are not enough for this check: RefreshAudioSettings follows, and then
        // the music plays and the sources are heard without any time passing.
        manager.IsMusicEnabled.Value = manager.IsAudioEnabled.Value = true;
        game.Raise("RefreshAudioSettings");
        Assert.True(music is { IsPlaying: true, Mute: false });
        Assert.False(game.Host.Mixer.IsOff);
        Assert.All(holder.List, source => Assert.False(source.Mute));
    }

    [Fact]
    public void MusicThatIsSwitchedOnAgainIsThatOfThePage()
    {
        game.Raise("RequiredAddressablesDownloadCompleted");
        game.Advance(0.2);
        var slot = music.Clip;
        SwitchMusic(false);
        manager.ScreenIndex.Value = (int)GamePage.Restaurant;
        game.Raise("ScreenStateChanged");
        SwitchMusic(true);
        // The restaurant's music is there at once, without the wait that a change of page needs
        // while music is on.
        Assert.True(music.IsPlaying && music.Clip != slot);

        void SwitchMusic(bool isOn)
        {
            manager.IsMusicEnabled.Value = isOn;
            game.Raise("RefreshAudioSettings");
        }
    }

    [Fact]
    public void EffectsShareThePoolAndLoopsAreReservedOnce()
    {
        holder.PlaySFXContinuously(manager.SFX_Spinning);
        // A second request for a loop that is already playing takes no further source.
        holder.PlaySFXContinuously(manager.SFX_Spinning);
        Assert.Equal(["SFX_Spinning"], Playing);
        // The delays run from 1 to 1.39 seconds. A source that is still waiting counts as playing,
        // so the whole pool is taken right after the loop.
        for (int i = 0; i < 40; i++) holder.PlaySFX(manager.SFX_SlotStop, delay: 1 + i / 100f);
        Assert.Equal(holder.List.Count, Playing.Count());
        // Long enough for the last delay and the short effect, after which only the reserved loop
        // is left.
        game.Advance(2);
        Assert.Equal(["SFX_Spinning"], Playing);
        holder.StopSFXContinuous(manager.SFX_Spinning);
        Assert.Empty(Playing);
        holder.PlaySFXContinuously(manager.SFX_Spinning);
        Assert.Equal(["SFX_Spinning"], Playing);
    }

    /// <summary>
    /// Without overlap the same sound needs about an eighth of a second between two starts: 0.124
    /// seconds are too few, 0.126 enough. With overlap any later frame will do, but two requests in
    /// the same frame still give one sound.
    /// </summary>
    [Theory]
    [InlineData(0.124, false, 1)]
    [InlineData(0.126, false, 2)]
    [InlineData(0.01, true, 2)]
    [InlineData(0, true, 1)]
    public void SoundsThatComeInCrowdsKeepTheirDistance(double gap, bool canOverlap, int heard)
    {
        manager.PlaySFXEvent.Fire(manager.SFX_SlotStop, canOverlap);
        // The gap is split into two frames, so the distance has to add up over frames. At zero no
        // frame passes at all.
        if (gap > 0) game.Host.Frame(gap / 2);
        if (gap > 0) game.Host.Frame(gap / 2);
        manager.PlaySFXEvent.Fire(manager.SFX_SlotStop, canOverlap);
        Assert.Equal(heard, Playing.Count());
    }

    [Fact]
    public void ButtonsCanBeHeardBeforeTheMainSceneAndOnceWithIt()
    {
        using var start = new TestGame();
        start.Show(new AudioManagerInit().Object);
        start.Advance(0.1);
        var clip = start.Asset<AudioClip>("ButtonClick");
        var sources = start.Asset<AudioSourceHolder>();
        start.Asset<PlaySFXEvent>().Fire(clip);
        // One source plays the click. The other is kept for the sound of the popup that a button may open.
        Assert.Equal([true, false], sources.List.Select(source => source.IsPlaying));

        start.Show(new AudioManager().Object);
        // Gives the first click time to end, so that only the second can be counted.
        start.Advance(1);
        start.Asset<PlaySFXEvent>().Fire(clip);
        // Searches the persistent objects of both managers, since a click answered by each of them
        // would be heard twice.
        Assert.Single(start.Host.Scenes.Persistent.Children.SelectMany(child => child.GetAll<AudioSource>()), source => source.IsPlaying);
    }
}

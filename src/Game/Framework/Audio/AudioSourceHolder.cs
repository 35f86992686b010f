using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The pool of sources on which all parts of the game play their effects.</summary>
public sealed class AudioSourceHolder : Asset
{
    public BoolVariable IsAudioEnabled = null!;

    private readonly List<AudioSource> sources = [];

    /// <summary>The sources that play a looping effect, by the name of the effect's clip.</summary>
    private readonly Dictionary<string, AudioSource> dedicatedSources = [];

    /// <summary>When each clip was last started, in seconds of the game's time.</summary>
    private readonly Dictionary<AudioClip, double> beginnings = [];

    public IReadOnlyList<AudioSource> List => sources;

    /// <summary>Replaces all sources by those of a new audio manager. The old sources are gone with their scene.</summary>
    public void SetSources(IEnumerable<AudioSource> newSources)
    {
        dedicatedSources.Clear();
        sources.Clear();
        sources.AddRange(newSources);
    }

    /// <summary>A source that plays nothing, or null if all are busy.</summary>
    public AudioSource? GetFreeAudioSource() => sources.Find(static source => !source.IsPlaying);

    /// <summary>Plays the clip once, after a delay in seconds. A pitch of 2 is an octave higher.</summary>
    public void PlaySFX(AudioClip clip, float delay = 0, float pitch = 1)
    {
        if (IsAudioEnabled.Value) Play(clip, delay, isLooping: false, pitch);
    }

    /// <summary>Plays the clip again and again until StopSFXContinuous is called.</summary>
    public void PlaySFXContinuously(AudioClip clip, float delay = 0)
    {
        if (!IsAudioEnabled.Value || dedicatedSources.ContainsKey(clip.Name)) return;
        if (Play(clip, delay, isLooping: true) is not { } source) return;
        dedicatedSources.Add(clip.Name, source);
        Log.Write($"Playing clip SO: {clip.Name}", "Audio");
    }

    public void StopSFXContinuous(AudioClip clip)
    {
        if (!dedicatedSources.Remove(clip.Name, out var source)) return;
        source.Stop();
        source.Loop = false;
    }

    /// <summary>
    /// Plays the clip a little higher or lower each time, so that frequent noises don't get boring. Don't use this for melodies.
    /// </summary>
    public void PlaySFXVaried(AudioClip clip) => PlaySFX(clip, pitch: Vary(1));

    public static float Vary(float pitch) => pitch * (0.98f + 0.04f * Random.Shared.NextSingle());

    /// <summary>Plays the clip and returns its source. Null if all sources are busy, or the same clip begins at the same moment.</summary>
    internal AudioSource? Play(AudioClip clip, float delay, bool isLooping, float pitch = 1)
    {
        double beginning = Game.Time.Now + delay;
        if (!isLooping && beginnings.GetValueOrDefault(clip, -1) == beginning) return null;
        beginnings[clip] = beginning;
        var source = GetFreeAudioSource();
        if (source == null) return null;
        source.Clip = clip;
        source.Loop = isLooping;
        source.Pitch = pitch;
        source.Play(delay);
        return source;
    }
}

using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>The pool of sources on which all parts of the game play their effects.</summary>
public sealed class AudioSourceHolder : Asset
{
    public BoolVariable IsAudioEnabled = null!;

    private readonly List<AudioSource> sources = [];

    /// <summary>Sources that play a looping effect, by the effect's name.</summary>
    private readonly Dictionary<string, AudioSource> dedicatedSources = [];

    /// <summary>When each effect was last begun.</summary>
    private readonly Dictionary<AudioClip, double> beginnings = [];

    public IReadOnlyList<AudioSource> List => sources;

    /// <summary>Takes the sources of a new audio manager. Those of the one before are gone with their scene.</summary>
    public void SetSources(IEnumerable<AudioSource> newSources)
    {
        dedicatedSources.Clear();
        sources.Clear();
        sources.AddRange(newSources);
    }

    /// <summary>Null when all are busy: then the effect isn't played.</summary>
    public AudioSource? GetFreeAudioSource() => sources.Find(static source => !source.IsPlaying);

    /// <summary>A pitch of 2 is an octave up.</summary>
    public void PlaySFX(AudioClip clip, float delay = 0, float pitch = 1)
    {
        if (IsAudioEnabled.Value) Play(clip, delay, isLooping: false, pitch);
    }

    /// <summary>Plays the clip again and again until StopSFXContinuous.</summary>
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

    /// <summary>For noises that are heard again and again: never quite the same. A melody would be out of tune with the music.</summary>
    public void PlaySFXVaried(AudioClip clip) => PlaySFX(clip, pitch: Vary(1));

    public static float Vary(float pitch) => pitch * (0.98f + 0.04f * Random.Shared.NextSingle());

    /// <summary>Equal sounds that would begin together are only louder, so the second isn't played.</summary>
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

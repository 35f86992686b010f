using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// Plays the music of one place at a time, and fades from one to the next. A tune goes on where it was left.
/// The tunes of one place take turns.
/// </summary>
public sealed class MusicPlayer : Component
{
    private const float FadeSeconds = 0.5f;

    /// <summary>The tune whose turn it is stands first.</summary>
    private readonly Dictionary<int, List<AudioSource>> places = [];
    private List<AudioSource> tunes = [];
    private AudioSource? current;
    private Routine? delayed;

    public AudioClip? Clip => current?.Clip;
    public bool IsPlaying => current is { IsPlaying: true };

    public bool Mute
    {
        get;
        set
        {
            field = value;
            foreach (var source in places.Values.SelectMany(static tunes => tunes)) source.Mute = value;
        }
    }

    public void Add(int place, AudioClip clip)
    {
        var source = new AudioSource { Clip = clip, Loop = true, FadeSeconds = FadeSeconds, Mute = Mute };
        Object.Components.Add(source);
        if (!places.TryAdd(place, [source])) places[place].Add(source);
    }

    /// <summary>Music that plays already isn't disturbed, and a place without music is silent.</summary>
    public void Play(int place, float delay = 0)
    {
        delayed?.Stop();
        if (delay > 0) delayed = Invoke(() => Play(place), delay);
        else FadeTo(places.GetValueOrDefault(place, []));
    }

    public void Pause() => current?.Pause();

    public void Resume() => current?.Resume();

    protected override void Update()
    {
        if (tunes.Count < 2 || !IsPlaying || current!.SecondsLeft > FadeSeconds) return;
        tunes.RemoveAt(0);
        tunes.Add(current);
        FadeTo(tunes);
    }

    private void FadeTo(List<AudioSource> next)
    {
        tunes = next;
        var source = next.Count > 0 ? next[0] : null;
        if (source == current && IsPlaying) return;
        current?.Pause();
        current = source;
        if (source is { IsPaused: true }) source.Resume();
        else source?.Play();
    }
}

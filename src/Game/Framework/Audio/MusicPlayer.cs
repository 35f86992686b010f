using Bistro.Engine;

namespace Bistro.Game.Framework;

/// <summary>
/// Plays the music of one place at a time, and fades from one place's music to the next. A tune goes on where it was interrupted. If a
/// place has several tunes, they take turns. A tune that two places share plays on when the player goes from one to the other.
/// </summary>
public sealed class MusicPlayer : Component
{
    private const float FadeSeconds = 0.5f;

    /// <summary>A tune that was interrupted with fewer seconds left than this isn't resumed: the next one begins.</summary>
    private const float ShortestRest = 10;

    /// <summary>The tunes of each place in the game, such as the restaurant. The tune that plays next stands first.</summary>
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

    public void Add(AudioClip clip, params ReadOnlySpan<int> places)
    {
        var source = new AudioSource { Clip = clip, Loop = true, FadeSeconds = FadeSeconds, Mute = Mute };
        Object.Components.Add(source);
        foreach (int place in places)
            if (!this.places.TryAdd(place, [source])) this.places[place].Add(source);
    }

    /// <summary>Starts the place's music after a delay in seconds, if it doesn't play already. A place without music is silent.</summary>
    public void Play(int place, float delay = 0)
    {
        StopWaiting();
        if (delay > 0) delayed = Invoke(() => Play(place), delay);
        else FadeTo(places.GetValueOrDefault(place, []));
    }

    /// <summary>Cancels music that was to begin after a delay.</summary>
    public void StopWaiting() => delayed?.Stop();

    public void Pause() => current?.Pause();

    public void Resume() => current?.Resume();

    protected override void Update()
    {
        if (tunes.Count < 2 || !IsPlaying || current!.SecondsLeft > FadeSeconds) return;
        EndTurn(tunes);
        FadeTo(tunes);
    }

    private void FadeTo(List<AudioSource> next)
    {
        tunes = next;
        if (IsPlaying && next.Remove(current!))
        {
            next.Insert(0, current!);
            return;
        }
        if (IsPlaying) current!.Pause();
        while (next.Count > 1 && next[0] is { IsPaused: true, SecondsLeft: < ShortestRest }) EndTurn(next);
        current = next.Count > 0 ? next[0] : null;
        if (current is { IsPaused: true }) current.Resume();
        else current?.Play();
    }

    /// <summary>Moves the first tune of a place to the end of its list and rewinds it.</summary>
    private static void EndTurn(List<AudioSource> tunes)
    {
        var tune = tunes[0];
        tune.Stop();
        tunes.RemoveAt(0);
        tunes.Add(tune);
    }
}

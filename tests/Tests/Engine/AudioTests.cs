using Bistro.Engine;

namespace Bistro.Tests.Engine;

public sealed class AudioTests : IDisposable
{
    private readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void WithoutADeviceSoundsTakeTheirTime()
    {
        var source = NewSource("SFX_SlotStop");
        Assert.InRange(source.Clip!.Seconds, 0.6f, 0.7f);

        source.Play(delaySeconds: 0.5f);
        game.Advance(1);
        Assert.True(source.IsPlaying);
        source.Pause();
        game.Advance(1);
        Assert.False(source.IsPlaying);
        source.Resume();
        Assert.True(source.IsPlaying);
        game.Advance(0.2);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        game.Advance(5);
        Assert.True(source.IsPlaying);
        source.Object.IsActive = false;
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void AMissingSoundIsSilent()
    {
        var source = NewSource("NobodyMadeThis");
        source.Loop = true;
        source.Play();
        Assert.Equal(0, Loudest());
        game.Advance(0.1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void TheMixFollowsTheSourcesAndNeverClips()
    {
        var source = NewSource("SFX_Spinning");
        source.Loop = true;
        source.Play();
        Assert.True(SpinWait.SpinUntil(() => Loudest() > 0, TimeSpan.FromMinutes(1)));
        float loud = Loudest();

        source.Volume = 0.5f;
        Mix();
        Assert.InRange(Loudest(), loud * 0.3f, loud * 0.7f);
        source.Mute = true;
        Mix();
        Assert.Equal(0, Loudest());
        source.Mute = false;
        source.Volume = 1;
        var crowd = Enumerable.Range(0, 30).Select(_ => NewSource("SFX_Spinning")).ToList();
        crowd.ForEach(other => other.Play());
        Assert.InRange(Loudest(), 0.9f, 1);

        source.Stop();
        crowd.ForEach(other => other.Stop());
        Mix();
        Assert.Equal(0, Loudest());
    }

    private AudioSource NewSource(string clip)
    {
        var source = new AudioSource { Clip = game.Asset<AudioClip>(clip) };
        game.Show(source.Object);
        return source;
    }

    /// <summary>A quarter of a second, as a device would ask for it.</summary>
    private float[] Mix()
    {
        game.Host.Mixer.HasDevice = true;
        float[] mix = new float[Mixer.SampleRate / 2];
        game.Host.Mixer.Mix(mix);
        game.Host.Mixer.HasDevice = false;
        return mix;
    }

    private float Loudest() => Mix().Max(Math.Abs);
}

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
    public void MusicThatBreaksOffEnds()
    {
        string path = Path.Combine(game.Host.Options.DataFolder, "Spoilt.ogg");
        File.WriteAllBytes(path, WithSpoiltBeginning(Path.Combine(game.Host.Options.ContentFolder, "sounds", "WinHuge.ogg")));
        game.Host.Mixer.HasDevice = true;
        var source = new AudioSource { Clip = AudioClip.FromFile(path), Loop = true };
        game.Show(source.Object);
        source.Play();
        Assert.True(SpinWait.SpinUntil(() => Mix().Length > 0 && !source.IsPlaying, TimeSpan.FromMinutes(1)));
    }

    /// <summary>
    /// The handler SilenceChanged is set while the game is minimised. It must be called at once, so that the window opens no sound device
    /// yet. Otherwise the window would open a second one later, and each would get half of the sound.
    /// </summary>
    [Fact]
    public void ASoundDeviceThatComesToAMinimisedGameWaitsForItsReturn()
    {
        List<bool> told = [];
        game.Host.SetInBackground(true);
        game.Host.Mixer.SilenceChanged = told.Add;
        game.Host.SetInBackground(false);
        Assert.Equal([true, false], told);
    }

    /// <summary>
    /// The player switches all sound off, which closes the sound device, and on again. The music must go on where he last heard it.
    /// </summary>
    [Fact]
    public void MusicThatIsSwitchedOnAgainGoesOnWhereItWas()
    {
        var mixer = game.Host.Mixer;
        mixer.SilenceChanged = isSilent => mixer.HasDevice = !isSilent;
        var clip = AudioClip.FromFile(Path.Combine(game.Host.Options.ContentFolder, "sounds", "WinHuge.ogg"));
        var music = new AudioSource { Clip = clip, Loop = true };
        game.Show(music.Object);
        music.Play();
        Assert.True(SpinWait.SpinUntil(() => Loudest() > 0, TimeSpan.FromMinutes(1)));

        double left = music.SecondsLeft;
        mixer.IsOff = true;
        Assert.False(mixer.HasDevice);
        game.Advance(0.5);
        mixer.IsOff = false;
        Assert.Equal((true, left), (mixer.HasDevice, music.SecondsLeft));
    }

    [Fact]
    public void MusicBeginsWithItsWholeFirstNoteAndGoesFromRoundToRoundWithoutAGap()
    {
        game.Host.Mixer.HasDevice = true;
        var clip = AudioClip.FromFile(Path.Combine(game.Host.Options.ContentFolder, "sounds", "WinHuge.ogg"));
        var source = new AudioSource { Clip = clip, Loop = true, FadeSeconds = 0.5f };
        game.Show(source.Object);
        source.Play();
        var heard = new List<float>();
        Assert.True(SpinWait.SpinUntil(
            () =>
            {
                heard = [.. Mix()];
                return heard.Exists(static sample => sample != 0);
            },
            TimeSpan.FromMinutes(1)));

        int round = 2 * (int)Math.Round(clip.Seconds * Mixer.SampleRate);
        while (heard.Count < 2 * round) heard.AddRange(Mix());
        Assert.Equal(0, heard.Take(round).Zip(heard.Skip(round), static (first, second) => Math.Abs(first - second)).Max(), 0.001f);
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

    /// <summary>
    /// Returns the sound file with noise in place of its first page of sound, but with a right checksum. Such a file can be played once,
    /// but not from its beginning again.
    /// </summary>
    private static byte[] WithSpoiltBeginning(string file)
    {
        const int checksumAt = 22, segmentsAt = 26;
        byte[] bytes = File.ReadAllBytes(file);
        var page = bytes.AsSpan();
        for (int i = 0; i < 2; i++) page = page[LengthOf(page)..];
        page = page[..LengthOf(page)];
        new Random(3).NextBytes(page[(segmentsAt + 1 + page[segmentsAt])..]);
        page.Slice(checksumAt, sizeof(uint)).Clear();
        uint checksum = 0;
        foreach (byte one in page)
        {
            checksum ^= (uint)one << 24;
            for (int bit = 0; bit < 8; bit++) checksum = (checksum << 1) ^ (checksum >> 31) * 0x04c11db7;
        }
        BitConverter.TryWriteBytes(page[checksumAt..], checksum);
        return bytes;

        static int LengthOf(ReadOnlySpan<byte> page)
        {
            int length = segmentsAt + 1 + page[segmentsAt];
            foreach (byte segment in page.Slice(segmentsAt + 1, page[segmentsAt])) length += segment;
            return length;
        }
    }

    private AudioSource NewSource(string clip)
    {
        var source = new AudioSource { Clip = game.Asset<AudioClip>(clip) };
        game.Show(source.Object);
        return source;
    }

    /// <summary>Returns a quarter of a second of sound, as a sound device would ask for it.</summary>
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

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Bistro.Engine;
using SDL;
using static SDL.SDL3;

namespace Bistro.Desktop;

/// <summary>
/// Plays the game's sound on the system's device. Without a device, the game is silent. In the background, and while the player has switched
/// off all sound, the device is released, because it can keep the machine awake even without a sound.
/// </summary>
internal sealed unsafe class SoundOutput : IDisposable
{
    private const int Channels = 2;

    private readonly Mixer mixer;
    private readonly float[] part = new float[1024 * Channels];
    private SDL_AudioStream* stream;
    private bool isSilent;
    private GCHandle self;

    public SoundOutput(Mixer mixer)
    {
        this.mixer = mixer;
        self = GCHandle.Alloc(this);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            TellSilence();
            return;
        }
        mixer.SilenceChanged = isSilent =>
        {
            this.isSilent = isSilent;
            if (isSilent) Close();
            else Open(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK);
        };
    }

    /// <summary>Uses a sound device that the player has connected, if there was none. Otherwise, the system chooses between them.</summary>
    public void Take(SDL_AudioDeviceID added)
    {
        if (stream != null || isSilent) return;
        Open(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK);
        // The system may not have chosen a device yet.
        if (stream == null) Open(added);
    }

    public void Dispose()
    {
        mixer.SilenceChanged = null;
        Close();
        self.Free();
    }

    private void Open(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = Channels, freq = Mixer.SampleRate };
        stream = SDL_OpenAudioDeviceStream(device, &format, &Fill, GCHandle.ToIntPtr(self));
        mixer.HasDevice = stream != null && SDL_ResumeAudioStreamDevice(stream);
        if (!mixer.HasDevice) TellSilence();
    }

    private void Close()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);
        stream = null;
        mixer.HasDevice = false;
    }

    private static void TellSilence() => Log.Write($"No sound: {SDL_GetError()}", "Audio");

    /// <summary>Gives the sound device more of the game's sound. Called on the device's own thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(IntPtr user, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        var output = (SoundOutput)GCHandle.FromIntPtr(user).Target!;
        for (int wanted = wantedBytes / sizeof(float); wanted > 0; wanted -= output.part.Length)
        {
            var samples = output.part.AsSpan(0, Math.Min(wanted, output.part.Length));
            output.mixer.Mix(samples);
            fixed (float* start = samples) SDL_PutAudioStreamData(stream, (IntPtr)start, samples.Length * sizeof(float));
        }
    }
}

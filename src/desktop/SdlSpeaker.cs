using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Threading;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>Takes finished samples from the mixer to the sound device. A device that comes later, or comes back, is found within seconds.</summary>
internal sealed unsafe class SdlSpeaker : IDisposable
{
    private const int LookMs = 2000;
    /// <summary>SDL's drivers for the sound servers of Linux.</summary>
    private const string SoundServers = "pipewire,pulseaudio";
    /// <summary>While much is loaded, the device gets its sound AheadMs in advance, and more of it every PourMs.</summary>
    private const int AheadMs = 150, PourMs = 10;

    private readonly Mixer mixer_;
    private readonly GCHandle handle_;
    private SDL_AudioStream* stream_;
    private bool hasDriver_, isLost_;
    private long looked_ = Environment.TickCount64;
    private Thread? pourer_;
    private volatile bool pours_;

    public SdlSpeaker(Mixer mixer)
    {
        mixer_ = mixer;
        handle_ = GCHandle.Alloc(mixer);
        Open();
    }

    private void Open()
    {
        if (!hasDriver_ && !(hasDriver_ = SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))) return;
        var format = new SDL_AudioSpec
        {
            format = BitConverter.IsLittleEndian ? SDL_AudioFormat.SDL_AUDIO_F32LE : SDL_AudioFormat.SDL_AUDIO_F32BE,
            channels = 2,
            freq = Mixer.Rate,
        };
        stream_ = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(handle_));
        if (stream_ == null)
        {
            // Without a sound card only sound servers are looked for: searching for a card again and again would fill the log.
            if (OperatingSystem.IsLinux()) LookFor(HasCard ? "" : SoundServers);
            return;
        }
        // Keeps to this driver: while a sound server starts again, another driver would take the sound card away from the server.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        mixer_.Available = true;
        SDL_ResumeAudioStreamDevice(stream_);
    }

    private static bool HasCard => Directory.Exists("/dev/snd") && Directory.EnumerateFiles("/dev/snd", "pcm*p").Any();

    /// <summary>Ends SDL's sound, so that <see cref="Look"/> starts it anew with these drivers.</summary>
    private void LookFor(string drivers)
    {
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        hasDriver_ = false;
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, drivers);
    }

    private void Close()
    {
        mixer_.Available = false;
        EndAhead();
        if (stream_ != null) SDL_DestroyAudioStream(stream_);
        stream_ = null;
    }

    /// <summary>Looks whether a device has come or gone. Called between the frames: only there does SDL's sound start and end.</summary>
    public void Look()
    {
        if (stream_ != null && mixer_.RunsAhead != (pourer_ != null))
        {
            if (pourer_ == null) BeginAhead();
            else EndAhead();
        }
        if (Environment.TickCount64 - looked_ < LookMs) return;
        looked_ = Environment.TickCount64;
        if (stream_ != null)
        {
            // SDL itself moves the sound to another device at once. Only when the sound server has gone must it be started anew.
            bool wasLost = isLost_;
            isLost_ = !HasDevice(SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream_)));
            if (!isLost_ || !wasLost) return;
            Close();
            LookFor(SDL_GetCurrentAudioDriver() ?? "");
        }
        if (!hasDriver_ || HasDevice(null)) Open();
    }

    /// <summary>Whether there's a device of this name, or any at all when it's null.</summary>
    private static bool HasDevice(string? name)
    {
        using var devices = SDL_GetAudioPlaybackDevices();
        for (int i = 0; i < devices?.Count; i++)
            if (name == null || SDL_GetAudioDeviceName(devices[i]) == name) return true;
        return false;
    }

    /// <summary>
    /// Fills the device ahead of time from a thread of our own. SDL's thread would have to wait for each garbage collection, and much loading brings many.
    /// </summary>
    private void BeginAhead()
    {
        SDL_SetAudioStreamGetCallback(stream_, null, 0);
        pours_ = true;
        pourer_ = new Thread(Pour) { IsBackground = true, Priority = ThreadPriority.AboveNormal };
        pourer_.Start();
    }

    private void EndAhead()
    {
        if (pourer_ == null) return;
        pours_ = false;
        pourer_.Join();
        pourer_ = null;
        SDL_SetAudioStreamGetCallback(stream_, &Feed, GCHandle.ToIntPtr(handle_));
    }

    private void Pour()
    {
        for (; pours_; Thread.Sleep(PourMs)) Fill(mixer_, stream_, AheadMs * Mixer.Rate / 1000 * 2 * sizeof(float) - SDL_GetAudioStreamQueued(stream_));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* stream, int needed, int total) =>
        Fill((Mixer)GCHandle.FromIntPtr(user).Target!, stream, needed);

    private static void Fill(Mixer mixer, SDL_AudioStream* stream, int needed)
    {
        Span<float> samples = stackalloc float[2048];
        for (; needed > 0; needed -= samples.Length * sizeof(float))
        {
            mixer.Mix(samples);
            fixed (float* p = samples) SDL_PutAudioStreamData(stream, (nint)p, samples.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        Close();
        handle_.Free();
    }
}

using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace desktop;

/// <summary>Takes finished samples from the mixer to the sound device, if there is one.</summary>
internal sealed unsafe class SdlSpeaker : IDisposable
{
    private SDL_AudioStream* stream_;
    private GCHandle mixer_;

    public SdlSpeaker(Mixer mixer)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        mixer_ = GCHandle.Alloc(mixer);
        var format = new SDL_AudioSpec
        {
            format = BitConverter.IsLittleEndian ? SDL_AudioFormat.SDL_AUDIO_F32LE : SDL_AudioFormat.SDL_AUDIO_F32BE,
            channels = 2,
            freq = Mixer.Rate,
        };
        stream_ = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Feed, GCHandle.ToIntPtr(mixer_));
        if (stream_ == null) return;
        mixer.Available = true;
        SDL_ResumeAudioStreamDevice(stream_);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Feed(nint user, SDL_AudioStream* stream, int needed, int total)
    {
        var mixer = (Mixer)GCHandle.FromIntPtr(user).Target!;
        Span<float> samples = stackalloc float[2048];
        for (; needed > 0; needed -= samples.Length * sizeof(float))
        {
            mixer.Mix(samples);
            fixed (float* p = samples) SDL_PutAudioStreamData(stream, (nint)p, samples.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        if (stream_ != null) SDL_DestroyAudioStream(stream_);
        stream_ = null;
        if (mixer_.IsAllocated) mixer_.Free();
    }
}

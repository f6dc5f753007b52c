using java.util;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// Plays music and effects through a few ports, each type with its own volume. A sound that finds no free port isn't
/// played. One port is the music's.
/// </summary>
public sealed partial class SoundPlayer
{
    public const int TYPE_BGM = 0;
    public const int TYPE_SE = 1;
    public const int TYPE_MAX = 2;
    public const int MAX_VOLUME = 255;
    public const int MAX_PRIO = 255;
    public const int LOOP_NONE = 0;
    public const int LOOP_INFINITY = -1;
    public const int LOOP_MAX = 255;

    /// <summary>What one sound is heard through.</summary>
    public sealed class Port
    {
        public SoundBase? sound;

        public ISound? component => sound?.data_;

        internal void Clear()
        {
            component?.Stop();
            sound = null;
        }
    }

    private static SoundPlayer? instance_;

    private readonly int[] volume_ = [127, 127], masterVolume_ = [1, 1];
    private readonly bool[] mute_ = new bool[TYPE_MAX];
    // The looping sounds that were started and not stopped.
    private readonly Vector<SoundBase> playingList_ = new();
    private Port[] port_ = [new(), new(), new(), new(), new()];
    internal bool suspend2_, isSilentMode_, isOtherAudioPlay_;

    public static SoundPlayer GetInstance() => instance_ ??= new SoundPlayer();

    public static void Init(bool usePort)
    {
        instance_?.Dispose();
        instance_ = new SoundPlayer();
    }

    public void Dispose()
    {
        StopAll();
        instance_ = null;
    }

    /// <summary>The volume for sounds of this type; 0 while the type is switched off.</summary>
    private int GetLevel(int type) => volume_[type] * masterVolume_[type];

    internal void ApplyVolume(SoundBase sound) => sound.SetVolume(GetLevel(sound.type_), mute_[sound.type_]);

    private void ApplyVolume(int type)
    {
        for (int i = 0; i < playingList_.Size(); i++)
            if (playingList_.ElementAt(i) is { } sound && sound.type_ == type) ApplyVolume(sound);
    }

    public void SetVolume(int type, int volume)
    {
        // When somebody sets the music's volume during a jingle, the music keeps that volume after the jingle.
        if (type == TYPE_BGM && !playJingleNow_) jingleBgmVolume_ = -1;
        volume_[type] = volume;
        ApplyVolume(type);
    }

    public void SetMute(int type, bool mute)
    {
        mute_[type] = mute;
        ApplyVolume(type);
    }

    /// <summary>Applies the volumes to what's playing. Unlike <see cref="SetVolume"/> it keeps the volume that the music gets back after a jingle.</summary>
    public void ReflectVolumeAndMute()
    {
        for (int type = 0; type < TYPE_MAX; type++) ApplyVolume(type);
    }

    public void Play(SoundBase s)
    {
        if (!isSilentMode_) s.Play(GetLevel(s.type_), mute_[s.type_]);
    }

    public void Stop(SoundBase s) => s.Stop();

    public void StopAll()
    {
        while (playingList_.Size() > 0)
        {
            SoundBase sound = playingList_.ElementAt(0)!;
            sound.Stop();
            playingList_.RemoveElement(sound);
        }
    }

    public void Suspend() => suspend2_ = true;

    public void Resume() => suspend2_ = false;

    /// <summary>The first free port, or −1: a playing sound is never pushed out. The very first port is closed to effects.</summary>
    public int GetPort(int priority)
    {
        foreach (Port port in port_)
            if (port.component is { Playing: false }) port.Clear();
        return Array.FindIndex(port_, priority == SoundBase.MIN_PRIORITY ? 1 : 0, p => p.sound == null);
    }

    public void SetPort(int port, SoundBase sound)
    {
        port_[port].Clear();
        port_[port].sound = sound;
    }

    public void RemovePort(SoundBase sound)
    {
        foreach (Port port in port_)
            if (port.sound == sound) port.Clear();
    }

    public ISound? GetAudioSource(SoundBase sound)
    {
        foreach (var port in port_)
            if (port.sound == sound) return port.component;
        return null;
    }

    public void AddPlayingList(SoundBase sound)
    {
        if (!playingList_.Contains(sound)) playingList_.AddElement(sound);
    }

    public void RemovePlayingList(SoundBase sound) => playingList_.RemoveElement(sound);

    // Offered, but not used by this game.

    /// <summary>Switches a type off with 0 and on with anything above.</summary>
    public void SetMasterVolume(int type, int vol)
    {
        masterVolume_[type % TYPE_MAX] = vol <= 0 ? 0 : 1;
        ApplyVolume(type % TYPE_MAX);
    }

    public int GetPortMax() => port_.Length;

    public void SetPortMax(int max)
    {
        if (max == port_.Length) return;
        for (int i = max; i < port_.Length; i++) port_[i].Clear();
        int old = port_.Length;
        Array.Resize(ref port_, max);
        for (int i = old; i < max; i++) port_[i] = new Port();
    }
}

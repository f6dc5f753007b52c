using java.util;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>One piece of music or effect. While it plays it holds one of the ports of <see cref="SoundPlayer"/>.</summary>
public abstract class SoundBase : IDisposable
{
    public const int MAX_VOLUME_SPF = 127;

    public const int NO_DATA = 0;
    public const int READY = 1;
    public const int PLAYING = 2;
    public const int PAUSED = 3;

    public const int MIN_PRIORITY = 0;
    public const int NORM_PRIORITY = 1;
    public const int MAX_PRIORITY = 2;

    public const int EVENT_END = -1;
    public const int EVENT_LOOP = -2;
    public const int EVENT_PAUSE = -3;

    /// <summary>Every sound that was made and not disposed.</summary>
    public static readonly Vector<SoundBase> soundList_ = new();

    internal string name_ = "";
    internal ISound? data_;
    internal int type_, loop_, priority_ = NORM_PRIORITY;
    internal float pitch_ = 1;
    internal int baseVolume_ = 255;
    // How many seconds into the sound its next start begins; NaN for the sound's beginning.
    internal float playTimeReserve_ = float.NaN;

    protected SoundBase(ISound? data, int type, int loop)
    {
        data_ = data;
        type_ = type;
        loop_ = loop;
        lock (soundList_) soundList_.AddElement(this);
    }

    public abstract void Play(int volume, bool mute);

    public abstract void SetVolume(int volume, bool mute);

    public abstract void Stop();

    public virtual void Dispose()
    {
        UiThread.Run(() => data_?.Dispose());
        data_ = null;
        type_ = 0;
        lock (soundList_) soundList_.RemoveElement(this);
    }

    public abstract int GetState();

    public void SetName(string name) => name_ = name;

    public void SetSoundType(int type) => type_ = type;

    /// <summary>What the sound is heard through; null while it holds no port of <see cref="SoundPlayer"/>.</summary>
    public ISound? GetTrack() => SoundPlayer.GetInstance().GetAudioSource(this);

    /// <summary>0 plays once, anything else for ever.</summary>
    public void SetLoop(int loop)
    {
        loop_ = loop;
        if (GetTrack() is { } track) track.Loop = loop == SoundPlayer.LOOP_INFINITY;
    }

    /// <summary>How far the sound has been played, in seconds; NaN while it holds no port of <see cref="SoundPlayer"/>.</summary>
    public float GetTime() => GetTrack() is { } track ? (float)track.Time : float.NaN;

    /// <summary>If the sound isn't playing now, or a jingle is heard instead, the time is kept for the sound's next start.</summary>
    public void SetTime(float time)
    {
        if (GetTrack() is not { } track || SoundPlayer.GetInstance().IsJinglePlaying) playTimeReserve_ = time;
        else track.Time = time;
    }

    public override string ToString() => "[" + name_ + "] " + GetType().FullName;

    // Offered, but not used by this game.

    public string GetName() => name_;

    public int GetSoundType() => type_;

    public ISound? GetData() => data_;

    public int GetLoop() => loop_;

    public float GetPitch() => pitch_;

    public void SetPitch(float pitch)
    {
        pitch_ = pitch;
        UiThread.Run(() =>
        {
            if (GetTrack() is { } track) track.Pitch = pitch;
        });
    }

    /// <summary>The sound's own volume, 0 to 255. The volume that the player has chosen makes it quieter still.</summary>
    public void SetBaseVolume(int volume)
    {
        baseVolume_ = volume;
        SoundPlayer.GetInstance().ApplyVolume(this);
    }
}

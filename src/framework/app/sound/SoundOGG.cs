/*
 * Plays one decoded sound through a port borrowed from the SoundPlayer. Play and SetVolume hand
 * their work to the UI thread, where Start drops an old hold, asks for a port, sets volume, pitch
 * and position, and only then starts the audio. The port is the link to the audio: without one
 * GetTrack gives null, and volume changes do nothing. Stop gives the port back.
 */
using lumet.host;
using lumet.tarn.graph;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>A sound from a file among the built-in resources.</summary>
public class SoundOGG(ISound? data, int type, int loop) : SoundBase(data, type, loop)
{
    /// <summary>
    /// A missing file gives a sound without data, which plays nothing. Call it on another thread than the game's: decoding takes longer than a frame has.
    /// </summary>
    public static SoundOGG Load(string file)
    {
        // "title.wav" becomes "title.ogg". The name must contain a dot, as the range throws
        // without one.
        string name = file[..file.LastIndexOf('.')] + ".ogg";
        ISound? data = Storage.Read(Storage.MEDIA_RESOURCE, security: false, name) is { } bytes ? Platform.Host.Audio.Load(bytes) : null;
        return new SoundOGG(data, SoundPlayer.TYPE_SE, SoundPlayer.LOOP_NONE);
    }

    public override void Play(int volume, bool mute) => Try(() => Start(volume, mute), stop: true);

    // A failure is logged and silences the sound.
    private void Try(Action action, bool stop)
    {
        // Stop passes stop: false, so a failure inside it can't call it again without end.
        try
        {
            UiThread.Run(action);
        }
        catch (Exception e)
        {
            Log.Error(ToString(), e);
            if (stop) Stop();
        }
    }

    private void Start(int volume, bool mute)
    {
        var player = SoundPlayer.GetInstance();
        if (GetTrack() is { Playing: true } track)
        {
            SetVolume(volume, mute);
            track.Time = TakeReserve();
            return;
        }
        Stop();
        bool effect = type_ == SoundPlayer.TYPE_SE;
        // Muted effects are dropped, but muted music starts at volume 0, so that looping music is
        // heard once the mute ends.
        if (data_ == null || effect && mute) return;
        priority_ = loop_ != 0 ? MAX_PRIORITY : effect ? MIN_PRIORITY : NORM_PRIORITY;
        if (!effect) player.ForgetPaused(this);
        int port = player.GetPort(priority_);
        // With no free port the reserved time isn't taken and stays for the next try.
        if (port < 0) return;
        // The port must be set before the volume, since SetVolume finds the audio through it.
        player.SetPort(port, this);
        SetVolume(volume, mute);
        data_.Loop = loop_ != 0;
        if (loop_ != 0) player.AddPlayingList(this);
        data_.Pitch = pitch_;
        data_.Time = TakeReserve();
        data_.Play();
    }

    private float TakeReserve()
    {
        float time = float.IsNaN(playTimeReserve_) ? 0 : playTimeReserve_;
        playTimeReserve_ = float.NaN;
        return time;
    }

    public override void SetVolume(int volume, bool mute) => Try(() =>
    {
        if (GetTrack() is not { } track) return;
        if (Config.TARN_EDITOR) volume = volume * 10 / 100;
        // Outside Steam, volume 127 with base volume 255 gives 127 / 255, about 0.5.
        float level = Config.APPLI_TYPE != Config.APPLITYPE_STEAM ? volume / 255f
            : volume > 254 ? 1 : Graph.Easing(0f, 0.6f, 204f, volume, -50f);
        track.Volume = mute ? 0 : Math.Clamp(level * baseVolume_ / 255, 0, 1);
    }, stop: true);

    public override void Stop() => Try(() =>
    {
        var player = SoundPlayer.GetInstance();
        GetTrack()?.Stop();
        player.RemovePort(this);
        if (loop_ != 0) player.RemovePlayingList(this);
    }, stop: false);

    public override void Dispose()
    {
        // Must come first: the port reaches the audio through data_, which the base class sets to
        // null.
        Stop();
        base.Dispose();
    }

    /// <summary>
    /// A sound that has ended or never started also counts as PAUSED.
    /// </summary>
    public override int GetState() => data_ == null ? NO_DATA : (UiThread.IsHere ? IsPlaying() : UiThread.Run(IsPlaying)) ? PLAYING : PAUSED;

    private bool IsPlaying() => GetTrack() is { Playing: true };

    // Offered, but not used by this game.

    public static SoundOGG Load(InputStream stream) => throw new NotSupportedException("load:ストリームからのロードは対応していません。");

    public static SoundOGG Load(byte[] data) => throw new NotSupportedException("load:バイナリからのロードは対応していません。");
}

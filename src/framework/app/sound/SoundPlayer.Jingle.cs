using java.lang;

namespace lumet.tarn.ui;

// A jingle silences the music. A moment after the jingle's end the music goes on where it was.
public sealed partial class SoundPlayer
{
    public enum JingleState
    {
        None, Play, End,
    }

    private JingleState jingleState_;
    private SoundBase? jingle_, jinglePauseBgm_;
    private long jingleEndTime_;
    private int jingleBgmVolume_ = -1, jingleAfterWait_ = 20;
    private bool playJingleNow_;

    internal bool IsJinglePlaying => jingleState_ == JingleState.Play;

    /// <summary>
    /// Called when another piece of music starts. The piece that a jingle has interrupted won't go on, so the place where it stopped is forgotten.
    /// </summary>
    internal void ForgetPaused(SoundBase started)
    {
        if (jinglePauseBgm_ == null || jinglePauseBgm_ == started) return;
        jinglePauseBgm_.playTimeReserve_ = float.NaN;
        jinglePauseBgm_ = null;
    }

    /// <summary>Plays a jingle in place of the music. Null ends the one that plays, and the music returns.</summary>
    public void PlayJingle(SoundBase? sound, int afterWait)
    {
        playJingleNow_ = true;
        try
        {
            if (sound != null) BeginJingle(sound, afterWait);
            else EndJingle();
        }
        finally
        {
            playJingleNow_ = false;
        }
    }

    private void BeginJingle(SoundBase sound, int afterWait)
    {
        if (jingleBgmVolume_ == -1) jingleBgmVolume_ = volume_[TYPE_BGM];
        jingleAfterWait_ = afterWait;
        for (int i = 0; i < playingList_.Size(); i++)
        {
            if (playingList_.ElementAt(i) is not { type_: TYPE_BGM } music) continue;
            music.playTimeReserve_ = music.GetTime();
            jinglePauseBgm_ = music;
        }
        jingleState_ = JingleState.Play;
        jingle_ = sound;
        SetVolume(TYPE_BGM, 0);
        Play(sound);
    }

    private void EndJingle()
    {
        jingleState_ = JingleState.None;
        jingle_?.Stop();
        jingle_ = null;
        if (jingleBgmVolume_ == -1) return;
        for (int i = 0; i < playingList_.Size(); i++)
        {
            if (playingList_.ElementAt(i) is not { type_: TYPE_BGM } music || float.IsNaN(music.playTimeReserve_)) continue;
            music.SetTime(music.playTimeReserve_);
            music.playTimeReserve_ = float.NaN;
            jinglePauseBgm_ = null;
        }
        SetVolume(TYPE_BGM, jingleBgmVolume_);
        jingleBgmVolume_ = -1;
    }

    /// <summary>Called once a frame.</summary>
    public void UpdateJingle()
    {
        long now = JSystem.CurrentTimeMillis();
        if (jingleState_ == JingleState.Play)
        {
            if (jingle_?.GetState() is SoundBase.PLAYING or SoundBase.READY) return;
            jingleState_ = JingleState.End;
            jingle_ = null;
            jingleEndTime_ = now;
        }
        else if (jingleState_ == JingleState.End && (now - jingleEndTime_ >= jingleAfterWait_ || now < jingleEndTime_)) PlayJingle(null, 1000);
    }
}

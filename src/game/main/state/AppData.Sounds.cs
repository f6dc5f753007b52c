using java.lang;

namespace main;

// Music plays at once. Of all the effects that are asked for in a frame only the last one is heard, and none twice within a
// moment. Effects that come by themselves, such as hammering in a town, are heard once a second at most.
public sealed partial class AppData
{
    /// <summary>Room for all of content/sounds/catalogue.tsv.</summary>
    private const int SoundPlaces = 64;
    private const int SilenceMs = 150, TownSilenceMs = 1000;

    public static readonly int[] BGM = [0, 1, 2, 3, 4];
    public static readonly int[] SE = [5, 6, 7, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23];

    private static readonly int[] keyList =
        [Canvas.KEY_SELECT, Canvas.KEY_USER1, Canvas.KEY_USER2, Canvas.KEY_USER3, Canvas.KEY_USER4, Canvas.KEY_USER5, Canvas.KEY_USER6];

    /// <summary>In which order this frame has asked for the effects: the last one has the highest number, and one that nobody asked for has 0.</summary>
    private readonly int[] playSeTable_ = new int[SoundPlaces];
    internal readonly long[] playSeTime_ = new long[SoundPlaces];
    private int playSeCount_;

    /// <summary>Blows follow one another at different pitches, so that they don't sound all the same.</summary>
    private static readonly float[] pitches_ = [1, 0.96f, 1.03f, 0.98f, 1.05f, 0.95f, 1.02f];
    private int pitch_;

    /// <summary>The jingle that this frame asked for, or −1.</summary>
    private int jingle_ = -1;

    private SoundBase? GetSound(int id) => resSound_?.sound is { } sounds && (uint)id < (uint)sounds.Length ? sounds[id] : null;

    /// <summary>
    /// −1 stops the music. Music that plays already isn't interrupted. Other music goes on from where it was stopped the last time, so that all of it is
    /// heard.
    /// </summary>
    public void PlayBgm(int bgm)
    {
        isDayMusic_ = false;
        try
        {
            // Kept in a variable, as another thread may be replacing all sounds at this moment.
            SoundBase? sound = GetSound(bgm);
            if (bgm != -1 && (sound == null || sound.GetState() == SoundBase.PLAYING)) return;
            StopAllBGM();
            if (sound == null) return;
            // The second part of the victory's fanfare always begins at its start, as it follows the first.
            if (bgm != Sounds.JingleFanfareUshiro && sound.GetData() is { } tune) sound.SetTime((float)tune.Time);
            SoundPlayer.GetInstance().Play(sound);
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
    }

    public void StopBgm(int bgm)
    {
        if (GetSound(bgm) is { } sound) SoundPlayer.GetInstance().Stop(sound);
    }

    public void StopAllBGM()
    {
        isDayMusic_ = false;
        foreach (int bgm in BGM)
            if (GetSound(bgm)?.GetState() == SoundBase.PLAYING) StopBgm(bgm);
    }

    /// <summary>Asks for an effect, which is played at the end of the frame. Clicks give way to everything else.</summary>
    public void PlaySe(int se)
    {
        if ((uint)se >= SoundPlaces) return;
        playSeTable_[se] = ++playSeCount_ + 1;
        // A click gets the lowest place, so that effects that were asked for earlier are heard instead of it.
        if (se is Sounds.SeClickHigh or Sounds.SeClickLow) playSeTable_[se] = 1;
        // The sound of the hammer gives way even to clicks.
        if (se == Sounds.SeHammer) playSeTable_[se] = -1;
    }

    /// <summary>Asks for an effect only if the entity that makes it can be seen.</summary>
    public void PlaySe(int se, lumet.tarn.ecs.Entity? e)
    {
        if (IsInOffscreen(e, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP)) PlaySe(se);
    }

    /// <summary>Plays what the frame has asked for.</summary>
    public void PlaySeFinal()
    {
        if (playSeCount_ == 0) return;
        long now = JSystem.CurrentTimeMillis();
        int last = -1;
        for (int id = 0; id < SoundPlaces; id++)
        {
            if (playSeTable_[id] == 0) continue;
            int silence = id is Sounds.SeHammer or Sounds.SeBuilt or Sounds.SeLvup ? TownSilenceMs : SilenceMs;
            // The clock may have been set back.
            bool isOver = now < playSeTime_[id] || now - playSeTime_[id] > silence;
            if (isOver && (last < 0 || playSeTable_[id] >= playSeTable_[last])) last = id;
        }
        bool isJingle = last == jingle_;
        Array.Clear(playSeTable_);
        (playSeCount_, jingle_) = (0, -1);
        if (last < 0) return;
        playSeTime_[last] = now;
        if (GetSound(last) is not { } sound) return;
        if (last is Sounds.SeHammer or >= Sounds.SeBtlArrow and <= Sounds.SeBtlGuard) sound.SetPitch(pitches_[pitch_++ % pitches_.Length]);
        SoundPlayer.GetInstance().Play(sound);
        if (!isJingle) return;
        if (sound.GetState() != SoundBase.PLAYING)
        {
            // In a fight other effects sometimes take up all channels. One of these effects is stopped, so that the jingle can begin.
            resSound_!.sound.FirstOrDefault(other => other?.GetSoundType() == SoundPlayer.TYPE_SE && other.GetState() == SoundBase.PLAYING)?.Stop();
            SoundPlayer.GetInstance().Play(sound);
        }
        // When effects are switched off the jingle doesn't play, and the music needn't be silent.
        if (sound.GetState() == SoundBase.PLAYING) Main.SetJingle(sound);
    }

    /// <summary>The click of a key that decides something.</summary>
    public void ChackTouchSound()
    {
        foreach (int key in keyList)
        {
            if (!canvas_.CheckKeyState(key)) continue;
            PlaySe(Sounds.SeClickLow);
            return;
        }
    }

    /// <summary>An effect during which the music is silent. All others of its frame give way to it.</summary>
    public void PlayJingle(int jingle)
    {
        PlaySe(jingle);
        playSeTable_[jingle] = int.MaxValue;
        jingle_ = jingle;
    }
}

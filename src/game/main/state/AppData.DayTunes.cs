namespace main;

// By day two tunes take turns on the map, and between them only the town is heard.
public sealed partial class AppData
{
    /// <summary>For how many frames only the town is heard between two tunes.</summary>
    internal const int TownAlone = 10 * Define.UPDATES_PER_SECOND;

    private int dayTune_ = Sounds.Main, townAlone_;
    /// <summary>Whether the music that was asked for last is the day's, and how far its tune had come a frame ago.</summary>
    private bool isDayMusic_;
    private double dayTuneTime_;

    public void PlayDayMusic()
    {
        if (townAlone_ == 0) PlayBgm(dayTune_);
        else StopAllBGM();
        isDayMusic_ = true;
    }

    /// <summary>
    /// Called once a frame, also under menus. The last bar of a tune leads to its first chord, so it's stopped only when it has just
    /// begun again. After a pause the other tune follows.
    /// </summary>
    public void UpdateDayMusic()
    {
        bool isPlaying = GetSound(dayTune_)?.GetState() == SoundBase.PLAYING;
        if (townAlone_ > 0)
        {
            if (--townAlone_ > 0 || isPlaying) return;
            if (GetSound(dayTune_)?.GetData() is { } next) next.Time = 0;
            if (isDayMusic_) PlayDayMusic();
            return;
        }
        double last = dayTuneTime_;
        dayTuneTime_ = isDayMusic_ && isPlaying ? GetSound(dayTune_)!.GetTime() : 0;
        // If the tune's time has gone back by more than half its length, the tune has begun again. After a jingle, the time goes back only a little.
        if (!isDayMusic_ || !isPlaying || dayTuneTime_ >= last - GetSound(dayTune_)!.GetData()!.Length / 2) return;
        (dayTune_, dayTuneTime_, townAlone_) = (dayTune_ == Sounds.Main ? Sounds.Title : Sounds.Main, 0, TownAlone);
        PlayDayMusic();
    }
}

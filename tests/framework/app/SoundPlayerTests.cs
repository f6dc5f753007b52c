/*
 * Checks how SoundPlayer shares out its places, works out volumes and lets a jingle interrupt the
 * music. The constructor runs before each test: it installs a silent host, then initialises the
 * player, then fetches the instance, and that order must stay. Make pairs a SoundOGG with the
 * SilentSound beneath it, so a test commands the player through the first and reads playing state,
 * volume and time from the second.
 */
using System.Diagnostics;
using System.Threading;
using lumet.host;
using lumet.tarn.ui;

namespace tests.app;

public class SoundPlayerTests
{
    private readonly SoundPlayer player_;

    public SoundPlayerTests()
    {
        Platform.Host = new NullHost();
        SoundPlayer.Init(true);
        player_ = SoundPlayer.GetInstance();
    }

    private static (SoundOGG Sound, NullHost.SilentSound Data) Make(int type, int loop)
    {
        var data = new NullHost.SilentSound();
        return (new SoundOGG(data, type, loop), data);
    }

    [Fact]
    public void Four_ports()
    {
        (SoundOGG Sound, NullHost.SilentSound Data)[] sounds = new (SoundOGG, NullHost.SilentSound)[5];
        // With four places for effects, the fifth sound is turned away, not queued, and no running
        // sound is pushed out for it.
        for (int i = 0; i < 5; i++)
        {
            sounds[i] = Make(SoundPlayer.TYPE_SE, 0);
            player_.Play(sounds[i].Sound);
        }
        Assert.Equal([true, true, true, true, false], Array.ConvertAll(sounds, s => s.Data.Playing));
        // Besides the four places for effects there's one for the music.
        (SoundOGG music, NullHost.SilentSound tune) = Make(SoundPlayer.TYPE_BGM, SoundPlayer.LOOP_INFINITY);
        player_.Play(music);
        Assert.True(tune.Playing);
        // The data is stopped behind the player's back, as when a sound runs out. The next Play
        // must notice the free place, and the sound that held it loses its track.
        sounds[1].Data.Stop();
        player_.Play(sounds[4].Sound);
        Assert.Equal(SoundBase.PLAYING, sounds[4].Sound.GetState());
        Assert.Null(sounds[1].Sound.GetTrack());
        // Played again it starts from its beginning.
        sounds[0].Data.Time = 3;
        player_.Play(sounds[0].Sound);
        Assert.Equal(0, sounds[0].Data.Time);
        // Lowering the limit to two also silences a sound already running in a place beyond it.
        player_.SetPortMax(2);
        Assert.Equal((2, false), (player_.GetPortMax(), sounds[3].Data.Playing));
    }

    [Fact]
    public void Volumes_mutes_and_masters()
    {
        (SoundOGG music, NullHost.SilentSound data) = Make(SoundPlayer.TYPE_BGM, SoundPlayer.LOOP_INFINITY);
        player_.SetVolume(SoundPlayer.TYPE_BGM, 255);
        player_.Play(music);
        Assert.Equal((1f, true), (data.Volume, data.Loop));
        // A volume of 255 reaches the data as 1. Master 0 switches the kind off, while master 5
        // doesn't scale: the result is the sound's own 51 / 255 = 0.2.
        player_.SetMasterVolume(SoundPlayer.TYPE_BGM, 0);
        Assert.Equal(0, data.Volume);
        // Its own level doesn't bring a switched-off sound back.
        music.SetBaseVolume(51);
        Assert.Equal(0, data.Volume);
        player_.SetMasterVolume(SoundPlayer.TYPE_BGM, 5);
        Assert.Equal(0.2f, data.Volume, 0.001f);
        // Muting music that runs only silences it, so it keeps its position, but an effect played
        // while its kind is muted isn't started.
        player_.SetMute(SoundPlayer.TYPE_BGM, mute: true);
        Assert.Equal((0f, true), (data.Volume, data.Playing));

        player_.SetMute(SoundPlayer.TYPE_SE, mute: true);
        (SoundOGG effect, NullHost.SilentSound silent) = Make(SoundPlayer.TYPE_SE, 0);
        player_.Play(effect);
        Assert.False(silent.Playing);
        player_.StopAll();
        Assert.False(data.Playing);
        Assert.Equal(SoundBase.NO_DATA, new SoundOGG(null, SoundPlayer.TYPE_SE, 0).GetState());
    }

    /// <summary>The music runs on silently and returns to where the jingle began, unless the player chose another volume.</summary>
    [Theory]
    [InlineData(false, 0.4f)]
    [InlineData(true, 0.8f)]
    public void Jingles(bool changed, float volume)
    {
        const int PauseMs = 30;
        (SoundOGG music, NullHost.SilentSound data) = Make(SoundPlayer.TYPE_BGM, SoundPlayer.LOOP_INFINITY);
        (SoundOGG jingle, NullHost.SilentSound jingleData) = Make(SoundPlayer.TYPE_SE, 0);
        // 102 / 255 gives the 0.4 expected at the end, and 204 / 255 the 0.8 of the changed case.
        player_.SetVolume(SoundPlayer.TYPE_BGM, 102);
        player_.Play(music);
        data.Time = 12;
        player_.PlayJingle(jingle, PauseMs);
        Assert.Equal((0f, true, true), (data.Volume, data.Playing, jingleData.Playing));
        data.Time = 15;
        player_.UpdateJingle();
        if (changed) player_.SetVolume(SoundPlayer.TYPE_BGM, 204);
        // To set the master volume again is no new choice of the music's own volume.
        player_.SetMasterVolume(SoundPlayer.TYPE_BGM, 1);
        player_.ReflectVolumeAndMute();
        jingleData.Stop();
        // The clock starts before the update that can first see the jingle ended, so it can't show
        // less than the player's own pause, but for a millisecond of rounding.
        var pause = Stopwatch.StartNew();
        player_.UpdateJingle();
        player_.UpdateJingle();
        // The music comes back only when the pause after the jingle is over.
        if (!changed && data.Volume != 0) Assert.True(pause.ElapsedMilliseconds >= PauseMs - 1);
        // Sleeping longer than the pause makes the next update the one that must have restored the
        // music, at 12 or, with a new volume, still at 15.
        Thread.Sleep(PauseMs + 10);
        player_.UpdateJingle();
        Assert.Equal(volume, data.Volume, 0.001f);
        Assert.Equal(changed ? 15 : 12, data.Time);
    }
}

/*
 * Plays sounds through a Mixer without any device: the tests pull the samples themselves with Mix
 * and compare them with what the input must give. Wav builds small mono files in memory, while the
 * tests of tunes read real files from the repository. Time in the mixer moves by the frames asked
 * for, so Mixer.Rate frames are one second. After a jump within a streamed tune MixFound is
 * needed, because the mixer gives silence until the place is found.
 */
using System.Threading;
using desktop;
using lumet.host;

namespace tests.sound;

public class MixerTests
{
    /// <summary>
    /// Builds a mono file of 16 bits a sample behind a header of 44 bytes. Two samples make 48
    /// bytes, and the size in the second field is 36 + 4 = 40, the file without its first 8 bytes.
    /// The texts are written as bytes, since a string would get its length in front.
    /// </summary>
    private static byte[] Wav(int rate, params short[] samples)
    {
        var data = new MemoryStream();
        var w = new BinaryWriter(data);
        w.Write("RIFF"u8);
        w.Write(36 + samples.Length * 2);
        w.Write("WAVEfmt "u8);
        w.Write(16);
        w.Write((short)1);
        w.Write((short)1);
        w.Write(rate);
        w.Write(rate * 2);
        w.Write((short)2);
        w.Write((short)16);
        w.Write("data"u8);
        w.Write(samples.Length * 2);
        foreach (short s in samples) w.Write(s);
        return data.ToArray();
    }

    private static float[] Mix(Mixer mixer, int frames)
    {
        // Two values a frame, one for each side, so frame n begins at index 2 * n.
        float[] stereo = new float[frames * 2];
        mixer.Mix(stereo);
        return stereo;
    }

    /// <summary>A tune is silent until the place where it goes on is found.</summary>
    private static float[] MixFound(Mixer mixer, int frames)
    {
        float[] stereo = [];
        // Mixes again and again until a buffer holds a sound and returns that one; after a minute
        // the test fails. A place that is truly silent in the tune would fail as well.
        Assert.True(SpinWait.SpinUntil(() => (stereo = Mix(mixer, frames)).Any(sample => sample != 0), 60000));
        return stereo;
    }

    [Fact]
    public void Volume_loop_pitch_and_end()
    {
        var mixer = new Mixer { Available = true };
        ISound once = mixer.Load(Wav(Mixer.Rate, 16384, 8192)), loop = mixer.Load(Wav(Mixer.Rate, 0, 16384));
        once.Volume = 0.5f;
        once.Play();
        // 16384 is half of the full 32768, and half the volume makes 0.25 of it. The third frame
        // is silent as the sound has only two samples.
        Assert.Equal([0.25f, 0.25f, 0.125f, 0.125f, 0, 0], Mix(mixer, 3));
        Assert.False(once.Playing);
        loop.Loop = true;
        loop.Play();
        // The third frame is the first sample again, which is 0.
        Assert.Equal([0, 0, 0.5f, 0.5f, 0, 0], Mix(mixer, 3));
        mixer.Muted = true;
        // Half a second passes unheard before the check, as the loudness need not change at once.
        Mix(mixer, Mixer.Rate / 2);
        Assert.Equal([0, 0, 0, 0], Mix(mixer, 2));
        mixer.Muted = false;
        Mix(mixer, Mixer.Rate / 2);
        Assert.True(loop.Playing);
        // Half as fast: between two samples lies their mean.
        loop.Time = 0;
        loop.Pitch = 0.5f;
        // Index 2 is the second frame, which lies at sample 0.5, between 0 and 0.5 in loudness.
        Assert.Equal(0.25f, Mix(mixer, 2)[2]);
    }

    /// <summary>Neither a step in the loudness nor a lost note: where one tune leaves and another comes, or makes room for a jingle.</summary>
    [Fact]
    public void Tunes_fade_and_wait_while_they_are_silent()
    {
        var mixer = new Mixer { Available = true };
        // With one and the same value throughout, each change in what is heard comes from the
        // fading and not from the tune.
        short[] even = new short[Mixer.Rate * 8];
        even.AsSpan().Fill(16384);
        ISound day = mixer.Load(Wav(Mixer.Rate, even)), night = mixer.Load(Wav(Mixer.Rate, even));
        (day.Loop, night.Loop, night.Time) = (true, true, 1);
        day.Play();
        List<float> heard = [.. Mix(mixer, Mixer.Rate)];
        day.Stop();
        night.Play();
        heard.AddRange(Mix(mixer, 2 * Mixer.Rate));
        night.Volume = 0;
        heard.AddRange(Mix(mixer, Mixer.Rate));
        double place = night.Time;
        Mix(mixer, Mixer.Rate);
        // The second mixed just before is not added to heard. The tune must not have moved during
        // it, so that no note is lost while it is silent.
        Assert.Equal((place, 0), (night.Time, heard[^1]));
        night.Volume = 1;
        heard.AddRange(Mix(mixer, Mixer.Rate));
        Assert.Equal(0.5f, heard[^1], 0.001f);
        // Neighbouring values are compared, across the borders between the mixed pieces, too. A
        // sudden start or stop would be a step of 0.5.
        Assert.All(heard.Skip(1).Zip(heard), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.001f));
    }

    [Fact]
    public void An_effect_that_begins_again_does_not_click()
    {
        var mixer = new Mixer { Available = true };
        // Rises by 20 a sample and stays at 20000 from sample 1000 on. Jumping back to the
        // beginning from there would be a step of about 0.61 without smoothing. The minimum is
        // taken before the cast, which would overflow from sample 1639 on.
        ISound effect = mixer.Load(Wav(Mixer.Rate, [.. Enumerable.Range(0, Mixer.Rate).Select(i => (short)Math.Min(i * 20, 20000))]));
        effect.Play();
        List<float> heard = [.. Mix(mixer, 2000)];
        effect.Time = 0;
        heard.AddRange(Mix(mixer, 2000));
        effect.Stop();
        heard.AddRange(Mix(mixer, 100));
        effect.Time = 0;
        effect.Play();
        heard.AddRange(Mix(mixer, 2000));
        // Skipping two values compares each side with itself one frame earlier.
        Assert.All(heard.Skip(2).Zip(heard), pair => Assert.InRange(Math.Abs(pair.First - pair.Second), 0, 0.01f));
    }

    /// <summary>The real tunes: right length, a loop without a hole, the same sound wherever reading starts.</summary>
    [Fact]
    public void Tunes_are_streamed()
    {
        byte[] tune = File.ReadAllBytes(Path.Combine(FindRepository(), "content", "sounds", "battle.ogg"));
        var mixer = new Mixer { Available = true };
        ISound sound = mixer.Load(tune);
        Assert.InRange(sound.Length, 60, 90);
        sound.Loop = true;
        sound.Play();
        float[] start = Mix(mixer, 110000);
        sound.Time = 100000.0 / Mixer.Rate;
        float[] later = MixFound(mixer, 4000);
        // Frame 100,000 begins at index 200,000 of what was mixed from the start.
        for (int i = 0; i < later.Length; i++) Assert.Equal(start[200000 + i], later[i], 0.002f);
        // A tune goes on from any place, also from its last pages, where the decoder itself can't seek.
        foreach (double rest in new[] { 0.5, 0.3, 0.1, 0.05, 0.01 })
        {
            sound.Time = sound.Length - rest;
            Mix(mixer, 100);
            Assert.True(sound.Playing);
        }
        sound.Time = sound.Length - 1000.0 / Mixer.Rate;
        float[] seam = MixFound(mixer, 3000);
        // The jump went to 1000 frames before the end, so the first 2000 values are the end of the
        // tune and the next ones must be its beginning.
        for (int i = 0; i < 2000; i++) Assert.Equal(start[i], seam[2000 + i], 0.002f);
    }

    /// <summary>The decoder's own search never ended at some places, and the game with it.</summary>
    [Fact]
    public void A_tune_goes_on_from_any_place()
    {
        byte[] tune = File.ReadAllBytes(Path.Combine(FindRepository(), "content", "sounds", "melancholic.ogg"));
        var mixer = new Mixer { Available = true };
        ISound sound = mixer.Load(tune);
        sound.Play();
        // The places go forward and back, and Play is not called again in between.
        foreach (int frame in (int[])[757380, 3_000_001, 12, 5_600_000])
        {
            sound.Time = (double)frame / Mixer.Rate;
            MixFound(mixer, 2000);
        }
    }

    private static string FindRepository()
    {
        string folder = AppContext.BaseDirectory;
        while (!File.Exists(Path.Combine(folder, "velmoria.slnx"))) folder = Path.GetDirectoryName(folder)!;
        return folder;
    }

    [Fact]
    public void Sounds_end_without_a_device()
    {
        var mixer = new Mixer();
        // At 1000 samples a second these last 0.02 seconds and five minutes. The long one outlasts
        // the wait of 60 seconds. Mix is never called here, so without a device the sounds must
        // end by themselves.
        ISound brief = mixer.Load(Wav(1000, new short[20])), minutes = mixer.Load(Wav(1000, new short[300000]));
        brief.Play();
        minutes.Play();
        Assert.True(SpinWait.SpinUntil(() => !brief.Playing, 60000));
        Assert.True(minutes.Playing);
        Assert.Throws<InvalidDataException>(() => mixer.Load([1, 2, 3]));
    }
}

/*
 * Prints figures about finished sounds and about single voices and instruments. Loudness comes
 * from the weighted blocks of Loudness, while frequencies come from the windows of
 * Picture.Spectrum. Beats are turned into sample positions by the song's own time, so the sides
 * must be the rendering of the song they're given with. All results go to the console, nothing is
 * changed.
 */
namespace synthesizer;

/// <summary>Measures sounds for composers who can't listen to them.</summary>
public static class Measure
{
    public static void Print(Song song, float[][] sides)
    {
        double whole = Loudness.Of(sides);
        Console.WriteLine($"{song.Title}: {sides[0].Length / (double)Instrument.Rate:0.00} s, {whole:0.0} LUFS, peak {Db(sides.Max(s => s.Max(Math.Abs))):0.0} dB");
        double[] seconds = Loudness.Each(sides, 1);
        // Up to three seconds there's too little to compare, so the spread and the parts are left
        // out.
        if (seconds.Length > 3)
        {
            Console.WriteLine($"  seconds from {seconds.Min():0.0} to {seconds.Max():0.0} LUFS, {seconds.Count(s => Math.Abs(s - whole) <= 2) * 100 / seconds.Length} % within 2 dB; "
                + $"softest at {string.Join(' ', seconds.Select((s, i) => (s, i)).OrderBy(x => x.s).Take(6).Select(x => $"{x.i}s"))}");
            Console.WriteLine("  parts " + string.Join(", ", song.Parts.Zip(Each(song, sides), (p, l) => $"{p.Name} {l:0.0}")));
        }
        float[] middle = [.. sides[0].Zip(sides[1], (a, b) => (a + b) / 2)];
        Bands(middle);
        Console.WriteLine($"  sudden treble: {string.Join(' ', Clicks(middle).Take(8))}");
        // The seam can only be judged against the music itself, so the same measure is taken at
        // the starts of eight later bars. A seam far above them stands out.
        if (song.Loop)
            Console.WriteLine($"  bend at the seam {Db(Bend(sides[0], 0)):0} dB; at other bars {string.Join(' ', Enumerable.Range(1, 8).Select(b => $"{Db(Bend(sides[0], (int)(song.Time(b * song.BeatsInBar) * Instrument.Rate))):0}"))}");
    }

    /// <summary>Effects should lie within 4 dB of each other, and a tune's last seconds within 3 dB of its first.</summary>
    public static void Levels(string folder)
    {
        foreach (string text in Directory.GetFiles(folder, "*.txt").Order(StringComparer.Ordinal))
        {
            var song = SongText.Read(text);
            // Tunes that don't loop have no seam and aren't effects, so they are skipped.
            if (!song.Loop && !Path.GetFileName(text).StartsWith("se_")) continue;
            float[][] sides = Studio.Render(song);
            string level = song.Loop
                ? "jumps by " + string.Join(", ", new[] { 1, 2, 3 }.Select(s => $"{Jump(sides, s * Instrument.Rate):0.0}")) + " dB, over 1 to 3 seconds"
                : $"{Loudness.Of(sides):0.0} LUFS, as a whole {Loudness.Whole(sides):0.0}, on average {Db(Math.Sqrt(sides.Average(s => s.Average(x => x * x)))):0.0} dB";
            Console.WriteLine($"{Path.GetFileNameWithoutExtension(text),-24}{level}");
        }
    }

    /// <summary>
    /// Positive when the start is louder than the end, so 3.0 means that the loop gets 3 dB louder
    /// as it starts again. The sound must be at least as long as the size, or the slices throw.
    /// </summary>
    static double Jump(float[][] sides, int size) => Loudness.Whole([.. sides.Select(s => s[..size])]) - Loudness.Whole([.. sides.Select(s => s[^size..])]);

    /// <summary>Prints how the power is spread over the frequencies, and the strongest single frequency in the treble.</summary>
    static void Bands(float[] samples)
    {
        const int size = 4096;
        double[] edges = [20, 120, 350, 1000, 2500, 6000, 10000, 20000];
        double[] bands = new double[edges.Length - 1];
        var (worst, where, pitch) = (0.0, 0, 0.0);
        for (int at = 0; at < samples.Length; at += size)
        {
            double[] power = Picture.Spectrum(samples, at, size);
            // At 44100 samples a second a bin is 10.8 Hz wide, so bin 2, at 21.5 Hz, is the first
            // one above the lowest edge. A lower bin would get the band -1 and throw.
            for (int i = 2; i < power.Length; i++)
            {
                double hertz = (double)i * Instrument.Rate / size;
                // The last edge not above the frequency is the band: 440 Hz is past 350 but not
                // 1000, so band 2. From 20000 Hz on the index is one too high for a band, and the
                // power isn't counted.
                int band = Array.FindLastIndex(edges, e => hertz >= e);
                if (band < bands.Length) bands[band] += power[i];
                if (hertz > 6000 && power[i] > worst) (worst, where, pitch) = (power[i], at, hertz);
            }
        }
        // Each band is a share of the power in all bands: 0 dB would be everything, -10 dB a
        // tenth.
        Console.WriteLine("  bands " + string.Join(", ", bands.Select((b, i) => $"{edges[i]}-{edges[i + 1]} Hz {10 * Math.Log10(b / bands.Sum()):0} dB")));
        Console.WriteLine($"  strongest line above 6 kHz: {Db(Math.Sqrt(worst)):0} dB, {pitch:0} Hz at {where / (double)Instrument.Rate:0.0} s");
    }

    /// <summary>The sharpest corner of the wave within 5 ms around a sample. The sound is taken as a loop, so its end comes before its start.</summary>
    static double Bend(float[] side, int at)
    {
        // Adding the length first lets positions before the start wrap to the end, as % keeps the
        // sign of a negative number.
        float X(int i) => side[(i + side.Length) % side.Length];
        // The third difference is 0 on straight lines and parabolas, so smooth waves give little.
        // A step of 0.1 gives up to 0.2, which is -14 dB.
        return Enumerable.Range(at - 200, 400).Max(i => Math.Abs(X(i + 1) - 3 * X(i) + 3 * X(i - 1) - X(i - 2)));
    }

    /// <summary>Loudness of each part of a song.</summary>
    public static IEnumerable<double> Each(Song song, float[][] sides)
    {
        for (int i = 0; i < song.Parts.Count; i++)
        {
            int from = (int)(song.Time(song.Parts[i].Beat) * Instrument.Rate);
            // A part lasts until the next one begins, so the parts must be in order of time. The
            // last one also gets whatever rings on to the end of the sound.
            int to = i + 1 < song.Parts.Count ? (int)(song.Time(song.Parts[i + 1].Beat) * Instrument.Rate) : sides[0].Length;
            yield return Loudness.Whole([.. sides.Select(s => s[from..to])]);
        }
    }

    /// <summary>Moments of 1.5 ms whose treble stands far above the treble around them.</summary>
    static IEnumerable<string> Clicks(float[] samples)
    {
        const int size = 64;
        double[] fast = new double[samples.Length / size];
        for (int b = 0; b < fast.Length; b++)
            for (int i = Math.Max(4, b * size); i < (b + 1) * size; i++)
            {
                // Fourth difference: nearly nothing is left of what lies under 6 kHz.
                float d = samples[i] - 4 * samples[i - 1] + 6 * samples[i - 2] - 4 * samples[i - 3] + samples[i - 4];
                fast[b] += d * d / size;
            }
        for (int b = 8; b < fast.Length - 8; b++)
        {
            // Six blocks before and two after are averaged. Those from two before to five after
            // are left out, so that a click and its ringing don't raise the level it's compared
            // with.
            double around = (fast[(b - 8)..(b - 2)].Sum() + fast[(b + 6)..(b + 8)].Sum()) / 8;
            // The squares of the factors 1, 4, 6, 4, 1 add up to 70, by which the difference
            // raises the power of white noise, so dividing by it gives back the noise's own level.
            // The small numbers keep the logarithm finite in silence.
            var (level, over) = (Db(Math.Sqrt(fast[b] / 70)), 10 * Math.Log10((fast[b] + 1e-12) / (around + 1e-10)));
            if (over > 20 && level > -62) yield return $"{b * size / (double)Instrument.Rate:0.00}s({level:0} dB)";
        }
    }

    /// <summary>Loudness of each voice alone, part by part: the tune should lead by 3 dB or more.</summary>
    public static void Balance(Song song)
    {
        double whole = Loudness.Of(Studio.Mix(song));
        Console.WriteLine($"{"",-9}{string.Concat(song.Parts.Select(p => $"{p.Name,7}"))}");
        foreach (var voice in song.Voices)
        {
            float[][] alone = Studio.Mix(song, voice.Name);
            // Levels are shifted as if the whole mix were at the song's level: with a mix of -20,
            // a song level of -16 and a voice of -26, it prints -22. A voice more than 45 dB below
            // the mix gets a dot.
            Console.WriteLine($"{voice.Name,-9}{string.Concat(Each(song, alone).Select(l => l < whole - 45 ? "      ." : $"{l + song.Level - whole,7:0}"))}");
        }
    }

    /// <summary>Each recipe at three pitches: how far out of tune, how loud, how bright, how soon after its start it is loud.</summary>
    public static void Voices()
    {
        foreach (var (name, instrument) in Recipes.All)
            foreach (double pitch in (double[])[130.81, 440, 1046.5])
            {
                // The fixed seed gives the same random numbers on each run, so that figures can be
                // compared after a recipe is changed.
                float[] samples = instrument.Play([new(0, 1, pitch, 0.7)], new Random(1)).First().Samples;
                // Starting 2000 samples in keeps most of the attack out of the pitch.
                double[] power = Picture.Spectrum(samples, 2000, 32768);
                double bin = pitch * 32768 / Instrument.Rate;
                // Only bins within about 5 % of the wanted pitch are searched, so a stronger
                // overtone isn't taken for the note. A recipe more than about 85 cents off can't
                // be measured.
                int top = Enumerable.Range((int)(bin * 0.95), (int)(bin * 0.1) + 3).MaxBy(i => power[i]);
                var (a, b, c) = (Math.Log(power[top - 1] + 1e-15), Math.Log(power[top] + 1e-15), Math.Log(power[top + 1] + 1e-15));
                // A bin is about 18 cents wide at the lowest pitch, too coarse for tuning. A
                // parabola through the logarithms of the top bin and its neighbours finds the peak
                // between bins; with equal neighbours it's exactly at the top bin.
                double cents = 1200 * Math.Log2((top + (a - c) / (2 * (a - 2 * b + c))) / bin);
                double middle = power.Select((p, i) => p * i).Sum() / power.Sum() * Instrument.Rate / 32768;
                int half = Array.FindIndex(samples, s => Math.Abs(s) > 0.7 * samples.Max(Math.Abs)) * 1000 / Instrument.Rate;
                Console.WriteLine($"{name,-10}{pitch,6:0} Hz {cents,6:0.0} cents {Loudness.Whole([samples, samples]),6:0.0} LUFS, middle of the spectrum {middle,5:0} Hz, speaks in {half} ms");
            }
    }

    /// <summary>
    /// For amplitudes; a power needs its square root taken first. Silence gives -180 instead of
    /// minus infinity.
    /// </summary>
    static double Db(double value) => 20 * Math.Log10(value + 1e-9);
}

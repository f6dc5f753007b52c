using System.Numerics;
using System.Runtime.InteropServices;

namespace synthesizer;

/// <summary>
/// Tells what is heard in a recording of the running game: which tunes and jingles, from which second of theirs on and how loud, and which effects.
/// What has been found is taken out of the recording, and the rest is listened to again.
/// </summary>
public static class Listener
{
    private const int Rate = Instrument.Rate, Look = Rate / 4;
    /// <summary>
    /// A whole second is compared with each tune, as a shorter piece may sound like other tunes with the same chords: first roughly, with 16 samples averaged
    /// into one, then exactly at the 16 likeliest positions.
    /// </summary>
    private const int Thin = 16, SearchLook = Rate, LikelyPlaces = 16;
    private const int Piece = 1 << 18, EffectLook = Rate / 5;
    /// <summary>
    /// How alike two sounds have to be, from 0 to 1; the decibels below which there's silence; and how loud a sound must at least be, as a share of the
    /// loudness in its file.
    /// </summary>
    private const double TuneLikeness = 0.3, EffectLikeness = 0.7, Silence = -60, SoftestTune = 0.01;
    /// <summary>
    /// In decibels. A tune that was found is taken out of the recording. If the rest of a second is anywhere softer than this, it's taken for effects, which
    /// have pauses, and no other tune is looked for.
    /// </summary>
    private const double Rest = -35;

    /// <summary>A tune as it was heard. A position in the recording plus the shift is the position in the tune.</summary>
    private sealed record Stretch(Known Tune, int Shift)
    {
        public int From { get; set; } = int.MaxValue;
        public List<double> Gains { get; } = [];
        public int Place(int at) => (int)(((long)at + Shift) % Tune.Samples.Length);
    }

    private sealed class Known(string name, float[] samples)
    {
        public string Name => name;
        public float[] Samples => samples;

        /// <summary>
        /// For the rough search, which compares averages of a few samples each: the spectrum of these averages, and the running sum of their power.
        /// </summary>
        public Complex[] Spectrum { get; private set; } = [];
        public double[] Power { get; private set; } = [];

        public void PrepareSearch()
        {
            float[] thin = MakeThin([.. samples, .. samples[..SearchLook]]);
            Spectrum = Turn(thin, (int)BitOperations.RoundUpToPowerOf2((uint)thin.Length));
            Power = Sum(thin);
        }
    }

    /// <summary>The recording is what SDL's "disk" driver writes: stereo, 32 bits a sample.</summary>
    public static void Print(string folder, string recording)
    {
        var songs = Directory.GetFiles(folder, "*.ogg").Order(StringComparer.Ordinal).AsParallel().AsOrdered()
            .Select(file => new Known(Path.GetFileNameWithoutExtension(file), Middle(Files.ReadOgg(file)))).ToLookup(song => !song.Name.StartsWith("se_"));
        songs[true].AsParallel().ForAll(tune => tune.PrepareSearch());
        float[] heard = Read(recording);
        List<(double Time, string Text)> lines = [.. FindSilence(heard)];
        // A tune heard for less than two seconds isn't listed: it was an effect that sounds like the tune.
        lines.AddRange(FindTunes([.. songs[true]], heard).Where(tune => tune.Gains.Count * Look >= 2 * Rate).Select(Describe));
        lines.AddRange(FindEffects([.. songs[false]], heard));
        foreach ((double time, string text) in lines.Order()) Console.WriteLine($"{time,8:0.00}  {text}");

        static (double, string) Describe(Stretch t)
        {
            double gain = t.Gains.Order().ElementAt(t.Gains.Count / 2), length = t.Gains.Count * Look;
            // A tune that seems to start right before its end has really started at its beginning.
            int place = t.Place(t.From) + Look < t.Tune.Samples.Length ? t.Place(t.From) : 0;
            return (t.From / (double)Rate, $"{t.Tune.Name} from {place / (double)Rate:0.0} s on, for {length / Rate:0.0} s, at {Db(gain):0.0} dB");
        }
    }

    private static float[] Read(string file)
    {
        ReadOnlySpan<float> stereo = MemoryMarshal.Cast<byte, float>(File.ReadAllBytes(file));
        float[] middle = new float[stereo.Length / 2];
        for (int i = 0; i < middle.Length; i++) middle[i] = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
        return middle;
    }

    private static float[] Middle(float[][] sides) => [.. sides[0].Zip(sides[^1], (l, r) => (l + r) / 2)];

    private static float[] MakeThin(float[] samples) => [.. samples.Chunk(Thin).Select(few => few.Average())];

    private static IEnumerable<(double, string)> FindSilence(float[] heard)
    {
        for (int at = 0, from = -1; at <= heard.Length; at += Look)
        {
            bool isSilent = at + Look <= heard.Length && GetLoudness(heard, at) < Silence;
            if (isSilent && from < 0) from = at;
            if (isSilent || from < 0) continue;
            yield return (from / (double)Rate, $"- silence for {(at - from) / (double)Rate:0.0} s");
            from = -1;
        }
    }

    // Tunes

    private static List<Stretch> FindTunes(Known[] tunes, float[] heard)
    {
        List<Stretch> all = [], now = [];
        for (int at = 0; at + Look <= heard.Length; at += Look)
        {
            now.RemoveAll(tune => !TakeOut(tune, heard, at));
            // At the end of each second of the recording, that second is searched for a new tune.
            int from = at + Look - SearchLook;
            if (from < 0 || from % SearchLook != 0) continue;
            double softest = Enumerable.Range(0, SearchLook / Look).Min(i => GetLoudness(heard, from + i * Look));
            if (softest < (now.Count > 0 ? Rest : Silence)) continue;
            if (tunes.Select(tune => Search(tune, heard, from)).MaxBy(found => found.Likeness) is not ({ } next, > TuneLikeness)) continue;
            // If this tune was found before, it still goes on: a loud effect may only have hidden it.
            if (all.Find(tune => tune.Tune == next.Tune && tune.Place(0) == next.Place(0)) is { } known) next = known;
            else all.Add(next);
            for (int before = from - Look; before >= 0 && TakeOut(next, heard, before); before -= Look)
            {
            }
            bool goesOn = true;
            for (int then = from; then <= at; then += Look) goesOn = TakeOut(next, heard, then);
            if (goesOn) now.Add(next);
        }
        return all;
    }

    /// <summary>Takes a tune out of a quarter of a second of the recording. False when it isn't heard there any more.</summary>
    private static bool TakeOut(Stretch tune, float[] heard, int at)
    {
        float[] part = new float[Look];
        for (int i = 0; i < Look; i++) part[i] = tune.Tune.Samples[tune.Place(at + i)];
        double gain = Product(heard, at, part, 0, Look) / (Product(part, 0, part, 0, Look) + 1e-9);
        if (gain < SoftestTune || Likeness(heard, at, part, 0, Look) < TuneLikeness / 3) return false;
        for (int i = 0; i < Look; i++) heard[at + i] -= (float)gain * part[i];
        tune.Gains.Add(gain);
        tune.From = Math.Min(tune.From, at);
        return true;
    }

    private static (Stretch? Found, double Likeness) Search(Known tune, float[] heard, int at)
    {
        float[] look = MakeThin(heard[at..(at + SearchLook)]);
        double[] alike = Compare(tune.Spectrum, Turn(look, tune.Spectrum.Length));
        double power = Product(look, 0, look, 0, look.Length);
        int places = tune.Samples.Length / Thin;
        IEnumerable<int> likely = Enumerable.Range(0, places)
            .OrderByDescending(i => alike[i] / Math.Sqrt((tune.Power[i + look.Length] - tune.Power[i]) * power + 1e-9)).Take(LikelyPlaces);
        // The likely places are only rough. So the best position is looked for around each of them, sample by sample.
        float[] around = [.. tune.Samples[^Thin..], .. tune.Samples, .. tune.Samples[..(SearchLook + Thin)]];
        (int Shift, double Likeness) best = likely.SelectMany(place => Enumerable.Range(place * Thin, 2 * Thin + 1)).Distinct().AsParallel()
            .Select(i => (i - Thin, Likeness(heard, at, around, i, SearchLook))).MaxBy(x => x.Item2);
        return (new Stretch(tune, best.Shift - at + (at / tune.Samples.Length + 1) * tune.Samples.Length), best.Likeness);
    }

    // Effects

    private static IEnumerable<(double, string)> FindEffects(Known[] effects, float[] heard)
    {
        var spectra = effects.AsParallel().AsOrdered().Select(effect => Turn(effect.Samples[..Math.Min(EffectLook, effect.Samples.Length)], Piece)).ToArray();
        var found = new List<(int At, int Effect, double Likeness, double Gain)>();
        for (int start = 0; start < heard.Length; start += Piece - EffectLook)
        {
            float[] piece = heard[start..Math.Min(start + Piece, heard.Length)];
            double[] power = Sum(piece);
            Complex[] spectrum = Turn(piece, Piece);
            found.AddRange(Enumerable.Range(0, effects.Length).AsParallel().SelectMany(e =>
            {
                double[] alike = Compare(spectrum, spectra[e]);
                float[] samples = effects[e].Samples;
                int length = Math.Min(EffectLook, samples.Length);
                double own = Product(samples, 0, samples, 0, length);
                return Enumerable.Range(0, Math.Max(0, piece.Length - length))
                    .Where(i => alike[i] / own > SoftestTune && alike[i] > EffectLikeness * Math.Sqrt((power[i + length] - power[i]) * own))
                    .Select(i => (start + i, e, alike[i] / Math.Sqrt((power[i + length] - power[i]) * own), alike[i] / own)).ToArray();
            }));
        }
        // Where several effects are found around one moment, only the one that sounds most like the recording counts. An effect that rings on also sounds like
        // its own beginning: if it's found again within a second, but much softer, that doesn't count.
        (int At, int Effect, double Likeness, double Gain) last = (-Rate, -1, 0, 0);
        foreach (var (at, effect, likeness, gain) in found.OrderBy(x => x.At).ToArray())
        {
            if (at < last.At + EffectLook / 2 || effect == last.Effect && at < last.At + Rate && gain < last.Gain / 2) continue;
            var best = found.Where(x => x.At >= at && x.At < at + EffectLook / 2).MaxBy(x => x.Likeness);
            last = best;
            yield return (best.At / (double)Rate, $"    {effects[best.Effect].Name} at {Db(best.Gain):0.0} dB");
        }
    }

    // Calculations

    private static double GetLoudness(float[] heard, int at) => Db(Math.Sqrt(Product(heard, at, heard, at, Look) / Look));

    private static double Product(float[] a, int from, float[] b, int start, int length)
    {
        double sum = 0;
        for (int i = 0; i < length; i++) sum += (double)a[from + i] * b[start + i];
        return sum;
    }

    private static double Likeness(float[] a, int from, float[] b, int start, int length) =>
        Product(a, from, b, start, length) / Math.Sqrt(Product(a, from, a, from, length) * Product(b, start, b, start, length) + 1e-9);

    /// <summary>The summed power of all samples before each one.</summary>
    private static double[] Sum(float[] samples)
    {
        double[] sums = new double[samples.Length + 1];
        for (int i = 0; i < samples.Length; i++) sums[i + 1] = sums[i] + (double)samples[i] * samples[i];
        return sums;
    }

    private static Complex[] Turn(float[] samples, int size)
    {
        var data = new Complex[size];
        for (int i = 0; i < samples.Length; i++) data[i] = samples[i];
        Picture.Turn(data);
        return data;
    }

    /// <summary>The product of two sounds, given by their spectra, for each position in the long one at which the short one may begin.</summary>
    private static double[] Compare(Complex[] whole, Complex[] part)
    {
        Complex[] data = [.. whole.Zip(part, (a, b) => Complex.Conjugate(a) * b)];
        Picture.Turn(data);
        return [.. data.Select(c => c.Real / data.Length)];
    }

    private static double Db(double value) => 20 * Math.Log10(value + 1e-9);
}

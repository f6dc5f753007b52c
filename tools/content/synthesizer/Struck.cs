namespace synthesizer;

/// <summary>One partial of a struck thing: pitch in hertz, level, seconds until it is 60 dB down.</summary>
public readonly record struct Partial(double Pitch, double Level, double Ring);

/// <summary>
/// Strings, bars and bells: set off once, then a sum of partials that die away, each at its own pace.
/// </summary>
public sealed class Struck(Func<double, double, IEnumerable<Partial>> partials) : Instrument
{
    /// <summary>Seconds a note goes on when its time is up; 0 = it rings out.</summary>
    public double Damp { get; init; }
    /// <summary>For how many seconds the start of a note is softened: long for a hammer of felt, short for a fingernail.</summary>
    public double Touch { get; init; } = 0.002;
    /// <summary>Level and pitch of the knock of finger or mallet.</summary>
    public double Knock { get; init; }
    public double KnockPitch { get; init; } = 900;

    public override IEnumerable<Take> Play(Tone[] phrase, Random chance)
    {
        foreach (var tone in phrase) yield return new(tone.Start, Strike(tone, chance));
    }

    float[] Strike(Tone tone, Random chance)
    {
        var all = partials(tone.Pitch, tone.Force).Where(p => p.Pitch < 11000 && p.Level > 1e-4).ToArray();
        double loudness = Math.Sqrt(all.Sum(p => Math.Pow(p.Level * Ear(p.Pitch), 2)));
        double gain = 0.25 * Math.Pow(tone.Force, 1.6) / loudness;
        double ring = Math.Min(all.Max(p => p.Ring), Damp > 0 ? tone.Length + Damp : 7);
        float[] samples = new float[(int)(ring * Rate)];
        foreach (var p in all)
        {
            // Turning an arrow that gets shorter is the cheapest way to compute a sine that dies away.
            double angle = 2 * Math.PI * p.Pitch / Rate;
            double shrink = Math.Pow(0.001, 1 / (p.Ring * Rate));
            var (cos, sin) = (Math.Cos(angle) * shrink, Math.Sin(angle) * shrink);
            var (x, y) = (gain * p.Level, 0.0);
            int count = Math.Min(samples.Length, (int)(p.Ring * 1.3 * Rate));
            for (int i = 0; i < count; i++)
            {
                samples[i] += (float)y;
                (x, y) = (x * cos - y * sin, x * sin + y * cos);
            }
        }
        if (Knock > 0)
        {
            var band = new Band(0.7);
            for (int i = 0; i < Math.Min(samples.Length, 1500); i++)
                samples[i] += (float)(band.Next(chance.NextDouble() * 2 - 1, KnockPitch) * Knock * gain * Math.Exp(-i / 260.0));
        }
        int touch = (int)(Touch * Rate);
        for (int i = 0; i < touch && i < samples.Length; i++) samples[i] *= 0.5f - 0.5f * MathF.Cos(MathF.PI * i / touch);
        int fade = Math.Min(samples.Length, (int)((Damp > 0 ? Damp : 0.3) * Rate));
        for (int i = 0; i < fade; i++)
        {
            float left = (float)i / fade;
            samples[^(i + 1)] *= left * left * (3 - 2 * left);
        }
        return samples;
    }

    /// <summary>A plucked string. at = where along it; tone = pitch above which it turns dull; ring = seconds at c4.</summary>
    public static IEnumerable<Partial> String(double pitch, double force, double at, double tone, double ring, Func<double, double> body)
    {
        for (int k = 1; k < 40 && k * pitch < 9000; k++)
        {
            double p = k * pitch * Math.Sqrt(1 + 0.00006 * k * k);
            double dull = p / (tone * (0.5 + force));
            double level = Math.Abs(Math.Sin(Math.PI * k * at)) / k / (1 + dull * dull) * body(p);
            double time = ring * Math.Sqrt(261 / pitch) / (1 + 0.12 * (k - 1) + p / 5000);
            // A string swings in two planes, at pitches that differ a little: the second one gives the slow shimmer.
            yield return new(p, level, time);
            yield return new(p * 1.0007 + 0.15, level * 0.45, time * 0.6);
        }
    }

    /// <summary>Bars and bells: partials given as (ratio, level, ring), the ring in seconds at c5.</summary>
    public static IEnumerable<Partial> Bar(double pitch, double force, params (double Ratio, double Level, double Ring)[] parts)
    {
        foreach (var (ratio, level, ring) in parts)
            yield return new(pitch * ratio, ratio == 1 ? level : level * (0.25 + force), ring * Math.Pow(523 / pitch, 0.6));
    }
}

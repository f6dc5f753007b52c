/*
 * Plays a phrase as one unbroken stream of samples per player. Play spreads the players in time
 * and tuning, and Sing runs the phrase through a single oscillator whose phase, pitch and level
 * carry over from note to note. The oscillator reads tables of one cycle, a soft and a loud one
 * for each pitch, which Cycle builds from overtones and the field waves keeps. The louder the
 * tone, the more of the loud table is heard.
 */
using System.Collections.Concurrent;

namespace synthesizer;

/// <summary>
/// Winds and bows: one breath carries a phrase. One wave is repeated all the time; it gets brighter as the
/// tone grows louder, glides to the next note and trembles on long ones.
/// </summary>
public sealed class Blown(Func<int, double, double> overtone) : Instrument
{
    const int Size = 2048;

    public double Attack { get; init; } = 0.04;
    public double Release { get; init; } = 0.09;
    /// <summary>How far the tone dips between two notes of a phrase: 0 slurred, 1 parted.</summary>
    public double Tongue { get; init; } = 0.45;
    /// <summary>Depth in cents, rate in hertz, seconds before it sets in.</summary>
    public (double Depth, double Rate, double Delay) Vibrato { get; init; } = (10, 5, 0.25);
    public double Breath { get; init; }
    public int Players { get; init; } = 1;
    /// <summary>How many cents too low and too high the outermost of several players are.</summary>
    public double Apart { get; init; } = 7;
    /// <summary>
    /// Hertz at which the overtones are gone. They weaken from half of it on: with 9000, one at
    /// 6750 has half its strength.
    /// </summary>
    public double Top { get; init; } = 9000;
    public Func<double, double> Body { get; init; } = _ => 1;

    /// <summary>
    /// Keyed by hundredths of a hertz. The tables depend otherwise only on values fixed at
    /// construction, so they never go stale.
    /// </summary>
    readonly ConcurrentDictionary<int, (float[] Soft, float[] Loud)> waves = new();

    public override bool Sings => true;

    public override IEnumerable<Take> Play(Tone[] phrase, Random chance)
    {
        for (int p = 0; p < Players; p++)
        {
            // Three players stand at -1, 0 and 1. A single one is set to 0, as the formula would
            // divide by zero.
            double place = Players == 1 ? 0 : 2.0 * p / (Players - 1) - 1;
            yield return new(phrase[0].Start + (Players > 1 ? chance.NextDouble() * 0.018 : 0), Sing(phrase, chance, place * Apart), place * 0.6);
        }
    }

    float[] Sing(Tone[] phrase, Random chance, double cents)
    {
        // The tail of seven releases lets the level die away before the samples end.
        float[] samples = new float[(int)((phrase[^1].End - phrase[0].Start + Release * 7) * Rate)];
        double phase = chance.NextDouble();
        double tremble = chance.NextDouble();
        double rate = Vibrato.Rate * (0.93 + 0.14 * chance.NextDouble());
        // After Attack seconds one smoother has covered 1 - exp(-2.2), about 89 % of the way.
        double rise = 1 - Math.Exp(-2.2 / (Attack * Rate));
        double fall = 1 - Math.Exp(-2.2 / (Release * Rate));
        // Glide is applied once in 16 samples, hence the 16; its time constant is 6 ms.
        double glide = 1 - Math.Exp(-16 / (0.006 * Rate));
        // Pitch is counted in octaves, so glides are even to the ear. The phrase starts 24 cents
        // flat and slides up.
        double pitch = Math.Log2(phrase[0].Pitch) - 0.02;
        var (first, level, step, wander, pulse, air) = (0.0, 0.0, 0.0, 0.0, 1.0, new Band(0.5));
        int at = -1;
        var (wave, old, change) = (Wave(phrase[0].Pitch), Wave(phrase[0].Pitch), 1.0);
        for (int i = 0; i < samples.Length; i++)
        {
            double time = phrase[0].Start + (double)i / Rate;
            while (at + 1 < phrase.Length && time >= phrase[at + 1].Start)
            {
                at++;
                (old, wave, change) = (wave, Wave(phrase[at].Pitch), 0);
            }
            var tone = phrase[Math.Max(at, 0)];
            double since = time - tone.Start;
            // Slow movements are worked out once in 16 samples to save time. Wander is a random
            // walk that is pulled back to zero; step is in cycles per sample.
            if (i % 16 == 0)
            {
                wander += (chance.NextDouble() - 0.5) * 0.25 - wander * 0.004;
                tremble += rate * 16 / Rate;
                pitch += (Math.Log2(tone.Pitch) - pitch) * glide;
                double shake = Math.Clamp((since - Vibrato.Delay) / 0.4, 0, 1) * Math.Sin(2 * Math.PI * tremble);
                step = Math.Pow(2, pitch + (cents + wander + Vibrato.Depth * shake) / 1200) / Rate;
                pulse = 1 + 0.006 * Vibrato.Depth * shake + 0.04 * wander;
            }
            double aim = 0.0;
            if (time < tone.End)
            {
                double swell = 0.9 + 0.18 * Math.Sin(Math.PI * Math.Min(1, since / Math.Max(tone.Length, 0.5)));
                // Only notes after the first dip, for their first 30 ms.
                aim = Math.Pow(tone.Force, 1.6) * swell * (at > 0 && since < 0.03 ? 1 - Tongue : 1);
            }
            // Two smoothers in a row: the tone starts and ends without a corner.
            first += (aim - first) * (aim > first ? rise : fall);
            level += (first - level) * (first > level ? rise : fall);
            phase += step;
            // Read needs a phase below 1 to stay within the table.
            if (phase >= 1) phase -= 1;
            change = Math.Min(1, change + 1 / (0.02 * Rate));
            double open = Math.Min(1, level * 1.3);
            double value = Read(wave, phase, open);
            if (change < 1) value = value * change + Read(old, phase, open) * (1 - change);
            if (Breath > 0) value += air.Next(chance.NextDouble() * 2 - 1, tone.Pitch * 2) * Breath * (1 + 2.5 * Math.Exp(-since / 0.04));
            samples[i] = (float)(value * level * pulse * 0.25 / Math.Sqrt(Players));
        }
        return samples;
    }

    static double Read((float[] Soft, float[] Loud) wave, double phase, double open)
    {
        double x = phase * Size;
        int i = (int)x;
        double part = x - i;
        double soft = wave.Soft[i] + (wave.Soft[i + 1] - wave.Soft[i]) * part;
        return soft + (wave.Loud[i] + (wave.Loud[i + 1] - wave.Loud[i]) * part - soft) * open;
    }

    (float[] Soft, float[] Loud) Wave(double pitch) =>
        waves.GetOrAdd((int)Math.Round(pitch * 100), _ => (Cycle(pitch, 0.15), Cycle(pitch, 1)));

    float[] Cycle(double pitch, double force)
    {
        // The extra sample repeats the first, so Read can interpolate past the last step.
        float[] wave = new float[Size + 1];
        double sum = 0.0;
        for (int k = 1; k < 48 && k * pitch < Top; k++)
        {
            double level = overtone(k, force) * Body(k * pitch) * Math.Min(1, 2 - 2 * k * pitch / Top);
            sum += Math.Pow(level * Ear(k * pitch), 2);
            // The term with k * k keeps the overtones from peaking together. It is the same in all
            // tables, so they blend without cancelling each other.
            for (int i = 0; i <= Size; i++) wave[i] += (float)(level * Math.Sin(2 * Math.PI * (k * i / (double)Size + k * k * 0.13)));
        }
        // Evens out the loudness as weighted by Ear, so that pitch and force change only the
        // colour; Sing adds the level.
        float gain = (float)(1 / Math.Sqrt(sum));
        for (int i = 0; i <= Size; i++) wave[i] *= gain;
        return wave;
    }
}

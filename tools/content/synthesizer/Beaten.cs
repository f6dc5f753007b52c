namespace synthesizer;

/// <summary>Drums, shakers, thuds, wind and water: a falling tone and a puff of filtered noise.</summary>
public sealed class Beaten : Instrument
{
    /// <summary>
    /// Hertz at the blow and after it. A note with a pitch of its own replaces the second value and changes the first in the same proportion.
    /// </summary>
    public (double From, double To) Pitch { get; init; } = (200, 100);
    public double Level { get; init; }
    public double Ring { get; init; } = 0.2;

    /// <summary>
    /// The middle frequency of the noise at the start and at the end. <see cref="Width"/> tells how broad the noise is: 0.2 is nearly a whistle, 1.5 is broad.
    /// </summary>
    public (double From, double To) Middle { get; init; } = (2000, 2000);
    public double Width { get; init; } = 1;
    public double Noise { get; init; }
    public double Rise { get; init; } = 0.001;
    public double Fade { get; init; } = 0.05;

    public override IEnumerable<Take> Play(Tone[] phrase, Random chance)
    {
        foreach (var tone in phrase) yield return new(tone.Start, Beat(tone, chance));
    }

    float[] Beat(Tone tone, Random chance)
    {
        double seconds = Math.Max(Level > 0 ? Ring * 1.1 : 0, Noise > 0 ? Rise + Fade * 1.1 : 0);
        float[] samples = new float[(int)(seconds * Rate)];
        double gain = 0.3 * Math.Pow(tone.Force, 1.6);
        double end = tone.Pitch > 0 ? tone.Pitch : Pitch.To;
        double start = end * Pitch.From / Pitch.To;
        var (phase, one, two) = (0.0, new Band(Width), new Band(Width));
        for (int i = 0; i < samples.Length; i++)
        {
            double time = (double)i / Rate;
            double value = 0;
            if (Level > 0)
            {
                phase += (end + (start - end) * Math.Exp(-time / 0.03)) / Rate;
                value = Level * Math.Sin(2 * Math.PI * phase) * Math.Exp(-6.9 * time / Ring) * Math.Min(1, time / 0.002);
            }
            if (Noise > 0)
            {
                double part = Math.Min(1, time / (Rise + Fade));
                double middle = Middle.From * Math.Pow(Middle.To / Middle.From, part);
                double up = Math.Min(1, time / Rise);
                double shape = up * up * (3 - 2 * up) * Math.Exp(-6.9 * Math.Max(0, time - Rise) / Fade);
                value += Noise * 2.5 * shape * two.Next(one.Next(chance.NextDouble() * 2 - 1, middle), middle);
            }
            samples[i] = (float)(value * gain);
        }
        int fade = Math.Min(samples.Length, 200);
        for (int i = 0; i < fade; i++) samples[^(i + 1)] *= i / (float)fade;
        return samples;
    }
}

namespace synthesizer;

/// <summary>A note as an instrument hears it: seconds, hertz (0 = its own pitch), force 0 to 1.</summary>
public readonly record struct Tone(double Start, double Length, double Pitch, double Force)
{
    public double End => Start + Length;
}

/// <summary>Samples to be mixed into the song, and the time in seconds at which they start. The pan, -1 to 1, is added to the voice's own.</summary>
public sealed record Take(double Start, float[] Samples, double Pan = 0);

/// <summary>A way to make sound. Three exist: <see cref="Struck"/>, <see cref="Blown"/>, <see cref="Beaten"/>.</summary>
public abstract class Instrument
{
    public const int Rate = 44100;

    /// <summary>True when notes that touch are played on one breath or bow.</summary>
    public virtual bool Sings => false;

    public abstract IEnumerable<Take> Play(Tone[] phrase, Random chance);

    /// <summary>How loud the ear finds a partial at this pitch, against one at 1 kHz.</summary>
    protected static double Ear(double pitch) => pitch * pitch / (pitch * pitch + 90.0 * 90) * (1 + 0.5 * pitch * pitch / (pitch * pitch + 2000.0 * 2000));

    /// <summary>The gain of a resonance, which is highest at its centre. What an instrument's body does to the sound is made of several of these.</summary>
    public static double Bump(double pitch, double centre, double octaves, double gain)
    {
        double x = Math.Log2(pitch / centre) / octaves;
        return Math.Pow(10, gain * Math.Exp(-x * x) / 20);
    }
}

/// <summary>A resonator: band-pass with a moving centre.</summary>
public struct Band(double width)
{
    double low, band;

    public double Next(double input, double pitch)
    {
        double f = 2 * Math.Sin(Math.PI * Math.Min(pitch, 10000) / Instrument.Rate / 2);
        for (int i = 0; i < 2; i++)
        {
            low += f * band;
            band += f * (input - low - width * band);
        }
        return band * width;
    }
}

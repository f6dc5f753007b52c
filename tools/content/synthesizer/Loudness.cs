/*
 * Weighs each side with two filters, cuts it into blocks and adds up the mean power of the sides,
 * which is then turned into LUFS. The calculation stays in power until the end, because averages
 * of decibels would come out wrong. The sides must be equally long.
 */
namespace synthesizer;

/// <summary>How loud people find a sound: the usual broadcast measure (weighted, gated), in LUFS.</summary>
public static class Loudness
{
    public static double Whole(float[][] sides)
    {
        double[] blocks = Blocks(sides, 0.4, 0.1);
        // Silence leaves no block above -70 LUFS, so a tiny power stands in and the average still
        // has a value.
        double[] heard = blocks.Where(b => b > Power(-70)).DefaultIfEmpty(1e-12).ToArray();
        // A tenth of the average power is 10 dB below it. The loudest block always passes this
        // gate.
        double gate = heard.Average() * 0.1;
        return Level(heard.Where(b => b >= gate).Average());
    }

    /// <summary>How loud a sound is. Music is measured as a whole, an effect by its loudest fifth of a second, which is what is noticed.</summary>
    public static double Of(float[][] sides) =>
        sides[0].Length > 4 * Instrument.Rate ? Whole(sides) : Level(Blocks(sides, 0.2, 0.02).Max());

    public static double[] Each(float[][] sides, double seconds) => [.. Blocks(sides, seconds, seconds).Select(Level)];

    public static double Level(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);
    static double Power(double level) => Math.Pow(10, (level + 0.691) / 10);

    static double[] Blocks(float[][] sides, double seconds, double hop)
    {
        float[][] weighted = sides.Select(Weigh).ToArray();
        int size = Math.Min((int)(seconds * Instrument.Rate), sides[0].Length);
        int step = Math.Max(1, (int)(hop * Instrument.Rate));
        // A sound shorter than a block gives one block of its own length. Otherwise a rest too
        // short for a full block isn't measured: 3.5 s in steps of 1 s give 3 blocks.
        double[] blocks = new double[Math.Max(1, (sides[0].Length - size) / step + 1)];
        for (int b = 0; b < blocks.Length; b++)
            foreach (float[]? side in weighted)
            {
                double sum = 0.0;
                for (int i = b * step; i < b * step + size; i++) sum += (double)side[i] * side[i];
                blocks[b] += sum / size;
            }
        return blocks;
    }

    static float[] Weigh(float[] side)
    {
        double k = Math.Tan(Math.PI * 1681.97445 / Instrument.Rate);
        var (high, q) = (Math.Pow(10, 3.99984385 / 20), 0.70717524);
        double band = Math.Pow(high, 0.49966678);
        double a0 = 1 + k / q + k * k;
        float[] shelf = Filter(side, (high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0, 2 * (k * k - 1) / a0,
            (1 - k / q + k * k) / a0);
        // The second filter takes out the lowest bass: its factors 1, -2, 1 add up to 0, so a
        // constant offset doesn't count.
        k = Math.Tan(Math.PI * 38.1354709 / Instrument.Rate);
        a0 = 1 + k / 0.50032704 + k * k;
        return Filter(shelf, 1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / 0.50032704 + k * k) / a0);
    }

    static float[] Filter(float[] input, double b0, double b1, double b2, double a1, double a2)
    {
        float[] output = new float[input.Length];
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        for (int i = 0; i < input.Length; i++)
        {
            // The last two outputs are fed back unrounded, as doubles.
            double y = b0 * input[i] + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, input[i], y1, y);
            output[i] = (float)y;
        }
        return output;
    }
}

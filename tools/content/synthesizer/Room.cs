/*
 * Adds reverberation to a mix: Add blurs the two sent channels, feeds them sample by sample into
 * circular delay lines whose outputs are mixed and fed back, and adds what is heard to the output.
 * Studio.Mix passes its wet channels as send and its dry ones as output.
 */
namespace synthesizer;

/// <summary>A small hall: sixteen delay lines that feed one another and lose their treble on the way.</summary>
public sealed class Room(double seconds)
{
    /// <summary>
    /// In samples, so about 25 to 93 ms. The loops and buffers in Add count on exactly sixteen
    /// entries.
    /// </summary>
    static readonly int[] Lengths = [1123, 1301, 1487, 1657, 1871, 2053, 2239, 2411, 2633, 2837, 3049, 3253, 3467, 3671, 3889, 4091];

    public void Add(float[][] send, float[][] output)
    {
        float[][] lines = Lengths.Select(l => new float[l]).ToArray();
        // What a line keeps per pass, so that the echo is 60 dB down after the given seconds: at
        // 1.5 s, 0.89 for 1123 samples and 0.65 for 4091.
        float[] keep = Lengths.Select(l => (float)Math.Pow(0.001, l / (seconds * Instrument.Rate))).ToArray();
        float[] dull = new float[16];
        int[] at = new int[16];
        Span<float> heard = stackalloc float[16];
        var (left, right) = (Blur(send[0], 0), Blur(send[1], 1));
        for (int i = 0; i < left.Length; i++)
        {
            float l = 0, r = 0;
            for (int n = 0; n < 16; n++)
            {
                dull[n] += (lines[n][at[n]] * keep[n] - dull[n]) * 0.55f;
                heard[n] = dull[n];
                if (n % 2 == 0) l += (n & 2) == 0 ? heard[n] : -heard[n];
                else r += (n & 2) == 0 ? heard[n] : -heard[n];
            }
            output[0][i] += l * 0.35f;
            output[1][i] += r * 0.35f;
            // Four rounds of sums and differences spread each line over all sixteen and make the
            // whole four times larger; the factor 0.25 below undoes that, or the feedback would
            // grow.
            for (int half = 1; half < 16; half *= 2)
                for (int n = 0; n < 16; n++)
                    if ((n & half) == 0) (heard[n], heard[n | half]) = (heard[n] + heard[n | half], heard[n] - heard[n | half]);
            for (int n = 0; n < 16; n++)
            {
                lines[n][at[n]] = heard[n] * 0.25f + (n % 2 == 0 ? left[i] : right[i]);
                if (++at[n] == lines[n].Length) at[n] = 0;
            }
        }
    }

    /// <summary>Takes the lows and the sharp edges out and smears each start, so that no single echo is heard.</summary>
    static float[] Blur(float[] input, int side)
    {
        float[] output = new float[input.Length];
        float low = 0, high = 0;
        // The first 500 samples stay silent, which delays the echo by 11 ms.
        for (int i = 500; i < input.Length; i++)
        {
            low += (input[i - 500] - low) * 0.028f;
            high += (input[i - 500] - low - high) * 0.5f;
            output[i] = high;
        }
        // All-pass filters smear in time but keep the balance of pitches. Their lengths differ per
        // side, so left and right do not echo alike.
        foreach (int length in (int[])[113 + 6 * side, 337 - 8 * side, 241 + 10 * side, 521 - 12 * side])
        {
            float[] line = new float[length];
            for (int i = 0; i < output.Length; i++)
            {
                float old = line[i % length];
                float value = output[i] - 0.6f * old;
                line[i % length] = value;
                output[i] = old + 0.6f * value;
            }
        }
        return output;
    }
}

/*
 * Draws into an array of pixels and writes it as a PNG, with the file format done by hand. Roll
 * and Signal each make a picture, fill it from back to front, as later boxes cover earlier ones,
 * and save it at the end. Spectrum and the Fourier transform under it also serve other classes as
 * plain calculations, without a picture.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;

namespace synthesizer;

/// <summary>Pictures for composers who can't listen: the notes on a roll, the signal as wave, loudness and spectrum.</summary>
public sealed class Picture(int width, int height)
{
    /// <summary>
    /// Row by row from the top, with red, green and blue for each pixel, just as the PNG rows need
    /// them.
    /// </summary>
    readonly byte[] pixels = new byte[width * height * 3];

    void Set(int x, int y, int colour)
    {
        // What lies outside is dropped, so callers may draw notes and lines that run over the
        // edge.
        if (x < 0 || y < 0 || x >= width || y >= height) return;
        int at = (y * width + x) * 3;
        (pixels[at], pixels[at + 1], pixels[at + 2]) = ((byte)(colour >> 16), (byte)(colour >> 8), (byte)colour);
    }

    void Box(int x, int y, int w, int h, int colour)
    {
        for (int i = 0; i < w; i++)
            for (int j = 0; j < h; j++) Set(x + i, y + j, colour);
    }

    /// <summary>
    /// Pitch upwards, time to the right, a colour for each voice. Grey lines are beats and bars, white lines begin a part, and a stripe marks each C.
    /// </summary>
    public static void Roll(Song song, string path, double from, double to)
    {
        int[] colours = [0xff5050, 0x50c0ff, 0xffd040, 0x60e060, 0xe080ff, 0xff9040, 0x80ffe0, 0xa0a0a0, 0xff80b0, 0xc0c060, 0x8080ff, 0x40a080];
        var picture = new Picture(1500, 640);
        double x = 1500 / (to - from);
        // A semitone is 8 pixels high and pitch 24 is the bottom row, so 640 pixels show the
        // pitches 24 to 103.
        for (int p = 24; p < 100; p += 12) picture.Box(0, 640 - (p - 24) * 8 - 8, 1500, 8, 0x282838);
        // Bars are only recognised if the range starts on a whole beat, as b goes up in steps of 1
        // from there.
        for (double b = from; b < to; b += 1) picture.Box((int)((b - from) * x), 0, 1, 640, b % song.BeatsInBar == 0 ? 0x707070 : 0x303030);
        foreach (var part in song.Parts) picture.Box((int)((part.Beat - from) * x), 0, 2, 640, 0xffffff);
        foreach (var (voice, i) in song.Voices.Select((v, i) => (v, i)))
            foreach (var n in voice.Notes.Where(n => n.Pitch > 0 && n.End > from && n.Beat < to))
                picture.Box((int)((n.Beat - from) * x) + 1, 640 - (n.Pitch - 24) * 8 - 7, Math.Max(2, (int)(n.Beats * x) - 2), 6, colours[i % colours.Length]);
        picture.Save(path);
    }

    /// <summary>Top: wave. Middle: loudness, a line each 6 LUFS from -6. Bottom: spectrum, lines at 100, 1000, 6000 Hz.</summary>
    public static void Signal(float[][] sides, string path)
    {
        const int w = 1500, wave = 140, loud = 120, tall = 440, size = 4096;
        var picture = new Picture(w, wave + loud + tall);
        var (length, mid) = (sides[0].Length, sides[0].Zip(sides[1], (a, b) => (a + b) / 2).ToArray());
        for (int x = 0; x < w; x++)
        {
            // As an int, the product would overflow for sounds of more than about 1.4 million
            // samples.
            var (start, end) = ((int)((long)length * x / w), (int)((long)length * (x + 1) / w));
            // A sound with fewer samples than columns would give empty parts, on which Max throws,
            // so at least one sample is taken.
            float[] part = sides[0].AsSpan(start, Math.Max(1, end - start)).ToArray();
            var (top, low) = ((int)(part.Max() * wave / 2), (int)(part.Min() * wave / 2));
            picture.Box(x, wave / 2 - top, 1, top - low + 1, 0x70c0ff);
        }
        for (int l = 0; l < 5; l++) picture.Box(0, wave + l * 24, w, 1, 0x505050);
        // Below 40 s the blocks shrink to a fortieth of the sound, so that short effects still
        // show a curve: 10 s give blocks of 0.25 s.
        double[] levels = Loudness.Each(sides, Math.Min(1, length / 44100.0 / 40));
        // At 4 pixels for each LUFS, -18 is drawn 48 pixels below the top line.
        for (int x = 0; x < w; x++) picture.Box(x, wave + (int)Math.Clamp((-6 - levels[x * levels.Length / w]) * 4, 0, loud - 3), 1, 3, 0xffd040);
        for (int x = 0; x < w; x++)
        {
            double[] power = Spectrum(mid, (int)((long)length * x / w) - size / 2, size);
            for (int y = 0; y < tall; y++)
            {
                // Rows are spaced evenly in pitch, from 40 Hz at the bottom to nearly 16000 Hz at
                // the top, and turned into bins here.
                double low = 40 * Math.Pow(400, (double)(tall - y - 1) / tall) * size / Instrument.Rate;
                // One row up is 400^(1/440) = 1.0137 times the frequency. So high rows take the
                // strongest of several bins and no narrow line is lost, while low rows get at
                // least one bin.
                double level = 10 * Math.Log10(power[(int)low..((int)(low * 1.0137) + 1)].Max() + 1e-12);
                // -90 dB and less is black, -10 dB and more is white.
                double heat = Math.Clamp((level + 90) / 80, 0, 1);
                picture.Set(x, wave + loud + y,
                    (int)(255 * Math.Min(1, heat * 1.6)) << 16 | (int)(255 * Math.Clamp(heat * 2 - 0.8, 0, 1)) << 8 | (int)(255 * Math.Clamp(heat < 0.4
                        ? heat * 1.6 : heat * 3 - 2, 0, 1)));
            }
        }
        foreach (int hertz in (int[])[100, 1000, 6000]) picture.Box(0, wave + loud + tall - (int)(tall * Math.Log(hertz / 40.0, 400)), w, 1, 0x40ff40);
        picture.Save(path);
    }

    /// <summary>Power per bin of one window, a full-scale sine being 1.</summary>
    public static double[] Spectrum(float[] samples, int start, int size)
    {
        // The size must be a power of two for the transform. Places before or after the sound stay
        // 0, so windows may reach over both ends.
        var data = new Complex[size];
        for (int i = 0; i < size; i++)
            if (start + i >= 0 && start + i < samples.Length) data[i] = samples[start + i] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / size));
        Turn(data);
        // The window halves a sine and its power is split between two mirrored bins, so a
        // full-scale sine reaches size / 4. Squared and times 16 / size², that's 1. The upper half
        // only mirrors the lower.
        return [.. data[..(size / 2)].Select(c => c.Magnitude * c.Magnitude * 16 / size / size)];
    }

    /// <summary>Turns samples into their spectrum, in the same array.</summary>
    internal static void Turn(Complex[] data)
    {
        // Puts each value where its index has the reversed bits, which the steps below rely on: of
        // 8 values, 1 swaps with 4 and 3 with 6. The check i < j keeps a pair from being swapped
        // back.
        for (int i = 1, j = 0; i < data.Length; i++)
        {
            int bit = data.Length >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) (data[i], data[j]) = (data[j], data[i]);
        }
        // Joins spectra of half the length into ones of twice that, until one is left. The result
        // isn't scaled, so a caller that turns back must divide by the length.
        for (int half = 1; half < data.Length; half *= 2)
            for (int k = 0; k < half; k++)
            {
                var turn = Complex.FromPolarCoordinates(1, -Math.PI * k / half);
                for (int i = k; i < data.Length; i += half * 2)
                {
                    var x = data[i + half] * turn;
                    (data[i], data[i + half]) = (data[i] + x, data[i] - x);
                }
            }
    }

    void Save(string path)
    {
        using var file = File.Create(path);
        file.Write([0x89, 0x50, 0x4e, 0x47, 13, 10, 26, 10]);
        byte[] head = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(head, width);
        BinaryPrimitives.WriteInt32BigEndian(head.AsSpan(4), height);
        (head[8], head[9]) = (8, 2);
        Chunk("IHDR"u8, head);
        using var packed = new MemoryStream();
        // The stream has to be closed before the packed bytes are read, as only then is the last
        // of them written.
        using (var zip = new ZLibStream(packed, CompressionLevel.Optimal, true))
            for (int y = 0; y < height; y++)
            {
                // Each row starts with its filter type; 0 means the bytes are stored as they are.
                zip.WriteByte(0);
                zip.Write(pixels, y * width * 3, width * 3);
            }
        Chunk("IDAT"u8, packed.ToArray());
        Chunk("IEND"u8, []);

        void Chunk(ReadOnlySpan<byte> name, byte[] data)
        {
            byte[] number = new byte[4];
            BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
            file.Write(number);
            file.Write(name);
            file.Write(data);
            // The CRC-32 that PNG asks for covers name and data, but not the length.
            uint sum = 0xffffffffu;
            foreach (byte b in (byte[])[.. name, .. data])
            {
                sum ^= b;
                for (int i = 0; i < 8; i++) sum = (sum & 1) != 0 ? sum >> 1 ^ 0xedb88320 : sum >> 1;
            }
            BinaryPrimitives.WriteUInt32BigEndian(number, ~sum);
            file.Write(number);
        }
    }
}

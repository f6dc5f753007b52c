using OggVorbisEncoder;

namespace synthesizer;

public static class Files
{
    public static void WriteWave(string path, float[][] sides)
    {
        using var file = new BinaryWriter(File.Create(path));
        int bytes = sides[0].Length * 2 * sides.Length;
        file.Write("RIFF"u8);
        file.Write(36 + bytes);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)sides.Length);
        file.Write(Instrument.Rate);
        file.Write(Instrument.Rate * 2 * sides.Length);
        file.Write((short)(2 * sides.Length));
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(bytes);
        for (int i = 0; i < sides[0].Length; i++)
            foreach (float[] side in sides) file.Write((short)Math.Clamp(Math.Round(side[i] * 32767), -32768, 32767));
    }

    const string MarkTag = "SOURCE";

    /// <summary>0 to 1; this one gives about 108 kbit a second, and the music has little treble to lose.</summary>
    const float Quality = 0.4f;

    /// <summary>
    /// The encoder swallows the first block, and now and then some samples at the end. So silence is put before the sound. Before a loop
    /// it's the loop's own end, of which several lengths are tried until the decoded file is exactly as long as the loop and can be repeated without a click.
    /// </summary>
    public static void WriteOgg(string path, float[][] sides, bool loop, string mark)
    {
        const int block = 1024;
        if (!loop)
        {
            Encode(path, [.. sides.Select(s => (float[])[.. new float[block], .. s])], mark);
            return;
        }
        var (best, smoothest) = (0, 1f);
        for (int turn = 0; turn < 500 && smoothest > 0.004f; turn += 32)
        {
            Encode(path, Turned(turn), mark);
            float[][] heard = ReadOgg(path);
            if (heard[0].Length != sides[0].Length) continue;
            float corner = heard.Max(s => Math.Abs(s[1] - 3 * s[0] + 3 * s[^1] - s[^2]));
            if (corner < smoothest) (best, smoothest) = (turn, corner);
        }
        if (smoothest == 1) throw new InvalidOperationException($"{path}: the length doesn't come out right");
        Encode(path, Turned(best), mark);

        float[][] Turned(int turn) => [.. sides.Select(s => (float[])[.. s[^(block + turn)..], .. s[..^turn]])];
    }

    static void Encode(string path, float[][] sides, string mark)
    {
        using var file = File.Create(path);
        var info = VorbisInfo.InitVariableBitRate(sides.Length, Instrument.Rate, Quality);
        var stream = new OggStream(1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        var comments = new Comments();
        comments.AddTag(MarkTag, mark);
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(comments));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Flush(true);
        var state = ProcessingState.Create(info);
        for (int at = 0; at <= sides[0].Length; at += 1024)
        {
            int count = Math.Min(1024, sides[0].Length - at);
            if (count > 0) state.WriteData(sides, count, at);
            if (count < 1024) state.WriteEndOfStream();
            while (!stream.Finished && state.PacketOut(out var packet))
            {
                stream.PacketIn(packet);
                Flush(false);
            }
        }
        Flush(true);

        void Flush(bool force)
        {
            while (stream.PageOut(out var page, force))
            {
                file.Write(page.Header);
                file.Write(page.Body);
            }
        }
    }

    /// <summary>The mark in a sound file that tells from which text it was rendered. Null when the file is missing or can't be read.</summary>
    public static string? ReadMark(string path)
    {
        if (!File.Exists(path)) return null;
        try
        {
            using var reader = new NVorbis.VorbisReader(path);
            return reader.Tags.GetTagSingle(MarkTag);
        }
        catch (Exception e) when (e is InvalidDataException or ArgumentException or IOException)
        {
            return null;
        }
    }

    public static float[][] ReadOgg(string path)
    {
        using var reader = new NVorbis.VorbisReader(path);
        var sides = Enumerable.Range(0, reader.Channels).Select(_ => new List<float>()).ToArray();
        float[] buffer = new float[8192];
        for (int n; (n = reader.ReadSamples(buffer, 0, buffer.Length)) > 0;)
            for (int i = 0; i < n; i++) sides[i % sides.Length].Add(buffer[i]);
        return [.. sides.Select(s => s.ToArray())];
    }
}

using NVorbis;

namespace desktop;

/// <summary>Stereo samples of one sound, read by their place.</summary>
internal abstract class Samples : IDisposable
{
    // Longer sounds are decoded while they play: the tunes alone would fill 70 MB.
    private const int LongestWhole = 44100 * 6;

    protected short[] Block = [];
    protected int BlockStart, BlockLength;

    public int Rate { get; protected init; }
    public int Length { get; protected init; }

    /// <summary>Reads a WAV or OGG file.</summary>
    public static Samples Read(ReadOnlySpan<byte> file)
    {
        if (!file.StartsWith("OggS"u8)) return new WholeSamples(file);
        var stream = new StreamedSamples(file.ToArray());
        if (stream.Length > LongestWhole) return stream;
        var whole = new WholeSamples(stream);
        stream.Dispose();
        return whole;
    }

    /// <summary>Left and right at a place, from −1 to 1.</summary>
    public (float Left, float Right) At(int frame)
    {
        int i = frame - BlockStart;
        if ((uint)i >= (uint)BlockLength)
        {
            Load(frame);
            i = frame - BlockStart;
            if ((uint)i >= (uint)BlockLength) return (0, 0);
        }
        return (Block[i * 2] / 32768f, Block[i * 2 + 1] / 32768f);
    }

    protected abstract void Load(int frame);

    public virtual void Dispose() { }

    private sealed class WholeSamples : Samples
    {
        public WholeSamples(StreamedSamples stream)
        {
            Rate = stream.Rate;
            Length = BlockLength = stream.Length;
            Block = new short[Length * 2];
            for (int from = 0; from < Length; from = stream.BlockStart + stream.BlockLength)
            {
                stream.Load(from);
                if (stream.BlockLength < 2) break;
                stream.Block.AsSpan(0, stream.BlockLength * 2).CopyTo(Block.AsSpan(stream.BlockStart * 2));
            }
        }

        public WholeSamples(ReadOnlySpan<byte> wav)
        {
            if (!wav.StartsWith("RIFF"u8)) throw new InvalidDataException("This is neither an OGG nor a WAV file.");
            int channels = 0, bits = 0;
            for (int at = 12; at + 8 <= wav.Length;)
            {
                ReadOnlySpan<byte> name = wav.Slice(at, 4);
                int length = BitConverter.ToInt32(wav[(at + 4)..]);
                if (length < 0) break;
                ReadOnlySpan<byte> part = wav.Slice(at + 8, Math.Min(length, wav.Length - at - 8));
                if (name.SequenceEqual("fmt "u8) && part.Length >= 16)
                {
                    channels = BitConverter.ToInt16(part[2..]);
                    Rate = BitConverter.ToInt32(part[4..]);
                    bits = BitConverter.ToInt16(part[14..]);
                }
                else if (name.SequenceEqual("data"u8) && bits == 16 && channels > 0)
                {
                    Length = BlockLength = part.Length / 2 / channels;
                    Block = new short[Length * 2];
                    for (int i = 0; i < Length * 2; i++)
                        Block[i] = BitConverter.ToInt16(part[((i / 2 * channels + Math.Min(i % 2, channels - 1)) * 2)..]);
                    return;
                }
                at += 8 + length + (length & 1);
            }
            throw new InvalidDataException("The WAV file holds no 16-bit samples.");
        }

        protected override void Load(int frame) { }
    }

    private sealed class StreamedSamples : Samples
    {
        private const int BlockFrames = 8192;

        private readonly VorbisReader reader_;
        private readonly float[] buffer_;

        public StreamedSamples(byte[] ogg)
        {
            reader_ = new VorbisReader(new MemoryStream(ogg));
            Rate = reader_.SampleRate;
            Length = (int)reader_.TotalSamples;
            buffer_ = new float[BlockFrames * reader_.Channels];
            Block = new short[(BlockFrames + 1) * 2];
        }

        protected override void Load(int frame)
        {
            if (frame < 0 || frame >= Length) return;
            // The last sample stays: the mixer still mixes it with the first new one.
            int kept = 0;
            if (frame == BlockStart + BlockLength && BlockLength > 0)
            {
                kept = 1;
                (Block[0], Block[1]) = (Block[BlockLength * 2 - 2], Block[BlockLength * 2 - 1]);
            }
            else Seek(frame);
            int channels = reader_.Channels, read = 0;
            while (read < buffer_.Length)
            {
                int count = reader_.ReadSamples(buffer_, read, buffer_.Length - read);
                if (count == 0) break;
                read += count;
            }
            int frames = read / channels;
            BlockStart = frame - kept;
            BlockLength = frames + kept;
            for (int i = 0; i < frames; i++)
            {
                int to = (i + kept) * 2;
                Block[to] = ToShort(buffer_[i * channels]);
                Block[to + 1] = ToShort(buffer_[i * channels + (channels > 1 ? 1 : 0)]);
            }
        }

        // The reader refuses some places near the end of a file: then it starts further back and reads up to them. At 0,
        // where loops return to, and after the first page it's exact; inside that it lands 3 ms early.
        private void Seek(int frame)
        {
            int from = frame;
            while (true)
            {
                try
                {
                    reader_.SeekTo(from);
                    break;
                }
                catch (InvalidDataException) when (from > 0)
                {
                    from = Math.Max(0, from - Rate);
                }
            }
            for (int rest = (frame - from) * reader_.Channels; rest > 0;)
            {
                int count = reader_.ReadSamples(buffer_, 0, Math.Min(rest, buffer_.Length));
                if (count == 0) return;
                rest -= count;
            }
        }

        private static short ToShort(float sample) => (short)Math.Clamp(sample * 32768, short.MinValue, short.MaxValue);

        public override void Dispose() => reader_.Dispose();
    }
}

using System.Threading.Tasks;
using NVorbis;

namespace desktop;

/// <summary>Stereo samples of one sound, read by the number of their frame.</summary>
internal abstract class Samples : IDisposable
{
    // Longer sounds are decoded while they play: the tunes alone would fill 70 MB.
    private const int LongestWhole = 44100 * 6;

    /// <summary>A piece of the sound: left and right in turn.</summary>
    protected sealed class Block(int room)
    {
        public readonly short[] Stereo = new short[room * 2];
        public int Start = -1, Length;
    }

    protected Block now_ = new(0);

    public int Rate { get; protected init; }
    public int Length { get; protected init; }

    /// <summary>Reads a WAV or OGG file.</summary>
    public static Samples Read(ReadOnlySpan<byte> file)
    {
        if (!file.StartsWith("OggS"u8)) return new WholeSamples(file);
        var decoder = new Decoder(file.ToArray());
        if (decoder.Length > LongestWhole) return new StreamedSamples(decoder);
        using (decoder) return new WholeSamples(decoder);
    }

    /// <summary>Whether this frame can be read without loading anything.</summary>
    public bool Holds(int frame) => (uint)(frame - now_.Start) < (uint)now_.Length;

    /// <summary>The left and the right sample of a frame, from −1 to 1.</summary>
    public (float Left, float Right) At(int frame)
    {
        if (!Holds(frame)) Load(frame);
        int i = (frame - now_.Start) * 2;
        return (now_.Stereo[i] / 32768f, now_.Stereo[i + 1] / 32768f);
    }

    /// <summary>Begins to load the samples that will be read next: those from the given frame on.</summary>
    public virtual void Prepare(int frame) { }

    /// <summary>
    /// Whether the samples that <see cref="Prepare"/> was asked for aren't ready yet. Whoever doesn't want to wait for them plays nothing until they are.
    /// </summary>
    public virtual bool IsSeeking => false;

    protected virtual void Load(int frame) => throw new InvalidDataException($"The sound has no place {frame}.");

    public virtual void Dispose() { }

    private sealed class WholeSamples : Samples
    {
        public WholeSamples(Decoder ogg)
        {
            Rate = ogg.Rate;
            Length = ogg.Length;
            now_ = new Block(Length) { Start = 0, Length = Length };
            ogg.Read(0, now_.Stereo);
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
                    Length = part.Length / 2 / channels;
                    now_ = new Block(Length) { Start = 0, Length = Length };
                    for (int i = 0; i < Length * 2; i++)
                        now_.Stereo[i] = BitConverter.ToInt16(part[((i / 2 * channels + Math.Min(i % 2, channels - 1)) * 2)..]);
                    return;
                }
                at += 8 + length + (length & 1);
            }
            throw new InvalidDataException("The WAV file holds no 16-bit samples.");
        }
    }

    /// <summary>While one block is heard, a worker decodes the next one. If that's needed earlier, the reader decodes it himself.</summary>
    private sealed class StreamedSamples : Samples
    {
        private const int BlockFrames = 16384;

        private readonly Decoder decoder_;
        private Block ahead_ = new(BlockFrames);
        private volatile bool isSeeking_;

        public StreamedSamples(Decoder decoder)
        {
            decoder_ = decoder;
            Rate = decoder.Rate;
            Length = decoder.Length;
            now_ = new Block(BlockFrames);
            Decode(0);
        }

        public override bool IsSeeking => isSeeking_;

        public override void Prepare(int frame)
        {
            if (Holds(frame)) return;
            isSeeking_ = true;
            DecodeBeside(frame);
        }

        private void DecodeBeside(int frame) => Task.Run(() =>
        {
            try
            {
                Decode(frame);
            }
            finally
            {
                isSeeking_ = false;
            }
        });

        protected override void Load(int frame)
        {
            lock (decoder_)
            {
                Decode(frame);
                (now_, ahead_) = (ahead_, now_);
            }
            int next = now_.Start + now_.Length;
            DecodeBeside(next < Length ? next : 0);
        }

        private void Decode(int frame)
        {
            lock (decoder_)
            {
                // On a busy machine a worker may start so late that its block has already been decoded, or is even being played.
                if (ahead_.Start == frame || Holds(frame) || decoder_.IsDisposed) return;
                decoder_.Read(frame, ahead_.Stereo);
                (ahead_.Start, ahead_.Length) = (frame, Math.Min(BlockFrames, Length - frame));
            }
        }

        public override void Dispose()
        {
            lock (decoder_) decoder_.Dispose();
        }
    }

    private sealed class Decoder : IDisposable
    {
        private const int BufferFrames = 4096;

        private readonly VorbisReader reader_;
        private readonly float[] buffer_;
        private int place_;

        public Decoder(byte[] ogg)
        {
            reader_ = new VorbisReader(new MemoryStream(ogg));
            buffer_ = new float[BufferFrames * reader_.Channels];
        }

        public int Rate => reader_.SampleRate;
        public int Length => (int)reader_.TotalSamples;
        public bool IsDisposed { get; private set; }

        /// <summary>Fills the whole span; behind the end with silence.</summary>
        public void Read(int frame, Span<short> stereo)
        {
            if (frame != place_) Seek(frame);
            int channels = reader_.Channels;
            place_ = frame + stereo.Length / 2;
            while (stereo.Length > 0)
            {
                int count = reader_.ReadSamples(buffer_, 0, Math.Min(buffer_.Length, stereo.Length / 2 * channels)) / channels;
                if (count == 0) break;
                for (int i = 0; i < count; i++)
                {
                    stereo[i * 2] = ToShort(buffer_[i * channels]);
                    stereo[i * 2 + 1] = ToShort(buffer_[i * channels + (channels > 1 ? 1 : 0)]);
                }
                stereo = stereo[(count * 2)..];
            }
            stereo.Clear();
        }

        // The library's own seeking to a frame may never end, so all before the frame is decoded, too. For a whole tune that takes a third of a second.
        private void Seek(int frame)
        {
            if (frame < place_)
            {
                reader_.SeekTo(0);
                place_ = 0;
            }
            for (int rest = (frame - place_) * reader_.Channels; rest > 0;)
            {
                int count = reader_.ReadSamples(buffer_, 0, Math.Min(rest, buffer_.Length));
                if (count == 0) return;
                rest -= count;
            }
        }

        private static short ToShort(float sample) => (short)Math.Clamp(sample * 32768, short.MinValue, short.MaxValue);

        public void Dispose()
        {
            IsDisposed = true;
            reader_.Dispose();
        }
    }
}

/*
 * Passes the calls of a system Stream on to an InputStream or an OutputStream, whichever the
 * constructor was given; the other stays null. The wrapper counts the bytes that pass through it,
 * as the wrapped stream may have no position of its own. Going back works by a real seek or by a
 * mark: OnMark notes the count, and setting Position to that count later resets the reader.
 */
namespace java.io;

/// <summary>Hands a reader or writer of the framework to code that expects a system stream.</summary>
public class WrappedSystemStream : Stream
{
    private readonly InputStream? ist;
    private readonly OutputStream? ost;
    private int position;
    private int markedPosition;

    public WrappedSystemStream(InputStream ist) => this.ist = ist;
    public WrappedSystemStream(OutputStream ost) => this.ost = ost;

    public InputStream? InputStream => ist;
    public OutputStream? OutputStream => ost;

    public override bool CanRead => ist != null;
    public override bool CanWrite => ost != null;
    public override bool CanSeek => true;
    public override long Length => throw new NotSupportedException();
    public override void SetLength(long value) => throw new NotSupportedException();

    private bool IsSeekable => ist is { Wrapped: not null } && ist.CanSeek();

    public override int Read(byte[] buffer, int offset, int count)
    {
        int read = ist!.Read(buffer, offset, count);
        // The reader reports its end as −1, but a system stream must return 0. ReadByte needs no
        // such step, as −1 means the end on both sides.
        if (read == -1) return 0;
        position += read;
        return read;
    }

    public override int ReadByte()
    {
        int value = ist!.Read();
        if (value != -1) position++;
        return value;
    }

    public override void Write(byte[] buffer, int offset, int count)
    {
        ost!.Write(buffer, offset, count);
        position += count;
    }

    public override void WriteByte(byte value)
    {
        ost!.Write(value);
        position++;
    }

    public override void Flush() => ost?.Flush();

    public override void Close()
    {
        // Closes the wrapped stream too. Dispose calls Close, so a using block around the wrapper
        // has the same effect.
        ist?.Close();
        ost?.Close();
    }

    public override long Position
    {
        get => IsSeekable ? ist!.Position : position;
        set
        {
            if (value == position) return;
            // The mark is tried before a seek, so a reader that can't seek can still return to it.
            // After OnMark at 10 and 20 bytes read, setting Position to 10 calls Reset. Other
            // targets need a seekable reader.
            if (ist != null && value == markedPosition) ist.Reset();
            else if (IsSeekable) ist!.Position = value;
            else throw new NotSupportedException();
            position = (int)value;
        }
    }

    public override long Seek(long offset, SeekOrigin origin)
    {
        switch (origin)
        {
            case SeekOrigin.Begin: Position = offset; break;
            case SeekOrigin.Current: Position += offset; break;
            // Length throws, so a seek from the end fails before anything has moved.
            case SeekOrigin.End: Position = Length + offset; break;
        }
        return Position;
    }

    internal void OnMark(int nb)
    {
        // Must be the count at the moment of Mark, since the setter of Position recognises the
        // mark by this number.
        markedPosition = position;
        ist!.Mark(nb);
    }
}

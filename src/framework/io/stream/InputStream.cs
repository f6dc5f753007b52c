namespace java.io;

/// <summary>
/// Base of every reader of the framework. It reads from a wrapped system stream, or, through an adapter, from another reader.
/// </summary>
public class InputStream : IDisposable
{
    private readonly Stack<int> versionStack_ = new();
    private long mark;

    public Stream? Wrapped { get; protected set; }

    /// <summary>The layout version in force, 0 where the data names none.</summary>
    public int Version { get; set; }

    public static InputStream Wrap(Stream stream) => new() { Wrapped = stream };
    public static implicit operator InputStream(Stream stream) => Wrap(stream);

    /// <summary>This reader as a system stream.</summary>
    public Stream GetWrappedStream() => new WrappedSystemStream(this);
    public static implicit operator Stream(InputStream stream) => stream.GetWrappedStream();

    private InputStream? Inner => (Wrapped as WrappedSystemStream)?.InputStream;

    /// <summary>Bytes left, as far as the stream knows: readers over files answer 0.</summary>
    public virtual int Available() => Inner?.Available() ?? 0;

    /// <summary>Whether <see cref="Available"/> tells all that's left, so that a damaged length shows before memory is taken for it.</summary>
    public virtual bool KnowsAvailable => Inner?.KnowsAvailable ?? false;

    /// <summary>Fails when the data can't hold so many bytes.</summary>
    internal void Require(long bytes)
    {
        if (KnowsAvailable && bytes > Available()) throw new EOFException(bytes, Available());
    }

    /// <summary>The next byte, −1 at the end.</summary>
    public virtual int Read()
    {
        if (Wrapped == null) throw new NotImplementedException("Nothing to read from.");
        return Wrapped.ReadByte();
    }

    public virtual int Read(byte[] buffer) => Read(buffer, 0, buffer.Length);

    /// <summary>Reads up to len bytes; −1 at the end.</summary>
    public virtual int Read(byte[] b, int off, int len)
    {
        if (Inner is { } inner) return inner.Read(b, off, len);
        if (Wrapped != null) return Wrapped.Read(b, off, len) is var count and > 0 ? count : -1;
        for (int i = 0; i < len; i++)
        {
            int value = Read();
            if (value == -1) return -1;
            b[off + i] = (byte)value;
        }
        return len;
    }

    /// <summary>Fills the buffer as far as the data goes and answers how much that was. Numbers are read this way, without garbage.</summary>
    internal virtual int Fill(Span<byte> buffer)
    {
        if (Inner is { } inner) return inner.Fill(buffer);
        if (Wrapped != null) return Wrapped.ReadAtLeast(buffer, buffer.Length, throwOnEndOfStream: false);
        for (int i = 0; i < buffer.Length; i++)
        {
            int value = Read();
            if (value == -1) return i;
            buffer[i] = (byte)value;
        }
        return buffer.Length;
    }

    /// <summary>Passes over up to cnt bytes and answers how many they were.</summary>
    public virtual long Skip(long cnt)
    {
        if (Inner is { } inner) return inner.Skip(cnt);
        for (long i = 0; i < cnt; i++)
            if (Read() == -1) return i;
        return Math.Max(cnt, 0);
    }

    public virtual void Mark(int readlimit)
    {
        if (Wrapped is WrappedSystemStream adapter) adapter.OnMark(readlimit);
        else if (Wrapped != null) mark = Wrapped.Position;
    }

    public virtual void Reset()
    {
        if (Wrapped == null) throw new IOException();
        if (Inner is { } inner) inner.Reset();
        else Wrapped.Position = mark;
    }

    public virtual bool CanSeek() => Wrapped is { CanSeek: true };

    public virtual long Position
    {
        get => (Wrapped ?? throw new NotSupportedException("Nothing to read from.")).Position;
        set => (Wrapped ?? throw new NotSupportedException("Nothing to read from.")).Position = value;
    }

    public virtual void Close() => Wrapped?.Close();

    public virtual void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }

    public void PushVersion(int version)
    {
        versionStack_.Push(version);
        Version = version;
    }

    // Offered, but not used by this game.

    public void PopVersion()
    {
        if (versionStack_.Count == 0) return;
        versionStack_.Pop();
        Version = versionStack_.Count > 0 ? versionStack_.Peek() : 0;
    }

    public virtual bool MarkSupported() => Inner?.MarkSupported() ?? CanSeek();
}

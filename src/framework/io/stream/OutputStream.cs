namespace java.io;

/// <summary>Base of every writer of the framework: over a system stream, or, through an adapter, over another writer.</summary>
public class OutputStream : IDisposable
{
    public Stream? Wrapped { get; protected set; }

    public static OutputStream Wrap(Stream stream) => new() { Wrapped = stream };
    public static implicit operator OutputStream(Stream stream) => Wrap(stream);

    /// <summary>This writer as a system stream.</summary>
    public Stream GetWrappedStream() => new WrappedSystemStream(this);
    public static implicit operator Stream(OutputStream stream) => stream.GetWrappedStream();

    private OutputStream? Inner => (Wrapped as WrappedSystemStream)?.OutputStream;

    /// <summary>Writes the low 8 bits.</summary>
    public virtual void Write(int b)
    {
        if (Inner is { } inner) inner.Write(b);
        else if (Wrapped != null) Wrapped.WriteByte((byte)b);
        else throw new NotImplementedException("Nothing to write to.");
    }

    public virtual void Write(byte[] buffer) => Write(buffer, 0, buffer.Length);
    public virtual void Write(byte[] b, int offset, int len) => Write(b.AsSpan(offset, len));

    /// <summary>Numbers are written this way, without garbage.</summary>
    public virtual void Write(ReadOnlySpan<byte> bytes)
    {
        if (Inner is { } inner) inner.Write(bytes);
        else if (Wrapped != null) Wrapped.Write(bytes);
        else
            foreach (byte b in bytes) Write(b);
    }

    public virtual void Flush() => Wrapped?.Flush();
    public virtual void Close() => Wrapped?.Close();

    public virtual void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }
}

namespace lumet.tarn.util;

/// <summary>Until this object is disposed, the stream has the version that StreamUtil.ReadVersion has read from it.</summary>
public sealed class VersionObject(InputStream? stream) : IDisposable
{
    private InputStream? stream_ = stream;

    public void Dispose()
    {
        stream_?.PopVersion();
        stream_ = null;
    }
}

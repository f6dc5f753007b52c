namespace lumet.tarn.util;

/// <summary>Keeps the version that a stream has read in force until this object is disposed.</summary>
public sealed class VersionObject(InputStream? stream) : IDisposable
{
    private InputStream? stream_ = stream;

    public void Dispose()
    {
        stream_?.PopVersion();
        stream_ = null;
    }
}

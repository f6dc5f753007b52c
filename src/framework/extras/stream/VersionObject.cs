namespace lumet.tarn.util;

/// <summary>Ends the version that a record named, once.</summary>
public sealed class VersionObject(InputStream? stream) : IDisposable
{
    private InputStream? stream_ = stream;

    public void Dispose()
    {
        stream_?.PopVersion();
        stream_ = null;
    }
}

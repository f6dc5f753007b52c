namespace lumet.common.ver;

/// <summary>Reads a record. Its version is in force until the stream is disposed.</summary>
public sealed class VersionInputStream(byte[] data, VersionCode version) : ByteArrayInputStream(data)
{
    public override void Dispose()
    {
        version.Pop();
        base.Dispose();
    }
}

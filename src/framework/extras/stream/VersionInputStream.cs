namespace lumet.common.ver;

/// <summary>Reads a record. Until the stream is disposed, <see cref="VersionCode.Version"/> is the record's.</summary>
public sealed class VersionInputStream(byte[] data, VersionCode version) : ByteArrayInputStream(data)
{
    public override void Dispose()
    {
        version.Pop();
        base.Dispose();
    }
}

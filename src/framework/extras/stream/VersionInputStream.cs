namespace lumet.common.ver;

/// <summary>Ends the validity of its version with itself.</summary>
public sealed class VersionInputStream(byte[] data, VersionCode version) : ByteArrayInputStream(data)
{
    public override void Dispose()
    {
        version.Pop();
        base.Dispose();
    }
}

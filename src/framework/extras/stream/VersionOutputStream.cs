namespace lumet.common.ver;

/// <summary>Can still hand out its bytes after it has been disposed.</summary>
public sealed class VersionOutputStream : ByteArrayOutputStream
{
    public override void Dispose() => Flush();
}

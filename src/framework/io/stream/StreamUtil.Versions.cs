namespace lumet.tarn.util;

/// <summary>Version markers, and work that waits until a whole stream has been read.</summary>
public static partial class StreamUtil
{
    public delegate void FinalDeserialize();

    private const int VersionMax = 1000;
    private static readonly byte[] VersionCodeMark = "VER"u8.ToArray();

    private static List<FinalDeserialize> finalDeserializer_ = [];
    private static readonly Stack<List<FinalDeserialize>> finalDeserializeStack_ = new();

    // Offered, but not used by this game.

    public static VersionObject WriteVersion(OutputStream os, int code)
    {
        Write(os, VersionCodeMark);
        WriteInt(os, code);
        return new VersionObject(null);
    }

    /// <summary>Reads the version marker if there is one. Until the returned object is disposed, the stream has that version.</summary>
    public static VersionObject ReadVersion(InputStream stream)
    {
        int version = 0;
        if (stream.Available() >= VersionCodeMark.Length + 4)
        {
            stream.Mark(VersionCodeMark.Length);
            if (Read(stream, VersionCodeMark.Length).AsSpan().SequenceEqual(VersionCodeMark) && ReadUnsignedInt(stream) is var v and <= VersionMax)
                version = (int)v;
            else stream.Reset();
        }
        stream.PushVersion(version);
        return new VersionObject(stream);
    }
}

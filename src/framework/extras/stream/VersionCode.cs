namespace lumet.common.ver;

/// <summary>
/// The newest format of a kind of record, and the formats of the records that are being read. <see cref="Version"/> tells a reader which fields its
/// record has.
/// </summary>
public sealed class VersionCode
{
    private readonly List<int> queue_ = [];

    public int Latest { get; set; }

    public VersionCode(int version) => Latest = version;

    public VersionCode(VersionCode other) : this(other.Latest) => queue_.AddRange(other.queue_);

    /// <summary>The version of the innermost record that's being read; without one, the latest.</summary>
    public int Version => queue_.Count > 0 ? queue_[^1] : Latest;

    public static implicit operator int(VersionCode code) => code.Version;

    public VersionCode Push(int version)
    {
        queue_.Add(version);
        return this;
    }

    public void Pop()
    {
        if (queue_.Count > 0) queue_.RemoveAt(queue_.Count - 1);
    }

    public ByteArrayOutputStream OpenWrite()
    {
        var stream = new VersionOutputStream();
        StreamUtil.WriteInt(stream, Version);
        return stream;
    }

    /// <summary>Until the stream is disposed, <see cref="Version"/> is that of the record. Records of a newer program are refused.</summary>
    public ByteArrayInputStream OpenRead(byte[] data)
    {
        var stream = new VersionInputStream(data, this);
        int version = StreamUtil.ReadInt(stream);
        if (version > Latest)
            throw new Exception($"書き込まれているバージョンが新しすぎるため読み込めません。アップデートが必要です。データバージョン[{version}] > アプリバージョン[{Latest}]");
        Push(version);
        return stream;
    }

    /// <summary>Null when the archive hasn't got the file.</summary>
    public ByteArrayInputStream? OpenRead(JarInflater jar, string file) => jar.GetData(file) is { } data ? OpenRead(data) : null;
}

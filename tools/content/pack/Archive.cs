using System.Buffers.Binary;
using System.Text;

namespace content.pack;

/// <summary>Many files in one, as the game reads them.</summary>
internal sealed class Archive
{
    private readonly List<(string Name, byte[] Data)> files_ = [];
    private readonly HashSet<string> names_ = new(StringComparer.OrdinalIgnoreCase);

    public void Add(string name, byte[] data)
    {
        if (!names_.Add(name)) throw new ContentException($"{name} is in the archive twice.");
        files_.Add((name, data));
    }

    public bool Contains(string name) => names_.Contains(name);

    /// <summary>Texts have no byte order mark and no line break at their end: each line counts.</summary>
    public void Add(string name, IEnumerable<string> lines) => Add(name, Encoding.UTF8.GetBytes(string.Join('\n', lines)));

    public byte[] Write()
    {
        var file = new MemoryStream();
        int size = 0;
        foreach ((_, byte[] data) in files_) size += 4 + data.Length;
        Int(0);
        Int(size);
        Int(files_.Count);
        foreach ((string name, _) in files_) Block(Encoding.UTF8.GetBytes(name));
        int offset = 0;
        foreach ((_, byte[] data) in files_)
        {
            Int(offset);
            offset += 4 + data.Length;
        }
        foreach ((_, byte[] data) in files_) Int(data.Length);
        // A byte for each file says whether it's compressed. None is.
        file.Write(new byte[files_.Count]);
        foreach ((_, byte[] data) in files_) Block(data);
        return file.ToArray();

        void Int(int value)
        {
            Span<byte> bytes = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(bytes, value);
            file.Write(bytes);
        }

        void Block(byte[] data)
        {
            Int(data.Length);
            file.Write(data);
        }
    }
}

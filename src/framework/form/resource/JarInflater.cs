using System.Reflection;
using java.lang;
using lumet.tarn.io;

namespace lumet.tarn.util;

/// <summary>
/// Reads an archive: a single file that holds many, or a folder of the assets. What a folder lacks is looked up in the ".dat" file of the same
/// name. The case of names can matter for the files of a folder, but never in an archive.
/// </summary>
public class JarInflater : IDisposable
{
    public const sbyte FLAG_DEFLATE = 1;

    private const string Bytes = ".bytes";

    public record FileInfo(string Name, int Offset, int Size, byte Flag);

    // By their names in small letters. Case is ignored, as the folders of languages are asked for with a capital.
    private readonly Dictionary<string, FileInfo> files_ = new(StringComparer.OrdinalIgnoreCase);
    private byte[] data_ = [];
    private string? directory_;
    private readonly string? customFolder_;

    public bool UseLanguagePack { get; set; } = true;

    public JarInflater(byte[] data)
    {
        using var stream = new ByteArrayInputStream(data);
        Parse(stream);
    }

    public JarInflater(InputStream stream) => Parse(stream);

    public JarInflater(string directory)
    {
        directory_ = directory.EndsWith('/') ? directory : directory + "/";
        string archive = directory_[..^1] + ".dat";
        if ((AssetReader.GetInputStream(archive) ?? AssetReader.GetInputStream(directory_ + archive)) is { } stream)
            using (stream)
                Parse(stream);
    }

    /// <summary>An archive inside the program, or else among the assets.</summary>
    public JarInflater(Assembly assembly, string name)
    {
        string? resource = Array.Find(assembly.GetManifestResourceNames(), n => n.EndsWith("." + name) || n.EndsWith("." + name + Bytes));
        if (resource != null)
        {
            using var stream = InputStream.Wrap(assembly.GetManifestResourceStream(resource)!);
            using var data = new ByteArrayInputStream(StreamUtil.Read(stream));
            Parse(data);
            customFolder_ = "lib\\" + Path.GetFileNameWithoutExtension(name);
        }
        else if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, name) is { } data)
        {
            using var stream = new ByteArrayInputStream(data);
            Parse(stream);
        }
        else throw new IOException($"No resource assmbly. \"{name}\"");
    }

    private void Parse(InputStream stream)
    {
        StreamUtil.ReadInt(stream);
        int size = StreamUtil.ReadInt(stream);
        int count = StreamUtil.ReadInt(stream);
        if (count < 0 || count > stream.Available()) throw new IOException("Jarファイルが破損しています");
        string[] names = new string[count];
        for (int i = 0; i < count; i++) names[i] = JString.New(StreamUtil.Read(stream, size: true) ?? []);
        int[] offsets = new int[count];
        for (int i = 0; i < count; i++) offsets[i] = StreamUtil.ReadInt(stream);
        int[] sizes = new int[count];
        for (int i = 0; i < count; i++) sizes[i] = StreamUtil.ReadInt(stream);
        for (int i = 0; i < count; i++) files_[names[i].ToLowerInvariant()] = new FileInfo(names[i], offsets[i], sizes[i], StreamUtil.ReadUnsignedByte(stream));
        data_ = StreamUtil.Read(stream, size) ?? [];
    }

    private string ConvertExtension(string file)
    {
        file = Config.ConvertExtension(file);
        return directory_ != null && Path.GetExtension(file).ToLowerInvariant() is ".inf" or ".ini" ? Path.ChangeExtension(file, ".txt") : file;
    }

    private FileInfo? _search(string name)
    {
        foreach (string candidate in AssetReader.GetAccessFilesList(ConvertExtension(name.Trim()).ToLowerInvariant()))
            if (files_.TryGetValue(candidate, out var file)) return file;
        return null;
    }

    private static string? FindAsset(string file) => AssetReader.Exist(file) ? file : AssetReader.Exist(file + Bytes) ? file + Bytes : null;

    public bool Exist(string name) => directory_ != null && FindAsset(directory_ + ConvertExtension(name)) != null || _search(name) != null;

    private byte[]? GetCustom(FileInfo file) => customFolder_ == null ? null : AssetReader.GetCustomResource(customFolder_, file.Name);

    /// <summary>Null when there is no such file. A caller that can't do without the file must report that itself.</summary>
    public byte[]? GetData(string name)
    {
        using var stream = GetInputStream(name);
        return stream == null ? null : StreamUtil.Read(stream);
    }

    /// <summary>Null when there is no such file.</summary>
    public InputStream? GetInputStream(string name)
    {
        string converted = ConvertExtension(name);
        if (directory_ != null && FindAsset(directory_ + converted) is { } asset) return AssetReader.GetInputStream(asset);
        if (_search(name) is not { } file) return null;
        byte[] data = GetCustom(file) ?? Extract(file);
        return new ByteArrayInputStream(UseLanguagePack ? Language.ConvertLanguagePack(name, data) : data);
    }

    private byte[] Extract(FileInfo file)
    {
        if ((file.Flag & FLAG_DEFLATE) != 0 && file.Size > 0) throw new IOException("JarInflater.getInputStream() 圧縮には対応していません");
        if (file.Offset < 0 || file.Offset > data_.Length) throw new IOException("Jarファイルが破損しています");
        using var stream = new ByteArrayInputStream(data_, file.Offset, data_.Length - file.Offset);
        return StreamUtil.Read(stream, size: true) ?? [];
    }

    public string? GetDirectory() => directory_;
    /// <summary>The names of all files in the archive, in small letters. Null when a folder is read, not an archive.</summary>
    public string[]? GetFiles() => directory_ == null ? [.. files_.Keys] : null;

    public void Close()
    {
        data_ = [];
        directory_ = null;
        files_.Clear();
    }

    public void Dispose()
    {
        Close();
        GC.SuppressFinalize(this);
    }

    // Offered, but not used by this game.

    /// <summary>−1 when there is no such file.</summary>
    public int GetSize(string name)
    {
        if (directory_ != null && Storage.Read(Storage.MEDIA_RESOURCE, security: false, directory_ + ConvertExtension(name)) is { } data) return data.Length;
        return _search(name) is { } file ? GetCustom(file)?.Length ?? file.Size : -1;
    }

    public static bool CheckResourceAsStream(string file) => FindAsset(file) != null;

    public static InputStream? GetResourceAsStream(string file) => FindAsset(file) is { } asset ? AssetReader.GetInputStream(asset) : null;
}

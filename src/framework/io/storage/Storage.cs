using lumet.host;

namespace lumet.tarn.io;

/// <summary>Whole files on one of the media: the files folder, memory, the game's own resources, the record folder.</summary>
public class Storage
{
    public const int MEDIA_MEMORY = 0;
    public const int MEDIA_DATAFOLDER = 1;
    public const int MEDIA_HEAP = 2;
    public const int MEDIA_RESOURCE = 3;
    public const int MEDIA_RECORDSTORE = 4;

    public const int FILENAME_MAX = 8;
    public const int FILEEXT_MAX = 3;

    public const int ACCESS_UIM = 1;
    public const int ACCESS_PLATFORM = 2;
    public const int ACCESS_SERIES = 4;
    public const int SHARE_APPLICATION = 8;
    public const int SHARE_CONTENTS_PROVIDER = 16;

    private static readonly Dictionary<string, byte[]> heap_ = [];
    private static string root_ = "";
    private static string? dataPath_;

    private readonly int media_;
    private string? folder_;

    /// <summary>Where this player's data lies; the host's data folder unless a test says otherwise.</summary>
    public static string DataPath
    {
        get => dataPath_ ?? Platform.Host.Device.DataFolder;
        set => dataPath_ = value;
    }

    public Storage(string? folder, int media, string? assemblyName = null)
    {
        media_ = media;
        if (folder == null) return;
        string root = string.IsNullOrEmpty(assemblyName) ? Config.ROOT_FOLDER : assemblyName;
        folder_ = Path.Combine(folder, root.Replace("/", ""));
    }

    public static Storage? Open(int media, bool security, string? assemblyName = null) => media switch
    {
        MEDIA_HEAP when !Config.USE_HEAP_STORAGE => throw new IOException("media not found"),
        MEDIA_DATAFOLDER or MEDIA_HEAP or MEDIA_RESOURCE or MEDIA_RECORDSTORE => new Storage(GetFolder(media) ?? "", media, assemblyName),
        _ => null,
    };

    public static string? GetFolder(int media) => media switch
    {
        MEDIA_DATAFOLDER => Path.Combine(DataPath, "files"),
        MEDIA_RECORDSTORE => Path.Combine(DataPath, "rs"),
        _ => null,
    };

    private string GetPath(string file) =>
        Path.IsPathFullyQualified(file) ? file : Path.Combine(folder_ ?? throw new IOException("The storage is closed."), file.TrimStart('/', '\\'));

    /// <summary>Whether a name from outside leads to a place within this medium.</summary>
    internal bool Holds(string file) =>
        folder_ != null && Path.GetFullPath(file, Path.GetFullPath(folder_))
            .StartsWith(Path.GetFullPath(folder_) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Runs a file operation; a refusal of the system gets the file's name and a text for the player.</summary>
    private static T Run<T>(string what, string? file, Func<T> operation)
    {
        try
        {
            return operation();
        }
        catch (UnauthorizedAccessException e)
        {
            throw new NotPermitException(NotPermitException.PermissionType.Storage, $"{e.Message}/{what}{(file == null ? "" : ":" + file)}", e);
        }
    }

    /// <summary>Null when there is no such file.</summary>
    public byte[]? Read(string file)
    {
        file = Config.ConvertExtension(file);
        return media_ switch
        {
            MEDIA_HEAP => heap_.GetValueOrDefault(file),
            MEDIA_RESOURCE => AssetReader.GetData(file),
            _ => Run("Read", file, () => File.Exists(GetPath(file)) ? File.ReadAllBytes(GetPath(file)) : null),
        };
    }

    /// <summary>While a session is recorded or played again nothing is written: it has to begin with the same files every time.</summary>
    public void Write(string file, byte[]? data) => Write(file, data.AsMemory());

    /// <inheritdoc cref="Write(string, byte[])"/>
    public void Write(string file, ReadOnlyMemory<byte> data)
    {
        file = Config.ConvertExtension(file);
        if (media_ == MEDIA_HEAP) heap_[file] = data.ToArray();
        if (media_ is MEDIA_HEAP or MEDIA_RESOURCE || ActionReplay.IsActive) return;
        Run("Write", file, () =>
        {
            string path = GetPath(file);
            if (Path.GetFileName(path).Length == 0) Directory.CreateDirectory(path);
            else SafeFile.Write(path, data.Span);
            return true;
        });
    }

    /// <summary>Without a file nothing is copied.</summary>
    public void Copy(string file, string to)
    {
        (file, to) = (Config.ConvertExtension(file), Config.ConvertExtension(to));
        if (media_ is MEDIA_HEAP && heap_.TryGetValue(file, out byte[]? data)) heap_[to] = data;
        if (media_ is MEDIA_HEAP or MEDIA_RESOURCE || ActionReplay.IsActive) return;
        Run("Copy", to, () =>
        {
            if (File.Exists(GetPath(file))) SafeFile.Copy(GetPath(file), GetPath(to));
            return true;
        });
    }

    /// <summary>Gives a file another name, even if the file can't be read. False when there's no such file.</summary>
    public bool Move(string file, string to)
    {
        (file, to) = (Config.ConvertExtension(file), Config.ConvertExtension(to));
        if (media_ is MEDIA_HEAP or MEDIA_RESOURCE || ActionReplay.IsActive) return false;
        return Run("Move", to, () =>
        {
            if (!File.Exists(GetPath(file))) return false;
            SafeFile.Move(GetPath(file), GetPath(to));
            return true;
        });
    }

    public bool Exists(string file)
    {
        file = Config.ConvertExtension(file);
        return media_ switch
        {
            MEDIA_HEAP => heap_.ContainsKey(file),
            MEDIA_RESOURCE => AssetReader.Exist(file),
            _ => Run("Exists", file, () => GetPath(file) is var path && Path.GetFileName(path).Length == 0 ? Directory.Exists(path) : File.Exists(path)),
        };
    }

    /// <summary>Deletes a file, or a folder with all in it when the name ends with a separator.</summary>
    public void Delete(string file)
    {
        file = Config.ConvertExtension(file);
        if (media_ == MEDIA_HEAP) heap_.Remove(file);
        if (media_ is MEDIA_HEAP or MEDIA_RESOURCE) return;
        Run("Delete", file, () =>
        {
            string path = GetPath(file);
            if (Path.GetFileName(path).Length > 0) File.Delete(path);
            else if (Directory.Exists(path)) Directory.Delete(path, recursive: true);
            return true;
        });
    }

    /// <summary>−1 when there is no such file.</summary>
    public long GetSize(string file)
    {
        file = Config.ConvertExtension(file);
        if (media_ is MEDIA_HEAP or MEDIA_RESOURCE) return Read(file)?.Length ?? -1;
        return Run("GetSize", file, () => new FileInfo(GetPath(file)) is { Exists: true } info ? info.Length : -1);
    }

    /// <summary>The names of all files, sub-folders included.</summary>
    public string[] GetFiles()
    {
        if (media_ == MEDIA_HEAP) return [.. heap_.Keys];
        if (media_ == MEDIA_RESOURCE || !Directory.Exists(folder_)) return [];
        return Run("GetFiles", null, () =>
        {
            var names = new List<string>();
            foreach (string file in Directory.EnumerateFiles(folder_, "*", SearchOption.AllDirectories))
                if (!SafeFile.IsTemporary(file)) names.Add(Path.GetRelativePath(folder_, file).Replace('\\', '/'));
            return names.ToArray();
        });
    }

    // Opening a medium and using it in one step

    public static byte[]? Read(int media, bool security, string file) => Open(media, security)?.Read(file);
    public static void Write(int media, bool security, string file, byte[]? data) => Open(media, security)?.Write(file, data);
    public static bool Exists(int media, string file) => Open(media, security: false) is { } storage && storage.Exists(file);

    // Offered, but not used by this game.

    private static int access_, share_;

    /// <summary>Told the first phones how to share their storage. It has no effect on computers.</summary>
    public static void Setup(int access, int share, string root) => (access_, share_, root_) = (access, share, root.EndsWith('/') ? root : root + "/");

    /// <summary>Whether a name is short enough for the first phones: eight characters and an extension of three.</summary>
    public static bool _filenameCheck(string name) =>
        name.LastIndexOf('.') is >= 0 and var dot
            ? dot is > 0 and <= FILENAME_MAX && name.Length - dot - 1 <= FILEEXT_MAX
            : name.Length is > 0 and <= FILENAME_MAX;

    public static string? GetSaveFolderPathName() => GetFolder(MEDIA_DATAFOLDER);

    public void Close() => folder_ = null;
    public static void Delete(int media, string file) => Open(media, security: false)?.Delete(file);
}

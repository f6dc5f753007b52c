namespace lumet.tarn.io;

/// <summary>
/// Reads the files that ship with the program. Of several variants of a file, for other screens or languages, the one that fits
/// this device best is taken.
/// </summary>
public static class AssetReader
{
    public const int DPI_LDPI = 0;
    public const int DPI_MDPI = 1;
    public const int DPI_HDPI = 2;
    public const int DPI_XHDPI = 3;

    private const string Data = "Data";
    private const string Filelist = "filelist";

    private static readonly string[] DPI_FOLDERS = ["drawable-ldpi", "drawable-mdpi", "drawable-hdpi", "drawable-xhdpi"];

    private static string? root_;
    private static long[]? crcTable_;
    private static bool encrypt_;
    private static HashSet<string>? filelist_;

    /// <summary>The folder that holds "Data" and "Fonts": "content" beside the program unless somebody sets another one.</summary>
    public static string Root
    {
        get => root_ ?? Path.Combine(AppContext.BaseDirectory, "content");
        set
        {
            root_ = value;
            filelist_ = null;
        }
    }

    /// <summary>Called when another application begins, which has files of its own.</summary>
    internal static void ForgetFiles() => filelist_ = null;

    /// <summary>This device's density bucket.</summary>
    private static int Dpi => (int)(DisplayMetrics.Density * 160 + 0.5f) switch
    {
        < 140 => DPI_LDPI,
        < 190 => DPI_MDPI,
        < 250 => DPI_HDPI,
        _ => DPI_XHDPI,
    };

    // Where a language's files may lie: in the folders of language packs, in the language's own, and outside of both.
    private static string[] GetLanguageFolders() =>
        [.. Language.UseResourceLanguage ? Array.ConvertAll(Language.GetLanguagePackFolders(), folder => folder + "/") : [], Language.GetFolder() + "/", ""];

    /// <summary>With encrypt, data files outside of any folder are deciphered from now on.</summary>
    public static void SetSecurity(long[]? crcTable, bool encrypt)
    {
        crcTable_ = crcTable;
        encrypt_ = encrypt;
    }

    private static string RemoveExtension(string file) => file.LastIndexOf('.') is var dot and > 0 && dot > file.LastIndexOf('/') ? file[..dot] : file;

    private static byte[]? _getData(string file)
    {
        string path = Path.Combine(Root, Data, Config.ROOT_FOLDER, Config.ConvertExtension(file).Trim());
        try
        {
            if (System.IO.File.Exists(path)) return System.IO.File.ReadAllBytes(path);
            path = RemoveExtension(path);
            return System.IO.File.Exists(path) ? System.IO.File.ReadAllBytes(path) : null;
        }
        catch (IOException e)
        {
            Log.Error("An asset can't be read: " + file, e);
            return null;
        }
    }

    /// <summary>Where the variants of a file may lie, the best one first.</summary>
    public static string[] GetAccessFilesList(string file)
    {
        file = Config.ConvertExtension(file);
        int slash = file.LastIndexOf('/') + 1;
        var (folder, name) = (file[..slash], file[slash..]);
        string[] languages = GetLanguageFolders();
        int dpi = Dpi;
        var files = new List<string>();
        for (int i = dpi; i < DPI_FOLDERS.Length; i++) AddDensity(i);
        for (int i = dpi - 1; i >= 0; i--) AddDensity(i);
        foreach (string language in languages) files.Add(folder + language + name);
        return [.. files];

        void AddDensity(int bucket)
        {
            foreach (string language in languages) files.Add(folder + DPI_FOLDERS[bucket] + "/" + language + name);
        }
    }

    private static HashSet<string> LoadFileList()
    {
        var files = new HashSet<string>();
        if (_getData(Filelist) is not { } data) return files;
        foreach (string line in java.lang.JString.New(data).Split('\n'))
            if (line.Trim() is { Length: > 0 } name) files.Add(RemoveExtension(name));
        return files;
    }

    private static bool exist(string file)
    {
        filelist_ ??= LoadFileList();
        file = Config.ConvertExtension(file).Trim();
        return filelist_.Count == 0 ? _getData(file) != null : filelist_.Contains(file) || filelist_.Contains(RemoveExtension(file));
    }

    public static bool Exist(string file) => Array.Exists(GetAccessFilesList(file), exist);

    public static byte[]? GetData(string file)
    {
        foreach (string candidate in GetAccessFilesList(file))
        {
            if (!exist(candidate) || _getData(candidate) is not { } data) continue;
            if (IsEncrypted(file)) Encrypter.Decode(data);
            return data;
        }
        return null;
    }

    private static bool IsEncrypted(string file) =>
        encrypt_ && !file.Contains('/') && (file.EndsWith(".dat", StringComparison.Ordinal) || file.EndsWith(".bytes", StringComparison.Ordinal))
        && !(file == "save.bytes" && Config.DEBUG);

    public static InputStream? GetInputStream(string file) => GetData(file) is { } data ? new ByteArrayInputStream(data) : null;

    /// <summary>A file that replaces one of an archive.</summary>
    public static byte[]? GetCustomResource(string customFolder, string file)
    {
        foreach (string candidate in GetAccessFilesList(file))
            if (_getData((customFolder + "/" + candidate).Replace('\\', '/')) is { } data) return data;
        return null;
    }
}

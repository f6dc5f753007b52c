using lumet.tarn.io;

namespace lumet.tarn.native;

// Files for the player, outside the game's own folder.
public static partial class LumetPlugin
{
    /// <summary>The folder for pictures; tests set another one.</summary>
    public static string PictureFolder { get; set; } = FindPictureFolder();

    /// <summary>Where the player has none, it's made; without a home, pictures lie beside the saves.</summary>
    private static string FindPictureFolder()
    {
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
        return folder != "" ? folder : Path.Combine(Storage.DataPath, "Pictures");
    }

    public static bool SaveToSd(string name, byte[] data) => SaveToSd(name, data, out _);

    /// <summary>Saves among the player's pictures. "{date}" in the name becomes the time; a name without a dot is an ending.</summary>
    public static bool SaveToSd(string name, byte[] data, out string? savedName)
    {
        string stamp = DateTime.Now.ToString("yyyyMMdd-HHmmss");
        name = Path.GetFileName((name.Contains('.') ? name : stamp + "." + name).Replace("{date}", stamp));
        string path = Path.Combine(PictureFolder, name);
        savedName = null;
        try
        {
            Directory.CreateDirectory(PictureFolder);
            File.WriteAllBytes(path, data);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("The picture can't be saved: " + path, e);
            return false;
        }
        Log.Info(path);
        savedName = path;
        return true;
    }

    public static bool FileExists(string path) => File.Exists(path);

    public static byte[]? ReadFile(string path) => File.Exists(path) ? File.ReadAllBytes(path) : null;

    // Phones have to keep pictures aside before they can be shared.

    public static bool SaveToTmpCaptureDirectory(string name, byte[] data, out string? savedName)
    {
        savedName = null;
        return false;
    }

    public static void DeleteTmpCaptureDirectory() { }

    public static bool CopySaveDirectory(string source, string destination) => false;

    public static bool ExistsSaveDirectory(string folder) => Directory.Exists(Path.Combine(Storage.DataPath, folder));

    /// <summary>The destination holds exactly what the source does.</summary>
    public static void CopyDirectory(string source, string destination)
    {
        if (!Directory.Exists(source)) return;
        if (Directory.Exists(destination)) Directory.Delete(destination, recursive: true);
        Directory.CreateDirectory(destination);
        foreach (string file in Directory.GetFiles(source)) File.Copy(file, Path.Combine(destination, Path.GetFileName(file)));
        foreach (string folder in Directory.GetDirectories(source)) CopyDirectory(folder, Path.Combine(destination, Path.GetFileName(folder)));
    }
}

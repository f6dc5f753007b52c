using lumet.tarn.io;

namespace lumet.tarn.native;

// Files for the player, outside the game's own folder.
public static partial class LumetPlugin
{
    /// <summary>The folder for pictures; tests set another one.</summary>
    public static string PictureFolder { get; set; } = FindPictureFolder();

    /// <summary>The system's folder for pictures, even if it doesn't exist yet. For a user without a home folder it's one beside the saves.</summary>
    private static string FindPictureFolder()
    {
        string folder = Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify);
        return folder != "" ? folder : Path.Combine(Storage.DataPath, "Pictures");
    }

    /// <summary>Saves a file among the player's pictures. "{date}" in the name becomes the time; a name without a dot is only the file's extension.</summary>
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

    // Only phones need a temporary copy of a picture to share it: these do nothing.

    public static bool SaveToTmpCaptureDirectory(string name, byte[] data, out string? savedName)
    {
        savedName = null;
        return false;
    }

    public static void DeleteTmpCaptureDirectory() { }
}

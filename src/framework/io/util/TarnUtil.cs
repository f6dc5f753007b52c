using System.Text.RegularExpressions;
using lumet.host;
using lumet.tarn.io;

namespace lumet.tarn.util;

/// <summary>What the engine does with textures, and which version of it the game was made for.</summary>
public static partial class TarnUtil
{
    /// <summary>The engine version that the game was made for. It decides where labels stand in their lines.</summary>
    public const string TarnVersion = "2022.3.0";

    private static readonly Dictionary<string, bool> versions_ = [];

    /// <summary>Whether the game was made for this version of the engine or a later one. "2022" stands for all versions that begin with 2022.</summary>
    public static bool CheckTarnVersion(string version)
    {
        if (versions_.TryGetValue(version, out bool known)) return known;
        int[] engine = Parts(TarnVersion), asked = Parts(version);
        for (int i = 0; i < Math.Min(engine.Length, asked.Length); i++)
            if (engine[i] != asked[i]) return versions_[version] = engine[i] > asked[i];
        return versions_[version] = true;
    }

    private static int[] Parts(string version) =>
        Array.ConvertAll(Leading().Match(version.Trim()).Value.Split('.', StringSplitOptions.RemoveEmptyEntries), int.Parse);

    [GeneratedRegex("^[0-9.]*")]
    private static partial Regex Leading();

    // Offered, but not used by this game.

    /// <summary>Writes what the window shows as a PNG file; a plain name goes into the data folder.</summary>
    public static void CaptureScreenshot(string path)
    {
        Log.Info("CaptureScreenshot:" + path);
        IHost host = Platform.Host;
        int width = host.Window.Width, height = host.Window.Height;
        byte[] pixels = new byte[width * height * 4];
        host.Gpu.ReadTexture(0, 0, 0, width, height, pixels);
        // The window shows no alpha, whatever drawing has left there.
        for (int i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        SafeFile.Write(Path.Combine(Storage.DataPath, path), Texture.EncodePng(pixels, width, height));
    }

    public static byte[] EncodeToPNG(Texture tex)
    {
        byte[] pixels = new byte[tex.Width * tex.Height * 4];
        tex.Read(0, 0, tex.Width, tex.Height, pixels);
        return Texture.EncodePng(pixels, tex.Width, tex.Height);
    }

    /// <summary>The texture takes over an encoded picture and its size.</summary>
    public static bool LoadImage(Texture tex, byte[] data)
    {
        if (Image.Decode(data, out int width, out int height) is not { } pixels) return false;
        tex.Resize(width, height);
        tex.Update(0, 0, width, height, pixels);
        return true;
    }

    public static bool Resize(Texture tex, int width, int height)
    {
        tex.Resize(width, height);
        return true;
    }
}

using System.Runtime.CompilerServices;
using lumet.common.cfg;
using lumet.host;
using lumet.tarn.ui;

namespace tests.drawing;

/// <summary>
/// Paints one small scene and compares it with the picture that somebody looked at and found right, beside the tests in
/// "pictures". With UPDATE_PICTURES=1 in the environment the pictures are written anew: look at each before you commit it.
/// </summary>
internal static class Scene
{
    private const int Tolerance = 2;

    public static void Check(string name, Action<Graphics> draw, int width = 240, int height = 320, int scale = 1, int cutWidth = 0, int cutHeight = 0,
        [CallerFilePath] string file = "")
    {
        int w = (cutWidth == 0 ? 96 : cutWidth) * scale, h = (cutHeight == 0 ? 64 : cutHeight) * scale;
        byte[] pixels = Paint(draw, width * scale, height * scale, w, h);
        string picture = Path.Combine(Path.GetDirectoryName(file)!, "pictures", name + ".png");
        if (Environment.GetEnvironmentVariable("UPDATE_PICTURES") == "1")
        {
            Directory.CreateDirectory(Path.GetDirectoryName(picture)!);
            File.WriteAllBytes(picture, Texture.EncodePng(pixels, w, h));
            return;
        }
        Assert.True(File.Exists(picture), "No picture to compare with: " + name);
        byte[] right = Image.Decode(File.ReadAllBytes(picture), out int rw, out int rh)!;
        Assert.Equal((rw, rh), (w, h));
        int wrong = 0;
        for (int i = 0; i < right.Length; i++)
            if (Math.Abs(right[i] - pixels[i]) > Tolerance) wrong++;
        if (wrong > 0) File.WriteAllBytes(Path.Combine(Path.GetTempPath(), name + ".wrong.png"), Texture.EncodePng(pixels, w, h));
        Assert.True(wrong == 0, $"{name}: {wrong} of {right.Length} values differ; the new picture lies in the folder for temporary files.");
    }

    /// <summary>Pictures can be made from here on.</summary>
    public static IHost Prepare(int windowWidth, int windowHeight)
    {
        var host = DrawingHost.Get();
        Platform.Host = host;
        Config.PRINT = false;
        host.Resize(windowWidth, windowHeight);
        return host;
    }

    /// <summary>The upper left corner of the screen after one paint, at a scale of whole pixels to a dot.</summary>
    public static byte[] Paint(Action<Graphics> draw, int windowWidth, int windowHeight, int width, int height)
    {
        IHost host = Prepare(windowWidth, windowHeight);
        host.Gpu.SetTarget(0);
        host.Gpu.Clear(0xFF604830, stencil: true);
        var canvas = Canvas.GetInstance();
        Graphics g = canvas.BeginPaint()!;
        g.Scale(ScreenArea.Current.Scale * 100);
        try
        {
            draw(g);
        }
        finally
        {
            canvas.EndPaint();
        }
        byte[] pixels = new byte[width * height * 4];
        host.Gpu.ReadTexture(0, 0, 0, width, height, pixels);
        for (int i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        host.Window.Present();
        return pixels;
    }
}

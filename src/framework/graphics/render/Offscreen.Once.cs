using lumet.host;

namespace lumet.tarn.ui;

public sealed partial class Offscreen
{
    /// <summary>The longest side that the card really draws; −1 until somebody needs to know.</summary>
    public static int RESOLUTION_MAX = -1;
    private static bool WARNING;

    /// <summary>Lowers a density until the picture fits the card, but never below 1.</summary>
    public static int AdjustDensity(int width, int height, int density)
    {
        if (RESOLUTION_MAX == -1 && Math.Max(width, height) * density > 1024) RESOLUTION_MAX = MeasureResolution();
        if (RESOLUTION_MAX == -1) return density;
        int asked = density;
        while (density > 1 && Math.Max(width, height) * density > RESOLUTION_MAX) density--;
        if (Config.DEBUG && density != asked && !WARNING)
        {
            Log.Info("オフスクリーンの解像度が最大サイズを超えたため、density が " + asked + " から " + density + " へ低下しました。");
            WARNING = true;
        }
        return density;
    }

    // Finds how long the sides of a texture may be on this card. Narrow strips are enough to try that, and take less memory than squares.
    private static int MeasureResolution()
    {
        IGpu gpu = Platform.Host.Gpu;
        Span<byte> pixel = stackalloc byte[4];
        for (int size = 8192; size > 1024; size /= 2)
        {
            try
            {
                int target = gpu.CreateTarget(size, 32);
                gpu.SetTarget(target);
                gpu.Clear(0xFFFF00FF, stencil: false);
                gpu.ReadTexture(target, size - 1, 6, 1, 1, pixel);
                gpu.SetTarget(0);
                gpu.DeleteTexture(target);
                if (pixel.SequenceEqual<byte>([255, 0, 255, 255])) return size;
            }
            catch (InvalidOperationException)
            {
                // The card refuses the size: try half of it.
            }
        }
        return 1024;
    }

    /// <summary>Draws once into an existing picture.</summary>
    public static void Render(Image image, RenderMethod render)
    {
        if (!UiThread.IsHere)
        {
            UiThread.Run(() => Render(image, render));
            return;
        }
        if (rendering_) Log.Info("Offscreen#Render:アプリケーションがレンダリング中の為、この関数は実行出来ません。");
        if (image.GetImage() is not { } texture) return;
        var probe = new Offscreen(0) { DynamicRender = render };
        bool outer = rendering_;
        try
        {
            probe.MakePicture(image.GetWidth(), image.GetHeight(), texture.Format, texture.Filter);
            probe.image_!.SetAlphaType(image.GetAlphaType());
            probe.PostRender();
            byte[] pixels = new byte[image.GetWidth() * image.GetHeight() * 4];
            probe.image_.GetImage()!.Read(0, 0, image.GetWidth(), image.GetHeight(), pixels);
            texture.Update(0, 0, image.GetWidth(), image.GetHeight(), pixels);
        }
        finally
        {
            probe.Dispose();
            rendering_ = outer;
        }
    }
}

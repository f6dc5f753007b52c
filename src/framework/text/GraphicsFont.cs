using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>
/// Captions that were painted beforehand, at twice their size: one picture for each language, "graphics_font/en-us/title.png".
/// </summary>
public static class GraphicsFont
{
    private static readonly Dictionary<string, (string Language, Image Image)> renderData_ = [];

    public static string GetFolder() => "graphics_font/" + Language.GetLanguageCode().ToLowerInvariant();

    /// <summary>The caption in the present language; null when there is none.</summary>
    public static Image? Search(string file)
    {
        string language = Language.GetLanguageCode();
        if (renderData_.TryGetValue(file, out var known))
        {
            if (known.Language == language) return known.Image;
            known.Image.Dispose();
            renderData_.Remove(file);
        }
        if (Storage.Read(Storage.MEDIA_RESOURCE, false, GetFolder() + "/" + file + ".png") is not { } data) return null;
        var image = Image.Load(data, Image.DEFAULT_FORMAT, Image.DEFAULT_FILTER);
        renderData_[file] = (language, image);
        return image;
    }

    /// <summary>False when there is no such caption. Wider ones than the limit are drawn smaller; −1 is no limit.</summary>
    public static bool Draw(Graphics g, string file, float x, float y, int widthMax, int anchor)
    {
        if (Search(file) is not { } image) return false;
        int width = image.width_, height = image.height_;
        float scale = widthMax != -1 && width * 0.5f > widthMax ? (float)widthMax / width : 0.5f;
        if ((anchor & (Graphics.ANCHOR_TOP | Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM)) == 0) y += (height * 0.5f - scale * height) * 0.5f;
        float[] place = Graphics.GetAnchorPositionF(x, y, width * scale, height * scale, anchor);
        g.DrawScaledImage(image, place[0], place[1], width * scale, height * scale, 0, 0, width, height);
        return true;
    }
}

/*
 * Keeps platform-rendered texts as images in one static list that every Graphics instance shares.
 * DrawFontTexture asks GetFontTexture for an image, which is found in the list or made and put at
 * its front, then draws it with the text's opacity. The list owns the images: GetFontTexture drops
 * at most one old entry per new text, and RemoveExpiredFontTextures disposes the rest by age.
 */
using lumet.tarn.native;

namespace lumet.tarn.ui;

// Texts that the platform renders as a whole, for letters that our own fonts lack. Off unless a font asks for it.
public partial class Graphics
{
    private sealed class FontTexture
    {
        public string Text = "";
        public Image Image = null!;
        public int Color, Size, LastFrame;
        public bool Bold;
    }

    /// <summary>Whether new contexts let the platform render texts.</summary>
    public static bool DefaultUseFontTexture { get; set; }

    // The last one used comes first.
    private static readonly List<FontTexture> fontTextureList_ = [];
    private bool FontTextureBold_;
    private int useFontTextureCount_;
    private readonly List<bool> useFontTextureStack_ = [];

    private Image? GetFontTexture(string? text, bool bold)
    {
        text ??= "null";
        int now = IApplication.TotalFrames, color = ColorToArgb(guiStyle_.textColor);
        // The 0.001 keeps a product just under a whole number from losing a pixel: 20 * 1.5 gives
        // 30, and a texture scale of 200 makes it 60.
        int size = (int)(guiStyle_.fontSize * guiStyle_.scale + 0.001f) * Font.GetFontTextureScale() / 100;
        for (int i = 0; i < fontTextureList_.Count; i++)
        {
            FontTexture known = fontTextureList_[i];
            // The shift drops the top eight bits, so texts that differ only in alpha share one
            // image.
            if (known.Bold != bold || known.Size != size || (known.Color ^ color) << 8 != 0 || known.Text != text) continue;
            known.LastFrame = now;
            if (i > 0)
            {
                fontTextureList_.RemoveAt(i);
                fontTextureList_.Insert(0, known);
            }
            return known.Image;
        }
        // The last entry is the longest unused; if even that was used within 5 frames, the list
        // grows past 100 instead.
        if (fontTextureList_.Count > 100 && now - fontTextureList_[^1].LastFrame > 5)
        {
            fontTextureList_[^1].Image.Dispose();
            fontTextureList_.RemoveAt(fontTextureList_.Count - 1);
        }
        Image? image = bold
            ? LumetPlugin.MakeFontTextureBold(text, color, size, (int)(outlineWidth_ * scale_ / 100), outlineQuality_)
            : LumetPlugin.MakeFontTexture(text, color, size);
        // A null result isn't stored, so the next call tries again.
        if (image != null)
            fontTextureList_.Insert(0, new FontTexture { Text = text, Image = image, Color = color, Size = size, LastFrame = now, Bold = bold });
        return image;
    }

    /// <summary>Gives back the textures of texts that weren't drawn for 40 frames.</summary>
    public static void RemoveExpiredFontTextures(object? sender, EventArgs args)
    {
        // Runs backwards so that RemoveAt doesn't shift entries still to be checked.
        for (int i = fontTextureList_.Count - 1; i >= 0; i--)
        {
            if (IApplication.TotalFrames - fontTextureList_[i].LastFrame <= 40) continue;
            fontTextureList_[i].Image.Dispose();
            fontTextureList_.RemoveAt(i);
        }
    }

    private void DrawFontTexture(string text, float x, float y, float scale)
    {
        int alpha = (int)(guiStyle_.textColor.W * 255);
        // Opacity is blended here: 0.5 gives weights 127 and 128.
        if (alpha <= 254) PushRenderMode(OP_ADD, alpha, 255 - alpha);
        float out_ = FontTextureBold_ ? outlineWidth_ : 0;
        if (GetFontTexture(text, FontTextureBold_) is { } image)
        {
            int w = image.GetWidth(), h = image.GetHeight();
            DrawScaledImage(image, x - out_, y - out_, w / scale, h / scale, 0, 0, w, sheight: h);
        }
        if (alpha <= 254) PopRenderMode();
    }
}

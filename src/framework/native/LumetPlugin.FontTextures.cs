using lumet.tarn.type;

namespace lumet.tarn.native;

// Texts rendered by the platform exist on phones only: here nothing comes back, and our own fonts are used.
public static partial class LumetPlugin
{
    public static Image? MakeFontTexture(string text, int color, int size) => null;

    public static Image? MakeFontTextureBold(string text, int color, int size, int outlineWidth, int ourlineQuality) => null;

    public static SizeF GetFontTextureSize(string text, int size) => new(0, 0);
}

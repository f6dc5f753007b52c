using System.Globalization;
using System.Numerics;
using lumet.tarn.form;
using lumet.tarn.io;

namespace lumet.tarn.ui;

/// <summary>
/// Captions that were painted beforehand, at twice their size: one picture for each language, "graphics_font/en-us/title.png".
/// <see cref="GraphicsFontForm"/> paints them.
/// </summary>
public static class GraphicsFont
{
    /// <summary>What a caption says and how it looks. Colours are written "255,200,0", or with a fourth number for alpha; "|" lies between several.</summary>
    public sealed class Data : IDisposable
    {
        public string File = "", Text = "";
        public int FontSize = 12, WideSize;
        /// <summary>The letters' colours from top to bottom: one, two or three.</summary>
        public Vector4[] FontColors = [new(0, 0, 0, 1)];
        public int[]? FontColorEasing;
        /// <summary>The colours around the letters: none, one, or the outer and the inner one.</summary>
        public Vector4[] OutlineColors = [];
        public Vector4 ShadowColor;

        internal Image? image_;
        internal string langCode_ = Code;
        internal int hashCode_;

        public Data() { }

        public Data(string file, string text, int fontSize, int wideSize, int[]? fontColors, int[]? fontColorEasing, int shadowColor, int[]? outlineColors) =>
            Init(file, text, fontSize, wideSize, Array.ConvertAll(fontColors ?? [], Graphics.ArgbToColor), fontColorEasing, Graphics.ArgbToColor(shadowColor),
                Array.ConvertAll(outlineColors ?? [], Graphics.ArgbToColor));

        public Data(string file, string text, int fontSize, int wideSize, Vector4[] fontColors, int[]? fontColorEasing, Vector4 shadowColor,
            Vector4[]? outlineColors) =>
            Init(file, text, fontSize, wideSize, fontColors, fontColorEasing, shadowColor, outlineColors);

        public Data(string file, string text, int fontSize, int wideSize, string fontColors, string? fontColorEasing, string shadowColor,
            string outlineColors) =>
            Init(file, text, fontSize, wideSize, Array.ConvertAll(fontColors.Split('|'), GetColor), GetInts(fontColorEasing), GetColor(shadowColor),
                Array.ConvertAll(outlineColors.Split('|'), GetColor));

        public void Init(string file, string text, int fontSize, int wideSize, Vector4[] fontColors, int[]? fontColorEasing, Vector4 shadowColor,
            Vector4[]? outlineColors)
        {
            (File, Text, FontSize, WideSize) = (file.Split('.')[0], Language.TranslateText(text, tabCheck: true), fontSize, wideSize);
            (FontColors, FontColorEasing, ShadowColor, OutlineColors) = (fontColors, fontColorEasing, shadowColor, outlineColors ?? []);
            langCode_ = Code;
        }

        public void Dispose()
        {
            image_?.Dispose();
            image_ = null;
        }

        public override bool Equals(object? obj) => ReferenceEquals(this, obj);

        /// <summary>The hash is the same in every run, as it's kept beside the painted picture: a different hash means that the caption has changed.</summary>
        public override int GetHashCode()
        {
            if (hashCode_ != 0) return hashCode_;
            uint hash = 2166136261;
            foreach (char c in string.Create(CultureInfo.InvariantCulture, $"{File},{Text},{FontSize},{WideSize},{ShadowColor}")
                + string.Concat(FontColors.Select(c => "," + Write(c))) + string.Concat((FontColorEasing ?? []).Select(e => "," + e))
                + string.Concat(OutlineColors.Select(c => "," + Write(c))))
                hash = (hash ^ c) * 16777619;
            return (int)hash;
        }

        private static string Write(Vector4 color) => color.ToString(null, CultureInfo.InvariantCulture);
    }

    private static readonly Dictionary<string, Data> renderData_ = [];
    internal static readonly List<Data> taskList_ = [];

    /// <summary>The folder into which <see cref="GraphicsFontForm"/> writes the painted captions.</summary>
    public static string ProjectFolder { get; set; } = Storage.DataPath;

    private static string Code => Language.GetLanguageCode().ToLowerInvariant();

    public static string GetFolder() => "graphics_font/" + Code;

    /// <summary>Reads a colour like "255,128,0", perhaps with its opacity as a fourth number. Without a text it's transparent.</summary>
    public static Vector4 GetColor(string? text) =>
        string.IsNullOrEmpty(text) || GetInts(text) is not { } c ? default : new Vector4(c[0], c[1], c[2], c.Length > 3 ? c[3] : 255) / 255;

    public static int[]? GetInts(string? text) =>
        text == null ? null : Array.ConvertAll(text.Split(','), part => int.Parse(part.Trim(), CultureInfo.InvariantCulture));

    /// <summary>
    /// The painted caption with this file name. Null if there is none, or if its description had another hash than the given one; 0 allows any hash.
    /// </summary>
    public static Data? Search(string file, int hashCode)
    {
        if (renderData_.TryGetValue(file, out Data? known))
        {
            if (known.langCode_ == Code && (hashCode == 0 || hashCode == known.GetHashCode())) return known;
            known.Dispose();
        }
        string path = GetFolder() + "/" + file;
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, path + ".png") is not { } picture) return null;
        var data = new Data { File = file };
        if (Storage.Read(Storage.MEDIA_RESOURCE, security: false, path + "_hash.txt") is { } hash)
        {
            data.hashCode_ = int.Parse(System.Text.Encoding.UTF8.GetString(hash).Trim(), CultureInfo.InvariantCulture);
            if (hashCode != 0 && hashCode != data.hashCode_) return null;
        }
        data.image_ = Image.Load(picture, Image.DEFAULT_FORMAT, Image.DEFAULT_FILTER);
        return renderData_[file] = data;
    }

    /// <summary>For developers: has a caption painted. One that hasn't changed is painted again only when enforced.</summary>
    public static void Create(Data data, bool enforce)
    {
        if (!Config.PRINT) return;
        if (Search(data.File, data.GetHashCode()) is { } known)
        {
            if (!enforce) return;
            known.Dispose();
            renderData_.Remove(data.File);
        }
        if (IApplication.GetCurrentApp()!.GetScaleRatio(false) != 200)
        {
            Log.Info("[GraphicsFont.Create] 画面の横幅を 480 にしてください。");
            return;
        }
        renderData_[data.File] = data;
        taskList_.Add(data);
        if (FormManagerBase.GetInstance() is { } forms && forms.GetTopForm() is not GraphicsFontForm) forms.Push(new GraphicsFontForm());
    }

    // Offered, but not used by this game.

    /// <summary>The painted caption with this file name, in the present language. Null if there is none.</summary>
    public static Data? Search(string file) => Search(file, 0);

    /// <summary>False when there is no such caption. Wider ones than the limit are drawn smaller; −1 is no limit.</summary>
    public static bool Draw(Graphics g, string file, float x, float y, int widthMax, int anchor)
    {
        if (Search(file)?.image_ is not { } image) return false;
        int width = image.width_, height = image.height_;
        float scale = widthMax != -1 && width * 0.5f > widthMax ? (float)widthMax / width : 0.5f;
        if ((anchor & (Graphics.ANCHOR_TOP | Graphics.ANCHOR_MIDDLE | Graphics.ANCHOR_BOTTOM)) == 0) y += (height * 0.5f - scale * height) * 0.5f;
        float[] place = Graphics.GetAnchorPositionF(x, y, width * scale, height * scale, anchor);
        g.DrawScaledImage(image, place[0], place[1], width * scale, height * scale, 0, 0, width, sheight: height);
        return true;
    }
}

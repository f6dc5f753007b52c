using System.Runtime.InteropServices;

namespace lumet.tarn.ui;

// Screens draw the same texts in every frame: their layouts are kept. A full cache gives up the one that wasn't used for longest, and
// grows when all of them are in use.
public sealed partial class TextLayout
{
    public const int DEFAULT_CACHE_SIZE = 20;

    private readonly record struct CacheKey(
        string Text, float Width, float Height, int Color, int LineSpace, int Anchor, int Font, float ScaleRatio, bool MultiLine);

    private struct Cached
    {
        public TextLayout Layout;
        public int LastAccess;
    }

    private static readonly Dictionary<CacheKey, Cached> cache_ = [];
    private static int cacheSize_ = DEFAULT_CACHE_SIZE;

    /// <summary>Forgets all layouts and translations, so that texts are laid out and translated anew when they're next drawn.</summary>
    public static void ClearCache()
    {
        foreach (Cached entry in cache_.Values) entry.Layout.Dispose();
        cache_.Clear();
        Language.ClearCache();
    }

    private static TextLayout GetLayout(in CacheKey key, bool ruby)
    {
        if (SearchCache(key) is { } known) return known;
        var layout = new TextLayout(autoScale: true, localizeFontEnable: true)
        {
            rubyEnable_ = ruby,
            scaleRatio_ = key.ScaleRatio,
            width_ = key.Width,
            height_ = key.Height,
            color_ = key.Color,
            lineSpace_ = key.LineSpace,
            anchor_ = key.Anchor,
            multiLine_ = key.MultiLine,
        };
        layout.SetFontSize(key.Font);
        layout.SetText(key.Text);
        layout.Flush();
        AddCache(key, layout);
        return layout;
    }

    private static TextLayout? SearchCache(in CacheKey key)
    {
        ref Cached known = ref CollectionsMarshal.GetValueRefOrNullRef(cache_, key);
        if (System.Runtime.CompilerServices.Unsafe.IsNullRef(ref known)) return null;
        known.LastAccess = IApplication.TotalFrames;
        return known.Layout;
    }

    private static void AddCache(in CacheKey key, TextLayout layout)
    {
        if (cache_.Count >= cacheSize_) DropOldest();
        cache_[key] = new Cached { Layout = layout, LastAccess = IApplication.TotalFrames };
    }

    private static void DropOldest()
    {
        CacheKey oldest = default;
        int access = IApplication.TotalFrames - 1;
        foreach ((CacheKey key, Cached entry) in cache_)
            if (entry.LastAccess < access) (oldest, access) = (key, entry.LastAccess);
        if (oldest.Text == null) cacheSize_ = cache_.Count + 1;
        else if (cache_.Remove(oldest, out Cached old)) old.Layout.Dispose();
    }
}

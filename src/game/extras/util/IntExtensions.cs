using java.util;

namespace ext.util;

// What can be asked of vectors, and ways to draw the sprites of a resource set.
public static partial class IntExtensions
{
    public static Vector<TResult> Select<T, TResult>(this Vector<T> source, Func<T, TResult> selector)
    {
        var results = new Vector<TResult>(source.Size());
        foreach (T element in source) results.Add(selector(element));
        return results;
    }

    /// <summary>Adds the elements in random order at the end of <paramref name="v"/>, or of a new vector, and answers that.</summary>
    public static Vector<T> Shuffle<T>(this Vector<T> source, Vector<T>? v)
    {
        if (v is null) v = new Vector<T>(source.Size());
        int start = v.Size(), n = source.Size();
        for (int i = 0; i < n; i++) v.Add(source.ElementAt(i));
        while (n > 1)
        {
            int b = start + Lib.Random(n--);
            (v[b], v[start + n]) = (v[start + n], v[b]);
        }
        return v;
    }

    public static Vector<T> Where<T>(this Vector<T> source, Func<T, bool> predicate)
    {
        var found = new Vector<T>();
        foreach (T element in source)
            if (predicate(element)) found.Add(element);
        return found;
    }

    public static void ForEach<T>(this Vector<T> source, Action<T> action)
    {
        foreach (T element in source) action(element);
    }

    public static int Count<T>(this Vector<T> source, Func<T, bool> predicate)
    {
        int count = 0;
        foreach (T element in source)
            if (predicate(element)) count++;
        return count;
    }

    /// <summary>Fails on an element of another type.</summary>
    public static int Count<T>(this Vector source, Func<T, bool> predicate)
    {
        int count = 0;
        foreach (object? element in source)
            if (predicate((T)element!)) count++;
        return count;
    }

    public static int IndexOf<T>(this Vector<T> source, Func<T, bool> predicate)
    {
        for (int i = 0; i < source.Size(); i++)
            if (predicate(source.ElementAt(i))) return i;
        return -1;
    }

    /// <summary>The first element that fits, or the default value.</summary>
    public static T? Search<T>(this Vector<T> source, Func<T, bool> predicate) =>
        source.IndexOf(predicate) is var index && index < 0 ? default : source.ElementAt(index);

    /// <summary>An element by chance; the default value when there are none.</summary>
    public static T? Random<T>(this Vector<T> source) => source.IsEmpty() ? default : source.ElementAt(Lib.Random(source.Size()));

    public static Vector<T> Concat<T>(this Vector<T> source, Vector<T> dst)
    {
        var all = new Vector<T>(source.Size() + dst.Size());
        foreach (T element in source) all.Add(element);
        foreach (T element in dst) all.Add(element);
        return all;
    }

    /// <summary>
    /// Draws a sprite with another picture. It's no extension, since <see cref="ResourceManagerExtension.DrawSebImg"/> takes the same parameters in another
    /// order.
    /// </summary>
    public static void DrawSebImg(ResourceManager res, Graphics g, int x, int y, int seb, int img, int frame, int lineNo) =>
        ResourceManagerExtension.DrawSebImg(res, g, x, y, seb, frame, img, lineNo);

    public static void DrawSebScale(this ResourceManager res, Graphics g, int x, int y, int seb, int frame, int scale) =>
        res.DrawSebScaleLine(g, x, y, seb, frame, layer: -1, scale);

    public static void DrawSebScaleLine(this ResourceManager res, Graphics g, int x, int y, int seb, int frame, int layer, int scale) =>
        AppData.GetInstance().DrawSebScaleLine(g, x, y, res.seb[seb], frame % Math.Max(res.seb[seb].GetMaxFrame(), 1), layer, scale);
}

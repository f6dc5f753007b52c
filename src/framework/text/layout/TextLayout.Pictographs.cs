/*
 * Keeps one table of pictographs for all layouts, in which AddPictograph enters or changes them by
 * key and GetPictograph finds them.
 */
namespace lumet.tarn.ui;

public sealed partial class TextLayout
{
    public static bool pictographVisible_ = true;

    private static readonly Dictionary<string, Pictograph> pictographList_ = [];

    /// <summary>If the key is known already, its pictograph is changed, and stays the same object.</summary>
    public static Pictograph AddPictograph(string key, Seb seb, int frame, int wait, int x, int y, int margin, int scale, bool enableColor)
    {
        // Built even for a known key, because the values for Wait and Transform are taken from the
        // new object, not straight from the arguments.
        var given = new Pictograph(key, seb, frame, wait, x, y, margin, scale, enableColor);
        if (!pictographList_.TryGetValue(key, out Pictograph? known)) return pictographList_[key] = given;
        (known.Seb, known.Frame, known.Wait, known.X, known.Y) = (seb, frame, given.Wait, x, y);
        (known.Margin, known.Transform, known.Scale, known.EnableColor) = (margin, given.Transform, scale, enableColor);
        return known;
    }

    /// <summary>
    /// Null if the key was never added or has been removed.
    /// </summary>
    public static Pictograph? GetPictograph(string key) => pictographList_.GetValueOrDefault(key);
}

/*
 * Turns a picture or a material into a text key and passes it with the count to the overload that
 * takes a name.
 */
namespace lumet.tarn.util;

// Draw calls and vertices under the names of pictures and materials.
public static partial class Log
{
    /// <summary>
    /// Null pictures and empty names share one key.
    /// </summary>
    private static string NameOf(Image? image) => string.IsNullOrEmpty(image?.GetName()) ? "unknown" : image.GetName();

    public static void AddLogDrawCall(Image? image, int count) => AddLogDrawCall(NameOf(image), count);

    public static void AddLogDrawCall(Material? material, int count) => AddLogDrawCall(
        material == null ? "null"
        : material.RenderQueue + " " + material.GetShader().Name + (material.GetImage() is { } image ? " : " + NameOf(image) : ""), count);
}

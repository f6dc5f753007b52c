namespace lumet.tarn.native;

// Permissions and other programs. On a computer everything is permitted, and no program calls another.
public static partial class LumetPlugin
{
    /// <summary>Pairs in the form that <see cref="Bundle"/> reads.</summary>
    internal static string MakeExtras(params (string Key, string Value)[] extras) =>
        string.Join(" , ", extras.Select(pair => $"{pair.Key} = \"{pair.Value.Replace("\"", "\\\"")}\" "));
}

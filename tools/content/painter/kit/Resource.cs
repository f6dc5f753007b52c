/*
 * Reads embedded files by their exact manifest name, as a stream the caller must dispose or as
 * whole text; unknown names throw.
 */
namespace painter;

/// <summary>Files that are embedded in the painter's assembly.</summary>
public static class Resource
{
    public static Stream Open(string name) =>
        typeof(Resource).Assembly.GetManifestResourceStream(name) ?? throw new FileNotFoundException($"the painter lacks {name}");

    public static string Text(string name)
    {
        using var reader = new StreamReader(Open(name));
        return reader.ReadToEnd();
    }
}

using main;

namespace form;

/// <summary>The small pictures that texts can name.</summary>
internal static class TextPictures
{
    public static void Register(AppData state)
    {
    }
}

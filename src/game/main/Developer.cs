namespace main;

/// <summary>What the command line turns on for developers: their buttons, the log, and pictures over the map of what goes on inside.</summary>
public static class Developer
{
    private const string DEBUG = "debug", MENU = "menu", Prefix = "DEBUG_DISP_";

    private static readonly Dictionary<string, int> overlays_ = typeof(DebugVisualizeSystem).GetFields()
        .Where(field => field.Name.StartsWith(Prefix)).ToDictionary(field => field.Name[Prefix.Length..].ToLowerInvariant(), field => (int)field.GetRawConstantValue()!);

    public static bool IsOn { get; private set; }

    /// <summary>The overlays that every world begins with.</summary>
    public static int Overlays { get; private set; }

    /// <summary>The menu to show at once, in a game of its own that touches nobody's saves; null for ordinary play.</summary>
    public static int? Menu { get; private set; }

    /// <summary>Takes "debug" and the names of overlays, or "menu" and a menu's name. Answers how to write them when a word isn't known, else null.</summary>
    public static string? Read(string[] words)
    {
        if (words.Length == 0) return null;
        int menu = Array.IndexOf(words, MENU);
        string[] names = menu < 0 ? words[1..] : [.. words[1..menu], .. words.Skip(menu + 2)];
        if (words[0] != DEBUG || menu == 0 || !names.All(overlays_.ContainsKey))
            return $"Words that the game knows: {DEBUG}, and behind it any of: {string.Join(' ', overlays_.Keys)}, or {MENU} and the name of one.";
        if (menu > 0)
        {
            if (!Showcase.Types.TryGetValue(words.ElementAtOrDefault(menu + 1)?.ToLowerInvariant() ?? "", out int type))
                return $"Menus: {string.Join(' ', Showcase.Types.Keys)}";
            Menu = type;
        }
        IsOn = true;
        Overlays = names.Sum(word => overlays_[word]);
        return null;
    }

    /// <summary>Over the settings of this edition.</summary>
    internal static void Apply()
    {
        if (IsOn) Config.PRINT = true;
        // Their buttons would cover the menu.
        if (IsOn && Menu == null) Config.DEBUG = Config.DEBUG_SLOW = true;
    }
}

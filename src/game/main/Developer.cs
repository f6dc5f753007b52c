namespace main;

/// <summary>What the command line turns on for developers: their buttons, the log, and pictures over the map of what goes on inside.</summary>
public static class Developer
{
    private const string DEBUG = "debug", Prefix = "DEBUG_DISP_";

    private static readonly Dictionary<string, int> overlays_ = typeof(DebugVisualizeSystem).GetFields()
        .Where(field => field.Name.StartsWith(Prefix)).ToDictionary(field => field.Name[Prefix.Length..].ToLowerInvariant(), field => (int)field.GetRawConstantValue()!);

    public static bool IsOn { get; private set; }

    /// <summary>The overlays that every world begins with.</summary>
    public static int Overlays { get; private set; }

    /// <summary>Takes "debug" and the names of overlays. Answers how to write them when a word isn't known, else null.</summary>
    public static string? Read(string[] words)
    {
        if (words.Length == 0) return null;
        if (words[0] != DEBUG || !words.Skip(1).All(overlays_.ContainsKey))
            return $"Words that the game knows: {DEBUG}, and behind it any of: {string.Join(' ', overlays_.Keys)}";
        IsOn = true;
        Overlays = words.Skip(1).Sum(word => overlays_[word]);
        return null;
    }

    /// <summary>Over the settings of this edition.</summary>
    internal static void Apply()
    {
        if (IsOn) Config.DEBUG = Config.PRINT = Config.DEBUG_SLOW = true;
    }
}

namespace lumet.tarn.ui;

/// <summary>
/// A typeface as the game names it: dots for Japanese and the languages of western Europe, outlines for every other one. The
/// language decides, not the single letter, or Chinese texts would mix both.
/// </summary>
public sealed class FontAsset
{
    private static readonly Dictionary<string, FontAsset?> assets_ = [];

    // For each typeface, the outline font in which letters are looked up first. A typeface whose letters are made of dots has "" here.
    private static readonly Dictionary<string, string> firstFace_ = new()
    {
        ["default-ja"] = "",
        ["default-en"] = "",
        ["default-de"] = "",
        ["default-fr"] = "",
        ["default-es"] = "",
        ["default-it"] = "",
        ["default-pt"] = "",
        ["default-nl"] = "",
        ["default-da"] = "",
        ["default-nb"] = "",
        ["default-sv"] = "",
        ["default-fi"] = "",
        ["default-ko"] = "noto-kr",
        ["default-zh"] = "noto-sc",
        ["default-zh-tw"] = "noto-tc",
        ["default-zh-hk"] = "noto-tc",
        ["default-th"] = "noto-thai",
        ["default-ar"] = "noto-arabic",
        ["default"] = "noto",
    };

    private readonly int[] faces_;

    private FontAsset(string name, string firstFace)
    {
        Name = name;
        IsDots = firstFace == "";
        int first = IsDots ? 0 : OutlineFace.IndexOf(firstFace);
        faces_ = new int[OutlineFace.Count];
        faces_[0] = first;
        for (int i = 0, at = 1; i < faces_.Length; i++)
            if (i != first) faces_[at++] = i;
    }

    public string Name { get; }

    public bool IsDots { get; }

    /// <summary>The typeface at a path such as "Fonts/default-ja", or null.</summary>
    public static FontAsset? Load(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        if (assets_.TryGetValue(name, out FontAsset? asset)) return asset;
        return assets_[name] = firstFace_.TryGetValue(name, out string? first) ? new FontAsset(name, first) : null;
    }

    /// <summary>The outline face that has a letter, or −1.</summary>
    internal int FindFace(int codePoint)
    {
        foreach (int face in faces_)
            if (OutlineFace.Get(face).Has(codePoint)) return face;
        return -1;
    }
}

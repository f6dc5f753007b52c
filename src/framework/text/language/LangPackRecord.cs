namespace lumet.tarn.util;

/// <summary>How a resource file parts its lines and the texts in them.</summary>
public sealed record LangPackFormat(string File, char LineCode = '\n', char SegCode = '\t');

/// <summary>A text that packs translate; it may stand at several places of a resource file and run over several cells.</summary>
public sealed class LangPackRecord(int id, string? file)
{
    public readonly int Id = id;
    public string? File = file;
    public readonly List<(int Line, int Segment)> Positions = [];
    public readonly List<string> From = [];
    public List<string> To = [];
    /// <summary>While a pack is written: whether the translation comes from another pack.</summary>
    public bool RefOther;
    /// <summary>While a pack is written: the earlier record whose translation this one repeats.</summary>
    public LangPackRecord? RefRecord;
}

/// <summary>What a pack says about itself.</summary>
public sealed class LanguagePackInfo
{
    public string? Author, Code, Title, Appli, Version, Scale;
}

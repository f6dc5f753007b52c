namespace content.check;

/// <summary>A column of a data table, as its row class reads it.</summary>
internal sealed record Column(string Name, ColumnKind Kind);

internal enum ColumnKind
{
    Number,
    Text,
    /// <summary>0 is yes, everything else no.</summary>
    Switch,
    Numbers,
    Texts,
    /// <summary>A list of lists of numbers, such as a script.</summary>
    Lists,
    /// <summary>A list of lists of lists of numbers.</summary>
    Tables,
    /// <summary>Passed over: a place for the author's remarks.</summary>
    Note,
}

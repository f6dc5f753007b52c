/*
 * Joins a set of part sheets with a Motion to make one picture. Draw lays the cells of a frame
 * over each other in layer order, and both hands cut from the one sheet "hand". With leaves this
 * person as it is and returns a new one, in which the last sheet given for a part wins.
 */
namespace painter.people;

/// <summary>Somebody with the sheets of all parts, drawn as the game draws: layer by layer.</summary>
sealed class Person(Dictionary<string, Canvas> sheets)
{
    static readonly Dictionary<string, string> Shared = new() { ["main"] = "hand", ["off"] = "hand" };

    public Person With(params (string Part, Canvas Sheet)[] more) =>
        new(sheets.Concat(more.Select(m => KeyValuePair.Create(m.Part, m.Sheet))).GroupBy(p => p.Key).ToDictionary(g => g.Key, g => g.Last().Value));

    public Canvas this[string part] => sheets[part];
    public bool Has(string part) => sheets.ContainsKey(Shared.GetValueOrDefault(part, part));

    /// <summary>
    /// Frame numbers wrap round; a layer without a cell or a sheet is skipped. By default the
    /// drawing point is pixel (24, 40), and the sprite's offset (-24, -40) takes it back to the
    /// origin.
    /// </summary>
    public Sprite Draw(Motion m, int frame, int w = 48, int h = 48, int foot = 8, int layers = Poses.Layers)
    {
        var art = new Canvas(w, h);
        foreach (var c in m.Frames[frame % m.Frames.Length].Take(layers))
            if (c is { } cell && sheets.TryGetValue(Shared.GetValueOrDefault(cell.Part, cell.Part), out var sheet))
                art.Draw(sheet.Cut(cell.U, cell.V, cell.W, cell.H), w / 2 + cell.X, h - foot + cell.Y, cell.Flip);
        return new(art, -w / 2, foot - h);
    }
}

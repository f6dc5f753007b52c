namespace painter;

/// <summary>Small hand-made sprites: rows of letters, each letter standing for a palette colour.</summary>
public static class PixelMap
{
    /// <summary>
    /// <paramref name="key"/> lists letter, ramp and step, as in "k:ink0 r:red3 R:red4". Blanks and dots are transparent.
    /// </summary>
    public static Canvas Read(string key, string rows)
    {
        var ink = key.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .ToDictionary(k => k[0], k => Ramp.Of(k[2..^1])[k[^1] - '0']);
        string[] line = rows.Replace("\r", "").Trim('\n').Split('\n');
        var art = new Canvas(line.Max(l => l.Length), line.Length);
        for (int y = 0; y < line.Length; y++)
            for (int x = 0; x < line[y].Length; x++)
                if (line[y][x] is not (' ' or '.')) art[x, y] = ink[line[y][x]];
        return art;
    }

    /// <summary>Several pictures in one text, an empty line between them.</summary>
    public static Canvas[] Set(string key, string rows) =>
        [.. rows.Replace("\r", "").Trim('\n').Split("\n\n").Select(r => Read(key, r))];
}

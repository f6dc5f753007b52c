using System.Globalization;
using System.Text.RegularExpressions;

namespace content.pack;

/// <summary>
/// A picture or animation that the game draws, or a range of numbers that rows of the data tables can use. Sizes with "~" are estimates. Without a size the
/// painter decides.
/// </summary>
internal sealed partial record CatalogueRow(string Set, bool IsPicture, string Ids, string Name, string Cell, string Offset, string Frames, string Layers,
    string Directions, int Tier, string Options)
{
    private const int CellSize = 16, MapCell = 48, HalfMapCell = 24;

    public static CatalogueRow[] Read(string file) => [.. File.ReadLines(file).Index().Skip(1).Select(line =>
        line.Item.Split('\t') is { Length: > 11 } c && int.TryParse(c[10], CultureInfo.InvariantCulture, out int tier)
            ? new CatalogueRow(c[0], c[1] == "image", c[2], c[3], c[4], c[5], c[6], c[7], Directions: c[8], tier, Options: c.ElementAtOrDefault(12) ?? "")
            : throw new ContentException($"{file}:{line.Index + 1}: A row has twelve columns, and a number as its tier."))];

    /// <summary>The numbers of the row's pictures or animations; none for a picture that goes by a file name.</summary>
    public IEnumerable<int> Numbers => Ids.Any(char.IsLetter) ? [] : Ids.Split(',').SelectMany(part =>
    {
        int[] ends = Array.ConvertAll(part.Split('-'), text => int.Parse(text, CultureInfo.InvariantCulture));
        return Enumerable.Range(ends[0], ends[^1] - ends[0] + 1);
    });

    public bool IsRange => Ids.AsSpan().IndexOfAny(',', '-') >= 0;

    /// <summary>The name of a picture's or animation's file in the sources and in the archive, without the ending.</summary>
    public string GetFileName(int id) => IsRange ? $"{Name}-{id}" : Name;

    /// <summary>The size of the picture, or of each frame of the animation.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            Match size = SizePattern().Match(Cell);
            if (!size.Success) return Cell.StartsWith("24(w+h)", StringComparison.Ordinal) ? (MapCell, MapCell) : (CellSize, CellSize);
            int width = int.Parse(size.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
            return (width, int.TryParse(size.Groups[2].ValueSpan, out int height) ? height : Math.Min(width, MapCell));
        }
    }

    /// <summary>Whether the picture must have exactly the size that the catalogue names. Otherwise that size is only an estimate.</summary>
    public bool IsSizeExact => ExactSizePattern().IsMatch(Cell);

    /// <summary>One clear pixel: it has to be there, but shows nothing.</summary>
    public bool IsClear => Cell == "1x1";

    public int FrameCount => Count(Frames);

    public int LayerCount => Count(Layers);

    private static int Count(string text) => int.TryParse(text.TrimEnd('+'), out int count) ? count : 1;

    /// <summary>Where the upper left corner of a cell of the given size lies, counted from the drawing point.</summary>
    public (int X, int Y) GetOffset(int width, int height)
    {
        string[] parts = Offset.Split(',');
        return (Get(parts[0], -width / 2), parts.Length > 1 ? Get(parts[1], HalfMapCell / 2 - height) : HalfMapCell / 2 - height);

        int Get(string text, int free)
        {
            if (text == "?") return free;
            int sum = 0;
            foreach (Match term in TermPattern().Matches(text))
            {
                int value = term.Groups[2].Value switch
                {
                    "w" => width,
                    "h" => height,
                    "w/2" => width / 2,
                    "h/2" => height / 2,
                    // "24w" means 24 dots for each cell of the map that a thing covers. Here it's always taken as one cell.
                    var number => int.Parse(number.TrimEnd('w'), CultureInfo.InvariantCulture),
                };
                sum += term.Groups[1].Value == "-" ? -value : value;
            }
            return sum;
        }
    }

    [GeneratedRegex(@"(\d+)x(\d+|\?)")]
    private static partial Regex SizePattern();

    [GeneratedRegex(@"^\d+x\d+$")]
    private static partial Regex ExactSizePattern();

    [GeneratedRegex(@"([+-]?)(\d+w?|[wh](?:/2)?)")]
    private static partial Regex TermPattern();
}

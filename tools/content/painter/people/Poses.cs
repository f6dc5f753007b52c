/*
 * Turns the text of the poses into animations that say, frame by frame, which cell of which sheet
 * lands where. The constructor fills the tables of parts, layers, arms and poses but keeps the
 * cells of a row as text. Get picks the rows for one facing and sends each through Draw, which
 * asks Place for the cell of each layer and mirrors the result for the two left facings. So a
 * wrong cell name only shows when its pose is asked for, not on loading.
 */
using System.Text.RegularExpressions;

namespace painter.people;

/// <summary>One cell of an animation: what it cuts from the sheet of its part, and where that lands on the figure.</summary>
readonly record struct Cell(string Part, int U, int V, int W, int H, int X, int Y, bool Flip);

/// <summary>One facing of a pose: for every frame the 14 layers, drawn from the first to the last.</summary>
sealed record Motion(int Id, string Name, Cell?[][] Frames);

/// <summary>Reads <c>poses.txt</c>, which explains its format itself.</summary>
sealed class Poses
{
    public const int Layers = 14;

    sealed record Part(string Name, int W, int H, int X, int Y, string[] Cells, string[] Behind, Dictionary<string, int[]> Own);
    sealed record Point(int X, int Y);
    sealed record Row(string View, int Frames, Dictionary<string, string> At);
    sealed record Pose(int Id, string Name, string Kind, int Length, List<Row> Rows);

    readonly Dictionary<string, Part> parts = [];
    readonly Dictionary<string, string[]> kinds = [];                   // "normal front" → part of each layer
    readonly Dictionary<string, (Point Shoulder, Point Grip)> arms = [];
    readonly Dictionary<string, Point> shoulders = [];                  // "main front" → where the arm begins
    readonly List<Pose> poses = [];

    public IEnumerable<(int Id, string Name, int Length)> All => poses.Select(p => (p.Id, p.Name, p.Length));

    public Poses(string text)
    {
        // The previous row with its dots already filled in. It is not reset by a new pose or new
        // columns, so a dot in a pose's first row copies from the pose before, by position.
        string[] columns = [], last = [];
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string[] w = raw.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (w.Length == 0) continue;
            // Any failure in a line, even a bad number or a row before the first pose, comes out
            // as a FormatException with the line's number.
            try
            {
                switch (w[0])
                {
                    case "part":
                        // Names before the "|" are the cells of the front row, those after it the
                        // cells seen from behind. Words with "@" are kept out, since they would
                        // shift the column numbers.
                        var (size, at, names) = (Pair(w[2]), Pair(w[3]), w[4..].Where(c => !c.Contains('@')).ToList());
                        // A cell with a place of its own gives six numbers: "a@48,0,24x16,-12,-8"
                        // cuts 24 x 16 at (48, 0) and lands at (-12, -8).
                        parts[w[1]] = new(w[1], size.X, size.Y, at.X, at.Y, [.. names.TakeWhile(c => c != "|")], [.. names.SkipWhile(c => c != "|").Skip(1)],
                            w[4..].Select(c => c.Split('@')).Where(c => c.Length > 1)
                                .ToDictionary(c => c[0], c => c[1].Split('x', ',').Select(int.Parse).ToArray()));
                        break;
                    case "layers":
                        if (w.Length != 3 + Layers) throw new FormatException($"{Layers} layers expected");
                        kinds[w[1] + " " + w[2]] = w[3..];
                        break;
                    case "shoulder": shoulders[w[1] + " " + w[2]] = Pair(w[3]); break;
                    case "arm": arms[w[1]] = (Pair(w[2]), Pair(w[3])); break;
                    case "pose": poses.Add(new(int.Parse(w[1]), w[2], w[3], int.Parse(w[4]), [])); break;
                    case "columns": columns = w[1..]; break;
                    case "both" or "front" or "back":
                        if (w.Length != columns.Length + 1) throw new FormatException($"{columns.Length} columns expected");
                        string[] row = w[1..].Select((c, i) => c == "." ? last[i] : c).ToArray();
                        last = row;
                        // The first column is the number of frames the row lasts, so it stays out
                        // of the cells by name.
                        poses[^1].Rows.Add(new(w[0], int.Parse(row[0]), columns.Skip(1).Zip(row.Skip(1)).ToDictionary(p => p.First, p => p.Second)));
                        break;
                    default: throw new FormatException("unknown word " + w[0]);
                }
            }
            catch (Exception e) { throw new FormatException($"poses.txt, line {number}: {e.Message}", e); }
        }
    }

    static Point Pair(string s) => s.Split('x', ',') is [var a, var b] ? new(int.Parse(a), int.Parse(b)) : throw new FormatException($"'{s}' is no pair");

    /// <summary>A pose as seen from one side: 0 upper right, 1 lower right, 2 lower left, 3 upper left.</summary>
    public Motion Get(string name, int facing)
    {
        var pose = poses.First(p => p.Name == name);
        // Only the right-hand facings are described: 2 is 1 mirrored, and 3 is 0 mirrored.
        bool back = facing is 0 or 3, mirrored = facing is 2 or 3;
        string view = back ? "back" : "front";
        var rows = pose.Rows.Where(r => r.View == view || r.View == "both").ToList();
        if (rows.Sum(r => r.Frames) != pose.Length) throw new FormatException($"{name} {view}: {rows.Sum(r => r.Frames)} frames, {pose.Length} expected");
        // Each pose takes four ids in a row, one for each facing. Frames repeated from one row
        // share a single array, so changing one would change them all.
        return new(pose.Id + facing, name, [.. rows.SelectMany(r => Enumerable.Repeat(Draw(pose.Kind, view, r, mirrored), r.Frames))]);
    }

    Cell?[] Draw(string kind, string view, Row row, bool mirrored)
    {
        if (!kinds.TryGetValue(kind + " " + view, out string[]? layers)) layers = kinds[kind + " both"];
        var body = Pair(row.At.GetValueOrDefault("move", "0,0"));
        // Mirrors about the drawing point: a cell 8 wide at X = -9 goes to 9 - 8 = 1. Flip is
        // toggled, so a cell that was already flipped comes out unflipped.
        return [.. layers.Select(l => l == "-" ? null : Place(l, view, row.At, body))
            .Select(c => c is { } m && mirrored ? m with { X = -m.X - m.W, Flip = !m.Flip } : c)];
    }

    /// <summary>The cell of one layer. All but shadow, feet, shoes and gadget move with the body; weapon and shield follow their hand.</summary>
    Cell? Place(string layer, string view, Dictionary<string, string> at, Point body)
    {
        // A layer the row doesn't name falls back: shadow and body to their first cell, shoes to
        // the cell of the foot, the others to nothing.
        string text = at.GetValueOrDefault(layer,
            layer switch { "shadow" or "body" => parts[layer].Cells[0], "shoes" => at.GetValueOrDefault("foot", "-"), _ => "-" });
        if (text == "-") return null;
        // A name, "~" to flip it, and an offset: "a1~:2,-3" is cell a1, flipped, 2 to the right
        // and 3 up.
        var m = Regex.Match(text, @"^([a-z0-9]+)(~?)(?::(-?\d+),(-?\d+))?$");
        if (!m.Success) throw new FormatException($"'{text}' isn't a cell");
        bool flip = m.Groups[2].Length > 0;
        int dx = m.Groups[3].Success ? int.Parse(m.Groups[3].Value) : 0, dy = m.Groups[4].Success ? int.Parse(m.Groups[4].Value) : 0;
        string cell = m.Groups[1].Value;
        if (layer is not ("shadow" or "foot" or "shoes" or "gadget")) (dx, dy) = (dx + body.X, dy + body.Y);

        var part = parts[layer is "main" or "off" ? "hand" : layer];
        // Such a cell is the same in both views and skips the shoulder and grip sums below.
        if (part.Own.TryGetValue(cell, out int[]? o)) return new(layer, o[0], o[1], o[2], o[3], o[4] + dx, o[5] + dy, flip);
        int u = Array.IndexOf(part.Cells, cell), v = 0;
        if (u < 0) throw new FormatException($"part {part.Name} has no cell '{cell}'");
        // From behind, the second row of the sheet is used, and a name missing from that list
        // takes its first cell. A part without such a list shows its front row in both views.
        if (view == "back" && part.Behind.Length > 0) (u, v) = (Math.Max(0, Array.IndexOf(part.Behind, cell)), part.H);
        var (x, y) = (part.X, part.Y);
        if (layer is "main" or "off")
        {
            // Puts the arm's joint on the shoulder. In a flipped cell the joint's column is
            // mirrored too: 2 in a cell 8 wide becomes 8 - 1 - 2 = 5.
            var (shoulder, joint) = (shoulders[layer + " " + view], arms[cell].Shoulder);
            (x, y) = (shoulder.X - (flip ? part.W - 1 - joint.X : joint.X), shoulder.Y - joint.Y);
        }
        else if (layer is "weapon" or "shield")
        {
            string hand = layer == "weapon" ? "main" : "off", held = at[hand].Split(':')[0];
            var grip = arms[held.TrimEnd('~')].Grip;
            // The hand is placed without the body's movement, because dx and dy already hold it
            // and it would count twice. The hand's own offset does carry over to what it holds.
            if (Place(hand, view, at, new(0, 0)) is { } h)
                (x, y) = (x + h.X + (h.Flip ? h.W - 1 - grip.X : grip.X), y + h.Y + grip.Y);
        }
        return new(layer, u * part.W, v, part.W, part.H, x + dx, y + dy, flip);
    }
}

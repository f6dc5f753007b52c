using System.Buffers;
using lumet.host;

namespace lumet.tarn.ui;

/// <summary>
/// A large texture that holds many pictures, so that the card draws them in one go. They stand in rows within columns; pictures wider than a column stand in
/// rows across the whole sheet, from its lower edge up. When a picture goes, the next one of the same size gets its place.
/// </summary>
internal sealed class TextureSheet
{
    private const int Side = 4096, Column = 512, Largest = Column - 2, LongestStrip = Side - 2, HighestStrip = 62;

    private sealed class Row(int left, int top, int width, int height)
    {
        public readonly int Top = top, Height = height, End = left + width;
        public int Right = left;
    }

    private static readonly List<TextureSheet> sheets_ = [];
    private static readonly Dictionary<(int Width, int Height), Stack<(TextureSheet Sheet, int X, int Y)>> free_ = [];
    private static int generation_;

    private readonly List<Row> rows_ = [];
    private readonly int[] bottoms_ = new int[Side / Column];
    private int foot_ = Side;

    private TextureSheet() => Id = Platform.Host.Gpu.CreateTexture(Side, Side, default);

    public int Id { get; }
    public int Width => Side;
    public int Height => Side;

    public static bool Fits(int width, int height) => width <= Largest && height <= Largest || width <= LongestStrip && height <= HighestStrip;

    /// <summary>Finds room for a picture and copies it there. Its border is repeated around it: rounding must not show a neighbour.</summary>
    public static TextureSheet Add(int width, int height, ReadOnlySpan<byte> rgba, out int x, out int y)
    {
        if (generation_ != Platform.Generation)
        {
            // The textures of an earlier host are gone with that host.
            sheets_.Clear();
            free_.Clear();
            generation_ = Platform.Generation;
        }
        TextureSheet sheet;
        if (free_.TryGetValue((width, height), out var places) && places.TryPop(out var place)) (sheet, x, y) = place;
        else sheet = Reserve(width + 2, height + 2, out x, out y);
        byte[] framed = ArrayPool<byte>.Shared.Rent((width + 2) * (height + 2) * 4);
        Frame(rgba, framed, width, height);
        Platform.Host.Gpu.UpdateTexture(sheet.Id, x, y, width + 2, height + 2, framed);
        ArrayPool<byte>.Shared.Return(framed);
        x++;
        y++;
        return sheet;
    }

    private static void Frame(ReadOnlySpan<byte> from, Span<byte> to, int width, int height)
    {
        int wide = (width + 2) * 4;
        for (int row = -1; row <= height; row++)
        {
            ReadOnlySpan<byte> line = from.Slice(Math.Clamp(row, 0, height - 1) * width * 4, width * 4);
            Span<byte> target = to.Slice((row + 1) * wide, wide);
            line.CopyTo(target[4..]);
            line[..4].CopyTo(target);
            line[^4..].CopyTo(target[^4..]);
        }
    }

    private static TextureSheet Reserve(int width, int height, out int x, out int y)
    {
        foreach (TextureSheet sheet in sheets_)
            if (sheet.Find(width, height, out x, out y)) return sheet;
        var added = new TextureSheet();
        sheets_.Add(added);
        _ = added.Find(width, height, out x, out y);
        return added;
    }

    private bool Find(int width, int height, out int x, out int y)
    {
        Row? row = null;
        foreach (Row r in rows_)
            if (r.Height >= height && r.Height <= height + height / 8 && r.Right + width <= r.End && (row == null || r.Height < row.Height)) row = r;
        row ??= width > Column ? AddStrip(height) : AddRow(height);
        (x, y) = row == null ? (0, 0) : (row.Right, row.Top);
        if (row != null) row.Right += width;
        return row != null;
    }

    private Row? AddRow(int height)
    {
        int column = Array.FindIndex(bottoms_, bottom => bottom + height <= foot_);
        if (column < 0) return null;
        var row = new Row(column * Column, bottoms_[column], Column, height);
        bottoms_[column] += height;
        rows_.Add(row);
        return row;
    }

    private Row? AddStrip(int height)
    {
        if (foot_ - height < bottoms_.Max()) return null;
        var row = new Row(0, foot_ -= height, Side, height);
        rows_.Add(row);
        return row;
    }

    /// <summary>Gives the place of a picture free for another one.</summary>
    public void Free(int x, int y, int width, int height)
    {
        if (generation_ != Platform.Generation) return;
        if (!free_.TryGetValue((width, height), out var places)) free_[(width, height)] = places = [];
        places.Push((this, x - 1, y - 1));
    }
}

namespace lumet.tarn.ui;

/// <summary>Layers of an animation's frame that follow one another and lie at one depth.</summary>
public class DepthInfo(Seb seb)
{
    public const int DLINE_X1 = 0, DLINE_Y1 = 1, DLINE_X2 = 2, DLINE_Y2 = 3, DLINE_SIZE = 4;

    public Seb seb_ = seb;
    public int depth, x, y, scale = 1, start, length;
    /// <summary>Whether the group has no depth of its own: then whoever asks for the groups gives it the default depth.</summary>
    public bool isDefaultDepth;
    /// <summary>X, y, width and height, 16 bits each.</summary>
    public long bound;
    public int[] depthLines = [];

    /// <summary>
    /// Makes up to two lines that begin at a sprite's position. The sprite's u and v say how far the first line goes right and down, its width and height say
    /// the same of the second line.
    /// </summary>
    public void CreateDepthLines(int[] sp, int scale)
    {
        int px = sp[Seb.SP_TRANS_X], py = sp[Seb.SP_TRANS_Y], count = 0;
        Span<int> lines = stackalloc int[2 * DLINE_SIZE];
        foreach (int size in (ReadOnlySpan<int>)[Seb.SP_U, Seb.SP_W])
        {
            if (sp[size] == 0 && sp[size + 1] == 0) continue;
            (lines[count + DLINE_X1], lines[count + DLINE_Y1]) = (px, py * scale);
            (lines[count + DLINE_X2], lines[count + DLINE_Y2]) = (px + sp[size], (py + sp[size + 1]) * scale);
            count += DLINE_SIZE;
        }
        depthLines = lines[..count].ToArray();
    }

    public void SetBoundingRect(int x, int y, int width, int height) =>
        bound = (long)(ushort)x << 48 | (long)(ushort)y << 32 | (long)(ushort)width << 16 | (ushort)height;

    /// <summary>X, y, width and height, mirrored like the animation.</summary>
    public int[] GetBoundingRect(int x, int y)
    {
        int left = (short)(bound >> 48), top = (short)(bound >> 32), width = (short)(bound >> 16), height = (short)bound;
        if (seb_.IsFlipHorizontal()) left = -2 * (width / 2) - left;
        if (seb_.IsFlipVertical()) top = -2 * (height / 2) - top;
        return [x + left, y + top, width, height];
    }

    public int GetLast() => start + length - 1;
}

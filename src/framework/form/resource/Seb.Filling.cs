namespace lumet.tarn.ui;

// Cells that fill an area: tiled, stretched, or as bars and boxes of three and nine pieces.
public sealed partial class Seb
{
    public enum WrapModes
    {
        /// <summary>Copies of the cell side by side. The last one is cut where the area ends.</summary>
        Repeat,
        /// <summary>One piece, which is enlarged where it's too small and cut where it's too large.</summary>
        Magnify,
        /// <summary>The whole cell, stretched or shrunk to fill the area.</summary>
        Scale,
        /// <summary>Like <see cref="Magnify"/>, with the length in percent of the cell's.</summary>
        Ratio,
        /// <summary>The cell in its own size; its last row of dots is stretched over the rest.</summary>
        Clamp,
    }

    /// <summary>−1 takes the cell's own width or height.</summary>
    public void DrawRepeatLayer(Graphics g, float x, float y, float width, float height, int frame, int layer)
    {
        if (GetSprite(Wrap(frame), layer) is not { } sp) return;
        g.BeginLocalCoordination(ref x, ref y);
        Tile(g, x, y, width == -1 ? sp[SP_W] : width, height == -1 ? sp[SP_H] : height, sp);
        g.EndLocalCoordination();
    }

    private void Tile(Graphics g, float x, float y, float width, float height, int[] sp)
    {
        int w = sp[SP_W], h = sp[SP_H];
        if (w < 1 || h < 1) return;
        for (float dy = 0; dy < height; dy += h)
            for (float dx = 0; dx < width; dx += w)
                DrawPiece(g, x + dx, y + dy, Math.Min(w, width - dx), Math.Min(h, height - dy), sp, sp[SP_U], sp[SP_V], sourceWidth: Math.Min(w, width - dx),
                    sourceHeight: Math.Min(h, height - dy));
    }

    /// <summary>Draws part of a cell, stretched. A cell that is a rectangle instead of a picture is filled with its colour.</summary>
    private void DrawPiece(Graphics g, float x, float y, float width, float height, int[] sp, float u, float v, float sourceWidth, float sourceHeight)
    {
        float dx = sp[SP_TRANS_X], dy = sp[SP_TRANS_Y];
        bool local = g.CheckLocalMatrix();
        if (local) g.PushMatrix(Matrix.TranslateTemporary(dx, dy));
        else (x, y) = (x + dx, y + dy);
        if (sp[SP_TEX_ID] == TEXID_FRECT) g.FillRect(x, y, width, height, sp[SP_COLOR] | Graphics.BLACK);
        else if (sp[SP_TEX_ID] >= 0)
            g.DrawScaledImage(GetImage(img, sp[SP_TEX_ID]), x, y, width, height, (int)u, (int)v, (int)(sourceWidth + 0.001f),
                sheight: (int)(sourceHeight + 0.001f));
        if (local) g.PopMatrix();
    }

    public void DrawRectLayer(Graphics g, float x, float y, float width, float height, int frame, int layer, WrapModes horizontalWrap, WrapModes verticalWrap)
    {
        if (GetSprite(Wrap(frame), layer) is not { } sp || sp[SP_W] < 1 || sp[SP_H] < 1) return;
        g.BeginLocalCoordination(ref x, ref y);
        Fill(g, x, y, width, height, sp, horizontalWrap, verticalWrap);
        g.EndLocalCoordination();
    }

    private void Fill(Graphics g, float x, float y, float width, float height, int[] sp, WrapModes horizontalWrap, WrapModes verticalWrap)
    {
        float w = sp[SP_W], h = sp[SP_H];
        width = width == -1 ? w : horizontalWrap == WrapModes.Ratio ? w * width / 100 : width;
        height = height == -1 ? h : verticalWrap == WrapModes.Ratio ? h * height / 100 : height;
        for (float dy = 0; dy < height;)
        {
            (float pieceHeight, float sourceHeight) = Fit(verticalWrap, h, height - dy);
            for (float dx = 0; dx < width;)
            {
                (float pieceWidth, float sourceWidth) = Fit(horizontalWrap, w, width - dx);
                DrawPiece(g, x + dx, y + dy, pieceWidth, pieceHeight, sp, sp[SP_U], sp[SP_V], sourceWidth, sourceHeight);
                dx += pieceWidth;
                if (horizontalWrap != WrapModes.Clamp) continue;
                if (dx < width) DrawPiece(g, x + dx, y + dy, width - dx, pieceHeight, sp, sp[SP_U] + pieceWidth - 1, sp[SP_V], sourceWidth: 1, sourceHeight);
                break;
            }
            dy += pieceHeight;
            if (verticalWrap != WrapModes.Clamp) continue;
            if (dy >= height) break;
            float full = Math.Min(w, width);
            DrawPiece(g, x, y + dy, full, height - dy, sp, sp[SP_U], sp[SP_V] + pieceHeight - 1, sourceWidth: full, sourceHeight: 1);
            if (horizontalWrap == WrapModes.Clamp && width > w)
                DrawPiece(g, x + w, y + dy, width - w, height - dy, sp, sp[SP_U] + w - 1, sp[SP_V] + h - 1, sourceWidth: 1, sourceHeight: 1);
            break;
        }
    }

    /// <summary>When a sprite fills an area piece by piece: how long the next piece is, and how much of the sprite's length that piece shows.</summary>
    private static (float Length, float Source) Fit(WrapModes wrap, float cell, float rest) => wrap switch
    {
        WrapModes.Scale => (rest, cell),
        WrapModes.Magnify or WrapModes.Ratio => (rest, Math.Min(cell, rest)),
        _ => (Math.Min(cell, rest), Math.Min(cell, rest)),
    };
}

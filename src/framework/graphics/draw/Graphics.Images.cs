using lumet.tarn.math;
using lumet.tarn.native;
using lumet.tarn.type;

namespace lumet.tarn.ui;

public partial class Graphics
{
    private static bool imageClipWarning_, imageNullWarning_;

    // x, y, width, height; an axis with a NaN isn't clipped.
    private readonly float[] imageClip_ = [float.NaN, float.NaN, float.NaN, float.NaN];
    private int imageClipCount_;
    private readonly List<float[]> imageClipStack_ = [];

    private static bool HasImage(Image? image)
    {
        if (image != null) return true;
        if (!imageNullWarning_ && Config.PRINT) Log.Info("[drawImage] image=null");
        imageNullWarning_ = true;
        return false;
    }

    /// <summary>The whole picture in its standard size.</summary>
    public void DrawImage(Image? image, float x, float y)
    {
        if (!HasImage(image)) return;
        image!.CheckUse();
        if (image.optimizePass_ == 0)
        {
            int sw = image.width_, sh = image.height_;
            Image standard = image;
            if (image.atlasRegion_ is { Valid: true, Image: { } owner } region)
            {
                sw = region.Width;
                sh = region.Height;
                standard = owner;
            }
            _drawImage(image, x, y, standard.standardWidth_ >= 1 ? standard.standardWidth_ : sw,
                standard.standardHeight_ >= 1 ? standard.standardHeight_ : sh, 0, 0, sw, sheight: sh);
            return;
        }
        int bw = image.optimizeBlockWidth_, bh = image.optimizeBlockHeight_;
        for (int r = 0; r < image.optimizeHeightNum_; r++)
            for (int c = 0; c < image.optimizeWidthNum_; c++)
                _drawImage(image, x + c * bw, y + r * bh, bw, bh, c * bw, r * bh, bw, sheight: bh);
    }

    /// <summary>A part of the picture in its own size.</summary>
    public void DrawImage(Image? image, float dx, float dy, int sx, int sy, float width, float height)
    {
        if (HasImage(image)) _drawImage(image, dx, dy, width, height, sx, sy, width, sheight: height);
    }

    public void DrawScaledImage(Image? image, float dx, float dy, float width, float height, int sx, int sy, float swidth, float sheight)
    {
        if (HasImage(image)) _drawImage(image, dx, dy, width, height, sx, sy, swidth, sheight);
    }

    internal void _drawImage(Image? image, float dx, float dy, float width, float height, int sx, int sy, float swidth, float sheight)
    {
        if (image == null) return;
        if (!culling_.IsEmpty && localMatrixIndex_ < 0 && localCoordinateCount_ == 0
            && !LumetMath.CheckHitRect(new RectF(dx, dy, width, height), culling_)) return;
        image.CheckUse();
        if (!ClipSource(image, ref dx, ref dy, ref width, ref height, ref sx, ref sy, ref swidth, ref sheight)) return;

        if (image.optimizePass_ == 0 && flipmode_ <= FLIP_ROTATE)
        {
            DrawBitmap(image, dx, dy, width, height, sx, sy, swidth, sheight, mirror: flipmode_);
            return;
        }
        // The turn goes about the middle of what is drawn, so that a scaled picture stays in its place.
        bool flip = flipmode_ != FLIP_NONE;
        if (flip)
        {
            PushMatrix(flipmode_ >= FLIP_ROTATE_LEFT
                ? Matrix.RotateTemporary(flipmode_ == FLIP_ROTATE_LEFT ? -90 : 90, width / 2, height / 2)
                : Matrix.ScaleTemporary((flipmode_ & 1) != 0 ? -1 : 1, (flipmode_ & 2) != 0 ? -1 : 1, width / 2, height / 2));
        }
        try
        {
            if (image.optimizePass_ == 0) _drawBitmap(image, dx, dy, width, height, sx, sy, swidth, sheight);
            else if (image.optimizeSeb_ == null) DrawBlock(image, dx, dy, width, height, sx, sy, swidth, sheight);
            else DrawCell(image, dx, dy, width, height, sx, sy, swidth, sheight);
        }
        finally
        {
            if (flip) PopMatrix();
        }
    }

    /// <summary>Cuts the drawn part of a picture to the clip that holds for pictures; false when nothing is left.</summary>
    private bool ClipSource(Image image, ref float dx, ref float dy, ref float width, ref float height, ref int sx, ref int sy, ref float swidth,
        ref float sheight)
    {
        bool clipX = !float.IsNaN(imageClip_[0]) && !float.IsNaN(imageClip_[2]);
        bool clipY = !float.IsNaN(imageClip_[1]) && !float.IsNaN(imageClip_[3]);
        if (!clipX && !clipY) return true;
        if (image.optimizePass_ != 0 && image.optimizeSeb_ != null)
        {
            if (!imageClipWarning_ && Config.PRINT) LumetPlugin.ShowToast("sebを使って最適化した画像に ImageClip は使えません。", 0);
            return imageClipWarning_ = true;
        }
        return (!clipX || ClipAxis(ref dx, ref width, ref sx, ref swidth, imageClip_[0], imageClip_[2], (flipmode_ & 1) != 0))
            && (!clipY || ClipAxis(ref dy, ref height, ref sy, ref sheight, imageClip_[1], imageClip_[3], (flipmode_ & 2) != 0));
    }

    /// <summary>Cuts one axis of both rectangles; false when nothing is left.</summary>
    private static bool ClipAxis(ref float d, ref float size, ref int s, ref float ssize, float clip, float clipSize, bool mirror)
    {
        float from = Math.Max(d, clip), to = Math.Min(d + size, clip + clipSize);
        float start = (from - d) / size * ssize + s, length = (to - d) / size * ssize + s - start;
        int cut = (int)start;
        if (mirror) cut = (int)(s + ssize + s - (length + cut));
        s = cut;
        ssize = length;
        size = to - from;
        d = from;
        return size > 0 && ssize > 0;
    }

    // A sheet stored as a grid of blocks: the source lies in one of them.
    private void DrawBlock(Image image, float dx, float dy, float width, float height, int sx, int sy, float swidth, float sheight)
    {
        int bw = image.optimizeBlockWidth_, bh = image.optimizeBlockHeight_;
        if (image.standardWidth_ >= 1)
        {
            float f = (float)(bw * image.optimizeWidthNum_) / image.standardWidth_;
            sx = (int)(sx * f);
            swidth = (int)(swidth * f);
        }
        if (image.standardHeight_ >= 1)
        {
            float f = (float)(bh * image.optimizeHeightNum_) / image.standardHeight_;
            sy = (int)(sy * f);
            sheight = (int)(sheight * f);
        }
        if (sx < 0 || sy < 0 || bw <= 0 || bh <= 0) return;
        int column = sx / bw, row = sy / bh;
        if (column >= image.optimizeWidthNum_ || row >= image.optimizeHeightNum_) return;
        for (int p = 0; p < image.optimizePass_; p++)
        {
            if (image.GetOptimize(column, row, p) is { } piece)
            {
                DrawPiece(image, piece, dx, dy, width, height, swidth, sheight,
                    ox: sx - column * bw - piece[Image.OPT_X], oy: sy - row * bh - piece[Image.OPT_Y]);
            }
        }
    }

    // Draws from a sheet that is stored as the cells of its animation. The source must be exactly one of these cells, or nothing is drawn.
    private void DrawCell(Image image, float dx, float dy, float width, float height, int sx, int sy, float swidth, float sheight)
    {
        int cells = image.optimizeSeb_!.Length / Image.OPTSEB_END;
        for (int i = 0; i < cells; i++)
        {
            int[] cell = image.GetOptimizeSeb(i);
            if (cell[Image.OPTSEB_U] != sx || cell[Image.OPTSEB_V] != sy || cell[Image.OPTSEB_W] != swidth || cell[Image.OPTSEB_H] != sheight) continue;
            for (int p = 0; p < image.optimizePass_; p++)
            {
                // The pieces of a cell are stored like those of a block: cell i counts as block i of the first row.
                if (image.GetOptimize(i, 0, p) is { } piece)
                    DrawPiece(image, piece, dx, dy, width, height, swidth, sheight, ox: -piece[Image.OPT_X], oy: -piece[Image.OPT_Y]);
            }
            return;
        }
    }

    /// <summary>Draws the part of a piece that the source covers; (ox, oy) is where the source begins inside the piece.</summary>
    private void DrawPiece(Image image, int[] record, float dx, float dy, float width, float height, float swidth, float sheight, float ox, float oy)
    {
        int reference = record[Image.OPT_REF], srcX = record[Image.OPT_SRCX], srcY = record[Image.OPT_SRCY];
        int srcW = record[Image.OPT_SRCW], srcH = record[Image.OPT_SRCH];
        Image? piece = reference == -1 ? image : image.images_?[reference];
        if (piece == null) return;
        piece.CheckUse();
        float left = dx, top = dy, right = dx + width, bottom = dy + height, w = swidth, h = sheight;
        CutToPiece(ref left, ref right, width / swidth, srcW, ref ox, ref w);
        CutToPiece(ref top, ref bottom, height / sheight, srcH, ref oy, ref h);
        if (w <= 0 || h <= 0) return;
        if (CheckLocalMatrix())
        {
            // With a local matrix, a piece turns about the corner of the whole picture, not about its own.
            PushMatrix(Matrix.TranslateTemporary(left - dx, top - dy));
            try
            {
                _drawBitmap(piece, dx, dy, right - left, bottom - top, ox + srcX, oy + srcY, w, sheight: h);
            }
            finally
            {
                PopMatrix();
            }
        }
        else _drawBitmap(piece, left, top, right - left, bottom - top, ox + srcX, oy + srcY, w, sheight: h);
    }

    /// <summary>If the source reaches beyond the piece, only the part inside the piece is drawn.</summary>
    private static void CutToPiece(ref float from, ref float to, float scale, int size, ref float start, ref float length)
    {
        if (start < 0)
        {
            from -= scale * start;
            length += start;
            start = 0;
        }
        if (size >= length + start) return;
        to -= scale * (length + start - size);
        length = size - start;
    }

    public void PushImageClip()
    {
        if (imageClipCount_ == imageClipStack_.Count) imageClipStack_.Add(new float[4]);
        imageClip_.CopyTo(imageClipStack_[imageClipCount_++], 0);
    }

    public void PushImageClip(float x, float y, float width, float height)
    {
        PushImageClip();
        SetImageClip(x, y, width, height);
    }

    /// <summary>Pictures, also those of animations, are cut to this rectangle; NaN leaves an axis alone.</summary>
    public void SetImageClip(float x, float y, float width, float height) =>
        (imageClip_[0], imageClip_[1], imageClip_[2], imageClip_[3]) = (x, y, width, height);

    public void PopImageClip()
    {
        if (imageClipCount_ > 0) imageClipStack_[--imageClipCount_].CopyTo(imageClip_, 0);
    }

    public void ClearImageClip() => SetImageClip(float.NaN, float.NaN, float.NaN, float.NaN);

    // Offered, but not used by this game.

    /// <summary>The clip itself, or null without one.</summary>
    public float[]? GetImageClip() => float.IsNaN(imageClip_[0]) ? null : imageClip_;
}

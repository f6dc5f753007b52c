using System.Numerics;
using lumet.tarn.graphics;
using lumet.tarn.type;
using R.Library;

namespace lumet.tarn.ui;

/// <summary>Draws something into the free spaces to the left and right of a balloon's text.</summary>
public delegate void BalloonRender(Graphics g, float y, RectangleF left, RectangleF right);

/// <summary>Draws the spaces beside a balloon's text, and is given how often the balloon was drawn.</summary>
public delegate void BalloonRender2(Graphics g, float y, RectangleF left, RectangleF right, int frame);

/// <summary>
/// A speech balloon whose tail points down at a place. It stays inside the screen's borders, gives way to masks, and may have
/// pictures beside its text.
/// </summary>
public sealed partial class Balloon
{
    public const int COLOR_BLUE = unchecked((int)0xFF0C45FB), COLOR_RED = unchecked((int)0xFFFF3838), COLOR_BLACK = unchecked((int)0xFF1E1E1E),
        COLOR_SHADOW = unchecked((int)0xFFACACAC);

    private const int Corner = 0, RightCorner = 2, LowerCorner = 6, SmallestFont = 5;
    private const string Break = "<br>";

    public int TextColor { get; set; }
    public float Scale { get; set; } = 1;
    /// <summary>Pieces: nine for the frame, row by row, then the tail.</summary>
    public Seb? Seb { get; set; } = Duzarezu.Balloon;
    public int FontSize { get; set; } = 9;
    /// <summary>Up to 255.</summary>
    public int Opacity { get; set; } = 255;
    /// <summary>Wider texts are written smaller; 0 is no limit.</summary>
    public int WidthMax { get; set; }
    /// <summary>How often the balloon was drawn.</summary>
    public int Frame { get; set; }
    /// <summary>If the balloon belongs to a picture: how much that picture is enlarged while it's being drawn. Otherwise 1.</summary>
    public float scale2_ = 1;

    private string text_ = "";
    private bool isTail_ = true, isShadow_ = true;
    private int shadowColor_ = COLOR_SHADOW, leftSpace_, rightSpace_, topSpace_, bottomSpace_;
    private (Seb? Seb, int Frame) leftPicture_, rightPicture_;
    private BalloonRender2? render_;
    private RectF? clip_;
    private readonly List<RectF> maskList_ = [];
    private static readonly RectangleF sample_ = new();
    private readonly RectangleF leftSpaceRect_ = new(), rightSpaceRect_ = new();
    private Font? fontBuf_;

    // NaN means that there's no border at this side.
    private static float borderLeft_ = float.NaN, borderRight_ = float.NaN, borderTop_ = float.NaN, borderBottom_ = float.NaN;

    public Balloon(string text, int color)
    {
        Text = text;
        TextColor = color;
    }

    public Balloon(Balloon from) => Copy(from);

    private Balloon Copy(Balloon from)
    {
        text_ = from.text_;
        (TextColor, Scale, Seb, FontSize, WidthMax, Frame, scale2_, Opacity) =
            (from.TextColor, from.Scale, from.Seb, from.FontSize, from.WidthMax, from.Frame, from.scale2_, from.Opacity);
        (isTail_, isShadow_, shadowColor_, clip_, render_) = (from.isTail_, from.isShadow_, from.shadowColor_, from.clip_, from.render_);
        (leftSpace_, rightSpace_, topSpace_, bottomSpace_) = (from.leftSpace_, from.rightSpace_, from.topSpace_, from.bottomSpace_);
        (leftPicture_, rightPicture_) = (from.leftPicture_, from.rightPicture_);
        maskList_.Clear();
        maskList_.AddRange(from.maskList_);
        return this;
    }

    public string Text
    {
        get => text_;
        set => text_ = Language.LT(value, "");
    }

    public void SetClip(float x, float y, float width, float height) => clip_ = new RectF(x, y, width, height);

    public void SetSpace(int left, int right, int top, int bottom) => SetSpace(left, right, top, bottom, (BalloonRender2?)null);

    public void SetSpace(int left, int right, int top, int bottom, BalloonRender2? render)
    {
        (leftSpace_, rightSpace_, topSpace_, bottomSpace_, render_) = (left, right, top, bottom, render);
        leftPicture_ = rightPicture_ = default;
    }

    public void Draw(Graphics g, float x, float y) => Draw(g, x, y, Matrix4x4.Identity);

    /// <summary>The matrix turns the coordinates of masks and borders into those of <paramref name="x"/> and <paramref name="y"/>.</summary>
    public void Draw(Graphics g, float x, float y, Matrix4x4 matrix)
    {
        if (!g.IsGUI())
        {
            Note(g, x, y);
            return;
        }
        g.PushMatrix(Matrix.ScaleTemporary(Scale * scale2_, Scale * scale2_, 0, 0));
        float ax = x, ay = y;
        g.BeginLocalCoordination(ref ax, ref ay);
        int size = FitFont(g);
        g.PushFont(size);
        fontBuf_ = g.GetFont(fontBuf_);
        int textWidth = fontBuf_.StringWidth(text_), inner = Math.Max((textWidth - 3) / 2 * 2, 0);

        Rect corner = GetPiece(Corner), right = GetPiece(RightCorner), lower = GetPiece(LowerCorner);
        float height = lower.Height + corner.Height + topSpace_ + bottomSpace_ + Math.Max(size - 9, 0);
        if (text_.Contains(Break) || text_.Contains('\n')) height += size + 2;
        float width = corner.Width + inner + right.Width + leftSpace_ + rightSpace_;
        var place = new Place(matrix, x, y, Scale, scale2_);
        RectF body = PutBody(ax, ay, width, height, place);
        if (FindClip(body, place) is { } clip)
        {
            g.ClipRect(clip.X * Scale, clip.Y * Scale, clip.Width * Scale, clip.Height * Scale);
            if (Opacity < 255) g.PushRenderMode(Graphics.OP_ADD, Opacity, 255 - Opacity);
            if (Seb != null) DrawFrame(g, Seb, body, ax, isTail_, !HasBorder);
            float off = (textWidth - inner) / 2f;
            DrawText(g, body.X + corner.Width + leftSpace_ - off, body.Y + 4 + topSpace_, size);
            DrawSpaces(g, body, body.X + corner.Width - off, body.Right - right.Width - rightSpace_ + off, corner.Height, lower.Height);
            if (Opacity < 255) g.PopRenderMode();
            g.PopClip();
        }
        g.PopFont();
        g.EndLocalCoordination();
        g.PopMatrix();
        Frame++;
    }

    private Rect GetPiece(int frame) => Seb?.GetBRect(frame) ?? default;

    private int FitFont(Graphics g)
    {
        int size = FontSize;
        if (WidthMax <= 0) return size;
        fontBuf_ = g.GetFont(fontBuf_);
        for (fontBuf_.SetSize(size, usePreset: true); size > SmallestFont && fontBuf_.StringWidth(text_) > Scale * scale2_ * WidthMax;)
            fontBuf_.SetSize(--size, usePreset: true);
        return size;
    }

    private static bool HasBorder => !float.IsNaN(borderLeft_) || !float.IsNaN(borderRight_) || !float.IsNaN(borderTop_) || !float.IsNaN(borderBottom_);

    /// <summary>Turns coordinates of masks and borders into those that the balloon is drawn in.</summary>
    private readonly struct Place(Matrix4x4 matrix, float x, float y, float scale, float scale2)
    {
        public Vector2 Map(float px, float py)
        {
            var p = Vector3.Transform(new Vector3(px, py, 0), matrix);
            return new Vector2(p.X, p.Y) / scale / scale - new Vector2(x, y) / scale / scale / scale2;
        }

        public RectF Map(RectF rect)
        {
            Vector2 a = Map(rect.X, rect.Y), b = Map(rect.Right, rect.Bottom);
            return new RectF(a.X, a.Y, b.X - a.X, b.Y - a.Y);
        }
    }

    /// <summary>
    /// Puts the balloon above the point that its tail points at, and moves it inside the borders. A balloon that's too large for them keeps to the right and
    /// the lower border.
    /// </summary>
    private static RectF PutBody(float ax, float ay, float width, float height, Place place)
    {
        float left = ax - (int)width / 2 - 1, top = ay - height - 2;
        if (!float.IsNaN(borderLeft_)) left = Math.Max(left, place.Map(borderLeft_, 0).X);
        if (!float.IsNaN(borderRight_)) left = Math.Min(left, place.Map(borderRight_, 0).X - width);
        if (!float.IsNaN(borderTop_)) top = Math.Max(top, place.Map(0, borderTop_).Y);
        if (!float.IsNaN(borderBottom_)) top = Math.Min(top, place.Map(0, borderBottom_).Y - height);
        return new RectF(left, top, width, height);
    }

    /// <summary>Where the balloon may show; null where a mask hides it.</summary>
    private RectF? FindClip(RectF body, Place place)
    {
        var view = new View(body.X / Scale, body.Y / Scale, body.Right / Scale, (body.Bottom + (isTail_ ? 2 : 0)) / Scale);
        if (clip_ is { } clip) view.StayIn(place.Map(clip));
        foreach (RectF mask in maskList_)
            if (!view.GiveWay(place.Map(mask))) return null;
        return view.Clip;
    }

    private void DrawText(Graphics g, float x, float y, int size)
    {
        if (size < 10) y += (9 - size) * 0.5f;
        int spacing = Graphics.lineSpacing_;
        Graphics.lineSpacing_ = 2;
        // Letters made of dots get no shadow: it would join the dots of i and ü to the letters below them.
        if (isShadow_ && Font.GetDefaultGUIFont() is not { IsDots: true })
        {
            bool pictures = TextLayout.pictographVisible_;
            TextLayout.pictographVisible_ = false;
            g.SetColor(shadowColor_);
            string plain = Markup.RemoveColors(text_);
            Write(plain, y + 0.5f);
            Write(plain, y + 0.25f);
            TextLayout.pictographVisible_ = pictures;
        }
        g.SetColor(TextColor);
        Write(text_, y);
        Graphics.lineSpacing_ = spacing;

        void Write(string text, float top)
        {
            if (text.Contains('<')) g.DrawString2(text, x, top);
            else g.DrawString(text, x, top);
        }
    }

    private void DrawSpaces(Graphics g, RectF body, float left, float right, float upper, float lower)
    {
        float top = body.Y + 4 + topSpace_;
        DrawPicture(g, leftPicture_, left, top);
        DrawPicture(g, rightPicture_, right + 1, top);
        if (render_ == null) return;
        leftSpaceRect_.Set(left, body.Y + upper - 4, left + leftSpace_, body.Bottom - lower + 5);
        rightSpaceRect_.Set(right, body.Y + upper - 4, right + rightSpace_, body.Bottom - lower + 5);
        render_(g, top, leftSpaceRect_, rightSpaceRect_, Frame);
    }

    private void DrawPicture(Graphics g, (Seb? Seb, int Frame) picture, float x, float y)
    {
        if (picture.Seb is not { } seb) return;
        Rect rect = seb.GetBRect(picture.Frame);
        seb.Draw(g, x - rect.X, y - rect.Y + (fontBuf_!.usedSize_ - rect.Height) * 0.5f, picture.Frame);
    }

    /// <summary>Adds the balloon to a picture: whenever the picture is drawn, the balloon is drawn over it.</summary>
    private void Note(Graphics g, float x, float y)
    {
        if (g.render_ == null) return;
        RectangleF sample = g.GetTransRectGUI(0, 0, 60, 20, sample_);
        float density = g.offscreen_?.useDensity_ ?? 1;
        var task = new Image.BalloonRenderTask(g.render_.SpareBalloon?.Copy(this) ?? new Balloon(this), x * density, y * density, g.offscreen_);
        task.Balloon.Scale *= Math.Min(sample.Width() / 60, sample.Height() / 20);
        int[] clip = g.GetClip();
        if (g.IsClipEnable()) task.Balloon.SetClip(clip[0], clip[1], clip[2], clip[3]);
        g.render_.AddBalloonRenderTask(task);
        Frame++;
    }
}

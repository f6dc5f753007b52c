/*
 * Draws a balloon's frame, either from nine pieces and a tail or, more cheaply, as one scaled
 * picture. MakeTemplate paints whole balloons into a shared static image, and DrawFrame looks
 * there for one that fits before it falls back to DrawPieces. Until MakeTemplate has run, each
 * frame is built from pieces. DrawTemplate goes straight to DrawPieces, so painting the templates
 * never depends on the templates themselves.
 */
using lumet.tarn.type;
using R.Library;

namespace lumet.tarn.ui;

public sealed partial class Balloon
{
    private const int Tail = 9, TemplateGap = 1;

    // Whole balloons of these widths are painted once. Most balloons are then drawn with one of these pictures, squeezed to their own width.
    private static readonly int[] templateWidths_ = [10, 20, 30, 40, 50, 60, 70, 80, 90, 100, 110];
    private static Rect[]? balloonTemplateList_;
    private static Image? balloonTemplateImage_;
    private static int balloonTemplateHeight_;
    /// <summary>
    /// Remembered so that DrawFrame uses the templates only for balloons with the same pieces.
    /// </summary>
    private static Seb? balloonTemplateSeb_;

    public static bool HasTemplate() => balloonTemplateImage_ != null;

    public static void MakeTemplate()
    {
        balloonTemplateImage_?.Dispose();
        Seb seb = balloonTemplateSeb_ = Duzarezu.Balloon;
        // Upper and lower corners without a middle make the height of a balloon with one line. The
        // 2 extra leave room for the tail, which hangs below the body.
        int height = balloonTemplateHeight_ = (int)(seb.GetBRect(Corner).Height + seb.GetBRect(LowerCorner).Height), row = height + 2 + TemplateGap;
        // A narrow and a wide balloon share a row of the picture.
        var places = new Rect[templateWidths_.Length];
        int last = places.Length - 1, widest = templateWidths_[last];
        for (int i = 0; i < places.Length; i++)
        {
            // The widest template has row 0 to itself. The others pair up from both ends: 10 with
            // 100 in row 1, 50 with 60 in row 5. Each pair with its gap is 111 wide, which is why
            // the image needs only widest + TemplateGap + 1.
            int pair = i == last ? 0 : Math.Min(i, last - 1 - i) + 1;
            bool second = i < last && i > last - 1 - i;
            places[i] = new Rect(second ? templateWidths_[last - 1 - i] + TemplateGap : 0, pair * row, templateWidths_[i], height + 2);
        }
        var image = Image.CreateImage(Image.GetPowerOf2Value(widest + TemplateGap + 1), Image.GetPowerOf2Value(row * (places.Length / 2 + 1)),
            Image.Format.ARGB32, Image.Filter.Point);
        Offscreen.Render(image, (g, _) =>
        {
            foreach (Rect place in places) DrawTemplate(g, place.X, place.Y, place.Width, height);
            return true;
        });
        image.SetName("Balloon");
        (balloonTemplateList_, balloonTemplateImage_) = (places, image);
    }

    /// <summary>Draws a balloon that fills this rectangle and has no text.</summary>
    public static void DrawTemplate(Graphics g, float x, float y, float width, float height) =>
        DrawPieces(g, Duzarezu.Balloon, new RectF(x, y, width, height), x + (int)width / 2, tail: true);

    private static void DrawFrame(Graphics g, Seb seb, RectF body, float ax, bool tail, bool free)
    {
        // A template fits only a balloon with its tail in the middle, which a border could shift,
        // and with exactly the template's height. A width of 43 takes the template of 50 and
        // squeezes it; 24 or less needs an exact match, so 20 is taken but 23 is built from
        // pieces.
        if (free && tail && balloonTemplateImage_ != null && seb == balloonTemplateSeb_ && body.Height == balloonTemplateHeight_
            && FindTemplate(body.Width) is { } template && (body.Width > 24 || template.Width == body.Width))
        {
            g.DrawScaledImage(balloonTemplateImage_, body.X, body.Y, body.Width, template.Height, (int)template.X, (int)template.Y, template.Width,
                sheight: template.Height);
            return;
        }
        DrawPieces(g, seb, body, ax, tail);
    }

    /// <summary>
    /// The widths ascend, so the first match is the narrowest that's wide enough. Beyond 110
    /// there's none, and the caller draws pieces. The list is set together with the image, which
    /// the caller checks first.
    /// </summary>
    private static Rect? FindTemplate(float width)
    {
        foreach (Rect place in balloonTemplateList_!)
            if (place.Width >= width) return place;
        return null;
    }

    private static void DrawPieces(Graphics g, Seb seb, RectF body, float ax, bool tail)
    {
        Rect corner = seb.GetBRect(Corner), right = seb.GetBRect(RightCorner), lower = seb.GetBRect(LowerCorner);
        // What the corners leave free. In a balloon of template height this height is 0, and
        // DrawRepeat then draws nothing for the middle row.
        float width = body.Width - corner.Width - right.Width, height = body.Height - corner.Height - lower.Height;
        float x = body.X + corner.Width, y = body.Y + corner.Height, end = body.Right - right.Width, bottom = body.Bottom - lower.Height;
        seb.Draw(g, body.X, body.Y, 0);
        DrawRepeat(g, x, body.Y, width, height: -1, seb, 1);
        seb.Draw(g, end, body.Y, 2);
        DrawRepeat(g, body.X, y, width: -1, height, seb, 3);
        DrawRepeat(g, x, y, width, height, seb, 4);
        DrawRepeat(g, end, y, width: -1, height, seb, 5);
        seb.Draw(g, body.X, bottom, 6);
        DrawRepeat(g, x, bottom, width, height: -1, seb, 7);
        seb.Draw(g, end, bottom, 8);
        // The tail follows the point it shows, not the body. If borders have pushed the body so
        // far that the tail would come within 4 of a side, it's left out.
        float left = ax - 5;
        if (tail && left >= body.X + 4 && left + seb.GetBRect(Tail).Width <= body.Right - 4) seb.Draw(g, left, body.Bottom - 4, Tail);
    }

    /// <summary>Fills a rectangle by drawing one piece again and again; a width or height of −1 is the piece's own.</summary>
    public static void DrawRepeat(Graphics g, float x, float y, float width, float height, Seb seb, int frame)
    {
        if (seb.GetSprite(frame, 0) is not { } sprite || seb.GetImage(sprite[Seb.SP_TEX_ID]) is not { } image) return;
        int w = sprite[Seb.SP_W], h = sprite[Seb.SP_H];
        if (width == -1) width = w;
        if (height == -1) height = h;
        // A size of 0 would never advance the loop, hence the checks. The last piece is cut to
        // fit: a width of 20 with pieces of 8 gives 8, 8 and 4.
        for (float dy = 0; h > 0 && dy < height; dy += h)
            for (float dx = 0; w > 0 && dx < width; dx += w)
                g.DrawImage(image, x + dx, y + dy, sprite[Seb.SP_U], sprite[Seb.SP_V], Math.Min(w, width - dx), Math.Min(h, height - dy));
    }
}

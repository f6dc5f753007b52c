using lumet.tarn.type;

namespace lumet.tarn.ui;

/// <summary>A small picture that texts show as "&lt;pic=key&gt;". Offsets are twelfths of the letters' size.</summary>
public sealed class Pictograph
{
    public const int ANIMATE = -1;

    public string Key { get; }
    public Seb Seb { get; set; }
    /// <summary>The frame that's shown; −1 lets the picture move.</summary>
    public int Frame { get; set; }
    /// <summary>For how many draws each frame stays.</summary>
    public int Wait { get; set; }
    public int X { get; set; }
    public int Y { get; set; }
    public int Margin { get; set; }
    public Matrix Transform { get; set; } = new();
    /// <summary>In percent.</summary>
    public int Scale { get; set; }
    /// <summary>Whether the picture takes the colour of the text.</summary>
    public bool EnableColor { get; set; }

    public Pictograph(string key, Seb seb, int frame, int wait, int x, int y, int margin, int scale, bool enableColor)
    {
        (Key, Seb, Frame, Wait, X, Y, Margin, Scale, EnableColor) = (key, seb, frame, Math.Max(wait, 1), x, y, margin, scale, enableColor);
    }

    // A tag may name the frame, the wait and the offset behind the key.
    private static int Get(string[] arguments, int index, int own) =>
        arguments.Length <= index || arguments[index] == "" ? own : arguments[index] == "∞" ? ANIMATE : Markup.ReadNumber(arguments[index]);

    /// <summary>A number that no frame can have counts as the first.</summary>
    private int GetFrame(string[] arguments) => Get(arguments, 1, Frame) is var frame and >= ANIMATE ? frame : 0;

    internal float GetWidth(string[] arguments, int size)
    {
        int frame = GetFrame(arguments);
        Rect rect = frame == ANIMATE ? Seb.GetBRect() : Seb.GetBRect(Math.Min(frame, Seb.GetMaxFrame() - 1));
        float right = rect.X + rect.Width, bottom = rect.Y + rect.Height;
        Transform.MapPoints(ref right, ref bottom);
        int units = Margin + Get(arguments, 3, X) + (int)(right + 0.9f);
        return (int)(size / 12f * (units * Scale / 100) + 0.01f);
    }

    internal void Draw(Graphics g, string[] arguments, float x, float y, int size, int draws, float boxY, float boxH)
    {
        if (!TextLayout.pictographVisible_) return;
        int frame = GetFrame(arguments), wait = Math.Max(Get(arguments, 2, Wait), 1);
        if (frame == ANIMATE) frame = draws / wait % Math.Max(Seb.GetMaxFrame(), 1);
        float unit = size / 12f;
        // Letters of the West stand a little lower than those of Japan, Korea and China, so the picture does, too.
        y += unit * (Get(arguments, 4, Y)
            + (Language.GetLanguage() is Languages.Japanese or Languages.Korean or Languages.Chinese or Languages.TraditionalChinese ? 0 : 1));
        x += unit * Get(arguments, 3, X);
        Rect rect = Seb.GetBRect(frame);
        if (boxH != -1 && (y + unit * (rect.Y + rect.Height) < boxY || boxY + boxH < y + unit * rect.Y)) return;
        foreach (int[]? sprite in Seb.GetSprites(frame))
            if (sprite != null && sprite[Seb.SP_TEX_ID] >= 0) DrawSprite(g, sprite, x, y, unit);
    }

    private void DrawSprite(Graphics g, int[] sprite, float x, float y, float unit)
    {
        int blend = sprite[Seb.SP_BLEND], ratio = sprite[Seb.SP_COLOR] >>> 24;
        if (g.GetRenderModeOperator() == 0 && g.GetRenderModeSrcRatio() != 255) ratio = ratio * g.GetRenderModeSrcRatio() / 255;
        bool tint = blend == 0 && EnableColor, turned = !Transform.IsIdentity();
        if (blend is >= 1 and <= 3) g.PushRenderMode(blend == 3 ? 2 : 1, ratio, blend == 1 ? 255 - ratio : 255);
        if (tint) g.PushBlendMode(2, g.GetColor());
        if (turned) g.PushMatrix(Transform);
        int width = (int)(unit * sprite[Seb.SP_W] + 0.01f) * Scale / 100, height = (int)(unit * sprite[Seb.SP_H] + 0.01f) * Scale / 100;
        g.DrawScaledImage(Seb.GetImage(sprite[Seb.SP_TEX_ID]), x + unit * sprite[Seb.SP_TRANS_X], y + unit * sprite[Seb.SP_TRANS_Y], width, height,
            sprite[Seb.SP_U], sprite[Seb.SP_V], sprite[Seb.SP_W], sheight: sprite[Seb.SP_H]);
        if (turned) g.PopMatrix();
        if (tint) g.PopBlendMode();
        if (blend is >= 1 and <= 3) g.PopRenderMode();
    }
}

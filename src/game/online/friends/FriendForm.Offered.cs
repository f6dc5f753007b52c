/*
 * Draws simple shapes, numbers made of pictures and command buttons for callers that hand in the
 * Graphics. The shape helpers are static, keep no state and build on each other: the triple
 * outline uses the double one, and the dotted line uses the plain one. Numbers depend on the
 * shared resFriend_ pictures, so they appear only once a friends' screen has loaded those. Only
 * the command buttons need a form, because they pass it on to apdat_.
 */
namespace system.form;

// Offered, but not used by this game.
public sealed partial class FriendForm
{
    /// <summary>
    /// The numbers run from 0 to 18 without a gap. Public constants are compiled into the code that
    /// uses them, so after changing one, rebuild all callers.
    /// </summary>
    public const int RESFRIEND_SEB_TRIAL = 0, RESFRIEND_SEB_STUDENT = 1, RESFRIEND_SEB_OBJ01 = 2, RESFRIEND_SEB_EXCLAMATION_MARK00 = 3,
        RESFRIEND_SEB_EFFECT00 = 4,
        RESFRIEND_SEB_FOUNDATION = 5, RESFRIEND_SEB_JUMP_ASSIST00 = 6, RESFRIEND_SEB_JUMP_ASSIST01 = 7, RESFRIEND_SEB_TALK_ASSIST00D = 8,
        RESFRIEND_SEB_TALK_ASSIST00R = 9,
        RESFRIEND_SEB_TALK_ASSIST01D = 10, RESFRIEND_SEB_TALK_ASSIST01R = 11, RESFRIEND_SEB_CLAP_ASSIST00D = 12, RESFRIEND_SEB_CLAP_ASSIST00R = 13,
        RESFRIEND_SEB_CLAP_ASSIST01D = 14, RESFRIEND_SEB_CLAP_ASSIST01R = 15, RESFRIEND_SEB_TICKET = 16, RESFRIEND_SEB_NUM_TICKET = 17, RESFRIEND_SEB_GET = 18;

    public static void FillRect(Graphics g, int x, int y, int width, int height, int color) => g.FillRect(x, y, width, height, color);
    public static void DrawRect(Graphics g, int x, int y, int width, int height, int color) => g.DrawRect(x, y, width, height, color);

    /// <summary>
    /// The second outline lies one dot inside the first on all sides, which is why its size shrinks
    /// by 2 and not by 1.
    /// </summary>
    public static void DrawRect2(Graphics g, int x, int y, int width, int height, int color1, int color2)
    {
        g.DrawRect(x, y, width, height, color1);
        g.DrawRect(x + 1, y + 1, width - 2, height - 2, color2);
    }

    /// <summary>
    /// Sizes fall by 2 for each outline: a width of 20 gives outlines of 20, 18 and 16.
    /// </summary>
    public static void DrawRect3(Graphics g, int x, int y, int width, int height, int color1, int color2, int color3)
    {
        DrawRect2(g, x, y, width, height, color1, color2);
        g.DrawRect(x + 2, y + 2, width - 4, height - 4, color3);
    }

    /// <summary>Fills a rectangle with a border, and a shadow inside along its lower and right edge.</summary>
    public static void FillRectShadow(Graphics g, int x, int y, int width, int height, int color1, int color2, int color3)
    {
        g.DrawRect(x, y, width - 1, height - 1, color1);
        // The parts share no dots. With a width of 10, the face fills x + 1 to x + 7, the shadow
        // column is x + 8, and x + 9 is left for the border.
        g.FillRect(x + 1, y + height - 2, width - 2, 1, color2);
        g.FillRect(x + width - 2, y + 1, 1, height - 2, color2);
        g.FillRect(x + 1, y + 1, width - 3, height - 3, color3);
    }

    public static void DrawLine(Graphics g, int x1, int y1, int x2, int y2, int color)
    {
        // The colour stays set on g after the line is drawn.
        g.SetColor(color);
        g.DrawLine(x1, y1, x2, y2, 1);
    }

    public static void DrawDotLine(Graphics g, int x1, int y1, int x2, int y2, int color)
    {
        // Only x advances, and each piece spans y1 to y2, so a level row of dots needs y1 equal to
        // y2. From 0 to 7, pieces start at 0, 3 and 6. Nothing is drawn unless x1 is less than x2.
        for (int x = x1; x < x2; x += 3) DrawLine(g, x, y1, x + 1, y2, color);
    }

    public static void DrawObi(Graphics g, int x, int y, int width, int height, int color1, int color2)
    {
        g.FillRect(x, y, width, 1, color1);
        g.FillRect(x, y + height - 1, width, 1, color1);
        g.FillRect(x, y + 1, width, height - 2, color2);
    }

    public static void DrawBonusObi(Graphics g, int x, int y, int width, int height, int color1, int color2, int color3)
    {
        if (height <= 5) return;
        g.FillRect(x, y, width, 5, color1);
        g.FillRect(x, y + height - 5, width, 5, color1);
        if (height <= 6) return;
        g.FillRect(x, y + 5, width, 1, color2);
        g.FillRect(x, y + height - 6, width, 1, color2);
        // The two bands of 5 and the two lines of 1 take 12 dots, and the middle gets the rest. A
        // height of 20 leaves 8, from y + 6 to y + 13.
        if (height > 12) g.FillRect(x, y + 6, width, height - 12, color3);
    }

    public static void DrawNumImage(Graphics g, int seb, long value, int x, int y) => DrawNumImage(g, seb, value, x, y, 0, Graphics.ANCHOR_LEFT);
    public static void DrawNumImage(Graphics g, int seb, long value, int x, int y, int padding) =>
        DrawNumImage(g, seb, value, x, y, padding, Graphics.ANCHOR_LEFT);

    public static void DrawNumImage(Graphics g, int seb, long value, int x, int y, int padding, int anchor)
    {
        // Without loaded pictures, or without a sprite in the first frame, the number is silently
        // left out.
        if (resFriend_?.seb[seb] is not { } digits || digits.GetSprite(0, 0) is not { } first) return;
        string text = value.ToString();
        // Each character takes the width of the first sprite, and there is no padding after the
        // last. Three digits of width 8 with padding 1 give a step of 9 and a total of 26, so
        // centring moves x left by 13.
        int step = padding + first[Seb.SP_W], height = first[Seb.SP_H], total = text.Length * step - padding;
        x -= (anchor & Graphics.ANCHOR_CENTER) != 0 ? total / 2 : (anchor & Graphics.ANCHOR_RIGHT) != 0 ? total : 0;
        y -= (anchor & Graphics.ANCHOR_MIDDLE) != 0 ? height / 2 : (anchor & Graphics.ANCHOR_BOTTOM) != 0 ? height : 0;
        foreach (char letter in text)
        {
            // Frames 0 to 9 must be the digits in order, since the character's distance from '0'
            // is the frame number. A minus has its own frame only in sets that are long enough;
            // otherwise it is written as text, black over white.
            if (letter != '-') resFriend_.DrawSeb(g, x, y, seb, letter - '0');
            else if (digits.GetMaxFrame() > MinusFrame) resFriend_.DrawSeb(g, x, y, seb, MinusFrame);
            else
            {
                g.DrawString("-", x + 1, y + 1, TopLeft, COLOR_WHITE);
                g.DrawString("-", x, y, TopLeft, COLOR_BLACK);
            }
            x += step;
        }
    }

    /// <summary>
    /// The int between the two bools keeps this call away from the overload with a width, which
    /// takes all its ints before the bools.
    /// </summary>
    public int[] DrawCommand(Graphics g, string str, int x, int y, bool active, bool cursor) => DrawCommand(g, str, x, y, 0, active, 1, cursor);
    public int[] DrawCommand(Graphics g, string str, int x, int y, int anchor, bool active, bool cursor) =>
        DrawCommand(g, str, x, y, anchor, active, 1, cursor);

    public int[] DrawCommand(Graphics g, string str, int x, int y, int w, int anchor, bool active, bool cursor) =>
        apdat_.DrawCommand(g, str, x, y, w, anchor, active, cursor, form: this);
}

/*
 * Draws a titled window around the middle of a 240-wide layout and works out where its content
 * belongs. The shorter overloads of DrawWindow all end in the longest one, which shifts the window
 * up if needed, has the frame drawn and fills an array with the edges. Callers read that array by
 * the WNDRET_ indices to place their content.
 */
namespace form;

// Window frames with their content, and the touch areas of what's drawn in them.
public partial class MyFormBase
{
    public const int TITLE_HEIGHT = 16;

    public const int WNDFLAG_LEFT_ARW = 1;
    public const int WNDFLAG_RIGHT_ARW = 2;
    public const int WNDFLAG_BOX = 4;

    public const int WNDRET_TOP = 0;
    public const int WNDRET_RIGHT = 1;
    public const int WNDRET_BOTTOM = 2;
    public const int WNDRET_LEFT = 3;
    public const int WNDRET_WIDTH = 4;
    public const int WNDRET_HEIGHT = 5;
    public const int WNDRET_BOX_TOP = 6;
    public const int WNDRET_BOX_RIGHT = 7;
    public const int WNDRET_BOX_BOTTOM = 8;
    public const int WNDRET_BOX_LEFT = 9;
    public const int WNDRET_BOX_WIDTH = 10;
    public const int WNDRET_BOX_HEIGHT = 11;
    /// <summary>
    /// Length of the array, not an edge; it must stay one above the highest index.
    /// </summary>
    public const int WNDRET_BOX_END = 12;

    private const int Centre = 120;

    private static readonly int[] touchArea_ = new int[4], touchCommand = new int[3];

    /// <summary>
    /// Each form has its own array, so windows drawn by other forms don't overwrite these edges.
    /// </summary>
    private readonly int[] drawWindow_tmp = new int[WNDRET_BOX_END];
    public int arwFrame_;
    /// <summary>While set, touches on the form don't reach the camera.</summary>
    public bool touchCommandCnacel_;

    public int[] DrawWindow(Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int flag) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, barArwSpace: -1, flag);

    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int flag, int page, int pageMax) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, barArwSpace: -1, flag, page, pageMax);

    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int barArwSpace, int flag) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, barArwSpace, flag, page: 0, pageMax: -1);

    /// <summary>Answers the edges of the window and of the box inside it, by WNDRET_…, in an array that the next call of this form uses again.</summary>
    /// <param name="barArwSpace">Has no effect.</param>
    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int barArwSpace, int flag, int page,
        int pageMax)
    {
        // The page counts from 0, so page 0 of 3 adds " 1/3". The default pageMax of -1, like a
        // single page, adds nothing.
        if (pageMax > 1) title += " " + (page + 1) + "/" + pageMax;
        // A window that would reach below the screen moves up.
        int gTop = Math.Min(GetGameHeight() - (g.GetOriginY() + height + TITLE_HEIGHT + 6), 0);
        // The shift is 0 or negative. With a game height of 240 and an origin of 0, a height of
        // 200 gives 18, cut to 0, while 230 gives -12.
        apdat_.DrawWindow(g, width, height, gTop, title);
        // Moves on only while this form is on top, and returns to 0 before the number could
        // overflow.
        if (formMan_.GetTopForm() == this) arwFrame_ = (arwFrame_ + 1) % int.MaxValue;

        int[] r = drawWindow_tmp;
        // The top edge lies below the title bar. A window of 200 by 200 without a shift gets top
        // 36, left 20, right 220 and bottom 220.
        r[WNDRET_TOP] = gTop + TITLE_HEIGHT - height / 2 + Centre;
        r[WNDRET_LEFT] = Centre - width / 2;
        r[WNDRET_RIGHT] = r[WNDRET_LEFT] + width;
        r[WNDRET_BOTTOM] = r[WNDRET_TOP] + height - TITLE_HEIGHT;
        // Right and bottom belong to the area, hence the 1: from 20 to 220 are 201 dots.
        r[WNDRET_WIDTH] = r[WNDRET_RIGHT] - r[WNDRET_LEFT] + 1;
        r[WNDRET_HEIGHT] = r[WNDRET_BOTTOM] - r[WNDRET_TOP] + 1;
        r[WNDRET_BOX_LEFT] = r[WNDRET_LEFT] + sideSpace;
        r[WNDRET_BOX_RIGHT] = r[WNDRET_RIGHT] - sideSpace;
        r[WNDRET_BOX_TOP] = r[WNDRET_TOP] + topSpace;
        r[WNDRET_BOX_BOTTOM] = r[WNDRET_BOTTOM] - bottomSpace;
        r[WNDRET_BOX_WIDTH] = r[WNDRET_BOX_RIGHT] - r[WNDRET_BOX_LEFT] + 1;
        r[WNDRET_BOX_HEIGHT] = r[WNDRET_BOX_BOTTOM] - r[WNDRET_BOX_TOP] + 1;
        // The flag decides only about the drawing; the edges of the box are filled in either way.
        if (Check(flag, WNDFLAG_BOX)) apdat_.DrawBox(g, r[WNDRET_BOX_LEFT], r[WNDRET_BOX_TOP], r[WNDRET_BOX_RIGHT], r[WNDRET_BOX_BOTTOM]);
        return r;
    }

    public static int GetBoxFooterY(int boxBottom) => boxBottom + 4;
}

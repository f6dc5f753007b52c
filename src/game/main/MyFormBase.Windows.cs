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
    public const int WNDRET_BOX_END = 12;

    private const int Centre = 120;

    private static readonly int[] touchArea_ = new int[4], touchCommand = new int[3];

    private readonly int[] drawWindow_tmp = new int[WNDRET_BOX_END];
    public int arwFrame_;
    /// <summary>While set, touches on the form don't reach the camera.</summary>
    public bool touchCommandCnacel_;

    public int[] DrawWindow(Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int flag) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, -1, flag);

    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int flag, int page, int pageMax) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, -1, flag, page, pageMax);

    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int barArwSpace, int flag) =>
        DrawWindow(g, width, height, title, sideSpace, topSpace, bottomSpace, barArwSpace, flag, 0, -1);

    /// <summary>Answers the edges of window and box, by WNDRET_…, in an array that the next call of this form uses again.</summary>
    public int[] DrawWindow(
        Graphics g, int width, int height, string title, int sideSpace, int topSpace, int bottomSpace, int barArwSpace, int flag, int page,
        int pageMax)
    {
        if (pageMax > 1) title += " " + (page + 1) + "/" + pageMax;
        // A window that would reach below the screen moves up.
        int gTop = Math.Min(GetGameHeight() - (g.GetOriginY() + height + TITLE_HEIGHT + 6), 0);
        apdat_.DrawWindow(g, width, height, gTop, title);
        if (formMan_.GetTopForm() == this) arwFrame_ = (arwFrame_ + 1) % int.MaxValue;

        int[] r = drawWindow_tmp;
        r[WNDRET_TOP] = gTop + TITLE_HEIGHT - height / 2 + Centre;
        r[WNDRET_LEFT] = Centre - width / 2;
        r[WNDRET_RIGHT] = r[WNDRET_LEFT] + width;
        r[WNDRET_BOTTOM] = r[WNDRET_TOP] + height - TITLE_HEIGHT;
        r[WNDRET_WIDTH] = r[WNDRET_RIGHT] - r[WNDRET_LEFT] + 1;
        r[WNDRET_HEIGHT] = r[WNDRET_BOTTOM] - r[WNDRET_TOP] + 1;
        r[WNDRET_BOX_LEFT] = r[WNDRET_LEFT] + sideSpace;
        r[WNDRET_BOX_RIGHT] = r[WNDRET_RIGHT] - sideSpace;
        r[WNDRET_BOX_TOP] = r[WNDRET_TOP] + topSpace;
        r[WNDRET_BOX_BOTTOM] = r[WNDRET_BOTTOM] - bottomSpace;
        r[WNDRET_BOX_WIDTH] = r[WNDRET_BOX_RIGHT] - r[WNDRET_BOX_LEFT] + 1;
        r[WNDRET_BOX_HEIGHT] = r[WNDRET_BOX_BOTTOM] - r[WNDRET_BOX_TOP] + 1;
        if (Check(flag, WNDFLAG_BOX)) apdat_.DrawBox(g, r[WNDRET_BOX_LEFT], r[WNDRET_BOX_TOP], r[WNDRET_BOX_RIGHT], r[WNDRET_BOX_BOTTOM]);
        return r;
    }

    public static int GetBoxHeaderY(int boxTop) => boxTop - 16;
    public static int GetBoxFooterY(int boxBottom) => boxBottom + 4;

    /// <summary>A command that leaves the touch to the camera as well. In a shared array.</summary>
    public static int[] Camera(int value, bool marker)
    {
        (touchCommand[0], touchCommand[1], touchCommand[2]) = (GameView.ID_DRUG_CLICK, value, marker ? 1 : 0);
        return touchCommand;
    }

    public int[] AddTouch(Graphics g, int[] area, int[] command) => AddTouch(g, area[0], area[1], area[2], area[3], command);

    /// <summary>Registers a command {kind, value, flag} for a rectangle, and answers that in a shared array.</summary>
    public int[] AddTouch(Graphics g, int x, int y, int w, int h, int[] command)
    {
        (touchArea_[0], touchArea_[1], touchArea_[2], touchArea_[3]) = (x, y, w, h);
        bool isFlagged = command[2] == Lib.YES;
        switch (command[0])
        {
            case GameView.ID_DLGSEL:
                GameView.AddTouch(g, GameView.ID_DLGSEL, x, y, w, h, command[1], Wide(isFlagged ? TouchOption.FLAG_TOUCH_F_RECT : 0));
                break;
            case GameView.ID_KEYCLICK:
                GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, w, h, 0, Wide(TouchOption.FLAG_TOUCH_F_RECT));
                break;
            case GameView.ID_SLIST:
                TouchOption? marker = touchCommand[2] == Lib.YES ? TouchOption.Create(TouchOption.FLAG_MARKER) : null;
                GameView.AddTouch(g, GameView.ID_SLIST, x, y, w, h, command[1], marker);
                break;
            case GameView.ID_ENTER:
                GameView.AddTouch(g, GameView.ID_ENTER, x, y, w, h, command[1]);
                break;
            case GameView.ID_DRUG_CLICK when !touchCommandCnacel_ && parent_ is not { touchCommandCnacel_: true }:
                int flags = TouchOption.FLAG_THROUGH | (isFlagged ? TouchOption.FLAG_MARKER : 0);
                GameView.AddTouch(g, GameView.ID_DRUG_CLICK, x, y, w, h, command[1], TouchOption.Create(flags));
                break;
        }
        return touchArea_;

        static TouchOption Wide(int flag) => TouchOption.Create(flag).Margin(20, 20, 10, 10);
    }

    /// <summary>The touch area of what can be seen of a command, and its bar when it's chosen.</summary>
    public void FillCommandArea(Graphics g, bool focus, int x, int y, int w, int h, int[] touch)
    {
        if (Lib.ClipArea(g, x, y, w, h) is not { } seen) return;
        AddTouch(g, seen, touch);
        if (focus) g.FillRect(x, y, w, h, AppData.DEF_CURSOR_COLOR);
    }

    public void FillCommandArea(Graphics g, bool focus, int x, int y, int w, int h, int[] touch, bool finger) =>
        FillCommandArea(g, focus, x, y, w, h, touch);
}

namespace main;

// Windows, commands and the cursor.
public sealed partial class AppData
{
    public const int WINDOW_NONE = 0;
    public const int WINDOW_BASE = 1;
    public const int WINDOW_DIALOG = 2;
    public const int WINDOW_TALK = 3;
    public const int WINDOW_FULL = 4;

    // The frame of a menu that fills the screen: the height of its wooden head, and after how many dots its patterns of wood and leather begin again.
    public const int WoodHeight = 51;
    private const int WoodPattern = 168, LeatherPattern = 192, DeskEdge = 3;

    public const int WINDOW_FLAG_CANCEL_BUTTON = 1;
    public const int WINDOW_FLAG_NO_EFFECT = 2;

    /// <summary>Width and height, by the type of a window.</summary>
    public static readonly int[][] WINDOW_SIZES = [[240, 240], [236, 216], [230, 146], [228, 131], [240, 540]];

    /// <summary>The frame's sprite, by the type of a window.</summary>
    public static readonly int[] WINDOW_SEBS = [16, 16, 20, 19, 149];
    private const int TopMin = 30, StatusHeight = 50, TalkFoot = 8;
    private const int CloseKey = 0x10016;

    private static readonly int titleBorder_ = Graphics.GetColorOfRGB(81, 45, 27);
    private static readonly int[] frameColors_ =
    [
        Graphics.GetColorOfRGB(77, 62, 56), Graphics.GetColorOfRGB(236, 224, 203), Graphics.GetColorOfRGB(174, 158, 137),
        Graphics.GetColorOfRGB(224, 206, 166), Graphics.GetColorOfRGB(240, 232, 210), Graphics.GetColorOfRGB(30, 30, 30),
    ];
    private static readonly int[] boxColors_ =
    [
        Graphics.GetColorOfRGB(254, 242, 222), Graphics.GetColorOfRGB(180, 160, 134), Graphics.GetColorOfRGB(252, 231, 200),
        Graphics.GetColorOfRGB(206, 187, 153),
    ];
    private static readonly int disabledColor_ = Graphics.GetColorOfRGB(128, 128, 128);
    private static readonly int cursorOuter_ = Graphics.GetColorOfRGB(200, 255, 195), cursorInner_ = Graphics.GetColorOfRGB(93, 255, 143);

    private readonly int[] drawCommand_tmp = new int[4];

    /// <summary>How far from the top a window must stay. In a wide window menus leave the corner free where the realm's values are.</summary>
    private int GetTopMin(int type) => type == WINDOW_BASE && !IsPortrait() ? StatusHeight : TopMin;

    /// <summary>
    /// Where a window is drawn. In a wide view the speaker's box lies at the bottom, to leave the middle free. Before the first town it lies at the top, as the
    /// sovereign then stands at the bottom.
    /// </summary>
    public int[] WindowOffsetPos(Graphics g, int windowType, int ofy) => windowType == WINDOW_TALK && !IsPortrait()
        ? SetOffsetPos(g, WINDOW_SIZES[windowType][0], WINDOW_SIZES[windowType][1], ofy, GameView.GetInstance().GetGameHeight() - TalkFoot,
            Graphics.ANCHOR_CENTER | (HasTown() ? Graphics.ANCHOR_BOTTOM : Graphics.ANCHOR_TOP))
        : SetOffsetPosCenter(g, WINDOW_SIZES[windowType][0], WINDOW_SIZES[windowType][1], ofy);

    private bool HasTown() => frmGame.world_?.GetSystem<ecs.TownSystem>()?.townsCount > 0;

    /// <summary>A menu's window. The origin stays at its corner for what is drawn into it.</summary>
    /// <param name="reach">How far a full screen goes beyond its 240 dots, at each side.</param>
    public void DrawWindow(Graphics g, int type, string? title, int ofy, int alpha, int flag, int reach = 0)
    {
        bool isPlain = (flag & WINDOW_FLAG_NO_EFFECT) != 0;
        if (isPlain) ofy = 0;
        if (type == WINDOW_FULL) g.SetOrigin((GameView.GetInstance().GetGameWidth() - WINDOW_SIZES[type][0]) / 2, ofy);
        else if (WindowOffsetPos(g, type, ofy) is [var left, var top] && top < GetTopMin(type)) g.PushOrigin(left, GetTopMin(type), concat: false);

        bool isFaded = !isPlain && alpha < 255;
        if (isFaded) g.SetRenderMode(Graphics.OP_ADD, alpha, 255 - alpha);
        if (reach > 0) DrawBroadDesk(g, reach);
        else resCom2.DrawSeb(g, 0, 0, WINDOW_SEBS[type]);
        g.SetColor(DEF_COLOR_WHITE);
        g.DrawTextBold(title, 25, type == WINDOW_FULL ? 57 : 8, 184, titleBorder_, Graphics.ANCHOR_CENTER);
        if ((flag & WINDOW_FLAG_CANCEL_BUTTON) != 0)
        {
            int x = WINDOW_SIZES[type][0] - 24;
            resCom.DrawSebEx(g, x, 2, ResCom.CloseButton, frame: -1, anchor: Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP);
            GameView.AddTouch(
                g, GameView.ID_KEYCLICK, x, 2, 22, 22, CloseKey,
                TouchOption.Create(TouchOption.FLAG_MAX_PRIORITY).Margin(10, 20, 20, 20));
        }
        if (isFaded) g.SetRenderMode();
    }

    /// <summary>Draws a full screen that is wider than its picture: the patterns of wood and leather are repeated, and the edges are moved out.</summary>
    private void DrawBroadDesk(Graphics g, int reach)
    {
        int width = WINDOW_SIZES[WINDOW_FULL][0], height = WINDOW_SIZES[WINDOW_FULL][1];
        DrawBand(0, WoodHeight, WoodPattern);
        DrawBand(WoodHeight, height, LeatherPattern);
        DrawPart(-reach, -reach, DeskEdge, 0, height);
        DrawPart(reach, width + reach - DeskEdge, DeskEdge, 0, height);

        void DrawBand(int top, int bottom, int pattern)
        {
            int first = (width - pattern) / 2, count = (reach + first + pattern - 1) / pattern;
            for (int i = -count; i <= count; i++)
            {
                int left = Math.Max(first + i * pattern, -reach), right = Math.Min(first + (i + 1) * pattern, width + reach);
                if (right > left) DrawPart(i * pattern, left, right - left, top, bottom);
            }
        }

        void DrawPart(int shift, int left, int size, int top, int bottom)
        {
            g.ClipRect(left, top, size, bottom - top);
            resCom2.DrawSeb(g, shift, 0, WINDOW_SEBS[WINDOW_FULL]);
            g.PopClip();
        }
    }

    public void DrawWindow(Graphics g, int GWidth, int GHeight, int GTop, string t_s) => DrawWindow(g, GWidth, GHeight, GTop, t_s, 120);

    /// <summary>A plain box with a caption.</summary>
    public void DrawWindow(Graphics g, int GWidth, int GHeight, int GTop, string t_s, int center)
    {
        string caption = Language.TranslateSoftLabel(t_s);
        if (caption.LastIndexOf(' ') is var space and >= 0)
        {
            string part = caption[..space], translated = Language.TranslateText(part, tabCheck: true);
            if (translated != part) caption = translated + caption[space..];
        }
        int top = GTop - GHeight / 2, a = 120 - GWidth / 2, b = top + 119;
        g.DrawRect(a - 1, b - 1, GWidth + 1, GHeight + 2, frameColors_[0]);
        g.FillRect(a, b, GWidth, GHeight - 1, frameColors_[1]);
        g.DrawRect(a, b, GWidth - 1, GHeight, frameColors_[2]);
        g.DrawRect(a, b, GWidth - 2, GHeight - 1, frameColors_[3]);
        g.FillRect(a, top + 136, GWidth - 2, 1, frameColors_[2]);
        g.FillRect(a, top + 137, GWidth - 2, 1, frameColors_[4]);
        g.SetColor(frameColors_[5]);
        g.DrawString(caption, center - g.StringWidth(caption) / 2, top + 122);
    }

    public void DrawBox(Graphics g, int BoxX1, int BoxY1, int BoxX2, int BoxY2) => DrawBox(g, BoxX1, BoxY1, BoxX2, BoxY2, head: null);

    /// <param name="head">Has no effect.</param>
    public void DrawBox(Graphics g, int BoxX1, int BoxY1, int BoxX2, int BoxY2, string? head)
    {
        int w = BoxX2 - BoxX1, h = BoxY2 - BoxY1;
        g.FillRect(BoxX1, BoxY1, w, h, boxColors_[0]);
        for (int i = 0; i < 3; i++) g.DrawRect(BoxX1 + i, BoxY1 + i, w - 1 - 2 * i, h - 1 - 2 * i, boxColors_[i + 1]);
    }

    // These draw a command as text, with a bar behind it when it's chosen. They answer the bar's rectangle, in an array that the next call uses again.

    public int[] DrawCommand(Graphics g, string str, int x, int y, int anchor, bool active, int margin, bool cursor, lumet.tarn.form.FormBase? form) =>
        DrawCommand(g, str, x, y, anchor, active, margin, cursor, form, frame: 0, selectTextColor: COLOR_COMMAND_TEXT);

    /// <param name="frame">Has no effect.</param>
    /// <param name="cursor">Has no effect.</param>
    public int[] DrawCommand(
        Graphics g, string str, int x, int y, int anchor, bool active, int margin, bool cursor, lumet.tarn.form.FormBase? form, int frame, int selectTextColor)
    {
        int width = g.StringWidth(str), height = g.GetFont(null).GetHeight();
        int[] pos = Graphics.GetAnchorPosition(x, y, width, height, anchor);
        int[] bar = Set(drawCommand_tmp, pos[0] - margin, pos[1] - 1, width + 2 * margin, height + 2);
        if (active && IsTopForm(form)) FillCommand(g, bar, selectTextColor);
        g.DrawString(str, pos[0], pos[1]);
        return bar;
    }

    private static void FillCommand(Graphics g, int[] bar, int textColor)
    {
        int color = g.GetColor();
        g.FillRect(bar[0], bar[1], bar[2], bar[3], COLOR_COMMAND_BG);
        g.SetColor(color == disabledColor_ ? color : textColor);
    }

    private static int[] Set(int[] rect, int x, int y, int w, int h)
    {
        (rect[0], rect[1], rect[2], rect[3]) = (x, y, w, h);
        return rect;
    }

    /// <summary>Draws a sprite as a button, with its centre at the given point.</summary>
    public void DrawButtonSeb(
        Graphics g, ResourceManager res, int sebIndex, int sebFrame, int buttonX, int buttonY, int buttonW, float scale, int buttonH, GameView view,
        int buttonValue)
    {
        bool isPressed = view.CheckTouch(GameView.ID_DLGSEL, buttonValue);
        if (isPressed)
        {
            g.PushBlendMode(Graphics.BLEND_COLOR, 255, 255, 255, 128);
            g.PushMatrix(Scale(1.1f));
        }
        g.PushMatrix(Scale(scale));
        res.DrawSeb(g, buttonX, buttonY, sebIndex, sebFrame);
        g.PopMatrix();
        if (isPressed)
        {
            g.PopMatrix();
            g.PopBlendMode();
        }
        int w = buttonW + 6, h = buttonH + 6;
        GameView.AddTouch(g, GameView.ID_DLGSEL, buttonX - w / 2, buttonY - h / 2, w, h, buttonValue);

        static Matrix Scale(float scale)
        {
            var matrix = new Matrix();
            matrix.PostScale(scale, scale, 0, 0);
            return matrix;
        }
    }
}

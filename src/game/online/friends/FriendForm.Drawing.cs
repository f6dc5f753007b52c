/*
 * Provides the boxes, gradients, texts, buttons and windows that the other steps of this form draw
 * with. Buttons register their touch area while they are drawn, with VALUE_SELECT and their index
 * combined in one value, so a button that isn't drawn can't be touched. Most helpers work relative
 * to the current origin, and some push a clip, font, origin or render mode that has to be popped
 * again in the reverse order.
 */
namespace system.form;

// What the friends' screens are drawn with.
public sealed partial class FriendForm
{
    public static readonly int COLOR_WHITE = Graphics.GetColorOfRGB(255, 255, 255), COLOR_BLACK = Graphics.GetColorOfRGB(0, 0, 0),
        COLOR_RED = Graphics.GetColorOfRGB(255, 0, 0),
        COLOR_GREEN = Graphics.GetColorOfRGB(0, 255, 0), COLOR_BLUE = Graphics.GetColorOfRGB(0, 0, 255), COLOR_AQUA = Graphics.GetColorOfRGB(0, 128, 255);

    /// <summary>
    /// Middle is the column on which texts are centred when no other is given.
    /// </summary>
    private const int Centre = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE, TopLeft = Graphics.ANCHOR_LEFT | Graphics.ANCHOR_TOP, Middle = 120;
    private const int FadeFrames = 10, Band = 4, MinusFrame = 45;

    private static readonly int remark_ = Graphics.GetColorOfRGB(181, 181, 186), panel_ = Graphics.GetColorOfRGB(105, 94, 93);

    // The arrays that FillCaption and FillCaption4 return. The next call of the same method overwrites its array.
    private static readonly int[] FillCaption_result = new int[4], FillCaption4_result = new int[4];

    // Boxes: borders from outside in, then the fill. Outlines cover a dot more than their size.

    public static void FillRect2(Graphics g, int x, int y, int width, int height, int color1, int color2)
    {
        // An outline of width - 1 covers width dots. For a width of 10, the border takes dots 0 to
        // 9 and the fill the 8 between them.
        g.DrawRect(x, y, width - 1, height - 1, color1);
        g.FillRect(x + 1, y + 1, width - 2, height - 2, color2);
    }

    public static void FillRect3(Graphics g, int x, int y, int width, int height, int color1, int color2, int color3)
    {
        g.DrawRect(x, y, width - 1, height - 1, color1);
        // Each further border is a ring one dot inside the last, so the size shrinks by 2 each
        // time: a FillRect4 of width 20 has rings of 20, 18 and 16 and a fill of 14.
        FillRect2(g, x + 1, y + 1, width - 2, height - 2, color2, color3);
    }

    public static void FillRect4(Graphics g, int x, int y, int width, int height, int color1, int color2, int color3, int color4)
    {
        g.DrawRect(x, y, width - 1, height - 1, color1);
        FillRect3(g, x + 1, y + 1, width - 2, height - 2, color2, color3, color4);
    }

    public static int[] FillCaption(Graphics g, int x, int y, int w, int h, int color)
    {
        g.FillRect(x, y, w, h, color);
        // Gives back position and size, not the right and lower edges. FillCaption4 has an array
        // of its own, so one result of each can be used side by side.
        return Set(FillCaption_result, x, y, w, h);
    }

    public static int[] FillCaption4(Graphics g, int x, int y, int w, int h, int color1, int color2, int color3, int color4)
    {
        FillRect4(g, x, y, w, h, color1, color2, color3, color4);
        return Set(FillCaption4_result, x, y, w, h);
    }

    private static int[] Set(int[] rect, int x, int y, int w, int h)
    {
        (rect[0], rect[1], rect[2], rect[3]) = (x, y, w, h);
        return rect;
    }

    // Lines and bands

    /// <summary>Fills a rectangle in bands of four rows, from one colour towards another, which isn't reached.</summary>
    /// <param name="sy">The row at which a scrolled gradient begins.</param>
    /// <param name="sx">Has no effect.</param>
    public static void DrawGradation(Graphics g, int dx, int dy, int sx, int sy, int w, int h, int sr, int sg, int sb, int dr, int dg, int db)
    {
        if (w < 1 || h < 1) return;
        // One step more than there are full bands, which is why the last colour isn't reached: for
        // h = 16 from 0 to 100 there are 5 steps of 20, and the bands get 0, 20, 40 and 60.
        int steps = h / Band + 1;
        double stepR = (double)(dr - sr) / steps, stepG = (double)(dg - sg) / steps, stepB = (double)(db - sb) / steps;
        // A scrolled gradient skips the colours of the full bands above it. With sy = 6 it begins
        // one step further, and its first band is 6 % 4 = 2 rows high.
        double red = sr + stepR * (sy / Band), green = sg + stepG * (sy / Band), blue = sb + stepB * (sy / Band);
        for (int y = dy, band = sy % Band is var rest and not 0 ? rest : Band; y < dy + h; y += band, band = Band)
        {
            (red, green, blue) = (Math.Clamp(red, 0, 255), Math.Clamp(green, 0, 255), Math.Clamp(blue, 0, 255));
            g.FillRect(dx, y, w, Math.Min(band, dy + h - y), Graphics.GetColorOfRGB((int)red, (int)green, (int)blue));
            (red, green, blue) = (red + stepR, green + stepG, blue + stepB);
        }
    }

    public static void FillGradientRect(Graphics g, int x, int y, int w, int h, int color1, int color2, int easing)
    {
        // One rectangle per row, so the cost grows with the height. The shifts pick red, green,
        // blue and alpha out of the packed colour.
        for (int i = 0; i < h; i++) g.FillRect(x, y + i, w, 1, Graphics.GetColorOfRGB(Mix(i, 16), Mix(i, 8), Mix(i, 0), Mix(i, 24)));

        // The mask keeps 8 bits, also when the top bit makes the colour negative: 0xFF8040 shifted
        // by 8 gives 0x80 = 128. Row h would be the end of the easing, but the last row drawn is h
        // - 1.
        int Mix(int row, int shift) => (int)Graph.Easing((float)(color1 >> shift & 255), color2 >> shift & 255, h, row, easing);
    }

    // Texts. Longer ones than there's room for are drawn smaller.

    private static void DrawCentred(Graphics g, string text, int y, int width, int color) => DrawCentred(g, text, Middle, y, width, color);

    private static void DrawCentred(Graphics g, string text, int x, int y, int width, int color)
    {
        // The colour stays set afterwards.
        g.SetColor(color);
        g.DrawText(text, x - width / 2, y, width, Graphics.ANCHOR_CENTER);
    }

    private static string GetHonorific(string? name) => LT("<0>さん", name ?? "");

    /// <summary>
    /// For example, 135 minutes become 2 hours and 15 minutes.
    /// </summary>
    private static string GetPlayTime(int minutes) => LT("ﾌﾟﾚｲ <0>時間<1>分", [minutes / 60, minutes % 60]);

    // Buttons and windows

    public int[] DrawCommand(Graphics g, string str, int x, int y, int anchor, bool active, int margin, bool cursor) =>
        apdat_.DrawCommand(g, str, x, y, anchor, active, margin, cursor, form: this, frame: loopCounter_, selectTextColor: AppData.COLOR_COMMAND_TEXT);

    /// <summary>Draws a button with its text centred at a point. A touch chooses it by its index.</summary>
    private void DrawChoice(Graphics g, string text, int x, int y, int index, int left = 20, int right = 20, int top = 10, int bottom = 10)
    {
        g.SetColor(COLOR_BLACK);
        int[] bar = DrawCommand(g, text, x, y, Graphics.ANCHOR_CENTER, select_ == index, 10, select_ == index);
        // The touch area follows the bar just drawn, widened by the margins. The index shares a
        // number with VALUE_SELECT, so it must fit into the low 16 bits, which SpForm masks off in
        // the same way.
        GameView.AddTouch(g, GameView.ID_DLGSEL, bar[0], bar[1], bar[2], bar[3], GameView.VALUE_SELECT | index,
            TouchOption.Create().Margin(left, right, top, bottom));
    }

    public void DrawWindow(Graphics g, string title, int flag) => apdat_.DrawWindow(g, AppData.WINDOW_BASE, title, 0, 255, flag);

    private void AddScreenTouch(Graphics g, int flag = 0)
    {
        // Drops the current origin for the moment, else the area would be shifted and miss a part
        // of the screen.
        g.PushOrigin(0, 0, concat: false);
        GameView.AddTouch(g, GameView.ID_DLGCMD, 0, 0, GetGameWidth(), GetGameHeight(), 0, TouchOption.Create(flag));
        g.PopOrigin();
    }

    public void ButtonsRender(Graphics g, int ofsY, string[] selectButtons)
    {
        // Places the row of buttons by their number, 116 apart: two start at 12 and 128, a single
        // one at 70. A text containing "<" isn't drawn bold.
        for (int i = 0; i < selectButtons.Length; i++)
            SubForm.DrawButton2(g, selectButtons[i], (256 - 116 * selectButtons.Length) / 2 + 116 * i, ofsY, key: -1, bold: !selectButtons[i].Contains('<'),
                id: GameView.ID_DLGSEL, value: i | GameView.VALUE_SELECT);
    }

    /// <summary>Lets what's drawn next fade in while it slides up. Answers its upper edge. Call <see cref="EndFade"/> afterwards.</summary>
    private int BeginFade(Graphics g, int frame)
    {
        // The two weights always add up to 255. At full opacity the mode changes to plain
        // replacing, so the background no longer shows through. The edge moves up by 10 meanwhile:
        // in portrait from 23 to 13, otherwise from 48 to 38.
        int alpha = Graph.Easing(10, 255, FadeFrames, frame, 80);
        g.PushRenderMode(alpha == 255 ? Graphics.OP_REPL : Graphics.OP_ADD, alpha, alpha == 255 ? 0 : 255 - alpha);
        return Graph.Easing(10, 0, FadeFrames, frame) + (apdat_.IsPortrait() ? 13 : 38);
    }

    private static void EndFade(Graphics g) => g.PopRenderMode();

    /// <param name="btnStr">The buttons, parted by a tab.</param>
    public void DrawConfirmWindow(Graphics g, string title, string explain, string btnStr)
    {
        // The fade runs on loopCounter_, which also moves the two guides. Everything below is
        // placed from top, so that the window slides as one piece.
        int top = BeginFade(g, loopCounter_);
        apdat_.resCom.DrawSeb(g, 6, top, ResCom.FriendWindow);
        DrawCentred(g, title, 118, top + 16, 200, COLOR_BLACK);
        g.FillRect(12, top + 40, 216, 48, panel_);
        DrawCentred(g, GetHonorific(friend_?.name_), top + 50, 150, COLOR_WHITE);
        DrawCentred(g, GetPlayTime(friend_?.minute_ ?? 0), top + 66, 150, COLOR_WHITE);
        apdat_.DrawChara(g, 32, top + 78, ResCom2.GuideIdleRight, loopCounter_, ResCom2.Images.GuideAssistant);
        apdat_.DrawChara(g, 210, top + 78, ResCom2.GuideIdleLeft, loopCounter_, ResCom2.Images.GuideTownsman);
        DrawCentred(g, explain, top + 100, 216, remark_);
        ButtonsRender(g, top + 127, btnStr.Split('\t'));
        EndFade(g);
    }

    /// <summary>
    /// Needs the list and its row renderer, which CreateScrollList sets.
    /// </summary>
    public void DrawScrollList(Graphics g, int x, int y) => SubForm.DrawScrollList(g, x, y, scrollList_!, ScrollListElementRender!);
}

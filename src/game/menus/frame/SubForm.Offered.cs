/*
 * Gives menus spare fields and helpers that draw buttons, lines, stacked texts and a tiled
 * background, or make scenes and camera moves from packed arguments. The button helpers paint a
 * bar and register its touch area in the same call, so both share one position. Several overloads
 * only unpack or convert their arguments and pass them on. The static helpers fetch AppData
 * themselves, as they have no menu whose apdat_ they could use. CreateBgOffscreen leaves its
 * picture in offscreen_, which Finish disposes of.
 */
namespace form;

// Offered, but not used by this game.
public abstract partial class SubForm
{
    public delegate void EventInitMethod();
    /// <summary>Called in every update of a scene; true lets the scene go on.</summary>
    public delegate bool EventUpdateMethod();
    public delegate void EventRenderMethod(Graphics g, int x, int y);

    /// <summary>
    /// The numbers are written out because they have gaps: 5, 7 and 8 have no name here.
    /// </summary>
    public const int RESEVENT_SEB_CHARA_00 = 0, RESEVENT_SEB_BG_HAPPY_00 = 1, RESEVENT_SEB_BG_NORMAL_00 = 2, RESEVENT_SEB_PAPER_STORM = 3,
        RESEVENT_SEB_FRAME = 4,
        RESEVENT_SEB_GET_L = 6, RESEVENT_SEB_OPENING_EVENT_TAPE_CUT = 9, RESEVENT_SEB_OPENING_EVENT_TEXT_BOX = 10, RESEVENT_SEB_BG_OPENING_00 = 11,
        RESEVENT_SEB_RANK_UP_1 = 12, RESEVENT_SEB_RANK_UP_2 = 13, RESEVENT_SEB_RANK_UP_3 = 14, RESEVENT_SEB_BG_AREA_OPEN = 15, RESEVENT_SEB_WELCOME_BG_00 = 16,
        RESEVENT_SEB_WELCOME_BG_01 = 17, RESEVENT_SEB_BG_NORMAL_01 = 18, RESEVENT_SEB_BG_NORMAL_02 = 19, RESEVENT_SEB_VALUABLE_GET = 20,
        RESEVENT_SEB_TOWNHALL_RANKUP_BG = 21, RESEVENT_SEB_WORLD_DOMINATION_BG = 22, RESEVENT_SEB_MARRIAGE_TITLE_BAR = 23;

    /// <summary>
    /// Init resets frame_ but none of these, so a menu that uses them sets its own starting values.
    /// </summary>
    public int processStep_, mode_, frame2_, frame3_, frame4_, frame5_, value5_;
    public bool bool1_, bool2_, bool3_;
    public int value3_, value4_, value6_, dataType_, dataId_, dialogType_;
    public int[] array2_ = [];
    public string[] textAry_ = [];
    public Entity? entity1_, entity2_, entity3_;
    public ItemData? itemData_;
    public List<Entity> entities2_ = [], entities3_ = [];
    public List<int> intList_ = [];
    public List<int[]> intArrayList_ = [], intArrayList2_ = [], intArrayList3_ = [];

    /// <summary>
    /// DrawCoinButton writes half of this height as a plain 12, so a change here has to be made
    /// there too.
    /// </summary>
    private const int BarHeight = 24;

    /// <summary>Closes all menus above the topmost one of a kind, or all when there's none.</summary>
    public void BackTo(int subformType)
    {
        // Index 0 is the bottom of the stack. Counting down means that a closed menu doesn't shift
        // the indexes still to be visited. Forms that aren't a SubForm, such as the game itself,
        // are passed over and stay open.
        for (int i = formMan_.GetFormsNum() - 1; i >= 0; i--)
        {
            if (formMan_.GetForm(i) is not SubForm menu) continue;
            if (menu.type_ == subformType) return;
            menu.Pop();
        }
    }

    /// <summary>A bar with a price in glints.</summary>
    public void DrawCoinButton(Graphics g, string str, int coinNum, int x, int y, int touchId, int touchValue)
    {
        DrawButtonBase(g, x, y, DialogButtonW);
        apdat_.resCom.DrawSeb(g, x + 5, y + 4, ResCom.CoinSmall);
        apdat_.DrawNumImage(g, coinNum, ResCom.DigitsStandard, x + 17, y + 12, Graphics.ANCHOR_LEFT, sign: true);
        g.SetColor(barText_);
        g.DrawStringBold(str, x + 60, y + 12, barBorder_, Centre);
        // With touchId 0 the bar is only a picture and doesn't react to touches.
        if (touchId != 0) GameView.AddTouch(g, touchId, x, y, DialogButtonW, BarHeight, touchValue);
    }

    public void DrawCancelButton(Graphics g, int x, int y, int key)
    {
        apdat_.resCom.DrawSeb(g, x, y, ResCom.CloseButton);
        // The touch is registered as a key click, so a menu handles this button by checking for
        // the key alone. The margin of 20 on each side makes the small 22 by 22 picture easier to
        // hit.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, 22, 22, GameView.VALUE_KEY | key, TouchOption.Create().Margin(20, 20, 20, 20));
    }

    public void DrawLines(Graphics g, int numLines, int x, int y, int width, int step, int color)
    {
        // The first line lies at y itself: 3 lines with a step of 10 from y = 50 lie at 50, 60 and
        // 70.
        for (int i = 0; i < numLines; i++) g.DrawLine(x, y + i * step, x + width, y + i * step, 1, color);
    }

    /// <summary>Makes a scene from a text of the form "kind&amp;title&amp;text&amp;0"; with the 0 at its end the scene fills the screen.</summary>
    public static SubForm MakeEvent(string eventData, string arg = "", int[]? scr = null, List<Entity>? entity = null, bool save = false)
    {
        string[] parts = StringUtil.Split(eventData, "&");
        // All four parts must be there, and the first must be a whole number, or this throws.
        // "2&Title&Hello&0" gives kind 2 on a full screen; any last part other than exactly "0"
        // gives a scene that isn't full. An & within the title or text would shift the parts after
        // it.
        return MakeEvent(int.Parse(parts[0]), parts[1], parts[2], parts[3] == "0", arg, scr, entity, save);
    }

    public static SubForm CreateCameraMove(int[] cursorTargetPos, CameraMovedMethod? cameraMovedMethod, int frameLength) =>
        CreateCameraMove(cursorTargetPos[0], cursorTargetPos[1], cameraMovedMethod, frameLength);

    /// <summary>The bar behind the label of a button, of any width.</summary>
    public static void DrawButtonBase(Graphics g, int x, int y, int w)
    {
        var apdat = AppData.GetInstance();
        apdat.resCom.DrawSeb(g, x, y, ResCom.BarButton, 0);
        // The two end pieces keep their size and only the middle is stretched: for w = 60 it
        // covers x + 2 to x + 58, where the right end begins. So w has to be more than 4.
        apdat.DrawSebScale(g, x + 2, y, apdat.resCom.seb[ResCom.BarButton], 1, w - 4, BarHeight);
        apdat.resCom.DrawSeb(g, x + w - 2, y, ResCom.BarButton, 2);
    }

    /// <summary>A bar with a label. If the label has a picture tag, that picture is drawn left of the words.</summary>
    public static void DrawButton(Graphics g, string str, int x, int y, int w, int touchId, int touchValue, TouchOption? touchOption)
    {
        DrawButtonBase(g, x, y, w);
        g.SetColor(barText_);
        // The width is measured before the tag is cut out, so that picture and words are centred
        // as one. With w = 100 and a width of 60, the picture starts at x + 20 and the words end
        // at x + 80. A label without a tag ends at the same point, which centres it too.
        int textWidth = Lib.StringWidth(g, str), start = str.IndexOf('<'), end = str.IndexOf('>');
        if (start >= 0 && end > start)
        {
            g.DrawString2(str[start..(end + 1)], x + w / 2 - textWidth / 2, y + BarHeight / 2, Graphics.ANCHOR_MIDDLE);
            // Only the first tag is taken out and drawn as a picture of its own.
            str = str.Remove(start, end + 1 - start);
        }
        g.DrawStringBold(str, x + w / 2 + textWidth / 2, y + BarHeight / 2, barBorder_, RightMiddle);
        if (touchId != 0) GameView.AddTouch(g, touchId, x, y, w, BarHeight, touchValue, touchOption);
    }

    /// <summary>Paints a background for a list that fills the screen into offscreen_: a pattern of tiles, a little larger than the screen.</summary>
    public void CreateBgOffscreen()
    {
        const int Tile = 32;
        // Frees the picture of an earlier call, which would otherwise lose its last reference
        // undisposed.
        offscreen_?.Dispose();
        offscreen_ = Image.CreateImage(GetGameWidth() + Tile, GetGameHeight() + Tile, Image.Format.RGB24, Image.Filter.Default);
        Offscreen.Render(offscreen_, (g, _) =>
        {
            // Tiles may run over the edge, so that no strip stays bare when the size isn't a
            // multiple of 32: a width of 272 gets 9 columns, the last from 256 to 288.
            for (int y = 0; y < offscreen_.GetHeight() + Tile * 4; y += Tile)
                for (int x = 0; x <= offscreen_.GetWidth(); x += Tile) apdat_.resCom.DrawSeb(g, x, y, ResCom.BackdropTile);
            return true;
        });
    }

    public void DrawStringArray(Graphics g, string?[] strs, int x, int y, int step, int color, int anchor, int fontSize) =>
        DrawStringArray(g, strs, x, y, step, Array.ConvertAll(strs, _ => color), anchor, fontSize);

    public void DrawStringArray(Graphics g, string?[] strs, int x, int y, int step, int[] colors, int anchor, int fontSize)
    {
        g.PushFont(fontSize);
        // An empty or null text is skipped but keeps its row: "A", null, "C" from y = 10 with a
        // step of 12 are drawn at 10 and 34. Each text that is drawn needs a colour at its own
        // index.
        for (int i = 0; i < strs.Length; i++)
            if (!string.IsNullOrEmpty(strs[i])) g.DrawString(strs[i], x, y + i * step, anchor, colors[i]);
        g.PopFont();
    }

    /// <summary>
    /// Draws nothing when there is no resource manager for res.
    /// </summary>
    public void DrawSeb(Graphics g, int x, int y, int res, int seb) => apdat_.GetResourceManager(res)?.DrawSeb(g, x, y, seb);
}

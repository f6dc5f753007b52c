using game.ui;

namespace form;

// Window frames, backgrounds, arrows and lists.
public abstract partial class SubForm
{
    public const int WINDOW_FLAG_CLOSE = AppData.WINDOW_FLAG_CANCEL_BUTTON;
    public const int KEY_BIT_LEFT = GameView.KEYID_LEFT, KEY_BIT_RIGHT = GameView.KEYID_RIGHT, KEY_BIT_USER1 = GameView.KEYID_USER1,
        KEY_BIT_USER2 = GameView.KEYID_USER2, KEY_BIT_USER3 = GameView.KEYID_USER3, KEY_BIT_USER4 = GameView.KEYID_USER4, KEY_BIT_USER5 = GameView.KEYID_USER5;

    protected const int PreviousTown = GameView.VALUE_TOWN, NextTown = GameView.VALUE_TOWN | 1;

    private const int ArrowWidth = 13, ArrowHeight = 18, HeaderHeight = 125;

    /// <summary>Draws the window of the menu's type.</summary>
    /// <param name="flag"><see cref="WINDOW_FLAG_CLOSE"/> adds a button that closes the menu.</param>
    /// <param name="bgType">What lies behind a full screen: 0 is the curtain, 1 a pattern that moves.</param>
    public void DrawWindow(Graphics g, string title, int flag = 0, int bgType = 0)
    {
        bool slides = winType_ != AppData.WINDOW_NONE;
        int offset = y_ + (slides ? Graph.Easing(15, 0, 5, loopCounter_, 80) : 0), alpha = slides ? Graph.Easing(0, 255, 5, loopCounter_, 80) : 255;
        if (winType_ == AppData.WINDOW_FULL)
        {
            FitDesk();
            g.PushOrigin(0, 0, concat: false);
            if (bgType == 1) DrawBgPanel(g, 0);
            else if (bgType == 0) DrawCurtain(g);
            g.PopOrigin();
        }
        apdat_.DrawWindow(g, winType_, title, offset, alpha, flag, DeskReach);
    }

    /// <summary>A pattern that moves by a dot in every frame.</summary>
    public void DrawBgPanel(Graphics g, int type)
    {
        if (type != 0 || apdat_.resCom.GetImage(ResCom.Images.WindowPattern) is not { } image) return;
        int w = image.GetWidth(), h = image.GetHeight();
        for (int x = loopCounter_ % w - w; x < Math.Max(GetGameWidth(), 240); x += w)
            for (int y = loopCounter_ % h - h; y < Math.Max(GetGameHeight(), 480); y += h) g.DrawImage(image, x, y);
    }

    /// <summary>The present town's stocks, with arrows to the other towns.</summary>
    public void DrawTownStatusBar(Graphics g, bool arrows)
    {
        world_.GetSystem<StatusRenderSystem>().Draw(g, (winW_ - 128) / 2, 0);
        if (arrows && world_.GetSystem<TownSystem>().townsCount > 1)
            DrawArrowLR(g, 24, 180, 20, Graphics.ANCHOR_TOP, PreviousTown, NextTown);
    }

    /// <summary>The upper edge of buttons that stand right above a window.</summary>
    protected int KeysAbove => Math.Max((GetGameHeight() - AreaSize) / 2 - 26, 6);

    /// <summary>The upper edge of buttons that stand below a window. On a low screen they stand lower, to leave room for the window.</summary>
    protected int KeysBelow => GetGameHeight() - (GetGameHeight() < LowView ? 36 : 40);

    public int GetMaxListHeight() => GetGameHeight() - HeaderHeight;

    // Arrows

    /// <summary>An arrow with its middle at x and y.</summary>
    /// <param name="layer">0 points left, 1 right.</param>
    public void DrawArrow(Graphics g, int x, int y, int layer, bool touch, int key, TouchOption? option = null)
    {
        (x, y) = (x - ArrowWidth / 2, y - ArrowHeight / 2);
        apdat_.resCom.DrawSebEx(g, x, y, ResCom.PageArrows, loopCounter_, layer: layer);
        if (touch) GameView.AddTouch(g, GameView.ID_KEYPRESS, x, y, ArrowWidth, ArrowHeight, key, option ?? TouchOption.Create());
    }

    /// <summary>Draws an arrow on each side of the window's middle.</summary>
    /// <param name="touchAnchor">Where a touch presses the arrows' keys: ANCHOR_TOP on the window's head, ANCHOR_MIDDLE near its left and right edge.</param>
    /// <param name="reach">With ANCHOR_MIDDLE: how many dots further in than the 24 dots at the edge a touch still counts.</param>
    public void DrawArrowLR(Graphics g, int y, int w, int h, int touchAnchor, int leftKey, int rightKey, int touchFlag = 0, int offsetX = 0, bool touch = true,
        int reach = 120)
    {
        int centre = AppData.WINDOW_SIZES[winType_][0] / 2;
        DrawArrow(g, offsetX + centre - w / 2, y, 0, touch: false, KEY_BIT_RIGHT);
        DrawArrow(g, offsetX + centre + w / 2, y, 1, touch: false, KEY_BIT_RIGHT);
        if (!touch) return;
        if ((touchAnchor & Graphics.ANCHOR_TOP) != 0)
        {
            // A touch anywhere on the left or right half of the window's head counts for the arrow there. The focus frame only surrounds the arrow itself.
            int left = offsetX + centre - w / 2 - ArrowWidth / 2, right = left + w, top = y - ArrowHeight / 2, below = 47 - top - ArrowHeight;
            GameView.AddTouch(g, GameView.ID_KEYPRESS, left, top, ArrowWidth, ArrowHeight, leftKey,
                TouchOption.Create(touchFlag).Margin(left - offsetX, 120 - left - ArrowWidth, top + 120, below));
            GameView.AddTouch(g, GameView.ID_KEYPRESS, right, top, ArrowWidth, ArrowHeight, rightKey,
                TouchOption.Create(touchFlag).Margin(right - 120 - 2 * offsetX, offsetX + 240 - right - ArrowWidth, top + 120, below));
        }
        else if ((touchAnchor & Graphics.ANCHOR_MIDDLE) != 0)
        {
            // Here, too, the focus frame only surrounds the arrow itself.
            int left = offsetX + centre - w / 2 - ArrowWidth / 2, right = left + w, top = y - ArrowHeight / 2, room = (h - ArrowHeight) / 2 + 5;
            GameView.AddTouch(g, GameView.ID_KEYPRESS, left, top, ArrowWidth, ArrowHeight, leftKey,
                TouchOption.Create(touchFlag).Margin(left - offsetX + 120, reach + 24 - left - ArrowWidth, room, room));
            GameView.AddTouch(g, GameView.ID_KEYPRESS, right, top, ArrowWidth, ArrowHeight, rightKey,
                TouchOption.Create(touchFlag).Margin(right - offsetX - winW_ + 24 + reach, winW_ + 120 - right - ArrowWidth, room, room));
        }
    }

    // Lists

    public void DrawScrollList(Graphics g, int x, int y) => DrawScrollList(g, x, y, scrollList_!, ScrollListElementRender!);

    /// <summary>A list with its bar, those of its elements that are seen, and their touch areas.</summary>
    public static void DrawScrollList(Graphics g, int x, int y, ScrollList scrollList, ScrollListElementRenderMethod renderMethod)
    {
        int columns = scrollList.GetWidth(), rows = scrollList.GetHeight(), stepX = scrollList.GetElementWidth(), stepY = scrollList.GetElementHeight();
        int width = scrollList.GetMargin()[1] + scrollList.GetAreaWidth(), height = scrollList.GetAreaHeight(), flag = scrollList.GetTouchOptionFlag();
        bool horizontal = scrollList.Orientation == ScrollList.OrientationHorizontal;
        x -= scrollList.Spread / 2;
        if (horizontal) scrollList.DrawScrollBar(g, x, y + height + scrollList.scrollBarOffset, alwaysShow: false);
        else scrollList.DrawScrollBar(g, x + width + scrollList.scrollBarOffset, y, alwaysShow: false);
        scrollList.AddAreaTouch(g, x, y, width);
        scrollList.ClipRect(g, x, y, width);
        for (int i = 0; i < scrollList.elementsNum; i++)
        {
            int ex = x + (horizontal ? scrollList.GetScroll() + i / rows * stepX : i % columns * stepX);
            int ey = y + (horizontal ? i % rows * stepY : scrollList.GetScroll() + i / columns * stepY);
            if (horizontal ? ex > x + width || ex + scrollList.elementWidth < x : ey > y + height || ey + scrollList.elementHeight < y) continue;
            renderMethod(g, i, ex, ey);
            if (!scrollList.addTouchEnabled) scrollList.addTouchEnabled = true;
            else if (horizontal) scrollList.AddElementTouchHorizontal(g, ex, ey, scrollList.elementWidth, scrollList.elementHeight, x, width, i, flag: flag);
            else scrollList.AddElementTouch(g, ex, ey, scrollList.elementWidth, scrollList.elementHeight, y, height, i, flag: flag);
        }
        scrollList.PopClip(g);
    }

    protected TownSystem Towns => world_.GetSystem<TownSystem>();

    /// <summary>Shows a short text for a moment, over what was touched.</summary>
    protected void ShowToastAt(string text, int id, int value)
    {
        Toast.Clear();
        if (view_.GetComponent(id, value) is { } area) Toast.Add(text, Toast.COLOR_AQUA, area.x + area.width / 2, area.y + area.height / 2);
    }

    protected void DrawEventImage(Graphics g, int image, int x, int y, int u, int v, int w, int h)
    {
        if (apdat_.resEvent.GetImage(image) is { } picture) g.DrawImage(picture, x, y, u, v, w, h);
    }
}

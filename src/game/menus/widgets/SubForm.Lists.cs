using System.Diagnostics.CodeAnalysis;

namespace form;

public abstract partial class SubForm
{
    /// <summary>Whether keys have moved the list's cursor. Shops then explain the chosen goods.</summary>
    protected bool hasLookedAround_;
    private int? listKeys_;

    /// <summary>Makes the menu's list. What it chooses is <see cref="select_"/>.</summary>
    /// <param name="draw">Draws an element at the x and y that it gets.</param>
    /// <param name="area">The height in which the list shows.</param>
    /// <param name="lines">How many lines are in sight at once. By default that's all that fit into the height, with one that is cut off.</param>
    [MemberNotNull(nameof(scrollList_))]
    protected ScrollList ShowList(ScrollListElementRenderMethod draw, int count, int width, int height, int area, int lines = 0, int columns = 1,
        int lineSpace = 0, int columnSpace = 0)
    {
        ScrollListElementRender = draw;
        if (lines == 0) lines = area / height + 1;
        ScrollList? shown = scrollList_;
        scrollList_ = new ScrollList(columns, lines, count, count, height, lineSpace, ScrollList.DEFAULT_VALUE_TYPE, columnSpace, drawsScrollBar: true)
            .SetElementSize(width, height).SetListAreaHeightMax(area);
        if (shown != null) scrollList_.GoOnFrom(shown);
        return scrollList_;
    }

    /// <summary>Once in an update, however often the menu asks.</summary>
    private int MoveList() => listKeys_ ??= scrollList_?.Update(true) ?? 0;

    /// <summary>Scrolls the list. Keys and gamepad move its cursor, and the menu's choice with it. Returns the keys that moved it.</summary>
    protected int UpdateList(ref int choice)
    {
        if (scrollList_ == null) return 0;
        // Where nothing is chosen yet, whoever has no mouse begins at the top.
        if (choice < 0 && scrollList_.elementsNum > 0 && GameView.IsPlayedWithKeys) choice = scrollList_.ChooseFirst();
        // The list is shorter after its last line was bought: then the line above is chosen.
        if (choice >= scrollList_.elementsNum) choice = Math.Max(scrollList_.elementsNum - 1, 0);
        int keys = MoveList();
        if (keys != 0) choice = scrollList_.GetCursorIndex();
        hasLookedAround_ |= keys != 0;
        return keys;
    }

    protected void DrawNewMark(Graphics g, int x, int y) => apdat_.resCom.DrawSebEx(g, x, y, ResCom.NewBadge, frame: -1);

    /// <summary>The first tap on an entry of a list only marks it.</summary>
    protected static bool IsMarkedEntry(int index) => GameView.CheckMarker(GameView.ID_LIST, GameView.VALUE_SELECT2 | index);

    /// <summary>
    /// A list of people who live or wait in a building, and of its free places. Choosing a line only opens another menu, so the first touch already
    /// does it.
    /// </summary>
    protected static ScrollList CreatePlaceList(int count) =>
        new ScrollList(1, 4, count, count, HUMAN_LIST_BOX_CHIP_H, 0, GameView.VALUE_SELECT, 0, drawsScrollBar: true)
        .SetElementSize(HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H)
            .SetScrollBarOffset(6);

    /// <summary>Draws somebody with their job and level, or a free place if there's nobody.</summary>
    protected void DrawWaiting(Graphics g, int x, int y, Entity? human)
    {
        Lib.FillBox3(g, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, frameOuter_, frameInner_, frameFill_);
        Lib.FillBox2(g, x + 2, y + 2, 28, 38, human == null ? emptyBorder_ : portraitBorder_, human == null ? emptyFill_ : portraitFill_);
        if (human == null)
        {
            g.DrawString2(LT("空き"), x + 34, y + 6, TopLeft, AppData.ColorBlack);
            return;
        }
        DrawHuman(g, human, x + 16, y + 37, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        g.DrawString2(human.human.name, x + 34, y + 6, TopLeft, AppData.ColorBlack);
        g.DrawString2(human.human.jobName, x + 34, y + 24, TopLeft, AppData.ColorBlack);
        g.DrawString2(LT("Lv平均"), x + 184, y + 6, TopRight, AppData.ColorBlack);
        g.DrawString2(Param.AverageHumanParamLevels(human).ToString(), x + 203, y + 6, TopRight, AppData.ColorBlack);
    }

    /// <summary>Goes around the pages by the right and left keys.</summary>
    protected bool TurnPage(int pages)
    {
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? -1 : 0;
        if (step == 0 || pages < 2) return false;
        page_ = (page_ + step + pages) % pages;
        return true;
    }

    /// <summary>The town of the page on a strip over a landscape, with the king and the arrows.</summary>
    /// <inheritdoc cref="DrawArrowLR"/>
    protected void DrawTownChoice(Graphics g, string question, int stripHeight, int nameY, int kingY, int pageY, int reach = 120)
    {
        Entity[] towns = RealmTowns;
        g.PushFont(10);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(question, 118, 57, Lib.BLACK, Centre);
        g.PopFont();
        DrawStrip(g, 22, 67, 192, stripHeight);
        g.DrawString2(LT(towns[page_].town.name), 118, nameY, Centre, Lib.WHITE);
        DrawHuman(g, RealmSystem.GetKing(world_), 50, kingY, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        if (towns.Length < 2) return;
        g.DrawString2(page_ + 1 + "/" + towns.Length, 206, pageY, RightMiddle, Lib.WHITE);
        DrawArrowLR(g, pageY - 1, 200, stripHeight + 20, Graphics.ANCHOR_MIDDLE, KEY_BIT_LEFT, KEY_BIT_RIGHT, reach: reach);
    }
}

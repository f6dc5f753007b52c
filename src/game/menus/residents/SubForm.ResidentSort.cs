/*
 * Runs two menus: one with a row for each sort level, and one, pushed from it, that picks a
 * condition for a row. Conditions are edited in conditions_ and copied into the settings only on
 * leaving, whereas directions are changed directly in the settings array. The second menu answers
 * with a condition's id, or −1 if the player goes back. Both use select_, the first as the row,
 * the second as the condition under the cursor.
 */
namespace form;

// How the list of residents is ordered: three conditions, the first counts most, each rising or falling. The player keeps them for all games.
public sealed partial class SubForm
{
    /// <summary>
    /// The level is added to the first condition index and the first order index of the settings,
    /// so each needs this many slots in a row.
    /// </summary>
    public const int SortLevels = 3;

    /// <summary>The touch values of the three directions.</summary>
    public static readonly int[] RESIDENT_LIST_SORT_ORDER_VALUES =
        [GameView.VALUE_RESIDENT_LIST_SORT_ORDER_1, GameView.VALUE_RESIDENT_LIST_SORT_ORDER_2, GameView.VALUE_RESIDENT_LIST_SORT_ORDER_3];
    /// <summary>
    /// The position is the stored direction: 0 falling, 1 rising. So ^= 1 turns it round, and
    /// clearing the slots makes all levels falling.
    /// </summary>
    public static readonly string[] SortOrderNames = ["降順", "昇順"];

    private static readonly MenuMode residentSortConfig_ = new(TYPE_RESIDENT_LIST_SORT_CONFIG)
    {
        SoftLeft = AppData.SOFT_RESET,
        Offset = 13,
        Window = AppData.WINDOW_BASE,
        Init = form => form.InitResidentListSortConfig(),
        Update = form => form.UpdateResidentListSortConfig(),
        Draw = (form, g) => form.DrawResidentListSortConfig(g),
        Touch = (form, e) => form.OnTouchSortConfig(e),
    };

    /// <summary>
    /// A touch on a row of the list is answered with whether that condition may be chosen, any
    /// other touch with true.
    /// </summary>
    private static readonly MenuMode residentSortCondition_ = new(TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT)
    {
        Offset = 13,
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitResidentListSortConditionSelect(),
        Update = form => form.UpdateResidentListSortConditionSelect(),
        Draw = (form, g) => form.DrawResidentListSortConditionSelect(g),
        Touch = (form, e) => e.component!.id != GameView.ID_LIST || form.CanSelectResidentListSortCondition(e.component.value & Number),
    };

    private static readonly int paper_ = Graphics.GetColorOfRGB(229, 220, 196), chosenMark_ = Graphics.GetColorOfRGB(140, 250, 123);

    /// <summary>
    /// The working copy, indexed by level.
    /// </summary>
    private ResidentSortCondition[] conditions_ = [];
    /// <summary>
    /// Stays the same while select_ moves with the cursor, so that the condition the row already
    /// has remains allowed.
    /// </summary>
    private int presentConditionId_;

    public static SubForm CreateResidentListSortConfig() => new(TYPE_RESIDENT_LIST_SORT_CONFIG);

    /// <summary>
    /// An id is also the position in ResidentSortCondition.All, so it can serve as the cursor.
    /// </summary>
    public static SubForm CreateResidentListSortConditionSelect(int currentConditionId, List<int> selectedConditionIds) =>
        new(TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT) { select_ = currentConditionId, presentConditionId_ = currentConditionId, intList_ = selectedConditionIds };

    private void InitResidentListSortConfig()
    {
        // A stored id outside the known range becomes None, so no level is ever without a
        // condition.
        conditions_ = new ResidentSortCondition[SortLevels];
        for (int i = 0; i < SortLevels; i++)
            conditions_[i] = ResidentSortCondition.Get(apdat_.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 + i]) ?? ResidentSortCondition.None;
    }

    private void UpdateResidentListSortConfig()
    {
        // Starts again at 0 on reaching int.MaxValue, so it never turns negative and the
        // remainders used in drawing stay valid.
        frame_ = (frame_ + 1) % int.MaxValue;
        // The settings array itself, not a copy: what is written here counts at once, but is saved
        // only by SaveSettings.
        int[] saved = apdat_.sysSave.ints!;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The answer arrives later, so the row is held here and not read from select_ then.
            int row = select_;
            apdat_.Push(CreateResidentListSortConditionSelect(conditions_[row].Id, [.. Array.ConvertAll(conditions_, condition => condition.Id)]), result =>
            {
                // Going back yields −1, for which Get gives null, and the row keeps its condition.
                if (ResidentSortCondition.Get(result) is { } chosen) conditions_[row] = chosen;
            });
        }
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % SortLevels;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + SortLevels - 1) % SortLevels;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) || canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 + select_] ^= 1;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            // Confirming and going back both end here, so there is no way to leave without saving.
            for (int i = 0; i < SortLevels; i++) saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 + i] = conditions_[i].Id;
            apdat_.SaveSettings();
            Pop(0);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RESET))
        {
            // Conditions are reset in the working copy, directions in the settings. The menu stays
            // open, and both are saved on leaving.
            Array.Fill(conditions_, ResidentSortCondition.None);
            Array.Clear(saved, AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1, SortLevels);
        }
    }

    /// <summary>Touching a direction also moves the cursor to its row.</summary>
    private bool OnTouchSortConfig(TouchEvent e)
    {
        // The mask takes off the direction in the low part, leaving the value that stands for the
        // row. Touches of another kind give −1 and leave the cursor alone.
        int level = Array.IndexOf(RESIDENT_LIST_SORT_ORDER_VALUES, e.component!.value & Kind);
        if (level != -1) select_ = level;
        return true;
    }

    private void DrawResidentListSortConfig(Graphics g)
    {
        int left = (winW_ - 228) / 2;
        DrawWindow(g, LT("ソート設定"), WINDOW_FLAG_CLOSE);
        Lib.FillBox2(g, left, 29, 228, 102, Lib.WHITE, paper_);
        for (int i = 0; i < SortLevels; i++) DrawSortLevel(g, i, left, 32 * i);
        Lib.FillBox2(g, left, 132, 228, 56, Lib.WHITE, paper_);
        TextLayout.Draw(g, LT("並び順を設定できます。<br>上の条件から優先されます。"), left + 22, 132, 184, 56, Lib.BLACK, 6, Centre);
        apdat_.DrawChara(g, left + 13, 185, ResCom2.GuideIdleRight, frame_, ResCom2.Images.GuideAssistant);
        DrawKeyButton(g, LT("決定"), (winW_ - 98) / 2, 189, Canvas.KEY_USER1);
    }

    private void DrawSortLevel(Graphics g, int level, int left, int top)
    {
        // Latin text moves the condition and the start of the directions 20 to the left, which
        // gives the direction names more room.
        int shift = Latin() ? 20 : 0, from = left + 119 - shift, to = left + 205, order = apdat_.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 + level];
        // Begins 120 left of the window's origin and ends at left + 97, just short of the
        // directions, so everything left of them selects the row.
        GameView.AddTouch(g, GameView.ID_DLGSEL, -120, top + 41, left + 97 + 120, 32, GameView.VALUE_SELECT | level);
        g.DrawString2(LT("条件<0>", level + 1), left + 7, top + 34, TopLeft, Lib.BLACK);
        // The marks are painted before the words, which would be covered otherwise.
        if (level == select_) g.FillRect(left + (Latin() ? 18 : 39), top + 47, Latin() ? 64 : 62, 14, chosenMark_);
        g.DrawString2(LT(conditions_[level].Name), left + 70 - shift, top + 54, Centre, Lib.BLACK);
        for (int i = 0; i < SortOrderNames.Length; i++)
        {
            int[] span = apdat_.GetEvenlyDivisionArea(from, to, 2, i, SortOrderNames.Length);
            int start = span[0], end = span[1], centre = (start + end) / 2, width = Latin() ? 54 : 42;
            if (i == order) g.FillRect(centre - width / 2, top + 47, width, 14, chosenMark_);
            g.DrawString2(LT(SortOrderNames[i]), centre, top + 54, Centre, Lib.BLACK);
            // Row and direction are packed into one value; OnTouchSortConfig gets the row back
            // from it.
            GameView.AddTouch(g, GameView.ID_KEYDOWN, start, top + 41, end - start, 32, RESIDENT_LIST_SORT_ORDER_VALUES[level] | i);
        }
        // Grows by 1 every 10 frames from 0 to 3, then starts again: frame 25 gives 2. The two
        // arrows move apart by that much.
        int step = frame_ % 40 / 10;
        apdat_.resCom.DrawSebEx(g, from - 3 - step, top + 48, ResCom.SettingsArrows, -1, layer: 0);
        apdat_.resCom.DrawSebEx(g, left + 208 + step, top + 48, ResCom.SettingsArrows, -1, layer: 1);
    }

    // Choosing one of the conditions

    /// <summary>Only "none" can be on several levels.</summary>
    public bool CanSelectResidentListSortCondition(int conditionId) => type_ == TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT
        && (conditionId == presentConditionId_ || conditionId == ResidentSortCondition.None.Id || !intList_.Contains(conditionId));

    private void InitResidentListSortConditionSelect()
    {
        // As many rows of 24 as fit, but at least one: a height of 100 gives 4.
        int height = GetMaxListHeight(), count = ResidentSortCondition.All.Length;
        scrollList_ = new ScrollList(2, Math.Max(height / 24, 1), count, count, 24, 4, GameView.VALUE_SELECT, 4, true).SetScrollBarOffset(5)
            .SetElementSize(94, 24).SetListAreaHeightMax(height);
        scrollList_.SetCursorIndex(select_);
        // Set here because DrawScrollList is given only a position; the boxes are drawn by this
        // method.
        ScrollListElementRender = DrawResidentSortConditionSelectListBox;
    }

    private void UpdateResidentListSortConditionSelect()
    {
        // The cursor is taken over only when the list reports a change.
        if (scrollList_!.Update(true) != 0) select_ = scrollList_.GetCursorIndex();
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // A condition used by another level is ignored, and the menu stays open.
            if (CanSelectResidentListSortCondition(select_)) Pop(select_);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop(-1);
    }

    private void DrawResidentListSortConditionSelect(Graphics g)
    {
        DrawWindow(g, LT("ソート条件"));
        DrawScrollList(g, 24, 78);
    }

    private void DrawResidentSortConditionSelectListBox(Graphics g, int index, int x, int y)
    {
        // The row's index is taken as the condition's id, which holds because All is ordered by
        // id.
        bool canBeChosen = CanSelectResidentListSortCondition(index);
        // Must be matched by the pop at the end, under the same test, or the fading would reach
        // what is drawn next.
        if (!canBeChosen) PushFade(g, 128);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.MenuButton);
        if (canBeChosen && index == select_)
        {
            // The same button is added on top of itself, which brightens the one under the cursor.
            g.PushRenderMode(Graphics.OP_ADD, 128, 255);
            apdat_.resCom.DrawSeb(g, x, y, ResCom.MenuButton);
            g.PopRenderMode();
        }
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT(ResidentSortCondition.All[index].Name), x + 47, y + 12, Lib.BLACK, Centre);
        if (!canBeChosen) g.PopRenderMode();
    }
}

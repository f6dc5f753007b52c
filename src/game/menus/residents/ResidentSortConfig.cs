/*
 * Edits the three sort conditions and their directions, and stores them in the settings. The
 * conditions live in conditions_ from OnInit until the player leaves, while the directions are
 * changed in sysSave.ints at once. Confirming and going back do the same in OnUpdate: they copy
 * the conditions into the settings, save and close. DrawLevel draws each row and registers its
 * touch areas, whose values OnTouch uses to move the cursor.
 */
namespace form;

/// <summary>
/// How the list of residents is ordered: three conditions, the first counts most, each rising or falling. They are kept with the
/// settings, for all saved games.
/// </summary>
[Menu(SubForm.TYPE_RESIDENT_LIST_SORT_CONFIG, SoftLeft = AppData.SOFT_RESET, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class ResidentSortConfig : SubForm
{
    /// <summary>For each of the three conditions, the touch value of its button "falling". That of its button "rising" is higher by 1.</summary>
    public static readonly int[] RESIDENT_LIST_SORT_ORDER_VALUES =
        [GameView.VALUE_RESIDENT_LIST_SORT_ORDER_1, GameView.VALUE_RESIDENT_LIST_SORT_ORDER_2, GameView.VALUE_RESIDENT_LIST_SORT_ORDER_3];
    /// <summary>
    /// The index is the stored direction: 0 is falling, 1 is rising.
    /// </summary>
    public static readonly string[] SortOrderNames = ["降順", "昇順"];

    private static readonly int paper_ = Graphics.GetColorOfRGB(229, 220, 196), chosenMark_ = Graphics.GetColorOfRGB(140, 250, 123);

    private ResidentSortCondition[] conditions_ = [];

    protected override void OnInit()
    {
        conditions_ = new ResidentSortCondition[SortLevels];
        // The three ids lie one after the other in the settings; an id that belongs to no
        // condition becomes None.
        for (int i = 0; i < SortLevels; i++)
            conditions_[i] = ResidentSortCondition.Get(apdat_.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 + i]) ?? ResidentSortCondition.None;
    }

    protected override void OnUpdate()
    {
        frame_ = (frame_ + 1) % int.MaxValue;
        int[] saved = apdat_.sysSave.ints!;
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The row is kept apart for the callback, which runs with the other menu's result and
            // must write to the row that was opened, wherever select_ is by then. A result without
            // a condition leaves the row as it was.
            int row = select_;
            apdat_.Push(CreateResidentListSortConditionSelect(conditions_[row].Id, [.. Array.ConvertAll(conditions_, condition => condition.Id)]), result =>
            {
                if (ResidentSortCondition.Get(result) is { } chosen) conditions_[row] = chosen;
            });
        }
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_DOWN)) select_ = (select_ + 1) % SortLevels;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_UP)) select_ = (select_ + SortLevels - 1) % SortLevels;
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) || canvas_.CheckKeyRepeat(Canvas.KEY_LEFT))
            saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 + select_] ^= 1;
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || apdat_.IsPushSoftLabel(AppData.SOFT_MODORU))
        {
            for (int i = 0; i < SortLevels; i++) saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 + i] = conditions_[i].Id;
            apdat_.SaveSettings();
            Pop(0);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_RESET))
        {
            // The conditions are reset only in conditions_ and reach the settings on leaving. The
            // directions are cleared in the settings themselves, and since falling is 0, all three
            // become falling.
            Array.Fill(conditions_, ResidentSortCondition.None);
            Array.Clear(saved, AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1, SortLevels);
        }
    }

    /// <summary>Touching "rising" or "falling" also moves the cursor to the row of that condition.</summary>
    protected override bool OnTouch(TouchEvent e)
    {
        // The mask takes off the part that tells rising from falling, so both buttons of a row
        // give the same level. Other touches give -1 and leave the cursor where it is.
        int level = Array.IndexOf(RESIDENT_LIST_SORT_ORDER_VALUES, e.component!.value & Kind);
        if (level != -1) select_ = level;
        return true;
    }

    protected override void OnDraw(Graphics g)
    {
        int left = (winW_ - 228) / 2;
        DrawWindow(g, LT("ソート設定"), WINDOW_FLAG_CLOSE);
        Lib.FillBox2(g, left, 29, 228, 102, Lib.WHITE, paper_);
        for (int i = 0; i < SortLevels; i++) DrawLevel(g, i, left, 32 * i);
        Lib.FillBox2(g, left, 132, 228, 56, Lib.WHITE, paper_);
        TextLayout.Draw(g, LT("並び順を設定できます。<br>上の条件から優先されます。"), left + 22, 132, 184, 56, Lib.BLACK, 6, anchor: Centre);
        apdat_.DrawChara(g, left + 13, 185, ResCom2.GuideIdleRight, frame_, ResCom2.Images.GuideAssistant);
        DrawKeyButton(g, LT("決定"), (winW_ - 98) / 2, 189, Canvas.KEY_USER1);
    }

    private void DrawLevel(Graphics g, int level, int left, int top)
    {
        // The two direction buttons share the space between from and to. The condition's touch
        // area ends at left + 97, which is before from even when Latin letters shift it to left +
        // 119 - 20 = left + 99.
        int shift = Latin() ? 20 : 0, from = left + 119 - shift, to = left + 205,
            order = apdat_.sysSave.ints![AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 + level];
        g.DrawString2(LT("条件<0>", level + 1), left + 7, top + 34, TopLeft, Lib.BLACK);
        DrawLabel(g, left + (Latin() ? 12 : 39), Latin() ? 76 : 62, top, isChosen: level == select_, from: -120, to: left + 97,
            GameView.ID_DLGSEL, value: GameView.VALUE_SELECT | level);
        g.DrawString2(LT(conditions_[level].Name), left + 70 - shift, top + 54, Centre, Lib.BLACK);
        for (int i = 0; i < SortOrderNames.Length; i++)
        {
            int[] span = apdat_.GetEvenlyDivisionArea(from, to, 2, i, SortOrderNames.Length);
            int start = span[0], end = span[1], centre = (start + end) / 2, width = Latin() ? 54 : 42;
            DrawLabel(g, centre - width / 2, width, top, i == order, start, end, GameView.ID_KEYDOWN,
                value: RESIDENT_LIST_SORT_ORDER_VALUES[level] | i);
            g.DrawString2(LT(SortOrderNames[i]), centre, top + 54, Centre, Lib.BLACK);
        }
        // Runs through 0, 1, 2, 3 within 40 frames and moves both arrows outwards by as many
        // pixels: frame 65 gives 65 % 40 / 10 = 2.
        int step = frame_ % 40 / 10;
        apdat_.resCom.DrawSebEx(g, from - 3 - step, top + 48, ResCom.SettingsArrows, frame: -1, layer: 0);
        apdat_.resCom.DrawSebEx(g, left + 208 + step, top + 48, ResCom.SettingsArrows, frame: -1, layer: 1);
    }

    /// <summary>
    /// The background of a label, and the area where it can be touched, which reaches from "from" to "to". The focus frame lies around the label
    /// alone.
    /// </summary>
    private static void DrawLabel(Graphics g, int x, int width, int top, bool isChosen, int from, int to, int id, int value)
    {
        if (isChosen) g.FillRect(x, top + 47, width, 14, chosenMark_);
        // The side margins are measured from the label's edges, so the area begins at x - (x -
        // from) = from and ends at x + width + (to - x - width) = to.
        GameView.AddTouch(g, id, x, top + 47, width, 14, value, TouchOption.Create().Margin(x - from, to - x - width, 6, 12));
    }
}

/*
 * Lets the player pick one sort condition from a list and returns its id to the menu that opened
 * it, or -1 on going back. CanSelectResidentListSortCondition is the one rule for keys, touches
 * and drawing, so all three agree on which rows are refused. A row's index is taken as the
 * condition's id, so ResidentSortCondition.All must be ordered by id from 0.
 */
namespace form;

/// <summary>One of the conditions by which the list of residents is ordered.</summary>
[Menu(SubForm.TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT, Offset = 13, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed class ResidentSortChoice(int currentConditionId, List<int> takenIds) : SubForm
{
    /// <summary>
    /// Holds the ids of all three conditions, the present one too, which is why the check has to
    /// let presentConditionId_ through by itself.
    /// </summary>
    private readonly List<int> takenIds_ = takenIds;
    private readonly int presentConditionId_ = currentConditionId;

    /// <summary>Of the three conditions several can be "none", but no other can be chosen twice.</summary>
    public bool CanSelectResidentListSortCondition(int conditionId) =>
        conditionId == presentConditionId_ || conditionId == ResidentSortCondition.None.Id || !takenIds_.Contains(conditionId);

    protected override void OnInit()
    {
        int height = GetMaxListHeight(), count = ResidentSortCondition.All.Length;
        // At least one line is kept even if the height is below 24; a height of 130 gives 130 / 24
        // = 5 lines.
        ShowList(DrawResidentSortConditionSelectListBox, count, width: 94, height: 24, area: height, lines: Math.Max(height / 24, 1), columns: 2, lineSpace: 4,
            columnSpace: 4).SetScrollBarOffset(5);
        scrollList_.SetCursorIndex(select_);
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (CanSelectResidentListSortCondition(select_)) Pop(select_);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop(-1);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("ソート条件"));
        DrawScrollList(g, 24, 78);
    }

    protected override bool OnTouch(TouchEvent e) => e.component!.id != GameView.ID_LIST || CanSelectResidentListSortCondition(e.component.value & Number);

    private void DrawResidentSortConditionSelectListBox(Graphics g, int index, int x, int y)
    {
        bool canBeChosen = CanSelectResidentListSortCondition(index);
        // The fade pushed here for a refused row is popped under the same condition at the end.
        if (!canBeChosen) PushFade(g, 128);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.MenuButton);
        if (canBeChosen && index == select_)
        {
            g.PushRenderMode(Graphics.OP_ADD, 128, 255);
            apdat_.resCom.DrawSeb(g, x, y, ResCom.MenuButton);
            g.PopRenderMode();
        }
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT(ResidentSortCondition.All[index].Name), x + 47, y + 12, Lib.BLACK, Centre);
        if (!canBeChosen) g.PopRenderMode();
    }
}

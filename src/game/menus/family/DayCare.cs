/*
 * Shows the children in day care, either to look after them or, for a town, to pick a grown one.
 * OnInit filters and sorts them by purpose, and the scroll list has a place for each index up to
 * the capacity, filled or not. Choosing a child acts on its state: one that is growing can be
 * hurried, a grown one goes on to the scene of its coming of age, and a waiting one can be
 * assigned to the town.
 */
using game.ui;
using model.resident;

namespace form;

/// <summary>The children of the realm while they grow, and the grown ones until a town calls them.</summary>
[Menu(SubForm.TYPE_DAY_CARE_CENTER, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class DayCare(int purpose = 0, Entity? town = null) : SubForm
{
    /// <summary>
    /// Only handed on to the resident's profile when a child is to be assigned.
    /// </summary>
    private readonly Entity? town_ = town;
    private List<Child> children_ = [];
    /// <summary>One of DAY_CARE_CENTER_MODE_….</summary>
    private readonly int purpose_ = purpose;

    protected override void OnInit()
    {
        // The normal purpose keeps every child in day care, the other only adults. Within an age
        // group the child with the least time left comes first, and a higher job rank settles a
        // tie. Take runs after the sorting, so what exceeds the capacity is the end of this order.
        children_ =
        [
            .. world_.GetSystem<FamilySystem>().EnumerateAllChildren()
                .Where(child => child.IsInDayCareCenter && (purpose_ == DAY_CARE_CENTER_MODE_NORMAL || child.AgeGroup == Child.AGE_GROUP_ADULT))
                .OrderBy(child => child.AgeGroup).ThenBy(child => child.RemainingGrowthTimeMillis).ThenByDescending(child => child.JobRank)
                .Take(DAY_CARE_CENTER_CAPACITY),
        ];
        // The rows count places, not children, so select_ and the drawn index can lie beyond the
        // end of children_. OnUpdate and the drawing of the boxes both check for that.
        scrollList_ = CreatePlaceList(DAY_CARE_CENTER_CAPACITY);
        ScrollListElementRender = DrawDayCareCenterListBox;
    }

    protected override void OnUpdate()
    {
        // Comes before the key is read, so that ChooseChild works with the states as this update
        // leaves them.
        world_.GetSystem<FamilySystem>().Update(0);
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (select_ < children_.Count) ChooseChild(children_[select_]);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void ChooseChild(Child child)
    {
        // Here only a waiting child reacts. The branch ends for other states without a message,
        // and the cases below belong to the normal purpose.
        if (purpose_ == DAY_CARE_CENTER_MODE_SELECT_CHILD_ASSIGN_TO_TOWN)
        {
            if (child.State == Child.STATE_WAITING)
                apdat_.Push(CreateResidentProfile(child.Entity, RESIDENT_CTRL_DECIDE_ASSIGN_CHILD_TO_TOWN, town: town_, child: child));
        }
        else if (child.State == Child.STATE_GROWN) apdat_.Push(CreateChildGrown(child));
        else if (child.State == Child.STATE_WAITING) Toast.Add(LT("The sign over a hall finds a home."), AppData.ColorWhite);
        else if (child.State == Child.STATE_GROWING)
            apdat_.Push(MakeTimeShorteningDialog(LT("<0>を<br>すぐに完了します", LT("大人までの成長")), FamilySystem.CalcCostToGrownImmediately(child),
                () => child.RemainingGrowthTimeSeconds,
                () =>
                {
                    // A finish time of 1 lies far in the past, so no growth time is left. The save
                    // follows the change so as to include it.
                    child.GrowthFinishTimeMillis = 1;
                    apdat_.Save();
                }));
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, children_.Count == 0 ? LT("保育所") : $"{LT("保育所")} ({children_.Count})", WINDOW_FLAG_CLOSE);
        DrawScrollList(g, 14, 30);
        DrawAssistCaption(g, LT("成長すると街に配属できます"), 8, 198);
    }

    private void DrawDayCareCenterListBox(Graphics g, int index, int x, int y)
    {
        Child? child = index < children_.Count ? children_[index] : null;
        // An empty place and a child that already lives as a resident share one kind of box, with
        // a null entity for the empty one. Past this block, child is never null.
        if (child == null || child.Entity is { isDestroyed: false })
        {
            DrawWaiting(g, x, y, child?.Entity);
            if (child != null && purpose_ == DAY_CARE_CENTER_MODE_SELECT_CHILD_ASSIGN_TO_TOWN) DrawRequestButton(g, LT("詳細"), x + 145, y + 20, 0);
            return;
        }
        Lib.FillBox3(g, x, y, HUMAN_LIST_BOX_CHIP_W, HUMAN_LIST_BOX_CHIP_H, frameOuter_, frameInner_, frameFill_);
        Lib.FillBox2(g, x + 2, y + 2, 28, 38, portraitBorder_, portraitFill_);
        g.DrawString2(child.Name, x + 34, y + 6, TopLeft, AppData.ColorBlack);
        apdat_.resCom.DrawSebEx(g, x + 16, y + 21, ResCom.Baby, loopCounter_, anchor: Centre);
        apdat_.resCom.DrawSeb(g, x + 19, y + 26, ResCom.GenderSign, child.Gender);
        // Only a growing child has a countdown. The rest that get here are told to be ready for
        // adult life.
        if (child.State == Child.STATE_GROWING)
        {
            g.DrawString2(LT("成長まで"), x + 142, y + 24, TopRight, AppData.ColorBlack);
            g.DrawString2(Lib.TimeToString(child.RemainingGrowthTimeSeconds), x + 203, y + 24, TopRight, AppData.ColorBlack);
        }
        else g.DrawString2(LT("大人になれます"), x + 203, y + 24, TopRight, AppData.ColorBlack);
    }
}

/*
 * Lists research on four tabs and moves the selected line one step on: choose a researcher, put in
 * resources, start, or shorten the wait. CreateResearchVector filters and sorts a tab, and
 * ScrollList shows the one at researchTab_. Each update first takes a researcher from a closed
 * menu, then rebuilds outdated lists, advances the research system, and only then reads the keys.
 * What a line does depends on its state, in GoOnWithResearch. select_ is an index into the current
 * tab, so it is reset when the tab changes.
 */
using game.ui;
using model.research;

namespace form;

// What there is to study, on four tabs. Each line offers its next step. select_ is the line.
public sealed partial class SubForm
{
    public const int RESEARCH_ORDER_MODE_NOMAL = 0;
    public const int RESEARCH_ORDER_MODE_SKIP = 1;
    public const int RESEARCH_CATEGORY_ALL = 0;
    public const int RESEARCH_CATEGORY_FACILITY = 1;
    public const int RESEARCH_CATEGORY_EQUIP = 2;
    public const int RESEARCH_CATEGORY_ITEM = 3;
    /// <summary>
    /// The number of tabs. The names, the category sets and researchTabs_ need one entry for each.
    /// </summary>
    public const int RESEARCH_CATEGORY_END = 4;

    private const int ResearchRowWidth = 210, ResearchRowHeight = 46, CostSlots = 2;

    public static readonly string[] RESEARCH_CATEGORY_NAMES = ["全て", "施設", "装備", "アイテム"];
    /// <summary>
    /// Indexed by tab, with values of data.category, which are one lower than the tab's own number:
    /// tab 1 shows category 0.
    /// </summary>
    public static readonly int[][] RESEARCH_CATEGORIES = [[0, 1, 2], [0], [1], [2]];

    /// <summary>By state: what can be done now comes first.</summary>
    private static readonly int[] researchOrder_ = [2, 4, 5, 3, 1];

    private static readonly MenuMode researchSelect_ = new(TYPE_RESEARCH_SELECT)
    {
        SoftLeft = AppData.SOFT_ORDER,
        Window = AppData.WINDOW_FULL,
        Init = form => form.InitResearchSelect(),
        Update = form => form.UpdateResearchSelect(),
        Draw = (form, g) => form.DrawResearchSelect(g),
    };

    private readonly List<Research>[] researchTabs_ = [[], [], [], []];

    private int researchTab_;
    /// <summary>Also those who are busy.</summary>
    private int researchersInAll_;
    private bool isLowestLevelFirst_;

    /// <param name="orderMode">With 1, running research comes first.</param>
    public static SubForm CreateResearchSelect(int orderMode) => new(TYPE_RESEARCH_SELECT) { mode_ = orderMode };

    private ResearchSystem Researches => world_.GetSystem<ResearchSystem>();

    private List<Research> ResearchTab => researchTabs_[researchTab_];

    /// <summary>
    /// Null when select_ is outside the tab, as with an empty one; the cast to uint makes a
    /// negative index fail the same test.
    /// </summary>
    private Research? ChosenResearch => (uint)select_ < (uint)ResearchTab.Count ? ResearchTab[select_] : null;

    private void InitResearchSelect()
    {
        isLowestLevelFirst_ = true;
        Researches.CheckAndFindResearches();
        CreateResearchScrollList();
    }

    public void CreateResearchScrollList()
    {
        researchersInAll_ = GetResearcherList(true).Count;
        FillResearchTabs(true);
        int height = GetMaxListHeight();
        // One row more than fits whole: a height of 200 gives 200 / 46 + 1 = 5. Both counts start
        // as the length of the current tab.
        scrollList_ = new ScrollList(1, height / ResearchRowHeight + 1, ResearchTab.Count, ResearchTab.Count, ResearchRowHeight, 2, GameView.VALUE_SELECT, 0, true)
            .SetElementSize(ResearchRowWidth, ResearchRowHeight).SetListAreaHeightMax(height);
        ScrollListElementRender = DrawResearchSelectListBox;
    }

    private void FillResearchTabs(bool levelAscendingOrder)
    {
        for (int tab = 0; tab < RESEARCH_CATEGORY_END; tab++) researchTabs_[tab] = CreateResearchVector(tab, levelAscendingOrder);
    }

    public List<Research> CreateResearchVector(int category, bool levelAscendingOrder)
    {
        if (category is < 0 or >= RESEARCH_CATEGORY_END) return [];
        ResearchSystem researches = Researches;
        // One number sorts by found, then state, then level. Found, order 4 and level 3 give 1000
        // + 400 - 3 = 1397, ahead of level 5 with 1395; with the highest level first the sign
        // turns. Levels must stay well below 100, or they would outweigh the state. Equal keys
        // keep the system's order.
        return
        [
            .. researches.researches
                .Where(r => r.checkResearchCount && (r.data.isFound || researches.IsFindTermTextReleased(r)) && RESEARCH_CATEGORIES[category].Contains(r.data.category))
                .OrderByDescending(r => (r.data.isFound ? 1000 : 0) + 100 * GetResearchOrder(r.state) + (levelAscendingOrder ? -r.data.level : r.data.level)),
        ];
    }

    /// <summary>
    /// The orders run from 1 to 5, so the extra 5 lifts running research to at least 6, above the
    /// other states.
    /// </summary>
    private int GetResearchOrder(Research.State state) =>
        researchOrder_[(int)state] + (mode_ == RESEARCH_ORDER_MODE_SKIP && state == Research.State.Running ? 5 : 0);

    /// <summary>
    /// Rebuilds just the current tab, in the chosen level order. The old line and scroll position
    /// may lie past the end of the new list, so both go back to the start.
    /// </summary>
    public void ResetResearchSelectScrollList()
    {
        researchTabs_[researchTab_] = CreateResearchVector(researchTab_, isLowestLevelFirst_);
        select_ = 0;
        scrollList_!.SetElementsNum(ResearchTab.Count);
        scrollList_.SetElementsMaxNum(ResearchTab.Count);
        scrollList_.ResetScroll();
    }

    private void UpdateResearchSelect()
    {
        // Comes before select_ can move or the tabs are rebuilt, so the researcher joins the line
        // they were asked for.
        if (TakeClosedMenu() is { type_: TYPE_RESEARCHER_SELECT, entity1_: { isDestroyed: false } researcher }) Researches.AttachResearcher(ChosenResearch, researcher);
        // CreateResearchVector takes only entries with this flag, so one without it shows that the
        // tab is out of date.
        if (ResearchTab.Exists(research => !research.checkResearchCount))
        {
            Researches.CheckAndFindResearches();
            CreateResearchScrollList();
        }
        // Time goes on while the menu is open.
        Researches.Update(0);
        SwitchTown(UpdateList(ref select_));
        // A key used by the line ends the update, so it can't also switch tabs or close the menu.
        // While the list is being dragged, the line gets no keys.
        if (ChosenResearch is { } research && !scrollList_!.IsTouchDragCamera && UpdateResearchRow(research)) return;
        // Going back is 3 steps forward, which keeps the remainder from turning negative: from tab
        // 0, (0 + 3) % 4 = 3.
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_USER6) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_USER5) ? RESEARCH_CATEGORY_END - 1 : 0;
        if (step != 0)
        {
            researchTab_ = (researchTab_ + step) % RESEARCH_CATEGORY_END;
            ResetResearchSelectScrollList();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ORDER)) FillResearchTabs(isLowestLevelFirst_ = !isLowestLevelFirst_);
    }

    // The steps of a line

    private bool UpdateResearchRow(Research research)
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) GoOnWithResearch(research);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) PutIntoResearch(research, 0);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) PutIntoResearch(research, 1);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4))
            apdat_.Push(MakeDialog(LT(Define.DLG_RESEARCH_CANCEL_TEXT), LT("いいえ\tはい"), method: result =>
            {
                // Cancelling waits for the answer; anything but Yes leaves the research as it is.
                if (result == Yes) Researches.CancelResearch(research);
            }));
        else return false;
        return true;
    }

    private void GoOnWithResearch(Research research)
    {
        // The tab may also hold research that isn't found yet but whose hint has been released;
        // such a line can't be moved on.
        if (!research.data.isFound || !research.checkResearchCount) return;
        switch (research.state)
        {
            case Research.State.None:
                Ask(CreateResearcherSelect());
                break;
            case Research.State.PreparingPoints:
                // Only a hint, and only in the research's own town: resources go in by the two
                // slot keys, not by this one.
                if (IsHere(research)) ShowToast(LT("資源を投入して下さい"), Toast.COLOR_AQUA);
                break;
            // The guard itself starts the research. If StartResearch returns false, matching goes
            // on to the plain Startable case, so this one has to stand first.
            case Research.State.Startable when Researches.StartResearch(research):
                apdat_.PlaySe(Sounds.SeSecchi);
                apdat_.ReserveAutoSave();
                break;
            case Research.State.Startable:
                ShowToast(LT("研究所が動作しません"), Toast.COLOR_RED);
                break;
            case Research.State.Running:
                Shorten("<0>を<br>すぐに完了します", ResearchSystem.CalcCostToCompleteImmediately(research), () => research.remainingTimeSeconds, Researches.CompleteResearch);
                break;
            case Research.State.Rebirth:
                Shorten("<0>を<br>すぐに復活します", ResearchSystem.CalcCostToRebirthImmediately(research), () => research.rebirthTimeSeconds, Researches.RebirthComplate);
                break;
        }

        // Running and Rebirth differ just in text, cost, clock and final call. The time is passed
        // as a function, so the dialog can read it anew as it runs down.
        void Shorten(string text, int cost, Func<long> remaining, Action<Research> complete) =>
            apdat_.Push(MakeTimeShorteningDialog(LT(text, research.data.name), cost, remaining, () =>
            {
                complete(research);
                apdat_.PlaySe(Sounds.SeKiran2);
            }));
    }

    /// <summary>Where the player has just tapped.</summary>
    private void ShowToast(string text, int color)
    {
        // Clearing first leaves only the newest message after repeated taps.
        Toast.Clear();
        Toast.Add(text, color, view_.lastTouchX, view_.lastTouchY);
    }

    /// <summary>
    /// With no current town the id on the right is null, which no town id equals.
    /// </summary>
    private bool IsHere(Research research) => research.townId == world_.GetSystem<TownSystem>().currentTown?.town.id;

    private void PutIntoResearch(Research research, int slot)
    {
        // 0 means that nothing could be put in; the message then shows the picture of what this
        // slot costs.
        if (AddResearchPoint(research, slot) != 0) apdat_.PlaySe(Sounds.SeKiran1);
        else ShowToast(LT("<0>が不足しています", $"<pic={Param.PicKeys[research.data.GetCostType(slot)]}>"), Toast.COLOR_AQUA);
    }

    /// <inheritdoc cref="ResearchSystem.AddPoints"/>
    public int AddResearchPoint(Research research, int index) => IsHere(research) ? ResearchSystem.AddPoints(research, index) : -1;
}

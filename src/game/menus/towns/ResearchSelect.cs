using game.ui;
using model.research;

namespace form;

/// <summary>What there is to study, on four tabs. Each line is one subject. select_ is the chosen line.</summary>
/// <param name="wanted">The study that brought the player here.</param>
[Menu(SubForm.TYPE_RESEARCH_SELECT, SoftLeft = AppData.SOFT_ORDER, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed partial class ResearchSelect(int ranking = 0, ResearchData? wanted = null) : SubForm
{
    public const int RESEARCH_CATEGORY_ALL = 0;
    public const int RESEARCH_CATEGORY_FACILITY = 1;
    public const int RESEARCH_CATEGORY_EQUIP = 2;
    public const int RESEARCH_CATEGORY_ITEM = 3;
    public const int RESEARCH_CATEGORY_END = 4;

    private const int RowWidth = 210, RowHeight = 46, CostSlots = 2;

    public static readonly string[] RESEARCH_CATEGORY_NAMES = ["全て", "施設", "装備", "アイテム"];
    public static readonly int[][] RESEARCH_CATEGORIES = [[0, 1, 2], [0], [1], [2]];

    /// <summary>For each Research.State, how far up in the list its studies stand. Those for which the player can do something now come first.</summary>
    private static readonly int[] order_ = [2, 4, 5, 3, 1];

    private readonly List<Research>[] tabs_ = [[], [], [], []];

    private int tab_;
    /// <summary>How many researchers there are, also those who are busy.</summary>
    private int researchersInAll_;
    private bool isLowestLevelFirst_;
    /// <summary>One of RESEARCH_ORDER_MODE_….</summary>
    private readonly int ranking_ = ranking;

    private ResearchSystem Researches => world_.GetSystem<ResearchSystem>();

    private List<Research> Tab => tabs_[tab_];

    private Research? Chosen => (uint)select_ < (uint)Tab.Count ? Tab[select_] : null;

    protected override void OnInit()
    {
        isLowestLevelFirst_ = true;
        Researches.CheckAndFindResearches();
        // After an update of the game, an older realm may find many new studies at once. The player is told of them together.
        GatherNews();
        CreateResearchScrollList();
        if (Tab.FindIndex(research => research.data == wanted) is > 0 and var line) scrollList_!.MoveTo(select_ = line);
    }

    protected override void OnFinish() => AppData.DeleteNew(Data.researchData);

    /// <summary>A study has all it needs, but nobody has let it begin.</summary>
    private bool HasReady => Tab.Exists(research =>
        research.state == Research.State.Startable || research.state == Research.State.PreparingPoints && IsHere(research) && ResearchSystem.CanFill(research));

    /// <summary>A study that lacks materials. If there are several, one of the shown town comes first.</summary>
    private Research? FindWaiting()
    {
        Research? found = null;
        foreach (Research research in Tab)
        {
            if (research.state != Research.State.PreparingPoints) continue;
            // A study doesn't wait for anything if its town has all that the study still needs.
            if (IsHere(research) && ResearchSystem.CanFill(research)) continue;
            if (IsHere(research)) return research;
            found ??= research;
        }
        return found;
    }

    public void CreateResearchScrollList()
    {
        researchersInAll_ = GetResearcherList(true).Count;
        FillTabs(true);
        int height = GetMaxListHeight();
        ShowList(DrawResearchSelectListBox, Tab.Count, RowWidth, RowHeight, area: height, lineSpace: 2);
    }

    protected override int MostListed => tabs_[RESEARCH_CATEGORY_ALL].Count;

    private void FillTabs(bool levelAscendingOrder)
    {
        for (int tab = 0; tab < RESEARCH_CATEGORY_END; tab++) tabs_[tab] = CreateResearchVector(tab, levelAscendingOrder);
    }

    public List<Research> CreateResearchVector(int category, bool levelAscendingOrder)
    {
        if (category is < 0 or >= RESEARCH_CATEGORY_END) return [];
        ResearchSystem researches = Researches;
        return
        [
            .. researches.researches
                .Where(r => r.checkResearchCount && (r.data.isFound || researches.IsFindTermTextReleased(r))
                && RESEARCH_CATEGORIES[category].Contains(r.data.category))
                .OrderByDescending(r => (r.data.isFound ? 1000 : 0) + 100 * GetOrder(r.state) + (levelAscendingOrder ? -r.data.level : r.data.level)),
        ];
    }

    private int GetOrder(Research.State state) =>
        order_[(int)state] + (ranking_ == RESEARCH_ORDER_MODE_SKIP && state == Research.State.Running ? 5 : 0);

    public void ResetResearchSelectScrollList()
    {
        tabs_[tab_] = CreateResearchVector(tab_, isLowestLevelFirst_);
        select_ = 0;
        scrollList_!.SetCount(Tab.Count);
        scrollList_.ResetScroll();
    }

    protected override void OnUpdate()
    {
        if (TakeClosedMenu() is ResearcherSelect { Answer: { isDestroyed: false } researcher })
        {
            Researches.AttachResearcher(Chosen, researcher);
            // The town of the researcher gives the materials.
            Towns.SetCurrentTown(Chosen?.town);
        }
        if (Tab.Exists(research => !research.checkResearchCount))
        {
            Researches.CheckAndFindResearches();
            CreateResearchScrollList();
        }
        // Studies also end while this menu is open, once their time is up.
        Researches.Update(0);
        SwitchTown(UpdateList(ref select_));
        if (Chosen is { } research && !scrollList_!.IsTouchDragCamera && UpdateRow(research)) return;
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_USER6) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_USER5) ? RESEARCH_CATEGORY_END - 1 : 0;
        if (step != 0)
        {
            tab_ = (tab_ + step) % RESEARCH_CATEGORY_END;
            ResetResearchSelectScrollList();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ORDER)) FillTabs(isLowestLevelFirst_ = !isLowestLevelFirst_);
    }

    // What the buttons of a study do

    private bool UpdateRow(Research research)
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1) || canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) GoOnWithResearch(research);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2)) PutIntoResearch(research, 0);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) PutIntoResearch(research, 1);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER4))
            apdat_.Push(MakeDialog(LT(Define.DLG_RESEARCH_CANCEL_TEXT), LT("いいえ\tはい"), method: result =>
            {
                if (result == Yes) Researches.CancelResearch(research);
            }));
        else return false;
        return true;
    }

    private void GoOnWithResearch(Research research)
    {
        if (!research.data.isFound || !research.checkResearchCount) return;
        // If the town has everything, the player doesn't have to put it in piece by piece.
        if (IsHere(research) && ResearchSystem.CanFill(research))
            for (int slot = 0; slot < CostSlots; slot++) AddResearchPoint(research, slot);
        switch (research.state)
        {
            case Research.State.None:
                Ask(CreateResearcherSelect(research));
                break;
            case Research.State.PreparingPoints:
                // Only the study's own town gives the materials.
                if (!IsHere(research)) Towns.SetCurrentTown(research.town);
                // The select key first moves the focus frame into the line, to its plus signs, and then on to the button that begins the study.
                else if (GameView.IsPlayedWithKeys && !view_.HasFocus) view_.GoIntoLine(GameView.VALUE_SELECT | select_);
                else PutInAll(research);
                break;
            case Research.State.Startable when Researches.StartResearch(research):
                apdat_.PlaySe(Sounds.SeSecchi);
                apdat_.ReserveAutoSave();
                break;
            case Research.State.Startable:
                ShowToast(LT("研究所が動作しません"), Toast.COLOR_RED);
                break;
            case Research.State.Running:
                Shorten("<0>を<br>すぐに完了します", ResearchSystem.CalcCostToCompleteImmediately(research), () => research.remainingTimeSeconds,
                    Researches.CompleteResearch);
                break;
            case Research.State.Rebirth:
                Shorten("<0>を<br>すぐに復活します", ResearchSystem.CalcCostToRebirthImmediately(research), () => research.rebirthTimeSeconds,
                    Researches.RebirthComplate);
                break;
        }

        void Shorten(string text, int cost, Func<long> remaining, Action<Research> complete) =>
            apdat_.Push(MakeTimeShorteningDialog(LT(text, research.data.name), cost, remaining, () =>
            {
                complete(research);
                apdat_.PlaySe(Sounds.SeKiran2);
            }));
    }

    /// <summary>Shows a short text where the player has just tapped.</summary>
    private void ShowToast(string text, int color)
    {
        Toast.Clear();
        Toast.Add(text, color, view_.lastTouchX, view_.lastTouchY);
    }

    private bool IsHere(Research research) => research.townId == world_.GetSystem<TownSystem>().currentTown?.town.id;

    /// <summary>While the study lacks materials, the button that would begin it puts in both of them. A plus sign puts in only one.</summary>
    private void PutInAll(Research research)
    {
        bool hasGiven = false;
        for (int slot = 0; slot < CostSlots; slot++) hasGiven |= AddResearchPoint(research, slot) > 0;
        if (hasGiven) apdat_.PlaySe(Sounds.SeKiran1);
        else ShowToast(LT("資源を投入して下さい"), Toast.COLOR_AQUA);
    }

    private void PutIntoResearch(Research research, int slot)
    {
        if (!IsHere(research)) Towns.SetCurrentTown(research.town);
        else if (AddResearchPoint(research, slot) != 0) apdat_.PlaySe(Sounds.SeKiran1);
        else ShowToast(LT("<0>が不足しています", $"<pic={Param.PicKeys[research.data.GetCostType(slot)]}>"), Toast.COLOR_AQUA);
    }

    /// <inheritdoc cref="ResearchSystem.AddPoints"/>
    public int AddResearchPoint(Research research, int index) => IsHere(research) ? ResearchSystem.AddPoints(research, index) : -1;
}

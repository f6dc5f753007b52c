using model.conquest;

namespace form;

/// <summary>
/// The list of a town's residents. Other menus open it to let the player choose somebody: its purpose decides who is listed, who can be chosen and what
/// happens then.
/// </summary>
[Menu(SubForm.TYPE_RESIDENT_LIST, SoftLeft = AppData.SOFT_ORDER, Window = AppData.WINDOW_FULL, IsQuiet = true)]
public sealed partial class ResidentList(int purpose = SubForm.RESIDENT_LIST_MODE_NORMAL, Entity? land = null, Entity? facility = null,
List<Entity>? party = null, Conquest? conquest = null,
    DispatchSystem.Dispatch? dispatch = null, bool switchesTown = false, int dataId = 0, int amount = 0) : SubForm
{
    public const int RESIDENT_LIST_BOX_WIDTH = 222, RESIDENT_LIST_BOX_HEIGHT = 36;

    public static readonly string[] RESIDENT_LIST_TITLES =
        ["", "Who gets the plot?", "Who changes places?", "Who goes exploring?", "Who works here?", "討伐メンバー", "協力フレンド", "Who moves in?",
            "Who competes?", "", "", "Who moves away?", "", ""];

    private const int MasterRulesEvent = 75;

    private readonly Entity? land_ = land;
    internal List<Entity> residents_ = [];
    internal readonly List<Entity> party_ = party ?? [];
    private readonly Entity? facility_ = facility;
    private readonly Conquest? conquest_ = conquest;
    private readonly DispatchSystem.Dispatch? dispatch_ = dispatch;

    /// <summary>Who was chosen, for a menu that asked for staff.</summary>
    internal Entity? Answer { get; private set; }

    public bool isConquestMode => purpose_ is RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT or RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND;
    public bool isPvPMode => purpose_ == RESIDENT_LIST_MODE_PVP_SELECT;
    public bool isExplorerMode => purpose_ == RESIDENT_LIST_MODE_EXPLORER_SELECT;

    /// <summary>Whether explorers are chosen who shall set out from the town, and not those who shall go on from a place that they have reached.</summary>
    private bool IsDispatching => isExplorerMode && dispatch_ == null;
    /// <summary>What the rows tell: one of RESIDENT_LIST_INFO_TYPE_….</summary>
    internal int infoPage_;
    /// <summary>The item or the piece of equipment that somebody is to get.</summary>
    private readonly int givenId_ = dataId, givenAmount_ = amount;
    private readonly bool switchesTown_ = switchesTown;
    /// <summary>The most lines that the list can have. If the player can switch towns here, that's the number of residents in the fullest town.</summary>
    private int mostListed_;
    /// <summary>One of RESIDENT_LIST_MODE_….</summary>
    private readonly int purpose_ = purpose;

    protected override int MostListed => mostListed_;

    protected override void OnInit()
    {
        infoPage_ = RESIDENT_LIST_INFO_TYPE_NAME_JOB;
        if (isConquestMode || isPvPMode) SetSoftLabel(AppData.SOFT_OMAKASE, AppData.SOFT_KETTEI);
        else if (purpose_ == RESIDENT_LIST_MODE_INHERRIT_SELECT) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_MODORU);
        else if (purpose_ == RESIDENT_LIST_MODE_MASTER_CREATE) apdat_.ExecEvent(MasterRulesEvent);
        RefreshResidentList();
    }

    /// <summary>Those who can be chosen come first, then the player's own order counts.</summary>
    public void RefreshResidentList()
    {
        IEnumerable<Entity> residents = dispatch_ != null && isExplorerMode ? dispatch_.explorers
            : TownSystem.GetResidents(world_, Towns.currentTown, isExplorerMode);
        IOrderedEnumerable<Entity>? ordered = dispatch_ != null && isExplorerMode ? null : residents.OrderByDescending(e => CanSelectResident(e, land_));
        int[] saved = apdat_.sysSave.ints!;
        for (int i = 0; i < SortLevels; i++)
        {
            if (ResidentSortCondition.Get(saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_CONDITION_1 + i]) is not { } condition
                || condition == ResidentSortCondition.None) continue;
            bool rises = saved[AppData.SYSSAVEI_RESIDENT_LIST_SORT_ORDER_1 + i] != 0;
            ordered = (ordered, rises) switch
            {
                (null, true) => residents.OrderBy(condition.KeySelector),
                (null, false) => residents.OrderByDescending(condition.KeySelector),
                (_, true) => ordered.ThenBy(condition.KeySelector),
                _ => ordered.ThenByDescending(condition.KeySelector),
            };
        }
        residents_ = [.. ordered ?? residents.OrderBy(e => e.id)];
        // For a while after somebody was sent, all keep their places, so that the next click doesn't hit somebody else.
        if (IsDispatching && world_.GetSystem<DispatchSystem>().LastOrder is { Count: > 0 } last)
            residents_ = [.. residents_.OrderBy(e => last.IndexOf(e) is var place && place == -1 ? last.Count : place)];
        // While somebody is out, the button calls all back. Else it sends all out together, and is missing where only one person could go.
        if (IsDispatching)
            SetSoftLabel(residents_.Exists(IsOut) ? AppData.SOFT_ALL_RETURN : Crowd.Count() < 2 ? AppData.SOFT_NONE : AppData.SOFT_ALL_GO, AppData.SOFT_MODORU);
        else if (isExplorerMode) SetSoftLabel(AppData.SOFT_ALL_GO, AppData.SOFT_MODORU);
        mostListed_ = switchesTown_ ? RealmTowns.Select(town => TownSystem.CountResidents(world_, town)).DefaultIfEmpty().Max() : residents_.Count;
        select_ = 0;
        int height = GetMaxListHeight(), step = RESIDENT_LIST_BOX_HEIGHT;
        ShowList(DrawResidentListBox, residents_.Count, RESIDENT_LIST_BOX_WIDTH, step, area: height, lineSpace: 1, columnSpace: 4).ResetScroll();
        // Whoever is chosen for a house moves in at once. So the first touch of a line only marks it, and the second one chooses.
        if (purpose_ == RESIDENT_LIST_MODE_RESIDENTS_SWAP) scrollList_!.MarkFirst();
        // The first resident who can set out is chosen. A player who sends several people by pressing the same key again and again must not call back those who
        // are out already.
        if (IsDispatching && residents_.FindIndex(CanLeave) is > 0 and var first) scrollList_!.MoveTo(select_ = first);
    }

    protected override void OnUpdate()
    {
        int keys = UpdateList(ref select_);
        if (switchesTown_ && SwitchTown(keys))
        {
            // All members of a party live in one town, so those chosen in the previous town are dropped.
            if (isConquestMode || isPvPMode) party_.Clear();
            RefreshResidentList();
        }
        if (!isConquestMode)
        {
            if (canvas_.CheckKeyRepeat(Canvas.KEY_USER1)) infoPage_ = (infoPage_ + 1) % RESIDENT_LIST_INFO_TYPE_END;
            else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER2)) infoPage_ = (infoPage_ + RESIDENT_LIST_INFO_TYPE_END - 1) % RESIDENT_LIST_INFO_TYPE_END;
        }
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) PickMarked();
        else ListenToButtons();
    }

    private void PickMarked()
    {
        if (select_ < 0 || select_ >= residents_.Count) return;
        if (CanSelectResident(residents_[select_], land_, selectTap: true)) PickResident(residents_[select_]);
        else ShowToastAt(GetHindrance(residents_[select_]), GameView.ID_LIST, GameView.VALUE_SELECT | select_);
    }

    private void ListenToButtons()
    {
        if (isExplorerMode && canvas_.CheckKeyPulse(Canvas.KEY_USER3)) AskToResumeAll();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_OMAKASE)) ChooseParty();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ALL_RETURN)) AskToReturnAll();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ALL_GO) && Crowd.ToArray() is [var first, .. var others])
            ChooseDispatchPlace(first, isChangeLocation: dispatch_ != null, others);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_ORDER))
            apdat_.Push(CreateResidentListSortConfig(), result =>
            {
                if (result == 0) RefreshResidentList();
            });
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) || apdat_.IsPushSoftLabel(AppData.SOFT_KETTEI)) Pop();
    }

    // Drawing

    public string GetResidentListTitle()
    {
        if (isConquestMode) return "";
        if (isExplorerMode && dispatch_ != null) return LT("現在地点に派遣中の住民");
        string title = RESIDENT_LIST_TITLES[purpose_];
        if (title != "") return LT(title);
        string count = LT("<0>人", Towns.residentsCount);
        return Towns.currentTown is { } town ? town.town.shownName + ": " + count : count;
    }

    protected override void OnDraw(Graphics g)
    {
        // The button that lets all explorers go on stands where the title would begin otherwise.
        bool isAside = isExplorerMode && SuspendedExplorers.Any();
        DrawWindow(g, isAside ? "" : GetResidentListTitle());
        if (isAside)
        {
            g.SetColor(AppData.ColorWhite);
            g.DrawTextBold(GetResidentListTitle(), 107, 57, 128, brownEdge_, Graphics.ANCHOR_CENTER);
        }
        if (isConquestMode)
        {
            string left = LT("あと<0>人", Math.Max((conquest_?.maxMembersNum ?? 0) - party_.Count, 0));
            g.SetColor(AppData.ColorWhite);
            g.DrawStringBold(LT(RESIDENT_LIST_TITLES[purpose_]), 8, 57, brownEdge_);
            g.DrawStringBold(left, 155, 57, brownEdge_, Graphics.ANCHOR_RIGHT);
            DrawStaminaBox(g, apdat_.GetStamina(), 161, 52, 78, 22, staminaBorder_, staminaFill_);
        }
        DrawTownStatusBar(g, switchesTown_);
        if (switchesTown_ && !isConquestMode && !isExplorerMode && dispatch_ == null)
        {
            DrawListPage(g, infoPage_, RESIDENT_LIST_INFO_TYPE_END);
            DrawArrowLR(g, 63, 206, 20, Graphics.ANCHOR_MIDDLE, KEY_BIT_USER2, KEY_BIT_USER1);
        }
        if (residents_.Count == 0) DrawAssistFukidashi(g, LT("該当する住民がいません…"), 40, 120, 164, 24);
        else DrawScrollList(g, 4, 79);
        DrawResidentListCaption(g);
    }

    /// <summary>The number of the shown page about the residents, in the title bar beside the right arrow.</summary>
    private static void DrawListPage(Graphics g, int page, int count)
    {
        g.PushFont(8);
        g.DrawString2($"{page + 1}/{count}", 214, 63, RightMiddle, Lib.WHITE);
        g.PopFont();
    }

    protected override bool HasFoot => isPvPMode || isConquestMode || isExplorerMode
        || purpose_ is RESIDENT_LIST_MODE_INHERRIT_SELECT or RESIDENT_LIST_MODE_RELOCATION_SELECT or RESIDENT_LIST_MODE_EQUIP;

    private void DrawResidentListCaption(Graphics g)
    {
        switch (purpose_)
        {
            case RESIDENT_LIST_MODE_EXPLORER_SELECT:
                DrawUnderCaption(g, dispatch_ != null ? LT("現在<0>人が<br>ここに派遣されています", dispatch_.explorers.Count) : LT("誰を派遣しましょう"));
                if (SuspendedExplorers.Any()) DrawKeyButton(g, LT("全員再開"), 5, 52, Canvas.KEY_USER3);
                break;
            case RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT or RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND:
                DrawUnderCaption(g, LT("討伐ﾒﾝﾊﾞｰを最大<0>人<br>選んで下さい", conquest_?.maxMembersNum ?? 0));
                break;
            case RESIDENT_LIST_MODE_PVP_SELECT:
                DrawUnderCaption(g, switchesTown_ ? LT("異なる街のﾒﾝﾊﾞｰを選択する事は出来ません。") : LT("出場ﾒﾝﾊﾞｰを最大<0>人<br>選んで下さい", PvPBattleSystem.PvPJoinMax()));
                break;
            case RESIDENT_LIST_MODE_INHERRIT_SELECT:
                DrawAssistPopup(g, loopCounter_, LT("誰が受け継ぎますか<br>※1人<0>回のみ", 1));
                break;
            case RESIDENT_LIST_MODE_RELOCATION_SELECT:
                DrawUnderCaption(g, LT("引越し予定者を<br>選んでください"));
                break;
            case RESIDENT_LIST_MODE_EQUIP:
                DrawUnderCaption(g, LT("装備を変更する住民を<br>選んで下さい"));
                break;
        }
    }

    private static readonly int staminaBorder_ = Graphics.GetColorOfRGB(152, 108, 58), staminaFill_ = Graphics.GetColorOfRGB(93, 65, 33);
}

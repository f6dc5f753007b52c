using model.conquest;
using model.resident;

namespace form;

// How other classes open the menus about people.
public abstract partial class SubForm
{
    public static SubForm CreateHumanBorn(Family family, Child child) => new HumanBorn(family, child);

    public static SubForm CreateChildGrown(Child child) => new ChildGrown(child);

    public static SubForm CreateChildJobSelect(Child child) => new ChildJob(child);

    protected static readonly int speechBlue_ = Graphics.GetColorOfRGB(17, 151, 255);

    public static SubForm CreateDateSpot() => new DateSpot();

    public static SubForm CreateDateResult(Date date) => new DateResult(date);

    /// <summary>Who owns the house stands on the left.</summary>
    protected static (Entity First, Entity Second) GetPair(Couple couple) =>
        LandSystem.IsHouseowner(couple.Resident1) ? (couple.Resident1!, couple.Resident2!) : (couple.Resident2!, couple.Resident1!);

    public const int DAY_CARE_CENTER_MODE_NORMAL = 0, DAY_CARE_CENTER_MODE_SELECT_CHILD_ASSIGN_TO_TOWN = 1;
    public const int DAY_CARE_CENTER_CAPACITY = 999;

    public static SubForm CreateDayCareCenter(int mode, lumet.tarn.ecs.Entity? town) => new DayCare(mode, town);

    public static SubForm CreateEndOfLife(Entity entity) => new EndOfLife(entity);

    /// <summary>The question whether somebody shall leave says what becomes of their house, and whom they were close to.</summary>
    protected static string AskToLeave(string question, Entity human) =>
        question + (LandSystem.IsHouseowner(human) ? "<br>" + LT("<co=d94646>The house comes down.</co>") : "")
            + human.world.GetSystem<MonsterSystem>().TellWhoLeaves(human) + human.world.GetSystem<CoupleSystem>().TellParting(human);

    /// <summary>
    /// The question whether somebody shall leave for ever. For somebody who is married it's the shorter one, to leave room for a note about the
    /// partner. So it is for whoever is close to somebody and has Dozers who leave, too.
    /// </summary>
    protected string AskToLeaveForGood(string question, string shortQuestion, Entity human)
    {
        if (GetPartner(human) is { } partner)
            question = LT(shortQuestion, human.human.name) + "<br>"
                + LT("<co=d94646><0> stays behind<br>and never marries again.</co>", partner.human.name);
        else if (world_.GetSystem<CoupleSystem>().TellParting(human) != "" && world_.GetSystem<MonsterSystem>().TellWhoLeaves(human) != "")
            question = LT(shortQuestion, human.human.name);
        return AskToLeave(question, human);
    }

    private Entity? GetPartner(Entity human) =>
        world_.GetEntity(human.ai.bl.Get(BKL.MARRIAGE_PARTNER_ENTITY_ID, defaultValue: -1)) is { isDestroyed: false, hasHuman: true } partner ? partner : null;

    protected void LeaveForGood(Entity human)
    {
        AISystem.RemoveResident(human, destroys: true, returnsEquip: true, returnsSkills: true, HumanDiedEventArgs.DiedReason.EndOfLife);
        apdat_.ReserveAutoSave();
    }

    public static SubForm CreateEquipExchange() => new EquipExchange();

    public static SubForm CreateEquipGrow(int equipId) => new EquipGrow(equipId);

    public static int CalcEquipExp(EquipData baseEquip, EquipData equip, int amount) => baseEquip.CalcExp(equip, amount);

    public static SubForm CreateEquipment(Entity resident, List<Entity> residents) => new Equipment(resident, residents);

    public const int EVENT_NEW_RESIDENT_MODE_NORMAL = 0, EVENT_NEW_RESIDENT_MODE_RELOCATION = 1;

    public static SubForm CreateEventNewResident(Entity resident, int mode) => new EventNewResident(resident, mode);

    public const int GROW_TYPE_ITEM = 0, GROW_TYPE_JOB = 1, GROW_TYPE_EQUIP = 2;

    /// <summary>Something to feed: an item, rights to a job, or gear.</summary>
    public readonly record struct GrowItems_t(int type, int id)
    {
        public bool IsItem => type == GROW_TYPE_ITEM;
        public bool IsJob => type == GROW_TYPE_JOB;

        public string Name => type switch { GROW_TYPE_ITEM => Data.itemData[id].name, GROW_TYPE_JOB => Data.jobData[id].name, _ => Data.equipData[id].name };

        /// <summary>Whether the player has locked this item, job or gear, so that it's never fed to somebody by mistake.</summary>
        public bool IsLocked
        {
            get => type switch
            {
                GROW_TYPE_ITEM => Data.itemData[id].isThrowingLocked,
                GROW_TYPE_JOB => Data.jobData[id].isThrowingLocked,
                _ => Data.equipData[id].isThrowingLocked,
            };
            set
            {
                if (IsItem) Data.itemData[id].isThrowingLocked = value;
                else if (IsJob) Data.jobData[id].isThrowingLocked = value;
                else Data.equipData[id].isThrowingLocked = value;
            }
        }
    }

    /// <summary>For the first half of every 60 frames.</summary>
    protected bool Blinks => loopCounter_ % 60 < 30;

    /// <summary>Draws the resident small, in the lower left corner of the window.</summary>
    protected void DrawSmallFigure(Graphics g, Entity human)
    {
        g.ClipRect(12, 194, 20, 20);
        DrawHuman(g, human, 22, 220, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        g.PopClip();
    }

    public static SubForm CreateInheritSelect() => new InheritSelect();

    public static SubForm CreateInheritProdction(Entity master, Entity pupil) => new InheritProduction(master, pupil);

    public const int ITEM_BOX_TAB_GENERAL_ITEM = 0, ITEM_BOX_TAB_ITEM = 1, ITEM_BOX_TAB_EQUIP = 2, ITEM_BOX_TAB_SKILL = 3, ITEM_BOX_TAB_END = 4;
    public const int ITEM_BOX_MODE_NORMAL = 0, ITEM_BOX_MODE_EQUIP = 1, ITEM_BOX_MODE_BLACK_SMITH = 2, ITEM_BOX_MODE_EGG_HATCH = 3;
    /// <summary>How many kinds of items can be put into an egg at most.</summary>
    public const int INSERT_ITEM_MAX = 11;

    /// <param name="entity">The resident or the egg.</param>
    /// <param name="currentEquipSlot">The slot whose piece of gear the resident is to change, or −1.</param>
    /// <param name="intTable">For an egg, the ids of the items chosen for it, each with its amount: the menu changes this table itself.</param>
    public static SubForm CreateItemBox(
        int tab, int mode, Entity? entity = null, int currentEquipSlot = -1, Dictionary<int, int>? intTable = null, bool townSwitch = false) => new ItemBox(
            mode, entity, currentEquipSlot == -1 ? -1 : entity!.equip.GetEquipData(currentEquipSlot)?.id ?? -1, intTable ?? [], townSwitch)
        {
            select_ = tab,
        };

    /// <summary>Shows how an item was used. If it has called people home, asks whether that ends their expedition.</summary>
    protected void ShowItemUse(ItemData item, ItemUsageResult usage, List<Entity> shown)
    {
        apdat_.PlaySe(item.bonusCategory == ItemData.BONUS_CATEGORY_RECOVERY ? Sounds.SeHeal : DoneSe);
        // What is pushed first is seen first: the scene, then the question.
        apdat_.Push(MakeEvent(EventMessageData.ID_USE_ITEM, scr: [item.id, usage.UsedAmount], entity: shown));
        if (item is { bonusCategory: ItemData.BONUS_CATEGORY_COMMAND, bonusType: ItemData.BONUS_TYPE_CMD_GO_TOWN_ALL or ItemData.BONUS_TYPE_CMD_GO_TOWN })
            apdat_.Push(MakeDialog(LT(Define.DISPATCH_CANCEL_CONFIRM_TEXT), ButtonHaiIIe, method: result =>
            {
                if (result != Yes) return;
                foreach (Entity human in usage.Residents ?? []) world_.GetSystem<DispatchSystem>().CancelExplore(human);
            }));
    }

    public const int MARRIAGE_SELECT_BOX_WIDTH = 209, MARRIAGE_SELECT_BOX_HEIGHT = 49;

    public static SubForm CreateMarriageSelect(Entity? town, Entity? priest) => new MarriageSelect(town, priest);

    public static SubForm CreateMarriage(Couple couple) => new Marriage(couple);

    public static SubForm CreateNewJobFind(int jobId, int extraRecruitChance) => new NewJobFind(jobId, extraRecruitChance);

    public void DrawFindingJob(Graphics g, JobData job, int x, int y, int frame)
    {
        string found = LT("発見!");
        int nameWidth = g.StringWidth(job.name), foundWidth = g.StringWidth(found);
        PushFade(g, Graph.Easing(0, 255, 5, frame, 80));
        apdat_.resCom.DrawSebAcross(g, x, y, ResCom.MessageBand);
        DrawHuman(g, job, JobData.Man, x + 120, y + 31, 0, ResChara.ArmedWait, Direction.RIGHT, frame: frame);
        DrawInk(g, job.name, x + (236 - nameWidth - foundWidth) / 2, y + 33, TopLeft);
        g.DrawString2(found, x + (nameWidth + foundWidth + 244) / 2, y + 33, TopRight, AppData.ColorBlack);
        g.PushFont(10);
        g.DrawString2(LT("次回から募集できます。"), x + 120, y + 48, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        DrawFukidashiMini(g, LT("新しい職業"), x + 120, y - 4 + frame / 10 % 2);
        g.PopFont();
        g.PopRenderMode();
    }

    // The list of rights

    public static SubForm CreateJobRecruitChanceList() => new RecruitChances();

    public const int NEW_RESIDENT_MODE_NORMAL = 0, NEW_RESIDENT_MODE_CHILD = 1;

    /// <param name="town">The town that takes them in; null for a child.</param>
    public static SubForm CreateNewResident(Entity human, Entity? town, int mode) => new NewResident(human, town, mode);

    public static SubForm CreateNewResidentSelect(Entity town) => new NewResidentSelect(town);

    public static SubForm CreatePotentialUp(Entity entity, int jobId, int gender) => new PotentialUp(jobId, gender,
        (Param.Get(entity, Param.Potential)?.level ?? 1) - 1);

    public const int RELOCATION_SELECT_MODE_NORMAL = 0, RELOCATION_SELECT_MODE_CHOOSE_RELOCATOR = 1;

    public enum RelocationShopElementType
    {
        Vacancy,
        Relocator,
        /// <summary>The row of the list that sells room for more people who wait in the office, for glints.</summary>
        Expansion,
    }

    /// <summary>The result of a menu that has opened another one in its place.</summary>
    protected const int OtherMenu = 1;

    public static SubForm CreateNewResidentFindingWaySelect(Entity town) => new FindingWay(town);

    // The office

    /// <param name="town">The town that takes in somebody from the moving office; null to send somebody there.</param>
    public static SubForm CreateRelocationSelect(int mode, Entity? town) => new RelocationShop(mode, town);

    /// <param name="resident">Null for the first of the residents, or with cacheTry for the one whom this menu showed last.</param>
    /// <param name="cacheTry">Whether the menu begins with the resident whom it showed last, if none is given.</param>
    public static SubForm CreateResidentGrow(Entity? resident, List<Entity> residents, bool cacheTry) =>
        new ResidentGrow(resident, residents, cacheTry);

    // Rules of growing

    public static int GetMaxPotentialUpCount() => ExpSystem.GetMostAwakenings();

    public static bool IsParamMax(int paramId, Entity e) => ExpSystem.IsMax(e, paramId);

    public const int RESIDENT_LIST_MODE_NORMAL = 0;
    public const int RESIDENT_LIST_MODE_LAND_GIVE = 1;
    public const int RESIDENT_LIST_MODE_RESIDENTS_SWAP = 2;
    public const int RESIDENT_LIST_MODE_EXPLORER_SELECT = 3;
    public const int RESIDENT_LIST_MODE_STAFF_SELECT = 4;
    public const int RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT = 5;
    public const int RESIDENT_LIST_MODE_CONQUEST_MEMBER_FRIEND = 6;
    public const int RESIDENT_LIST_MODE_LODGER_SELECT = 7;
    public const int RESIDENT_LIST_MODE_PVP_SELECT = 8;
    public const int RESIDENT_LIST_MODE_INHERRIT_SELECT = 9;
    public const int RESIDENT_LIST_MODE_MASTER_CREATE = 10;
    public const int RESIDENT_LIST_MODE_RELOCATION_SELECT = 11;
    public const int RESIDENT_LIST_MODE_ITEM_USE = 12;
    public const int RESIDENT_LIST_MODE_EQUIP = 13;

    public const int RESIDENT_LIST_INFO_TYPE_NAME_JOB = 0;
    public const int RESIDENT_LIST_INFO_TYPE_LIFE_EQUIP = 1;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_1 = 2;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_2 = 3;
    public const int RESIDENT_LIST_INFO_TYPE_PARAMETER_3 = 4;
    public const int RESIDENT_LIST_INFO_TYPE_SKILL = 5;
    public const int RESIDENT_LIST_INFO_TYPE_END = 6;

    /// <param name="members">The party of the calling menu: the list of residents changes it itself.</param>
    /// <param name="dispatch">The explored place whose explorers are listed.</param>
    /// <param name="dataId">An item or a piece of equipment.</param>
    public static SubForm CreateResidentList(int mode, Entity? land = null, Entity? facility = null, List<Entity>? members = null, Conquest? conquest = null,
        DispatchSystem.Dispatch? dispatch = null, bool townSwitch = false, int dataId = 0, int amount = 0) =>
        new ResidentList(mode, land, facility, members ?? [],
            conquest, dispatch, townSwitch && mode != RESIDENT_LIST_MODE_LODGER_SELECT, dataId, amount);

    protected const int MaxNameLength = 14;

    public static SubForm CreateResidentMenu(Entity resident) => new ResidentMenu(resident);

    /// <summary>The menu goes on while the panel for the name is open. Once the player has entered a name, named is called.</summary>
    public static void ShowResidentNameInputPanel(Entity resident, Action? named = null)
    {
        string label = LT("住民の名前") + (Jp() ? LT("(全角<0>文字)", MaxNameLength / 2) : "");
        new MainPanel(label, LT(resident.human.name), MaxNameLength).Show(AppData.canvas_, name =>
        {
            if (name == null || !resident.IsAlive()) return;
            resident.human.name = name;
            named?.Invoke();
        });
    }

    public const int RESIDENT_CTRL_NORMAL = 0;
    public const int RESIDENT_CTRL_ITEM_SELECT = 1;
    public const int RESIDENT_CTRL_FRIEND_DECIDE = 2;
    public const int RESIDENT_CTRL_FRIEND_CHECK = 3;
    public const int RESIDENT_CTRL_APPLAY = 4;
    public const int RESIDENT_CTRL_INHERIT = 5;
    public const int RESIDENT_CTRL_MASTER = 6;
    public const int RESIDENT_CTRL_RELOCATION = 7;
    public const int RESIDENT_CTRL_RELOCATOR_DETAIL = 8;
    public const int RESIDENT_CTRL_DECIDE_RELOCATION = 9;
    public const int RESIDENT_CTRL_DECIDE_ASSIGN_CHILD_TO_TOWN = 10;

    /// <param name="ctrl">One of the RESIDENT_CTRL_… purposes.</param>
    /// <param name="itemid">The item to use, with its amount.</param>
    /// <param name="town">Where the resident is to live.</param>
    /// <param name="residents">Those to leaf through; null for all of the realm.</param>
    public static SubForm CreateResidentProfile(
        Entity? resident, int ctrl, int itemid = 0, int amount = 1, Entity? town = null, List<Entity>? residents = null, Child? child = null) =>
        new ResidentProfile(
            resident, ctrl, itemid, amount, town, residents ?? [], child);

    public const int SortLevels = 3;

    public static SubForm CreateResidentListSortConfig() => new ResidentSortConfig();

    public static SubForm CreateResidentListSortConditionSelect(int currentConditionId, List<int> selectedConditionIds) =>
        new ResidentSortChoice(currentConditionId, selectedConditionIds) { select_ = currentConditionId };

    public static SubForm CreateRevival(Entity daiResident, Entity monk) => new Revival(daiResident, monk);

    public static SubForm CreateSkillSelect(Entity e, int slot, SkillData? wanted = null) => new SkillSelect(e, slot, wanted);

    protected const int CannotSetSkillEvent = 82, JobCannotSkillEvent = 85, SkillInUseEvent = 98;

    public static SubForm CreateSkillSlot(Entity resident, List<Entity> residents, SkillData? wanted = null) => new SkillSlot(resident, residents, wanted);

    public ResultOfSetSkill ChangeSkill(Entity e, int index, int skillId) => e.skill.SetSkillAt(index, skillId, e, force: false, changeStock: true);

    /// <param name="wanted">The skill at which the list begins.</param>
    protected void ChooseSkill(Entity human, int slot, SkillData? wanted = null)
    {
        apdat_.Push(CreateSkillSelect(human, slot, wanted), result =>
        {
            if (result == -1) return;
            ResultOfSetSkill set = ChangeSkill(human, slot, result);
            if (!set.Can)
            {
                apdat_.ExecEvent(set.Reason switch
                {
                    ReasonOfCannotSetSkill.UsingForWork => SkillInUseEvent,
                    ReasonOfCannotSetSkill.JobGroupLimited => JobCannotSkillEvent,
                    _ => CannotSetSkillEvent,
                });
                return;
            }
            apdat_.Push(CreateMessageBox(LT("<0> <1>を\n装備しました。", [LT("技"), Data.skillData[result].name]), SeClick));
            apdat_.ReserveAutoSave();
        });
    }

    /// <summary>Leads back to the map, whose view then goes along with somebody.</summary>
    protected void Follow(Entity human)
    {
        apdat_.PopAllSubForms();
        world_.GetSystem<CursorRenderSystem>().StartCatch(human);
    }
}

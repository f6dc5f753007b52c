/*
 * Offers the menus of towns, facilities, monsters and arenas as static methods, with the mode
 * numbers some of them take. The Create methods answer null without reading their arguments, so a
 * caller must be ready to go on without a menu. PushSubFormWithCheckVersionUp is the one method
 * here that acts: it runs a creating method and hands the result to the running AppData.
 */
using data;
using lumet.tarn.ecs;
using lumet.tarn.ui;
using model.conquest;
using model.research;
using model.survey;

namespace form;

// The menus that towns, facilities and fights open.
public sealed partial class SubForm
{
    public const int DIALOG_GACHA_ANNOUNCE = 4;
    /// <summary>
    /// The tab and the mode below are both 2, and CreateItemBox takes them side by side as plain
    /// ints. The compiler cannot notice them swapped, so keep to the order tab, mode.
    /// </summary>
    public const int ITEM_BOX_TAB_EQUIP = 2;
    public const int ITEM_BOX_MODE_BLACK_SMITH = 2;
    /// <summary>
    /// Mode numbers count within their own group: 0 is a mode of the relocation, collection, day
    /// care and departure menus alike. It is also what an unset int holds, so a forgotten mode
    /// passes as one of these.
    /// </summary>
    public const int RELOCATION_SELECT_MODE_NORMAL = 0;
    public const int COLLECTION_LIST_MODE_READONLY = 0;
    public const int COLLECTION_LIST_MODE_EXHIBITION_SELECT = 1;
    public const int DAY_CARE_CENTER_MODE_NORMAL = 0;
    public const int RESIDENT_LIST_MODE_DISPATCH = 3;
    public const int RESIDENT_LIST_MODE_LODGER_SELECT = 7;
    /// <summary>
    /// The two values for the mode of CreateDeparture.
    /// </summary>
    public const int DEPARTURE_MODE_DISPATCH = 0;
    public const int DEPARTURE_MODE_SURVEY = 1;

    public static SubForm? CreateBuildComplete(int chipId) => null;

    public static SubForm? CreateNewTownhall(Entity town) => null;

    public static SubForm? CreateHighscore(int[] values) => null;

    public static SubForm? CreateRankUp(int bonusCoin, int addedResidents) => null;

    public static SubForm? CreateNewResidentSelect(Entity town) => null;

    public static SubForm? CreateEventNewResident(Entity resident, int mode) => null;

    public static SubForm? CreateGachaTypeSelect() => null;

    public static SubForm? CreateGachaCountSelect(int gachaType) => null;

    public static SubForm? CreateFacilityLvupConfirm(Entity facility) => null;

    public static SubForm? CreateFacilityLevelup(Entity facility, bool unlocked) => null;

    public static SubForm? CreateBelongTownSelect(Entity facility) => null;

    public static SubForm? CreateStaffAssignForm(Entity facility) => null;

    public static SubForm? CreateResearchNotice(Research research) => null;

    public static SubForm? CreateResearchFind(Research research) => null;

    public static SubForm? CreateSurveyResult(SurveyResult result) => null;

    public static SubForm? CreateReturnFromSurvey(Entity surveyor) => null;

    /// <summary>
    /// By their types supporters may be null, while residents must be a list.
    /// </summary>
    public static SubForm? CreateDeparture(int mode, List<Entity> residents, List<Entity>? supporters) => null;

    public static SubForm? CreateValuableListShop() => null;

    public static SubForm? CreateTrophy() => null;

    public static SubForm? CreateItemBox(int tab, int mode, bool switchesTown) => null;

    public static SubForm? CreateBattleScoreRankingSend() => null;

    public static SubForm? CreateBattleScoreRankingResult() => null;

    public static SubForm? CreateJobShopList() => null;

    public static SubForm? CreateMaterialShopList() => null;

    public static SubForm? CreateTrialShopSelect() => null;

    public static SubForm? CreateInheritSelect() => null;

    /// <summary>
    /// Both the facility and the list of monsters may be null, so code added here must check each
    /// by itself.
    /// </summary>
    public static SubForm? CreateMonsterFarmList(int mode, Entity? facility, List<Entity>? monsters) => null;

    public static SubForm? CreateMonsterGrow(Entity? monster) => null;

    public static SubForm? CreateSelectMonsterShop() => null;

    public static SubForm? CreateSelectEggRoom(Entity room) => null;

    public static SubForm? CreateEggHatching(Entity egg) => null;

    public static SubForm? CreateMonsterBorn(Entity egg) => null;

    public static SubForm? CreateCoinTradeShop() => null;

    public static SubForm? CreateGuerrillaDungeon(Entity facility, BossConquest conquest) => null;

    public static SubForm? CreateConquestMemberSelect(Conquest conquest) => null;

    public static SubForm? CreateSlotHouse() => null;

    public static SubForm? CreateRelocationSelect(int mode, Entity? town) => null;

    public static SubForm? CreateEquipExchange() => null;

    public static SubForm? CreateBuyerShop() => null;

    /// <summary>
    /// The shelf and the land may each be null, whatever the mode; the signature does not tie them
    /// together.
    /// </summary>
    public static SubForm? CreateCollectionList(int mode, Entity? shelf, Entity? land) => null;

    public static SubForm? CreateDayCareCenter(int mode, Entity? town) => null;

    public static SubForm? CreateDateSpot() => null;

    public static SubForm? CreateMarriageSelect(Entity? town, Entity? priest) => null;

    public static SubForm? CreateCampaign() => null;

    public static SubForm? CreateArenaSelect() => null;

    public static SubForm? CreateRandomArena() => null;

    public static SubForm? CreateArenaResultReward(bool won) => null;

    /// <summary>
    /// Here won and lost are counts, unlike the single yes or no that CreateArenaResultReward
    /// takes.
    /// </summary>
    public static SubForm? CreateArenaResultPointSrever(int won, int lost) => null;

    public static SubForm? CreateFriendThank(int friendId, Entity? town) => null;

    public static SubForm? CreateBossBattleStart(Entity boss) => null;

    public static SubForm? CreateSurveySelect(Entity explorer, int xi, int yi) => null;

    public static SubForm? CreatePotentialUp(Entity resident, int jobId, int gender) => null;

    public static SubForm? CreateMessageBox(string text, int sound) => null;

    public static SubForm? MakeStaminaRecoverDialog(string text, int cost) => null;

    /// <summary>
    /// Runs create at once, on the caller's thread, so a lambda reads its captured variables now.
    /// The result goes to Show even when it is null.
    /// </summary>
    public static void PushSubFormWithCheckVersionUp(Func<SubForm?> create) => main.AppData.GetInstance().Show(create());

    /// <summary>
    /// Answers false for any paramId and resident, so a caller that stops at a maximum is not held
    /// back here.
    /// </summary>
    public static bool IsParamMax(int paramId, Entity resident) => false;

    /// <summary>
    /// Leaves the resident unchanged.
    /// </summary>
    public static void ResidentGrowLevelLimit(Entity resident) { }

    /// <summary>
    /// Leaves g untouched, so a caller need not restore its state afterwards.
    /// </summary>
    public static void DrawMonster(Graphics g, MonsterData monster, int x, int y, int sizeFlag, int dir, int frame, int scale, int layer) { }
}

/*
 * Opens menus and screens on a world that SampleRealm has filled: the one a developer asked for
 * or, on a tour, one after the other with a picture of each. Update drives this frame by frame: it
 * gets past the title, closes what a new game opens by itself, builds the realm once and hands
 * over to OpenNext. KeepPicture runs after drawing and finds the right moment by the frame
 * counter, which Update advances and OpenNext sets back. Create uses none of this progress, so it
 * also works with a realm that the caller has made.
 */
using lumet.tarn.form;
using model.resident;
using model.survey;
using system.form;
using system.friend.ui;

namespace main;

/// <summary>Every kind of menu with something in it, by the names of <c>SubForm.TYPE_…</c>.</summary>
public static class Showcase
{
    /// <summary>
    /// Types both selects the constants by this prefix and cuts it off, so TYPE_EGG_LIST becomes
    /// "egg_list". The same names serve as tour stops and as file names of the pictures.
    /// </summary>
    private const string Prefix = "TYPE_";
    /// <summary>How many frames a new game needs until all that it says at the beginning has come and been closed.</summary>
    private const int OpeningFrames = 40;

    /// <summary>For how many frames a menu stays open before its picture is taken.</summary>
    private const int TourFrames = 30;

    /// <summary>
    /// Null until the new game has settled, which Update also takes as the sign that the title
    /// still has to be passed. A tour keeps one realm to its end, so whatever a menu changes in it
    /// is seen by the menus after it.
    /// </summary>
    private static SampleRealm? realm_;
    /// <summary>
    /// frames_ counts only frames in which the game is there and no form is changing. Below zero a
    /// tour's menu is being shown, from 0 to 39 everything is closed, and from 40 on the next thing
    /// may open. tour_ is the index in Types of the menu to open next, so the one on the screen is
    /// at tour_ - 1.
    /// </summary>
    private static int frames_, tour_;
    /// <summary>
    /// Once true, Update does nothing more. Without it the next frame would close the menu that has
    /// just been opened. On a tour it stays false.
    /// </summary>
    private static bool isDone_;

    /// <summary>
    /// How to open the menus that need more than their type. Null for those that have something to show only with a server:
    /// <c>OnlineMenuTests</c> open them.
    /// </summary>
    private static readonly Dictionary<int, Func<SampleRealm, SubForm?>> openings_ = new()
    {
        // Scenes and messages
        [SubForm.TYPE_TALK] = _ => SubForm.MakeTalkForm(0, Data.itemData[1].name),
        [SubForm.TYPE_DIALOG] = _ => SubForm.MakeDialog(Data.hintsData[0].text),
        [SubForm.TYPE_EVENT] = _ => SubForm.MakeEvent(0),
        [SubForm.TYPE_MESSAGE_BOX] = _ => SubForm.CreateMessageBox(Data.hintsData[0].text, -1),
        [SubForm.TYPE_MESSAGE_BELT] = _ => SubForm.CreateMessageBelt((g, x, y) => g.DrawString(Data.itemData[1].name, x, y)),
        [SubForm.TYPE_WAIT] = _ => SubForm.CreateWait(20),
        [SubForm.TYPE_CAMERA_MOVE] = realm => SubForm.CreateCameraMove(realm.Hall.cell.xi, realm.Hall.cell.yi, null, 20),
        [SubForm.TYPE_BUILD_COMPLETE] = realm => SubForm.CreateBuildComplete(realm.Find(MapChipData.CATEGORY_LAB)!.mapChip.dataId),
        [SubForm.TYPE_GET_EVENT] = _ => SubForm.CreateGetEvent(GetEventType.Item, 1, 3, 0),
        [SubForm.TYPE_LOSE] = realm => SubForm.CreateLose(realm.Town.town.name),
        [SubForm.TYPE_CAPTURE] = _ => SubForm.CreateCapture(Data.itemData[1]),
        [SubForm.TYPE_OPEN_PRODUCTION] = _ => SubForm.CreateOpenProduction(SubForm.PRODUCTION_MODE_MENU, 0),
        [SubForm.TYPE_PAY_COST] = _ => SubForm.CreatePayCost(_ => { }, [new Cost(10, 0, 1)]),
        [SubForm.TYPE_RESEARCH_NOTICE] = realm => SubForm.CreateResearchNotice(realm.World.GetSystem<ResearchSystem>().researches.First(),
            null, (GetEvent)SubForm.CreateGetEvent(GetEventType.Chip, realm.Find(MapChipData.CATEGORY_LAB)!.mapChip.dataId, 1, 1)),
        [SubForm.TYPE_RESEARCH_FIND] = realm => SubForm.CreateResearchFind(realm.World.GetSystem<ResearchSystem>().researches.First()),
        [SubForm.TYPE_NEWS] = realm => SubForm.CreateNews(
        [
            SubForm.CreateFacilityLevelup(realm.Find(MapChipData.CATEGORY_LAB)!, unlock: false),
            SubForm.CreateResearchNotice(realm.World.GetSystem<ResearchSystem>().researches.First(), null, null),
            new NewJobFind(realm.People[1].human.jobId, 0) { IsAnnounced = true },
            SubForm.CreateGetEvent(GetEventType.Item, 1, 3, 0), SubForm.CreateGetEvent(GetEventType.Point, Param.Wood, 15, 0),
            SubForm.CreateGetEvent(GetEventType.Chip,
                Array.Find(Data.mapChipData, row => row is { type: MapChipData.TYPE_COMMAND, category: MapChipData.CATEGORY_LAND })!.id, 1, 0),
            SubForm.CreateResearchFind(realm.World.GetSystem<ResearchSystem>().researches.Last()),
        ]),
        [SubForm.TYPE_SUB_MENU] = _ => SubForm.CreateSubMenu(40, 100, blur: false, showNewsBanner: false, popupDrawFunc: null, SubMenuIds.ListMenuList),

        // The realm
        [SubForm.TYPE_RANK_UP] = _ => SubForm.CreateRankUp(12, 3, 1),
        [SubForm.TYPE_KING_RANK_UP] = realm => SubForm.CreateKingRankUp(realm.King),
        [SubForm.TYPE_HIGHSCORE] = _ => SubForm.CreateHighscore(new int[9]),
        [SubForm.TYPE_PEACE_RATE] = _ => SubForm.CreatePeaceRate(10),
        [SubForm.TYPE_TROPY_BONUS] = _ => SubForm.CreateTrophyBonus([Data.trophyData[0]]),
        [SubForm.TYPE_VALUABLE_LIST] = _ => SubForm.CreateValuableListShop(),
        [SubForm.TYPE_VALUABLE_CONFIRM] = _ => SubForm.CreateValuableConfirm(1),
        [SubForm.TYPE_COLLECTION_LIST] = _ => SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null),
        [SubForm.TYPE_GACHA] = _ => SubForm.CreateGacha(0, 1),
        [SubForm.TYPE_COIN_HISTORY] = _ => SubForm.CreateCoinHistory(0),
        [SubForm.TYPE_MATERIAL_BUY] = _ => SubForm.CreateMaterialBuy(1, 1),
        [SubForm.TYPE_TRIAL_SHOP_SELECT] = _ => SubForm.CreateTrialShopSelect(),
        [SubForm.TYPE_TRIAL_SHOP_LIST] = _ => null,
        [SubForm.TYPE_TAPJOY] = _ => null,

        // Towns
        [SubForm.TYPE_LOOKOUT_SETTING] = realm => Staff(realm, MapChipData.CATEGORY_TOWER),
        [SubForm.TYPE_CART_SETTING] = realm => Staff(realm, MapChipData.CATEGORY_CART_PARK),
        [SubForm.TYPE_MINER_SETTING] = realm => Staff(realm, MapChipData.CATEGORY_MINE),
        [SubForm.TYPE_RESEARCHER_SETTING] = realm => Staff(realm, MapChipData.CATEGORY_LAB),
        [SubForm.TYPE_CART_SETTING_TARGET] = realm => SubForm.CreateCartSettingTarget(realm.FoundNeighbour()),
        [SubForm.TYPE_CART_SETTING_RES] = realm => SubForm.CreateCartSettingRes(realm.FoundNeighbour()),
        [SubForm.TYPE_RESEARCHER_SELECT] = realm => SubForm.CreateResearcherSelect(realm.World.GetSystem<ResearchSystem>().researches.First()),
        [SubForm.TYPE_FACILITY_INFO] = realm => SubForm.CreateFacilityInfo(realm.Find(MapChipData.CATEGORY_LAB)!),
        [SubForm.TYPE_FACILITY_LEVELUP] = realm => SubForm.CreateFacilityLevelup(realm.Find(MapChipData.CATEGORY_LAB)!, unlock: false),
        [SubForm.TYPE_FACILITY_LVUP_CONFIRM] = realm => SubForm.CreateFacilityLvupConfirm(realm.Find(MapChipData.CATEGORY_LAB)!),
        // This type has no menu of its own: town halls open that of all buildings.
        [SubForm.TYPE_TOWNHALL_LEVELUP] = _ => null,
        [SubForm.TYPE_BELONG_TOWN_SELECT] = realm => SubForm.CreateBelongTownSelect(realm.Find(MapChipData.CATEGORY_LAB)!),
        [SubForm.TYPE_NEW_TOWN_HALL] = realm => SubForm.CreateNewTownhall(realm.Town),
        [SubForm.TYPE_HOUSE_POLICY] = realm => SubForm.CreateHousePolicy(realm.People[0], realm.Land),
        [SubForm.TYPE_LAND_SETTING] = realm => SubForm.CreateLandSetting(realm.People[0], realm.Land),
        [SubForm.TYPE_ITEM_ADD_TO_TOWN_SELECT] = _ => SubForm.CreateItemAddToTownSelect(Data.itemData[1], 2),

        // People
        [SubForm.TYPE_RESIDENT_LIST] = _ => SubForm.CreateResidentList(SubForm.RESIDENT_LIST_MODE_NORMAL, townSwitch: true),
        [SubForm.TYPE_RESIDENT_PROFILE] =
            realm => SubForm.CreateResidentProfile(realm.People[0], SubForm.RESIDENT_CTRL_NORMAL, amount: 0, residents: realm.People),
        [SubForm.TYPE_RESIDENT_MENU] = realm => SubForm.CreateResidentMenu(realm.People[0]),
        [SubForm.TYPE_RESIDENT_GROW] = realm => SubForm.CreateResidentGrow(realm.People[0], realm.People, cacheTry: false),
        [SubForm.TYPE_POTENTIAL_UP] = realm => SubForm.CreatePotentialUp(realm.People[0], realm.People[1].human.jobId, 0),
        [SubForm.TYPE_EQUIPMENT] = realm => SubForm.CreateEquipment(realm.People[0], realm.People),
        [SubForm.TYPE_EQUIP_GROW] =
            _ => SubForm.CreateEquipGrow(Data.equipData.First(row => row is { category: EquipData.CATEGORY_WEAPON } && !row.Check(EquipData.FLAG_EMPTY)).id),
        [SubForm.TYPE_SKILL_SLOT] = realm => SubForm.CreateSkillSlot(realm.People[0], realm.People),
        [SubForm.TYPE_SKILL_SELECT] = realm => SubForm.CreateSkillSelect(realm.People[0], 0),
        [SubForm.TYPE_ITEM_BOX] = _ => SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_ITEM, SubForm.ITEM_BOX_MODE_NORMAL, townSwitch: true),
        [SubForm.TYPE_NEW_RESIDENT] = realm => SubForm.CreateNewResident(realm.People[2], realm.Town, SubForm.NEW_RESIDENT_MODE_NORMAL),
        [SubForm.TYPE_NEW_RESIDENT_SELECT] = realm => SubForm.CreateNewResidentSelect(realm.Town),
        [SubForm.TYPE_NEW_RESIDENT_FINDING_WAY_SELECT] = realm => SubForm.CreateNewResidentFindingWaySelect(realm.Town),
        [SubForm.TYPE_EVENT_NEW_RESIDENT] = realm => SubForm.CreateEventNewResident(realm.People[2], SubForm.EVENT_NEW_RESIDENT_MODE_NORMAL),
        [SubForm.TYPE_RELOCATION_SHOP] = realm => SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, realm.Town),
        [SubForm.TYPE_NEW_JOB_FIND] = realm => SubForm.CreateNewJobFind(realm.People[0].human.jobId, 0),
        [SubForm.TYPE_RESIDENT_LIST_SORT_CONDITION_SELECT] = _ => SubForm.CreateResidentListSortConditionSelect(6, [6, 3, 0]),
        [SubForm.TYPE_END_OF_LIFE] = realm =>
        {
            // The realm lets nobody fall, so a fall against the first monster of the table is
            // recorded before the menu about it is made.
            AISystem.RememberFall(realm.People[3], Data.monsterData[0]);
            return SubForm.CreateEndOfLife(realm.People[3]);
        },
        [SubForm.TYPE_REVIVAL] = realm => SubForm.CreateRevival(realm.People[6], realm.People[1]),
        [SubForm.TYPE_INHERIT_PRODUCTION] = realm => SubForm.CreateInheritProdction(realm.People[4], realm.People[5]),
        [SubForm.TYPE_MARRIAGE_SELECT] = realm => SubForm.CreateMarriageSelect(realm.Town, null),
        [SubForm.TYPE_MARRIAGE] = realm => SubForm.CreateMarriage(realm.Couple),
        [SubForm.TYPE_HUMAN_BORN] = realm => SubForm.CreateHumanBorn(realm.Family, realm.Child),
        [SubForm.TYPE_CHILD_GROWN] = realm => SubForm.CreateChildGrown(realm.Child),
        [SubForm.TYPE_CHILD_JOB_SELECT] = realm => SubForm.CreateChildJobSelect(realm.Child),
        [SubForm.TYPE_DAY_CARE_CENTER] = _ => SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null),
        [SubForm.TYPE_DATE_RESULT] =
            realm => SubForm.CreateDateResult(new Date { CoupleId = realm.Couple.Id, Result = Date.RESULT_SUCCESS, FriendlyRisingRate = 10 }),

        // Fights and monsters
        [SubForm.TYPE_DEPARTURE] = realm => SubForm.CreateDeparture(SubForm.DEPARTURE_MODE_DISPATCH, realm.People.Take(3), null),
        [SubForm.TYPE_CONQUEST_MEMBER_SELECT] = realm => SubForm.CreateConquestMemberSelect(realm.MakeConquest()),
        [SubForm.TYPE_FRIEND_CALL_SELECT] = _ => null,
        [SubForm.TYPE_BOSS_BATTLE_START] = _ => SubForm.CreateBossBattleStart(71),
        [SubForm.TYPE_GUERRILLA_DUNGEON] = realm => SubForm.CreateGuerrillaDungeon(realm.Hall, realm.MakeConquest()),
        [SubForm.TYPE_EXP_GET] =
            realm => SubForm.CreateExpGet([.. realm.People.Take(3)], [new BattleSystem.Prize(BattleSystem.PrizeType.Exp, 0, Param.Attack, 50)],
                allowWounded: true),
        [SubForm.TYPE_TREASURE_BOX_OPEN] = _ => SubForm.CreateTreasureBoxOpen("", new([new TreasureData.TreasureResult(new((int)DataTypes.Item, 1), 1)])),
        [SubForm.TYPE_SURVEY_SELECT] = realm => SubForm.CreateSurveySelect(realm.People[0], realm.Hall.cell.xi, realm.Hall.cell.yi),
        [SubForm.TYPE_SURVEY_RESULT] = realm => SubForm.CreateSurveyResult(new SurveyResult(new Survey([0], realm.People[0], 0, default))),
        [SubForm.TYPE_RETURN_FROM_SURVEY] = realm => SubForm.CreateReturnFromSurvey(realm.People[0]),
        [SubForm.TYPE_MONSTER_FRAM_LIST] = _ => SubForm.CreateMonsterFarmList(SubForm.MODE_FARM_READ_LIST, null, null),
        [SubForm.TYPE_ALLY_MONSTER_PROFILE] = realm => SubForm.CreateAllyMonsterProfile(realm.Monster),
        [SubForm.TYPE_ALLY_MONSTER_GROW] = realm => SubForm.CreateAllyMonsterGrow(realm.Monster),
        [SubForm.TYPE_MONSTER_GROW] = realm => SubForm.CreateMonsterGrow(null),
        [SubForm.TYPE_SELECT_FORM] = _ => SubForm.CreateSelectMonsterShop(),
        [SubForm.TYPE_EGG_HATCHING] = realm => SubForm.CreateEggHatching(realm.MakeEgg()),
        [SubForm.TYPE_MONSTER_EXPECTATION] = realm => SubForm.CreateMonsterExpectation(realm.MakeEgg()),
        [SubForm.TYPE_MONSTER_BORN] = realm => SubForm.CreateMonsterBorn(realm.MakeEgg()),
        [SubForm.TYPE_EGG_LIST] = realm => SubForm.CreateEggList(realm.Find(MapChipData.CATEGORY_LAB)!),
        [SubForm.TYPE_ARENA_RESULT_REWARD] = _ => SubForm.CreateArenaResultReward(true),
        [SubForm.TYPE_ARENA_RESULT_POINT] = _ => SubForm.CreateArenaResultPoint(true),
        [SubForm.TYPE_ARENA_HISTORY] = _ => SubForm.CreateArenaHistory(0),
        [SubForm.TYPE_CAMPAIGN_REWARD] = _ => SubForm.CreateCampaignReward(0),
        [SubForm.TYPE_CAMPAIGN_DEFEAT_LIST] = _ => SubForm.CreateCampaignDefeatList(0, 0),
        [SubForm.TYPE_FRIEND_THANK] = _ => null,
        [SubForm.TYPE_FRIEND_BYE] = _ => null,

        // These don't open a menu, but lead to something outside them.
        [SubForm.TYPE_CHAT] = _ => null,
        [SubForm.TYPE_FRIEND] = _ => null,
        [SubForm.TYPE_SITE] = _ => null,
        [SubForm.TYPE_EXIT] = _ => null,
        [SubForm.TYPE_WEB] = _ => null,
    };

    /// <summary>The kinds of menu by their names in small letters, such as "town_shop".</summary>
    public static readonly IReadOnlyDictionary<string, int> Types = typeof(SubForm).GetFields()
        .Where(field => field.Name.StartsWith(Prefix) && field is { IsLiteral: true, Name: not "TYPE_END" } && field.FieldType == typeof(int))
        .ToDictionary(field => field.Name[Prefix.Length..].ToLowerInvariant(), field => (int)field.GetRawConstantValue()!);

    /// <summary>Screens that are complete, though nothing in the game leads to them.</summary>
    public static readonly IReadOnlyDictionary<string, Action> Screens = new Dictionary<string, Action>
    {
        ["skirmish"] = () => AppData.GetInstance().Push(ExpeditionBattleForm.Create()),
        ["airship"] = () => FormManager.GetInstance().ChangeCurrentForm(new AirshipForm(), async: false),
        ["lesson"] = () =>
        {
            // A lesson is no form of its own but a bar in the main world, so it is added to that
            // world's InfoSystem and nothing is pushed.
            InfoSystem info = Worlds.Instance.Main.GetSystem<InfoSystem>();
            info.AddPopupBar(info.CreateTutorialBar(Data.tutorialData[0]));
        },
        ["widgets"] = () => Push(new WidgetsForm()),
        ["friend_list"] = () => Push(FriendData.GetInstance().GetCurrentForm()),
        ["keyboard"] = () => Push(KeyboardForm.MakeKeyboardForm(0, "Name", "", 12)),
        ["lineup"] = () => Push(new LineupForm()),
        ["match"] = () => Push(new MatchForm()),
        ["ranks"] = () => Push(new RankForm()),
        ["ranks_page"] = () => RankingForm.DoProcRanking(RankingForm.PROC_TYPE_OPEN, "1", ""),
        ["receive"] = () => Push(MigrationForm.CreateMigrationRecvOnly()),
        ["starting"] = () => Push(new SplashForm()),
        ["cloud_error"] = SplashForm.OpenDialogCloudError,
        ["game_service"] = () => Push(new SocialForm()),
        ["gameover"] = () => Push(new GameoverForm()),
        ["video"] = () => Push(SubForm.CreateTapjoy(SubForm.TAPJOY_SHOW_VIDEO)),
    };

    /// <summary>
    /// Goes straight to the form manager, while Open shows menus through AppData.
    /// </summary>
    private static void Push(FormBase screen) => FormManager.GetInstance().Push(screen);

    /// <summary>
    /// A type with an entry in openings_ is made by that entry alone, and a null from it is passed
    /// on as "nothing to show", not replaced by the general way. Only types without an entry, such
    /// as TYPE_NEW_GAME, are made from their number.
    /// </summary>
    public static SubForm? Create(SampleRealm realm, int type) => openings_.TryGetValue(type, out var open) ? open(realm) : SubForm.Create(type);

    /// <summary>
    /// Called in each frame: begins a new game by itself, and then opens the menu that a developer asked for, or, on a tour, one menu after the other.
    /// </summary>
    internal static void Update()
    {
        var state = AppData.GetInstance();
        // Before the title exists there is nothing to steer, and after the requested menu has
        // opened it must be left alone.
        if (state.frmBoot_ is not { } title || isDone_) return;
        // Starting the game takes several frames, and each pass does one step at most. Asking for
        // realm_ to be null limits this to the first start.
        if (title.State == BootForm.STATE_MENU && realm_ == null)
        {
            // If the menu for a new game is on top, it is closed with the result 0; if the title
            // itself is on top, the select key is pressed for it. With anything else on top the
            // frame passes without input.
            if (FormManager.GetInstance().GetTopForm() is SubForm { type_: SubForm.TYPE_NEW_GAME } name) name.Pop(0);
            else if (FormManager.GetInstance().GetTopForm() == title) Canvas.GetInstance().KeyClick(Canvas.KEY_SELECT);
            return;
        }
        // The order of these conditions matters: the counter comes last, so it stands still while
        // a form is changing or the game isn't on the stack yet. While it is negative, a tour's
        // menu is open and must not be closed by the lines below.
        if (FormManager.GetInstance().IsFormChanging() || FormManager.GetInstance().GetFormIndex(state.frmGame) < 0 || ++frames_ < 0) return;
        // Repeated in every counted frame from 0 on, because a new game brings up its messages one
        // by one. On a tour the same lines remove the menu whose picture was taken in the frame
        // before.
        Main.GetInstance().CancelGUI_Dialog();
        state.PopAllSubForms();
        CloseScreens(state.frmGame!);
        // A tour waits here again after each menu. Opening sets the counter to -30, 29 frames
        // bring it to -1 for the picture, and 41 more bring it to 40, so 70 counted frames lie
        // between two menus.
        if (frames_ < OpeningFrames) return;
        // The opening may have left the game in another state, so it is brought to its main one
        // before the realm is built and a menu is opened.
        if (state.frmGame!.state_ != GameForm.STATE_MAIN) state.frmGame.ChangeState(GameForm.STATE_MAIN);
        // Built at the first pass that gets here, when the counter is at 40, and reused from then
        // on. Building it again would put a second set of buildings and people into the same
        // world.
        realm_ ??= new SampleRealm(Worlds.Instance.Main);
        // A new town first opens questions of its own, which would cover the screen.
        if (Developer.Screen != null && frames_ < 2 * OpeningFrames) return;
        // Set before anything is opened, so that the next frame doesn't begin all over again.
        isDone_ = Developer.Tour == null;
        // tools/look waits for this line.
        if (isDone_) Log.Info("The showcase is open.");
        OpenNext(realm_);
    }

    /// <summary>Closes what lies above the map. Some menus open a screen of another kind, which would stay there behind the next menus.</summary>
    private static void CloseScreens(FormBase game)
    {
        var forms = FormManager.GetInstance();
        // Goes from the top down, so that removing a form doesn't shift those still to be removed.
        // With the game at index 1 and four forms in all, 3 and then 2 are closed, and the game
        // and what lies below it remain.
        for (int i = forms.GetFormsNum() - 1; i > forms.GetFormIndex(game); i--) forms.Pop(forms.GetForm(i));
    }

    /// <summary>
    /// Expects a realm that is ready and a screen that has been cleared. After the last stop of a
    /// tour it ends the program, which happens only once the closing frames have passed again, so
    /// the last picture is already written by then.
    /// </summary>
    private static void OpenNext(SampleRealm realm)
    {
        // The first wish that is set wins: a menu, then a screen, then a fight, and a tour only if
        // none of these is given. A screen is looked up by its name, and an unknown name throws.
        // The fight sends five people against the boss, in a battle world of its own.
        if (Developer.Menu is { } menu) Open(menu);
        else if (Developer.Screen is { } screen) Screens[screen]();
        else if (Developer.IsFight) AppData.GetInstance().Push(BattleForm.CreateBossBattle(new World(Systems.Battle), realm.MakeConquest(5), guerrilla: true));
        else if (tour_ < Types.Count)
        {
            // An empty list of stops means the whole tour. A menu that isn't wanted costs a single
            // frame, because the counter is left as it is and the next Update comes straight back
            // here.
            if (Developer.TourStops.Length > 0 && !Developer.TourStops.Contains(Types.Keys.ElementAt(tour_)))
            {
                tour_++;
                return;
            }
            // The index moves on with the opening, so KeepPicture has to look one place back for
            // the name. Keys and Values of Types list their entries in the same order, which both
            // uses rely on.
            Open(Types.Values.ElementAt(tour_++));
            // Starts the time in which the menu can come to rest. Update leaves it open until the
            // counter is back at 0.
            frames_ = -TourFrames;
        }
        else Environment.Exit(0);
    }

    private static void Open(int type)
    {
        // Null comes from the entries in openings_ that have nothing to show here. On a tour the
        // waiting time passes all the same, but then no menu is on top and no picture is kept.
        if (Create(realm_!, type) is { } menu) AppData.GetInstance().Push(menu);
        else Log.Info("This menu has something to show only with a server.");
    }

    /// <summary>Called when a frame has been drawn: on a tour it keeps the picture once the menu has come to rest.</summary>
    internal static void KeepPicture()
    {
        // Only -1 will do, the last frame before Update closes the menu; the counter gets there
        // only on a tour. The check of the top form skips stops that opened no menu, and tour_
        // must be at least 1 for the look back at the name.
        if (frames_ != -1 || tour_ == 0 || FormManager.GetInstance().GetTopForm() is not SubForm) return;
        lumet.host.IWindow window = lumet.host.Platform.Host.Window;
        // Four bytes for each pixel: a window of 320 by 240 needs 307,200.
        byte[] pixels = new byte[window.Width * window.Height * 4];
        lumet.host.Platform.Host.Gpu.ReadTexture(0, 0, 0, window.Width, window.Height, pixels);
        // The fourth byte of each pixel, at 3, 7, 11 and so on, is set to full, so the picture is
        // opaque whatever transparency was left from drawing.
        for (int i = 3; i < pixels.Length; i += 4) pixels[i] = 255;
        // Does nothing if the folder is already there, so it can run for each picture.
        Directory.CreateDirectory(Developer.Tour!);
        // Named after the menu on the screen, such as "egg_list.png". A picture from an earlier
        // tour in the same folder is overwritten.
        File.WriteAllBytes(Path.Combine(Developer.Tour!, Types.Keys.ElementAt(tour_ - 1) + ".png"), Texture.EncodePng(pixels, window.Width, window.Height));
    }

    /// <summary>
    /// The four categories asked for in openings_ are the ones that SampleRealm builds in its
    /// constructor, so Find has a building to give for each. A further category would have to be
    /// added there too.
    /// </summary>
    private static SubForm? Staff(SampleRealm realm, int category) => SubForm.CreateStaffAssignForm(realm.Find(category));
}

/*
 * Draws the signs over facilities that open a menu, and opens that menu when one is touched.
 * DrawSpecialFacility decides for each building whether it gets a named sign, a nameless one or
 * none, asks Signs for a free place, and then adds extras such as mission counts, the campaign
 * timer or the battle score. The sign's touch arguments carry the facility's id, which the touch
 * handler turns back into an entity for OpenSpecialFacility. That method picks the form by
 * category, and the dungeon categories build a new conquest for it first.
 */
using System.Globalization;
using model.conquest;
using resource;
using system;
using system.form;

namespace ecs;

// Facilities whose sign opens a menu, such as shops.
public sealed partial class FacilitySystem
{
    /// <summary>
    /// Compared with a child's State after a cast to int, so it has to keep step with the numbering
    /// of that enum.
    /// </summary>
    private const int Grown = 1;
    private const int GuerrillaConquestId = int.MaxValue - 1;
    /// <summary>
    /// Used twice: CreateEndlessDungeon gives it to the new conquest, and DrawSpecialFacility
    /// searches for it to hide the sign while such a conquest exists. Both must use the same value.
    /// </summary>
    private const int EndlessConquestId = -1;
    /// <summary>
    /// Distances from the middle of the view, not full sizes: the area that counts as pointed at is
    /// about 120 wide and 140 high. On a view 640 wide, a building at x 379 is named and one at 380
    /// isn't.
    /// </summary>
    private const int NamedWidth = 60, NamedHeight = 70;
    /// <summary>
    /// How wide a sign with a name is, how wide its letters may be, and how much of a nameless sign's picture is empty at each side and at the top.
    /// </summary>
    private const int NameWidth = 66, LettersWidth = 63, EmptySide = 16, EmptyTop = 9;

    /// <summary>
    /// Scratch font that DrawSignName fills anew on each call, so nothing should rely on its size
    /// between calls.
    /// </summary>
    private static readonly Font signFont_ = new();

    /// <summary>Which sign a place has, so that a street of them can be told apart.</summary>
    private static int GetSign(int category) => category switch
    {
        MapChipData.CATEGORY_TROPHY or MapChipData.CATEGORY_RANKING or MapChipData.CATEGORY_COLLECTOR_HALL => 1,
        MapChipData.CATEGORY_VALUABLESHOP => 2,
        MapChipData.CATEGORY_BLACKSMITH or MapChipData.CATEGORY_EQUIP_EXCHANGE => 3,
        MapChipData.CATEGORY_JOB or MapChipData.CATEGORY_INHERIT or MapChipData.CATEGORY_FRIEND_CENTER => 4,
        MapChipData.CATEGORY_MATRIAL_SHOP or MapChipData.CATEGORY_BUYER_SHOP or MapChipData.CATEGORY_TRIAL_SHOP or MapChipData.CATEGORY_MONSTER_SHOP => 5,
        MapChipData.CATEGORY_COIN_TRADE => 6,
        MapChipData.CATEGORY_MONSTER_FARM or MapChipData.CATEGORY_MONSTER_MIX => 7,
        MapChipData.CATEGORY_RELOCATION_SHOP => 8,
        MapChipData.CATEGORY_DUNGEON_ENDLESS or MapChipData.CATEGORY_DUNGEON_DADOD or MapChipData.CATEGORY_DUNGEON_LUMET => 9,
        MapChipData.CATEGORY_SLOT_HOUSE => 10,
        MapChipData.CATEGORY_DAY_CARE_CENTER or MapChipData.CATEGORY_DATE_SPOT => 11,
        _ => 0,
    };

    /// <summary>
    /// Runs for one facility per call. The order matters: the sign's place is searched first,
    /// because a failed search can still change isNamed, and the picture, the touch margins and the
    /// extras all depend on its final value.
    /// </summary>
    private void DrawSpecialFacility(Graphics g, Entity facility)
    {
        Pos pos = AppData.ToScreenPos(world_, facility.position, offsetsByCamera: true);
        MapChipData chip = facility.mapChip.data;
        // The box tested is 140 by 64 around the building's screen position. Unexplored buildings
        // get no sign, nor does an endless dungeon while its conquest is found.
        if (!apdat_.IsInOffscreen(pos.x - 70, pos.y - 32, 140, 64) || !IsExplored(facility)
            || chip.category == MapChipData.CATEGORY_DUNGEON_ENDLESS
                && world_.GetSystem<DungeonConquestSystem>().SearchConquest(EndlessConquestId) != null)
            return;
        // A building shows its name only when the player points at it: many names would hide a street. Without a mouse, the middle of the view is the pointer.
        GameForm screen = apdat_.frmGame;
        bool isSelected = facility == selectFacility_, isNamed = isSelected || facility == pointedPlace_
            || canvas_.GetCurrentInputDevice() != Canvas.InputDevices.Mouse
            && Math.Abs(pos.x - screen.GetGameWidth() / 2) < NamedWidth && Math.Abs(pos.y - screen.GetGameHeight() / 2) < NamedHeight;
        // The children are not filtered by facility, so one grown child anywhere marks each day
        // care center.
        bool isGrown = chip.category == MapChipData.CATEGORY_DAY_CARE_CENTER
            && world_.GetSystem<FamilySystem>().EnumerateAllChildren().Any(child => (int)child.State == Grown);
        // The heart over a grown child leads to the same menu as the place's own sign: one of them is enough.
        if (isGrown && !isNamed) DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.ReadyButton, 1, ButtonIds.Grown, facility, offsetY: -26);
        // A building that isn't named needs IsCalling to earn a sign, and a day care center
        // already showing the heart gets none.
        if (!isNamed && (isGrown || !IsCalling(facility))) return;
        (int X, int Y)? move = isNamed ? Signs.Find(pos.x, pos.y - 56, NameWidth, SignHeight) : null;
        if (move == null)
        {
            // There was no room at full width, or the building wasn't named to begin with. A
            // building that is only pointed at drops to the nameless picture, while the selected
            // one keeps its name. The second search uses the default size, and if that fails too,
            // the selected building's sign is drawn unmoved.
            isNamed = isSelected;
            move = Signs.Find(pos.x, pos.y - 56);
        }
        // If there's no room for a building's sign, the sign is only drawn once the player has touched the building.
        if (move == null && !isSelected) return;
        (int x, int foot) = (pos.x + (move?.X ?? 0), pos.y + (move?.Y ?? 0) + bob - 56);
        // bob is taken off again, so that Signs gets the resting place and not the shifted height
        // at which the picture is drawn.
        if (isSelected) Signs.Choose(x, foot - bob, NameWidth, SignHeight);
        // Negative margins shrink the touch area of a nameless sign by the empty border of its
        // picture, 16 at each side and 9 at the top, so a touch beside it isn't caught. A named
        // sign keeps its full area.
        int side = isNamed ? 0 : -EmptySide;
        // Pictures come in pairs, named first: sign 3 uses frame 6 with a name and 7 without.
        // Categories that GetSign doesn't list share frames 0 and 1.
        apdat_.resGame.DrawTouchButton(
            g, GameView.ID_BUTTON, x, foot, ResGame.FacilityMenu, 2 * GetSign(chip.category) + (isNamed ? 0 : 1), ButtonIds.SpFacility, CenterBottom,
            dynamic: true,
            option: TouchOption.Create(GetButtonArgs(AppData.RSRES_GAME, ResGame.FacilityMenu, facility.id)).Margin(side, side, isNamed ? 0 : -EmptyTop, 0),
            alignment: CenterBottom);
        if (isNamed) DrawSignName(g, chip.name, x, foot);
        // Mission and trophy counts wait for a named sign, while the campaign and ranking extras
        // come with either kind. isNamed may have been lowered by the search above.
        switch (chip.category)
        {
            case MapChipData.CATEGORY_MISSION when isNamed:
                DrawMissions(g, pos);
                break;
            case MapChipData.CATEGORY_CAMPAIGN:
                DrawCampaign(g, facility, pos);
                break;
            case MapChipData.CATEGORY_RANKING:
                DrawRanking(g, pos);
                break;
            case MapChipData.CATEGORY_TROPHY when isNamed:
                DrawTrophies(g, pos);
                break;
        }
    }

    /// <summary>
    /// Draws a name in the middle of its sign. Letters have whole dots, so while the map is zoomed the name doesn't grow and shrink as evenly as the sign.
    /// </summary>
    internal static void DrawSignName(Graphics g, string name, int x, int foot)
    {
        // Starts from the font in use, so a size shrunk for an earlier name doesn't carry over.
        // The loop then takes one off the height until the name fits in 63, but stops at 4, where
        // a very long name may still stick out.
        g.GetFont(signFont_);
        while (signFont_.GetHeight() > 4 && signFont_.StringWidth(name) > LettersWidth) signFont_.SetSize(signFont_.GetHeight() - 1, usePreset: false);
        g.PushFont(signFont_);
        g.DrawString(name, x, foot - 16, CenterMiddle, AppData.ColorWhite);
        g.PopFont();
    }

    private void DrawMissions(Graphics g, Pos pos)
    {
        (int done, int all) = MissionSystem.ToDayMissionCount();
        apdat_.resGame.DrawSebAnchor(g, pos.x + 1, pos.y + 8, ResGame.ExplainPlate, 0, CenterMiddle);
        // Two ints and a slash need at most 11 + 1 + 11 = 23 characters, so the text fits in 24
        // without a string being made for each drawing.
        Span<char> text = stackalloc char[24];
        text.TryWrite($"{done}/{all}", out int length);
        apdat_.resCom.DrawNum(g, text[..length], pos.x + 1, pos.y + 8, ResCom.DigitsMedium, CenterMiddle);
    }

    private void DrawCampaign(Graphics g, Entity facility, Pos pos)
    {
        FriendCampaignSystem campaigns = world_.GetSystem<FriendCampaignSystem>();
        // Comes before the checks below, so the cleared button shows even when there is no current
        // campaign or a sign covers the plate.
        if (FriendCampaignSystem.clearAnnounce)
            DrawFacilityButton(g, AppData.RSRES_GAME, ResGame.CampaignCleared, 0, ButtonIds.Campaign, facility);
        // The plate isn't drawn behind a sign: text lies over all pictures, so the plate's text would be seen in the sign.
        if (campaigns.GetCurrentCampaignData() is not { } campaign
            || Signs.Covers(pos.x - 24, pos.y + 10) || Signs.Covers(pos.x + 4, pos.y + 10) || Signs.Covers(pos.x + 28, pos.y + 10))
            return;
        // The plate's picture has an hourglass, so its text does without the word "until".
        string text = campaign.IsRewardGet
            ? Language.LT("達成 / また次回")
            : apdat_.FormatDateTime(campaigns.GetRestCampaignTime(), 0, Language.Japanese(), appendZero: false, removeSec: false);
        g.PushFont(10);
        apdat_.resCom.DrawSebAnchor(g, pos.x + 1, pos.y + 8, ResCom.TimerPlate, 0, CenterMiddle);
        // The plate is drawn by its middle, but AddPlate gets its bottom edge: a plate 20 high
        // ends at pos.y + 18. Registering it lets Signs take the plate into account.
        short[] plate = apdat_.resCom.seb[ResCom.TimerPlate].GetBoundingRect(0);
        Signs.AddPlate(pos.x + 1, pos.y + 8 + plate[3] / 2, plate[2], plate[3]);
        g.DrawString(text, pos.x + 1, pos.y + 8, CenterMiddle, AppData.ColorWhite);
        g.PopFont();
    }

    private void DrawRanking(Graphics g, Pos pos)
    {
        BattleScoreSystem scores = world_.GetSystem<BattleScoreSystem>();
        // The invariant culture keeps the comma as separator whatever the device's language:
        // 1234567 becomes 1,234,567, and zero is still drawn as 0. The right anchor makes longer
        // scores grow to the left.
        apdat_.resCom.DrawNum(
            g, scores.GetBattleScore().ToString("#,0", CultureInfo.InvariantCulture), pos.x + 36, pos.y - 30, ResCom.DigitsMedium,
            Graphics.ANCHOR_RIGHT);
        // The score above is drawn in any case. Only the balloon asking to register it depends on
        // a named server and on nothing having been sent today.
        if (!GameNetwork.IsServerNamed || scores.IsSentBattleScoreToday()) return;
        g.PushFont(10);
        apdat_.resGame.DrawSebAnchor(g, pos.x + 1, pos.y + bob - 100, ResGame.RankingBalloon, 0, CenterMiddle);
        g.DrawString(Language.LT("本日分を登録"), pos.x + 1, pos.y + bob - 100, CenterMiddle, AppData.ColorBlack);
        g.PopFont();
    }

    private void DrawTrophies(Graphics g, Pos pos)
    {
        int count = world_.GetSystem<TrophySystem>().ReceivableCount;
        if (count <= 0) return;
        // The text is fitted to the plate, so the width is read from the picture. At a width of
        // 60, the plate starts 30 left of pos.x and the text gets 54, with 3 free at each end.
        int width = apdat_.resGame.GetImage(ResGame.ExplainPlate, 0, 0)?.GetWidth() ?? 0;
        (int left, int y) = (pos.x - width / 2, pos.y + bob + 8);
        g.PushFont(10);
        apdat_.resGame.DrawSebAnchor(g, left, y, ResGame.ExplainPlate, 0, Graphics.ANCHOR_LEFT | Graphics.ANCHOR_MIDDLE);
        g.SetColor(AppData.ColorWhite);
        g.DrawText(Language.LT("達成 <0>件", count.ToString()), left + 3, y, width - 6, CenterMiddle);
        g.PopFont();
    }

    /// <summary>
    /// Campaign and colosseum pass a method that makes the form, not a finished form, so
    /// PushSubFormWithCheckVersionUp decides when it is made. They therefore return before the
    /// common Show.
    /// </summary>
    internal void OpenSpecialFacility(Entity facility)
    {
        MapChipData chip = facility.mapChip.data;
        switch (chip.category)
        {
            case MapChipData.CATEGORY_CAMPAIGN:
                SubForm.PushSubFormWithCheckVersionUp(SubForm.CreateCampaign);
                return;
            case MapChipData.CATEGORY_COLOSSEUM:
                SubForm.PushSubFormWithCheckVersionUp(SubForm.CreateArenaSelect);
                return;
            case MapChipData.CATEGORY_FRIEND_CENTER:
                apdat_.Show(FriendForm.CreateFriendMenuSelect());
                return;
        }
        // An unlisted category gives null, and so does CreateEndlessDungeon when the data has no
        // endless row, so null can reach Show. A new category needs an entry here, and one in
        // GetSign if it is to have its own sign.
        apdat_.Show(chip.category switch
        {
            MapChipData.CATEGORY_VALUABLESHOP => SubForm.CreateValuableListShop(),
            MapChipData.CATEGORY_TROPHY => SubForm.CreateTrophy(),
            MapChipData.CATEGORY_MISSION => SubForm.CreateMissionSelect(),
            MapChipData.CATEGORY_BLACKSMITH => SubForm.CreateItemBox(SubForm.ITEM_BOX_TAB_EQUIP, SubForm.ITEM_BOX_MODE_BLACK_SMITH, townSwitch: true),
            MapChipData.CATEGORY_RANKING => SubForm.CreateBattleScoreRankingSend(),
            MapChipData.CATEGORY_JOB => SubForm.CreateJobShopList(),
            MapChipData.CATEGORY_MATRIAL_SHOP => SubForm.CreateMaterialShopList(),
            MapChipData.CATEGORY_TRIAL_SHOP => SubForm.CreateTrialShopSelect(),
            MapChipData.CATEGORY_INHERIT => SubForm.CreateInheritSelect(),
            MapChipData.CATEGORY_MONSTER_FARM => SubForm.CreateMonsterFarmList(0, facility, null),
            MapChipData.CATEGORY_COIN_TRADE => SubForm.CreateCoinTradeShop(),
            MapChipData.CATEGORY_MONSTER_MIX => SubForm.CreateMonsterGrow(null),
            MapChipData.CATEGORY_MONSTER_SHOP => SubForm.CreateSelectMonsterShop(),
            MapChipData.CATEGORY_DUNGEON_DADOD or MapChipData.CATEGORY_DUNGEON_LUMET => CreateSurpriseDungeon(facility),
            MapChipData.CATEGORY_DUNGEON_ENDLESS => CreateEndlessDungeon(facility),
            MapChipData.CATEGORY_SLOT_HOUSE => SubForm.CreateSlotHouse(),
            MapChipData.CATEGORY_RELOCATION_SHOP => SubForm.CreateRelocationSelect(SubForm.RELOCATION_SELECT_MODE_NORMAL, null),
            MapChipData.CATEGORY_EQUIP_EXCHANGE => SubForm.CreateEquipExchange(),
            MapChipData.CATEGORY_BUYER_SHOP => SubForm.CreateBuyerShop(),
            MapChipData.CATEGORY_COLLECTOR_HALL => SubForm.CreateCollectionList(SubForm.COLLECTION_LIST_MODE_READONLY, null, null),
            MapChipData.CATEGORY_DAY_CARE_CENTER => SubForm.CreateDayCareCenter(SubForm.DAY_CARE_CENTER_MODE_NORMAL, null),
            MapChipData.CATEGORY_DATE_SPOT => SubForm.CreateDateSpot(),
            _ => null,
        });
    }

    /// <summary>
    /// The conquest has the same id and level 1 for both surprise dungeon categories; only the
    /// facility handed to the form differs.
    /// </summary>
    internal static SubForm CreateSurpriseDungeon(Entity facility) => SubForm.CreateGuerrillaDungeon(facility, new BossConquest
    {
        id = GuerrillaConquestId,
        level = 1,
        maxMembersNum = BossConquestSystem.GetMaxMembersNum(),
    });

    /// <summary>The way into one of the endless dungeons, a different one each time.</summary>
    internal static SubForm? CreateEndlessDungeon(Entity facility)
    {
        // Rows may be null, hence the ?. in the test. With no endless row the method ends before a
        // random index is drawn from an empty array.
        DungeonData[] rows = Array.FindAll(Data.dungeonData, row => row?.Check(DungeonData.FLAG_ENDLESS) == true);
        if (rows.Length == 0) return null;
        // Drawn afresh on each call, so opening the menu again can offer another dungeon, or the
        // same one by chance.
        DungeonData row = rows[Random.Rand(rows.Length)];
        // dataId names the row of dungeon data, while dungeonId is the entity id of the building
        // entered. The level starts one above the row's minimum: minExtraLv 100 gives 101.
        return SubForm.CreateConquestMemberSelect(new DungeonConquest
        {
            id = EndlessConquestId,
            dataId = row.id,
            dungeonId = facility.id,
            level = row.minExtraLv + 1,
            maxMembersNum = DungeonConquestSystem.GetMaxMembersNum(),
            dungeonObjectQueue = new ext.util.PriorityQueue<GameObject>(new GameObjectComparer()),
            gotTreasureDataIds = new Queue<int>(),
        });
    }
}

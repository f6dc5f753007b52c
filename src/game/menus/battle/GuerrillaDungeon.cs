/*
 * Offers the bosses whose chip id matches the dungeon's map chip and whose term is running, and
 * sends one town's party against the chosen one. OnInit makes an empty party for each town, then
 * fills specialBosses_ through a connection; as long as that list is empty, the drawing shows the
 * caretaker and the member, boss and challenge keys do nothing. OnUpdate moves boss_ or passes
 * Party to the resident list, and ChallengeSpecialBoss takes the stamina and replaces this menu
 * with the battle. Cost and level are worked out anew wherever they are needed, so the drawing and
 * the challenge follow the same rules.
 */
using game.ui;
using lumet.tarn.system;
using model.conquest;

namespace form;

/// <summary>Special bosses, offered at certain times.</summary>
[Menu(SubForm.TYPE_GUERRILLA_DUNGEON, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class GuerrillaDungeon(Entity? dungeon = null, Conquest? conquest = null) : PartyMenu
{
    /// <summary>
    /// LevelDefeats divides in whole numbers: a boss of level 10 still has level 10 after 4
    /// defeats, 11 after 5 and 12 after 10.
    /// </summary>
    private const int SurpriseConquestId = 99999, LevelDefeats = 5, CaretakerChara = 17;

    /// <summary>
    /// OnInit closes the menu when this is null or has no map chip; the other members dereference
    /// it without a check and count on that.
    /// </summary>
    private readonly Entity? dungeon_ = dungeon;
    /// <summary>
    /// Supplies the member limit for the drawing and goes along to the resident list. The fight
    /// itself gets a BossConquest of its own.
    /// </summary>
    private readonly Conquest? conquest_ = conquest;
    private SpecialBossData[] specialBosses_ = [];
    /// <summary>
    /// Index into specialBosses_, valid only while that isn't empty. The modulo in OnUpdate keeps
    /// it below the count.
    /// </summary>
    private int boss_;

    /// <summary>
    /// The count of entitiesList_ is tested first because Party indexes that list, which is empty
    /// before OnInit has filled it.
    /// </summary>
    public override long FirstTouch => TouchComponent.GetKey(
        GameView.ID_KEYCLICK, GameView.VALUE_KEY | (entitiesList_.Count > 0 && Party.Count > 0 ? KEY_BIT_USER2 : KEY_BIT_USER1));

    private bool IsRoomDungeon => dungeon_!.mapChip.data.IsLumetDungeon;

    protected override void OnInit()
    {
        if (dungeon_ is not { hasMapChip: true } dungeon)
        {
            // Without a map chip there is no id to match bosses against, so nothing else is set
            // up.
            Pop();
            return;
        }
        // Writes select_ through the ref property. Party uses it as an index, so entitiesList_ has
        // to keep the order of Towns.towns.
        TownIndex = Towns.currentIndex;
        entitiesList_ = CreateParties();
        // Whether a boss appears may depend on the day, which counts by the server's clock.
        Connect(() => LumetBase.GetInstance()?.ConnectTime(), () => specialBosses_ =
            [.. Data.specialBossData.Where(boss => boss != null && boss.chipId == dungeon.mapChip.dataId
                && apdat_.CheckTerm(boss.AppearTerm, allowNoTerm: true))]);
    }

    /// <summary>
    /// Depends on the size of the party, so it can change after each choice of members. At 0 or
    /// less there is neither a button nor a fight.
    /// </summary>
    private int GetStaminaCost(SpecialBossData spBoss) => world_.GetSystem<GuerrillaSystem>().CalcCost(dungeon_!, spBoss, Party.Count);

    /// <summary>The more often a boss has been defeated, the stronger it comes back.</summary>
    private static int GetLevel(SpecialBossData spBoss) => spBoss.level + spBoss.GetDefeatCount() / LevelDefeats;

    protected override void OnUpdate()
    {
        int count = specialBosses_.Length;
        // Wraps at both ends. With 3 bosses, right from 2 gives 3 % 3 = 0, and left from 0 gives 2
        // % 3 = 2; adding the count first avoids a negative remainder.
        if (count > 1 && canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT)) boss_ = (boss_ + 1) % count;
        else if (count > 1 && canvas_.CheckKeyRepeat(Canvas.KEY_LEFT)) boss_ = (boss_ + count - 1) % count;
        else if (count > 0 && canvas_.CheckKeyPulse(Canvas.KEY_USER1))
        {
            // Whoever comes back with a party means to set out: the focus frame then begins at the button for that.
            view_.LeaveFocus();
            apdat_.Push(CreateResidentList(RESIDENT_LIST_MODE_CONQUEST_MEMBER_SELECT, members: Party, conquest: conquest_, townSwitch: true));
        }
        else if (count > 0 && canvas_.CheckKeyPulse(Canvas.KEY_USER2)) ChallengeSpecialBoss(specialBosses_[boss_]);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// All checks come before the first change, so a refused challenge costs nothing.
    /// </summary>
    private void ChallengeSpecialBoss(SpecialBossData row)
    {
        int cost = GetStaminaCost(row);
        // The key arrives here even if no button was drawn, so the cost is tested again.
        if (cost <= 0 || !apdat_.CheckStamina(cost)) return;
        if (Party.Count == 0)
        {
            Toast.Add(LT("出場メンバーを選択してください"), Toast.COLOR_AQUA);
            return;
        }
        apdat_.SubStamina(cost);
        // Closing this menu before the push lets the battle take its place, and saving after
        // SubStamina records the payment before the fight begins.
        Pop();
        apdat_.Save();
        PositionComponent place = dungeon_!.position;
        // Worked out once, so that the monster and the BossConquest carry the same level.
        int level = GetLevel(row);
        Entity boss = world_.CreateEnemyMonster(place.x, place.y, place.z, Direction.RIGHT, row.boss, enemybase: null, 1, level,
            maxLevel: Define.MAX_MONSTER_LEVEL);
        apdat_.Push(BattleForm.CreateBossBattle(new World(Systems.Battle), new BossConquest
        {
            id = SurpriseConquestId,
            areaDataId = -1,
            spBossDataId = row.id,
            level = level,
            bossId = boss.id,
            townId = Towns.currentTown!.town.id,
            memberIds = [.. Party.Select(member => member.id)],
            followerDataIds = BossConquestSystem.GetFollowerIdsGuerrilla(row),
        }, guerrilla: true));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        apdat_.SetOffsetPosCenter(g, 236, 216);
        g.SetColor(AppData.ColorWhite);
        apdat_.resCom.DrawSeb(g, 0, 0, ResCom.DungeonWindow);
        if (specialBosses_.Length > 0) DrawSpecialBoss(g, specialBosses_[boss_]);
        else
        {
            g.DrawString2(LT(IsRoomDungeon ? "ルメットの間" : "ペルゾダンジョン"), 120, 9, Graphics.ANCHOR_CENTER);
            apdat_.resCom.DrawSeb(g, 2, 46, ResCom.MasterHall);
            DrawEventChara(g, 118, 152, CaretakerChara);
            TextLayout.Draw(g, LT("今日は開催してないよ。<br>違う日にまた来てね。"), 3, 164, 230, 47, AppData.ColorWhite, 4, anchor: Centre);
        }
        DrawStaminaGauge(g, isAlone: true);
    }

    private void DrawSpecialBoss(Graphics g, SpecialBossData row)
    {
        apdat_.resCom.DrawSeb(g, 3, 45, ResCom.BossBackdrop);
        g.DrawString2(LT(IsRoomDungeon ? "ルメットの間" : "ペルゾダンジョン"), 60, 9, Graphics.ANCHOR_CENTER);
        // A missing AppearTerm counts as having no weekday term.
        bool isOnlyToday = Array.Exists(row.AppearTerm ?? [], term => term[0] == (int)ext.util.Script.Type.RealDayOfWeek);
        g.DrawString2(!IsRoomDungeon ? LT("ゲリラ出現") : isOnlyToday ? LT("<0>限定", AppData.WEEK_NAME[apdat_.GetRealDayOfWeek()]) : AppData.WEEK_NAME[0],
            180, 9, Graphics.ANCHOR_CENTER);
        // A difficulty outside the table leaves the text empty instead of throwing; the reward
        // beside it works the same way.
        g.DrawString2(LT("難易度  <0>", LT(Define.GUERRILLA_DUNGEON_DIFFICULTY.ElementAtOrDefault(row.difficulty) ?? "")), 16, 28);
        g.DrawString2(LT("報酬 <0>", LT(Define.GUERRILLA_DUNGEON_REAWRD.ElementAtOrDefault(row.difficulty) ?? "")), 145, 28);
        g.PushFont(10);
        TextLayout.Draw(g, row.title + " " + (boss_ + 1) + "/" + specialBosses_.Length, 30, 50, 178, 20, AppData.ColorWhite, 0, anchor: Centre);
        DrawArrowLR(g, 59, 190, 18, Graphics.ANCHOR_MIDDLE, GameView.VALUE_KEY | KEY_BIT_LEFT, GameView.VALUE_KEY | KEY_BIT_RIGHT);
        g.PopFont();
        DrawMemberBox(g, 10, 74, Party.Count, conquest_!.maxMembersNum, KEY_BIT_USER1);
        g.PushClip(14, 48, 208, 138);
        // Members line up leftwards from 118 in steps of 24. The sixth stands at 118 - 120 = -2,
        // where the clip starting at 14 cuts off what sticks out.
        for (int i = 0; i < Math.Min(Math.Min(Party.Count, conquest_.maxMembersNum), MembersInRow); i++)
            DrawHuman(g, Party[i], 118 - 24 * i, 153, 0, ResChara.ArmedWait, Direction.RIGHT, loopCounter_);
        g.PopClip();
        DrawFollowers(g, row);
        DrawMonsterEx(g, Data.monsterData[row.boss], 186, 162, 0, Direction.DOWN, loopCounter_, XL_SizeScale: 40);
        EnemyBaseSystem.DrawLevelBox(g, GetLevel(row), 204, 164);
        DrawPanelBox(g, 140, 75, 92, 36);
        g.PushFont(10);
        TextLayout.Draw(g, row.comment, 142, 76, 88, 34, AppData.ColorBlack, 4, anchor: Centre);
        g.PopFont();
        if (row.IsClear)
        {
            g.PushFont(8);
            g.SetColor(AppData.ColorAqua);
            g.DrawStringBold(LT("ｸﾘｱ済"), 186, 148, AppData.ColorBlack, Graphics.ANCHOR_CENTER);
            g.PopFont();
        }
        if (GetStaminaCost(row) is > 0 and var cost) DrawChallengeButton(g, cost, KEY_BIT_USER2);
    }

    /// <summary>All who may come along stand beside the boss, a little further back.</summary>
    private void DrawFollowers(Graphics g, SpecialBossData row)
    {
        // Only the first row of enemyTable is read, and at most two of its entries are drawn, 30
        // to either side of the boss at 186. A null or empty table draws nobody.
        if (row.enemyTable is not [var followers, ..]) return;
        for (int i = 0; i < Math.Min(followers.Length, 2); i++)
            DrawMonsterEx(g, Data.monsterData[followers[i][0]], i == 0 ? 156 : 216, 150, 0, Direction.DOWN, loopCounter_, XL_SizeScale: 40);
    }

    public static bool CanShareGuerrilla() => false;
}

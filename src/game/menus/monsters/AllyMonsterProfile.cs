/*
 * Shows one monster of a town, with either its values or its skill slots, and handles the keys for
 * both. OnInit lets FindTownMonsters gather the neighbours and sets up the skill list, whose rows
 * DrawAllyMonsterSkillListBox draws. OnUpdate then reads the keys: left and right change monster_,
 * the others open further menus, switch shownSide_ or act on a slot. shownSide_ decides which keys
 * count and whether OnDraw calls DrawMonsterStatus or DrawMonsterSkills. select_ is the slot index
 * that the list, the skill actions and the explanation share.
 */
using game.ui;

namespace form;

/// <summary>A monster that lives with a town: its values or its skills.</summary>
[Menu(SubForm.TYPE_ALLY_MONSTER_PROFILE, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class AllyMonsterProfile(Entity? monster) : AllyMonsterMenu(monster)
{
    private const int ALLY_MONSTER_PROFILE_MODE_STATUS = 0, ALLY_MONSTER_PROFILE_MODE_SKILL = 1;
    private const int ALLY_MONSTER_PROFILE_SKILL_BOX_WIDTH = 114, ALLY_MONSTER_PROFILE_SKILL_BOX_HEIGHT = 16, MonsterSkillRows = 5;
    /// <summary>
    /// The values are drawn in this order, 14 pixels apart from y 69, so the seventh row starts at
    /// 153. The box behind them ends at 169, and an eighth row, starting at 167, would run out of
    /// it.
    /// </summary>
    private static readonly int[] monsterParams_ = [Param.HP, Param.MP, Param.Attack, Param.Defense, Param.Agility, Param.Luck, Param.Dexterity];

    private int MaxMonsterSlots => MonsterSystem.GetMostSkillSlots(monster_!);

    /// <summary>Values or skills: one of ALLY_MONSTER_PROFILE_MODE_….</summary>
    private int shownSide_;

    protected override void OnInit()
    {
        // FindTownMonsters has already closed the menu when it answers false, so nothing more is
        // set up.
        if (!FindTownMonsters()) return;
        shownSide_ = ALLY_MONSTER_PROFILE_MODE_STATUS;
        // The list has five rows whatever number of slots the monster has, so turning to a
        // neighbour needs no new list. Rows beyond its slots are told apart while drawing and
        // choosing.
        scrollList_ = new ScrollList(1, MonsterSkillRows, MonsterSkillRows, MonsterSkillRows, ALLY_MONSTER_PROFILE_SKILL_BOX_HEIGHT, 1,
            GameView.VALUE_SELECT, 0, drawsScrollBar: true)
            .SetElementSize(ALLY_MONSTER_PROFILE_SKILL_BOX_WIDTH, ALLY_MONSTER_PROFILE_SKILL_BOX_HEIGHT)
            .MarkFirst();
        ScrollListElementRender = DrawAllyMonsterSkillListBox;
    }

    /// <summary>Where the values are shown there are only buttons, and no list.</summary>
    public override bool ShowsChoice(int id) => base.ShowsChoice(id) && (id != GameView.ID_LIST || shownSide_ == ALLY_MONSTER_PROFILE_MODE_SKILL);

    protected override void OnUpdate()
    {
        // The monster can be destroyed while the menu is open, so this is checked in each update
        // before its components are used.
        if (monster_ is not { isDestroyed: false } monster)
        {
            Pop();
            return;
        }
        // Up and down lead from button to button where the skills aren't shown.
        int keys = shownSide_ == ALLY_MONSTER_PROFILE_MODE_SKILL ? UpdateList(ref select_)
            : canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? Canvas.KEY_RIGHT : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? Canvas.KEY_LEFT : 0;
        if (shownSide_ == ALLY_MONSTER_PROFILE_MODE_SKILL && canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            ChooseMonsterSkill(monster.skill, select_);
            return;
        }
        // TurnToMonster wraps round: with four neighbours, a step of -1 from page 0 gives (0 - 1 +
        // 4) % 4 = 3.
        if ((keys & Canvas.KEY_RIGHT) != 0) TurnToMonster(1);
        else if ((keys & Canvas.KEY_LEFT) != 0) TurnToMonster(-1);
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) OpenMonsterMenu(monster);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            shownSide_ = ALLY_MONSTER_PROFILE_MODE_SKILL;
            SetSoftLabel(AppData.SOFT_REMOVE, AppData.SOFT_MODORU);
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) apdat_.Push(CreateAllyMonsterGrow(monster));
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_REMOVE)) RemoveMonsterSkill(monster, select_);
        else if (!apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) return;
        else if (shownSide_ == ALLY_MONSTER_PROFILE_MODE_STATUS) Pop();
        else
        {
            // From the skills, the back key leads to the values first; another press there closes
            // the menu.
            shownSide_ = ALLY_MONSTER_PROFILE_MODE_STATUS;
            ResetSoftLabel();
        }
    }

    /// <summary>
    /// Does nothing for a monster without a facility, as the farm menu needs one. If that menu ends
    /// with a release or a move to a farm, the profile closes too; other results leave it open.
    /// </summary>
    private void OpenMonsterMenu(Entity monster)
    {
        if (GetMonsterFacility(monster) is not { } facility) return;
        apdat_.Push(CreateSelectMonsterFarm(monster, facility), result =>
        {
            if (result is SELECT_FORM_RESULT_RELEASE or SELECT_FORM_RESULT_ADD_TO_FARM) Pop();
        });
    }

    /// <summary>
    /// The soft key is read on both sides, so the side is checked here. With three slots, row 0
    /// gives the toast, rows 1 and 2 reach RemoveSkillAt, and rows 3 and 4 have no slot behind them
    /// and are ignored.
    /// </summary>
    private void RemoveMonsterSkill(Entity monster, int slot)
    {
        if (shownSide_ != ALLY_MONSTER_PROFILE_MODE_SKILL) return;
        if (slot == 0) Toast.Add(LT("初期スキルは外せません"));
        else if (slot < monster.skill.maxSlotNum) monster.skill.RemoveSkillAt(slot, monster, force: false);
    }

    /// <summary>The monster's first skill can't be changed. The row below the last slot adds another slot.</summary>
    private void ChooseMonsterSkill(SkillComponent skills, int slot)
    {
        // With three slots and a limit of five, row 0 gives the toast, rows 1 and 2 open the skill
        // choice, row 3 offers a new slot and row 4 does nothing. At the limit no row offers one.
        if (slot == 0) Toast.Add(LT("初期スキルは変更できません"));
        else if (slot < skills.maxSlotNum) ChooseSkill(monster_!, slot);
        else if (slot == skills.maxSlotNum && slot < MaxMonsterSlots) AddMonsterSlot(skills);
    }

    /// <summary>
    /// The price depends on the number of slots the monster has now, and the town's stock is
    /// checked before the player is asked. AddSkillSlot has the last word after the dialog: the
    /// message appears only if it answers true.
    /// </summary>
    private void AddMonsterSlot(SkillComponent skills)
    {
        ItemData item = Data.itemData[monster_!.monster.data.skillAdditionItemId];
        if (!apdat_.CheckItem(MonsterTown, item, MonsterData.GetItemNumToAddSkillSlot(skills.maxSlotNum)))
        {
            apdat_.ExecEvent(AppData.EVENT_ITEM_NOT_ENOUGH);
            return;
        }
        apdat_.Push(MakeDialog(LT("技装備枠を追加しますか?"), LT("いいえ\tはい"), method: result =>
        {
            if (result != Yes || !MonsterSystem.AddSkillSlot(monster_!)) return;
            apdat_.Push(CreateMessageBox(LT("技装備枠を <0>つ追加しました。", 1), SeClick));
        }));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        if (monster_ is not { isDestroyed: false } monster) return;
        DrawMonsterWindow(g, LT("プロフィール"));
        g.DrawString2(LT("ﾗﾝｸ"), 13, 32, TopLeft, AppData.ColorBrown);
        DrawMonsterStarRank(g, Latin() ? 39 : 34, 27, monster.monster.rank);
        g.DrawString2(monster.monster.data.name, 217, 31, TopRight, AppData.ColorBrown);
        Lib.FillBox2(g, 11, 47, 213, 148, cardFrame_, captionBox_);
        DrawMonsterBox(g, 13, 49, monster);
        g.FillRect(104, 49, 118, 120, monsterDataFill_);
        if (shownSide_ == ALLY_MONSTER_PROFILE_MODE_STATUS) DrawMonsterStatus(g, monster);
        else DrawMonsterSkills(g, monster);
    }

    private void DrawMonsterStatus(Graphics g, Entity monster)
    {
        g.PushFont(10);
        g.DrawString2(LT("Lv"), 106, 56, TopLeft, AppData.ColorBrown);
        DrawMonsterLvAndExpGauge(g, 217, 55, monster, Graphics.ANCHOR_RIGHT);
        g.PopFont();
        for (int i = 0; i < monsterParams_.Length; i++)
        {
            int id = monsterParams_[i], y = 69 + 14 * i;
            // A value that the monster lacks leaves its row empty, because y comes from i and not
            // from the number of rows drawn.
            if (Param.Get(monster, id) is not { } parameter) continue;
            g.DrawString2(LT(Param.Names[id]), 106, y, TopLeft, AppData.ColorBrown);
            g.DrawString2(parameter.hasMaxValue ? parameter.value + "/" + parameter.maxValue : parameter.value.ToString(), 217, y, TopRight,
                AppData.ColorBrown);
        }
        // Without a facility the category is null, which ends in the last case and gives an empty
        // text.
        string explanation = GetMonsterFacility(monster)?.mapChip.data.category switch
        {
            MapChipData.CATEGORY_MONSTER_HUT => LT("攻め込まれた時に防衛してくれます"),
            MapChipData.CATEGORY_MONSTER_ROOM => LT("家主が行く討伐についていきます"),
            _ => "",
        };
        DrawAllyMonsterExplain(g, explanation, 13, 169, 209, 24);
        DrawAllyMonsterButton(g, LT("ﾒﾆｭｰ"), 11, 195, Canvas.KEY_USER1);
        DrawAllyMonsterButton(g, LT("技") + " (" + monster.skill.usingSlotNum + ")", 82, 195, Canvas.KEY_USER2);
        DrawAllyMonsterButton(g, LT("育成"), 154, 195, Canvas.KEY_USER3);
    }

    private void DrawMonsterSkills(Graphics g, Entity monster)
    {
        DrawInk(g, LT("技一覧"), 163, 58, Centre);
        DrawScrollList(g, 106, 79);
        // The row that offers a new slot has no skill behind it, so GetSkillAt is asked only below
        // maxSlotNum. That row and an empty slot both show an empty explanation.
        SkillData? chosen = select_ < monster.skill.maxSlotNum ? monster.skill.GetSkillAt(select_) : null;
        DrawAllyMonsterExplain(g, chosen?.explain ?? "", 13, 169, 209, 24);
        DrawAllyMonsterExplain(g, LT(Define.MONSTER_SKILL_EXPLAIN), 13, 195, 209, 19);
    }

    private void DrawAllyMonsterSkillListBox(Graphics g, int index, int x, int y)
    {
        if (monster_ is not { hasSkill: true } monster) return;
        int slots = monster.skill.maxSlotNum, middle = y + ALLY_MONSTER_PROFILE_SKILL_BOX_HEIGHT / 2;
        bool adds = index == slots && slots < MaxMonsterSlots;
        g.FillRect(x, y, ALLY_MONSTER_PROFILE_SKILL_BOX_WIDTH, ALLY_MONSTER_PROFILE_SKILL_BOX_HEIGHT,
            index < slots || adds ? Lib.WHITE : AppData.ColorLightGray);
        g.PushFont(10);
        if (index < slots)
        {
            SkillData? skill = monster.skill.GetSkillAt(index);
            g.DrawString2(skill?.name ?? LT("空き"), x + 8, middle, LeftMiddle, Lib.BLACK);
            // An empty slot gives null here, which fails the pattern, so neither it nor a skill
            // that costs nothing shows MP.
            if (skill?.CalcUseMP(monster) is > 0 and var cost) g.DrawString2(LT("MP <0>", cost), x + 106, middle, RightMiddle, Lib.BLACK);
        }
        else if (adds)
        {
            ItemData item = Data.itemData[monster.monster.data.skillAdditionItemId];
            g.DrawString2(LT("追加する"), x + 8, middle, LeftMiddle, Lib.BLACK);
            // The returned width of the stock text tells where the icon must end, so that it sits
            // directly left of the text.
            int width = DrawItemStockAndNum(g, MonsterTown, item, MonsterData.GetItemNumToAddSkillSlot(slots), x + 106, y + 15,
                Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_BOTTOM);
            DrawItemIcon(g, x + 106 - width, middle, item, RightMiddle, 50);
        }
        g.PopFont();
    }

    private static void DrawAllyMonsterExplain(Graphics g, string text, int x, int y, int w, int h) =>
        TextLayout.Draw(g, text, x, y, w, h, AppData.ColorBrown, 2, anchor: Centre);

    private static void DrawAllyMonsterButton(Graphics g, string text, int x, int y, int key) =>
        DrawButton2(g, text, x, y, key, Lib.BLACK, seb: ResCom.ButtonSmall, boldColor: Lib.WHITE);
}

/*
 * Shows one resident's skill slots as a scroll list, where the player opens the choice of a skill
 * for a slot, turns the level of its use or takes the skill out. OnInit builds the list, OnUpdate
 * leafs between residents or carries out one key per frame, and OnDraw shows the slots with the
 * explanation of the chosen one. The row count and select_ belong to the resident on show, so
 * RefreshSkillSclotScrollList has to run whenever that resident changes. DrawSkillSlot is public
 * and draws a row from its arguments, together with skillNum_ and select_ of this menu.
 */
using model.skill;

namespace form;

/// <summary>A resident's skills. select_ is the chosen slot.</summary>
/// <param name="wanted">The skill that somebody shall learn, when the player has chosen it already.</param>
[Menu(SubForm.TYPE_SKILL_SLOT, SoftLeft = AppData.SOFT_REMOVE, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class SkillSlot(Entity? resident, List<Entity> residents, SkillData? wanted) : PersonMenu(resident, residents)
{
    /// <summary>How many kinds of skill are in stock, from which the player chooses one for a slot.</summary>
    private int skillNum_;

    private static readonly int explainBorder_ = Graphics.GetColorOfRGB(173, 171, 155), explainFill_ = Graphics.GetColorOfRGB(215, 214, 197);

    protected override void OnInit()
    {
        // The order counts here: ShowList makes the list with 0 rows, and only then can
        // RefreshSkillSclotScrollList reset it and give it the resident's number of slots.
        SkillSlotRefreshResidentList(true);
        SetSkillNum();
        ShowList(DrawSkillSlotScrollListBox, 0, width: 202, height: 30, area: 90, lines: 3).SetScrollBarOffset(6).MarkFirst();
        RefreshSkillSclotScrollList();
    }

    public void SkillSlotRefreshResidentList(bool isInit) => EquipmentRefreshResidentList(isInit);

    /// <summary>
    /// Counts kinds, not pieces: found skills with stocks of 5, 0 and 2 make 2.
    /// </summary>
    public void SetSkillNum() => skillNum_ = Data.skillData.Count(IsEnabled);

    public void RefreshSkillSclotScrollList()
    {
        // Someone without skills gets an empty list, and their skill component isn't asked.
        int count = resident_!.hasSkill ? resident_.skill.maxSlotNum : 0;
        // The choice and the scroll position go back to the start, because the resident shown
        // before may have had more slots: row 3 of 4 would lie outside a list of 2.
        select_ = 0;
        scrollList_!.ResetScroll();
        scrollList_.SetCount(count);
    }

    /// <summary>
    /// The pattern fails for null as well, so empty places in the skill table are neither counted
    /// nor offered.
    /// </summary>
    private static bool IsEnabled(SkillData? skill) => skill is { isFound: true, stock: > 0 };

    /// <summary>
    /// Builds a new list at each call, so it follows the stock, and changing the list leaves the
    /// table's order alone.
    /// </summary>
    public static List<SkillData> GetEnableSkillList() => [.. Data.skillData.Where(IsEnabled)];

    protected override void OnUpdate()
    {
        SkillComponent skills = resident_!.skill;
        // Counted anew in each frame, so that the number in the rows follows the stock while the
        // menu is open.
        SetSkillNum();
        // The frame ends after leafing, because skills was fetched before it and may still belong
        // to the resident who was on show.
        if (LeafThroughByArrows())
        {
            RefreshSkillSclotScrollList();
            return;
        }
        // The cursor moves before the keys are read, so a key of the same frame acts on the slot
        // just reached.
        UpdateList(ref select_);
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) ChooseSkill(resident_!, select_, wanted);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER1)) TurnInvocationLevel(skills, InvocationLevel.Count - 1);
        else if (canvas_.CheckKeyRepeat(Canvas.KEY_USER2)) TurnInvocationLevel(skills, 1);
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_REMOVE))
        {
            // The removal isn't forced and can be refused. Only a refusal because the skill is in
            // use for work is told to the player; other outcomes pass without a message.
            if (skills.RemoveSkillAt(select_, resident_, force: false) is { Can: false, Reason: ReasonOfCannotSetSkill.UsingForWork })
                apdat_.ExecEvent(SkillInUseEvent);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>
    /// Goes round at both ends. One step back is given as Count - 1, since a negative sum would
    /// keep its sign under %: with 4 levels, 0 + 3 gives 3, and 2 + 3 gives 1.
    /// </summary>
    private void TurnInvocationLevel(SkillComponent skills, int step) =>
        skills.SetInvocationLevelAt(select_, (skills.GetInvocationLevelAt(select_) + step) % InvocationLevel.Count);

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        Entity human = resident_!;
        DrawWindow(g, LT("技の変更 <0>/<1>", [page_ + 1, pagesNum_]), WINDOW_FLAG_CLOSE);
        if (pagesNum_ > 1) DrawLeafArrows(g, 140);
        DrawNamePlate(g, human);
        Lib.FillBox2(g, 11, 47, 213, 148, cardFrame_, Lib.WHITE);
        DrawScrollList(g, 17, 50);
        Lib.FillBox2(g, 16, 142, 202, 50, explainBorder_, explainFill_);
        // Null means an empty slot; then a centred hint takes the place of the explanation.
        SkillData? chosen = human.skill.GetSkillAt(select_);
        TextLayout.Draw(g, chosen?.explain ?? LT("技を設定しよう"), 19, 142, 196, 50, AppData.ColorGray, 4, anchor: chosen != null ? LeftMiddle : Centre);
        DrawSmallFigure(g, human);
        DrawInk(g, LT("技を選んで下さい") + " " + LT("空き <0>枠", human.skill.maxSlotNum - human.skill.usingSlotNum), winW_ / 2, 199, Graphics.ANCHOR_CENTER);
        DrawFightersButtonOnScreen(g);
    }

    protected override bool OnTouch(TouchEvent e) => OnFightersTouch(e, RefreshSkillSclotScrollList);

    private void DrawSkillSlotScrollListBox(Graphics g, int index, int x, int y)
    {
        SkillComponent skills = resident_!.skill;
        DrawSkillSlot(g, x, y, index, skills.GetSkillAt(index), skills.GetInvocationLevelAt(index), resident_, addsTouch: false);
    }

    /// <param name="addsTouch">Whether the row itself can be touched, for a row outside a list.</param>
    public void DrawSkillSlot(Graphics g, int x, int y, int index, SkillData? skill, int invocationLevel, Entity user, bool addsTouch)
    {
        apdat_.resCom.DrawSeb(g, x, y, ResCom.SkillSlot);
        // An empty slot costs 0. Without a cost the icon sits in the middle of the 30 pixel row,
        // with one it moves down 3 pixels to leave room for the text.
        int cost = skill?.CalcUseMP(user) ?? 0;
        // The cost stands above the picture.
        DrawSkillIcon(g, x + 18, y + (cost > 0 ? 18 : 15), skill, Centre);
        if (cost > 0)
        {
            g.PushFont(8);
            g.DrawString2(LT("MP <0>", cost), x + 35, y + 1, TopRight, Lib.BLACK);
            g.PopFont();
        }
        if (skillNum_ > 0) apdat_.DrawNumberCircleMini(g, x + 42, y + 15, skillNum_);
        if (skill != null && Latin()) TextLayout.Draw(g, skill.name, x + 53, y, 80, 30, Lib.BLACK, 1, anchor: LeftMiddle);
        else g.DrawString2(skill?.name ?? LT("空スロット"), x + 53, y + 15, LeftMiddle, Lib.BLACK);
        if (addsTouch) GameView.AddTouch(g, GameView.ID_LIST, x, y, 202, 30, GameView.VALUE_SELECT | index);
        // Leaves for an empty slot too, since null isn't true. From here on invocationLevel is
        // used as an index, so it has to lie within SKILL_INVOCATION_LEVEL_STRS.
        if (skill?.Check(SkillData.FLAG_INVOCATION_RATE_SETTABLE) != true) return;
        g.PushFont(8);
        g.DrawString2(LT("発動率"), x + (Latin() ? 164 : 166), y + 9, Centre, Lib.BLACK);
        g.DrawString2(LT(Define.SKILL_INVOCATION_LEVEL_STRS[invocationLevel]), x + (Latin() ? 164 : 166), y + 21, Centre, Lib.BLACK);
        g.PopFont();
        // The arrows change how often the skill of the touched row is used.
        DrawArrow(g, x + 185, y + 15, 1, select_ == index, KEY_BIT_USER1, TouchOption.Create().Margin(26, 3, 14, -4));
        DrawArrow(g, x + (Latin() ? 143 : 147), y + 15, 0, select_ == index, KEY_BIT_USER2, TouchOption.Create().Margin(17, 12, 14, -4));
    }

    // Offered, but not used by this game.

    /// <summary>Fills the skill slots with the best skills there are.</summary>
    public void RandomChoiceSkill()
    {
        Entity human = resident_!;
        bool isChanged = false;
        // Emptied first, so that the types of the old skills don't bar better ones of the same
        // type below.
        human.skill.RemoveAllSkills(human, force: false);
        for (int slot = 0; slot < human.skill.maxSlotNum; slot++)
        {
            // Each slot takes the best skill of a type the resident doesn't have yet, and the
            // stock is asked again for each slot. MaxBy gives null when nothing is left.
            SkillData? best = GetEnableSkillList().Where(skill => !human.skill.HasSkillTypeOf(skill.type)).MaxBy(skill => skill.GetEvaluation(human)),
                present = human.skill.GetSkillAt(slot);
            // A skill still in its slot gives way only to a better one: 40 against 40 keeps the
            // old one.
            if (best == null || present != null && present.GetEvaluation(human) >= best.GetEvaluation(human)) continue;
            // ChangeSkill runs for each slot that gets this far, and one success is enough to keep
            // isChanged true.
            isChanged |= ChangeSkill(human, slot, best.id).Can;
        }
        if (!isChanged) return;
        apdat_.Push(MakeDialog(LT("スキルを変更しました")));
        apdat_.PlaySe(ChosenSe);
        apdat_.ReserveAutoSave();
    }
}

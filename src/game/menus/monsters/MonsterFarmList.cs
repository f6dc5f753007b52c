/*
 * Shows the farm's monsters as cards, three to a row, and acts on a picked one as purpose_ says:
 * open its care menu, move it into a room, switch it in or out of a mix, or make it the learner.
 * Choices are written straight into the list that the caller handed over, so MonsterGrow finds
 * them there after this menu closes. The cards are a snapshot that OnUpdate builds anew once the
 * farm's free capacity differs from the last known one. In the mix and learner modes,
 * CanSelectMonster decides both what Choose accepts and which cards DrawCard darkens.
 */
namespace form;

/// <summary>The monsters in the farm, to look after, to call one out or to choose some for a mix.</summary>
[Menu(SubForm.TYPE_MONSTER_FRAM_LIST, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class MonsterFarmList(int purpose = SubForm.MODE_FARM_READ_LIST, Entity? learner = null, List<Entity>? chosen = null) : SubForm
{
    /// <summary>
    /// MonsterGrow draws one place for each, in rows of five, so another number changes its picture
    /// too.
    /// </summary>
    internal const int MONSTER_MIX_MAX = 10;

    /// <summary>
    /// Indexed by purpose_, so the order must follow the values of the MODE_FARM_ constants.
    /// </summary>
    private static readonly string[] MONSTER_FARM_FOOTER_TEXTS =
        ["モンスター牧場へようこそ", "連れていくモンスターを選んでください", "合成するモンスターを選んでください", "強化したいモンスターを選んでください"];

    private static readonly int border_ = Graphics.GetColorOfRGB(224, 169, 68);

    /// <summary>
    /// Holds the room that takes the monster in MODE_FARM_TAKE_MONSTER, and the learner, or null,
    /// in the mix modes.
    /// </summary>
    private readonly Entity? learner_ = learner;
    private readonly List<Entity> chosen_ = chosen ?? [];
    private List<MonsterFarmElement> monsterFarmElements_ = [];

    public readonly record struct MonsterFarmElement(MonsterFarmElementType Type_, Entity? Monster);
    /// <summary>How many more monsters the farm could take when the list was made.</summary>
    private int knownCapacity_;
    /// <summary>One of MODE_FARM_….</summary>
    private readonly int purpose_ = purpose;

    protected override void OnInit()
    {
        apdat_.SetStartFlag((int)AppData.StartFlag.MonsterFarm, on: true);
        ReflashMonsterFarmList();
        knownCapacity_ = Monsters.freeCapacity;
    }

    private void ReflashMonsterFarmList()
    {
        List<Entity> monsters = Monsters.GetMonstersInFarm();
        foreach (Entity stale in monsters.Where(monster => monster is not { isDestroyed: false, hasMonster: true })) Monsters.RemoveMonsterFromFarm(stale);
        monsterFarmElements_ = [.. monsters.Select(monster => new MonsterFarmElement(MonsterFarmElementType.Monster, monster))];
        // The expansion card comes last, and only when looking around a farm that can still grow;
        // it is the one element without a monster, by which OnUpdate tells it apart.
        if (purpose_ == MODE_FARM_READ_LIST && Monsters.CanExpandMonsterFarmMaxCapacity)
            monsterFarmElements_.Add(new MonsterFarmElement(MonsterFarmElementType.Expansion, null));
        if (purpose_ == MODE_FARM_MIX_SELECT) SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_KETTEI);
        int count = monsterFarmElements_.Count;
        ShowList(MonsterFarmList_DrawScrollListElement, count, width: 70, height: 71, area: 144, lines: 2, columns: 3).MarkFirst();
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        // Monsters may leave or places be added while another menu lies on top, and either shows
        // up as a different free capacity.
        if (knownCapacity_ != Monsters.freeCapacity)
        {
            ReflashMonsterFarmList();
            knownCapacity_ = Monsters.freeCapacity;
        }
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // The cast turns a negative index into a huge one, −1 into 4294967295, so one
            // comparison rejects both ends and an empty list.
            if ((uint)select_ >= (uint)monsterFarmElements_.Count) return;
            if (monsterFarmElements_[select_].Monster is { } monster) Choose(monster);
            else OfferExpansion();
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU) || apdat_.IsPushSoftLabel(AppData.SOFT_KETTEI)) Pop();
    }

    private void OfferExpansion()
    {
        const int places = Define.MONSTER_FARM_ADDITIONAL_NUM_PER_EXPANSION, cost = Define.MONSTER_FARM_EXPANSION_DIA_COST;
        AskToPay(LT(Define.MONSTER_FARM_EXPANSION_CONFIRM_DIALOG_TEXT, [places, cost]), cost, () =>
        {
            Monsters.ExpandMonsterFarmMaxCapacity();
            // At the last expansion the card must go before SetCount, as the list draws by index
            // into these elements.
            if (!Monsters.CanExpandMonsterFarmMaxCapacity) monsterFarmElements_.RemoveAll(element => element.Type_ == MonsterFarmElementType.Expansion);
            scrollList_!.SetCount(monsterFarmElements_.Count);
            scrollList_.ScrollToBottom();
            apdat_.Push(CreateMessageBox(LT(Define.MONSTER_FARM_EXPANDED_MESSAGE_BOX_TEXT, [places, Monsters.farmMaxCapacity]), SeClick));
        });
    }

    /// <summary>The farm makes new entities each time: only farmManageNum tells whether two of them are the same monster.</summary>
    internal static bool IsSameFarmMonster(Entity? a, Entity b) => a?.monster.farmManageNum == b.monster.farmManageNum;

    /// <summary>
    /// In the mix and learner modes, a monster that is the learner or already chosen can't be
    /// selected: with learner 7 and chosen 3, cards 7 and 3 refuse. A null learner matches none, as
    /// a missing number equals no int.
    /// </summary>
    private bool CanSelectMonster(Entity monster) => purpose_ switch
    {
        MODE_FARM_READ_LIST or MODE_FARM_TAKE_MONSTER => true,
        MODE_FARM_MIX_SELECT or MODE_FARM_GROW_BASE => !IsSameFarmMonster(learner_, monster) && !chosen_.Exists(chosen => IsSameFarmMonster(chosen, monster)),
        _ => false,
    };

    private void Choose(Entity monster)
    {
        // The order of the three mix cases matters. Switching a chosen monster off comes first, so
        // that it still works with ten chosen; then the limit refuses an eleventh; what is left
        // gets added. Picking the learner lands in the first case and adds nothing.
        switch (purpose_)
        {
            case MODE_FARM_READ_LIST:
                apdat_.Push(CreateSelectMonsterRecover(monster));
                break;
            // The room receives the monster before the farm drops it. Without a living room or an
            // empty staff slot the case doesn't match and the pick does nothing.
            case MODE_FARM_TAKE_MONSTER when learner_ is { isDestroyed: false } room && room.facility.HasEmptyStaffSlot():
                Monsters.RestoreMonsterEntity(monster, room);
                Monsters.RemoveMonsterFromFarm(monster);
                Pop();
                break;
            case MODE_FARM_MIX_SELECT when !CanSelectMonster(monster):
                chosen_.RemoveAll(chosen => IsSameFarmMonster(chosen, monster));
                break;
            case MODE_FARM_MIX_SELECT when chosen_.Count >= MONSTER_MIX_MAX:
                ShowToastAt(LT("投入数が最大です"), GameView.ID_LIST, GameView.VALUE_SELECT | select_);
                break;
            case MODE_FARM_MIX_SELECT:
                apdat_.PlaySe(ChosenSe);
                chosen_.Add(monster);
                break;
            case MODE_FARM_GROW_BASE when CanSelectMonster(monster):
                chosen_.Clear();
                chosen_.Add(monster);
                Pop();
                break;
        }
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        // The expansion card is left out, or it would raise the number in the title and hide the
        // message for an empty farm.
        int count = monsterFarmElements_.Count(element => element.Type_ == MonsterFarmElementType.Monster);
        DrawWindow(g, LT("モンスター牧場 <0>/<1>", [count, Monsters.farmMaxCapacity]), WINDOW_FLAG_CLOSE);
        Lib.FillBox2(g, 10, 27, 216, 146, border_, captionBox_);
        if (monsterFarmElements_.Count > 0) DrawScrollList(g, 14, 28);
        if (count == 0)
        {
            g.DrawString2(LT("預かっているモンスターはいません"), 118, 106, Graphics.ANCHOR_CENTER, AppData.ColorRed);
            TextLayout.Draw(g, LT("Glowing Dozers leave eggs. In an<br>Egg Basket they hatch, and who<br>hatches can move in here."), 17,
                121, 201, 50, AppData.ColorBlack, 4, anchor: Centre);
        }
        apdat_.resCom2.DrawSeb(g, 4, 174, ResCom2.FarmFooter);
        g.PushFont(10);
        g.DrawString2(LT(MONSTER_FARM_FOOTER_TEXTS[purpose_]), 118, 183, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
    }

    private void MonsterFarmList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        MonsterFarmElement element = monsterFarmElements_[index];
        g.PushOrigin(x, y, concat: true);
        if (element.Type_ == MonsterFarmElementType.Expansion)
        {
            Lib.FillBox3(g, 0, 0, 68, 70, frameOuter_, frameInner_, frameFill_);
            g.PushFont(8);
            TextLayout.Draw(g, LT("モンスター牧場<br>+<0>個拡張<br><pic=money><1>",
                [Define.MONSTER_FARM_ADDITIONAL_NUM_PER_EXPANSION, Define.MONSTER_FARM_EXPANSION_DIA_COST]), 0, 0, 68, 70,
                    AppData.ColorBlack, 4, anchor: Centre);
            g.PopFont();
        }
        else if (element.Monster is { isDestroyed: false } monster) DrawCard(g, monster);
        g.PopOrigin();
    }

    private void DrawCard(Graphics g, Entity monster)
    {
        apdat_.resCom2.DrawSeb(g, 0, 0, ResCom2.FarmCard);
        g.ClipRect(3, 2, 62, 50);
        DrawListMonster(g, monster.monster.data, 34, 52);
        g.PopClip();
        g.PushFont(7);
        string health = Param.GetValue(monster, Param.HP) + "/" + Param.GetMaxValue(monster, Param.HP);
        // Large numbers need the place of the word "HP".
        if (g.StringWidth(health) < 30) g.DrawString2(LT("HP"), 26, 61, TopLeft, AppData.ColorBrown);
        g.DrawString2(health, 66, 61, TopRight, AppData.ColorBrown);
        g.DrawString2(LT("Lv"), 26, 52, TopLeft, AppData.ColorBrown);
        g.DrawString2(monster.monster.level.ToString(), 66, 52, TopRight, AppData.ColorBrown);
        g.PopFont();
        DrawMonsterStarRank(g, 3, 51, monster.monster.rank);
        // Selectable cards are complete here; the learner and the chosen ones get a dark layer and
        // a mark on top.
        if (CanSelectMonster(monster)) return;
        Lib.FillAlpha(g, Lib.BLACK, 0, 0, 68, 70, 128);
        apdat_.resCom.DrawSeb(g, 1, 1, ResCom.TickCross, 0);
    }
}

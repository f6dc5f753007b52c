/*
 * Runs in two steps, held in step_: eggs are marked in a list, then they fly one after another
 * into the monster. FeedEggs copies the marked eggs to fedEggs_ and starts the second step;
 * ChargeEggs advances it by one frame per call, and Absorb applies an egg as it lands. After the
 * last flight the eggs are removed, the list is built anew and marking begins again. Give runs the
 * same ChargeEggs in a loop, so eggs under way are applied without waiting for the animation.
 * eggs_ and isEggChosen_ share their indexes and must be replaced together.
 */
using game.ui;

namespace form;

/// <summary>Eggs are fed to a monster.</summary>
[Menu(SubForm.TYPE_ALLY_MONSTER_GROW, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class AllyMonsterGrow(Entity? monster) : AllyMonsterMenu(monster), IGift
{
    private const int ALLY_MONSTER_GROW_STEP_EGG_SELECTING = 0, ALLY_MONSTER_GROW_STEP_EGG_CHARGING = 1, ALLY_MONSTER_GROW_ADD_EXP_TOAST_DURATION = 30;
    private const int Columns = 2;
    /// <summary>
    /// Eggs leave 5 frames apart, land after 40 and are kept until 60, which leaves 20 frames for
    /// the flash where they landed.
    /// </summary>
    private const int EggInterval = 5, EggFlight = 40, EggEnd = 60, FeedFlash = 20;

    private static readonly int eggBorder_ = Graphics.GetColorOfRGB(205, 200, 163), eggFill_ = Graphics.GetColorOfRGB(210, 241, 232);

    private List<Entity> eggs_ = [];
    private List<Entity> fedEggs_ = [];
    private bool[] isEggChosen_ = [];
    private readonly List<ChargingEgg> chargingEggs_ = [];
    /// <summary>For each flash over the monster, the frames since it began.</summary>
    private readonly List<int> feedFlashes_ = [];
    /// <summary>The amounts of experience that rise from the monster as texts, each with the updates since it appeared.</summary>
    private readonly List<(int Exp, int Frame)> expToasts_ = [];

    /// <summary>An egg on its way into the monster.</summary>
    public sealed class ChargingEgg(Entity egg)
    {
        public readonly Entity Egg = egg;
        public int Frame;
        /// <summary>
        /// Set on landing: the egg stays in the list for its flash, and this keeps Absorb from
        /// running for it again.
        /// </summary>
        public bool IsCharged;
    }

    /// <summary>How many of the chosen eggs have already set out for the monster that eats them.</summary>
    private int eggsSetOut_;
    private int step_;

    protected override void OnInit()
    {
        if (!FindTownMonsters()) return;
        AllyMonsterGrowRefreshEggList();
        (eggsSetOut_, step_) = (-1, ALLY_MONSTER_GROW_STEP_EGG_SELECTING);
        ScrollListElementRender = DrawAllyMonsterGrowEggListBox;
    }

    /// <summary>The eggs of the lowest rank come first, and of these the monster's own kind.</summary>
    private void AllyMonsterGrowRefreshEggList()
    {
        int ownKind = monster_!.monster.data.eggId;
        eggs_ = MonsterTown is { } town
            ? [.. world_.GetSystem<EggSystem>().SearchEggsInWarehouse(town).OrderBy(e => e.egg.rank)
            .ThenByDescending(e => e.egg.dataId == ownKind).ThenByDescending(e => e.egg.dataId)]
            : [];
        // Marks go by position in eggs_, so a new list needs a new, unmarked array.
        isEggChosen_ = new bool[eggs_.Count];
        select_ = 0;
        scrollList_ = new ScrollList(Columns, 3, eggs_.Count, eggs_.Count, 38, 1, GameView.VALUE_SELECT, 1, drawsScrollBar: true)
            .SetElementSize(56, 38).SetScrollBarOffset(5);
    }

    protected override void OnUpdate()
    {
        if (monster_ is not { isDestroyed: false })
        {
            Pop();
            return;
        }
        if (step_ == ALLY_MONSTER_GROW_STEP_EGG_SELECTING) ChooseEggs();
        else ChargeEggs();
        // Texts age in both steps, so those of the last eggs go on rising after marking has begun
        // again.
        expToasts_.RemoveAll(toast => toast.Frame >= ALLY_MONSTER_GROW_ADD_EXP_TOAST_DURATION);
        for (int i = 0; i < expToasts_.Count; i++) expToasts_[i] = (expToasts_[i].Exp, expToasts_[i].Frame + 1);
    }

    private void ChooseEggs()
    {
        // From the last line, the down key leads on to the button below the list.
        bool isAtEnd = select_ / Columns >= (eggs_.Count - 1) / Columns;
        // With 5 eggs in 2 columns the last line is 4 / 2 = 2, which egg 4 is on. With no eggs, −1
        // / 2 is 0, so the end is reached at once. When GoBelowList succeeds, UpdateList is
        // skipped for this update.
        if (!isAtEnd || !canvas_.CheckKeyRepeat(Canvas.KEY_DOWN) || !view_.GoBelowList()) UpdateList(ref select_);
        int step = canvas_.CheckKeyRepeat(Canvas.KEY_RIGHT) ? 1 : canvas_.CheckKeyRepeat(Canvas.KEY_LEFT) ? -1 : 0;
        // Arrow keys only choose among the eggs. The arrows beside the title lead on, also when a key presses them.
        if (step != 0 && pagesNum_ > 1 && view_.CheckFirstTouch(GameView.ID_KEYPRESS))
        {
            // Turning to another monster drops the marks, for the order depends on that monster's
            // own kind and the list is built again.
            TurnToMonster(step);
            AllyMonsterGrowRefreshEggList();
        }
        if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            // With an empty list select_ is 0 and there is nothing to mark.
            if (select_ < isEggChosen_.Length) isEggChosen_[select_] ^= true;
        }
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) FeedEggs();
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    private void FeedEggs()
    {
        Entity monster = monster_!;
        List<Entity> eggs = [.. eggs_.Where((_, i) => isEggChosen_[i])];
        if (eggs.Count == 0) return;
        // At the level limit, one egg that can raise it is enough to let the whole choice through.
        if (monster.monster.level >= monster.monster.maxLevel && !eggs.Exists(egg => EggSystem.CanMonsterMaxLevelUp(egg, monster)))
        {
            Toast.Add(LT("レベル上限に達しています"));
            return;
        }
        fedEggs_ = eggs;
        chargingEggs_.Clear();
        feedFlashes_.Clear();
        expToasts_.Clear();
        (eggsSetOut_, frame_, step_) = (0, 0, ALLY_MONSTER_GROW_STEP_EGG_CHARGING);
        SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
    }

    /// <summary>
    /// ChargeEggs ends this by setting step_ back after the last flight; the loop in Give relies on
    /// that.
    /// </summary>
    public bool HasGift => step_ == ALLY_MONSTER_GROW_STEP_EGG_CHARGING;

    /// <summary>The monster gets all eggs that were chosen.</summary>
    public void Give()
    {
        while (HasGift) ChargeEggs();
    }

    private void ChargeEggs()
    {
        // frame_ starts at 0 and counts while eggs remain to set out, so three eggs leave at calls
        // 1, 6 and 11. An egg ages in the call that adds it, so the first lands at call 40 and the
        // third at call 50.
        if (eggsSetOut_ < fedEggs_.Count && frame_++ % EggInterval == 0) chargingEggs_.Add(new ChargingEgg(fedEggs_[eggsSetOut_++]));
        foreach (ChargingEgg egg in chargingEggs_)
        {
            // Landed eggs must age too, or they would never pass EggEnd and the step could not
            // finish.
            if (++egg.Frame < EggFlight || egg.IsCharged) continue;
            egg.IsCharged = true;
            Absorb(egg.Egg);
        }
        chargingEggs_.RemoveAll(egg => egg.Frame > EggEnd);
        feedFlashes_.RemoveAll(frame => frame >= FeedFlash);
        for (int i = 0; i < feedFlashes_.Count; i++) feedFlashes_[i]++;
        if (eggsSetOut_ < fedEggs_.Count || chargingEggs_.Count > 0) return;
        // The eggs are kept until here because drawing still reads their data. They go before the
        // refresh, so that the new search of the warehouse comes after their removal.
        foreach (Entity egg in fedEggs_) EggSystem.Remove(egg);
        fedEggs_ = [];
        AllyMonsterGrowRefreshEggList();
        step_ = ALLY_MONSTER_GROW_STEP_EGG_SELECTING;
        ResetSoftLabel();
    }

    private void Absorb(Entity egg)
    {
        Entity monster = monster_!;
        (bool raisesLimit, bool raisesLevel) = EggSystem.GiveTo(monster, egg);
        // An egg that raises both limit and level adds two flashes that run together.
        if (raisesLimit) feedFlashes_.Add(0);
        if (raisesLevel) feedFlashes_.Add(0);
        expToasts_.Add((egg.egg.expWhenChargeToMonster, 0));
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        if (monster_ is not { isDestroyed: false } monster) return;
        DrawMonsterWindow(g, LT("モンスター育成"));
        g.DrawString2(LT("倉庫にあるタマゴを投入できます"), winW_ / 2, 32, Graphics.ANCHOR_CENTER, AppData.ColorBrown);
        Lib.FillBox2(g, 11, 47, 213, 142, cardFrame_, captionBox_);
        DrawMonsterBox(g, 13, 49, monster);
        if (step_ == ALLY_MONSTER_GROW_STEP_EGG_CHARGING)
        {
            g.PushClip(15, 51, 86, 116);
            foreach (ChargingEgg egg in chargingEggs_) DrawChargingEgg(g, egg);
            g.PopClip();
        }
        TextLayout.Draw(g, monster.monster.data.name, 14, 52, 88, 12, AppData.ColorBrown, 0, anchor: Graphics.ANCHOR_CENTER);
        g.PushFont(8);
        DrawMonsterLvAndExpGauge(g, 58, 66, monster, Graphics.ANCHOR_CENTER);
        foreach ((int exp, int frame) in expToasts_) DrawExpToast(g, exp, frame);
        g.PopFont();
        foreach (int frame in feedFlashes_) DrawFireWorks(g, frame, 31, 71);
        // An eggId outside the table gives null, and the icon is left out.
        if (Data.eggData.ElementAtOrDefault(monster.monster.data.eggId) is { } kind) DrawEggMaterial(g, 34, 195, 0, kind, scale: 50);
        DrawMonsterStarRank(g, 80, 147, monster.monster.rank);
        g.FillRect(104, 49, 118, 120, monsterDataFill_);
        if (eggs_.Count > 0) DrawScrollList(g, 106, 50);
        else g.DrawString2(LT("タマゴがありません"), 163, 109, Centre, Lib.BLACK);
        TextLayout.Draw(g, LT("同ﾗﾝｸ未満の同色のﾀﾏｺﾞでﾚﾍﾞﾙ上限1UP"), 42, 171, 181, 18, AppData.ColorBrown, 2, anchor: Centre);
        if (step_ == ALLY_MONSTER_GROW_STEP_EGG_SELECTING)
            DrawButton2(g, LT("与える"), 69, 189, Canvas.KEY_USER1, Lib.WHITE, Array.IndexOf(isEggChosen_, value: true) >= 0, boldColor: Lib.BLACK);
    }

    private static void DrawExpToast(Graphics g, int exp, int frame)
    {
        // The 30 has to match ALLY_MONSTER_GROW_ADD_EXP_TOAST_DURATION, which decides when the
        // text is removed.
        PushFade(g, Graph.Easing(255, 0, 30, frame, -80));
        g.SetColor(AppData.ColorBrown);
        g.DrawStringBold(LT("+<0>", exp), 74, 60 + Graph.Easing(0, -50, 30, frame), Lib.WHITE, Graphics.ANCHOR_CENTER);
        g.PopRenderMode();
    }

    /// <summary>The egg spirals down and vanishes in a flash.</summary>
    private void DrawChargingEgg(Graphics g, ChargingEgg charging)
    {
        int frame = charging.Frame, radius = Graph.Easing(35, 0, EggFlight, frame, -100), scale = Graph.Easing(100, 20, EggFlight, frame, -100);
        // At 30 degrees per frame a full turn takes 12 frames, so the flight of 40 makes three and
        // a third while the radius shrinks.
        int x = 58 + (int)(Math.Cos(30 * frame * Math.PI / 180) * radius), y = Graph.Easing(49, 149, EggFlight, frame, 80);
        PushFade(g, Graph.Easing(255, 0, EggFlight, frame, -100));
        // The shift grows as the egg shrinks: at scale 20 it is 19 to the right and 51 down.
        DrawEggMaterial(g, x + (100 - scale) * 24 / 100, y + (100 - scale) * 64 / 100, 0, charging.Egg.egg.data, scale: scale);
        g.PopRenderMode();
        if (frame >= EggFlight) DrawFireWorks(g, frame - EggFlight, x, y - 5);
    }

    private void DrawAllyMonsterGrowEggListBox(Graphics g, int index, int x, int y)
    {
        Entity egg = eggs_[index];
        Lib.FillBox2(g, x, y, 56, 38, eggBorder_, eggFill_);
        g.FillRect(x + 1, y + 28, 54, 10, Lib.WHITE);
        g.PushFont(8);
        g.DrawString2(LT("EXP") + " " + LT("+<0>", egg.egg.expWhenChargeToMonster), x + 28, y + 33, Centre, Lib.BLACK);
        g.PopFont();
        DrawEggMaterial(g, x + 13, y + 29, 0, egg.egg.data);
        if (EggSystem.CanMonsterMaxLevelUp(egg, monster_!))
        {
            // The sine is moved into the range 0 to 1 and multiplied by 128: 64 at counter 0, 128
            // at 9, 0 at 27, repeating after 36. The egg is drawn over itself with this, so it
            // pulses.
            g.PushRenderMode(Graphics.OP_ADD, (int)((Math.Sin(10 * loopCounter_ * Math.PI / 180) + 1) / 2 * 128), 255);
            DrawEggMaterial(g, x + 13, y + 29, 0, egg.egg.data);
            g.PopRenderMode();
        }
        DrawMonsterStarRank(g, x + 33, y + 1, egg.egg.rank);
        if (isEggChosen_[index]) apdat_.resCom.DrawSeb(g, x + 1, y + 1, ResCom.TickCross, 0);
    }
}

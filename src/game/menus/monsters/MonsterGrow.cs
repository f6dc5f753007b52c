/*
 * Feeds chosen farm monsters to one learner, step by step and animated. Both lists are filled by
 * MonsterFarmList: the first of learners_ learns, and chosen_ queues those to be given up. During
 * a mix, Mix moves monsters from chosen_ to absorbed_ and, when their circling ends, turns them
 * into pendingExp_, which LearnFromMix hands to the learner in small shares. The mix ends once all
 * three are empty. Give runs the same two methods in a loop to finish at once.
 */
namespace form;

/// <summary>Monsters of the farm are given up, so that another monster gets their experience.</summary>
[Menu(SubForm.TYPE_MONSTER_GROW, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class MonsterGrow(List<Entity>? learners = null) : SubForm, IGift
{
    /// <summary>
    /// A new monster sets off every 15 updates and circles for 30, so up to three are in the air
    /// together.
    /// </summary>
    private const int AbsorbFrames = 29, AbsorbInterval = 15, ReactionFrames = 9;

    internal readonly List<Entity> chosen_ = [];
    private readonly List<Entity> learners_ = learners ?? [];
    private readonly List<Absorbed> absorbed_ = [];
    private bool isMixing_;

    private sealed class Absorbed(Entity monster, int exp)
    {
        public readonly Entity Monster = monster;
        public readonly int Exp = exp;
        public int Frame;
    }

    private bool isMixingFast_;
    /// <summary>Experience that was absorbed, but not learnt yet.</summary>
    private int pendingExp_;
    // Frames since the monster's last new level, and since it last absorbed another monster; −1 once that isn't shown any more.
    private int mixLevelUpFrame_, reactionFrame_;

    private Entity? MixBase => learners_ is [var monster, ..] ? monster : null;

    protected override void OnInit()
    {
        (mixLevelUpFrame_, reactionFrame_) = (-1, -1);
        if (Monsters.isMonsterFarmAvailable) return;
        // The dialog is pushed before this menu leaves, so the player still reads why it didn't
        // open.
        apdat_.Push(MakeDialog(LT("施設にモンスターがいません")));
        Pop();
    }

    public static int CalcMonsterGrowExp(Entity e) => MonsterSystem.CalcWorth(e);

    protected override void OnUpdate()
    {
        frame_++;
        if (MixBase is { } learner)
        {
            // A monster chosen for the mix may since have been made the learner; left in, it would
            // be fed to itself and then removed from the farm.
            chosen_.RemoveAll(monster => MonsterFarmList.IsSameFarmMonster(monster, learner));
            // Learning comes before Mix, so experience absorbed in this update is learnt from the
            // next one on.
            LearnFromMix(learner);
        }
        mixLevelUpFrame_ = NextReaction(mixLevelUpFrame_);
        reactionFrame_ = NextReaction(reactionFrame_);
        // The keys that open the farm list aren't read during a mix, so the learner can't be
        // changed there meanwhile.
        if (isMixing_) Mix(MixBase!);
        else if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) apdat_.Push(CreateMonsterFarmList(MODE_FARM_MIX_SELECT, MixBase, chosen_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER1)) apdat_.Push(CreateMonsterFarmList(MODE_FARM_GROW_BASE, MixBase, learners_));
        else if (canvas_.CheckKeyPulse(Canvas.KEY_USER2))
        {
            if (MixBase == null || chosen_.Count == 0) return;
            // The learner can't learn any more: its teachers would be gone for nothing.
            if (MixBase.monster.level >= MixBase.monster.maxLevel)
            {
                Push(MakeDialog(LT("This one has learned<br>all it can.")));
                return;
            }
            AskToMix(MixBase);
        }
        else if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
    }

    /// <summary>Asks first, as the monsters that teach don't come back.</summary>
    private void AskToMix(Entity learner) => Push(MakeDialog(
        LT("<0> learns it all.<br><co=d94646><1> <1:Dozer doesn't|Dozers don't> come back.</co>", [learner.monster.data.name, chosen_.Count]),
        ButtonHaiIIe, method: result =>
        {
            if (result != Yes) return;
            (isMixing_, frame_, isMixingFast_) = (true, 0, false);
            // The mix can neither be left nor saved half done.
            SetSoftLabel(AppData.SOFT_NONE, AppData.SOFT_NONE);
            apdat_.PlaySe(ThrowSe);
        }));

    public bool HasGift => isMixing_;

    /// <summary>Ends the mix at once: the learner absorbs the remaining monsters and gets all the experience.</summary>
    public void Give()
    {
        // The loop ends because each pass moves everything on by one stage. With A and B chosen:
        // pass one sends A off, pass two absorbs A and sends B, pass three learns A and absorbs B,
        // pass four learns B and ends the mix.
        isMixingFast_ = true;
        while (isMixing_)
        {
            LearnFromMix(MixBase!);
            Mix(MixBase!);
        }
    }

    /// <summary>
    /// Counts from 0 to 9, then gives −1, which stays −1 until something sets the counter to 0
    /// again.
    /// </summary>
    private static int NextReaction(int frame) => frame is < 0 or >= ReactionFrames ? -1 : frame + 1;

    /// <summary>In each update the monster learns a twelfth of the absorbed experience that it hasn't learnt yet, but at most 100.</summary>
    private void LearnFromMix(Entity learner)
    {
        if (pendingExp_ <= 0) return;
        // 2400 pending gives 200, cut to 100; 600 gives 50; 5 gives 0, raised to 1, so the rest
        // does run out and the mix can end. A fast mix learns all at once.
        int share = isMixingFast_ ? pendingExp_ : Math.Min(Math.Clamp(pendingExp_ / 12, 1, 100), pendingExp_);
        pendingExp_ -= share;
        if (learner.monster.AddExp(share) <= 0) return;
        MonsterSystem.LevelUpMonster(learner);
        mixLevelUpFrame_ = 0;
        apdat_.PlaySe(LevelUpSe);
    }

    private void Mix(Entity learner)
    {
        if (canvas_.CheckKeyPulse(Canvas.KEY_USER3)) isMixingFast_ = true;
        // Backwards, as RemoveAt shifts the elements behind i.
        for (int i = absorbed_.Count - 1; i >= 0; i--)
        {
            Absorbed absorbed = absorbed_[i];
            if (!isMixingFast_ && absorbed.Frame <= AbsorbFrames)
            {
                absorbed.Frame++;
                continue;
            }
            absorbed_.RemoveAt(i);
            reactionFrame_ = 0;
            // Added as long and capped: an int overflow would turn negative, and LearnFromMix
            // would then ignore the experience as nothing pending.
            pendingExp_ = (int)Math.Min((long)pendingExp_ + MonsterSystem.CalcMixGain(learner, absorbed.Exp), int.MaxValue);
            Monsters.RemoveMonsterFromFarm(absorbed.Monster);
            apdat_.PlaySe(DoneSe);
        }
        // AskToMix sets frame_ to 0 and OnUpdate counts before this, so monsters set off at frames
        // 1, 16, 31 and so on; a fast mix sends one in each call.
        if ((isMixingFast_ || frame_ % AbsorbInterval == 1) && chosen_.Count > 0)
        {
            absorbed_.Add(new Absorbed(chosen_[0], CalcMonsterGrowExp(chosen_[0])));
            chosen_.RemoveAt(0);
        }
        // The last arrival still leaves experience to learn, so an empty queue alone doesn't end
        // the mix.
        if (pendingExp_ > 0 || chosen_.Count > 0 || absorbed_.Count > 0) return;
        isMixing_ = false;
        ResetSoftLabel();
        // Entities of the farm are made anew each time, so the new levels must be written back or
        // they would be lost with this one.
        if (learner.monster.farmManageNum > 0) Monsters.UpdateMonsterFromFarm(learner);
        apdat_.ReserveAutoSave();
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, LT("ﾓﾝｽﾀｰ合成"));
        g.DrawString2(LT("合成するﾓﾝｽﾀｰを選んでください"), 121, 32, Graphics.ANCHOR_CENTER, Lib.BLACK);
        Lib.FillBox2(g, 13, 47, 214, 140, cardFrame_, captionBox_);
        apdat_.resCom.DrawTouchButton(g, GameView.ID_KEYCLICK, 15, 49, ResCom.MonsterSlots, 0, KEY_BIT_USER1, TopLeft,
            option: TouchOption.Create(TouchOption.FLAG_MARKER));
        g.PushFont(10);
        if (MixBase is { isDestroyed: false } learner) DrawMixBase(g, learner);
        else g.DrawString2(LT("空き"), 49, 95, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("育てるﾓﾝｽﾀｰ"), 48, 145, Lib.BLACK, Graphics.ANCHOR_CENTER);
        g.DrawString2(LT("素材モンスター"), 153, 50, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.DrawString2(chosen_.Count + "/" + MonsterFarmList.MONSTER_MIX_MAX, 153, 61, Graphics.ANCHOR_CENTER, Lib.BLACK);
        g.PopFont();
        g.PushFont(8);
        // Five places to a row: index 7 lies in column 2 of row 1, counted from 0, at x 139 and y
        // 117.
        for (int i = 0; i < MonsterFarmList.MONSTER_MIX_MAX; i++) DrawMixPlace(g, i, 83 + 28 * (i % 5), 73 + 44 * (i / 5));
        g.PopFont();
        g.DrawString2(LT("モンスターから経験値をもらいます"), 120, 167, Graphics.ANCHOR_CENTER, Lib.BLACK);
        foreach (Absorbed absorbed in absorbed_) DrawAbsorbed(g, absorbed);
        DrawButton2(g, LT("合成する"), 71, 189, Canvas.KEY_USER2, Lib.BLACK, !isMixing_, boldColor: Lib.WHITE);
        if (isMixing_) GameView.AddTouch(GameView.ID_KEYCLICK, GameView.VALUE_KEY | KEY_BIT_USER3, TouchOption.Create(TouchOption.FLAG_TOP_PRIORITY));
    }

    private void DrawMixBase(Graphics g, Entity learner)
    {
        MonsterComponent monster = learner.monster;
        // The learner hops up 8 pixels over the first five frames and comes down over the rest.
        int frame = reactionFrame_, hop = frame < 0 ? 0 : frame < 5 ? Graph.Easing(0, 8, 5, frame, 100) : Graph.Easing(8, 0, 5, frame - 5, -100);
        g.PushClip(15, 49, 62, 106);
        // Turns a step every two frames: 1, 2, 3, 0, and 1 again from frame 8 on.
        DrawMonsterEx(g, monster.data, 47, 142 - hop, 0, frame < 0 ? Direction.RIGHT : (Math.Min(frame / 2, 4) + 1) % 4, loopCounter_, XL_SizeScale: 50);
        g.PopClip();
        g.DrawString2(monster.data.name, 49, 53, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.DrawString2(LT("Lv"), 17, 67, TopLeft, Lib.WHITE);
        g.DrawString2(monster.level + "/" + monster.maxLevel, 75, 67, TopRight, Lib.WHITE);
        DrawLevelUp(g, mixLevelUpFrame_, 65, 67, fireWorks: true);
        GaugeSystem.DrawGauge(g, 22, 81, ResGauge.Images.BarExperience, monster.expRate);
        apdat_.resCom.DrawNum(g, monster.exp, 51, 82, ResCom.DigitsSmall, Graphics.ANCHOR_CENTER);
        DrawMonsterStarRank(g, 58, 126, monster.rank);
        if (frame >= 0) DrawFireWorks(g, frame, 47, 122);
    }

    private void DrawMixPlace(Graphics g, int index, int x, int y)
    {
        // The picture's cell is as large as the learner's place.
        apdat_.resCom.DrawButton(g, GameView.ID_KEYCLICK, x, y, ResCom.MonsterSlots, 1, GameView.KEYID_SELECT, TopLeft, scale: 100, Centre, optionKey: -1,
            dark: false, resize: false, layer: -1);
        GameView.AddTouch(g, GameView.ID_KEYCLICK, x, y, 27, 42, GameView.KEYID_SELECT, TouchOption.Create(TouchOption.FLAG_MARKER));
        // Places fill from the front, so the rest move up as chosen_ loses its first element.
        if (index >= chosen_.Count)
        {
            g.DrawString2(LT("空き"), x + 14, y + 28, Centre, Lib.WHITE);
            return;
        }
        MonsterComponent monster = chosen_[index].monster;
        g.PushClip(x + 1, y + 1, 25, 39);
        DrawMonsterEx(g, monster.data, x + 14, y + 32, 0, Direction.RIGHT, loopCounter_, XL_SizeScale: 50);
        g.PopClip();
        g.DrawString2(LT("Lv<0>", monster.level), x + 14, y + 33, Graphics.ANCHOR_CENTER, Lib.WHITE);
        DrawMonsterStarRank(g, x + 1, y, monster.rank, 50);
    }

    /// <summary>The absorbed monster circles the learner, smaller and smaller.</summary>
    private static void DrawAbsorbed(Graphics g, Absorbed absorbed)
    {
        int frame = absorbed.Frame, radius = Graph.Easing(25, 10, 30, frame, -100), scale = Graph.Easing(100, 25, 30, frame, -100);
        // 24 degrees a frame make two full circles in the 30 frames.
        double angle = 24 * frame * Math.PI / 180;
        PushFade(g, Graph.Easing(255, 0, 30, frame));
        DrawMonsterEx(g, absorbed.Monster.monster.data, 47 + (int)(Math.Cos(angle) * radius), 125 + (int)(Math.Sin(angle) * radius), 0,
            Direction.RIGHT, frame, scale, XL_SizeScale: 50);
        g.PopRenderMode();
    }
}

/*
 * Hands out the experience that a party has won and shows it in a window, one parameter at a time.
 * OnUpdate moves step_ along: it charges each member's buffer with the gain from the current
 * prize, lets Learn drain the buffer into the parameter frame by frame, then takes the next prize
 * or, after the last, waits for a key. Give finishes the same work at once from whatever point has
 * been reached, without ribbons. levelsReached_ and gains_ are indexed like members_, so the order
 * that OnInit sets must stay as it is. The drawing methods only read this state.
 */
namespace form;

/// <summary>Experience flows into a party: parameter by parameter.</summary>
[Menu(SubForm.TYPE_EXP_GET, SoftRight = AppData.SOFT_NONE, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class ExpGet(List<Entity> members, BattleSystem.Prize[] exps, bool allowWounded) : SubForm, IGift
{
    private const int EXP_GET_STEP_PREPARING_GETTING_EXP = 0, EXP_GET_STEP_GETTING_EXP = 1, EXP_GET_STEP_WAITING = 2;
    private const int ExpFlowFrames = 20;
    /// <summary>The ribbon that announces a new level. It would hide the member's face, so the member is drawn over it.</summary>
    private const int RibbonHeight = 18, RibbonBottom = 22, CellSize = 54, GainLines = 2, SignedDigits = 4, PageFrames = 40;

    private List<Entity> members_ = members;
    private BattleSystem.Prize[] expPrizes_ = exps;
    private List<LevelUp>[] levelsReached_ = [];
    /// <summary>What each member gains, in the order of the prizes.</summary>
    private int[][] gains_ = [];

    /// <summary>A level somebody has reached, while it's celebrated.</summary>
    public sealed class LevelUp(int paramId, int newLevel)
    {
        /// <summary>
        /// Raised by one in each update. The entry leaves its list once this reaches the length of
        /// the banner.
        /// </summary>
        public int Frame;
        public readonly int ParamId = paramId;
        public readonly int NewLevel = newLevel;
    }

    /// <summary>The prize that is handed out.</summary>
    private int prizeIndex_;
    private readonly bool woundedLearn_ = allowWounded;
    /// <summary>
    /// One of EXP_GET_STEP_…. Outside the waiting step prizeIndex_ points at a prize. In the
    /// waiting step it equals the number of prizes, so nothing may index expPrizes_ with it then.
    /// </summary>
    internal int step_;

    private bool CanLearn(Entity member) => woundedLearn_ || Param.GetValue(member, Param.HP) > 0;

    protected override void OnInit()
    {
        // Members with HP come first, and each group keeps its order because the sort is stable.
        // This has to precede the two arrays below, which rely on the final positions.
        members_ = [.. members_.OrderByDescending(member => Param.GetValue(member, Param.HP) > 0)];
        // Prizes for the same parameter become one, at the place of the first: 30 for A, 10 for B
        // and 20 for A turn into 50 for A and 10 for B. Each parameter is thus charged and shown
        // once.
        expPrizes_ = [.. expPrizes_.GroupBy(prize => prize.paramId).Select(prizes => prizes.First() with { value = prizes.Sum(prize => prize.value) })];
        (prizeIndex_, step_) = (0, expPrizes_.Length > 0 ? EXP_GET_STEP_PREPARING_GETTING_EXP : EXP_GET_STEP_WAITING);
        levelsReached_ = [.. members_.Select(_ => new List<LevelUp>())];
        gains_ = [.. members_.Select(member => Array.ConvertAll(expPrizes_, prize => ExpSystem.CalcGainExp(member, prize.value)))];
        ShowList(ExpGet_DrawScrollListElement, members_.Count, width: 54, height: 54, area: 216, lines: 4, columns: 3)
            .SetTouchOptionFlag(TouchOption.FLAG_THROUGH);
        apdat_.LoadResource(AppData.RSRES_BATTLE);
    }

    protected override void OnUpdate()
    {
        if (loopCounter_ == 1) apdat_.PlaySe(DoneSe);
        scrollList_!.Update(true);
        int end = apdat_.resGame.GetMaxFrame(ResGame.LevelUpBanner);
        // The condition also advances the frame, so it must run exactly once per update and entry.
        // It stands outside the switch so that ribbons play on to their end while the window
        // waits.
        foreach (List<LevelUp> levelUps in levelsReached_) levelUps.RemoveAll(levelUp => ++levelUp.Frame >= end);
        switch (step_)
        {
            case EXP_GET_STEP_PREPARING_GETTING_EXP:
                foreach (Entity member in members_.Where(CanLearn))
                    Param.Get(member, expPrizes_[prizeIndex_].paramId)?.ChargeExpBuf(ExpSystem.CalcGainExp(member, expPrizes_[prizeIndex_].value));
                step_ = EXP_GET_STEP_GETTING_EXP;
                break;
            case EXP_GET_STEP_GETTING_EXP:
                for (int i = 0; i < members_.Count; i++)
                    if (CanLearn(members_[i]) && Param.Get(members_[i], expPrizes_[prizeIndex_].paramId) is { } parameter)
                        Learn(i, parameter);
                // Learn runs before the counter rises, so counting from 0 it gets the frames 0 to
                // 20. After that the step goes on only while somebody still has enough experience
                // for another level, as each pass raises one at most.
                if (++frame_ <= ExpFlowFrames || members_.Exists(CanRise)) break;
                frame_ = 0;
                step_ = ++prizeIndex_ < expPrizes_.Length ? EXP_GET_STEP_PREPARING_GETTING_EXP : EXP_GET_STEP_WAITING;
                break;
            default:
                if (canvas_.CheckKeyPulse(Canvas.KEY_SELECT)) SaveAndPop();
                break;
        }
    }

    /// <summary>Whether the experience that has arrived is enough for another level. Each update brings one at most, so a large gain takes longer.</summary>
    private bool CanRise(Entity member) =>
        CanLearn(member) && Param.Get(member, expPrizes_[prizeIndex_].paramId) is { } parameter && parameter.exp >= parameter.maxExp
        && !IsParamMax(parameter.id, member);

    /// <summary>Gives one frame's share of the experience, which raises the level by one at most.</summary>
    private void Learn(int index, Parameter parameter)
    {
        Entity member = members_[index];
        // What the buffer holds above the eased remainder is this frame's share. With 50 in the
        // buffer and a remainder of 42, 8 are learnt and 42 stay for later frames.
        int paramId = parameter.id, rest = Graph.Easing(expPrizes_[prizeIndex_].value, 0, ExpFlowFrames, frame_, 80), share = parameter.expBuf - rest;
        parameter.expBuf = rest;
        if (!ExpSystem.Learn(member, paramId, share)) return;
        apdat_.PlaySe(LevelUpSe);
        // The level is read after the learning, so the ribbon shows the new one.
        levelsReached_[index].Add(new LevelUp(paramId, parameter.level));
    }

    /// <summary>Gives at once all experience that the members haven't got yet.</summary>
    public void Give()
    {
        // The loop counts with the field itself because CanRise looks up the current prize through
        // it. Once all is given the index is at the end, so a second call gives nothing more.
        for (; prizeIndex_ < expPrizes_.Length; prizeIndex_++)
        {
            (int paramId, int value) = (expPrizes_[prizeIndex_].paramId, expPrizes_[prizeIndex_].value);
            foreach (Entity member in members_.Where(CanLearn))
            {
                if (Param.Get(member, paramId) is not { } parameter) continue;
                // If the flow has already begun, the buffer is charged and holds just what is
                // missing. Charging it again would pay the prize twice. Later prizes are charged
                // here, since the step is set back after each one.
                if (step_ == EXP_GET_STEP_PREPARING_GETTING_EXP) parameter.ChargeExpBuf(ExpSystem.CalcGainExp(member, value));
                int rest = parameter.expBuf;
                parameter.expBuf = 0;
                // The first call hands over the rest, and each call with 0 raises one more level
                // from experience already there. For three levels that makes one call with the
                // rest and two with 0. The test for the highest level in CanRise keeps surplus
                // experience from holding the loop.
                for (ExpSystem.Learn(member, paramId, rest); CanRise(member);) ExpSystem.Learn(member, paramId, 0);
            }
            step_ = EXP_GET_STEP_PREPARING_GETTING_EXP;
        }
        step_ = EXP_GET_STEP_WAITING;
    }

    // Drawing

    protected override void OnDraw(Graphics g)
    {
        int height = 30 + Math.Min(scrollList_!.GetLinesNum(), 4) * 54;
        apdat_.SetOffsetPosCenter(g, 198, height);
        DrawNoteBox(g, 0, 0, 198, height);
        g.PushFont(10);
        g.DrawString2(LT("経験値を獲得しました"), 99, 8, Graphics.ANCHOR_CENTER, AppData.ColorBlack);
        g.PopFont();
        DrawScrollList(g, 17, 23);
        AddScreenTouch(g, option: TouchOption.Create(TouchOption.FLAG_MIN_PRIORITY));
        if (step_ != EXP_GET_STEP_WAITING) return;
        DrawNextMarker(g, 182, height - 14);
        // A tap on the list would only reach the list. With this area over it, the tap also closes the window.
        GameView.AddTouch(g, GameView.ID_KEYCLICK, 17, 23, 162, 216, GameView.VALUE_KEY | GameView.KEYID_SELECT, TouchOption.Create(TouchOption.FLAG_THROUGH));
    }

    private void ExpGet_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        Entity member = members_[index];
        List<LevelUp> levelUps = levelsReached_[index];
        bool canLearn = CanLearn(member), isDone = step_ == EXP_GET_STEP_WAITING;
        g.PushOrigin(x, y, concat: true);
        if (!canLearn) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        if (apdat_.resBattle_?.GetImage(ResBattle.Images.MemberFrame) is { } cell) g.DrawImage(cell, 0, 0, 0, 0, 54, 54);
        if (!canLearn) g.PopRenderMode();
        int pose = !canLearn ? ResChara.Fallen : isDone || levelUps.Count > 0 ? ResChara.Cheer : ResChara.ArmedWait;
        if (levelUps.Count == 0) DrawMember();
        // The test of isDone also guards the index, which lies past the last prize by then. The
        // gains wait until the member's ribbons are gone.
        if (canLearn && !isDone) DrawExpFlow(g, member, expPrizes_[prizeIndex_].paramId);
        else if (canLearn && levelUps.Count == 0) DrawGains(g, index);
        g.PushClip(0, 0, CellSize, CellSize);
        foreach (LevelUp levelUp in levelUps) EffectSystem.DrawLevelUpEffect(g, -3, -RibbonHeight, levelUp.Frame, levelUp.ParamId, levelUp.NewLevel);
        g.PopClip();
        // The member is drawn over the ribbon, as heads and hats reach above its lower edge.
        if (levelUps.Count > 0) DrawMember();
        // If the light has fewer frames than the banner, it stays on its last one until the ribbon
        // is removed.
        int light = apdat_.resEffect.GetMaxFrame(ResEffect.LevelUpLight) - 1;
        g.PushClip(0, RibbonBottom, CellSize, CellSize - RibbonBottom);
        foreach (LevelUp levelUp in levelUps) apdat_.resEffect.DrawSeb(g, 27, 46, ResEffect.LevelUpLight, Math.Min(levelUp.Frame, light));
        g.PopClip();
        g.PopOrigin();

        // With a new level the pose follows the newest ribbon's frame, so the cheering starts from
        // its beginning.
        void DrawMember() => DrawHuman(g, member, 27, canLearn ? 51 : 42, 0, pose, Direction.RIGHT, levelUps.LastOrDefault()?.Frame ?? loopCounter_);
    }

    /// <summary>The gains can be read until the window is closed. If there are more than fit, they take turns.</summary>
    private void DrawGains(Graphics g, int index)
    {
        // Rounded up: five prizes make three pages. At loop 100 the page is 100 / 40 = 2, so the
        // list begins at prize 4 and shows that one alone. Without prizes there are no pages, and
        // the test avoids a division by zero.
        int pages = (expPrizes_.Length + GainLines - 1) / GainLines, first = pages == 0 ? 0 : loopCounter_ / PageFrames % pages * GainLines;
        for (int i = first; i < Math.Min(first + GainLines, expPrizes_.Length); i++)
        {
            int y = 2 + (i - first) * 11;
            DrawParameterIcon(g, 6, y, expPrizes_[i].paramId, scale: 80);
            // A large number leaves no room for a plus sign.
            string gain = gains_[index][i].ToString();
            if (gain.Length <= SignedDigits) apdat_.resCom.DrawNum(g, "+" + gain, 20, y + 1, ResCom.DigitsStandard, TopLeft);
            else apdat_.resCom.DrawNum(g, gain, CellSize - 1, y + 1, ResCom.DigitsStandard, TopRight);
        }
    }

    private void DrawExpFlow(Graphics g, Entity member, int paramId)
    {
        DrawParameterIcon(g, 12, 2, paramId);
        if (apdat_.resGame.GetImage(ResGame.Images.ExpPicture) is { } label) g.DrawImage(label, 28, 3, 0, 0, 14, 10);
        if (Param.Get(member, paramId) is not { } parameter) return;
        GaugeSystem.DrawGauge(g, 2, 16, ResGauge.Images.BarExperience, parameter.expRate);
        if (parameter.expBuf > 0) apdat_.resCom.DrawNum(g, "+" + parameter.expBuf, 27, 15, ResCom.DigitsStandard, Graphics.ANCHOR_CENTER);
    }
}

/*
 * Draws what lies over the fighters: the landlord's mark, bars, gauges, ranks and the note about
 * good ground. DrawDynamic goes through the rivals first and the own team second, so that the own
 * team's marks come out on top where they overlap. All of it is read from the fighters' parameters
 * and battle values; only the two introduction counters are changed here, and they count drawings,
 * not updates.
 */
using lumet.tarn.form;
using model.battle;

namespace ecs;

public sealed partial class FighterSystem
{
    private const int Center = Graphics.ANCHOR_CENTER | Graphics.ANCHOR_MIDDLE;
    /// <summary>How long fighters show their ranks, and whether the ground suits them, when a battle begins.</summary>
    private const int IntroductionFrames = 40;
    /// <summary>The landlord's mark and the bars of life are never drawn above this y, so that they stay in the picture over a tall landlord.</summary>
    private const int HighestMark = 5, HighestBar = HighestMark + 8;

    private int goodMatchAttributeFrame_;
    private int showingOpponentRankFrame_;

    public bool NeedsDrawDynamic() => enabled_;

    public void DrawDynamic(Graphics g)
    {
        if (teams_.Length == 0) return;
        // Switches between 0 and 1 every ten counts, so that marks hop by a pixel: 0 to 9 give 0,
        // 10 to 19 give 1.
        int bob = loopCounter_ / 10 % 2;
        if (RivalTeam.Member.Leader is { isDestroyed: false, hasMonster: true } boss && IsStanding(boss))
        {
            Pos pos = AppData.ToScreenPos(boss, offsetsByCamera: true);
            int height = boss.monster.data.size == MonsterData.SIZE_XL ? 150 : 60;
            // The limit is applied before the hop. For an XL landlord at y 100, 100 - 150 is
            // raised to 5, and the mark moves between 5 and 6.
            apdat_.resGame.DrawSebAnchor(g, pos.x, Math.Max(pos.y - height, HighestMark) + bob, ResGame.BossMark, Center);
        }
        // The counters below stand still until the starting phase is over, so the introductions
        // get their full time afterwards.
        if (Battle.state == BattleSystem.STATE_STARTING) return;
        goodMatchAttributeFrame_++;
        showingOpponentRankFrame_++;
        foreach (Entity rival in RivalTeam.Member.Entities)
            if (rival.IsAlive()) DrawRival(g, rival, bob);
        foreach (Entity member in OwnTeam.Member.Entities)
            if (member.IsAlive()) DrawMember(g, member, bob);
    }

    private void DrawRival(Graphics g, Entity e, int bob)
    {
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
        if (IsMostFront(e))
        {
            // The mode is popped before DrawLife, so that only the gauges are blended in this way.
            g.PushRenderMode(Graphics.OP_ADD, 128, 127);
            DrawGauges(g, pos.x, pos.y - 5, e);
            g.PopRenderMode();
        }
        DrawLife(g, pos, e);
        if (e.hasHuman && showingOpponentRankFrame_ < IntroductionFrames)
            apdat_.resCom.DrawSebEx(g, pos.x, pos.y + bob - 40, ResCom.RankLetters, e.human.job.rank, 50, Center);
    }

    private void DrawMember(Graphics g, Entity e, int bob)
    {
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: true);
        if (e.hasOwnerPlayer) apdat_.resCom.DrawSebAnchor(g, pos.x, pos.y - 47, ResCom.FriendMark, Center);
        if (e.hasVisitor && e.visitor.isAdventurer) apdat_.resGame.DrawSeb(g, pos.x, pos.y - 35, ResGame.VisitorMark);
        DrawGauges(g, pos.x, pos.y, e);
        DrawLife(g, pos, e);
        // Leaves early once the introduction is over, so whatever is to be drawn throughout the
        // battle belongs above this line.
        if (goodMatchAttributeFrame_ >= IntroductionFrames || !BattleHelper.IsGoodMatchAttribute(e)) return;
        g.PushFont(6);
        g.SetColor(AppData.ColorYellow);
        g.DrawStringBold(Language.LT("得意地形!"), pos.x, pos.y + bob - 35, AppData.ColorBlack, Center);
        g.PopFont();
    }

    /// <summary>Glows behind a fighter whose weapon suits the ground.</summary>
    private void DrawAura(Entity e)
    {
        if (!apdat_.IsInOffscreen(e, Center, FormManagerBase.GetInstance()?.GetTopForm() as MyFormBase)) return;
        Pos pos = AppData.ToScreenPos(e, offsetsByCamera: false);
        apdat_.InsertZSortObject(AppData.RSRES_EFFECT, e.depth.depth - 1, ResEffect.TerrainAura, loopCounter_, pos.x, pos.y);
    }

    /// <summary>Life, magic and how soon the next blow comes.</summary>
    public static void DrawGauges(Graphics g, int x, int y, Entity e)
    {
        // The same formula and lower limit of 1 as in UpdateCharging, so that the bar is full just
        // when the blow is due.
        int interval = BattleHelper.CalcAttackIntervalFrame(Math.Max(Param.GetValue(e, Param.Agility), 1));
        // An interval of 0 shows an empty bar instead of dividing by zero. A gauge of 30 with an
        // interval of 120 gives 25. The gauge runs on past the interval while nobody is in reach,
        // hence the clamp.
        int charge = interval == 0 ? 0 : Math.Clamp(e.ai.bi[BKI.BATTLE_ATTACK_GAUGE] * 100 / interval, 0, 100);
        Draw(1, 1, Param.GetRate(e, Param.HP));
        Draw(2, 4, Param.GetRate(e, Param.MP));
        Draw(3, 3, charge);

        void Draw(int dy, int colour, int rate) =>
            GaugeSystem.DrawHorizontalGauge(g, AppData.RSRES_GAUGE, ResGauge.FighterBars, x - 9, y + dy, rate, colour);
    }
}

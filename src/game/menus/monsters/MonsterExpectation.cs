/*
 * Shows which monsters may hatch from one egg, as a scrolling grid of cards. The candidates are
 * chosen once when the menu opens and kept in an array, and the list calls back with an index into
 * that array for each card it draws. A kind the player has not found yet stays hidden behind a
 * faint picture and question marks.
 */
namespace form;

/// <summary>What may come out of an egg.</summary>
[Menu(SubForm.TYPE_MONSTER_EXPECTATION, Offset = 13, Window = AppData.WINDOW_BASE)]
public sealed class MonsterExpectation(Entity egg) : SubForm
{
    private readonly Entity egg_ = egg;
    private EggSystem.BornMonsterCandidate[] candidates_ = [];

    protected override void OnInit()
    {
        candidates_ = EggSystem.ChooseBornMonsterCandidates(egg_);
        ShowList(MonsterExpectation_DrawScrollListElement, candidates_.Length, width: 104, height: 72, area: 144, lines: 2, columns: 2);
    }

    protected override void OnDraw(Graphics g)
    {
        DrawWindow(g, "", WINDOW_FLAG_CLOSE);
        g.SetColor(Lib.WHITE);
        g.DrawStringBold(LT("中身予想"), 118, 7, Lib.BLACK, Graphics.ANCHOR_CENTER);
        DrawPanelBox(g, 11, 28, 214, 150);
        DrawScrollList(g, 14, 31);
        apdat_.resCom2.DrawSeb(g, 11, 178, ResCom2.ExpectationFooter);
        if (apdat_.resCom2.GetImage(ResCom2.Images.GuideAssistant) is { } assistant) g.DrawImage(assistant, -2, 184, 0, 0, 30, 30);
        g.PushFont(12);
        g.DrawString2(LT("リストの中のいずれかの<br>モンスターが生まれそうです"), 109, 183, Graphics.ANCHOR_CENTER, Lib.WHITE);
        g.PopFont();
    }

    private void MonsterExpectation_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        EggSystem.BornMonsterCandidate candidate = candidates_[index];
        MonsterData monster = Data.monsterData[candidate.MonsterDataId];
        // Both render weights are 96 for a kind already found and 32 for one still unknown, so its
        // picture stays faint under the "?" and the card gives no name away.
        int strength = monster.isFound ? 96 : 32;
        g.PushOrigin(x, y, concat: true);
        apdat_.resCom2.DrawSeb(g, 0, 0, ResCom2.ExpectationCard);
        g.ClipRect(3, 3, 38, 66);
        g.PushRenderMode(Graphics.OP_REPL, strength, strength);
        DrawListMonster(g, monster, 24, 70);
        g.PopRenderMode();
        g.PopClip();
        if (!monster.isFound) g.DrawString2("?", 24, 35, Graphics.ANCHOR_CENTER, AppData.ColorWhite);
        g.PushFont(8);
        DrawInk(g, monster.isFound ? monster.name : "? ? ? ?", 70, 34, Graphics.ANCHOR_CENTER);
        // The rank belongs to the egg, not to the candidate, so all cards show the same stars.
        DrawMonsterStarRank(g, 65, 6, egg_.egg.rank);
        DrawInk(g, LT("可能性<0><1>", [Latin() ? " " : "   ", EggSystem.BornPossibilityToString(candidate.Possibility)]), Latin() ? 73 : 68,
            51, Graphics.ANCHOR_CENTER);
        g.PopFont();
        g.PopOrigin();
    }
}

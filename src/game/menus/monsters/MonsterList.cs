/*
 * Shows an album of monster kinds, two cards to a row, with how often each was defeated. OnInit
 * collects the ids once, most defeated first; the list then asks for cards by index, and each is
 * drawn from its row in Data.monsterData. With no kind known, a speech bubble takes the place of
 * the list.
 */
using lumet.tarn.graphics;

namespace form;

/// <summary>All kinds of monsters that were fought or live with the player.</summary>
[Menu(SubForm.TYPE_MONSTER_LIST, Offset = 13, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class MonsterList : SubForm
{
    private static readonly int kindBorder_ = Graphics.GetColorOfRGB(129, 102, 62), kindInner_ = Graphics.GetColorOfRGB(236, 184, 123),
        skyBorder_ = Graphics.GetColorOfRGB(0, 176, 240), skyFill_ = Graphics.GetColorOfRGB(127, 218, 255), skyTop_ = Graphics.GetColorOfRGB(67, 200, 255),
        skyBottom_ = Graphics.GetColorOfRGB(129, 221, 255);
    private int[] monsters_ = [];

    protected override void OnInit()
    {
        // Several allies may share a kind; the set keeps one id for each and makes the test per
        // row cheap.
        HashSet<int> allies = [.. Monsters.allyMonsters.Select(monster => monster.monster.dataId)];
        // A kind counts after one defeat or with one ally of it. Kinds with equal counts keep
        // their table order, as the sort is stable, and allies with no defeats end up last.
        monsters_ = [.. Data.monsterData.Where(row => row is { type: MonsterData.TYPE_MONSTER } && (row.defeatCount > 0 || allies.Contains(row.id)))
            .OrderByDescending(row => row.defeatCount)
            .Select(row => row.id)];
        ShowList(MonsterList_DrawScrollListElement, monsters_.Length, width: 104, height: 60, area: 172, columns: 2);
    }

    protected override void OnDraw(Graphics g)
    {
        string title = LT("モンスター図鑑");
        DrawWindow(g, monsters_.Length > 0 ? title + " " + LT("<0>体", monsters_.Length) : title);
        DrawNoteBox(g, 11, 31, 214, 178);
        if (monsters_.Length > 0) DrawScrollList(g, 14, 34);
        else DrawAssistFukidashi(g, LT("まだ発見されていません…"), 36, 108, 164, 24);
    }

    private void MonsterList_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        // The id serves as the index, so a row's id must be its position in the table.
        MonsterData row = Data.monsterData[monsters_[index]];
        g.PushOrigin(x, y, concat: true);
        Lib.FillBox3(g, 0, 0, 104, 60, kindBorder_, kindInner_, remarkFill_);
        Lib.FillBox2(g, 2, 2, 100, 40, skyBorder_, skyFill_);
        Shape.FillGradationRectV(g, 3, 3, 98, 38, skyTop_, skyBottom_, 5);
        g.ClipRect(3, 3, 98, 38);
        DrawMonsterEx(g, row, 28, 39, 0, Direction.RIGHT, loopCounter_, L_SizeScale: 75, XL_SizeScale: 50);
        g.PopClip();
        g.PushFont(8);
        g.SetColor(Lib.WHITE);
        if (Ko() || Latin()) g.DrawStringBold(row.name, 99, 5, Lib.BLACK, TopRight);
        else g.DrawStringBoldFast(row.name, 100, 5, Lib.BLACK, TopRight);
        g.PopFont();
        g.PushFont(10);
        g.DrawString2(LT("討伐数"), 4, 45, TopLeft, skyBorder_);
        g.DrawString2(row.defeatCount.ToString(), 99, 45, TopRight, Lib.BLACK);
        g.PopFont();
        g.PopOrigin();
    }
}

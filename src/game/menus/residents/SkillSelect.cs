/*
 * Lists the found skills that the learner may use, and closes with the id of the chosen one.
 * OnInit builds rows_ once, and select_, the drawn rows and the choice all go by its index. Only a
 * skill in stock can be chosen, and for a monster a dialog has to be confirmed first. The slot is
 * only read, to show what it holds now.
 */
namespace form;

/// <summary>
/// Chooses a skill for a slot of a resident or a monster. The result is the skill's id, and the menu that opened this one puts the skill into the
/// slot.
/// </summary>
[Menu(SubForm.TYPE_SKILL_SELECT, Window = AppData.WINDOW_BASE, IsQuiet = true)]
public sealed class SkillSelect(Entity learner, int slot, SkillData? wanted) : SubForm
{
    private readonly Entity learner_ = learner;
    private SkillData[] rows_ = [];
    private readonly int place_ = slot;

    protected override void OnInit()
    {
        Entity learner = learner_;
        // Sorting by a yes or no keeps the order within each group, so stocks of 0, 2, 0, 1 put
        // the second and fourth skill before the first and third. A learner that is neither human
        // nor monster gets no rows.
        rows_ =
        [
            .. Data.skillData.Where(skill => skill is { isFound: true }
            && (learner.hasHuman || learner.hasMonster && skill.Check(SkillData.FLAG_MONSTER_EQUIPPABLE)))
                .OrderByDescending(skill => skill.stock > 0),
        ];
        ShowList(SkillSelect_DrawScrollListElement, rows_.Length, width: 206, height: 32, area: 140, lineSpace: 1).SetScrollBarOffset(5);
        // A wanted skill in row 0, or one that is not listed and gives -1, leaves the list as it
        // was opened.
        if (wanted != null && Array.IndexOf(rows_, wanted) is > 0 and var row) scrollList_.MoveTo(select_ = row);
    }

    protected override void OnUpdate()
    {
        UpdateList(ref select_);
        if (!canvas_.CheckKeyPulse(Canvas.KEY_SELECT))
        {
            if (apdat_.IsPushSoftLabel(AppData.SOFT_MODORU)) Pop();
            return;
        }
        // The first check also covers an empty list, where reading a row would throw.
        if (select_ >= rows_.Length || rows_[select_] is not { stock: > 0 } skill) return;
        if (!learner_.hasMonster) Pop(skill.id);
        else
            apdat_.Push(MakeDialog(LT("街からいなくなる際に<br>装備中の技は消滅します。<br>※技の入替えは可能です。"), LT("戻る") + "\t" + LT("装備"), Yes, method: result =>
            {
                if (result == Yes) Pop(skill.id);
            }));
    }

    protected override void OnDraw(Graphics g)
    {
        Entity learner = learner_;
        string present = learner.skill.GetSkillAt(place_)?.name ?? LT("なし");
        DrawWindow(g, LT("技一覧"), WINDOW_FLAG_CLOSE);
        g.DrawString2(LT("何を設定しますか"), 15, 32, TopLeft, Lib.BLACK);
        DrawInk(g, present, 223, 32, TopRight);
        g.DrawString2(LT("現在"), Latin() ? 219 - g.StringWidth(present) : 123, 32, Latin() ? TopRight : TopLeft, Lib.BLACK);
        Lib.FillBox2(g, 11, 47, 213, 142, cardFrame_, Lib.WHITE);
        if (rows_.Length == 0) DrawAssistFukidashi(g, LT("まだ発見されていません…"), 35, scrollList_!.GetAreaHeight() / 2 + 15, 164, 24);
        else
        {
            DrawScrollList(g, 15, 48);
            DrawKeyButton(g, LT("決定"), 69, 190, Canvas.KEY_SELECT);
        }
        if (learner.hasMonster)
        {
            g.ClipRect(12, 191, 30, 23);
            DrawMonsterEx(g, learner.monster.data, 22, 212, 0, Direction.RIGHT, loopCounter_, M_SizeScale: 50, L_SizeScale: 25, XL_SizeScale: 10);
            g.PopClip();
        }
        else DrawSmallFigure(g, learner);
    }

    private void SkillSelect_DrawScrollListElement(Graphics g, int index, int x, int y)
    {
        SkillData skill = rows_[index];
        // Pushed and popped under the same test of the stock, which drawing does not change, so
        // the two stay paired.
        if (skill.stock < 1) g.PushRenderMode(Graphics.OP_REPL, 128, 255);
        apdat_.resCom.DrawSeb(g, x, y, ResCom.SkillRow);
        DrawSkillIcon(g, x + 14, y + 16, skill, Centre);
        DrawDigits(g, LT("x<0>", skill.stock), x + (Latin() ? 3 : 23), y + 21, ResCom.DigitsSmall, TopLeft);
        g.DrawString2(skill.name, x + 25, y + 5, TopLeft, Lib.WHITE);
        if (skill.CalcUseMP(learner_) is > 0 and var cost) g.DrawString2(LT("MP <0>", cost), x + 197, y + 5, TopRight, Lib.WHITE);
        g.PushFont(8);
        // Only the text before the first break mark is shown, so a longer explanation keeps to one
        // line of the row.
        g.DrawString2(skill.explain.Split("<br>")[0], x + 200, y + 18, TopRight, Lib.WHITE);
        g.PopFont();
        if (skill.stock < 1) g.PopRenderMode();
    }
}

/*
 * Draws a touched monster's picture and name on the left and its HP and MP on the right, reading
 * them anew each time EntityBar.Draw finds the monster still there.
 */
namespace game.popupBar;

/// <summary>What the player should know of a monster that was touched.</summary>
public sealed class MonsterInfoBar(int id, Entity monster) : EntityBar(id, monster)
{
    public readonly Entity monster = monster;

    public override int Type => PopupBarIds.TypeMonsterInfo;

    protected override void DrawContent(Graphics g)
    {
        MonsterData row = monster.monster.data;
        // Larger monsters are drawn at a smaller scale to fit the same corner. Sizes not listed,
        // SIZE_XL among them, get 20.
        int scale = row.size switch { MonsterData.SIZE_S => 100, MonsterData.SIZE_M => 50, MonsterData.SIZE_L => 25, _ => 20 };
        SubForm.DrawMonster(g, row, x + 13, y + 35, row.size == MonsterData.SIZE_XL ? ResMonster.MonsterWalkXl : ResMonster.MonsterWalk, Direction.RIGHT, 0,
            scale);
        g.SetColor(AppData.ColorWhite);
        g.DrawString(row.name, x + 27, y + 7);
        if (row.type == 0)
        {
            g.DrawString(Language.LT("討伐数"), x + 27, y + 22, Graphics.ANCHOR_LEFT, AppData.ColorLightBlue);
            g.DrawString(AppData.Comma(row.defeatCount), x + 128, y + 22, Graphics.ANCHOR_RIGHT, AppData.ColorWhite);
        }
        DrawLine(g, Param.HP, 7);
        DrawLine(g, Param.MP, 22);
    }

    private void DrawLine(Graphics g, int param, int dy)
    {
        SubForm.DrawParameterIcon(g, x + Width - 107, y + dy, param);
        // Aligned to the right, two dots inside the bar's edge, so longer numbers grow towards the
        // icon.
        DrawNumber(g, GetFraction(monster, param), Width - 2, dy + 1, Graphics.ANCHOR_RIGHT | Graphics.ANCHOR_TOP);
    }
}

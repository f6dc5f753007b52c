/*
 * Chooses the icon drawer by the row's runtime type; a row of none of these three types draws
 * nothing.
 */
namespace form;

// The town shop's screen.
public abstract partial class SubForm
{
    protected static void DrawRowIcon(Graphics g, BaseData row, int x, int y)
    {
        if (row is ItemData item) DrawItemIcon(g, x, y, item, Centre);
        else if (row is EquipData equip) DrawEquipIcon(g, x, y, equip, Centre);
        else if (row is SkillData skill) DrawSkillIcon(g, x, y, skill, Centre);
    }
}

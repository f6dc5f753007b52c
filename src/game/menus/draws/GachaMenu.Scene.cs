/*
 * Draws one prize as a person, a piece of gear, a building or an item, as the type of its data
 * record decides; a prize whose record is null or of another type draws nothing.
 */
using game.gacha;

namespace form;

public partial class GachaMenu
{
    /// <summary>People, gear, buildings and items stand at different heights: jobY, equipY, chipY and itemY say how many dots below y.</summary>
    protected void DrawPrize(Graphics g, GachaPrize prize, int x, int y, int gender, int pose, int dir, int jobY, int equipY, int chipY,
        int itemY, int scale = 100)
    {
        switch (prize.GetData<BaseData>())
        {
            case JobData job:
                DrawHuman(g, job, gender, x, y + jobY, 0, pose, dir, frame: loopCounter_, scale: scale);
                break;
            case EquipData equip:
                DrawEquipIcon(g, x, y + equipY, equip, Centre, scale);
                break;
            case MapChipData chip:
                DrawScaledChipModel(g, chip, x, y + chipY, chip.sizeWidth > 1 || chip.sizeHeight > 1 ? scale / 2 : scale);
                break;
            case ItemData item:
                // A scale above 100 is cut to three quarters for global items, so 150 becomes 112.
                DrawItemIcon(g, x, y + itemY, item, Centre, scale > 100 && item.category == ItemData.CATEGORY_GLOBAL_ITEM ? scale * 3 / 4 : scale);
                break;
        }
    }
}

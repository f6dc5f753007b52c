/*
 * Sets the pictures that residents and monsters are drawn with, from their equipment or from the
 * ground they stand on. Weapon and shield changes end in ChangeImage, which stores the picture for
 * one body part and then calls SetHumanImgs. Shoes and monster shadows follow the surface under
 * the creature's cell, and stay as they are where no surface is found.
 */
using static ecs.HumanComponent;
using static main.AnimationSet;

namespace ecs;

// What people wear and hold, and what the ground does to feet and shadows.
public sealed partial class AISystem
{
    public static void ChangeWeaponImage(Entity e, EquipData equip) => ChangeImage(e, IMG_WEAPON, equip.img);

    public static void ChangeWeaponImage(Entity e, int equipId) => ChangeWeaponImage(e, Data.equipData[equipId]);

    public static void ChangeShieldImage(Entity e, EquipData equip) => ChangeImage(e, IMG_SHIELD, equip.img);

    private static void ChangeImage(Entity e, int part, int image)
    {
        e.human.imgIds[part] = image;
        SetHumanImgs(e);
    }

    private static void ShowOwnWeapon(Entity e) => ChangeWeaponImage(e, e.equip.weapon);

    /// <summary>Puts the first tool of a kind into the hand, if there is one.</summary>
    private static EquipData? ShowTool(Entity e, int equipFlag)
    {
        // Rows may be null; they count as no match. If nothing matches, the hand keeps what it
        // shows and the caller gets null.
        EquipData? tool = Array.Find(Data.equipData, row => row?.Check(equipFlag) == true);
        if (tool != null) ChangeWeaponImage(e, tool);
        return tool;
    }

    /// <summary>Feet disappear in grass and snow.</summary>
    public static void ChangeShoesImage(Entity e)
    {
        if (HeightSystem.GetSurface(e.world, e.cell.xi, e.cell.yi) is not { terrainData: var terrain }) return;
        int shoes = terrain.type == -1 ? NoImage : terrain.shoesImg;
        HumanComponent human = e.human;
        if (human.imgIds[IMG_SHOES] == shoes) return;
        human.imgIds[IMG_SHOES] = shoes;
        SetShoes(human.frontResIds, human.frontImgIds, shoes);
        SetShoes(human.backResIds, human.backImgIds, shoes);
    }

    private static void SetShoes(int[] resIds, int[] imgIds, int shoes)
    {
        // Both arrays run in parallel, so the index found in resIds is valid in imgIds. A figure
        // without a shoe layer gives -1 and is left alone.
        int layer = Array.IndexOf(resIds, AppData.RSRES_SHOES);
        if (layer >= 0) imgIds[layer] = shoes;
    }

    /// <summary>Shows monsters in water half sunk, but not on a log bridge.</summary>
    public static void ChangeShadowImage(Entity e)
    {
        if (!e.hasMonster || HeightSystem.GetSurface(e.world, e.cell.xi, e.cell.yi) is not { } data) return;
        int size = e.monster.data.size;
        bool isHuge = size == MonsterData.SIZE_XL;
        bool isInWater = data.terrainData.type == 0 && data.category != MapChipData.CATEGORY_LOG_BRIDGE;
        int seb = (isInWater, isHuge) switch
        {
            (false, false) => ResMonster.MonsterWalk,
            (false, true) => ResMonster.MonsterWalkXl,
            (true, false) => ResMonster.MonsterWater,
            (true, true) => ResMonster.MonsterWaterXl,
        };
        e.seb.id = seb + e.direction.dir;
        // On land the size is added to the id of the smallest shadow, so those ids must follow
        // each other in order of size. Water has one shadow for XL and one for all other sizes.
        e.image.texIds[0] = !isInWater ? AppData.RESMONSTER_IMG_SHADOW_S + size
            : isHuge ? AppData.RESMONSTER_IMG_MIZU_SHADOW_XL : AppData.RESMONSTER_IMG_MIZU_SHADOW_S;
    }
}

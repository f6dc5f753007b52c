/*
 * Pays out what was drawn from a chest or a menu, one queue entry for each call of
 * TreasureBoxResult. Items go through GrantItem, which sorts them by category and passes points
 * and dia on to GrantPoints; other data types that have an entry in EFFECT_TYPE_TABLE are added to
 * the stock of their row. The chest entity is optional: with one, effects, notices and loose goods
 * appear at its position, and without one the grant is made with nothing shown in the world.
 */
using game.popupBar;
using system.coin;

namespace ecs;

// What a chest holds comes out: equipment, buildings, skills and the like go to the realm's stock, goods lie beside the chest.
public sealed partial class AISystem
{
    private const int ResultFrames = 40;

    /// <summary>Grants the next result.</summary>
    /// <param name="treasure">The chest in the world; null for what menus open.</param>
    /// <param name="addsPopup">Whether a notice tells what went to the realm's stock.</param>
    public static void TreasureBoxResult(Queue<TreasureData.TreasureResult> results, Entity? treasure, bool addsPopup)
    {
        // The entry leaves the queue before its row is looked up, so a result without a row is
        // used up without a grant and can't block those behind it.
        if (!results.TryDequeue(out TreasureData.TreasureResult? result) || GetRow(result.Info) is not { } row) return;
        if (row.isUnfound) row.Find(true);
        Entity? chest = treasure.IsAlive() ? treasure : null;
        // Items take this branch and so get no notice, whatever addsPopup says.
        if (row is ItemData item) GrantItem(item, result.Num, chest);
        else if (TreasureData.EFFECT_TYPE_TABLE.TryGetValue(result.Info.DataType, out int effectType))
        {
            (row as IStock)?.AddStock(result.Num);
            // The stock has been added by now. Without a chest there is no place to show anything,
            // so no notice appears even if addsPopup is true.
            if (chest == null) return;
            if (addsPopup) AnnounceRight(result, row, chest);
            ShowResult(chest, effectType, result.Num, row.id);
        }
    }

    private static void AnnounceRight(TreasureData.TreasureResult result, BaseData row, Entity chest)
    {
        string kind = TreasureData.DATA_TYPE_NAME_TABLE[result.Info.DataType];
        // A data type with an empty name in the table is granted without a notice.
        if (kind.Length == 0) return;
        string text = result.Info.DataType == (int)DataTypes.Job ? "から<0>｢<1>｣の権利を<2>回ゲット" : "から<0>｢<1>｣を<2>個ゲット";
        InfoSystem.AddPopup(
            chest.world, Language.LT(text, $"{kind}\t{(row as IName)?.name}\t{result.Num}"),
            new Popup.Header(AppData.RSRES_MATERIAL, ResMaterial.BoxIcon, chest.treasure.data.img));
    }

    private static void ShowResult(Entity? chest, int effectType, int count, int value)
    {
        if (chest != null)
            chest.world.CreateEffect(
                chest.position.x, chest.position.y + 20, chest.position.z, effectType, count, res: -1, 0, maxFrame: ResultFrames, value2: value);
    }

    private static void GrantItem(ItemData item, int count, Entity? chest)
    {
        switch (item.category)
        {
            case ItemData.CATEGORY_DIA or ItemData.CATEGORY_POINT:
                GrantPoints(item, count, chest);
                break;
            case ItemData.CATEGORY_GLOBAL_ITEM:
                apdat_.AddItem(null, item, count);
                ShowResult(chest, EffectComponent.TYPE_GET_ITEM, count, item.id);
                break;
            case ItemData.CATEGORY_TICKET:
                apdat_.AddItem(null, item, count);
                break;
            // The order of the two cases for this category matters: the guarded one takes what
            // comes from a chest in the world, and the plain one below is left for menus, where
            // Give books the count at once.
            case ItemData.CATEGORY_ITEM when chest != null:
                if (item.type == ItemData.TYPE_FOOD || ItemData.ItemDataToCoinType(item) != null)
                    LayDown(chest.world.CreateProduct(
                        chest.position.x, chest.position.y, chest.position.z, (int)DataTypes.Item, item.id, count));
                break;
            case ItemData.CATEGORY_ITEM:
                apdat_.Give(item, count);
                break;
        }
    }

    private static void GrantPoints(ItemData item, int count, Entity? chest)
    {
        if (item.type is ItemData.TYPE_DIA)
        {
            apdat_.AddCoin(count, MyCoin.LOGTYPE_GAME, SubForm.TYPE_TREASURE_BOX_OPEN);
            ShowResult(chest, EffectComponent.TYPE_GET_POINT, count, 0);
        }
        else if (item.type == ItemData.TYPE_POINT_STAMINA)
        {
            apdat_.AddStamina(count);
            ShowResult(chest, EffectComponent.TYPE_GET_POINT, count, 6);
        }
        else if (chest == null) apdat_.AddPoint(item.type - ItemData.TYPE_DIA, count);
        else if (Array.Find(Data.materialData, row => row?.type == item.type - ItemData.TYPE_DIA) is { } material)
            ModifyAnimatinSystem.PopIn(chest.world.CreateMaterial(chest.position.x, chest.position.y, chest.position.z, material.id, count));
    }

    /// <summary>Lets something lie about for the gatherers.</summary>
    private static void LayDown(Entity product)
    {
        if (!product.hasGatherable) product.AddGatherable(null, GatherableComponent.LifeFrames, null);
        ModifyAnimatinSystem.PopIn(product);
    }
}

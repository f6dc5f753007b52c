/*
 * Creates dropped materials, products, treasures and eggs, as well as projectiles, effects and
 * gadgets that accompany another entity. Table rows supply most of the pictures, while the callers
 * supply positions in world units, from which the cell is worked out. Products, treasures and eggs
 * start in CreateByMapSteps and projectiles divide by the map's steps too, so the map must exist
 * first; materials and depth-sorted effects use the fixed CellSize instead. One-shot effects and
 * gadgets come from CreateMark, whose objects are used again after their end, so callers keep ids
 * only.
 */
namespace lumet.tarn.ecs;

// Creates what lies about, flies or flashes up in the world.
public sealed partial class World
{
    /// <summary>
    /// The amount goes into the stock component, so one entity stands for the whole pile.
    /// LifeFrames is handed to the gatherable component, as for eggs and openable treasures.
    /// </summary>
    public Entity CreateMaterial(float x, float y, float z, int dataId, int num)
    {
        MaterialData data = Data.materialData[dataId];
        return CreateFree(x, y, z, isDraft: false)
            .AddDepth(0, 25)
            .AddImage(data.GetDropImgId(), AppData.RSRES_MATERIAL, Unset, Unset, Unset, Unset)
            .AddSeb(AppData.RSRES_MATERIAL, data.seb, 0, layer: -1)
            .AddSpeed(0, 0, 0)
            .AddMaterial(dataId)
            .AddGatherable(null, GatherableComponent.LifeFrames, null)
            .AddStock(num, 0);
    }

    /// <summary>A finished good, shown with the icon of its row.</summary>
    public Entity CreateProduct(float x, float y, float z, int dataType, int dataId, int stockNum)
    {
        // Stays −2, meaning no picture, for a data type without a case below and for equipment
        // without an icon sheet.
        int texId = -2;
        int texW = 16;
        int texH = 16;
        int iconU = 0;
        int iconV = 0;
        switch ((DataTypes)dataType)
        {
            case DataTypes.Skill:
                texId = ResCom.Images.IconsSkill;
                (iconU, iconV) = (Data.skillData[dataId].iconU, Data.skillData[dataId].iconV);
                break;
            case DataTypes.Equip:
                EquipData equip = Data.equipData[dataId];
                texId = equip.iconSheet ?? texId;
                (iconU, iconV) = (equip.iconU, equip.iconV);
                break;
            case DataTypes.MapChip:
                texId = ResCom.Images.IconsMapchip;
                (iconU, iconV) = (Data.mapChipData[dataId].iconU, Data.mapChipData[dataId].iconV);
                break;
            case DataTypes.Item:
                texId = ResCom.Images.IconsItem;
                (iconU, iconV) = (Data.itemData[dataId].iconU, Data.itemData[dataId].iconV);
                break;
            case DataTypes.Collection:
                CollectionData collection = Data.collectionData[dataId];
                // Collections take texture and size from their sprite instead of the 16 by 16
                // default. Without a sprite the zero array makes texture, width and height 0, and
                // with them the offsets computed below. An icon at column 3 of a sheet with
                // 16-pixel icons starts at 3 * 16 = 48.
                int[] sprite = AppData.GetInstance().resCom.seb[collection.seb].GetSprite(0, 0) ?? new int[12];
                (texId, texW, texH) = (sprite[1], sprite[4], sprite[5]);
                (iconU, iconV) = (collection.iconU, collection.iconV);
                break;
        }
        return CreateByMapSteps(x, y, z)
            .AddDepth(0, 25)
            .AddSeb(AppData.RSRES_COM, ResCom.GoodsInWorld, 0, layer: -1)
            .AddImage(texId, AppData.RSRES_COM, texW * iconU, texH * iconV, texW, texH)
            .AddStock(stockNum, 68)
            .AddProduct(dataType, dataId);
    }

    public Entity CreateTreasure(float x, float y, float z, int dataId)
    {
        TreasureData data = Data.treasureData[dataId];
        // Special treasures are neither marked openable nor given the gatherable component, so
        // they get no LifeFrames.
        bool isOpenable = !data.Check(TreasureData.FLAG_SPECIAL);
        Entity entity = CreateByMapSteps(x, y, z)
            .AddDepth(0, 25)
            .AddSeb(AppData.RSRES_MATERIAL, ResMaterial.Box, 0, layer: -1)
            .AddImage(data.img, data.res, Unset, Unset, Unset, Unset)
            .AddTreasure(dataId, isOpenable, null);
        return isOpenable ? entity.AddGatherable(null, GatherableComponent.LifeFrames, null) : entity;
    }

    public Entity CreateEgg(float x, float y, float z, int dataId, int monsterDataId, int monsterLevel)
    {
        EggData data = Data.eggData[dataId];
        int percent = Random.Rand(80, 120);
        int divisor = Random.Rand(8, 12);
        // Multiplying before dividing keeps precision in whole numbers. Level 50 with 100 percent
        // and divisor 10 gives rank 5; level 5 with 80 percent and divisor 12 gives 4 / 12 = 0,
        // which the clamp lifts to 1.
        int rank = Math.Clamp(monsterLevel * percent / 100 / divisor, 1, 500);
        // The upper bound is half the rank, so rank 5 allows up to 2. The inner Max keeps the
        // bound at 1 for rank 1, whose half is 0.
        int level = Math.Min(Random.Rand(1, Math.Max(rank / 2, 1)), 500);
        return CreateByMapSteps(x, y, z)
            .AddDepth(0, 25)
            .AddSeb(AppData.RSRES_MATERIAL, ResMaterial.Box, 0, layer: -1)
            .AddImage(data.img, data.res, Unset, Unset, Unset, Unset)
            .AddEgg(dataId, rank, level, monsterDataId: -1, 0, 0, 0)
            .AddGatherable(null, GatherableComponent.LifeFrames, null)
            .AddParameter(Param.CreateEggParamSet(Data.monsterData[monsterDataId]), null);
    }

    public Entity CreateProjectile(float x, float y, float z, int sebId, int imgId) =>
        CreateEntity(EntityType.Base, isDraft: false)
            .AddPosition(x, y, z)
            .AddCell((int)x / map.stepX, (int)z / map.stepZ)
            .AddSpeed(0, 0, 0)
            .AddSeb(AppData.RSRES_EFFECT, sebId, 0, layer: -1)
            .AddImage(imgId, Unset, Unset, Unset, Unset, Unset)
            .AddDepth(0, 0);

    /// <summary>
    /// Only this overload adds an attack; the one it calls creates a projectile with sprite and
    /// image alone.
    /// </summary>
    public Entity CreateProjectile(float x, float y, float z, SkillData skill) =>
        CreateProjectile(x, y, z, skill.seb, skill.img).AddAttack(skill.id);

    /// <param name="depth">Whether the effect is sorted into the world by depth.</param>
    /// <param name="loop">Whether the effect goes on until somebody destroys it. Otherwise it ends after one run: then keep only its id.</param>
    /// <param name="maxFrame">0 for the length of the sprite.</param>
    public Entity CreateEffect(
        float x, float y, float z, int type, int value1, int res, int sebId, bool depth = false, bool loop = false, int maxFrame = 0, int frame = 0,
        Entity? parent = null, int imgId = -1, bool anim = true, int value2 = 0, int scale = 100)
    {
        // Looping effects keep a maxFrame of 0. For the others the sprite sets the length: 12
        // frames give 11. The resource manager for res must exist in that case.
        if (maxFrame == 0 && !loop)
            maxFrame = AppData.GetInstance().GetResourceManager(res)!.seb[sebId].GetMaxFrame() - 1;
        Entity entity = (loop ? CreateEntity(EntityType.Base, isDraft: false) : entityManager_.CreateMark())
            .AddEffect(type, value1, value2, depth, frame, maxFrame, parent, scale)
            .AddPosition(x, y, z)
            .AddSpeed(0, 0, 0)
            .AddSeb(res, sebId, frame, layer: -1);
        // Without depth the effect has neither cell nor depth component, so code that handles
        // effects can't count on them.
        if (depth) entity.AddCell((int)x / CellSize, (int)z / CellSize).AddDepth(0, 40);
        // The same maxFrame given to the effect also sets when the entity is cleared away; a
        // looping one gets no such limit.
        if (!loop) entity.AddGarbage(maxFrame);
        if (imgId != -1) entity.AddImage(imgId, res, Unset, Unset, Unset, Unset);
        return anim ? entity.AddAnimation(1, backupBehavior: -1) : entity;
    }

    /// <summary>
    /// The effect id serves twice, as index into SebIds and as image id, so both must stay in step.
    /// </summary>
    public Entity CreateEffect(float x, float y, float z, int effectId, bool loop = false, int scale = 100) =>
        CreateEffect(x, y, z, EffectComponent.TYPE_NORMAL, 0, AppData.RSRES_EFFECT, EffectIds.SebIds[effectId], depth: true, loop, imgId: effectId,
            scale: scale);

    /// <summary>
    /// Creates something that's drawn with another entity, such as a sleeper's tent. Keep its id and never the entity itself, as
    /// <see cref="EntityManager.CreateMark"/> explains.
    /// </summary>
    public Entity CreateGadget(Entity parent, int res, int sebId, int frame, bool anim, float offsetX, float offsetY, float offsetZ)
    {
        // The parent must already have position, cell and depth. The cell is taken once, at
        // creation, and the depth is the parent's plus 10: a person's 20 gives 30.
        PositionComponent position = parent.position;
        Entity entity = entityManager_.CreateMark()
            .AddPosition(position.x, position.y, position.z, offsetX, offsetY, offsetZ, parent)
            .AddSpeed(0, 0, 0)
            .AddCell(parent.cell.xi, parent.cell.yi)
            .AddDepth(0, parent.depth.extra + 10)
            .AddSeb(res, sebId, frame, layer: -1);
        return anim ? entity.AddAnimation(1, backupBehavior: -1) : entity;
    }

    /// <summary>
    /// The cast drops the fraction and the division rounds toward zero: x 50.7 with a step of 24
    /// gives cell 2, and x −5 gives cell 0. A step of 0 would throw.
    /// </summary>
    private Entity CreateByMapSteps(float x, float y, float z) =>
        CreateEntity(EntityType.Base, isDraft: false)
            .AddPosition(x, y, z)
            .AddSpeed(0, 0, 0)
            .AddCell((int)x / map.stepX, (int)z / map.stepZ);
}
